/*
 * Runs a chapter of challengers: searching for them, fighting them and claiming what they leave.
 * Replies that carry a view go through show(), which replaces data and redraws numbers and cells,
 * and the buttons decide from that last view what may be sent. A search passes the day's counts,
 * then the price in tokens if the free ones are used up, then the question whether open
 * challengers stay, before sendSearch() asks the server. Claims and won fights end in ask(), which
 * fetches the chapter again.
 */
#include "game/Ui/MainCity/GodEquip/CGodEquipPK.h"

#include "engine/Format.h"
#include "game/Data/CBagData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CBeforeFight.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/Comm/Prices.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipIllus.h"
#include "game/Ui/MainCity/GodEquip/CSearchConfirmDialog.h"
#include "game/Ui/MainCity/GodEquip/CSweepGift.h"
#include "game/Ui/UiBase/Over.h"
#include "game/config/EntityName.h"

namespace qel::ui {
using config::EntityName::pozhenling;

CGodEquipPK::CGodEquipPK() : cells_(ui.bkgPanel.PK_ListView, ui.bkgPanel.PK) {
  ui.bkgPanel->setVisible(false);
  // Only a won fight changes the chapter, so a lost one asks for nothing.
  listen("GodEquipPKResInBeforeFight", [this](const Value& reply) {
    if (reply["win"].num()) ask(currPid);
  });
  listen("BagDataUpdate", [this] { showTokens(); });
  eachDay([this] { enter(); });
}

void CGodEquipPK::enter() {
  // On the first call currPid is still -1, and show() then settles on the highest chapter.
  sendProtocol("GetArmPieceParentView", {{"parentId", currPid}}, [this](const CSockMessage& reply) { show(reply.body); });
  showTokens();
  // Until the bag is parsed the token count may be incomplete, so it is written again once the
  // list has come.
  if (!KingData->BagData->parsed) sendProtocol("GetTreasuryList", {}, [this] { showTokens(); });
}

void CGodEquipPK::ask(int64_t parentId) {
  pay(turning(), "GetArmPieceParentView", {{"parentId", parentId}}, [this](const CSockMessage& reply) { show(reply.body); });
}

std::vector<Ref<Button>> CGodEquipPK::turning() const { return {ui.bkgPanel.arrow_L, ui.bkgPanel.arrow_R, ui.bkgPanel.down_Panel.look_for_btn}; }

// What was found

void CGodEquipPK::show(const Value& view, bool oneByOne) {
  data = view;
  maxPid = view["maxParentId"].num();
  // The first view opens the highest chapter; later ones show the chapter that the server names in
  // its reply.
  currPid = currPid < 0 ? maxPid : view["currentParentId"].num();
  ui.bkgPanel->setVisible(true);
  showChallengers(oneByOne);
  showNumbers();
}

void CGodEquipPK::showNumbers() {
  const auto write = [](Text& text, int64_t have, int64_t all, bool green) {
    text.setText(std::to_string(have) + "/" + std::to_string(all));
    text.setTextColor(green ? kEnough : Color{42, 32, 26});
  };
  const Row chapter = Tools->takeConfig("config/Data/main/armpieceparentrisk", currPid),
            next = Tools->takeConfig("config/Data/main/armpieceparentrisk", currPid + 1);
  // The experience asked for is that of the next chapter. The last chapter has no row after it, so
  // its own number is shown.
  const int64_t beaten = int64_t(data["passRiskId"].size()), all = chapter.num("npcNum"), yueLi = data["yueLi"].num(),
                needed = (next ? next : chapter).num("needYueLi");
  auto& panel = ui.bkgPanel;
  panel.top_Panel.title->setText("第" + Tools->getStrByNum(int(currPid)) + "章");
  write(*panel.top_Panel.beaten.num, beaten, all, beaten >= all);
  write(*panel.top_Panel.yueli.num, yueLi, needed, yueLi >= needed);
  // Both counters tell what is left, not what is used: with 5 allowed and 2 used it reads 3/5.
  write(*panel.down_Panel.free.num, data["maxFreeNum"].num() - data["usedFreeNum"].num(), data["maxFreeNum"].num(), false);
  write(*panel.down_Panel.item.num, data["maxItemNum"].num() - data["usedItemNum"].num(), data["maxItemNum"].num(), false);
  panel.arrow_L->setVisible(currPid > 1);
  panel.arrow_R->setVisible(currPid < maxPid);
}

void CGodEquipPK::showTokens() { ui.bkgPanel.down_Panel.itemPanel.num->setText("破阵令:" + std::to_string(dataCenter->takeTotalTreasure(pozhenling))); }

bool CGodEquipPK::any(Status status) const {
  const auto& found = data["riskInfoList"].items();
  return std::any_of(found.begin(), found.end(), [=](auto& one) { return one["status"].num() == status; });
}

void CGodEquipPK::showChallengers(bool oneByOne) {
  const auto found = data["riskInfoList"].items();
  ui.bkgPanel.tishi->setVisible(found.empty());
  cells_.fill(found.size(), [&](auto& cell, size_t i) { fillCell(cell, found[i]); });
  // A reveal that still runs must end before the new one, or its ticker would go on with the old
  // order over refilled cells.
  removeUpdater(std::exchange(reveal_, {}));
  // With false this also frees the buttons if a plain view cut a reveal short.
  hold(oneByOne);
  std::vector<size_t> order;  // down the left side, then the right
  // Cells lie in two columns, even places left and odd ones right. Five challengers appear in the
  // order 0, 2, 4, 1, 3.
  for (size_t side : {0, 1})
    for (size_t i = side; i < found.size(); i += 2) order.push_back(i);
  for (size_t i : order) cells_[i]->setScale(oneByOne ? 0 : 1);
  if (!oneByOne) return;
  constexpr double kTicks = 15;
  // Each tick grows one cell from nothing to full size. The tick after the last cell stops the
  // ticker and gives the buttons back.
  reveal_ = continue_([this, order, next = size_t(0)]() mutable {
    if (next < order.size()) return cells_[order[next++]]->run(act::scaleTo(0.1f, 1));
    removeUpdater(std::exchange(reveal_, {}));
    hold(false);
  }, kTicks);
}

void CGodEquipPK::fillCell(Cell& cell, const Value& found) {
  const int64_t riskId = found["riskId"].num(), status = found["status"].num();
  const Row risk = Tools->takeConfig("config/Data/main/armpiecerisk", riskId);
  showChallenger(cell.hero, riskId);
  cell.NPC_name->setText(Tools->takeConfig("config/Data/battle/NPCDefine", risk["npcId"]).text("npcName"));
  // Two grades make one step of colour: grade 1 gives 3, grade 3 gives 4.
  cell.NPC_name->setTextColor(onPaper((gradeOfChallenger(riskId) + 5) / 2));
  cell.status->setText(status == Open ? "等待挑战" : status == Waits ? "已击败" : "奖励已领");
  cell.PK_btn->setVisible(status == Open);
  // The claim button stays visible after the claim but disabled, so that it can say so. A status
  // outside the enum shows neither button.
  cell.get_btn->setVisible(status == Waits || status == Taken);
  cell.get_btn->setEnabled(status == Waits);
  cell.get_btn.title->setText(status == Taken ? "已领取" : "领取");
}

void CGodEquipPK::hold(bool on) {
  auto& panel = ui.bkgPanel;
  for (auto& button : {panel.down_Panel.itemPanel.addBTN.as<Button>(), panel.down_Panel.look_for_btn.as<Button>(),
                       panel.top_Panel.illustration_btn.as<Button>(), panel.arrow_L.as<Button>(), panel.arrow_R.as<Button>()})
    button->setEnabled(!on);
  // Claiming all needs a waiting reward as well, so the end of a reveal alone doesn't enable it.
  panel.down_Panel.get_all_btn->setEnabled(!on && any(Waits));
}

// Searches

void CGodEquipPK::search() {
  // Free searches are used up first. Only then do tokens count, and they have a daily limit of
  // their own.
  if (data["usedFreeNum"].num() < data["maxFreeNum"].num()) return askToKeep();
  if (data["usedItemNum"].num() >= data["maxItemNum"].num()) return void(CSystemTips::create("今日寻访次数已用尽!"));
  searchWithTokens();
}

void CGodEquipPK::searchWithTokens() {
  const int64_t used = data["usedItemNum"].num();
  // The price follows from how many token searches were made, and is at least 1 whatever the price
  // list yields.
  const int64_t cost = std::max<int64_t>(1, nextPrice(dataCenter->takeConfigSysParam("ARMPIECE_RISK_SEARCH_ITEM_NUM").ids("paraValue"), used, 1));
  const auto answered = [this, cost](bool yes) {
    if (!yes) return;
    // Tokens are counted when the player answers, not when the question is put. If they are short,
    // the purchase comes first; should it still not be enough, the question is asked again.
    if (dataCenter->takeTotalTreasure(pozhenling) >= cost) return askToKeep();
    CFastBuyLayer::create(pozhenling, life().guard([this, cost](int64_t) {
      if (dataCenter->takeTotalTreasure(pozhenling) >= cost) askToKeep();
      else searchWithTokens();
    }));
  };
  CConfirmDialog::create(
      {.text = format("免费寻访次数已用尽,进行第%d次道具寻访需要%d个破阵令,是否继续?", int(used + 1), int(cost)), .callback = answered, .parent = this});
}

void CGodEquipPK::askToKeep() {
  // Waiting rewards block the search, free or paid, until they are claimed. With no open
  // challenger there is nothing to keep, so the search goes out without a question.
  if (any(Waits)) return void(CSystemTips::create("您有未领完的奖励，全部领取后再来寻访吧！"));
  if (!any(Open)) return sendSearch(false);
  putOver(this, ::make<CSearchConfirmDialog>([this](CSearchConfirmDialog::Choice choice) {
    if (choice != CSearchConfirmDialog::Cancel) sendSearch(choice == CSearchConfirmDialog::Keep);
  }));
}

void CGodEquipPK::sendSearch(bool keep) {
  auto buttons = turning();
  for (auto& cell : cells_) buttons.push_back(cell.PK_btn);  // somebody else will stand there
  pay(buttons, "ArmPieceRiskSearch", {{"keep", keep}, {"parentId", currPid}}, [this](const CSockMessage& reply) { show(reply.body, true); });
}

// Rewards and fights

void CGodEquipPK::claim(Button& button, int place) {
  // Place 0 sends no pos, which is how the button for all rewards claims; a single cell sends its
  // place, counted from 1.
  Value body{{"parentId", currPid}};
  if (place) body.set("pos", place);
  pay(button, "ArmPieceRiskSweep", body, [this](const CSockMessage& reply) {
    // One gift window at a time. The chapter is asked for in either case, so that the cells show
    // the rewards as claimed.
    if (!gifts_) gifts_ = putOver(this, ::make<godEquip::CSweepGift>(currPid, reply.body["posAwardList"]));
    ask(currPid);
  });
}

void CGodEquipPK::fight(int place) {
  // Places count from 1 and the list from 0, so place 3 reads entry 2.
  const int64_t riskId = data["riskInfoList"].at(size_t(place) - 1)["riskId"].num();
  if (!fight_) fight_ = putOver(this, beforePiece({currPid, place}, riskId, gradeOfChallenger(riskId)));
}

void CGodEquipPK::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  if (panel.down_Panel.look_for_btn == &sender) return search();
  if (panel.down_Panel.get_all_btn == &sender) return claim(sender);
  if (panel.down_Panel.itemPanel.addBTN == &sender) return void(CFastBuyLayer::create(pozhenling));
  if (panel.arrow_L == &sender) return ask(currPid - 1);
  if (panel.arrow_R == &sender) return ask(currPid + 1);
  if (panel.top_Panel.illustration_btn == &sender) {
    if (!atlas_) atlas_ = putOver(this, ::make<CGodEquipIllus>(currPid, maxPid, data["passRiskId"]));
    return;
  }
  // Cells stand in the order of riskInfoList, so the index of the pressed cell plus 1 is the place
  // that the server is told.
  for (size_t i = 0; i < cells_.size(); i++) {
    if (cells_[i].PK_btn == &sender) return fight(int(i) + 1);
    if (cells_[i].get_btn == &sender) return claim(sender, int(i) + 1);
  }
}
}  // namespace qel::ui
