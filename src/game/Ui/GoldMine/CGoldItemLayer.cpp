/*
 * Lists four kinds of orders with the number in stock and uses one at a press. A press goes
 * through press(), which may refuse or ask first, and ends in use(), which sends the request. Each
 * "BagDataUpdate" refreshes counts and buttons, and rows_ and kItems share their index throughout.
 */
#include "game/Ui/GoldMine/CGoldItemLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
using namespace config::EntityName;
struct Order {
  int64_t entId;
  bool conscripts, sold;  // refills armies; can be bought
};
constexpr Order kItems[] = {{xiaozhengbingling, true, false}, {dazhengbingling, true, true}, {xiaoxingjunling, false, false}, {daxingjunling, false, true}};

/// What a conscription order would miss: it reaches only armies in the base, and hurt ones later. "" if nothing; `none` if all are away.
std::string waste(bool& none) {
  // Hurt armies count as home too. With two at home, one of them hurt, both warnings are joined by
  // a comma and end in the question.
  int home = 0, hurt = 0;
  // Without a camp of one's own home stays 0, so `none` becomes true and the order is refused.
  if (const auto me = gold::me())
    for (auto& [id, army] : me->armyList) {
      // Armies that others have sent to help are not the player's and do not count.
      if (army->userId != me->userId) continue;
      const auto state = gold::stateOf(*army);
      home += state == gold::State::Waits || state == gold::State::Hurt;
      hurt += state == gold::State::Hurt;
    }
  none = !home;
  std::string text = home < 3 ? "已出征部队无法享受回血效果" : "";
  if (hurt) text += (text.empty() ? "" : "，") + std::string("重伤部队将在重伤状态结束后回血");
  return text.empty() ? "" : text + "，是否继续使用？";
}
}  // namespace

CGoldItemLayer::CGoldItemLayer() {
  for (auto& kind : kItems) {
    rows_.push_back(bound::add(*ui.bkgPanel.listPanel, ui.bkgPanel.itemListViewcell));
    const Row item = Tools->getItemConfig(kind.entId);
    rows_.back().name->setText(item.text("itemName"));
    rows_.back().intro->setText(item.text("itemDesc"));
    // The index is captured by value, as rows_ goes on growing.
    rows_.back().btn->onClick([this, row = rows_.size() - 1] { press(row); });
  }
  listen("BagDataUpdate", [this] { refresh(); });
  refresh();
}

void CGoldItemLayer::refresh() {
  for (size_t i = 0; i < rows_.size(); i++) {
    const int64_t count = dataCenter->takeTotalTreasure(kItems[i].entId);
    Tools->loadItemAndTips(*rows_[i].item, kItems[i].entId, count);
    count ? CTools::removeGray(*rows_[i].btn) : CTools::setGray(*rows_[i].btn);
  }
}

void CGoldItemLayer::press(size_t row) {
  const Order& kind = kItems[row];
  // Stock is checked before the armies, so a missing item is reported first.
  if (!dataCenter->takeTotalTreasure(kind.entId)) return void(CSystemTips::create(kind.sold ? "道具不足，请前往商城购买！" : "道具不足，可参加金矿活动获得!"));
  bool none = false;
  const std::string question = kind.conscripts ? waste(none) : "";
  // Has to precede the question: with all armies away the text is not empty either.
  if (none) return void(CSystemTips::create("您没有部队在据点中，无法使用该道具！"));
  if (question.empty()) return use(row);
  CConfirmDialog::create({.text = question, .callback = [this, row](bool yes) {
    if (yes) use(row);
  }, .parent = this});
}

void CGoldItemLayer::use(size_t row) { pay(*rows_[row].btn, "UseItem", {{"num", 1}, {"entId", kItems[row].entId}}); }
}  // namespace qel::ui
