/*
 * Lets the player pick pieces and charts to feed to the worn piece, and shows the gain and the
 * price before anything is sent. DoData() reads pieces and charts afresh and clears the choice;
 * clicks and the keypad then change chosen_ or itemUse and end in showFeed(), which works out
 * experience and coins and passes the experience on to the info window. feed() turns the same
 * choice into the cost list for the server.
 */
#include "game/Ui/MainCity/GodEquip/GoeUp.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ItemTips.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipInfo.h"
#include "game/Ui/UiBase/Over.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
/// The worst first, so that they are fed first.
auto rankOf(const data::CArmPieceInfo& piece) {
  // Fewer stars come first. Among equal stars the higher level leads, then the higher thousands
  // digit of the id: 23456 gives 3 and so stands before 22456, which gives 2.
  return std::tuple(piece.config.item.num("star"), -int64_t(piece.level), -(piece.entId / 1000 % 10), int64_t(piece.entId));
}

/// The chart that feeds pieces of that slot.
Row chartFor(int pos) {
  // Slots count from 1, so slot 3 reads entry 2. The first chart with a number above 0 there is
  // taken.
  for (auto row : Tools->requireConfig("config/Data/main/armpiecespecial"))
    if (const auto slots = row.ids("pos"); size_t(pos) <= slots.size() && slots[size_t(pos) - 1] > 0) return row;
  return {};
}
}  // namespace

bool GoeUp::DoData() {
  const auto piece = CGodEquipInfo::worn(windows());
  if (!piece) return false;
  // A piece at its top level, where lvNeedExp is 0, gets an empty list, as nothing can be fed to
  // it.
  pieces_ = piece->config.goe.lvNeedExp ? KingData->GodEquipBagData->getGodEquipListByPos(windows().pos()) : std::vector<data::CGodEquipBagData::Piece>();
  std::stable_sort(pieces_.begin(), pieces_.end(), [](auto& a, auto& b) { return rankOf(*a) < rankOf(*b); });
  chosen_.clear();
  chart = chartFor(windows().pos());
  itemNum = chart ? dataCenter->takeTotalTreasure(chart.num("itemId")) : 0;
  itemUse = 0;
  auto& panel = ui.infoPanel;
  panel.tip->setVisible(pieces_.empty());
  panel.itemPanel->setVisible(bool(chart));
  panel.itemPanel.item.icon->setPicture(chart.text("icon") + ".png");
  panel.itemPanel.item.num->setText(std::to_string(itemNum));
  panel.itemPanel.item->setTouchEnabled(true);
  if (chart) tips::onEntity(*panel.itemPanel.item, chart.num("itemId"), itemNum);
  rows_.fill(pieces_.size(), [&](auto& cell, size_t i) { showPiece(cell, pieces_[i]->entId, pieces_[i]->level, pieces_[i]->count); });
  showFeed();
  return true;
}

void GoeUp::showFeed() {
  const int64_t charts = itemUse * chart.num("exp");
  // Two charts of 100 and a piece with totalExp 500 and defaultExp 50 give 700 experience, but the
  // coins are reckoned from 250.
  int64_t exp = charts, worth = charts;  // a levelled piece gives all that it took, and costs by its kind
  for (size_t i = 0; i < pieces_.size(); i++) {
    const bool chosen = chosen_.count(pieces_[i]->id);
    rows_[i].select_frame->setVisible(chosen);
    if (!chosen) continue;
    exp += pieces_[i]->totalExp;
    worth += pieces_[i]->config.item.num("defaultExp");
  }
  coinCost = worth * Tools->getSysParaValue("ARM_PIECE_LEVEL_COIN_RATE").num();
  ui.infoPanel.coin_Panel.num->setText(std::to_string(coinCost));
  ui.infoPanel.itemPanel.numBkg.num->setText(std::to_string(itemUse));
  if (const auto info = windows().info<CGodEquipInfo>()) info->refreshAdding(exp);
}

void GoeUp::setInputTextField(std::optional<int64_t> number) {
  if (!number) return;
  // The bounds also serve the plus and minus buttons, which pass itemUse one too high or too low
  // at the ends. Without a chart itemNum is 0, so nothing can be chosen.
  itemUse = std::clamp<int64_t>(*number, 0, itemNum);
  showFeed();
}

void GoeUp::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  if (panel.backbtn == &sender) return windows().go(SideWindows::Info);
  if (panel.upbtn == &sender) return feed(sender);
  if (panel.itemPanel.minus_btn == &sender) return setInputTextField(itemUse - 1);
  if (panel.itemPanel.add_btn == &sender) return setInputTextField(itemUse + 1);
  if (panel.itemPanel.numBkg == &sender) return void(putOver(this, CKeyBoardLayer::create(*this, itemNum)));
  for (size_t i = 0; i < pieces_.size(); i++) {
    if (rows_[i] != &sender) continue;
    // Erasing tells whether the piece was chosen; if not, it is now, so a second click undoes the
    // first.
    if (!chosen_.erase(pieces_[i]->id)) chosen_.insert(pieces_[i]->id);
    return showFeed();
  }
}

void GoeUp::feed(Button& button) {
  const auto piece = CGodEquipInfo::worn(windows());
  if (!piece || !piece->config.goe.lvNeedExp) return void(CSystemTips::create("已满级"));
  enum { kPiece = 1, kItem = 2 };
  // armpieceId holds the piece's own id for pieces but the item's id for charts, and costType
  // tells the two apart. Pieces go one by one, charts as one entry with their number.
  Value costs = Value::list();
  for (auto& one : pieces_)
    if (chosen_.count(one->id)) costs.push({{"armpieceId", int64_t(one->id)}, {"num", 1}, {"costType", int(kPiece)}});
  if (itemUse > 0) costs.push({{"armpieceId", chart["itemId"]}, {"num", itemUse}, {"costType", int(kItem)}});
  if (!costs.size()) return void(CSystemTips::create("您没有选择升级材料"));
  pay(button, "LvArmPiece", {{"heroId", windows().heroId()}, {"costList", costs}, {"pos", windows().pos()}}, MessageHandler([] {}, [this] {
    const auto& copper = config::itemFrom::tongbi;
    // Opens the ways to get copper only if the money is below the price last shown.
    if (KingData->BaseInfoData->moneyNum < coinCost) CItemFromDialog::create({.entId = copper.entId, .title = copper.name, .from = "GoeUp"});
  }));
}
}  // namespace qel::ui
