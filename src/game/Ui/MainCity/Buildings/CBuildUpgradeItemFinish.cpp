/*
 * Lists the bag's cards that fit one building, lets the player pick one kind and a count, and
 * sends them to shorten the running upgrade. Taps, plus and minus and the keypad all end in
 * setCount, which limits the count and redraws. The selection is an index into cards_, which only
 * grows, and build_ is fetched once in the constructor and read again for each time shown. The
 * window closes after a successful use or when a BuildingRefresh finds the upgrade over.
 */
#include "game/Ui/MainCity/Buildings/CBuildUpgradeItemFinish.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/CMainCityBuildPad.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("BuildUpgradeItemFinish", plain<CBuildUpgradeItemFinish>); });

CBuildUpgradeItemFinish::CBuildUpgradeItemFinish(const Value& entId) : build_(dataCenter->takeBuildingByEnt(entId.num())) {
  dataCenter->takeTreasureList(life(), [this, id = entId.num()](const data::Keyed<data::CTreasure>& bag) {
    for (auto& [key, item] : bag)
      if (CMainCityBuildPad::isRightCard(*item, id)) pushItem(item);
  });
  listen("BuildingRefresh", [this] {
    if (!upgrading()) remove();
  });
  // Time passes without a click, so the bars and the remaining time are redrawn regularly; the
  // rest changes only with the selection.
  continue_([this] { updateViewTime(); }, 2);
  updateView();
}

bool CBuildUpgradeItemFinish::upgrading() const { return build_ && build_->finishTime > 0 && build_->casBuilderId > 0; }

void CBuildUpgradeItemFinish::pushItem(const ItemQueries::Item& item) {
  auto cell = ui.infoPanel.itemListView->append(ui.infoPanel.itemListViewcell);
  Tools->loadItem(*cell.iconbkg, int64_t(item->entId), int64_t(item->itemCount));
  const Row known = Tools->takeConfig("config/Data/main/Speedup", int64_t(item->entId));
  // The item's own name wins, then the one in the Speedup table, then the one in the item's
  // configuration.
  cell.name->setText(!item->name.text().empty() ? item->name.text() : known ? known.text("name") : item->config->item.text("itemName"));
  // The size before push_back is the index of the card being added. Cards are never removed, so
  // the index stays right.
  cell->onClick([this, card = cards_.size()] { choose(card); });
  cards_.push_back({cell, item});
}

void CBuildUpgradeItemFinish::choose(size_t card) {
  // An empty selection equals no index, so a first tap starts at 1 and each further tap on the
  // same card adds one.
  const bool again = selected_ == card;
  selected_ = card;
  for (size_t i = 0; i < cards_.size(); i++) cards_[i].cell.select_frame->setVisible(i == card);
  setCount(again ? count_ + 1 : 1);
}

void CBuildUpgradeItemFinish::setCount(int64_t count) {
  if (!selected_) return;
  const auto& item = *cards_[*selected_].item;
  const int64_t seconds = item.config->item.num("instCur"), left = build_->finishTime / 1000 - Tools->getTime() / 1000;
  // Rounds up, so the last card may overshoot: 1000 s left with cards of 300 s need (1000 + 299) /
  // 300 = 4. A card without a duration counts as one needed, which also avoids dividing by zero.
  const int64_t needed = seconds > 0 ? (left + seconds - 1) / seconds : 1;
  // The outer max comes last and wins: even with no time left, or after minus at 1, the count is
  // 1.
  count_ = std::max<int64_t>(1, std::min({count, needed, int64_t(item.itemCount)}));
  updateView();
}

void CBuildUpgradeItemFinish::setInputTextField(std::optional<int64_t> number) {
  // Without a number the count stays as it was.
  if (number) setCount(*number);
}

int64_t CBuildUpgradeItemFinish::selectedTime() const { return selected_ ? cards_[*selected_].item->config->item.num("instCur") * count_ : 0; }

void CBuildUpgradeItemFinish::updateView() {
  auto& panel = ui.infoPanel.numPanel;
  for (const Ref<Node>& part : {Ref<Node>(panel.modify_btn), Ref<Node>(panel.numbkg), Ref<Node>(panel.add_btn), Ref<Node>(panel.sumTitle)})
    part->setVisible(selected_.has_value());
  panel.numbkg.num->setText(std::to_string(count_));
  panel.sumTitle.info->setText(Tools->toTimeHMS(double(selectedTime())).text);
  updateViewTime();
}

void CBuildUpgradeItemFinish::updateViewTime() {
  if (!upgrading()) return;
  const double total = double(dataCenter->takeBuildUpgradeTime(build_->buiEntId, build_->level + 1, build_->casBuilderId));
  // Kept between 0 and the total, so a finish time just past or a clock that differs can't push
  // the bars out of range.
  const double left = std::clamp(double(build_->finishTime - Tools->getTime()) / 1000, 0.0, total);
  // With 1000 s in total, 400 left and cards for 300, the bars stand at 60 and 90 percent.
  const double after = std::max(0.0, left - double(selectedTime()));
  auto& bar = ui.infoPanel.loadinBarbkg;
  bar.LoadingBar_before->setPercent(percentOf(total - left, total));
  bar.LoadingBar_after->setPercent(percentOf(total - after, total));
  bar.title->setText("剩余时间:" + Tools->toTimeHMS(left).text + "/" + Tools->toTimeHMS(total).text);
}

void CBuildUpgradeItemFinish::use() {
  if (!selected_) return void(CSystemTips::create("没有选择道具"));
  // One kind of card goes out per request, though the message takes a list.
  const Value card{{"treasuryId", int64_t(cards_[*selected_].item->id)}, {"num", count_}};
  pay(*ui.infoPanel.ok_btn, "FastBuilding", {{"casBuiId", int64_t(build_->casBuiId)}, {"items", Value::list({card})}}, [this] { remove(); });
}

void CBuildUpgradeItemFinish::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  if (panel.ok_btn == &sender) use();
  else if (panel.cancel_btn == &sender) remove();
  else if (panel.numPanel.modify_btn == &sender) setCount(count_ - 1);
  else if (panel.numPanel.add_btn == &sender) setCount(count_ + 1);
  else if (panel.numPanel.numbkg == &sender && selected_) putOver(this, CKeyBoardLayer::create(*this, cards_[*selected_].item->itemCount));
}
}  // namespace qel::ui
