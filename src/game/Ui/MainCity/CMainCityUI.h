#pragma once
#include "game/Tools/EffectLoader.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/MainCity/CTopBar.h"
#include "game/Ui/MainCity/HudAlarms.h"
#include "game/Ui/MainCity/Missions/MissionPanel.h"
#include "layouts/layers/MainCityUI.h"

class RadialBar;

namespace qel::ui {
class CMainCityLayer;

/// The head-up display over the city: the king, his heroes' power, the chat's last line, and the ways to every feature.
class CMainCityUI : public Screen<Layer, config::layers::MainCityUI> {
 public:
  explicit CMainCityUI(CMainCityLayer& city);

  void enter() override;
  void OnBtnClick(Button& sender) override;
  /// Slides away for a full-screen window, and back.
  void hideAni();
  void showAni();

  Hud place() const { return place_; }

  /// Opens today's login gift and the sign-in by themselves. On a day that begins while the player is here they wait until he has
  /// closed all that lies over the city.
  void popActiveView(bool newDay = false, int rounds = 20);

  config::layers::MainCityUI& nodes() { return ui; }
  Ref<CTopBar> topBar;
  std::unique_ptr<HudAlarms> alarms;

 private:
  /// A button that opens a screen, perhaps only once a feature is open.
  struct Entry {
    Ref<Button> button;
    const char* screen;
    int feature = 0;
    Value args = {};
  };
  std::vector<Entry> entries() const;
  void askServer();
  void onWarState(const Value& state);
  void gotoGvGShortCut(const char* kind);
  void tellPowerRise(int64_t from);
  bool isUncovered() const;
  void updateKingInfo();
  void updateFightPower();
  void updateChat(const Value& line);
  void getChatHistory();
  void claimGodEquip();
  void openWorld();
  void slide(bool in);
  /// Takes all touches of the city while it is on.
  void shield(bool on) { shield_->setTouch({.on = on, .anywhere = true}); }

  CMainCityLayer& city_;
  Vec2 headPlace_;  // from the upper left corner
  Hud place_ = Hud::There;
  Ref<Node> shield_;
  Ref<RadialBar> ProgressTo;
  Ref<ColorText> chatView;
  bool firstWarState_ = true;
  EffectHandle firstRechargeAni;
  Ticker pops_;
  std::unique_ptr<MissionPanel> missions_;
};
}  // namespace qel::ui
