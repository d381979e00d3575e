// What a newcomer is given, told and allowed follows from what he has done.
#include "engine/Json.h"
#include "standin/GoldNews.h"
#include "standin/Guild.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"
#include "tests/net/Wire.h"

namespace {
struct NewcomerTest : Wire {
  void SetUp() override {
    server.begin({{"as", "newcomer"}, {"quiet", 1}, {"cash", 100000}});
    createKing();
  }
  Player& me() { return server.players().back(); }
  // A failed ASSERT leaves just this function, and the test that called it goes on.
  void found() { ASSERT_TRUE(ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}}).isTable()); }
  void passDays(int days) { now += days * 86400000LL, step(); }
};

TEST_F(NewcomerTest, WhoFoundsAGuildHasNoOfficeYet) {
  ASSERT_FALSE(ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}}).isNothing());
  ASSERT_EQ(me().user["guildPost"].num(), 1);
  const Value offices = ask("GetCountryOffice", {{"countryId", 3}});
  EXPECT_GT(offices["userOfficeList"].size(), 0u);
  // An office of 0 counts as none, just like a missing field.
  EXPECT_FALSE(offices.has("myOfficeId") && offices["myOfficeId"].num());
  EXPECT_NE(offices["chengXiangGuildId"], me().user["guildId"]);
}

TEST_F(NewcomerTest, HisGuildLosesCitiesToOthersOnlyWhileHeHasASayInIt) {
  found();
  auto& realm = me().of<Realm>();
  const auto cities = realm.citiesOf(3);
  const Value holder = me().user["guildName"];
  // Gives the country's cities to his guild, looks at the council for five minutes and lets a day
  // pass. True if none of them went to another guild of his own country.
  const auto stay = [&] {
    for (const int64_t id : cities) realm.cities[id].set("guildName", holder);
    for (int looks = 0; looks < 5; ++looks) ask("GetWarOpenAct"), now += 60000;
    passDays(1);
    return std::ranges::all_of(cities, [&](int64_t id) {
      return realm.cities[id]["countryId"].num() != 3 || realm.cities[id]["guildName"] == holder;  // a war may take it
    });
  };
  EXPECT_TRUE(stay());
  // So many wins make him general when the offices are next filled, within the seven days that
  // follow.
  me().of<WarDay>().season.set("win", 1000000);
  passDays(7);
  ASSERT_TRUE(ask("StartWarOpenAct", {{"voteCityIds", Value::list({cities[0]})}}).isTable()) << "he is the general";
  // Without wins he loses the office again at the next change. Eight days are enough for that and
  // for the city that he put up to find a new holder.
  me().of<WarDay>().season.set("win", 0);
  passDays(8);
  EXPECT_NE(realm.cities[cities[0]]["guildName"], holder);
  EXPECT_TRUE(stay()) << "he has no office any more";
}

TEST_F(NewcomerTest, AGuildTakesDonationsAgainAfterItsTechnologyWasFull) {
  const Value tech{{"entId", 10910001}}, ingots{{"entId", 10910001}, {"pos", 3}};
  // Gives until it is refused, which happens once the technology is full, and tells whether at
  // least one gift was taken.
  const auto gives = [&] {
    int times = 0;
    while (ask("DonateResource", ingots).isTable()) times++;
    return times > 0;
  };
  found();
  // Others have to join first: their gifts over the next three days fill what he can't fill alone.
  until([&] { return me().of<Guild>().applicants.size() > 0; });
  ask("PermitUserApplyAll");
  EXPECT_TRUE(gives());
  EXPECT_FALSE(ask("LevelUpTech", tech).isTable()) << "one member's gifts don't suffice";
  passDays(3);
  EXPECT_TRUE(ask("LevelUpTech", tech).isTable());
  EXPECT_TRUE(gives());

  // Hands the guild to the second member on the first page, so that he can leave it and join one
  // that somebody else leads.
  ask("ChangeLeader", {{"targetUserId", ask("GetGuildMember", {{"pageNo", 1}})["guildMemberList"].at(1)["userId"]}});
  passDays(1);
  ask("QuitGuild");
  passDays(1);
  ask("ChangeCountry", {{"countryId", 1}});
  ask("ApplyJoinGuild", {{"guildId", 101}});
  ASSERT_TRUE(until([&] { return me().user["guildId"].num() == 101; }));
  // He can't raise the technology himself here. If its leader didn't do so, the gifts of one day
  // would fill it and those of the next would be refused.
  for (int day = 0; day < 7; ++day) {
    EXPECT_TRUE(gives()) << day;
    passDays(1);  // its leader raises what is full
  }
}

TEST_F(NewcomerTest, TheBestFighterBecomesGeneralOfHisCountry) {
  const auto offices = [&] { return ask("GetCountryOffice", {{"countryId", me().user["countryId"]}}); };
  offices();
  for (const int64_t kills : {0, 1000000}) {
    me().of<WarDay>().season.set("win", kills);
    passDays(7);
    // The comparison gives 0 or 1, which is just what is expected: no office without wins, and
    // office 1, the general's, with a million.
    EXPECT_EQ(offices()["myOfficeId"].num(), kills > 0);
    // A set of user ids, so somebody who was appointed to two offices would count once and the
    // size would fall short of three.
    std::set<int64_t> appointed;  // 2 and 3 are elected
    for (const Value now = offices(); auto& one : now["userOfficeList"].items())
      if (const auto id = one["officeId"].num(); id != 2 && id != 3) appointed.insert(one["userId"].num());
    EXPECT_EQ(appointed.size(), 3u);
  }
  me().of<WarDay>().begin(WarDay::Battle);
  const Value battle = ask("WarEnter", {{"cityId", me().of<WarDay>().ownCities().at(0)}});
  // Looks in the JSON text, as the skill stands somewhere deep in the battle's data. The pattern
  // has no spaces and so depends on how toJson writes.
  EXPECT_NE(toJson(battle).find(R"("officeIds":[1])"), std::string::npos) << "he has the general's skill";
  ask("ChangeCountry", {{"countryId", 1}});
  EXPECT_FALSE(offices().has("myOfficeId"));
}

TEST_F(NewcomerTest, TheSeasonsRankingsCountHisWarsAndThoseOfHisGuildUntilItsEnd) {
  constexpr int64_t kSpring = 1704038400000;  // 2024, at midnight in China
  ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}});
  const auto ofCountries = [&] {
    int64_t wars = 0;
    for (const Value ranks = ask("GetSeasonRank", {{"rankType", 1}}); auto& country : ranks["countryRanks"].items()) wars += country["win"].num();
    return wars;
  };
  const int64_t before = ofCountries();
  const auto sums = [&] {
    // The -1 stays if his guild isn't in the ranking, so the 0 expected below also proves that it
    // is listed. His own 0 would be the same if he were missing.
    std::pair<int64_t, int64_t> wars{-1, 0};
    for (const Value ranks = ask("GetSeasonRank", {{"rankType", 2}}); auto& guild : ranks["guildRanks"].items())
      if (guild["guildName"].text() == "凤翔") wars.first = guild["win"].num() + guild["fail"].num();
    for (const Value ranks = ask("GetSeasonRank", {{"rankType", 3}, {"type", 1}}); auto& one : ranks["userRanks"].items())
      if (one["userId"] == me().user["userId"]) wars.second = one["win"].num();
    return wars;
  };
  EXPECT_EQ(sums(), std::pair(int64_t(0), int64_t(0)));
  // Goes to the last minute of the season, so that the war below still counts for it and the next
  // jump ends it.
  holdClock(now = kSpring - 60000), step();
  // Takes a war through its four periods by hand while the clock stands. They have to come in this
  // order.
  for (const int64_t period : {WarDay::Bid, WarDay::SignUp, WarDay::Battle, WarDay::Settling}) me().of<WarDay>().begin(period);
  me().of<WarDay>().season.set("win", 1000);
  EXPECT_GT(sums().first, 0);
  EXPECT_EQ(sums().second, 1000);
  EXPECT_GT(ofCountries(), before);
  // The season is over at this very millisecond, not some time after it.
  holdClock(now = kSpring), step();
  EXPECT_EQ(sums(), std::pair(int64_t(0), int64_t(0)));
}

TEST_F(NewcomerTest, TheRankingOfThePassHasWhoFoughtThere) {
  ask("TestWarPeriod", {{"pass", WarDay::Fighting}});
  ask("DoUserApply", {{"cityId", WarDay::kPass}, {"group", 1}, {"troopType", 1}});
  const Value fighter{{"userId", me().user["userId"]}, {"countryId", 3}, {"group", 1}, {"troopType", 1}, {"win", 50}};
  // Ends the fight at the pass by hand with him as its one listed fighter, so his 50 wins must be
  // what brings him into the ranking.
  me().of<WarDay>().close(WarDay::kPass, {1, {fighter}, 180});
  const Value ranks = ask("GetWarRealTimeRank")["ranks"];
  size_t place = 0;
  while (place < ranks.size() && !(ranks.at(place)["userName"] == me().user["userName"])) place++;
  // `place` equals the size if he wasn't found, and at() below would then reach beyond the list.
  ASSERT_LT(place, ranks.size());
  // Counts on somebody standing before him, so `place` is at least 1. The neighbour's score shows
  // that the list is sorted downwards.
  EXPECT_GE(ranks.at(place - 1)["activeSorce"].num(), ranks.at(place)["activeSorce"].num());
  EXPECT_GT(ranks.at(place)["activeSorce"].num(), 0);
  now += 3600000, step();
  EXPECT_GT(ask("GetWarRealTimeRank")["ranks"].at(0)["activeSorce"].num(), ranks.at(0)["activeSorce"].num()) << "others fight on";
}

TEST_F(NewcomerTest, TheIntroductionsAwardComesOnceAlsoToWhoMissedItsEnd) {
  const auto first = me().count(ent::jingyanshu1);
  ask("SetGuideStep", {{"guideStepId", 1}});
  EXPECT_EQ(me().count(ent::jingyanshu1), first);
  ask("SetGuideStep", {{"guideStepId", 2}});
  const auto books = me().count(ent::jingyanshu1);
  EXPECT_GT(books, first);
  // The request is answered and not refused, but it mustn't add books, since step 2 has already
  // brought them.
  EXPECT_FALSE(ask("GainGuideItem", {{"type", 1}}).isNothing());  // the introduction was shown again
  EXPECT_EQ(me().count(ent::jingyanshu1), books);
}

TEST_F(NewcomerTest, KingAndFriendsHaveNewsForHim) {
  constexpr int64_t kDay = 86400000, kCard = 30010029;
  for (const Value some = ask("GetRecommendUsers"); auto& who : some["recommendUserList"].items()) ask("ApplyFriend", {{"targetUserId", who["userId"]}});
  // Steps once a day, unlike passDays, which leaves a whole stretch of days to a single step.
  const auto pass = [&](int days) {
    while (days-- > 0) holdClock(now += kDay), step();
  };
  pass(7);
  EXPECT_GT(ask("GetFriendEventList", {{"pageNo", 1}})["eventList"].size(), 0u);
  const auto cards = me().count(kCard);
  ask("GainCountryEventAwardBatch");
  EXPECT_EQ(me().count(kCard), cards + 2);
  pass(80);
  ask("GainCountryEventAwardBatch");
  // The two cards from before are still in the count, so eighty days have brought twenty more.
  EXPECT_EQ(me().count(kCard), cards + 2 + 20) << "not all that came while he was away";
}

/// What has an id that the client knows counts as more of the same.
TEST_F(NewcomerTest, WhatAChestHoldsDoesntComeInItsPlace) {
  constexpr int64_t kGemBox = 30020003;
  me().gain(kGemBox);
  // The bag gives its stacks ids of their own, and UseItem wants that id and not the entId of the
  // kind.
  const Value box = (*me().bag.find("entId", kGemBox))["id"];
  ASSERT_FALSE(ask("UseItem", {{"id", box}, {"num", 1}}).isNothing());
  // The box was the only one in its stack, so its id must be free afterwards and not stand for
  // what came out.
  EXPECT_TRUE(me().bag.get(box.num()).isNothing());
}

TEST_F(NewcomerTest, NewsOfTheWorldBeginWithTheServer) {
  EXPECT_EQ(ask("GetWorldEventFirstList", {{"pageNo", 1}})["eventList"].size(), 1u);
  now += 3 * 86400000LL;
  step();
  // One entry for the first day and one for each of the three that passed, though they passed in a
  // single step.
  EXPECT_EQ(ask("GetWorldEventFirstList", {{"pageNo", 1}})["eventList"].size(), 4u);
}

TEST_F(NewcomerTest, TheWorldsPaperTellsWhoHasWonWhatCity) {
  // Collects the titles of one day: the headline from the list of days, then the first four pages
  // of its events. The newest day comes first, so 0 is today and 1 yesterday.
  const auto titles = [&](int daysAgo) {
    const Value day = ask("GetWorldEventFirstList", {{"pageNo", 1}})["eventList"].at(size_t(daysAgo));
    std::vector<std::string> all{day["title"].text()};
    for (int page = 1; page < 5; ++page)
      for (auto& event : ask("GetWorldEventList", {{"pageNo", page}, {"dayTag", day["dayTag"]}})["eventList"].items()) all.push_back(event["title"].text());
    return all;
  };
  const auto first = titles(0);
  // A copy, so that the cities can be compared with how they stood before the wars.
  const auto before = me().of<Realm>().cities;
  // Five wars in a row make it likely enough that some city changes hands; the check on `taken`
  // makes sure that one did.
  for (int wars = 0; wars < 5; ++wars)
    for (const int64_t period : {WarDay::Bid, WarDay::SignUp, WarDay::Battle, WarDay::Settling}) me().of<WarDay>().begin(period);
  const auto then = titles(0);
  int taken = 0;
  for (auto& [id, city] : me().of<Realm>().cities) {
    if (city["countryId"] == before.get(id)["countryId"]) continue;
    const auto words = countryName(city["countryId"].num()) + "攻占" + tables.takeConfig("config/Data/battle/WarCity", id).text("cityName");
    EXPECT_EQ(std::ranges::count(first, words), 0) << words;
    // At least one and not exactly one, as a city can be lost and won again within the five wars.
    EXPECT_GE(std::ranges::count(then, words), 1) << words;
    taken++;
  }
  EXPECT_GT(taken, 0);
  for (auto title : {"招兵", "招贤"}) ask("SendWorldNote", {{"title", title}, {"content", "唯才是举"}});  // the second in place of the first
  // The note isn't in today's paper; it comes with that of the next day.
  EXPECT_EQ(std::ranges::count(titles(0), "招贤"), 0);
  now += 86400000;
  step();
  // The headline can also be among the events of its day. If the note is the headline, titles()
  // has it twice and 2 is expected, otherwise 1.
  EXPECT_EQ(std::ranges::count(titles(0), "招贤"), 1 + (titles(0)[0] == "招贤"));
  EXPECT_EQ(std::ranges::count(titles(0), "招兵"), 0);
  // The paper that was today's is now at 1. It may have grown since `then` was taken, but nothing
  // may be missing from it.
  EXPECT_THAT(titles(1), testing::IsSupersetOf(then));
}

TEST_F(NewcomerTest, AWarIsBetweenTwoCountriesWithRoomForAllWhoSignUp) {
  auto& day = me().of<WarDay>();
  for (int wars = 0; wars < 3; ++wars) {
    day.begin(WarDay::Bid);
    std::vector<int64_t> cities;
    for (auto& [id, city] : me().of<Realm>().cities)
      if (const Value bid = day.city(id)["guildApply"]; bid["atkCountryId"].num()) {
        EXPECT_NE(bid["atkCountryId"], bid["defCountryId"]) << id;
        cities.push_back(id);
      }
    // Without a bid the loops below would check nothing and the test would pass all the same.
    ASSERT_FALSE(cities.empty());
    day.begin(WarDay::SignUp);
    for (const int64_t id : cities) {
      const Row row = tables.takeConfig("config/Data/battle/WarCity", id);
      // Those who signed up on a side must fit into the city's own limit, which the table gives
      // apart for defenders and attackers.
      const Value sides = day.sides(id);
      EXPECT_LE(sides["def"]["curNum"].num(), row.num("maxUserNum")) << id;
      EXPECT_LE(sides["atk"]["curNum"].num(), row.num("atkmaxUserNum")) << id;
    }
    // Brings the war to its end, so that the next round starts with bids again.
    for (const int64_t period : {WarDay::Battle, WarDay::Settling}) day.begin(period);
  }
}

TEST_F(NewcomerTest, ThePlayersVotesCountWhenAnOfficeIsFilled) {
  ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}});
  const auto holder = [&] {
    for (auto& one : ask("GetCountryOffice", {{"countryId", 3}})["userOfficeList"].items())
      if (one["officeId"].num() == 3) return one["guildName"].text();
    return std::string();
  };
  const auto standings = [&] {
    std::vector<std::pair<int64_t, Value>> all;
    for (auto& guild : ask("GetVoteView", {{"officeId", 3}})["votes"].items()) all.push_back({-guild["vote"].num(), guild});
    // The votes were stored negated, so the guild with the most comes first. Equal ones keep the
    // order in which the server gave them.
    std::ranges::stable_sort(all, {}, [](auto& one) { return one.first; });
    return all;
  };
  const auto vote = [&](const Value& guildId, int64_t num) {
    return !ask("DoVote", {{"officeId", 3}, {"vote", Value::list({Value{{"guildId", guildId}, {"vote", num}}})}}).isNothing();
  };
  // The first round goes without his votes and the leading guild wins. In the second he votes for
  // the runner-up, and `before[votes]` picks the expected winner: index 0, then 1.
  for (const bool votes : {false, true}) {
    ASSERT_EQ(holder(), "");
    const auto before = standings();
    if (votes) {
      // Since votes are negated, this difference is the lead of the first: with 97 against 90 it
      // is -90 + 97 = 7. It must be below ten, or his votes couldn't turn the result.
      ASSERT_LT(before[1].first - before[0].first, 10);
      // Eleven are more than he may give. The refusal mustn't use up any, as the ten right after
      // it are accepted.
      EXPECT_FALSE(vote(before[1].second["guildIdl"], 11));
      EXPECT_TRUE(vote(before[1].second["guildIdl"], 10));
    }
    // One millisecond after the end, so the office is filled and further votes are refused.
    holdClock(now = ask("GetCountryOffice", {{"countryId", 3}})["voteEndTime"].num() + 1);
    step();
    EXPECT_EQ(holder(), before[votes].second["guildName"].text());
    EXPECT_FALSE(vote(before[0].second["guildIdl"], 1));
    holdClock(now += 5 * 86400000LL);  // it is Monday, and the next election has begun
    step();
  }
}

TEST_F(NewcomerTest, OthersAnswerThoughTheServerEndsBefore) {
  const Value who = ask("GetRecommendUsers")["recommendUserList"].at(0);
  ask("SendMail", {{"userNames", Value::list({who["userName"]})}, {"title", "结盟"}, {"content", "共击许昌"}});
  ask("ApplyFriend", {{"targetUserId", who["userId"]}});
  GameServer later;
  // The records are taken before anybody has answered, so the reply and the new friend can come
  // from the second server alone.
  later.restore(server.records());
  holdClock(now += 60000);
  later.step();
  Player& he = later.players().back();
  // `ask` is connected to the first server; the player of the second is asked through the
  // handlers.
  const auto answer = [&](const char* request, const Value& body = {}) { return handlers().at(request)(he, body).body; };
  EXPECT_EQ(answer("GetMessages", {{"type", 0}})["mails"].at(0)["title"].text(), "回复:结盟");
  EXPECT_EQ(answer("GetFriendList")["friendList"].size(), 2u);  // he himself is the first
}

TEST_F(NewcomerTest, TheMinesContestGoesOnInTheNextRun) {
  me().of<GoldNews>().enter(3);
  holdClock(now += 30000);
  server.step();
  // The first server isn't stepped again, so this reference keeps showing the state at which the
  // second one started.
  const auto& before = me().of<GoldNews>();
  ASSERT_EQ(before.contest, 0);
  GameServer later;
  later.restore(server.records());
  const auto& after = later.players().back().of<GoldNews>();
  holdClock(now += 30000);
  later.step();
  EXPECT_GT(after.gold[0], before.gold[0]);
  // After three more minutes the contest is over. What was won then stays as it is, which the last
  // step checks.
  holdClock(now += 180000);
  later.step();
  EXPECT_EQ(after.contest, 1);
  const auto last = after.gold[0];
  holdClock(now += 30000);
  later.step();
  EXPECT_EQ(after.gold[0], last);
}

TEST_F(NewcomerTest, WhoStandsInARankingAtItsEndIsPaid) {
  constexpr int64_t kDay = 86400000;
  const auto ranks = [&] { return ask("GetConsumeRankAct", {{"pageNo", 0}})["info"]; };
  ASSERT_EQ(ranks()["rankList"].size(), 10u);
  me().pay(ent::yuanbao, 28000);
  ranks();  // what he has spent counts after the request
  EXPECT_EQ(ranks()["rankList"].at(0)["userName"], me().user["userName"]) << "the others go on spending";
  // Picks out the letters about rankings by a word in their text, as other letters may lie in the
  // same box.
  const auto letters = [&] {
    Value ofRanks = Value::list();
    for (const Value box = ask("GetMessages", {{"type", 1}}); auto& mail : box["mails"].items())
      if (mail["content"].text().find("荣获") != std::string::npos) ofRanks.push(mail);
    return ofRanks;
  };
  // One second before the end nothing is paid yet; two seconds later, one after it, the letter is
  // there.
  holdClock(now = ranks()["endDttm"].num() - 1000);
  step();
  // The others have overtaken him by now, so he is second, and the letter has to name that place
  // and not the first that he once had.
  EXPECT_EQ(ranks()["rankList"].at(1)["userName"], me().user["userName"]);
  EXPECT_EQ(letters().size(), 0u);
  holdClock(now += 2000);
  step();
  ASSERT_EQ(letters().size(), 1u);
  EXPECT_NE(letters().at(0)["content"].text().find("第2名"), std::string::npos);
  const auto before = me().user["cash"].num();
  ask("GetMailItem", {{"msgId", letters().at(0)["msgId"]}});
  EXPECT_GT(me().user["cash"].num(), before);
  me().user.set("towerStageId", 150);  // the best climber of his country
  for (int day = 0; day < 7; ++day) holdClock(now += kDay), step();
  // The climbers' ranking ends within these seven days and adds its own letter to the one for
  // spending.
  EXPECT_EQ(letters().size(), 2u);
}

TEST_F(NewcomerTest, RedPointsOfTheCityGoOut) {
  const auto calls = [&](int64_t place) {
    const Value flags = ask("GetRedDotList")["flags"];
    return std::ranges::count(flags.items(), Value(place)) > 0;
  };
  constexpr int kTavern = 2, kCards = 3;
  EXPECT_TRUE(calls(kTavern));
  // Hiring once of both types takes away what the tavern was calling for.
  for (const int type : {1, 3}) ask("HireHero", {{"type", type}});
  EXPECT_FALSE(calls(kTavern) || calls(kCards));
  // The order alone isn't enough: asking for it afterwards completes the purchase, and the card's
  // first award waits.
  const auto order = ask("InitiateWeiXinReg", {{"id", "qel.goods1"}})["orderId"];
  ask("SelectWeiXinReg", {{"orderId", order}});
  EXPECT_TRUE(calls(kCards));
  ask("GainMoonCardAward", {{"rechargeId", 1}});
  EXPECT_FALSE(calls(kCards));
  passDays(29);
  EXPECT_TRUE(calls(kCards));
  // The card pays on the day of purchase and the 29 after it. A day less a minute leads past the
  // next midnight but stays short of thirty full days, so it shows that days are counted by the
  // calendar.
  holdClock(now += 86400000 - 60000);
  EXPECT_FALSE(calls(kCards)) << "it has paid thirty times";
}

TEST_F(NewcomerTest, TheSaleIsOpenAndCheaperThanTheShop) {
  EXPECT_EQ(ask("GetActivityStatus")["discountShopStatus"].num(), 1);
  const Value offered = ask("GetDiscountShopView")["itemList"];
  EXPECT_EQ(offered.size(), 8u);
  for (auto& goods : offered.items()) {
    const auto offers = tables.takeConfigByProperty("config/Data/goods/ShopItemAND", "itemId", goods["itemId"]);
    if (offers.empty()) continue;  // disguise pills stand in no shop
    // The sale's price is for the whole bundle, so the shop's price for one is multiplied by the
    // number in it.
    EXPECT_LT(goods["cash"].num(), offers.front().ids("prices").front() * goods["itemNum"].num());
  }
}

TEST_F(NewcomerTest, ABuildingThatHeGivesUpNoLongerRisesByItself) {
  Value all = Value::list();
  for (auto& [id, building] : me().buildings) all.push(id);
  me().user.set("bronzeNum", 50000);
  ask("OpenAutoBuild", {{"casBuiList", all}});
  const Value* risen = me().buildings.first("finishTime");
  ASSERT_TRUE(risen);
  // The id is copied before the request, as the row behind the pointer changes with it.
  const Value id = (*risen)["casBuiId"];
  ask("CancelBuilding", {{"casBuiId", id}});
  // Waits for what must not happen. The result of until() is left aside, and the check after it
  // decides.
  until([&] { return me().buildings[id].has("finishTime"); });
  EXPECT_FALSE(me().buildings[id].has("finishTime"));
}

TEST_F(Wire, OnlyAnInstanceThatWasWonIsSwept) {
  server.begin({{"as", "starter"}, {"quiet", 1}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  struct Case {
    int64_t type, stage;
    bool swept;
  };
  // 10003 was won as type 1 and is swept. The next stage wasn't won, nor was anything of type 2,
  // where the id 10003 doesn't count either, and 0 is no stage at all.
  for (const Case& c : {Case{1, 10003, true}, {1, 10004, false}, {2, 20001, false}, {2, 10003, false}, {1, 0, false}})
    EXPECT_EQ(!ask("AutoActRiskCombat", {{"actTypeRiskId", c.type}, {"actRiskId", c.stage}}).isNothing(), c.swept) << c.type << " " << c.stage;
}
}  // namespace
