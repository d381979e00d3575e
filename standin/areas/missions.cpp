// Missions: what is reached by itself, their awards and what follows.
#include "standin/Requests.h"

namespace {
struct Missions {
  explicit Missions(Player& me) : rows("id", me.begins("missions")) {}
  Rows rows;
  KEPT(rows)
};

/// Whether the player has what a mission asks for.
bool reached(Player& me, const Row& mission) {
  const auto goal = tables.takeConfig("config/Data/main/MissionLimit", mission["missioncompleteId1"]);
  const auto& kind = goal.text("octType");
  const auto number = goal.num("entNum");
  int64_t best = 0;
  for (auto& [id, hero] : me.heroes) best = std::max(best, hero["level"].num());
  if (kind == "QCT_PassOne") return me.user[goal.num("entId") > 100000 ? "maxSceneId_2" : "maxSceneId_1"].num() >= goal.num("entId");
  if (kind == "QCT_UserLv") return me.user["usrLv"].num() >= number;
  if (kind == "QCT_HeroLv") return best >= number;
  if (kind == "QCT_HeroNum") return int64_t(me.heroes.size()) >= number;
  if (kind == "QCT_Tower") return me.user["towerStageId"].num() >= number;
  if (kind == "QCT_Guild") return me.user["guildId"].num() > 0;
  const auto* building = kind == "QCT_BuildingLv" ? me.buildings.find("buiEntId", goal["entId"]) : nullptr;
  return building && (*building)["level"].num() >= number;
}

/// Marks what he has reached since, and tells him.
void look(Player& me) {
  for (auto& [id, mission] : me.of<Missions>().rows) {
    if (mission["status"].num() == 1 || !reached(me, tables.takeConfig("config/Data/main/Mission", mission["missionId"]))) continue;
    mission.set("status", 1);
    me.push("MissionFinishEvent", {{"missionId", mission["missionId"]}});
  }
  me.later(3000, look, "missions");
}

const Area missions([] {
  atLogin(look);
  on("GetMissionView", [](Player& me, const Value&) { return Value{{"missionList", me.of<Missions>().rows.list()}}; });
  on("SubmitMission", [](Player& me, const Value& ask) {
    auto& rows = me.of<Missions>().rows;
    const auto claimed = rows[ask["id"]];
    const auto mission = tables.takeConfig("config/Data/main/Mission", claimed["missionId"]);
    if (claimed["status"].num() != 1) throw Refusal(1000);
    for (const std::string n : {"1", "2", "3", "4"}) {
      const auto kind = mission["awardType" + n], item = mission["awardId" + n];
      if (kind.isText() && !kind.text().empty()) me.gain(kind.text() == "item" ? Key(item) : Key(kind), mission.num("awardNum" + n));
    }
    rows.remove(ask["id"]);
    Value next = Value::list();
    for (auto& row : tables.takeConfigByProperty("config/Data/main/Mission", "parentMissionId", claimed["missionId"]))
      next.push(rows.add({{"missionId", row["Id"]}, {"status", reached(me, row) ? 1 : 0}}));
    return next.size() ? Value{{"id", ask["id"]}, {"missionList", next}} : Value{{"id", ask["id"]}};
  });
});
}  // namespace
