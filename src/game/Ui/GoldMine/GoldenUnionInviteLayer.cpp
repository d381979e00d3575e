/*
 * Shows the calls of guild mates on two tabs and lets the player follow one or send his own.
 * Opening it asks the server for all three kinds, and take() sorts the answer into the two lists,
 * which exist side by side with one visible. Each row carries its call to a GoldVisit. A call of
 * the player's own is sent from the second tab, and its success fetches the calls to collect anew.
 */
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldVisit.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("GoldInvite", plain<GoldenUnionInviteLayer>); });

GoldenUnionInviteLayer::GoldenUnionInviteLayer(const Value& goldMineId) : goldMineId_(goldMineId) {
  // Chosen before the answer is there, so the note for an empty list shows until take() fills the
  // rows.
  show(false);
  askAll();
}

void GoldenUnionInviteLayer::askAll() { ask({int(CallToAttack), int(CallToHelp), int(CallToCollect)}); }

void GoldenUnionInviteLayer::ask(Value::List kinds) {
  sendProtocol("GetGoldInvotes", {{"inviteTypes", Value::list(std::move(kinds))}}, [this](const CSockMessage& reply) { take(reply.body); });
}

/// The newest calls come first.
void GoldenUnionInviteLayer::take(const Value& reply) {
  const auto& panel = ui.bkgPanel.infoPanel;
  panel.PKPanel->clear();
  panel.CollectPanel->clear();
  const auto& calls = reply["invotes"].items();
  // The answer has the oldest call first, so it is walked from its end. A call of another kind
  // lands in neither list.
  for (auto call = calls.rbegin(); call != calls.rend(); ++call) {
    const int64_t kind = (*call)["inviteType"].num();
    if (kind == CallToAttack || kind == CallToHelp) add(*panel.PKPanel, *call);
    if (kind == CallToCollect) add(*panel.CollectPanel, *call);
  }
  // The note speaks for the visible tab only; show() sets it again when the tab changes.
  panel.empty->setVisible((panel.CollectPanel->visible() ? panel.CollectPanel : panel.PKPanel)->count() == 0);
}

void GoldenUnionInviteLayer::add(ListView& list, const Value& call) {
  const auto row = list.append(ui.bkgPanel.infoPanel.ListViewcell);
  const Value& caller = call["invoter"];
  row.userPanel.picbkg.pic->setPicture(resHelper->getHeadPic(caller["icon"].text()));
  row.userPanel.namebkg->setText(caller["name"].text());
  row.userPanel.power->setText(caller["power"].toText());
  ColorText::create(*row.textbkg.info)->setString(call["context"].text());
  // The call is captured by value, as the press comes long after the loop over the answer has
  // ended.
  row.goto_btn->onClick([this, button = row.goto_btn, call] {
    const GoldVisit visit{call["id"].num(), call["targetId"].num(), "玩家已不在邀请您的矿区。", "玩家不在矿区中！", "是否进入盟友所在的%s矿区？"};
    // Looked up before the visit starts. The window closes only if that player is in the data of
    // the present area; otherwise it stays open behind whatever go() shows.
    const bool here = gold::user(visit.userId) != nullptr;
    visit.go(*this, *button);
    if (here) remove();
  });
}

void GoldenUnionInviteLayer::show(bool collect) {
  auto& panel = ui.bkgPanel;
  // The flag serves as the index of the tab: false is 0, the fights, and true is 1, the
  // collecting.
  chooseTab(std::vector<Ref<Button>>{panel.tagPanel.btn_PK, panel.tagPanel.btn_collect}, collect);
  panel.infoPanel.PKPanel->setVisible(!collect);
  panel.infoPanel.CollectPanel->setVisible(collect);
  panel.okPanel->setVisible(collect);
  panel.infoPanel.empty->setVisible((collect ? panel.infoPanel.CollectPanel : panel.infoPanel.PKPanel)->count() == 0);
}

void GoldenUnionInviteLayer::callToCollect() {
  // Without an area there is nothing to call mates to, so this ends before any payment.
  if (goldMineId_.isNothing()) return void(CSystemTips::create("您未在金矿进行采集"));
  pay(*ui.bkgPanel.okPanel.ok_btn, "GoldInvoteGuild", {{"inviteType", int(CallToCollect)}, {"goldMineId", goldMineId_}}, [this](const CSockMessage&) {
    CSystemTips::create("号召成功");
    ask({int(CallToCollect)});
  });
}

void GoldenUnionInviteLayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel;
  if (panel.close_btn == &sender) remove();
  else if (panel.tagPanel.btn_PK == &sender || panel.tagPanel.btn_collect == &sender) {
    if (sender.highlighted()) askAll();  // it had failed
    show(panel.tagPanel.btn_collect == &sender);
  } else if (panel.okPanel.ok_btn == &sender) callToCollect();
}
}  // namespace qel::ui
