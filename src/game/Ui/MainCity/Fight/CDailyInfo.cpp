/*
 * Shows one type of daily challenge and starts its fights. entry_ holds the server's record of it,
 * with the fights used and the stage last cleared, and stage() derives the ids behind the three
 * buttons from that. choose() sets the stage and its weakened hero and then redraws everything, so
 * entry_ must be up to date before it is called. Fights report to ended(), a sweep to its own
 * callback; both adjust entry_ and send PKActRiskSuc to whoever listens.
 */
#include "game/Ui/MainCity/Fight/CDailyInfo.h"

#include "game/Ui/Comm/Fights.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/CBeforeFight.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/Comm/HeroCell.h"

namespace qel::ui {
namespace {
constexpr int kButtons = 3;
// Type 3 has its stages from 30001 on, and the remainder by 30000 is the number shown to the
// player.
constexpr int64_t kPerType = 10000;  // stage ids of a type

Row stageRow(int64_t id) { return Tools->takeConfig("config/Data/battle/ActRisk", id); }
}  // namespace

CDailyInfo::CDailyInfo(const Value& entry) : entry_(entry) {
  // A result can come by this event as well as by the callback given in fight(); both end in
  // ended().
  listen("PKActRiskResInBeforeFight", [this](const Value& reply) { ended(reply); });
  registerCmd("GetActRiskViewRes", [this](const CSockMessage& reply) {  // the list below has asked again
    // The reply lists several types; the count is taken just from the entry of this window's type.
    for (auto& entry : reply.body["typeRisks"].items())
      if (entry["actTypeRiskId"] == entry_["actTypeRiskId"]) entry_.set("num", entry["num"]);
    refreshCount();
  });
  addEffectBehind(*ui.infoPanel.startfighting_btn, "effect_plist/UI_tiaozhan", "fire");
  // Opens on the stage after the last cleared one, or on the first if none is cleared.
  choose(cleared() ? 2 : 1);
}

// With nothing cleared, type 3 gives 30001, 30002 and 30003. With 30005 cleared, the buttons are
// 30005, 30006 and 30007, so the first repeats the cleared stage and the second is the next to
// win.
int64_t CDailyInfo::stage(int button) const { return (cleared() ? entry_["curActRiskId"].num() : kPerType * entry_["actTypeRiskId"].num() + 1) + button - 1; }

void CDailyInfo::choose(int button) {
  // Once the last stage is cleared there is no next one.
  chosen_ = stageRow(stage(button)) ? button : 1;
  stageId_ = stage(chosen_);
  const auto enemies = enemyHeroes(stageRow(stageId_).num("npcId"));
  // Falls back to the stage's first hero, or 0 without any. A hero the player picked before is
  // dropped by this, even when the same stage is chosen again.
  weakened_ = enemies.empty() ? 0 : enemies.front().npcHeroId;
  refresh();
}

// Fights left; more used than allowed still shows 0.
void CDailyInfo::refreshCount() { ui.infoPanel.titlePanel.num->setText(std::to_string(std::max<int64_t>(0, entry_["maxPkNum"].num() - entry_["num"].num()))); }

void CDailyInfo::refresh() {
  const auto type = entry_["actTypeRiskId"].num();
  const Row stage = stageRow(stageId_);
  auto& title = ui.infoPanel.titlePanel;
  title.name->setText(Tools->takeConfig("config/Data/battle/ActTypeRisk", type).text("name"));
  refreshCount();
  title.power->setText(Tools->takeConfig("config/Data/battle/NPCDefine", stage["npcId"]).text("combatPower"));

  for (int i = 1; i <= kButtons; i++) {
    auto& button = ui.infoPanel.stagePanel.btn_(i);
    // The third button is a mere look ahead and stays locked; the second opens once a stage is
    // cleared. pressStage() tests the same and must be kept in step.
    const bool shut = i == kButtons || (i == 2 && !cleared());
    // Past the last stage there is no row in the table, and the button disappears.
    button->setVisible(bool(stageRow(this->stage(i))));
    button.title->setText("第" + std::to_string(this->stage(i) % (kPerType * type)) + "关");
    button->setHighlighted(i == chosen_);
    button.lock->setVisible(shut);
    shut ? NodeTools::setGray(*button) : NodeTools::removeGray(*button);
  }
  // Sweeping is offered for the first button alone, and only when that is a stage already cleared.
  ui.infoPanel.ALLClean_btn->setVisible(cleared() && chosen_ == 1);

  auto& drops = ui.infoPanel.rightPanel;
  drops.dropListView->clear();
  for (auto& drop : awardsOf(stage.num("dropPackId"), true)) showThings({drops.dropListView->append(drops.dropcell)}, {drop});
  refreshWeakened();
  refreshEnemies();
}

void CDailyInfo::refreshWeakened() {
  auto& panel = ui.infoPanel.rightPanel.changePanel;
  const Row npc = Tools->takeConfig("config/Data/battle/NPCHero", weakened_);
  // Without a hero to weaken the whole panel is hidden.
  panel->setVisible(bool(npc));
  if (!npc) return;
  panel.name->setText(npc.text("name"));
  showHead(panel.hero, npc.num("sysHeroId"), npc.num("armyEntId"));
  std::string text;
  for (const int64_t id : stageRow(stageId_).ids("weakenIds")) text += Tools->takeConfig("config/Data/battle/ActRiskWeakenCondition", id).text("des") + "\n";
  panel.info->setText(text);
}

void CDailyInfo::refreshEnemies() {
  // Name plates and figures are both kept in this list. They have to leave their cells before the
  // next stage's enemies are added, or the two would overlap.
  for (auto& figure : figures_) figure->remove();
  figures_.clear();
  auto& field = ui.infoPanel.enemyPanel;
  for (auto& enemy : enemyHeroes(stageRow(stageId_).num("npcId"))) {
    const auto& cell = field.Panel_(enemy.cell);
    auto plate = bound::add(*cell, field.namePanel);
    plate->setPosition({cell->size().w / 2, 16});
    plate.name->setText(enemy.npc.text("name"));
    plate.soldier->setPicture(resHelper->getArmyTypeIconBySysHeroId(enemy.kind.num("entId")));
    const auto figure = cell->add(CHeroModelNode::createWithEntId(enemy.kind.num("entId"), 0.7f, 2), -1);
    figure->setPosition({cell->size().w / 2, 34});
    figures_.push_back(plate);
    figures_.push_back(figure);
  }
}

void CDailyInfo::pressStage(int button) {
  // A locked button still takes touches, to tell the player why it is shut.
  if (button == kButtons || (button == 2 && !cleared())) return showTips("通关前置关卡后解锁");
  // Pressing the present stage changes nothing, so a picked hero is kept.
  if (button != chosen_) choose(button);
}

void CDailyInfo::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  for (int i = 1; i <= kButtons; i++)
    if (panel.stagePanel.btn_(i) == &sender) pressStage(i);
  if (panel.titlePanel.help_btn == &sender) add(make<CHelp>("rule_ActRisk"), Level::Window);
  if (panel.startfighting_btn == &sender) fight(sender);
  if (panel.ALLClean_btn == &sender) sweep(sender);
  if (panel.formation_btn == &sender) arrange();
  if (panel.rightPanel.changePanel.change_btn != &sender) return;
  add(chooseWeakened(stageId_, weakened_,
                     [this](int64_t hero) {
    weakened_ = hero;
    // Just this panel is redrawn, since choose() would put the first hero back.
    refreshWeakened();
  }),
      Level::Window);
}

void CDailyInfo::fight(Button& button) {
  fightInstance(*this, button, {entry_["actTypeRiskId"].num(), weakened_, stageId_}, [this](const Value& reply) { ended(reply); });
}

void CDailyInfo::sweep(Button& button) {
  pay(button, "AutoActRiskCombat", {{"actTypeRiskId", entry_["actTypeRiskId"]}, {"actRiskId", stageId_}}, [this] {
    // The count is raised here without asking the server again; the cleared stage stays as it is,
    // so the same button remains chosen.
    entry_.set("num", entry_["num"].num() + 1);
    eventManager->sendEvent("PKActRiskSuc", 0);
    choose(chosen_);
  });
}

void CDailyInfo::arrange() {
  // While formation_ is set, another press opens no second window.
  if (!formation_) formation_ = add(beforeInstance({entry_["actTypeRiskId"].num(), weakened_, stageId_}), Level::Window);
}

void CDailyInfo::ended(const Value& result) {
  // A defeat uses up no fight in entry_ and leaves the stage as it was.
  if (!result["suc"].truthy()) return choose(chosen_);
  entry_.set("num", entry_["num"].num() + 1);
  // Set before choose(2), which counts from it: after winning 30005 the second button is 30006. If
  // that stage doesn't exist, choose() goes back to the first.
  entry_.set("curActRiskId", result["actRiskId"]);
  eventManager->sendEvent("PKActRiskSuc", entry_["num"]);
  choose(2);
}
}  // namespace qel::ui
