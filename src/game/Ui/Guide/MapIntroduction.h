#pragma once
#include "engine/widgets/Image.h"
#include "game/Ui/WorldMap/CBigMap.h"

namespace qel::ui {
class CTutorialLayer;

/// Shows a new player the whole realm: one ruler after the other appears, and his lands take his colour. It stands on the guide
/// and gives the map back when it goes.
class MapIntroduction : public Layer {
 public:
  explicit MapIntroduction(CBigMap& map);
  void onCleanup() override;
  void onLayout() override;

  /// Has the next ruler appear, after the last all three; `then` follows.
  void goOn(std::function<void()> then);

 private:
  struct Ruler;
  static const Ruler rulers[];
  Ref<Image> appear(const Ruler& ruler, std::function<void()> then);
  Ref<Node> plate(int city) const;
  void paint();

  Ref<CBigMap> map_;
  Vec2 home_, plateHome_;
  size_t shown_ = 0;
  std::vector<Ref<Image>> pictures_;
};
}  // namespace qel::ui
