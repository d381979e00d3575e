/*
 * Shows one stage of a campaign and starts its fights and sweeps. What the stage is comes from the
 * table row given at opening, stars and attempts left from the player's record, which may not
 * exist yet. runs() turns stamina, sweep tokens and attempts into numbers of possible runs, and
 * the sweep buttons, sweep() and fight() decide by it. Changes of the record redraw everything,
 * changes of resources or bag just the sweep part. The answer to a sweep opens the gift window;
 * the end of a fight closes this one.
 */
#include "game/Ui/MainCity/Risk/CNodeInfo.h"

#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CBeforeFight.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Enemies.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Risk/CSweepGift.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
namespace {
constexpr int64_t kNamed = 2, kMostRuns = 10, kSkipVip = 2;
constexpr double kSecondToast = 45;
constexpr float kFigure = 0.62f;
}  // namespace

int64_t CNodeInfo::Runs::most() const { return std::min({stamina, tokens, attempts}); }

CNodeInfo::CNodeInfo(int64_t chapterid, const Row& stage, int place) : chapterid(chapterid), stage(stage), usrLv(KingData->BaseInfoData->usrLv) {
  // The level is handed on before a sweep from here can raise it; usrLv itself keeps the value
  // from opening.
  Logic->setRiskSweepPreUsrLv(usrLv);
  ui.bkgPanel.titlePanel.index->setText("第" + std::to_string(place) + "关");
  showMap();
  refreshUI();
  showSkipSwitch();
  const auto close = [this] { remove(); };
  listen("COMBAT_RISK_FINISH", close);
  listen("CloseNodeInfoLayer", close);
  listen("useHpSuccess", [this] { refreshUI(); });
  for (auto event : {"ResChanged", "BagDataUpdate"}) listen(event, [this] { refreshSweeps(); });  // the bag opens over it
}

void CNodeInfo::enter() {
  WarData->RiskData->connect(10398, [this] { refreshUI(); }, sigPairs);
  guide::done();
}

std::shared_ptr<data::UserRiskGuanQiaInfo> CNodeInfo::record() const { return WarData->RiskData->guanQiaList.get(stage.num("Id")); }

bool CNodeInfo::won() const {
  const auto known = record();
  return known && known->star > 0;
}

CNodeInfo::Runs CNodeInfo::runs() const {
  const auto known = record();
  // Only whole runs count: 25 stamina at 6 a run give 4.
  const auto times = [](int64_t have, int64_t need) { return need > 0 ? have / need : kMostRuns; };  // what costs nothing sets no limit
  // Without a record of the stage all maxJoinNum attempts are left.
  return {times(KingData->BaseInfoData->hpPoint, stage.num("hpPoint")), times(dataCenter->takeTotalTreasure(ent::saodangquan), stage.num("sweepItemNum")),
          known ? int64_t(known->leftNum) : stage.num("maxJoinNum")};
}

/// The battlefield of the stage, behind all else.
void CNodeInfo::showMap() {
  const std::string file = "fighting_Map_jpg/fighting_map" + stage.text("map") + ".jpg";
  // The picture may arrive after the window has closed, so the guard ties the callback to the
  // window's life.
  frames::loadBeside(file, true, life().guard([this, file] {
    auto& map = ui.bkgPanel.map;
    map->setPicture(file);
    const Size room = size(), picture = map->size();
    // The larger ratio makes the picture cover the room both ways: a 960 by 640 picture in a room
    // of 1136 by 640 is scaled by 1.18 and reaches beyond it above and below.
    map->setScale(std::max(std::max(room.w, 960.f) / picture.w, std::max(room.h, 640.f) / picture.h));
  }));
}

void CNodeInfo::refreshUI() {
  auto& panel = ui.bkgPanel;
  const bool named = stage.num("type") == kNamed;
  panel.titlePanel.name->setText(stage.text("name"));
  panel.titlePanel.kind->setText(named ? "(特殊)" : "(普通)");
  panel.titlePanel.des->setText(stage.text("des"));
  const auto known = record();
  panel.titlePanel.starPanel->setVisible(named);
  for (int star = 1; star <= 3; star++) panel.titlePanel.starPanel.star(star)->setVisible(known && star <= known->star);

  auto& right = panel.rightPanel;
  right.joinNum->setText(std::to_string(runs().attempts) + "/" + stage.text("maxJoinNum"));
  // The row's key joins level and experience type, such as 12_3 for level 12 and type 3.
  right.kingEXP->setText("+" + Tools->takeConfig("config/Data/main/risksceneexp", std::to_string(usrLv) + "_" + stage.text("expType")).text("userExp"));
  right.limitPanel->setVisible(named);
  const auto limits = stage.ids("limits");
  for (size_t i = 0; named && i < 3; i++) {
    // A place beyond the stage's limits gets an empty Row and is hidden, so a stage with one limit
    // shows one of the three places.
    const Row limit = i < limits.size() ? Tools->takeConfig("config/Data/main/combatsuccesslimit", limits[i]) : Row();
    right.limitPanel.limit(int(i) + 1)->setVisible(bool(limit));
    right.limitPanel.limit(int(i) + 1).des->setText(limit.text("des"));
  }
  right.hpCost->setText("消耗体力：" + stage.text("hpPoint"));
  refreshDrops();
  refreshEnemies();
  refreshSweeps();
}

void CNodeInfo::refreshDrops() {
  auto& right = ui.bkgPanel.rightPanel;
  right.dropListView->clear();
  const auto show = [&](int64_t item, std::optional<int64_t> count) {
    Tools->loadItemAndTips(*right.dropListView->append(right.dropListViewcell).btn1, item, count);
  };
  for (int64_t pack : {stage.num("dropPackId"), stage.num("exDropPackId")})
    for (auto& drop : Tools->takeDrokPack(pack)) {
      // A drop whose item the table lacks is logged and left out; the rest of the list still
      // appears.
      if (Tools->getItemConfig(drop.num("dropentId"))) show(drop.num("dropentId"), drop.num("minValue"));
      else cclog("error:item表不存在道具：" + drop.text("dropentId"));
    }
  // One fixed item closes the list, without a count: jingyanshu1 up to chapter id 999, jingyanshu2
  // from 1000.
  show(chapterid < 1000 ? ent::jingyanshu1 : ent::jingyanshu2, {});
}

void CNodeInfo::refreshEnemies() {
  auto& panel = ui.bkgPanel.npcPanel;
  const Row team = Tools->takeConfig("config/Data/battle/NPCDefine", stage.num("npcId"));
  panel->setVisible(bool(team));
  panel.NPCpower.num->setText(team.text("combatPower"));
  for (auto& enemy : enemyHeroes(stage.num("npcId"))) {
    auto& place = panel.heroPanel.Panel_(enemy.cell);
    if (!place->children().empty()) continue;  // they don't change while the window is open
    const int64_t hero = enemy.kind.num("entId");
    // namePanel serves as the pattern; each enemy gets a copy of its own inside its cell.
    auto made = bound::copy(*panel.namePanel);
    auto shown = bound::as<config::parts::stageEnemy>(*place->add(std::move(made)));
    shown->setPosition({place->size().w / 2, place->size().h / 2});
    shown.figure->add(CHeroModelNode::createWithEntId(hero, kFigure, 2));
    shown.head->setKeepSize(true);
    shown.head->setPicture(resHelper->getHeroRoundIcon(hero));
    shown.name->setText(enemy.npc.text("name"));
    shown.soldier->setKeepSize(true);
    shown.soldier->setPicture(resHelper->getArmyTypeIconBySysHeroId(hero));
  }
}

void CNodeInfo::refreshSweeps() {
  auto& right = ui.bkgPanel.rightPanel;
  right.cleanPanel->setVisible(won());
  const Runs now = runs();
  const int64_t most = stage.num("maxJoinNum");
  // What is short sets no limit: it is bought.
  int64_t count = now.attempts > 0 ? std::min(now.attempts, most) : most;
  // With 5 attempts, stamina for 3 and no tokens the count is 3, as missing tokens can be paid
  // for; with no attempts it stays at maxJoinNum.
  if (now.attempts > 0 && now.stamina > 0) count = std::min(count, now.stamina);
  if (now.attempts > 0 && now.tokens > 0) count = std::min(count, now.tokens);
  right.timeOut_tip->setVisible(won() && now.attempts == 0);
  right.cleanPanel.ALLClean_btn_all.title->setText("扫荡" + std::to_string(count) + "次");
  // Red only when stamina and tokens are both lacking, the case in which sweep() just shows two
  // messages.
  const Color color = now.attempts > 0 && now.stamina == 0 && now.tokens == 0 ? Color{200, 40, 24} : Color{35, 106, 90};
  const auto show = [&](auto& button, int64_t times) {
    button->setEnabled(now.attempts > 0);
    now.attempts > 0 ? NodeTools::removeGray(*button) : NodeTools::setGray(*button);
    button.Itemcost1->setVisible(now.attempts > 0);
    button.Itemcost2->setVisible(now.attempts > 0);
    button.Itemcost1.num->setText(std::to_string(times * stage.num("hpPoint")));
    button.Itemcost2.num->setText(std::to_string(times * stage.num("sweepItemNum")));
    button.Itemcost1.num->setTextColor(color);
    button.Itemcost2.num->setTextColor(color);
  };
  show(right.cleanPanel.ALLClean_btn_1, 1);
  show(right.cleanPanel.ALLClean_btn_all, count);
}

void CNodeInfo::refill() {
  if (auto window = makeCityScreen(cityScreen("HpAdd"))) add(window.take(), Level::Window);
}

void CNodeInfo::sweep(bool single) {
  const Runs now = runs();
  if (now.attempts == 0) return;
  // Both lacking must be tested first, as the next test would otherwise open the stamina refill
  // without a word about the tokens.
  if (now.stamina == 0 && now.tokens == 0) {
    CSystemTips::create("体力不足");
    once([] { CSystemTips::create("扫荡券不足"); }, kSecondToast);
    return;
  }
  if (now.stamina == 0) return refill();
  // Stamina for 8, tokens for 3 and 6 attempts send 3 runs; a single sweep sends 1.
  if (now.tokens > 0) return sendSweep(single ? 1 : std::min(now.most(), kMostRuns));
  // Tokens are left out of the limit here, since ingots replace them: stamina for 4 and 7 attempts
  // give 4 runs, which at a sweepCash of 2 cost 8.
  const int64_t count = single ? 1 : std::min({now.stamina, now.attempts, kMostRuns});
  CConfirmDialog::create({.text = "扫荡券已用尽，是否花费" + std::to_string(count * stage.num("sweepCash")) + "元宝扫荡本关卡" + std::to_string(count) + "次？",
                          .callback =
                              [this, count](bool yes) {
    if (yes) sendSweep(count);
  },
                          .parent = this});
}

void CNodeInfo::sendSweep(int64_t count) {
  auto& right = ui.bkgPanel.rightPanel;
  // Both buttons are handed over, so that the other one can't start a second sweep while this one
  // waits for its answer.
  pay({right.cleanPanel.ALLClean_btn_1, right.cleanPanel.ALLClean_btn_all}, "RiskAutoCombat",
      {{"sweepNum", count}, {"pid", chapterid}, {"guanQiaId", stage.num("Id")}}, [this](const CSockMessage& reply) {
    refreshUI();
    add(make<risk::CSweepGift>(*this, stage, reply.body), Level::Window);
  });
}

void CNodeInfo::GetGuanQiaView() { sendProtocol("GetGuanQiaView", {{"pid", chapterid}}); }

void CNodeInfo::fight() {
  const Runs now = runs();
  // A fight uses no sweep tokens, so only attempts and stamina are tested.
  if (now.attempts == 0) {
    CSystemTips::create("本关卡挑战次数已达上限");
    return;
  }
  if (now.stamina == 0) return refill();
  // Once fightStage() has called back, a second press must not start another fight: when stages
  // are skipped the window stays open and its button can still be pressed.
  if (ended_) return;
  fightStage(*this, *ui.bkgPanel.rightPanel.startfighting_btn, stageFight(), [this](const Value&) {
    ended_ = true;  // nothing more from here: it goes with the scene, or with the result
    guide::done();
    if (!skipsStages()) remove();
  });
}

StageFight CNodeInfo::stageFight() const {
  Value limits = Value::list();
  for (int64_t id : stage.ids("limits")) limits.push(id);
  return {chapterid, stage.num("Id"), limits};
}

void CNodeInfo::OnBtnClick(Button& sender) {
  auto& right = ui.bkgPanel.rightPanel;
  if (right.cleanPanel.ALLClean_btn_1 == &sender) sweep(true);
  if (right.cleanPanel.ALLClean_btn_all == &sender) sweep(false);
  if (right.startfighting_btn == &sender) fight();
  if (ui.bkgPanel.npcPanel.formation_btn == &sender) putOver(this, beforeStage(stageFight()));
}

/// Fights may be shown by their results only: for nobles, and once the campaign has got far enough.
void CNodeInfo::showSkipSwitch() {
  auto& titlebkg = ui.bkgPanel.npcPanel.jumpPanel.titlebkg;
  const int64_t last = KingData->BaseInfoData->maxSceneId_1;
  const int64_t chapter = Tools->takeConfig("config/Data/main/riskscene", last).num("parentId");
  // A last scene whose id ends in 10 counts as having reached the next chapter: 510 in chapter 5
  // gives 6, which passes a limit of 5, while 509 gives 5 and doesn't. A scene without a row
  // yields chapter 0 and keeps the switch hidden.
  const bool far = chapter && chapter + (last % 100 == 10) > dataCenter->takeConfigSysParam("JUMP_CHAPTERID").num("paraValue");
  // A function and not a value: the noble level may rise while the window is open, and the tick
  // handler asks again.
  const auto noble = [] { return KingData->BaseInfoData->vipLv >= kSkipVip; };
  // A choice stored earlier is dropped when either condition fails, so it doesn't outlast the
  // right to skip.
  if (!far || !noble()) storage().set(UD_JUMP_FIGHT_ANIMI_RISK, "");
  titlebkg->setVisible(far);
  titlebkg.CheckBox_1->setOn(!storage().text(UD_JUMP_FIGHT_ANIMI_RISK).empty());
  titlebkg.CheckBox_1->setTickHandler([this, noble](bool on) {
    if (on && !noble()) {
      ui.bkgPanel.npcPanel.jumpPanel.titlebkg.CheckBox_1->setOn(false);
      CSystemTips::create("贵族2开启跳过战斗功能");
    }
    storage().set(UD_JUMP_FIGHT_ANIMI_RISK, on && noble() ? "yes" : "");
  });
}
}  // namespace qel::ui
