/*
 * Runs the questions the game asks of its data center: costs, times, builders, locks, guild
 * rights, shop limits and month cards. The fixture's helpers put messages into the shared king
 * data, and the center works its answers out from there and from the config tables. Tests
 * therefore fill the data first, ask, then change one thing and ask again. Some expected numbers
 * come straight from the tables and change with them.
 */
#include "game/Data/CDataCenter.h"

#include "World.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CUserTechList.h"
#include "game/Net/MessageManager.h"
#include "game/config/EntityName.h"

using testing::ElementsAre;
using testing::FieldsAre;

namespace {
using namespace qel::config::EntityName;

struct DataCenter : World {
  CDataCenter& center = *qel::dataCenter;
  void info(Value body) { qel::KingData->BaseInfoData->parse(body); }
  void builders(std::initializer_list<Value> list) { info({{"casBList", Value::list(list)}}); }
  void building(int entId, int level) {
    // The kind also serves as the building's id, so a second call for the same kind changes that
    // building instead of adding one.
    qel::KingData->BuildingsData->parse({{"buiList", Value::list({{{"casBuiId", entId}, {"buiEntId", entId}, {"level", level}}})}}, 10030);
  }
};
}  // namespace

TEST_F(DataCenter, FinishingAtOnceCostsMoreTheLongerItTakes) {
  // No time left costs nothing, a single second costs as much as five minutes, and twenty minutes
  // cost 5 where ten cost 4.
  for (auto [seconds, cost] : std::initializer_list<std::pair<int, int>>{{-1, 0}, {0, 0}, {1, 2}, {300, 2}, {600, 4}, {1200, 5}, {86400, 121}, {100000, 139}})
    EXPECT_EQ(center.takeTechFastBuildCoast(seconds), cost) << seconds;
  builders({{{"casBuilderId", 1}, {"speed", 10}}, {{"casBuilderId", 2}, {"speed", 20}}});
  EXPECT_EQ(center.takeBuildingFastBuildCoast(3000, 1), 3);
  EXPECT_EQ(center.takeBuildingFastBuildCoast(3000, 2), 5);
  EXPECT_EQ(center.takeBuildingFastBuildCoast(3000, 9), 3) << "nobody works as he is";
}

TEST_F(DataCenter, BuildersTakeTheTimeTheirSpeedAllows) {
  // The expected times fit 980 divided by the speed: 980 / 20 = 49. A speed of 0 counts as 1,
  // which also avoids dividing by zero, and 980 / 1000 is raised to 5. A level without a row takes
  // 0.
  builders({{{"casBuilderId", 1}, {"speed", 20}}, {{"casBuilderId", 2}, {"speed", 0}}, {{"casBuilderId", 3}, {"speed", 1000}}});
  EXPECT_EQ(center.takeBuildUpgradeTime(guanfu, 1, 1), 49);
  EXPECT_EQ(center.takeBuildUpgradeTime(guanfu, 1, 2), 980);
  EXPECT_EQ(center.takeBuildUpgradeTime(guanfu, 1, 3), 5);
  EXPECT_EQ(center.takeBuildUpgradeTime(guanfu, 9999, 1), 0);
}

TEST_F(DataCenter, BuildersStandInTheirSlots) {
  builders({{{"casBuilderId", 1}, {"builderType", 3}, {"status", 0}},
            {{"casBuilderId", 2}, {"builderType", 1}, {"status", 3}, {"buiId", 7}, {"buiEntId", guanfu}, {"buiLv", 4}, {"finishTime", 99}},
            {{"casBuilderId", 3}, {"builderType", 4}, {"status", 1}}});
  std::vector<int64_t> idle;
  for (auto& builder : center.takeBuilderAvailable()) idle.push_back(builder->casBuilderId);
  // Builder 2 has type 1 and comes before builder 1 of type 3, so the ids don't set the order.
  // Builder 3 is left out.
  EXPECT_THAT(idle, ElementsAre(2, 1));
  // Builder 2 has a building in hand, so the free one is 1, although he comes second in the list.
  EXPECT_EQ(center._takeABuilder(), 1);
  // Nobody stands in slot 3: the id is 0, but the type is still filled in.
  EXPECT_EQ(center.takeBuilderStatus(3).casBuilderId, 0);
  EXPECT_EQ(center.takeBuilderStatus(3).type, 2) << "whom to hire";
  const auto status = center.takeBuilderStatus(1);
  EXPECT_TRUE(status.working);
  EXPECT_EQ(status.building.level, 4);
  EXPECT_EQ(center.takeBuildEntId(status.building.name), guanfu);

  int fired = 0;
  SigPairs owner;
  qel::KingData->BaseInfoData->connect(10024, [&] { fired++; }, owner);
  // Releasing builder 2 fires the signal once; the unknown builder 99 fires nothing.
  center.resetBuilderStatus(2);
  center.resetBuilderStatus(99);
  EXPECT_EQ(fired, 1);
  EXPECT_FALSE(center.takeBuilderStatus(1).working);
}

TEST_F(DataCenter, FeaturesOpenByLevelAndStage) {
  EXPECT_TRUE(center.checkFeatureUnlock(10021) && center.checkFeatureUnlock(0) && center.checkBuildingUnlock(1) && center.checkBuildingUnlock(0));
  EXPECT_FALSE(center.checkFeatureUnlock(10017));
  // Stage 208 is one short of stage 9 in chapter 2, which is 209. The refusal carries the row with
  // the text to show.
  info({{"usrLv", 5}, {"maxSceneId_1", 208}});
  EXPECT_TRUE(center.checkFeatureUnlock(10017));
  EXPECT_EQ(center.checkBuildingUnlock(tiejiangpu).row.text("desc"), "通过普通战役第2章第9关后开启");
  EXPECT_FALSE(center.checkBuildingUnlock(tiejiangpu));
  info({{"maxSceneId_1", 209}});
  EXPECT_TRUE(center.checkBuildingUnlock(tiejiangpu));
}

TEST_F(DataCenter, ARequiredBuildingMustBeHighEnough) {
  std::vector<Row> limits;
  // The row is searched for by its need, level 5 of this building, so the test doesn't depend on
  // where it stands in the table.
  for (auto row : qel::Tools->requireConfig("config/Data/main/EntityLimit"))
    if (row.num("needEntId") == guanfu && row.num("needLevel") == 5) limits = {row};
  ASSERT_EQ(limits.size(), 1u);
  EXPECT_TRUE(center.checkEntityLimitCanDo(limits)) << "it isn't there at all";
  building(guanfu, 4);
  EXPECT_FALSE(center.checkEntityLimitCanDo(limits));
  building(guanfu, 5);
  EXPECT_TRUE(center.checkEntityLimitCanDo(limits));
  // An empty list of limits is a refusal, not a free pass.
  EXPECT_FALSE(center.checkEntityLimitCanDo({}));
}

TEST_F(DataCenter, ATechnologyWaitsForTheAcademy) {
  building(guanfu, 100);
  // Every technology of the academy gets the same finish time, so that none is left over which
  // could still be started.
  const auto study = [](Value finishTime) {
    Value::List techs;
    for (auto tech : qel::dataCenter->takeSchoolTechList()) techs.push_back({{"entId", tech["entId"]}, {"level", 0}, {"finishTime", finishTime}});
    qel::KingData->TechList->parse({{"utList", Value::list(techs)}}, 10054);
  };
  building(shuyuan, 100);
  EXPECT_TRUE(qel::Tools->checkSchoolTech());
  study(qel::Tools->getTime() + 60000);
  EXPECT_FALSE(qel::Tools->checkSchoolTech()) << "all are being studied";
  // A finish time equal to now counts as over, so the technologies can be studied again.
  study(qel::Tools->getTime());
  EXPECT_TRUE(qel::Tools->checkSchoolTech());
  building(shuyuan, 0);
  EXPECT_FALSE(qel::Tools->checkSchoolTech());
}

TEST_F(DataCenter, TheSmithyKnowsCostsAndReturns) {
  constexpr int kSword = 31111001, kFragments = 31312001;
  const auto bag = qel::KingData->BagData;
  // One sword of level 2, nine stones and nine fragments; the costs below are worked out against
  // this bag.
  bag->parse({{"treasuryList", Value::list({{{"id", 1}, {"entId", kSword}, {"itemCount", 1}, {"level", 2}},
                                            {{"id", 2}, {"entId", jinglianshi}, {"itemCount", 9}},
                                            {{"id", 3}, {"entId", kFragments}, {"itemCount", 9}}})}},
             10068);
  const auto name = center.takeItemConfig(jinglianshi).text("itemName");
  // The fields are id, name, amount and how many the bag holds. Coins have no item, so their id
  // and their last field are 0.
  EXPECT_THAT(
      center.takeEquipConsume("config/Data/goods/EquipLevelUp", kSword, 1), ElementsAre(FieldsAre(jinglianshi, name, 4, 9), FieldsAre(0, "铜币", 2132, 0)));
  // The coin line stays even when its amount is 0. The stone has no row in this table and gives an
  // empty list.
  EXPECT_THAT(
      center.takeEquipConsume("config/Data/goods/EquipDestroy", kSword, 0), ElementsAre(FieldsAre(jinglianshi, name, 20, 9), FieldsAre(0, "铜币", 0, 0)));
  EXPECT_TRUE(center.takeEquipConsume("config/Data/goods/EquipDestroy", jinglianshi, 0).empty());
  const auto melt = center.takeEquipMeltList();
  ASSERT_EQ(melt.size(), 1u);
  EXPECT_THAT(melt[0].splitFor, ElementsAre(FieldsAre(jinglianshi, name, 11, 9), FieldsAre(0, "铜币", 5248, 0)));
  EXPECT_EQ(center.takeSplitEquipList().size(), 1u) << "fragments aren't taken apart";

  // Nine fragments are one too few; the update changes that stack alone and makes it ten.
  EXPECT_FALSE(qel::Tools->checkEquipFragment());
  bag->updateParse({{"id", 3}, {"entId", kFragments}, {"itemCount", 10}}, 10094);
  EXPECT_TRUE(qel::Tools->checkEquipFragment());
}

TEST_F(DataCenter, TheBagsListIsAwaitedWhileSomebodyWantsIt) {
  // The list is asked for through the message manager, so this test needs a real one. It is taken
  // away again at the end, as it is shared.
  qel::messageManager = std::make_shared<CMessageManager>();
  std::vector<size_t> sizes;
  const auto ask = [&](const Life& owner) { center.takeTreasureList(owner, [&](auto& stacks) { sizes.push_back(stacks.size()); }); };
  Life screen;
  ask(screen);
  // This owner is gone as soon as the line ends, so its callback must not run when the answer
  // comes.
  ask(Life());
  EXPECT_TRUE(sizes.empty());
  const Value body{{"treasuryList", Value::list({{{"id", 1}}})}};
  qel::KingData->BagData->parse(body, 10068);
  // Both requests are answered, under the signs 1 and 2, but the one with a living owner alone
  // records a size.
  for (uint32_t request : {1, 2}) {
    CSockMessage reply(10068, body);
    reply.cmdSign = request;
    qel::messageManager->onMessage(reply);
  }
  EXPECT_THAT(sizes, ElementsAre(1)) << "the other one is gone";
  // The list is there by now, so the callback runs at once, without another reply.
  ask(screen);
  EXPECT_THAT(sizes, ElementsAre(1, 1));
  qel::messageManager = nullptr;
}

TEST_F(DataCenter, GuildPostsHaveRights) {
  // Even a mask with thirteen bits set gives no right to a player who has no guild post.
  EXPECT_FALSE(center.checkGuildPermission("mail", 8191)) << "without a guild";
  info({{"guildPost", 2}});
  for (auto name : {"user", "group", "mail", "tech", "info", "upgrade", "autopermit", "broadcast", "appoint"})
    EXPECT_TRUE(center.checkGuildPermission(name)) << name;
  for (auto name : {"disband", "transfer", "guildname", "none"}) EXPECT_FALSE(center.checkGuildPermission(name)) << name;
  // The same post was refused this right above; a mask of 256 given by the caller lets it through.
  EXPECT_TRUE(center.checkGuildPermission("disband", 256));

  const auto tips = center.parseGuildTips({{"guildTips", "今晚集合"}, {"tipPost", 1}, {"tipOperator", "赵云"}, {"tipDttm", 1462234029000}});
  EXPECT_EQ(tips.first, "今晚集合");
  // The message has the time in milliseconds, and the date is made from seconds, hence the three
  // zeros less.
  EXPECT_EQ(tips.second, "会长[赵云]修改于" + qel::Tools->date("%m月%d日%H:%M", 1462234029));
  EXPECT_EQ(center.parseGuildTips({}), std::pair(std::string(), std::string()));
}

TEST_F(DataCenter, TheShopHasPricesAndLimits) {
  const auto pack = center.shopConfig()[1103001].num("itemId");
  EXPECT_THAT(center.takeShopItemPrices(pack), ElementsAre(30, 40, 50));
  // At level 4 one of two purchases is used up. At level 13 there is no maximum, which is told by
  // an empty value and not by a number. An item that isn't sold has the shop id 0.
  info({{"vipLv", 4}});
  qel::ModelData->ShopData->parse({{"items", Value::list({{{"shopId", 1103001}, {"num", 1}}})}}, 10064);
  EXPECT_EQ(center.takeShopItemBuyTimes(pack).bought, 1);
  EXPECT_EQ(center.takeShopItemBuyTimes(pack).max, 2);
  info({{"vipLv", 13}});
  EXPECT_EQ(center.takeShopItemBuyTimes(pack).max, std::nullopt);
  EXPECT_EQ(center.takeShopId(1), 0);
}

TEST_F(DataCenter, MonthCardsEndAtMidnight) {
  // Day 17000 starts at midnight UTC, and eight hours earlier it is midnight at UTC+8.
  constexpr int64_t kDay = 86400000, kMidnight = 17000 * kDay - 8 * 3600000;  // in China
  Value card;
  data::hooks::monthCard = [&](int) { return card; };
  EXPECT_FALSE(center.isMonthCardValid(1));
  // The card ends 5 ms after midnight and was last claimed 5 ms after the midnight three days
  // before. The small offsets show that days are compared, not exact times.
  card = {{"startTime", kMidnight - 20 * kDay}, {"endTime", kMidnight + 5}, {"gainTime", kMidnight - 3 * kDay + 5}};
  // One minute before the day changes, the claim still belongs to today, and three days are left,
  // today included.
  qel::Tools->setServerTime(kMidnight - 2 * kDay - 60000);
  auto now = center.isMonthCardValid(1);
  EXPECT_TRUE(now && now.claimedToday);
  EXPECT_EQ(now.daysLeft, 3);
  qel::Tools->setServerTime(kMidnight - 2 * kDay);
  now = center.isMonthCardValid(1);
  EXPECT_TRUE(now && !now.claimedToday);
  // The end time is still 5 ms ahead, but the card has already run out with the midnight before
  // it.
  qel::Tools->setServerTime(kMidnight);
  EXPECT_FALSE(center.isMonthCardValid(1));
  EXPECT_TRUE(center.isMonthCardValid(2)) << "for life";
  card.remove("startTime");
  qel::Tools->setServerTime(kMidnight - 2 * kDay);
  EXPECT_FALSE(center.isMonthCardValid(1));
  // The hook refers to the local card, so it must be replaced before the test returns.
  data::hooks::monthCard = [](int) { return Value(); };
}
