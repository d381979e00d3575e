#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/UITempWarEntry/test_WWplayerList_Layer.h"

namespace qel::ui {
/// The room of a test war: who fights on which side, with what troops. Its maker, the host, starts and closes it.
class CityWarInfo : public Screen<PopWnd, config::ui::UITempWarEntry::test_WWplayerList_Layer> {
 public:
  /// `warInfo` is what is known of the war: {`status`, `res`}, or nothing.
  CityWarInfo(int64_t cityId, const Value& warInfo, bool isHost);
  void OnBtnClick(Button& sender) override;

  /// Says whether a war {`status`} is being fought.
  static void showState(Text& text, const Value& war);
  /// The name of a troop type, 1 to 3; "" for any other.
  static std::string armyName(int64_t type);

 private:
  void setWarInfo(const Value& warInfo);
  void refreshInfoView(const Value& warInfo);
  /// Adds a member to his side's list.
  template <class Side> void addMember(const Side& side, const Value& member);
  void showButtons(bool fighting);
  void reqWarInfo();
  void joinTeam(int64_t group);
  void changeTroop(int64_t type);
  void doEnterWar();

  const int64_t cityId_;
  const bool isHost_;
  bool isJoin_ = false;
  int64_t myGroup_ = 0;  // 1 attack, 2 defence, 0 neither
  Ticker poll_;          // while the player isn't in the list
};
}  // namespace qel::ui
