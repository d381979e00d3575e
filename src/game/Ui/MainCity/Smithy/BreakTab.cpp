/*
 * Lists the equipment that can be taken apart or melted, lets the player tick stacks and sends
 * them off. One class serves both tabs, and work_ picks the list, the texts and the request. Ticks
 * live in chosen_ as ids, and each change of them goes through showChoice, which also redraws the
 * gains. A successful request marks the smithy's tabs as due, and refresh then starts with nothing
 * chosen.
 */
#include "game/Ui/MainCity/Smithy/BreakTab.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/ItemTips.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Smithy/SmithyItem.h"

namespace qel::ui {
constexpr size_t kPlaces = 12;  // drawn behind the list

BreakTab::BreakTab(CSmithyLayer& smithy, const config::parts::breakPanel& panel, Work work)
    : SmithyTab(smithy), ui(panel), work_(work), cells_(ui.leftPanel.clothListView, ui.leftPanel.clothListViewcell) {
  ui.infoPanel.btn_ok.title->setText(work == Decompose ? "分解" : "回炉");
  ui.leftPanel.none_tips->setText(work == Decompose ? "您没有可以分解的装备" : "您没有可以回炉的装备");
  ui.infoPanel.ALLcheckbox->setTickHandler([this](bool on) {
    chosen_.clear();
    if (on)
      for (auto& one : items_) chosen_.insert(one.item->id);
    showChoice();
  });
}

void BreakTab::refresh() {
  // Cell i shows items_[i] until the next refresh; showChoice relies on this.
  items_ = work_ == Decompose ? dataCenter->takeSplitEquipList() : dataCenter->takeEquipMeltList();
  chosen_.clear();
  cells_.fill(items_.size(), [&](auto& cell, size_t i) {
    const auto& item = *items_[i].item;
    showItem(cell, item, work_ == Decompose ? std::to_string(item.itemCount) : std::to_string(item.level) + "级");
    tips::onEntity(*cell, item.entId, item.itemCount);
    // Keeps the id rather than the item, which may be replaced. Erasing finds nothing when the
    // stack isn't chosen, and then it is added, so each press toggles.
    cell->onClick([this, id = int64_t(item.id)] {
      if (!chosen_.erase(id)) chosen_.insert(id);
      showChoice();
    });
  });
  ui.leftPanel.none_tips->setVisible(items_.empty());
  ui.leftPanel.places->setVisible(items_.size() <= kPlaces);  // more of them scroll
  showChoice();
}

void BreakTab::showChoice() {
  for (size_t i = 0; i < items_.size(); i++) cells_[i].select_frame->setVisible(chosen_.count(items_[i].item->id));
  // Follows the single ticks too: it goes off when one stack is left out, and an empty list never
  // counts as all.
  ui.infoPanel.ALLcheckbox->setOn(!items_.empty() && chosen_.size() == items_.size());
  showGains();
}

/// Copper first, then up to three materials.
void BreakTab::showGains() {
  // The map is sorted by id, which puts copper first. A chosen stack of 3 whose split gives 5
  // copper each adds 15. Without copper the first line holds a material, and kinds beyond the
  // fourth line aren't shown.
  std::map<int64_t, int64_t> gains;  // 0 is copper
  for (auto& one : items_)
    if (chosen_.count(one.item->id))
      for (auto& part : one.splitFor) gains[part.entId] += part.val * one.item->itemCount;
  std::erase_if(gains, [](auto& gain) { return gain.second <= 0; });
  auto gain = gains.begin();
  for (int i = 1; i <= 4; i++) {
    auto& line = ui.infoPanel.gains.item(i);
    line.icon->setVisible(gain != gains.end());
    line.num->setVisible(gain != gains.end());
    if (gain == gains.end()) continue;
    line.icon->setPicture(gain->first ? resHelper->getResIconByEntityId(gain->first) : "comm_resource_tongqian_i.png");
    line.num->setText(std::to_string(gain->second));
    ++gain;
  }
}

void BreakTab::OnBtnClick(Button& sender) {
  if (ui.infoPanel.btn_ok == &sender) ask();
}

void BreakTab::ask() {
  const std::string work = work_ == Decompose ? "分解" : "回炉";
  if (chosen_.empty()) return void(CSystemTips::create((items_.empty() ? "您没有可以" : "请选择要") + work + "的装备"));
  // Only taking apart asks back, and one chosen stack with resolve 1 is enough for it.
  const bool rare = work_ == Decompose && std::any_of(items_.begin(), items_.end(), [this](auto& one) {
    return chosen_.count(one.item->id) && one.item->config->item.num("resolve") == 1;
  });
  if (!rare) return send(chosen_);
  // The choice is copied, so a yes sends what was chosen at the question even if a refresh has
  // cleared chosen_ meanwhile.
  const auto answered = [this, chosen = chosen_](bool yes) {
    if (yes) send(chosen);
  };
  CConfirmDialog::create({.text = "所选装备或饰品较为稀有，确定分解？", .callback = answered, .parent = &smithy});
}

// Goes through the present items_, so chosen stacks that have left the list drop out, and if none
// is left nothing is sent. Taking apart sends each id with its whole count, melting sends bare
// ids.
void BreakTab::send(const std::set<int64_t>& chosen) {
  Value ids = Value::list();
  for (auto& one : items_) {
    if (!chosen.count(one.item->id)) continue;
    if (work_ == Decompose) ids.push({{"id", int64_t(one.item->id)}, {"num", int64_t(one.item->itemCount)}});
    else ids.push(int64_t(one.item->id));
  }
  if (ids.size()) smithy.pay(*ui.infoPanel.btn_ok, work_ == Decompose ? "EquipDestroy" : "EquipRebirth", {{"ids", ids}}, [this] { smithy.refreshSoon(); });
}
}  // namespace qel::ui
