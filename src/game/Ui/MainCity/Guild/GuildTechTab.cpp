/*
 * Lists the guild's technologies, with one state panel for what can be done with each. A reply to
 * `GetGuildTechList` goes to `refresh`, which joins the configured kinds with the server's records
 * and has `fill` draw the rows. For a full technology that may be raised, `fill` calls
 * `showRaise`, and its button leads to `raise`, which checks, confirms and pays. After that the
 * list is asked for again, so levels and points are never advanced locally.
 */
#include "game/Ui/MainCity/Guild/GuildTechTab.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/MainCity/Guild/CGuildDonate.h"
#include "game/Ui/MainCity/Guild/TechProgress.h"
#include "game/Ui/UiBase/Over.h"
#include "game/config/EntityName.h"

namespace qel::ui {
GuildTechTab::GuildTechTab(CGuildInfoLayer& guild, const Panel& ui) : GuildTab(guild), ui(ui), rows_(ui.skillListView, ui.skillListViewcell) {
  guild.registerCmd("GetGuildTechListRes", [this](const CSockMessage& reply) { refresh(reply.body); });
}

void GuildTechTab::refresh(const Value& reply) {
  // Must be set before the rows are filled, since `showRaise` colours the cost by it. `raise`
  // reads it too.
  construction_ = reply["construction"].num();
  ui.topPanel.myConstruction->setText("我的贡献度:" + std::to_string(reply["myConstruction"].num()));
  ui.topPanel.construction->setText("公会建设度:" + std::to_string(construction_));
  const auto kinds = dataCenter->takeGuildTechList();
  rows_.fill(kinds.size(), [&](Cell& row, size_t i) {
    // The config decides which rows there are. A technology the reply doesn't mention is shown
    // from a record with nothing but its id.
    Value known{{"entId", kinds[i]["entId"]}};
    for (auto& tech : reply["techList"].items())
      if (tech["entId"] == kinds[i]["entId"]) known = tech;
    fill(row, kinds[i], data::GuildTechInfo(known));
  });
}

void GuildTechTab::fill(Cell& row, const Row& kind, const data::GuildTechInfo& tech) {
  const bool full = tech::isFull(tech), cooling = tech.cd > Tools->getTime();
  row.iconbkg.icon->setPicture(resHelper->getTechIconByTechId(tech.entId));
  row.name->setText(kind.text("techName") + " lv." + std::to_string(tech.level));
  row.info->setText(tech::step(tech, tech.curProgress).text("techDes"));
  for (int i = 1; i <= tech::kSteps; i++) {
    auto& step = row.stepPanel.step(i);
    // With `curProgress` 3, steps 1 and 2 are done, 3 is the current one with the arrow, and 4 and
    // 5 are empty. A full technology still has `curProgress` 5, so without the test of `full` its
    // last step would show as current.
    const bool done = full || i < tech.curProgress, now = !full && i == tech.curProgress;
    step.done->setVisible(done);
    step.now->setVisible(now);
    step.arrow->setVisible(now);
    step.empty->setVisible(!done && !now);
  }
  row->onClick([this, tech] { putOver(&guild_, ::make<CGuildDonate>(tech)); });

  auto& state = row.statePanel;
  // The conditions exclude one another: not full shows the donations, full at the top level the
  // tip, full but cooling the countdown, and full with the countdown over the raise.
  state.full_tip->setVisible(full && tech::isMaxed(tech));
  state.CDPanel->setVisible(full && !tech::isMaxed(tech) && cooling);
  state.givePanel->setVisible(!full);
  for (const auto& time : {state.CDPanel.time, state.givePanel.time}) showCountDown(*time, tech.cd, [this] { guild_.sendProtocol("GetGuildTechList"); });
  // Hidden first, as `showRaise` makes it visible only when it finds a cost to show; a row filled
  // before could otherwise keep an old panel.
  state.lvupPanel->setVisible(false);
  if (full && !tech::isMaxed(tech) && !cooling) showRaise(row, tech);
}

void GuildTechTab::showRaise(const Cell& row, const data::GuildTechInfo& tech) {
  auto& panel = row.statePanel.lvupPanel;
  // Costs are filed under the level to be reached: for a technology at level 3 this reads those of
  // level 4. Just the cost in `jianshedu` is shown; without one the panel stays hidden.
  for (auto& cost : dataCenter->takeEntityConsumeConfig(tech.entId, tech.level + 1)) {
    if (cost.num("needEntId") != config::EntityName::jianshedu) continue;
    const int64_t need = cost.num("needEntNum");
    panel->setVisible(true);
    panel.cost->setText("消耗建设度\n" + std::to_string(need));
    panel.cost->setTextColor(need <= construction_ ? kEnough : Color{235, 36, 21});
    panel.btn->onClick([this, button = panel.btn, entId = tech.entId, need] { raise(*button, entId, need); });
  }
}

void GuildTechTab::raise(Button& button, int64_t entId, int64_t cost) {
  // The permission is tested before the cost, so a member without it is told of that first. A cost
  // equal to `construction_` passes. The cost was fixed when the row was filled, but
  // `construction_` is read at the press.
  const char* refusal = !dataCenter->checkGuildPermission("tech") ? "只有公会会长、副会长才有权限升级公会科技！"
                        : cost > construction_                    ? "公会建设度不足"
                                                                  : nullptr;
  if (refusal) {
    CSystemTips::create(refusal);
    return;
  }
  // The answer comes after this call has returned, so the callback holds the button by a `Ref` and
  // tests it before paying.
  CConfirmDialog::create(
      {.text = "是否消耗" + std::to_string(cost) + "建设度进行科技升级?", .callback = [this, button = Ref<Button>(&button), entId](bool yes) {
    if (yes && button) guild_.pay(*button, "LevelUpTech", {{"entId", entId}}, [this] { guild_.sendProtocol("GetGuildTechList"); });
  }, .parent = &guild_});
}
}  // namespace qel::ui
