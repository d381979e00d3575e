/*
 * Fills the social parts of the model: friends, government, guild offices and the atlas. The
 * message number passed along decides which part of an object is replaced, and a part that belongs
 * to the message but is missing from it is emptied. Each test sends several messages to one object
 * and checks what went and what stayed.
 */
#include "World.h"
#include "game/Data/CModelData.h"

using testing::ElementsAre;
using testing::Key;

namespace data {
namespace {
struct Friends : World {
  CModelData model;
  static Value with(const char* key, std::initializer_list<int> ids) {
    auto list = Value::list();
    for (int id : ids) list.push({{key, id}});
    return list;
  }
};
}  // namespace

TEST_F(Friends, ListsAreReplacedAlsoByNone) {
  auto& friends = *model.FriendData;
  friends.myparse({{"friendList", with("userId", {5, 3})}}, 10176);
  // This message brings a number alone and leaves the friends in place. The list keeps the order
  // sent, 5 then 3, while the one in config is sorted by id.
  friends.parse({{"friendNum", 9}}, 10184);
  EXPECT_TRUE(friends.friendList.size() == 2 && friends.friendList[0]->userId == 5 && friends.friendNum == 9);
  EXPECT_THAT(friends.config.friendList, ElementsAre(Key(3), Key(5)));
  EXPECT_FALSE(friends.blackParsed);
  // No list was sent, which means no friends: both lists are emptied and still count as parsed.
  friends.myparse({{"friendNum", 0}}, 10176);
  EXPECT_TRUE(friends.friendList.empty() && friends.config.friendList.empty() && friends.friendParsed);
}

TEST_F(Friends, GovernmentIsReplacedInParts) {
  auto& gov = *model.GovData;
  gov.updateParse({{"food", 7}, {"countryArmys", with("npcId", {1, 2, 3})}, {"userOfficeList", with("officeId", {1})}}, 10524);
  // 10526 replaces the armies and leaves food and offices alone. Npc 4 was sent first but stands
  // second, with an index that counts from one.
  gov.updateParse({{"countryArmys", with("npcId", {4, 2})}}, 10526);
  gov.parse({{"votes", with("guildIdl", {8})}}, 10542);
  ASSERT_EQ(gov.armys().size(), 2u);
  EXPECT_TRUE(gov.armys()[1]->npcId == 4 && gov.armys()[1]->index == 2 && gov.food == 7 && gov.userOfficeList.size() == 1);
  // 10524 covers the whole government except the votes, so what it doesn't mention is cleared.
  gov.updateParse({{"countryId", 2}}, 10524);
  EXPECT_TRUE(gov.armys().empty() && !gov.food.given() && gov.userOfficeList.empty());
  EXPECT_THAT(gov.votes_KeyVal, ElementsAre(Key(8)));
}

TEST_F(Friends, OfficesAreGivenAndTaken) {
  auto& guild = *model.UnionData;
  const auto give = [&](int office, int user, const char* name) { guild.myparse({{"officeId", office}, {"userId", user}, {"userName", name}}, 10540); };
  give(2, 7, "荀彧");
  // User 0 clears the office's user but leaves the old name, so a vacancy has to be read from the
  // id.
  give(2, 0, "");
  const auto office = guild.userOfficeList.get(2);
  EXPECT_TRUE(!office->userId.given() && office->userName == "荀彧") << "vacant";
  give(2, 8, "程昱");
  EXPECT_TRUE(office->userId == 8 && office->userName == "程昱");
  // Without an office id nothing is added.
  guild.myparse({{"userId", 3}}, 10540);
  EXPECT_EQ(guild.userOfficeList.size(), 1u);
}

TEST_F(Friends, AtlasHoldsTheTypeAskedForLast) {
  auto& atlas = *model.TujianData;
  // The ids come from the first rows of the tables, so they are sure to have a config.
  const auto hero = qel::Tools->takeConfig("config/Data/hero/SysHero").at(0);
  const auto item = qel::Tools->takeConfig("config/Data/goods/Equip").at(0)["entId"];
  // Each group also holds the id 1, which gets no entry. Colour 4 is filed under Purple and 2
  // under Green.
  const auto group = [](int color, Value id) { return Value{{"color", color}, {"endIdList", Value::list({id, 1})}}; };
  atlas.parse({{"type", 1}, {"infoList", Value::list({group(4, hero["entId"]), group(9, hero["entId"])})}}, 10458);
  EXPECT_THAT(atlas.hero["Purple"], ElementsAre(Key(hero.num("entId"))));
  EXPECT_EQ(atlas.hero["All"].begin()->second.name, hero.text("name"));
  atlas.parse({{"type", 2}, {"infoList", Value::list({group(2, item)})}}, 10458);
  EXPECT_TRUE(atlas.hero["All"].empty() && atlas.equip["Green"].size() == 1);
}
}  // namespace data
