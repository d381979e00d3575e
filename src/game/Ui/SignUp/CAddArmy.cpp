/*
 * Lets the player set how many of each army serve on his side. The rows, `currs_` and `total_`
 * share the index of `armyData_`; the plus and minus buttons keep a count between 0 and its total.
 * The whole list is sent in one request, and the window closes once that has succeeded.
 */
#include "game/Ui/SignUp/CAddArmy.h"

#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui::army {
CAddArmy::CAddArmy(int64_t cityId, const Value::List& armyData, const Value::List& allocated) : cityId_(cityId), armyData_(armyData) {
  auto& panel = ui.bkgPanel.ArmyListPanel;
  for (size_t i = 0; i < armyData_.size(); i++) {
    int64_t there = 0;
    for (auto& army : allocated)
      if (army["npcId"] == armyData_[i]["npcId"]) there = army["num"].num();
    currs_.push_back(there);
    // The limit is what is there plus what is free: 2 there and 3 free start the row at 2 of 5.
    total_.push_back(there + armyData_[i]["num"].num());
    const auto row = panel.armyListView->append(panel.armyListViewcell);
    row.name->setText(armyData_[i]["name"].text());
    row.power->setText(armyData_[i]["power"].toText());
    row.numPanel.numbkg.num_max->setText(std::to_string(total_[i]));
    row.numPanel.plus_btn->onClick([this, i] { currs_[i] < total_[i] ? change(i, 1) : void(CSystemTips::create("不能超过军队人数上限")); });
    row.numPanel.minus_btn->onClick([this, i] { currs_[i] > 0 ? change(i, -1) : void(CSystemTips::create("最低军队数为0")); });
    change(i, 0);
  }
}

void CAddArmy::change(size_t row, int64_t by) {
  // The range isn't checked here; the handlers of the two buttons do that before they call.
  currs_[row] += by;
  dynamic_cast<Text&>(*ui.bkgPanel.ArmyListPanel.armyListView->row(row)->find("num_now")).setText(std::to_string(currs_[row]) + "/");
}

Value CAddArmy::getSetingArmys() const {
  Value armys = Value::list();
  for (size_t i = 0; i < armyData_.size(); i++) {
    Value army = armyData_[i];
    // The count sent is the new total for the side, not the difference.
    army.set("num", currs_[i]);
    armys.push(army);
  }
  return armys;
}

void CAddArmy::OnBtnClick(Button& sender) {
  pay(sender, "SetCountryArmy", {{"armys", getSetingArmys()}, {"cityId", cityId_}}, [this] {
    remove();
    eventManager->sendEvent("SetCountryArmySuccess");
  });
}
}  // namespace qel::ui::army
