/*
 * Runs the scene through its phases: waiting to be let in, the battle, the result. enter()
 * connects the pushes and the work of each tick, and enterTransitionFinish() picks the phase from
 * what has arrived by then. startBattle() replaces commander_ and the global GVGCommander
 * together; while there is no battle, showRefusal() and askToEnter() keep asking the server.
 * exit() tears the battle down and clears the parsed flags.
 */
#include "game/Ui/War/CGVGCombat.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Guide.h"
#include "game/Ui/SignUp/Overdue.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGServer.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/ChatCombat.h"

namespace qel::ui {
namespace {
const AtStart built([] { CSceneManager::makers[SceneId::GVG_War] = [] { return sceneWithMusic<CGVGCombat>("bg_country_crash"); }; });
constexpr int kWinning = 8;        // fortresses
constexpr int kAskAgain = 3;       // seconds
constexpr int kReading = 2;        // seconds that he has for a refusal before it leads him back
constexpr int kResultLevel = 100;

/// When that period ends, if the world is in it; else 0.
int64_t nextEnd(signup::Period period) {
  const auto& world = *WorldMapData->GlobalCityData;
  return world.currPeriod == period ? int64_t(world.endTime) : 0;
}
bool isTooEarly() { return Logic->gvgWarEnterErrorMsg.body["errCode"].num() == signup::kNotBegun; }
data::CGVGWarData& war() { return WarData->GVGWarData; }
}  // namespace

bool isGuildOfficial() {
  const int64_t post = KingData->BaseInfoData->guildPost;
  return post == 1 || post == 2 || post == 6;
}

void tellWarGuide() {
  if (!isGVGGuide) return;
  eventManager->sendEvent("setClipStencil");
  eventManager->sendEvent("guideNextStep");
}

CGVGCombat::CGVGCombat() : cityId_(Logic->gvgBattleCityId) {
  combatMap_ = add(::make<CGVGCombatMap>(*this), GVG::ZORDER::COMBAT_MAP);
  for (size_t i = 0; i < buffs_.size(); i++) {
    buffs_[i].slot = bound::as<config::parts::warBuff>(*ui.basePanel.rightUp_Panel->find("buff" + std::to_string(i + 1)));
    buffs_[i].home = buffs_[i].slot->position();
    buffs_[i].slot->setVisible(false);
  }
  ui.basePanel.unload_btn->setVisible(false);
  ui.basePanel.enrich_btn->setVisible(false);
  ui.basePanel.headPanel.head.dead_frama->setVisible(false);
  ui.basePanel.headPanel.head->setZoom(0);
  ui.basePanel.headPanel.head->setHandler([this](Button&, TouchPhase phase) { followMe(phase); });
}

CGVGCombat::~CGVGCombat() = default;

void CGVGCombat::enter() {
  if (isGVGGuide) doLater(1, [] { eventManager->sendEvent("GVGGuideShowWorldMap"); });
  const auto hear = [this](auto& record, int push, auto then) { record.connect(push, [this, then] { (this->*then)(); }, sigPairs); };
  hear(*war().CityWar, 10376, &CGVGCombat::startBattle);
  hear(*war().WarRecordRes, 10374, &CGVGCombat::showResult);
  listen("BagDataUpdate", [this] { updateItemCount(); });
  // Only marks the count as stale; the ticker below redoes it once, however many changes came
  // since.
  listen("updateWinCondition", [this] { recount_ = true; });
  listen("WarEnterError", [this] {
    // A refusal for coming too early is no reason to leave: showRefusal() and askToEnter() deal
    // with it by waiting.
    if (commander_ || isTooEarly()) return;
    Logic->doError(Logic->gvgWarEnterErrorMsg);
    doLater(kReading * CUpdater::framePerSec(), [] { SceneManager->popSceneWithLoading(); });
  });
  continue_([this](int64_t now) {
    if (commander_) commander_->step(now);
    if (std::exchange(recount_, false)) updateWinCondition();
  }, 1);
}

void CGVGCombat::enterTransitionFinish() {
  if (war().CityWar->parsed) startBattle();
  else if (war().WarRecordRes->parsed) showResult();
  else showRefusal();
  if (isGVGGuide) guide::check(*this);
}

void CGVGCombat::exit() {
  // The global goes first, so whatever runs while the commander is destroyed finds null and not an
  // object half gone.
  GVGCommander = nullptr;
  commander_.reset();
  war().CityWar->parsed = war().WarRecordRes->parsed = false;  // the next entry waits for new ones
}

/// A lesson ends with it; no duel leads out of one.
void CGVGCombat::onCleanup() {
  GVGServer = nullptr;
  isGVGGuide = false;
}

void CGVGCombat::startBattle() {
  // Counts of the previous battle would otherwise go on writing into the labels.
  for (auto& [label, ticker] : std::exchange(counts_, {})) removeUpdater(ticker);
  if (chat_) chat_->remove();
  GVGCommander = nullptr;
  commander_.reset();  // first the old one with all that it shows
  commander_ = std::make_unique<CGVGCommander>(war().CityWar, *combatMap_, *this);
  // Set before refresh(), as code reached from there may look the commander up by the global. The
  // constructor above still runs while it is null.
  GVGCommander = commander_.get();
  commander_->refresh();
}

void CGVGCombat::showResult() {
  if (!opened<CGVGWarResult>(*this)) add(::make<CGVGWarResult>(*war().WarRecordRes, cityId_), kResultLevel);
}

// Before the battle

void CGVGCombat::showRefusal() {
  refreshBeAdvanceEntryUi(true);
  const auto refusal = Logic->gvgWarEnterErrorMsg;
  if (refusal.body.isNothing()) return askToEnter();  // it came back into view
  // Works on a copy, because the shared message may have changed by the time it is shown.
  doLater(3, [refusal] { Logic->doError(refusal); });
  refreshNameTimePersonInfo();
  const auto askWhen = [this] {
    sendProtocol("GetGlobalCity", {}, [this] {
      if (commander_) return;
      bidEnd_ = nextEnd(signup::Bid);
      // Has to precede askToEnter(): it removes clock_, which is the repeat that askToEnter()
      // sets.
      refreshNameTimePersonInfo();
      const bool begun = WorldMapData->GlobalCityData->currPeriod == signup::Battle;
      // The clock counts too: if the sign-up ends at 5000 and it is 5200, it asks although the
      // answer still names the old period. The test for non-zero is needed because nextEnd() gives
      // 0 outside that period, which would pass as long over.
      if (begun || (nextEnd(signup::SignUp) && nextEnd(signup::SignUp) <= Tools->getTime())) askToEnter();
    });
  };
  if (!isTooEarly()) return;
  if (cityId_ == signup::kPass) return askToEnter();  // it has its own times
  askWhen();
  askWhenOver(*this, [this] { return commander_ ? 0 : bidEnd_; }, askWhen);
}

/// Asks again until the battle runs: the server's clock may be a little behind.
void CGVGCombat::askToEnter() {
  // Ends the repetition: once a battle or a result is there, the next call does nothing.
  if (commander_ || opened<CGVGWarResult>(*this)) return;
  sendProtocol("WarEnter", {{"cityId", cityId_}});
  clock_ = once([this] {
    // Any other refusal ends the asking; the listener in enter() then leads out.
    if (isTooEarly()) askToEnter();
  }, kAskAgain * CUpdater::framePerSec());
}

void CGVGCombat::refreshBeAdvanceEntryUi(bool beforeStart) {
  auto& panel = ui.basePanel;
  beforeStart_ = beforeStart;
  panel.skillPanel->setVisible(!beforeStart);
  panel.rightDown_btn->setVisible(!beforeStart);
  panel.rightUp_Panel->setVisible(!beforeStart);
  combatMap_->refreshBeAdvanceEntryUi(beforeStart);
}

void CGVGCombat::refreshBeAdvanceEntryUiFromStart() {
  // Only a start after waiting scrolls; a battle that is set up again leaves the map where the
  // player has moved it.
  if (!beforeStart_) return;
  refreshBeAdvanceEntryUi(false);
  combatMap_->jumpScrollMap();  // now it knows his side
}

void CGVGCombat::refreshNameTimePersonInfo() {
  auto& panel = ui.basePanel;
  panel.headPanel.moveCD->setVisible(false);
  panel.headPanel.head.dead_frama->setVisible(false);
  panel.headPanel.head.pic->setPicture(resHelper->getMyHeadPic());
  removeUpdater(clock_);
  const auto& label = panel.titlePanel.time.start_time;
  stopCountDown(*label);
  panel.titlePanel.titlebkg.title->setText(
      Tools->takeConfig("config/Data/battle/WarCity", commander_ ? commander_->data->cityId : data::Int(cityId_)).text("cityName") + "争夺战");
  panel.titlePanel.time.title->setText(commander_ ? "战斗剩余时间：" : "战斗开始还需时间：");
  // The battle begins when the sign-up ends. For kPass, and for refusals other than coming too
  // early, this is 0, and without a battle the time is then hidden.
  const int64_t begins = isTooEarly() && cityId_ != signup::kPass ? nextEnd(signup::SignUp) : 0;
  panel.titlePanel.time->setVisible(commander_ || begins > Tools->getTime());
  if (commander_) countDown(*label, commander_->data->endTime);
  else if (begins > Tools->getTime()) countDown(*label, begins, [this] { askToEnter(); });
}

// The running battle

void CGVGCombat::refresh() {
  const auto me = commander_->getSoldierMe();
  const bool defends = commander_->isMyGroup(GVG::GroupType::DEFFENSE);
  auto& panel = ui.basePanel;
  panel.skillPanel.callArmyBtn->setVisible(isGuildOfficial());
  refreshNameTimePersonInfo();
  refreshMeCombat();
  refreshSkills();
  refreshFoodBtns();
  for (auto& buff : buffs_) buff.slot->setVisible(buff.used);
  if (me && !me->isWatching())
    chat_ = add(::make<ChatCombat>(defends ? "c_war_def" : "c_war_atk", commander_->data->cityId, [](const Value& line) {
      // Looked up for each line, since a new CityWar record replaces the commander.
      if (GVGCommander) GVGCommander->showChatBubble(line);
    }));
  panel.rightUp_Panel.winConditionPanel.infobkg.info2->setText(defends ? "攻占攻方大本营直接胜利" : "攻占守方大本营直接胜利");
  updateWinCondition();
  // Without a soldier there are no cooldowns to resume. For the others, those still running are
  // picked up again, for instance after re-entering.
  if (!me) return;
  if (me->isMoveCDing()) doMoveCd(me->data->moveCd);
  if (me->data->skillCd.given()) showSkillCD({{"skillId", 3}, {"skillCd", me->data->skillCd.value()}});
  if (me->data->itemCd.given()) showSkillCD({{"skillId", 8}, {"itemCd", me->data->itemCd.value()}});
}

void CGVGCombat::updateWinCondition() {
  if (!commander_ || commander_->isMyGroup(GVG::GroupType::MID)) return;
  const int held = commander_->countFortresses(commander_->getMyGroup());
  const auto& num = ui.basePanel.rightUp_Panel.winConditionPanel.infobkg.num;
  num->setText(std::to_string(held) + "/" + std::to_string(kWinning));
  // With 5 held it reads 5/8 in red; from 8/8 on it is green.
  num->setTextColor(held >= kWinning ? Color{34, 255, 17} : Color{255, 34, 17});
}

// Ways out

void CGVGCombat::leave() {
  // Without a battle there is nothing to sign off from, so no request is sent.
  if (!commander_ || leaving_) return SceneManager->popSceneWithLoading();
  leaving_ = true;  // a second press doesn't wait for the answer
  sendProtocol("LeaveWar", {{"cityId", commander_->data->cityId.value()}}, MessageHandler([this] {
    // The answer may come after the scene has ended; then there is nothing left to pop.
    if (running()) SceneManager->popSceneWithLoading();
  }));
}

void CGVGCombat::ask(const MessageKey& request, Value body) {
  constexpr int64_t kDoubleTap = 500;
  const Value whole{{"name", request.name}, {"number", request.number}, {"body", body}};
  const int64_t now = Tools->getTime();
  // The time is renewed even by a tap that sends nothing: of taps at 0, 400 and 800 ms only the
  // first is sent, and the next goes out once more than 500 ms have passed since the last one. A
  // request with another name, number or body passes at once.
  const auto [last, time] = std::exchange(asked_, {whole, now});
  if (last != whole || now - time > kDoubleTap) sendProtocol(request, std::move(body));
}

void CGVGCombat::replay(const std::string& combatId) {
  if (!commander_) return;
  sendProtocol("LeaveWar", {{"cityId", commander_->data->cityId.value()}}, MessageHandler([this, combatId] {
    if (running()) Logic->gvgEnterCombat(combatId);
  }));
}

void CGVGCombat::OnBtnClick(Button& sender) {
  auto& panel = ui.basePanel;
  auto& skills = panel.skillPanel;
  const Value city{{"cityId", cityId_}};
  if (panel.backbtn == &sender) return leave();
  if (panel.rightUp_Panel.switch_btn == &sender) switchInfo();
  if (panel.rightDown_btn == &sender) toggleSkills();
  // What follows acts for the player's own soldier; the way back and the two switches above work
  // without one.
  const auto me = commander_ ? commander_->getSoldierMe() : nullptr;
  if (!me) return;
  if (skills.skill1 == &sender) fireSkill(8);
  if (skills.skill2 == &sender) fireSkill(9);
  if (skills.skill3 == &sender) fireSkill(skill3Id_);
  if (skills.skill4 == &sender) fireSkill(skill4Id_);
  if (skills.callArmyBtn == &sender) askForArmy();
  if (panel.enrich_btn == &sender) ask("ResumeArmy", city);
  if (panel.unload_btn != &sender) return;
  if (me->data->food > 0) ask("TransFood", city);
  else showTips("前往己方粮仓可运载粮食");
}

/// Buffs or the way to win; at first both show.
void CGVGCombat::switchInfo() {
  auto& panel = ui.basePanel.rightUp_Panel;
  // As both show at first, the first press hides the way to win and leaves the buffs; from then on
  // they take turns.
  const bool buffs = panel.winConditionPanel->visible();
  panel.buffPanel_close->setVisible(buffs);
  panel.buffPanel_open->setVisible(buffs);
  panel.winConditionPanel->setVisible(!buffs);
}

void CGVGCombat::toggleSkills() {
  constexpr float kAway = 500, kTime = 0.3f;
  auto& panel = ui.basePanel.skillPanel;
  // A press during the slide is dropped: moveBy is relative, so overlapping slides would leave the
  // panel out of place.
  if (panel->actionCount()) return;
  const bool away = panel->visible();
  panel->setVisible(true);
  panel->run(act::sequence({act::moveBy(kTime, {away ? kAway : -kAway, 0}), act::call([&panel, away] { panel->setVisible(!away); })}));
  ui.basePanel.rightDown_btn->run(act::rotateTo(kTime, away ? 180 : 0));
}

/// While a finger is on his head, the map follows the player's soldier.
void CGVGCombat::followMe(TouchPhase phase) {
  // Moving the finger neither ends nor restarts the following; any other phase ends it, and Began
  // starts it anew.
  if (phase == TouchPhase::Moved) return;
  removeUpdater(follower_);
  if (phase != TouchPhase::Began) return;
  follower_ = continue_([this, last = std::optional<Vec2>()]() mutable {
    const auto me = commander_ ? commander_->getSoldierMe() : nullptr;
    // The place of the last jump is compared, not that of the last tick, so small steps add up: at
    // 1.5 a tick in one direction the second, at 3, makes the map jump. The first tick jumps at
    // once.
    if (!me || (last && (me->getMyPosition() - *last).length() <= 2)) return;
    last = me->getMyPosition();
    combatMap_->jumpTo(*last);
  }, 1);
}
}  // namespace qel::ui
