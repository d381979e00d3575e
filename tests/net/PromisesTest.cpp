/*
 * Holds the server to what its windows name: prices, yields, waiting times, limits and the words
 * of a refusal. Each test calls begin with its own choices, sends requests through ask and
 * compares the replies with one another or with the server's record of the player. Many write to
 * that record or to a part of it, such as Guild or Realm, to reach a rare state at once. Where
 * waiting matters they move the shared clock now and call step, or use until for what other
 * players do in their own time.
 */
#include "Wire.h"
#include "engine/Json.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/Guild.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace {
/// What a window names is what he gets.
struct Promises : Wire {
  // Has to come before me(), which takes the first player and needs the king created here. Country
  // 2 is also the one whose offices a test below asks for.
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
  // The stack's id is looked up while this table is built, so the fragments must have been gained
  // before. Two of them at a sellPrice of 5 would have to pay 10.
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
  // This item must turn into yuanbao as soon as it is gained, one for one, without a request to
  // use it.
  me().gain(30020023, 100);
  EXPECT_EQ(me().count(ent::yuanbao), cash + 100);
}

TEST_F(Promises, AFiefOpensWithTheHolderThatTheMapNames) {
  constexpr int64_t kCity = 3, kCrowded = 4;
  begin({{"as", "starter"}});
  // Fiefs are numbered from 1 and the list counts from 0, so fief 4 stands at index 3.
  const Value fief = ask("GetCityFiefList", {{"cityId", kCity}})["fiefs"].at(kCrowded - 1);
  EXPECT_EQ(ask("GetFief", {{"cityId", kCity}, {"fiefId", kCrowded}})["users"].at(0)["name"], fief["userName"]);
}

TEST_F(Promises, TheFriendWhoIsChosenBuildsAsFastAsShown) {
  begin({{"as", "starter"}});
  const Value friends = ask("GetFriendBuilders")["friends"];
  // A friend who is already employed is passed over, since the hire below needs one who is free.
  const auto free = std::find_if(friends.items().begin(), friends.items().end(), [](auto& one) { return !one["employ"].truthy(); });
  ASSERT_NE(free, friends.items().end());
  ask("HireFriendBuilder", {{"userId", (*free)["userId"]}});
  const Value hired = *me().builders.find("builderType", 2);
  // Each pair holds the field of the friends' list first and the builder's field second, because
  // name and level are called differently in the two.
  for (auto [shown, has] : {std::pair("userName", "name"), {"icon", "icon"}, {"speed", "speed"}, {"userLv", "level"}})
    EXPECT_EQ((*free)[shown], hired[has]) << has;
}

TEST_F(Promises, AGuildKeepsItsFiguresAndItsTechnologiesYield) {
  begin({{"as", "starter"}, {"quiet", 1}});
  // Noted before he joins, because both the bonus in the guild and its loss after quitting are
  // measured against these.
  const auto copper = me().user["moneyProcNum"].num(), speed = me().builders[1]["speed"].num();
  const Value guild = ask("FindGuildByName", {{"guildName", "虎豹骑"}})["guild"];
  ask("AgreeGuildInvite", {{"guildId", guild["guildId"]}});
  const Value joined = ask("GetMyGuildData")["guild"];
  EXPECT_EQ(joined["memberNum"].num(), guild["memberNum"].num() + 1);
  for (auto figure : {"guildLv", "maxNum"}) EXPECT_EQ(joined[figure], guild[figure]) << figure;
  // The effect is a percentage of the yield he had without a guild: 1000 with an effect of 7
  // becomes 1070.
  EXPECT_EQ(me().user["moneyProcNum"].num(), copper + copper * guildEffect(me(), "MONEY_YIELD") / 100);
  // An effect of 0 would satisfy the check before, so a real rise is asked for as well.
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
  // Applicants turn up with time, so the test waits for the first before it admits those who are
  // there.
  EXPECT_TRUE(until([&] { return ask("GetUserApply", {{"pageNo", 1}})["userList"].size() > 0; }));
  ask("PermitUserApplyAll");
  EXPECT_GT(ask("GetMyGuildData")["guild"]["memberNum"].num(), 10);
}

TEST_F(Promises, AGuildIsToldEverywhereAsItIsNow) {
  begin({{"as", "newcomer"}, {"cash", 10000}});
  // Taken before the guild exists, as the earliest time that an application may bear. The last
  // loop checks them against it.
  const Value founding = now;
  ask("CreateGuild", {{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 3}, {"introduction", "匡扶汉室"}});
  me().gain(ent::gaimingka);
  // Renamed after the founding, so that a leader's name which was merely noted at that time would
  // show up as outdated here.
  ask("ChangeUserName", {{"userName", "关平"}});
  // The ranking goes down by level, and the new guild is looked for in its last row.
  const Value guild = ask("GetMyGuildData")["guild"], rank = ask("GetGuildRank", {{"pageNo", 1}}), row = rank["infoList"].at(rank["infoList"].size() - 1);
  EXPECT_EQ(guild["leaderName"].text(), "关平");
  EXPECT_EQ(guild["onlineTips"]["tipOperator"].text(), "关平");
  for (auto field : {"guildId", "guildName", "leaderName", "guildLv", "maxNum", "construction", "flagTypeId"}) EXPECT_EQ(row[field], guild[field]) << field;
  EXPECT_EQ(row["curNum"].num(), 1);
  EXPECT_EQ(row["flag"].text() + row["introduction"].text(), "汉匡扶汉室");
  for (size_t i = 1; i < rank["infoList"].size(); i++) EXPECT_LE(rank["infoList"].at(i)["guildLv"].num(), rank["infoList"].at(i - 1)["guildLv"].num());

  const Value given = ask("GetAllocateGuildView");
  EXPECT_EQ(given["silver"].num(), 0);
  EXPECT_FALSE(given.has("armyInfo"));
  EXPECT_GT(given["food"].num(), 0) << "or it could never bid";
  ASSERT_TRUE(until([&] { return ask("GetUserApply", {{"pageNo", 1}})["userList"].size() > 0; }));
  for (auto& one : ask("GetUserApply", {{"pageNo", 1}})["userList"].items()) EXPECT_GE(one["applyTime"].num(), founding.num());
}

TEST_F(Promises, AGuildKeepsItsCitiesWarsAndArmiesUnderANewName) {
  begin({{"as", "starter"}, {"guildPost", 1}, {"quiet", 1}});
  // Counts how often a name occurs in the text of each of four replies. Searching the whole text
  // finds a stale name in whatever field it sits, which a check of single fields could miss.
  const auto told = [&](const std::string& name) {
    std::vector<int64_t> times;
    for (const Value& reply : {ask("GetGlobalCity"), ask("GetArmyView"), ask("GetCountryOffice", {{"countryId", 2}}), ask("GetCountryWarList")}) {
      const std::string all = toJson(reply);
      times.push_back(0);
      for (size_t at = 0; (at = all.find(name, at)) != all.npos; at++) times.back()++;
    }
    return times;
  };
  const auto before = told("桃园结义");
  // Each reply must mention the old name at least once, otherwise the comparison after the
  // renaming could hold for nothing but zeros.
  EXPECT_GT(*std::min_element(before.begin(), before.end()), 0);
  EXPECT_TRUE(ask("ChangeGuildName", {{"guildName", "汉室中兴"}}).isTable());
  EXPECT_EQ(told("汉室中兴"), before);
  // A vector of this size is filled with zeros, so the old name may not occur in any of the
  // replies.
  EXPECT_EQ(told("桃园结义"), std::vector<int64_t>(before.size()));
}

TEST_F(Promises, AGuildsPayStoreAndCitiesStayBehind) {
  constexpr int64_t kHour = 3600000;
  begin({{"as", "newcomer"}, {"cash", 10000}});
  auto& realm = me().of<Realm>();
  // A reference into the realm: the test writes the guild's name here and later sees in the same
  // record who got the city.
  Value& city = *realm.cities.find("countryId", me().user["countryId"]);
  const auto found = [&] { return ask("CreateGuild", {{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 1}}).isTable(); };
  // Gives the guild a city, pays shares to two posts and empties the food store before dismissing
  // it, so that there is something a later guild could wrongly inherit. The hour and the step
  // after it give the city time to pass to another guild.
  const auto dissolve = [&] {
    city.set("guildName", "汉室");
    ask("AllocateGuildResource", {{"guildPosts", Value::list({{{"postId", Guild::kLeader}, {"rate", 2000}}, {{"postId", Guild::kRecruit}, {"rate", 2000}}})}});
    me().of<GuildStore>().food = 0;
    ask("DismissGuild");
    now += kHour;
    step();
    EXPECT_FALSE(city["guildName"].text().empty() || city["guildName"].text() == "汉室") << "another one has it";
  };
  // Less honor than the 2000 set as the rate before, and food although the old store was left at
  // 0, show that neither was carried over.
  const auto beginsAnew = [&] {
    EXPECT_LT(ask("GetMyGuildData")["guildHonor"].num(), 2000);
    EXPECT_GT(ask("GetAllocateGuildView")["food"].num(), 0);
  };
  ASSERT_TRUE(found());
  dissolve();
  ASSERT_TRUE(found());
  beginsAnew();
  dissolve();
  // Joining a guild that already exists must give the same fresh start as founding one.
  ask("ApplyJoinGuild", {{"guildId", 102}});
  ASSERT_TRUE(until([&] { return me().user["guildId"].num() == 102; }));
  beginsAnew();
  EXPECT_EQ(ask("GetMyGuildData")["guild"]["honour"], ask("GetAllocateGuildView")["silver"]);
}

TEST_F(Promises, TheAtlasKeepsWhatWasTakenApart) {
  begin({{"as", "newcomer"}, {"maxSceneId_1", 210}});
  const auto atlas = [&] { return ask("GetUserAtlas", {{"type", 2}})["infoList"]; };
  const Value before = atlas();
  ASSERT_GT(before.size(), 0u);
  // Walks over a list made beforehand, because the requests in the loop take stacks out of the bag
  // itself.
  for (const Value bag = me().bag.list(); auto& stack : bag.items())
    ask("EquipDestroy", {{"ids", Value::list({{{"id", stack["id"]}, {"num", stack["itemCount"]}}})}});
  EXPECT_EQ(atlas(), before);
}

TEST_F(Promises, AGuildsHelpWaitsForWhoIsInNoneYet) {
  const Value help{{"pid", 2}, {"index", 1}}, guild{{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 1}};
  begin({{"as", "newcomer"}, {"cash", 10000}, {"maxSceneId_1", 210}});
  EXPECT_TRUE(ask("GainStarAward", help).isNothing());

  GameServer later;  // goes on with the game of an older one, which had marked the chest all the same
  // The chest's mark is written into the kept records by hand, which gives the second server a
  // game where it is set though he is in no guild.
  auto kept = server.records();
  for (auto& [name, part] : kept)
    if (name.ends_with(" Campaign")) part.set("chapters", {{"pid", Value::list({{{"pid", 2}, {"totalStar", 30}, {"starAward1", 1}}})}});
  later.restore(kept);
  Player& he = later.players().front();
  // ask speaks to the first server, so for this one the login and the requests are direct calls,
  // in the order in which a client would send them.
  callAtLogin(he);
  handlers().at("CreateGuild")(he, guild);
  EXPECT_TRUE(handlers().at("GainStarAward")(he, help).body["starAward1"].truthy());

  ask("CreateGuild", guild);
  EXPECT_TRUE(ask("GainStarAward", help).isTable());
  EXPECT_TRUE(ask("GainStarAward", help).isNothing()) << "once";
}

TEST_F(Promises, HandingOverAGuildAndComingToAnotherTakeAsLongAsTheirWindowsSay) {
  constexpr int64_t kHour = 3600000;
  begin({{"as", "newcomer"}, {"cash", 10000}, {"usrLv", 40}, {"towerStageId", 60}});
  const Value other = ask("FindGuildByName", {{"guildName", "虎豹骑"}})["guild"]["guildId"];
  EXPECT_TRUE(ask("QuitGuild").isTable()) << "he is in none";
  ask("CreateGuild", {{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 1}});
  ASSERT_TRUE(until([&] { return ask("GetUserApply", {{"pageNo", 1}})["userList"].size() > 0; }));
  ask("PermitUserApplyAll");
  const Value heir = ask("GetGuildMember", {{"pageNo", 1}})["guildMemberList"].at(1);
  // Moves the clock, lets the server act on it and tells who leads the guild afterwards.
  const auto wait = [&](int64_t hours) {
    now += hours * kHour;
    step();
    return ask("GetMyGuildData")["guild"]["leaderName"];
  };
  ask("ChangeLeader", {{"targetUserId", heir["userId"]}});
  // Eleven hours are too few for the handover. After the stop two more pass, 13 in all, so a
  // handover that was still running would show. The second attempt then gets its full twelve.
  EXPECT_EQ(wait(11), me().user["userName"]);
  EXPECT_TRUE(ask("StopChangeLeader").isTable());
  EXPECT_EQ(wait(2), me().user["userName"]);
  ask("ChangeLeader", {{"targetUserId", heir["userId"]}});
  EXPECT_EQ(wait(12), heir["userName"]);
  // Once the heir leads, there is no handover left to stop.
  EXPECT_FALSE(ask("StopChangeLeader").isTable());

  const Value left = ask("GetMyGuildData")["guild"];
  ask("QuitGuild");
  const Value told = ask("FindGuildByName", {{"guildName", "汉室"}})["guild"];
  EXPECT_EQ(told["guildLv"], left["guildLv"]);
  EXPECT_EQ(told["memberNum"].num(), left["memberNum"].num() - 1);
  // The clock moves at the end of a round, so the first round comes right after leaving, where
  // both ways into a guild are refused, and the second a day later, where both are open.
  for (const bool waited : {false, true}) {
    EXPECT_EQ(ask("ApplyJoinGuild", {{"guildId", other}}).isTable(), waited);
    EXPECT_EQ(ask("AgreeGuildInvite", {{"guildId", other}}).isTable(), waited);
    now += 24 * kHour;
  }
}

TEST_F(Promises, AGuildGrowsByWhomItInvitesAndAdmitsUntilItIsFull) {
  begin({{"as", "newcomer"}, {"cash", 10000}});
  ask("CreateGuild", {{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 1}});
  const auto size = [&] { return ask("GetMyGuildData")["guild"]["memberNum"].num(); };
  const auto list = [&](const char* request) { return ask(request, {{"pageNo", 1}})["userList"]; };
  ASSERT_TRUE(until([&] { return list("GetUserApply").size() > 0; }));
  // The level of the tenth applicant becomes the bar. With the strongest listed first, ten of them
  // pass it and make 11 members with the founder, as expected below.
  const int64_t weakest = list("GetUserApply").at(9)["userLv"].num();
  const auto admits = [&] { return ask("GetGuildSetting")["setting"]["isOpen"].truthy(); };
  EXPECT_EQ(size(), 1) << "nobody has chosen that they come by themselves";
  EXPECT_FALSE(admits());
  ask("ChangeGuildAutoPermit", {{"permitInfo", {{"isOpen", 1}, {"userLv", weakest}, {"towerLv", 1}}}});
  EXPECT_TRUE(admits());
  const int64_t grown = size();
  EXPECT_GE(grown, 11);
  for (auto& one : list("GetUserApply").items()) EXPECT_LT(one["userLv"].num(), weakest);

  auto& guild = me().of<Guild>();
  // Leaves room for three. The invited 2100 takes a place, and four applicants then wait for what
  // remains, so admitting them all at once has to stop at the limit.
  guild.about.set("maxNum", grown + 3);
  const auto& people = server.of<Crowd>().people;
  for (const int64_t id : {2001, 2100}) ask("InviteUserJoinGuild", {{"userName", people.get(id)["userName"]}});
  EXPECT_TRUE(until([&] { return people.get(2100)["guildId"] == me().user["guildId"]; }));
  EXPECT_EQ(list("GetInviteUser").size(), 1u) << "who leads another guild stays there";
  // Switched off so that the applicants added next wait for PermitUserApplyAll and don't come in
  // by themselves.
  ask("ChangeGuildAutoPermit", {{"permitInfo", {{"isOpen", 0}}}});
  for (int64_t id = 2101; id <= 2104; id++) guild.applicants.add({{"inviteId", id}});
  ask("PermitUserApplyAll");
  EXPECT_EQ(size(), grown + 3);
  EXPECT_FALSE(ask("PermitUserApply", {{"id", 2104}}).isTable());
}

TEST_F(Promises, AFiefPaysWhatItHasEarnedWhenItIsLeft) {
  begin({{"as", "starter"}, {"quiet", 1}});
  const int64_t silver = me().user["junGong"].num();
  // Taking another fief means leaving the present one, which pays at that moment. Therefore
  // nothing is left to collect two lines below.
  EXPECT_TRUE(ask("PkFief", {{"cityId", 3}, {"fiefId", 8}, {"pos", 1}})["enter"].truthy());
  EXPECT_GT(me().user["junGong"].num(), silver);
  EXPECT_FALSE(ask("GainFiefResource").isTable());
  me().of<WarDay>().begin(WarDay::Battle);
  EXPECT_FALSE(ask("PkFief", {{"cityId", 3}, {"fiefId", 16}, {"pos", 1}}).isTable()) << "fiefs are closed";
}

TEST_F(Promises, ANewcomersBuildingsRaiseTheCityAndTheKingsLevelBringsTheSecondBuilder) {
  begin({{"as", "newcomer"}});
  EXPECT_GT(me().bag.size(), 0u) << "the gift of his country";
  // Enough bronze for the upgrades, so that a refusal below comes from a rule and not from
  // poverty.
  me().user.set("bronzeNum", 1000000);
  const auto mansion = [&]() -> Value& { return *me().buildings.find("buiEntId", ent::guanfu); };
  const Value id = mansion()["casBuiId"];
  // One whole upgrade: it starts with the first builder, jumps to the finishing time and waits
  // until the server has cleared it. A refused start gives false at once.
  const auto rise = [&] {
    if (!ask("LvBuilding", {{"casBuiId", id}, {"casBuilderId", 1}}).isTable()) return false;
    now = mansion()["finishTime"].num();
    return until([&] { return !mansion().has("finishTime"); });
  };
  while (mansion()["level"].num() < 5) ASSERT_TRUE(rise());
  EXPECT_FALSE(rise()) << "the city comes first";
  // The upgrades so far add up to 450, and the refused one must not have added to it.
  EXPECT_EQ(me().user["rangeValue"].num(), 75 + 100 + 125 + 150);
  EXPECT_TRUE(ask("UpgradeCastle").isTable());
  EXPECT_TRUE(rise());

  EXPECT_FALSE(ask("LvBuilding", {{"casBuiId", id}, {"casBuilderId", 2}}).isTable());
  // The level is written into the record directly. After the next GetUser the second builder must
  // be there for the same request that was just refused.
  me().user.set("usrLv", 15);
  ask("GetUser");
  EXPECT_TRUE(ask("LvBuilding", {{"casBuiId", id}, {"casBuilderId", 2}}).isTable());
}

TEST_F(Promises, ASweepOfTheTowerPaysWhatEachTenthFloorNames) {
  begin({{"as", "newcomer"}, {"towerStageId", 149}});
  std::map<int64_t, int64_t> named, before;
  // Collects what the floors below 149 name, and the other floors give an empty list, so the loop
  // skips them. As packs are expected on tenth floors alone, the last one that counts is 140.
  for (Row floor : tables.requireConfig("config/Data/main/Tower"))
    for (auto& thing : floor.num("Id") < 149 ? tables.takeDrokPack(floor.num("dropPackEntId")) : std::vector<Row>()) {
      EXPECT_EQ(floor.num("Id") % 10, 0);
      // Takes minValue for the amount, which fits as long as these packs pay a fixed number.
      named[thing.num("dropentId")] += thing.num("minValue");
      before[thing.num("dropentId")] = me().count(thing["dropentId"]);
    }
  EXPECT_GT(named.size(), 5u);
  ask("Enter");
  const Value swept = ask("FastCombat")["rwd"]["items"];
  // Compared before the loop, because looking up an unknown kind in named would add it with 0.
  // Equal sizes and equal amounts together mean that nothing is missing and nothing is extra.
  EXPECT_EQ(swept.size(), named.size());
  for (auto& thing : swept.items()) EXPECT_EQ(thing["num"].num(), named[thing["entId"].num()]) << thing["entId"].num();
  for (auto [id, num] : named) EXPECT_EQ(me().count(id), before[id] + num) << id;
}

TEST_F(Promises, AHeroWhoIsThereComesAsFragments) {
  begin({{"as", "newcomer"}});
  constexpr int64_t kHero = 80004001;
  const Row kind = tables.takeConfig("config/Data/hero/SysHero", kHero);
  // He is gained three times in two calls. The first makes him a hero and the other two become
  // fragments, so a soulNum of 10 would give 20.
  me().gain(kHero, 2);
  me().gain(kHero);
  EXPECT_EQ(me().heroes.size(), 2u);
  EXPECT_EQ(me().count(kind["soulEntId"]), 2 * kind.num("soulNum"));
}

TEST_F(Promises, OneOfTwentyHiresForIngotsIsOrangeOrRedAndTheTenthIsPurple) {
  begin({{"as", "newcomer"}, {"cash", 10000000}});
  int rare = 0, purple = 0;
  // A hundred requests of ten make 1000 hires. One of twenty gives 50 rare ones, and the last of
  // each ten gives 100 purple ones. Both are exact, so chance may not add to them or take from
  // them.
  for (int i = 0; i < 100; ++i)
    for (const Value chips = ask("HireHero", {{"type", 3}, {"ten", 1}})["chips"]; auto& chip : chips.items()) {
      // A chip of another type than 1 is not looked up as a hero and counts with quality 0,
      // neither rare nor purple.
      const auto quality = chip["type"].num() == 1 ? tables.takeConfig("config/Data/hero/SysHero", chip["entId"]).num("evaluate") : 0;
      rare += quality > 4;
      // The last chip is recognized by its address, which works because the loop keeps the list
      // alive and unchanged.
      purple += quality == 4 && &chip == &chips.items().back();
    }
  EXPECT_EQ(rare, 50);
  EXPECT_EQ(purple, 100);
}

TEST_F(Promises, NobodyOrangeOrRedComesForAFreeHire) {
  begin({{"as", "newcomer"}, {"cash", 1000}});
  // Writing the game out, changing the counter and reading it back stands for twenty paid hires,
  // so the next paid one is due to be orange or red.
  Value game = me().written();
  game.set("Tavern", Value{{"paid", 20}});  // for the twentieth a purple one came
  me().read(game);
  const auto quality = [&](int type) {
    return tables.takeConfig("config/Data/hero/SysHero", ask("HireHero", {{"type", type}})["chips"].at(0)["entId"]).num("evaluate");
  };
  EXPECT_LT(quality(1), 5);
  EXPECT_LT(quality(3), 5);
  // The free hire before must not use up the one that is due, so it comes now, with the first hire
  // of this type that costs something.
  EXPECT_GT(quality(3), 4);
}

TEST_F(Promises, ANewNobleHasHisBuilderAndHisPurchasesAtOnce) {
  begin({{"as", "newcomer"}});
  const auto builder = [&]() -> const Value& { return *me().builders.find("builderType", 3); };
  ask("FreeUseBuilder");
  ask("BuyResource", {{"type", 2}, {"percent", 100}});
  EXPECT_EQ(me().user["moneyBuyNum"].num(), 2);
  EXPECT_TRUE(builder().has("expire"));
  ask("InitiateClientRecharge", {{"productId", "qel.goods9"}});
  EXPECT_TRUE(until([&] { return me().user["vipLv"].num() == 5; }));
  // The new rank raises both numbers at once. Money stands one lower than bronze, as one purchase
  // of it was already made above.
  EXPECT_EQ(me().user["moneyBuyNum"].num(), 4);
  EXPECT_EQ(me().user["bronzeBuyNum"].num(), 5);
  now += 3 * 86400000;
  step();
  EXPECT_EQ(builder()["status"].num(), 0);
}

TEST_F(Promises, TheKingsLastLevelStays) {
  begin({{"as", "newcomer"}, {"usrLv", 100}, {"honor", 125000}, {"hpPoint", 0}});
  // Far more than the last level can hold: the level must not rise, and the honor stops at the
  // mark for the next one.
  me().gain("honor", 1000000);
  EXPECT_EQ(me().user["usrLv"].num(), 100);
  EXPECT_EQ(me().user["honor"], me().user["nextLvHonor"]);
  // The king's points still have to recover at the last level, from 0 to 2 within an hour.
  now += 3600000;
  step();
  EXPECT_EQ(me().user["hpPoint"].num(), 2);
}

TEST_F(Promises, AKeptGameIsPutRightWhenItIsRead) {
  begin({{"as", "newcomer"}});
  constexpr int64_t kGem = 33010103;
  // Puts two impossible things into the game, a level above the last one and gems without their
  // gemExp. Writing and reading it must correct both.
  me().user.set("usrLv", 101);
  me().bag.add({{"entId", kGem}, {"itemCount", 10}});
  me().read(me().written());
  EXPECT_EQ(me().user["usrLv"].num(), 100);
  EXPECT_GT(me().user["hpPointLimit"].num(), 0);
  EXPECT_EQ((*me().bag.find("entId", kGem))["gemExp"].num(), 9);
}

TEST_F(Promises, WhatCannotBeIsRefusedBeforeItCosts) {
  begin({{"as", "newcomer"}, {"quiet", 1}});
  // Checks that the request got no answer and gives the words of the newest error, so that each
  // line below compares what the player is told.
  const auto refused = [&](const char* request, const Value& body = {}) {
    EXPECT_TRUE(ask(request, body).isNothing()) << request;
    return session.errors.back().body["errDesc"].text();
  };
  // Five empty places, so the three kinds of fight below are refused for want of a hero.
  me().troop.set("heroIds", Value::list({0, 0, 0, 0, 0}));
  ask("Enter");
  const Value enemy = ask("GetArenaView")["enemy"].at(0);
  EXPECT_EQ(refused("PkCombat"), "请先上阵武将");
  EXPECT_EQ(refused("ArenaCombat", {{"targetUserId", enemy["userId"]}}), "请先上阵武将");
  EXPECT_EQ(refused("RiskCombat", {{"pid", 1}, {"guanQiaId", 101}}), "请先上阵武将");
  // The refused fights may not have used up anything: both numbers are read after them for that
  // reason.
  EXPECT_EQ(ask("ShowTower")["tower"]["reliveTimes"].num(), 3);
  EXPECT_EQ(ask("GetArenaView")["freeNum"].num(), 0);
  // The last name contains a full-width space, so cutting off ordinary blanks is not enough to
  // find it empty.
  for (auto name : {"", "   ", "　 "}) EXPECT_EQ(refused("ChangeUserName", {{"userName", name}}), "君主姓名不能为空！");
  const Value army = tables.takeConfig("config/Data/battle/Army", me().heroes[101]["armyEntId"]).ids("nextArmyIds").at(0);
  EXPECT_EQ(refused("LevelHeroArmy", {{"heroId", 101}, {"nextArmyId", army}}), "下次升级需要武将40级");
  const Value work{{"casBuiId", me().buildings.begin()->first}, {"casBuilderId", me().builders.begin()->first}};
  // The first request starts the work, and the same one again must then be refused because the
  // building is busy.
  ask("LvBuilding", work);
  EXPECT_EQ(refused("LvBuilding", work), "该建筑正在升级！");
  EXPECT_EQ(refused("ChangeUserName", {{"userName", me().world.of<Crowd>().people.get(2001)["userName"]}}), "该名字已被使用！");
  for (auto name : {"桃园结义", "虎豹骑", "孟获军"}) EXPECT_EQ(refused("CreateGuild", {{"guildName", name}}), "该名称已被占用") << name;
  EXPECT_EQ(refused("ChatContext", {{"channelType", "world"}, {"context", " "}}), "请输入内容!");
  // First the leader's post without a guild, then a guild without the post, so that each refusal
  // is met by itself. Both are set back to 0 for the checks that follow.
  me().user.set("guildPost", int(Guild::kLeader));
  EXPECT_EQ(refused("ChangeCountry", {{"countryId", 1}}), "会长不可转国，请先禅让或解散公会！");
  me().user.set("guildPost", 0), me().user.set("guildId", 101);
  EXPECT_EQ(refused("ChangeCountry", {{"countryId", 1}}), "请先退出公会！");
  me().user.set("guildId", 0);
  EXPECT_EQ(refused("ChangeUserIcon", {{"id", 13}}), "无法使用该易容丹头像");
  // With ten tokens in hand the second Enter can only fail for the day's limit, which a higher
  // vipLv then lifts.
  me().gain(ent::zhenwuling, 10);
  EXPECT_TRUE(ask("Enter").isTable());
  EXPECT_EQ(refused("Enter"), "今日挑战次数已用尽,请明天再来") << "only the higher nobles have several tokens a day";
  me().user.set("vipLv", 7);
  EXPECT_TRUE(ask("Enter").isTable());

  // Asks the recommended users round after round, eleven seconds apart, until he has 50 friends.
  // The limit on tries ends the loop if too few accept.
  for (int tries = 0; friendsOf(me()) < 50 && tries < 50; ++tries) {
    for (const Value some = ask("GetRecommendUsers"); auto& who : some["recommendUserList"].items()) ask("ApplyFriend", {{"targetUserId", who["userId"]}});
    now += 11000, step();
  }
  EXPECT_EQ(friendsOf(me()), 50);
  for (auto request : {"ApplyFriend", "AcceptAll"}) EXPECT_EQ(refused(request, {{"targetUserId", 2001}}), "好友已满！");
}

TEST_F(Promises, WhoCantPayForAChallengeStillHasIt) {
  begin({{"as", "newcomer"}, {"quiet", 1}});
  const Value enemy = ask("GetArenaView")["enemy"].at(0);
  // The cash is set to 0 before each fight, so a prize from the last one can't pay for the next.
  // The loop below therefore ends when the free fights are used up.
  const auto fights = [&] { return me().user.set("cash", 0), ask("ArenaCombat", {{"targetUserId", enemy["userId"]}}).isTable(); };
  while (fights()) {}
  // The refused fight must not be counted among the paid ones.
  EXPECT_EQ(ask("GetArenaView")["feeNum"].num(), 0);
}

TEST_F(Promises, TheArenasFirstFightsThoseBelowHim) {
  begin({{"as", "newcomer"}});
  // Strong enough to beat the holder of the first place, so that one fight brings him to the top.
  for (auto value : {"level", "growing"}) me().heroes[101].set(value, 1000000);
  ask("GetHeroList");
  ask("ArenaCombat", {{"targetUserId", 700001}});
  const Value view = ask("GetArenaView", {{"refresh", 1}}), below = view["enemy"].at(0);
  EXPECT_EQ(view["myRankId"].num(), 1);
  EXPECT_EQ(below["rankId"].num(), 2);
  EXPECT_TRUE(ask("ArenaCombat", {{"targetUserId", below["userId"]}}).isTable());
  // Beating the second must leave him first, and the two may not change places as they would after
  // a victory over someone above.
  EXPECT_EQ(ask("GetArenaView")["myRankId"].num(), 1);
}

TEST_F(Promises, TheSoulShopIsBlessedByDegreesAndAKeptSearchFindsMore) {
  begin({{"as", "newcomer"}});
  EXPECT_EQ(ask("GetShopItemView")["shop"]["luck"].num(), 0);
  // A single refresh must lift the luck from 0 to 90 and fill the shop with eight items.
  const Value shop = ask("FreashShopIems")["shop"];
  EXPECT_EQ(shop["luck"].num(), 90);
  EXPECT_EQ(shop["shopItemList"].size(), 8u);

  ask("ArmPieceRiskSearch", {{"parentId", 1}, {"keep", 0}});
  const auto used = ask("GetArmPieceParentView", {{"parentId", 1}})["usedFreeNum"];
  EXPECT_FALSE(ask("ArmPieceRiskSearch", {{"parentId", 1}, {"keep", 1}}).isTable()) << "all eight places are taken";
  // A search that finds no room is refused before it costs, so the number of free searches used
  // stays the same.
  EXPECT_EQ(ask("GetArmPieceParentView", {{"parentId", 1}})["usedFreeNum"], used);
}
}  // namespace
