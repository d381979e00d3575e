/*
 * Lists the bag's gems that can be fed to the worn one, lets the player tick them and sends the
 * ticked ones off. DoData rebuilds the list, its experience table and the ticks together, because
 * materials_, selectStatus_ and the cells are read by the same index. A change of the ticks is
 * followed by refreshSelection, which redraws the frames and hands the sum to CGemInfo. autoSelect
 * works on the sorted list and relies on its order.
 */
#include "game/Ui/MainCity/Hero/GemUp.h"

#include <set>
#include <tuple>

#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Hero/CGemInfo.h"

namespace qel::ui {
namespace {
// A level that needs no further experience has no level after it.
bool isLast(const data::CTreasure& gem) { return gem.config->gem.num("lvNeedExp") == 0; }
}  // namespace

GemUp::GemUp() : cells_(ui.infoPanel.materialList, ui.infoPanel.materialListcell) {}

std::shared_ptr<data::CTreasure> GemUp::gem() const {
  const auto hero = windows().hero();
  return hero ? data::wornAt(hero->heroGems, windows().pos()) : nullptr;
}

bool GemUp::DoData() {
  const auto worn = gem();
  if (!worn) return false;
  const auto& bag = *KingData->BagData;
  std::set<int64_t> picked;  // what was picked stays so while the bag changes
  // The new slot is stored in either case, but ticks are carried over only while hero and place
  // stay the same. This has to come before materials_ is cleared, since the ids are read from it.
  if (const std::pair slot(windows().heroId(), windows().pos()); std::exchange(slot_, slot) == slot)
    for (size_t i = 0; i < materials_.size(); i++)
      if (selectStatus_[i]) picked.insert(materials_[i]->id);
  materials_.clear();
  if (!isLast(*worn))
    std::copy_if(bag.gemstones.begin(), bag.gemstones.end(), std::back_inserter(materials_), [&](auto& other) { return bag.isSameTypeGem(worn, other); });
  expTable_.clear();
  // Filled before the sort, so an index here is not an index into materials_. autoSelect therefore
  // finds its gems again by value.
  for (auto& material : materials_) expTable_.push_back(material->gemExp);
  // Highest level first, then most experience, then the smaller entId; the minus signs turn the
  // ascending order round.
  const auto rank = [](const data::CTreasure& gem) { return std::tuple(-gem.level, -gem.gemExp, int64_t(gem.entId)); };
  std::stable_sort(materials_.begin(), materials_.end(), [&](auto& a, auto& b) { return rank(*a) < rank(*b); });
  selectStatus_.clear();
  for (auto& material : materials_) selectStatus_.push_back(picked.contains(material->id));

  ui.infoPanel.tip->setVisible(materials_.empty());
  cells_.fill(materials_.size(), [&](auto& cell, size_t i) {
    cell->setPictures(resHelper->getItemColorPic(materials_[i]->config->item.num("color")));
    cell.icon->setPicture(resHelper->getItemByEntityId(materials_[i]->entId));
    cell.num->setText(std::to_string(materials_[i]->itemCount));
  });
  refreshSelection();
  return true;
}

void GemUp::refreshSelection() {
  int64_t exp = 0;
  for (size_t i = 0; i < materials_.size(); i++) {
    cells_[i].select_frame->setVisible(selectStatus_[i]);
    if (selectStatus_[i]) exp += materials_[i]->gemExp;
  }
  if (const auto info = windows().info<CGemInfo>()) info->refreshAdding(exp);
}

std::vector<int64_t> GemUp::bJustMatch(int64_t need, const std::vector<int64_t>& expTable) {
  constexpr size_t kMost = 15;
  const size_t count = expTable.size();
  if (count > kMost) return {};
  // For {10, 20, 30} and a need of 30, set 1 is {30} and ends the search before set 6, which is
  // {10, 20}. With 15 values there are at most 32767 sets to try.
  for (uint32_t set = 1; set < 1u << count; set++) {  // the last value is the lowest bit
    std::vector<int64_t> values;
    int64_t sum = 0;
    for (size_t i = 0; i < count; i++) {
      if (!(set >> (count - 1 - i) & 1)) continue;
      values.push_back(expTable[i]);
      sum += expTable[i];
    }
    if (sum == need) return values;
  }
  return {};
}

std::vector<bool> GemUp::autoSelect(const data::CTreasure& gem, const data::CBagData::Items& materials, const std::vector<int64_t>& expTable) {
  std::vector<bool> selected(materials.size());
  if (materials.empty()) return selected;
  // The list is sorted, so the first entry has the highest level of all.
  if (materials[0]->level > gem.level) {
    const auto best = std::find_if(materials.begin(), materials.end(), [](auto& material) { return !isLast(*material); });
    if (best != materials.end()) selected[size_t(best - materials.begin())] = true;
    return selected;
  }
  // With exp 100, lvNeedExp 50 and gemExp 120, 30 is missing.
  const int64_t need = gem.config->gem.num("exp") + gem.config->gem.num("lvNeedExp") - gem.gemExp;
  if (auto values = bJustMatch(need, expTable); !values.empty()) {
    for (size_t i = 0; i < materials.size(); i++) {
      const auto value = std::find(values.begin(), values.end(), int64_t(materials[i]->gemExp));
      if (value == values.end()) continue;
      selected[i] = true;
      // A value is used up by one gem, so {20, 20} ticks two of three gems worth 20.
      values.erase(value);
    }
    return selected;
  }
  int64_t sum = 0;
  for (size_t i = materials.size(); i-- > 0;) {
    sum += materials[i]->gemExp;
    // For a need of 50 and gems worth 40, 30 and 15 the sums from the end are 15, 45 and 85, so 15
    // and 30 are ticked. The last entry may exceed the need, unless it is at its last level.
    selected[i] = !isLast(*materials[i]) && (sum <= need || i + 1 == materials.size());
  }
  return selected;
}

void GemUp::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  if (panel.backbtn == &sender) return windows().go(SideWindows::Info);
  const auto worn = gem();
  if (!worn) return;
  if (const int cell = panel.materialList->indexOf(sender); cell >= 0) {
    selectStatus_[size_t(cell)] = !selectStatus_[size_t(cell)];
    refreshSelection();
  } else if (panel.btnPanel.selectbtn == &sender) {
    selectStatus_ = autoSelect(*worn, materials_, expTable_);
    refreshSelection();
  } else if (isLast(*worn)) {
    CSystemTips::create("已满级");
  } else {
    Value gemIds = Value::list();
    for (size_t i = 0; i < materials_.size(); i++)
      if (selectStatus_[i]) gemIds.push({{"treasuryGemId", int64_t(materials_[i]->id)}, {"num", 1}});
    if (gemIds.size())
      pay(sender, "LvGem", {{"heroId", windows().heroId()}, {"gemIds", gemIds}, {"pos", windows().pos()}}, [this] {
        // Ids still in the bag would otherwise be ticked again by the next DoData.
        selectStatus_.assign(materials_.size(), false);
        refreshSelection();
      });
    else CSystemTips::create("您没有选择升级材料");
  }
}
}  // namespace qel::ui
