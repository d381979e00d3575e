/*
 * Plays a recorded fight by handing its actions, round by round, to the heroes of two teams. Each
 * action goes out as a mission, and `update` sends the next one once nobody holds the last. When
 * the rounds run out, or the player skips, `combatFinish` tells the closing story if there is one
 * and shows the result. `initRefresh` has to follow the constructor to start all this.
 */
#include "game/Ui/War/CCommander.h"

#include "engine/Log.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"
#include "game/Ui/Guide.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatSkillShow.h"
#include "game/Ui/War/CombatResults.h"

namespace qel {
CCommander::CCommander(ui::CCombat& combat) : combat_(combat), map_(&combat.map()), data_(WarData->CombatResData), rounds_(data_->actions) {
  data_->reset();
  attackerTeam_ = std::make_unique<CTeam>(data_->attacker.ptr(), *this, true);
  defenderTeam_ = std::make_unique<CTeam>(data_->defender.ptr(), *this, false);
}

void CCommander::initRefresh() {
  combat_.refreshRound(0);
  const Value& ever = data_->combatData["bEverWin"];
  // A fight that says nothing about earlier wins counts as won, so it can be skipped without a
  // wait.
  combat_.refreshJumpFighting(ever.isNothing() || ever.truthy());
  attackerTeam_->initRefresh();
  defenderTeam_->initRefresh();
  names_ = combat_.always([this] { placeNames(); });
  // `ticker_` holds first the delay and then the updater that follows it, so the destructor can
  // remove whichever is running.
  ticker_ = combat_.doLater(10, [this] { ticker_ = combat_.always([this] { update(); }); });
}

CCommander::~CCommander() {
  // Both updaters belong to the scene and capture this commander; left in place they would call
  // into a destroyed object.
  combat_.removeUpdater(ticker_);
  combat_.removeUpdater(names_);
}

/// Sends on as soon as nobody is busy with the last action; those that take no time share a frame.
void CCommander::update() {
  while (!combatFinished_ && underWay_.expired()) sendMission();
}

void CCommander::placeNames() {
  // The names sit on the scaled map. At a scale of 0.8 they get 1.25, which keeps their size on
  // the screen the same.
  const float top = combat_.barsAt(), size = 1 / combat_.mapScale();
  for (auto team : {attackerTeam_.get(), defenderTeam_.get()})
    for (auto& [id, hero] : team->getHeros()) hero->placeName(top, size);
}

void CCommander::sendMission() {
  while (curRoundIndex_ < rounds_.size() && curActionIndex_ >= rounds_[curRoundIndex_]->msgList.size()) ++curRoundIndex_, curActionIndex_ = 0;
  if (curRoundIndex_ >= rounds_.size()) return combatFinish();

  const auto& action = rounds_[curRoundIndex_]->msgList[curActionIndex_++];
  // The deleter frees nothing; it only keeps the action alive. The mission has a count of its own,
  // so `underWay_` expires when its last holder lets go, though the round still holds the action.
  const Mission mission(action.get(), [action](auto*) {});
  underWay_ = mission;
  // An action that is only logged leaves no holder behind, so the loop in `update` goes on to the
  // next one in the same frame.
  if (auto round = dynamic_cast<const data::CRoundActionData*>(action.get())) startRound(mission, round->round);
  else if (auto check = dynamic_cast<const data::CFinishCheckerActionData*>(action.get())) cclog("FinishCheckerAction " + std::to_string(check->id));
  else if (auto hero = dynamic_cast<CHero*>(getHeroByUId(action->unitId))) hero->doMission(mission);
  else cclog("nobody can do the " + action->action.text() + " of unit " + std::to_string(action->unitId));
}

void CCommander::startRound(const Mission& mission, int64_t round) {
  for (auto team : {&attackerTeam_, &defenderTeam_})
    for (auto& [id, hero] : (*team)->getHeros()) hero->updateBuff();
  combat_.refreshRound(round);
  if (round != 1) return;
  combat_.scrollMap({45, 45}, 3);
  // The empty callback holds the mission, so the first round's actions wait until the story is
  // over.
  doStory(false, [mission] {});
}

void CCommander::combatFinish() {
  // Both the end of the recording and the skip button lead here; the second call does nothing.
  if (std::exchange(combatFinished_, true)) return;
  doStory(true, life_.guard([this] {
    if (data_->combatType == combatType::RISK) eventManager->sendEvent("DoCacheMsg", {{"MsgCmdNum", MSG_CMD_NUM::RiskCombat}});
    ui::showResult({data_, &combat_});
  }));
}

void CCommander::doStory(bool after, std::function<void()> then) {
  const Value& context = data_->combatData;
  // Only a stage not yet won tells its story; otherwise `then` runs at once, inside this call.
  if (data_->combatType != combatType::RISK || context["bEverWin"].truthy()) return then();
  guide::story(combat_, context["risksceneitem"]["Id"].num(), after, std::move(then));
}

CFighter* CCommander::getHeroByUId(int64_t unitId) const {
  for (auto team : {attackerTeam_.get(), defenderTeam_.get()})
    if (const auto hero = team->getHeros().find(unitId); hero != team->getHeros().end()) return hero->second.get();
  // Walls are searched after the heroes of both teams; an unknown id gives null.
  for (auto team : {attackerTeam_.get(), defenderTeam_.get()})
    for (auto& wall : team->walls())
      if (wall->unitId() == unitId) return wall.get();
  return nullptr;
}

bool CCommander::existsHeroInPos(MapGeometry::Cell cell) const {
  // A fallen hero, or one without a position, does not occupy a cell.
  for (auto team : {attackerTeam_.get(), defenderTeam_.get()})
    for (auto& [id, hero] : team->getHeros())
      if (const auto at = hero->getCurPos(); at && hero->checkIsLive() && at->x == cell.x && at->y == cell.y) return true;
  return false;
}

void CCommander::showSkillNameAnimi(const CHero& hero, int64_t skillId, std::function<void()> then) {
  // Made for the first skill and used again for later ones.
  if (!showSkillLayer_) showSkillLayer_ = combat_.add(make<ui::CCombatSkillShow>());
  showSkillLayer_->play(hero, skillId, std::move(then));
}

// Shares count from the upper left, so the left wall is at the lower left of the field and the
// right wall at the upper right.
void CCommander::scrollMapToLeftWall() { combat_.scrollMap({0, 100}, 2); }
void CCommander::scrollMapToRightWall() { combat_.scrollMap({100, 0}, 2); }
}  // namespace qel
