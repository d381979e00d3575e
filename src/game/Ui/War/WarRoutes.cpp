// The roads of the running war: who may go where, how fast, and what can be done there.
#include "engine/Format.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/GVGConfig.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
namespace ent = config::EntityName;

// The order matters: 3 and 7 give "3_7", which is another key than "7_3".
std::string pairOf(int64_t a, int64_t b) { return std::to_string(a) + "_" + std::to_string(b); }

/// Percent by which the slope changes a march.
int64_t slope(int64_t from, int64_t to) {
  // The terrain at both ends decides, taken in the direction of the march, so the way there and
  // the way back have separate entries.
  const auto terrain = [](int64_t id) { return Tools->takeConfig("config/Data/battle/WarFortress", id).num("terrianId"); };
  return Tools->takeConfig("config/Data/battle/WarTerrianRela", pairOf(terrain(from), terrain(to))).num("speedEff");
}
}  // namespace

bool CGVGCommander::isMyGroupFortress(int64_t id) const {
  const auto fortress = getFortressById(id);
  return fortress && isMyGroup(fortress->data->group);
}

bool CGVGCommander::nearMyFortress(int64_t id) const {
  // Asks whether a listed road leads from this fortress to one held by the player's group; who
  // holds the fortress itself does not matter.
  return std::any_of(
      std::begin(GVGConfig::modelDirection), std::end(GVGConfig::modelDirection), [&](auto& road) { return road.from == id && isMyGroupFortress(road.to); });
}

bool CGVGCommander::getIfCanResumeArmy(int64_t id) const {
  const bool stores =
      id == ent::fortressAttackBaseCampId || id == ent::fortressDefenseBaseCampId || id == ent::fortressBarrierId || id == ent::fortressMountPassId;
  return stores && isMyGroupFortress(id);
}

bool CGVGCommander::getIfCanTransFood(int64_t id) const {
  return (id == ent::fortressDeffenseLiangCang || id == ent::fortressAttackLiangCang) && isMyGroupFortress(id);
}

int64_t CGVGCommander::getDistanceBetweenFortress(int64_t from, int64_t to) {
  const Table& net = Tools->takeConfig("config/Data/battle/WarFortressNet");
  // A road may be listed in one direction only: without a row "3_7" the row "7_3" is read.
  const Row row = net[pairOf(from, to)];
  return (row ? row : net[pairOf(to, from)]).num("distance");
}

int CGVGCommander::getTerrianBetweenFortress(int64_t from, int64_t to) {
  // The sign turns round: a gain in speed is downhill and gives -1, a loss is uphill and gives 1.
  const int64_t faster = slope(from, to);
  return faster == 0 ? 0 : faster > 0 ? -1 : 1;
}

double CGVGCommander::getSpeedBetweenFortress(int64_t from, int64_t to) const {
  const auto me = getSoldierMe();
  if (!me) return 0;
  const double speed = Tools->takeConfig("config/Data/battle/WarTroopConf", me->data->troopType).real("moveSpeed");
  // Slope and buff multiply: a moveSpeed of 10 with a slope of -20 and a buff of 50 gives 10 * 0.8
  // * 1.5 = 12.
  return speed * double(100 + slope(from, to)) / 100 * double(100 + me->speedBuff) / 100;
}

CGVGCommander::Move CGVGCommander::getMove(int64_t from, int64_t to) const {
  const double speed = getSpeedBetweenFortress(from, to);
  const int terrain = getTerrianBetweenFortress(from, to);
  // A speed of zero, as without an own soldier, gives 0 seconds instead of a division by zero.
  return {terrain == 0 ? "平坡" : terrain > 0 ? "上坡" : "下坡", speed > 0 ? double(getDistanceBetweenFortress(to, from)) / speed : 0};
}

void CGVGCommander::refreshMoveLinesAndTips() {
  // Cleared before the checks, so a soldier who watches, marches, waits for his cooldown or is
  // dead has no roads on the map.
  mapNode_.clearLines();
  const auto me = getSoldierMe();
  if (!me || me->isWatching() || me->isMoving() || me->isMoveCDing() || !me->bAlive()) return;
  const int64_t from = me->data->fortressId;
  for (const int to : GVGConfig::neighbours(from)) {
    // One end must belong to the player's group: from its own fortress he may go to any neighbour,
    // from a foreign one only to its own.
    if (!getFortressById(to) || !(isMyGroupFortress(from) || isMyGroupFortress(to))) continue;
    const auto [terrain, seconds] = getMove(from, to);
    mapNode_.drawLines(from, to, terrain + format(" %.1f", seconds));
  }
}

void CGVGCommander::askToMove(int64_t to) {
  // Only asks; the soldier sets out when the push reaches doMove. Without a current fortress
  // nothing is sent.
  if (const auto from = getMeCurFortress()) combat().ask("Move", {{"cityId", data->cityId.value()}, {"fromId", from->id()}, {"to", to}});
}

// Replaces the bonus and does not add to it, so 0 takes it away. The roads are redrawn because
// their seconds depend on it.
void CGVGCommander::updateSpeedBuff(int64_t percent) {
  if (const auto me = getSoldierMe()) me->speedBuff = percent;
  refreshMoveLinesAndTips();
}

void CGVGCommander::doMeetPoint(const Value& body) {
  const auto soldier = getSoldierByUserid(body["userId"].num());
  // Calls of the other side are not shown.
  if (!soldier || !soldier->isMyGroup()) return;
  const auto fortress = getFortressById(body["meet"]["fortressId"].num());
  if (!fortress) return;
  fortress->refreshMeetAction(body["meet"]["endTime"].num());
  showTips(soldier->data->userName.text() + "召集大家到" + fortress->name() + "!");
}
}  // namespace qel::ui
