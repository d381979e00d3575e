/*
 * Feeds the activity screen one made-up server reply and reads the texts its list then shows:
 * which cities appear, which three guilds lead in each, and what the countdown says once its end
 * has passed.
 */
#include "activities/Activities.h"
#include "game/Ui/Activities/ChallengeActivities.h"

using testing::ElementsAre;

namespace qel::ui {
using WarCityTest = ActivitiesTest;

TEST_F(WarCityTest, ThreeGuildsLeadInEachOpenCity) {
  status({{"warOpenStatus", 1}});
  const auto centre = open(make<ChallengeActivities>());  // what calls the player comes first
  const auto guild = [](int id, int num) { return Value{{"guildId", id}, {"guildName", "会" + std::to_string(id)}, {"num", num}}; };
  const auto city = [&](int id, Value::List guilds) { return Value{{"cityId", id}, {"gds", Value::list(guilds)}}; };
  // City 20 isn't in openCityIds and drops out. Of the four guilds in city 3 the one with 1 is
  // cut, and guild 3 comes before 9 although both have 5.
  reply("GetWarOpenAct", {{"citys", Value::list({city(3, {guild(9, 5), guild(3, 5), guild(4, 7), guild(1, 1)}), city(20, {}), city(4, {guild(1, 9)})})},
                          {"openCityIds", Value::list({4, 3})},
                          {"endTime", now - 1}});
  Node& list = named(*centre, "ListView");
  EXPECT_THAT(texts(list, "city_name"), ElementsAre("建邺", "成都"));
  EXPECT_THAT(texts(list, "union"), ElementsAre("会4", "会3", "会9", "会1", "---", "---"));
  EXPECT_THAT(texts(list, "info"), ElementsAre("7", "5", "5", "9", "0", "0"));
  EXPECT_THAT(texts(*centre, "CD_time"), ElementsAre("0天0时0分0秒"));
  EXPECT_EQ(Logic->warOpenStatus, 2) << "he has seen it";
}
}  // namespace qel::ui
