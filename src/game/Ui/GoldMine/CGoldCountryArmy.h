/*
 * Sorts the camp's own armies into attackers and defenders and lays them out in pairs, one row for
 * each index. The list is built once in the constructor; after that only the countdowns change it.
 */
#pragma once
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_CountryArmy_info_Layer.h"

namespace qel::ui {
/// The own armies of a country's camp, each that attacks beside one that defends.
class CGoldCountryArmy : public Screen<PopWnd, config::ui::goldMine::Golden_CountryArmy_info_Layer> {
 public:
  explicit CGoldCountryArmy(const data::CGoldMineUserData& camp) {
    std::vector<std::shared_ptr<gold::Army>> defend, attack;
    for (auto& [id, army] : camp.armyList)
      if (army->flag == 0) (army->atkType == 0 ? defend : attack).push_back(army);
    // The longer list sets the number of rows: three attackers and two defenders give three rows,
    // the last with an empty second cell.
    for (size_t i = 0; i < std::max(attack.size(), defend.size()); i++) {
      const auto row = ui.bkgPanel.Army_ListView->append(ui.bkgPanel.Army_ListView_cell);
      show(row.army_1, attack, i, "攻击");
      show(row.army_2, defend, i, "防守");
    }
  }
  void OnBtnClick(Button& sender) override {
    if (ui.bkgPanel.OK_btn == &sender) remove();
  }

 private:
  using Armies = std::vector<std::shared_ptr<gold::Army>>;
  /// An army that is missing leaves its place empty.
  static void show(const config::parts::goldTroop& cell, const Armies& armies, size_t i, const char* title) {
    for (Node* part : cell->childList()) part->setVisible(i < armies.size());
    // Must come before armies[i], which would otherwise read past the end of the shorter list.
    if (i >= armies.size()) return;
    const auto army = armies[i];
    const auto state = gold::stateOf(*army);
    cell.name->setText(title + std::to_string(i + 1));
    cell.picbkg.state->setPicture(gold::statePicture(state));
    // A hurt army shows an empty bar, whatever its armyPercent is.
    cell.LoadingBar->setPercent(state == gold::State::Hurt ? 0 : float(army->armyPercent));
    const int64_t until = gold::busyUntil(*army);
    cell.CD->setVisible(until > 0);
    // Zero means that there is nothing to wait for, so no countdown starts.
    if (until) countDown(*cell.CD, until, [cell] { cell.CD->setVisible(false); });
  }
};
}  // namespace qel::ui
