#pragma once
#include <map>

#include "engine/Director.h"
#include "game/Tools/EffectLoader.h"
#include "game/Ui/MainCity/Buildings/CBuildGainRes.h"
#include "game/Ui/MainCity/CMainCityBuildPad.h"
#include "game/Ui/MainCity/CMainCityUI.h"
#include "game/Ui/MainCity/CityMap.h"
#include "game/Ui/MainCity/Screens.h"
#include "layouts/layers/MainCityLayer.h"

namespace qel::ui {
/// The main city: a map to drag and zoom with buildings to tap, the head-up display over it, and the screens opened from both.
class CMainCityLayer : public Screen<Layer, config::layers::MainCityLayer>, public MapScreen {
 public:
  using Spot = config::parts::spot;
  static constexpr int kCampaign = 111111111, kAdvisor = 111111112;  // places that are no buildings

  static std::unique_ptr<Scene> createScene();
  /// The city of the running scene, or nothing.
  static Ref<CMainCityLayer> running();
  /// Tells the base classes of screens about the city and its header bar.
  static void provide();
  CMainCityLayer();

  void enter() override;
  void enterTransitionFinish() override;
  void exit() override;
  void onCleanup() override { exit(); }  // counters may have begun while another scene covered the city
  void OnBtnClick(Button& sender) override;
  void onLayout() override { map_.keepInBounds(); }
  void bringIntoView(const Node& place) override { map_.show(place); }

  // Screens on the city
  /// Opens a screen of the table in Screens.cpp and gives it back; nothing if it can't be opened, or is open already.
  Ref<Layer> show(std::string_view screen, const Value& args = {});
  /// The open screen of that name, or nothing.
  Ref<Layer> shown(std::string_view screen) const;
  void close(std::string_view screen);
  /// Goes on to the screen that another one chose when it sent the player back to the city.
  void refreshAutoSwitch();

  // What calls the player
  /// Shows or hides the red point of that name: "zhaoxianguan", "jiaochang", "shijie", "jilvfu", "gongjiang", "tiejiang", "yueka".
  void refreshRedPoint(std::string_view name, bool on);
  /// Evaluated anew on each way back to the city.
  void checkRedPoint();
  void checkActivityAward();
  /// Hides the activities of the head-up display, for the guide.
  void hideMainUI(bool hidden);
  /// Points a hand at the campaign for beginners, unless the guide leads them.
  void pointAtCampaign();

  // Upgrades
  /// Shows how far the upgrade of a building is.
  void updateOneBuildUpgradeTime(int64_t entId);
  void updateBuildUpgradeTime();
  bool isUpgrading(int64_t entId) const { return timeCounter.count(entId); }
  void cancelBuilderWorking(int64_t casBuilderId);

  std::map<int64_t, Spot> buildingPanels;  // by entity
  std::unique_ptr<CMainCityBuildPad> buildPad;
  std::map<int64_t, CBuildGainRes> buildGain;  // by entity
  Ref<CMainCityUI> uiLayer;
  config::layers::MainCityLayer& nodes() { return ui; }

 private:
  void bindBuilding();
  void initIrregularBtn();
  void loadEffect();
  void updateCountryFlagEffect();
  void updateLock();
  void showLimitShop();
  void initTechRedPoint();
  void refreshUItipManPanel();
  void talk();
  void onSpot(int64_t entId);
  void openSpot(int64_t entId);

  void showProgress(const Spot& spot, int64_t finishTime, int64_t total, int64_t nowMs);
  void stopCounting(int64_t entId);
  void refreshCityWall();
  static bool checkCityWallCanUpgrade();
  void onClickCityWall();
  void animateOfCityWallUpgrade();

  CityMap map_;
  int64_t padAtStart_ = 0;  // the building whose pad was open when the finger came down
  std::map<int64_t, Ticker> timeCounter;
  EffectHandle cityWallEffect, riskHandEffect_, countryFlagEffect1, countryFlagEffect2;
  int64_t oldCountry = 0;
};
}  // namespace qel::ui
