// Missions and their awards.
#include "standin/Requests.h"

namespace {
struct Missions {
  explicit Missions(Player& me) : rows("id", me.begins("missions")) {}
  Rows rows;
};

const Area missions([] {
  on("GetMissionView", [](Player& me, const Value&) { return Value{{"missionList", me.of<Missions>().rows.list()}}; });
  on("SubmitMission", [](Player& me, const Value& ask) {
    auto& rows = me.of<Missions>().rows;
    const auto mission = tables.takeConfig("config/Data/main/Mission", rows[ask["id"]]["missionId"]);
    for (const std::string n : {"1", "2", "3", "4"}) {
      const auto kind = mission["awardType" + n], item = mission["awardId" + n];
      if (kind.isText() && !kind.text().empty()) me.gain(kind.text() == "item" ? Key(item) : Key(kind), mission.num("awardNum" + n));
    }
    rows.remove(ask["id"]);
    return Value{{"id", ask["id"]}};
  });
});
}  // namespace
