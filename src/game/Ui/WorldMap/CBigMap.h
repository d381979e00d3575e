#pragma once
#include <optional>

#include "engine/Director.h"
#include "game/Ui/MainCity/CityMap.h"
#include "game/Ui/WorldMap/CBigMapUI.h"
#include "game/Ui/WorldMap/CityPad.h"
#include "game/Ui/WorldMap/CityView.h"
#include "game/Ui/WorldMap/FiefView.h"
#include "game/Ui/WorldMap/MineView.h"

namespace qel::ui {
/// The world map: a large map to drag with three views, the war cities ("WW"), the fiefs ("fief") and the gold mines ("gold").
/// A touch on a war city brings it near with its pad. Other scenes may cover the map; it comes back as it was.
class CBigMap : public Screen<Layer, config::ui::worldMap::WW_ALL_map>, public MapScreen {
 public:
  static std::unique_ptr<Scene> createScene();
  CBigMap();
  void enter() override;
  void exit() override;
  void onLayout() override {
    if (!near_ && !ismoving_) map_.keepInBounds();
  }

  void bringIntoView(const Node& place) override { map_.show(place); }

  void switchTag(const std::string& tag);
  const std::string& tag() const { return tag_; }
  void refreshUI();
  /// Opens the country war of a city, or says how many days it is still out of reach.
  void openWar(int64_t cityId);
  void openFiefs(int64_t cityId);

  /// Brings a city near and opens its pad; does nothing while another one's is open.
  void show(int64_t cityId);
  /// Back to where the map was.
  void scaleBack();
  bool isNear() const { return near_.has_value(); }

  Ref<CBigMapUI> bigMapUILayer;
  Ref<CityPad> cityBtnPad;
  decltype(ui)& nodes() { return ui; }

 private:
  struct Near {
    int64_t cityId;
    Vec2 home;  // where the map was, and how large
    float scale;
  };
  void center(int64_t cityId);
  void checkRedPoint();
  bool fiefWaits() const;

  CityMap map_;
  CityView cities_;
  std::optional<FiefView> fiefs_;  // made when they are first looked at
  std::optional<MineView> mines_;
  std::string tag_;
  std::optional<Near> near_;
  bool ismoving_ = false;
};
}  // namespace qel::ui
