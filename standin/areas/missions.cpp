// Missions: what is reached by itself, their awards and what follows.
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kReached = 1;

// The goal stands in a row of its own: octType is the deed, entNum how much of it and entId what
// it is done with.
bool isReached(Player& me, const Row& mission) {
  const auto goal = tables.takeConfig("config/Data/main/MissionLimit", mission["missioncompleteId1"]);
  return hasReached(me, goal.text("octType"), goal.num("entNum"), goal.num("entId"));
}

/// Who has none to begin with gets every first one.
struct Missions {
  explicit Missions(Player& me) : rows("id", me.begins("missions")) {
    // The first missions have 0 as their parentMissionId.
    if (!rows.size()) follow(me, 0);
  }
  Rows rows;
  KEPT(rows)

  /// Adds what follows a mission and returns it.
  Value follow(Player& me, const Value& done) {
    Value next = Value::list();
    // Several may follow one mission. What he has already fulfilled comes in as reached, and the
    // check at each change then passes over it without an event.
    for (auto& row : tables.takeConfigByProperty("config/Data/main/Mission", "parentMissionId", done))
      next.push(rows.add({{"missionId", row["Id"]}, {"status", isReached(me, row) ? kReached : 0}}));
    return next;
  }
};

const Area missions([] {
  atChange([](Player& me) {  // marks what he has reached since, and tells him
    for (auto& [id, mission] : me.of<Missions>().rows) {
      // A reached mission is never checked again, so its event comes once and it can't fall back.
      if (mission["status"].num() == kReached || !isReached(me, tables.takeConfig("config/Data/main/Mission", mission["missionId"]))) continue;
      mission.set("status", kReached);
      me.push("MissionFinishEvent", {{"missionId", mission["missionId"]}});
    }
  });
  on("GetMissionView", [](Player& me, const Value&) { return Value{{"missionList", me.of<Missions>().rows.list()}}; });
  on("SubmitMission", [](Player& me, const Value& ask) {
    auto& mine = me.of<Missions>();
    // A copy, because the row is removed before the answer is made.
    const auto claimed = mine.rows[ask["id"]];
    const auto mission = tables.takeConfig("config/Data/main/Mission", claimed["missionId"]);
    if (claimed["status"].num() != kReached) throw Refusal(1000);
    for (const std::string n : {"1", "2", "3", "4"}) {
      const auto kind = mission["awardType" + n], item = mission["awardId" + n];
      // For "item" the awardId says what he gets; otherwise the type itself is the key. Empty
      // places among the four are skipped.
      if (kind.isText() && !kind.text().empty()) me.gain(kind.text() == "item" ? Key(item) : Key(kind), mission.num("awardNum" + n));
    }
    const Value next = mine.follow(me, claimed["missionId"]);
    mine.rows.remove(ask["id"]);
    // The list is left out where the chain ends.
    return next.size() ? Value{{"id", ask["id"]}, {"missionList", next}} : Value{{"id", ask["id"]}};
  });
});
}  // namespace
