#include "Wire.h"
#include "standin/Guild.h"
#include "standin/Requests.h"

namespace {
/// What a window names is what he gets.
struct Promises : Wire {
  void begin(const Value& choices) {
    server.begin(choices);
    createKing(2);
  }
  Player& me() { return server.players().front(); }
};

TEST_F(Promises, SalesGiftsAndStoresArePaidInWhatTheyName) {
  begin({{"as", "starter"}});
  const int64_t fragment = tables.takeConfig("config/Data/hero/SysHero", 80002001).num("soulEntId");
  me().gain(fragment, 2);
  const struct {
    const char* request;
    Value body;
    int64_t paid, num;
  } cases[] = {
      {"SellItem", {{"id", (*me().bag.find("entId", fragment))["id"]}, {"num", 2}}, ent::jianghun, 2 * tables.getItemConfig(fragment).num("sellPrice")},
      {"GainBuilderResource", Value::table(), ent::jianghun, 20}};
  for (auto& [request, body, paid, num] : cases) {
    const auto before = me().count(paid);
    EXPECT_TRUE(ask(request, body).isTable()) << request;
    EXPECT_EQ(me().count(paid), before + num) << request;
  }
  const auto cash = me().count(ent::yuanbao);
  me().gain(30020023, 100);
  EXPECT_EQ(me().count(ent::yuanbao), cash + 100);
}

TEST_F(Promises, TheFriendWhoIsChosenBuildsAsFastAsShown) {
  begin({{"as", "starter"}});
  const Value friends = ask("GetFriendBuilders")["friends"];
  const auto free = std::find_if(friends.items().begin(), friends.items().end(), [](auto& one) { return !one["employ"].truthy(); });
  ASSERT_NE(free, friends.items().end());
  ask("HireFriendBuilder", {{"userId", (*free)["userId"]}});
  const Value hired = *me().builders.find("builderType", 2);
  for (auto [shown, has] : {std::pair("userName", "name"), {"icon", "icon"}, {"speed", "speed"}, {"userLv", "level"}})
    EXPECT_EQ((*free)[shown], hired[has]) << has;
}

TEST_F(Promises, AGuildKeepsItsFiguresAndItsTechnologiesYield) {
  begin({{"as", "starter"}, {"quiet", 1}});
  const auto copper = me().user["moneyProcNum"].num(), speed = me().builders[1]["speed"].num();
  const Value guild = ask("FindGuildByName", {{"guildName", "虎豹骑"}})["guild"];
  ask("AgreeGuildInvite", {{"guildId", guild["guildId"]}});
  const Value joined = ask("GetMyGuildData")["guild"];
  EXPECT_EQ(joined["memberNum"].num(), guild["memberNum"].num() + 1);
  for (auto figure : {"guildLv", "maxNum"}) EXPECT_EQ(joined[figure], guild[figure]) << figure;
  EXPECT_EQ(me().user["moneyProcNum"].num(), copper + copper * guildEffect(me(), "MONEY_YIELD") / 100);
  EXPECT_GT(me().user["moneyProcNum"].num(), copper);
  EXPECT_GT(me().builders[1]["speed"].num(), speed);
  ask("QuitGuild");
  EXPECT_EQ(me().user["moneyProcNum"].num(), copper);
  EXPECT_EQ(me().builders[1]["speed"].num(), speed);
}

TEST_F(Promises, AGuildBeginsWithItsFounderAlone) {
  begin({{"as", "newcomer"}, {"cash", 10000}});
  EXPECT_TRUE(ask("CreateGuild", {{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 1}}).isTable());
  const Value founded = ask("GetMyGuildData");
  EXPECT_EQ(founded["guild"]["memberNum"].num(), 1);
  EXPECT_EQ(founded["guild"]["construction"].num(), 0);
  EXPECT_EQ(founded["guildConstruction"].num(), 0);
  EXPECT_EQ(ask("GetGuildEvent", {{"pageNo", 1}})["eventList"].size(), 1u);
  EXPECT_TRUE(until([&] { return ask("GetUserApply", {{"pageNo", 1}})["userList"].size() > 0; }));
  ask("PermitUserApplyAll");
  EXPECT_GT(ask("GetMyGuildData")["guild"]["memberNum"].num(), 10);
}

TEST_F(Promises, ANewcomersBuildingsRaiseTheCityAndTheKingsLevelBringsTheSecondBuilder) {
  begin({{"as", "newcomer"}});
  EXPECT_GT(me().bag.size(), 0u) << "the gift of his country";
  me().user.set("bronzeNum", 1000000);
  const auto mansion = [&]() -> Value& { return *me().buildings.find("buiEntId", ent::guanfu); };
  const Value id = mansion()["casBuiId"];
  const auto rise = [&] {
    if (!ask("LvBuilding", {{"casBuiId", id}, {"casBuilderId", 1}}).isTable()) return false;
    now = mansion()["finishTime"].num();
    return until([&] { return !mansion().has("finishTime"); });
  };
  while (mansion()["level"].num() < 5) ASSERT_TRUE(rise());
  EXPECT_FALSE(rise()) << "the city comes first";
  EXPECT_EQ(me().user["rangeValue"].num(), 75 + 100 + 125 + 150);
  EXPECT_TRUE(ask("UpgradeCastle").isTable());
  EXPECT_TRUE(rise());

  EXPECT_FALSE(ask("LvBuilding", {{"casBuiId", id}, {"casBuilderId", 2}}).isTable());
  me().user.set("usrLv", 15);
  ask("GetUser");
  EXPECT_TRUE(ask("LvBuilding", {{"casBuiId", id}, {"casBuilderId", 2}}).isTable());
}

TEST_F(Promises, TheSoulShopIsBlessedByDegreesAndAKeptSearchFindsMore) {
  begin({{"as", "newcomer"}});
  EXPECT_EQ(ask("GetShopItemView")["shop"]["luck"].num(), 0);
  const Value shop = ask("FreashShopIems")["shop"];
  EXPECT_EQ(shop["luck"].num(), 90);
  EXPECT_EQ(shop["shopItemList"].size(), 8u);

  ask("ArmPieceRiskSearch", {{"parentId", 1}, {"keep", 0}});
  const auto used = ask("GetArmPieceParentView", {{"parentId", 1}})["usedFreeNum"];
  EXPECT_FALSE(ask("ArmPieceRiskSearch", {{"parentId", 1}, {"keep", 1}}).isTable()) << "all eight places are taken";
  EXPECT_EQ(ask("GetArmPieceParentView", {{"parentId", 1}})["usedFreeNum"], used);
}
}  // namespace
