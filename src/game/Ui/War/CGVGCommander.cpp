/*
 * Runs a battle by holding both camps and the fortresses and handing frames and pushes on to them.
 * Construction builds these objects and connects the pushes. Then refresh draws the first state;
 * it needs qel::GVGCommander set, because the fortresses look up soldiers and sides through it.
 * From then on step moves the soldiers and redraws changed fortresses, while the getters find a
 * soldier or fortress by its id and give null where there is none.
 */
#include "game/Ui/War/CGVGCommander.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"

namespace qel::ui {
using namespace GVG;

CGVGCommander::CGVGCommander(std::shared_ptr<data::CCityWarData> war, CGVGCombatMap& map, CGVGCombat& combat)
    : data(std::move(war)), mapNode_(map), combatUIController_(combat), attCamp_(data->attCamp.ptr(), map), defCamp_(data->defCamp.ptr(), map) {
  // A fortress that the map has no layout for gets no object, so getFortressById gives null for it
  // and callers have to test.
  for (auto& [id, fortress] : data->fortressList)
    if (map.has(id)) fortresses_[id] = std::make_unique<CGVGFortress>(fortress, map);
  // The lookup goes through the camps, which the initialiser list has already built. A player
  // without a soldier takes the war record's group, which may be neither side; refresh tests for
  // that.
  const auto me = getSoldierMe();
  myGroup_ = me ? me->data->group : data->group;
  const Slot slot = [this](const Value& body) { DoMsg(body); };
  // The slot captures this, so the connections kept in sigPairs_ must be cut before the object
  // goes, as the destructor does first.
  for (const int push : data::CGVGMsgDespatcher::kPushes) WarData->GVGMsgDespather->connect(push, slot, sigPairs_);
}

CGVGCommander::~CGVGCommander() {
  sigPairs_.disConnect();
  mapNode_.clearLines();
}

void CGVGCommander::refresh() {
  combat().refreshBeAdvanceEntryUiFromStart();
  // The order matters: fortresses draw their owner and name, the camps then refresh their
  // soldiers, and only after that can initSoldierPos test who is visible and give out places.
  for (auto& [id, fortress] : fortresses_) fortress->initRefresh();
  attCamp_.refresh();
  defCamp_.refresh();
  for (auto& [id, fortress] : fortresses_) fortress->initSoldierPos();
  combat().refresh();
  if (myGroup_ == GroupType::ATTACK || myGroup_ == GroupType::DEFFENSE) {
    const auto& own = *(myGroup_ == GroupType::ATTACK ? attCamp_ : defCamp_).data;
    for (auto& [id, meet] : own.meets)
      if (const auto fortress = getFortressById(id)) fortress->refreshMeetAction(meet->endTime);
    if (own.npcExptime > Tools->getTime()) combat().refreshArmyArrive({{"liveTime", own.npcExptime.value()}});
  }
  refreshMoveLinesAndTips();
  if (isGVGGuide) eventManager->sendEvent("gvgCommanderInitFinish");
}

void CGVGCommander::step(int64_t now) {
  // Soldiers step before fortresses, so a change that a march makes to a fortress is drawn in the
  // same frame.
  for (const auto* camp : {&attCamp_, &defCamp_})
    for (auto& [id, soldier] : camp->soldiers) soldier->step(now);
  for (auto& [id, fortress] : fortresses_) fortress->step(now);
  if (frames_++ % 15 == 0) thinOutNames();
}

/// Where many march together, only the first of those whose names would overlap shows his.
void CGVGCommander::thinOutNames() {
  constexpr float kWide = 100, kHigh = 24;
  std::vector<Vec2> named;
  for (const auto* camp : {&attCamp_, &defCamp_})
    for (auto& [id, soldier] : camp->soldiers) {
      if (!soldier->isVisible()) continue;
      const Vec2 at = soldier->getMyPosition();
      // Only names already shown block others. With one at (200,100), a soldier at (290,110) is 90
      // and 10 away and loses his name, while one at (290,130) is 30 higher and keeps it.
      // Attackers are walked first, so they win over defenders.
      const bool free =
          std::none_of(named.begin(), named.end(), [at](Vec2 other) { return std::abs(other.x - at.x) < kWide && std::abs(other.y - at.y) < kHigh; });
      soldier->showName(free);
      if (free) named.push_back(at);
    }
}

CGVGSoldier* CGVGCommander::getSoldierByUserid(int64_t userId) const {
  const auto attacker = attCamp_.getSoldierByUserid(userId);
  return attacker ? attacker : defCamp_.getSoldierByUserid(userId);
}

CGVGSoldier* CGVGCommander::getSoldierMe() const { return getSoldierByUserid(KingData->BaseInfoData->userId); }

CGVGFortress* CGVGCommander::getFortressById(int64_t id) const {
  const auto fortress = fortresses_.find(id);
  return fortress == fortresses_.end() ? nullptr : fortress->second.get();
}

CGVGFortress* CGVGCommander::getMeCurFortress() const {
  const auto me = getSoldierMe();
  return me ? getFortressById(me->data->fortressId) : nullptr;
}

int64_t CGVGCommander::getCountryId(int64_t group) const {
  return group == GroupType::ATTACK ? attCamp_.data->countryId : group == GroupType::DEFFENSE ? defCamp_.data->countryId : data::Int();
}

int CGVGCommander::countFortresses(int64_t group) const {
  return int(std::count_if(fortresses_.begin(), fortresses_.end(), [group](auto& fortress) { return fortress.second->data->group == group; }));
}

std::pair<std::string, int64_t> CGVGCommander::getCityNameAndEndTime() const {
  return {Tools->takeConfig("config/Data/battle/WarCity", data->cityId).text("cityName"), data->endTime};
}

std::string CGVGCommander::getSkillName(int64_t winCount) { return Tools->takeConfig("config/Data/battle/WarKill", winCount).text("des"); }

void CGVGCommander::showChatBubble(const Value& line) const {
  if (const auto soldier = getSoldierByUserid(line["fromUserId"].num())) soldier->showChatBubble(line);
}

void CGVGCommander::updateFortressMenu() { mapNode_.updateFortressMenu(); }

void CGVGCommander::setLayerVisible(bool visible) {
  combat().setVisible(visible);
  mapNode_.setVisible(visible);
}
}  // namespace qel::ui
