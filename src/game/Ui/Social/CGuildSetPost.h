#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_SetJob_Layer.h"

namespace qel::ui {
/// Gives a guild member a post below the player's own.
class CGuildSetPost : public Screen<PopWnd, config::ui::Guild::Union_SetJob_Layer> {
 public:
  /// Takes the member's record from the list of guild members.
  explicit CGuildSetPost(const Value& member);
  void OnBtnClick(Button& sender) override;

 private:
  void choose(size_t index);
  void save();
  const Value member_;
  std::vector<std::pair<Ref<Button>, int64_t>> btns_;  // with their posts
  size_t sel_ = 0;
};
}  // namespace qel::ui
