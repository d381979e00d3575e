#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Ui/SignUp/AssistSwitches.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_memberList_Layer.h"

namespace qel::ui {
/// The player's side of a war: members by troop, helpers and country armies. Officials give orders here; everybody can change his
/// troop, leave, and enter the battle.
class CMember : public Screen<LayerWithTopPanel, config::ui::gvgCombat::WorldWar_memberList_Layer> {
 public:
  /// Where it stands: at a city a guild leads the side, at the pass a country.
  struct Setting {
    int64_t cityId = 0;
    std::function<bool()> mayEnter = {};               // the battle runs
    std::function<bool(int group)> edits = {};         // at a city: whether he may change the notice, if he is an official
    int64_t countryId = 0, totalPower = 0, endTime = 0;  // at the pass: of his side, and when the battle begins
  };
  explicit CMember(Setting setting);
  void enter() override;
  void OnBtnClick(Button& sender) override;
  /// Shows an answer to "ReadyWar".
  void DoData(const Value& reply);

 private:
  enum Tab { XianZhen, ZiZhong, QiXie, Army, Help, kTabs };
  std::array<Ref<Button>, kTabs> tags() const;
  bool isPass() const;
  /// Whether his guild, at the pass his country, leads the side; and whether he is one of its officials, too.
  bool isOurs() const;
  bool isLed() const;
  const data::CWarGuildApplyMsg* side() const;
  const Value* getMyselfInfo() const;

  void getData();
  void refreshUI();
  void chooseTag(Tab tab);
  void refreshUsersList();
  void refreshArmyList();
  int64_t most() const;
  void doCountingDown();
  void OnUserClick(size_t index);
  void deleteArmy(Button& button, size_t index);
  void addArmy();
  void changeTroop(const Value& user);

  const Setting setting_;
  AssistSwitches switches_;
  Rows<decltype(ui.bkgPanel.infoPanel.usersPanel.playerListviewcell)> rows_;
  Value data_;
  std::vector<Value> users_, shown_;  // by power; those of the tab
  Value::List armys_;
  Tab tab_ = XianZhen;
  bool keepTab_ = false;
};
}  // namespace qel::ui
