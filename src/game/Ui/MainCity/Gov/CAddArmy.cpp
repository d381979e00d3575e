/*
 * Builds one row per army of the country and keeps the ticked ids in a set that starts as those
 * the guild holds. A tap on a row flips its id; the button hands the result to the callback and
 * closes the window.
 */
#include "game/Ui/MainCity/Gov/CAddArmy.h"

#include "game/Data/CGovData.h"
#include "game/Data/CModelData.h"

namespace qel::ui::gov {
CAddArmy::CAddArmy(const std::vector<int64_t>& held, Chosen chosen) : selected_(held.begin(), held.end()), chosen_(std::move(chosen)) {
  for (auto& [id, army] : ModelData->GovData->countryArmys) {
    const auto row = ui.bkgPanel.armyListView->append(ui.bkgPanel.armyListViewcell);
    row.numbkg.info->setText(std::to_string(army->index));
    row.army_name->setText(army->name);
    row.army_count->setText(std::to_string(army->num));
    row.CheckBox_1->setOn(selected_.count(id));
    row->onClick([this, box = row.CheckBox_1, id = id] {
      if (!selected_.insert(id).second) selected_.erase(id);
      box->setOn(selected_.count(id));
    });
  }
}

void CAddArmy::OnBtnClick(Button&) {
  std::vector<int64_t> armies;
  // Walks the country's list and not the set: that gives the order, and held ids which are no
  // longer in the list drop out.
  for (auto& [id, army] : ModelData->GovData->countryArmys)
    if (selected_.count(id)) armies.push_back(id);
  chosen_(armies);
  remove();
}
}  // namespace qel::ui::gov
