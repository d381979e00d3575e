/*
 * Checks how technologies, missions and castle builders take server bodies in. The first two tests
 * feed the shared records that World makes afresh, where parse brings a whole list and add or
 * update changes single entries; the last one parses into a builder of its own.
 */
#include "game/Data/CUserMissionList.h"

#include "World.h"
#include "game/Data/CUserTechList.h"
#include "game/Data/CastleBuilder.h"
#include "game/Data/Hooks.h"

using testing::ElementsAre;
using testing::Key;

namespace data {
struct Missions : World {};

TEST_F(Missions, TechnologiesChangeOneByOne) {
  auto& techs = *qel::KingData->TechList;
  hear({"onTechChanged"});
  techs.parse({{"utList", Value::list({{{"entId", 5}, {"level", 2}, {"finishTime", 900}}, {{"entId", 7}}})}});
  // Held across the add below, so that reading level 3 through it shows the entry was changed in
  // place, not exchanged.
  const auto tech = techs.utList.get(5);
  techs.add({{"tech", {{"entId", 5}, {"level", 3}}}});
  EXPECT_EQ(tech->level, 3);
  EXPECT_FALSE(tech->finishTime.given()) << "the research is over";
  techs.add({{"entId", 9}, {"level", 1}, {"finishTime", 950}});
  EXPECT_EQ(techs.utList.get(9)->finishTime, 950);
  // Three calls so far, one parse and two adds, and three events.
  EXPECT_EQ(heard().size(), 3u);
  techs.add({{"level", 1}});
  techs.parse({{"utList", Value::list({{{"entId", 9}}})}});
  EXPECT_THAT(techs.utList, ElementsAre(Key(9)));
}

TEST_F(Missions, ClaimedOnesMakeRoomForTheNext) {
  auto& missions = *qel::KingData->MissionList;
  const auto mission = [](int missionId, int id) { return Value{{"missionId", missionId}, {"id", id}, {"num1", id}}; };
  missions.parse({{"missionList", Value::list({mission(12, 40), mission(13, 41)})}}, 10500);
  // The id 40 belongs to mission 12, which leaves. Mission 13 is already held and keeps its num1
  // of 41 although the list brings 50; only 14 is new.
  missions.add({{"id", 40}, {"missionList", Value::list({mission(13, 50), mission(14, 51)})}});
  EXPECT_THAT(missions.missionList, ElementsAre(Key(13), Key(14)));
  EXPECT_EQ(missions.missionList.get(13)->num1, 41);

  std::vector<int64_t> reported;
  hooks::missionCompleted = [&](int64_t id) { reported.push_back(id); };
  missions.update({{"missionId", 13}});
  missions.update({});
  // The hook is global and the lambda above refers to a local vector, so it must be exchanged
  // before the test ends.
  hooks::missionCompleted = [](auto) {};
  EXPECT_EQ(missions.missionList.get(13)->status, 1);
  EXPECT_THAT(reported, ElementsAre(13));
}

TEST_F(Missions, BuildersForgetTheirWorkButNotTheirState) {
  CastleBuilder builder;
  // A buiId of 0 still counts as work; what ends it is a body that leaves the fields out, while
  // status outlives that.
  builder.parse({{"casBuilderId", 1}, {"status", 3}, {"buiId", 0}, {"name", "鲁班"}});
  EXPECT_TRUE(builder.working());
  builder.parse({{"casBuilderId", 1}});
  EXPECT_FALSE(builder.working() || builder.name.given());
  EXPECT_EQ(builder.status, 3);
}
}  // namespace data
