#include "standin/WarDay.h"

#include <gmock/gmock.h>

#include "engine/Json.h"
#include "net/Wire.h"
#include "standin/Crowd.h"
#include "standin/Government.h"
#include "standin/Guild.h"
#include "standin/Realm.h"

/// The stand-in's country war: its day, and what it lets a player do.
struct WarDayTest : Wire {
  void login(Value choices) {
    choices.set("as", "starter");
    choices.set("quiet", 1);
    server.begin(choices);
    createKing();
    // The day starts after the king has been made, so the tests wait for its first period before
    // they touch it.
    ASSERT_TRUE(until([this] { return day().period != 0; }));
  }
  WarDay& day() { return server.players().back().of<WarDay>(); }
  // Goes through the server's answer and not its data, so it shows what a client would be told.
  Value city(int64_t id) { return ask("GetCityList", {{"cityIds", Value::list({id})}})["citys"].at(0); }
};

TEST_F(WarDayTest, RunsThroughItsPeriodsAndForgetsSignUps) {
  std::vector<int64_t> periods;
  // Registered before the login, since the first period is reported during it and belongs to the
  // expected list.
  qel::messageManager->registerCmd("WarShortcutEvent", [&](const CSockMessage& message) { periods.push_back(message.body["currPeriod"].num()); });
  login({{"warPeriod", 2}});
  EXPECT_EQ(ask("DoUserApply", {{"cityId", 20}, {"group", 2}})["cityId"].num(), 20);
  EXPECT_EQ(ask("GetGlobalCity")["userApplyId"].num(), 20);
  EXPECT_EQ(ask("ReadyWar", {{"cityId", 20}})["users"].size(), 65u) << "sixty members, four helpers and he";
  EXPECT_TRUE(ask("WarEnter", {{"cityId", 20}}).isNothing()) << "too early";
  for (const int64_t next : {3, 6, 4, 5, 1}) {
    // Jumping to the end of the period spares the wait. The list is in the order in which the day
    // runs, which isn't that of the numbers.
    now = day().end;
    until([&] { return day().period == next; });
  }
  // The messages arrive after the period has changed on the server, so the last one may still be
  // on its way.
  until([&] { return periods.size() >= 6; });
  EXPECT_THAT(periods, testing::ElementsAre(2, 3, 6, 4, 5, 1));
  EXPECT_FALSE(ask("GetGlobalCity").has("userApplyId"));
}

TEST_F(WarDayTest, ALeadingBidTakesTheAttack) {
  login({{"guildPost", 1}});
  const Value before = city(19);
  // A bid equal to the leading one isn't enough; it has to be higher.
  EXPECT_TRUE(ask("DoGuildApply", {{"cityId", 19}, {"food", before["guildApply"]["food"]}}).isNothing()) << "too low";
  const Value bid = ask("DoGuildApply", {{"cityId", 19}, {"food", 9000}});
  // The food is taken at once and not when the war begins: with 20000 before, 11000 would remain.
  EXPECT_EQ(bid["remainFood"].num(), before["food"].num() - 9000);
  EXPECT_EQ(city(19)["guildApply"]["atkGuildName"], server.players().back().user["guildName"]);
  day().begin(WarDay::SignUp);
  EXPECT_EQ(ask("GetCountryWarList")["cityApplys"].at(1)["userApply"]["atk"]["applyFood"].num(), 9000);
  EXPECT_TRUE(ask("DoUserApply", {{"cityId", 13}, {"group", 1}}).isNothing()) << "too far";
  // The same sign-up succeeds below once his guild has bid for this city.
  EXPECT_TRUE(ask("DoUserApply", {{"cityId", 4}, {"group", 1}}).isNothing()) << "full";
  day().begin(WarDay::Bid);
  ask("GetCountryWarList");  // with another guild as its attacker
  ASSERT_FALSE(ask("DoGuildApply", {{"cityId", 4}, {"food", 9000}}).isNothing());
  day().begin(WarDay::SignUp);
  EXPECT_FALSE(ask("DoUserApply", {{"cityId", 4}, {"group", 1}}).isNothing()) << "who has bid has a place";
  EXPECT_EQ(city(4)["userApply"]["atk"]["guildName"], server.players().back().user["guildName"]);
}

/// From the sign-up to the awards, the battle left to those who are there.
TEST_F(WarDayTest, WhoWinsACityHoldsItWhenTheAwardsBegin) {
  constexpr int64_t kLuoyang = 19;
  login({{"warPeriod", 2}});
  Player& me = server.players().back();
  EXPECT_EQ(ask("DoUserApply", {{"cityId", kLuoyang}, {"group", 1}})["cityId"].num(), kLuoyang);
  // With a million each the attackers outweigh the defence, so the outcome is settled though the
  // battle runs by itself.
  for (auto& [id, user] : day().camp(kLuoyang, 1)->users) user.set("power", 1'000'000);
  // Taken before the battle, as both are compared with what the awards have made of them.
  const int64_t ingots = me.user["cash"].num(), defence = city(kLuoyang)["defense"].num();
  now = day().end, until([&] { return day().period == WarDay::Battle; });
  now = day().end, until([&] { return day().period == WarDay::Rewards; });
  const Value result = ask("WarEnter", {{"cityId", kLuoyang}}), record = result["record"];
  // win speaks of the player's side and isAtk of the attackers. He attacked, so both have to be
  // true.
  EXPECT_TRUE(result["win"].truthy() && result["isAtk"].truthy());
  // What is left of the defence and what the attackers have broken must add up to what the city
  // had.
  EXPECT_EQ(record["remainDefense"].num() + record["atkDefense"].num(), defence);
  EXPECT_EQ(ask("GetWarRank", {{"cityId", kLuoyang}, {"type", 1}})["ranks"].at(0)["userName"], record["winKillRank"]["userName"]);
  const auto holder = [&] {
    const Value reply = ask("GetGlobalCity");
    for (auto& one : reply["globalCitys"].items())
      if (one["cityId"].num() == kLuoyang) return std::pair(one["countryId"].num(), one["defense"].num());
    // A city that the answer doesn't list gives a pair of zeros, which matches none of the
    // expected holders.
    return std::pair<int64_t, int64_t>();
  };
  EXPECT_NE(holder().first, 3) << "not yet";
  EXPECT_EQ(me.user["cash"].num(), ingots);
  // The battle's result has been known since Rewards, but the city and the ingots go over here.
  now = day().end, until([&] { return day().period == WarDay::Settling; });
  EXPECT_EQ(holder(), std::pair(int64_t(3), record["remainDefense"].num()));
  // Two sums are paid together: his own extra reward and the award for the winning side.
  EXPECT_EQ(me.user["cash"].num(), ingots + result["my"]["extraRwd"].num() + record["winAward"].num());

  GameServer later;
  // A second server built from the records alone shows that the new holder was stored.
  later.restore(server.records());
  EXPECT_EQ(later.players().back().of<Realm>().cities[kLuoyang]["countryId"].num(), 3) << "also for a later program";

  day().begin(WarDay::Bid);
  bool bordering = false;  // he has something else to attack
  // Group 1 among the open wars means that he may attack there. The city he has just won is left
  // out, as it doesn't prove that another target remains.
  for (auto& [id, group] : day().open()) bordering |= group == 1 && id != kLuoyang;
  EXPECT_TRUE(bordering);
}

/// Though its holder loses his other city the same day.
TEST_F(WarDayTest, TheCityThatHeHasWonIsHisCountrys) {
  // No wire is needed here: the player is made on the server and his day is driven directly.
  Player me(server, {{"as", "newcomer"}, {"countryId", 3}, {"userId", 7}});
  WarDay& day = me.of<WarDay>();
  day.begin(WarDay::Bid);
  constexpr int64_t kXuchang = 5, kPuyang = 7, kJianye = 3;
  for (const int64_t id : {kJianye, kXuchang, kPuyang}) ASSERT_EQ(me.of<Realm>().cities[id]["countryId"].num(), id == kJianye ? 1 : 2);
  // He attacks in kXuchang and has two wins, so that victory counts as his own.
  const Value::List he{{{"userId", 7}, {"countryId", 3}, {"group", 1}, {"troopType", 1}, {"win", 2}}};
  // The attackers win all three wars. Country 2 loses both its cities and gains kJianye from
  // country 1. If the settling looked at the losses alone, it would leave country 2 one of them as
  // its last, perhaps the one the player has won.
  day.close(kPuyang, {1, {}, 180});
  day.close(kXuchang, {1, he, 180});
  day.close(kJianye, {1, {}, 180});
  day.begin(WarDay::Settling);
  EXPECT_EQ(me.of<Realm>().cities[kXuchang]["countryId"].num(), 3);
  EXPECT_EQ(me.of<Realm>().cities[kPuyang]["countryId"].num(), 1) << "the holder has got another one";
  EXPECT_EQ(me.of<Realm>().cities[kJianye]["countryId"].num(), 2);
}

TEST_F(WarDayTest, WhyALastCityIsntTakenIsToldBeforeAndAfter) {
  constexpr int64_t kXuchang = 5, kPuyang = 7;
  Player me(server, {{"as", "newcomer"}, {"countryId", 3}, {"userId", 7}});
  // Country 2 starts with kXuchang and kPuyang. Giving away the second makes the first its last
  // city.
  me.of<Realm>().cities[kPuyang].set("countryId", 3);
  WarDay& day = me.of<WarDay>();
  day.begin(WarDay::Bid);
  // Looks for words within the lines, so the rest of their wording may change.
  const auto has = [](const Value& lines, const char* field, const char* words) {
    return std::ranges::any_of(lines.items(), [&](auto& line) { return line[field].text().find(words) != std::string::npos; });
  };
  EXPECT_TRUE(has(day.city(kXuchang)["cityEvents"], "context", "守方仅余此城"));
  // The attackers win, and still the city stays with country 2, since a country may not lose its
  // last one. The player finds the reason in the events before the war and in the report after it.
  day.close(kXuchang, {1, {}, 180});
  day.begin(WarDay::Settling);
  EXPECT_EQ(me.of<Realm>().cities[kXuchang]["countryId"].num(), 2);
  EXPECT_TRUE(has(day.info()["wars"], "desc", "未能占领"));
}

/// Whichever country, and however long ago the server began.
TEST_F(WarDayTest, EachDayHasAWarForHim) {
  for (const int64_t country : {1, 2, 3}) {
    Player me(server, {{"as", "newcomer"}, {"countryId", country}});
    WarDay& day = me.of<WarDay>();
    // Days follow one another in the same world, so each starts from the cities that the last one
    // has left.
    for (int days = 0; days < 4; days++) {
      day.begin(WarDay::Bid);
      const auto wars = day.open();
      EXPECT_GE(wars.size(), 4u) << country;
      // Each attack open to him is won, the hardest case for the others. There must still be four
      // wars on the next day and a city for every country.
      for (auto& [cityId, group] : wars)
        if (group == 1) day.close(cityId, {1, {}, 180});
      day.begin(WarDay::Settling);
      for (const int64_t each : {1, 2, 3}) EXPECT_FALSE(me.of<Realm>().citiesOf(each).empty());
    }
  }
}

/// As a player of each country finds them.
TEST_F(WarDayTest, ACountrysCitiesWarsAndPeopleAreOfItsOwnGuilds) {
  for (const int64_t country : {1, 2, 3}) {
    Player me(server, {{"as", "newcomer"}, {"countryId", country}, {"userId", 7}});
    me.of<WarDay>().begin(WarDay::Bid);
    // Maps a guild's name to its country. A name that wasn't entered reads as 0 and so fails the
    // comparison with a real country.
    std::map<std::string, int64_t> flags;
    for (const int64_t each : {1, 2, 3}) {
      EXPECT_GE(guildsIn(me, each).size(), 2u) << "one of them may attack while the other defends";
      for (auto& card : guildsIn(me, each)) flags[card["guildName"].text()] = each;
    }
    const auto belongs = [&](const Value& side) {
      // Holders above 3 aren't countries that a player can belong to, and 0 is nobody; both are
      // passed over.
      if (const int64_t holder = side["countryId"].num(); holder && holder <= 3) EXPECT_EQ(flags[side["guildName"].text()], holder) << country;
    };
    for (auto& [id, who] : server.of<Crowd>().people)
      if (who["guildId"].num()) belongs(who);
    for (auto& [id, city] : me.of<Realm>().cities) belongs(city);
    // The answer is kept in a variable of its own, as the loop refers to items inside it and a
    // temporary would be gone too early.
    for (const Value all = me.of<WarDay>().list(); auto& war : all["cityApplys"].items())
      for (auto& [name, side] : war["userApply"].fields()) belongs(side);
    for (const Value found = handlers().at("GetRecommendGuild")(me, {}).body; auto& guild : found["guildList"].items())
      EXPECT_EQ(flags[guild["guildName"].text()], country) << "he joins his own";
  }
}

/// Older games had people of all countries in a guild, and guilds that nobody knew on the map.
TEST_F(WarDayTest, AKeptWorldIsPutInOrder) {
  login({});
  auto& people = server.of<Crowd>().people;
  // Damages the stored world on purpose: this person's country no longer fits his guild.
  people[2009].set("countryId", 1);
  const Value before = people[2009];
  day().begin(WarDay::Truce);
  // No guild of the realm bears this name, so the city seems to belong to strangers.
  server.players().back().of<Realm>().cities[4].set("guildName", "天下归心");
  GameServer later;
  later.restore(server.records());
  const Value& after = later.of<Crowd>().people[2009];
  EXPECT_EQ(after["guildName"], before["guildName"]);
  // The person keeps his guild and his country is corrected, not the other way round.
  EXPECT_EQ(after["countryId"], people[2002]["countryId"]) << "his guild's leader's";
  Player& me = later.players().back();
  me.of<WarDay>().begin(WarDay::Bid);
  // The city is mended when the next day begins and goes to the first guild of the country that
  // holds it.
  EXPECT_EQ(me.of<Realm>().cities[4]["guildName"], guildsIn(me, me.of<Realm>().cities[4]["countryId"].num())[0]["guildName"]);
}

TEST_F(WarDayTest, CitiesGoOnChangingHandsWithoutHimAndNoCountryHasThemAll) {
  constexpr int kDays = 60, kTenth = 10;
  for (auto [country, age] : {std::pair(1, 0), {2, 3}, {3, 7}}) {  // later more cities are open
    Player me(server, {{"as", "newcomer"}, {"countryId", country}, {"userId", 7}});
    // The age of the server is set back by whole days, before the first period reads it.
    me.user.set("serverStartTime", now - age * 86400000);
    auto& day = me.of<WarDay>();
    const auto holders = [&] {
      std::vector<int64_t> all;
      for (auto& [id, city] : me.of<Realm>().cities) all.push_back(city["countryId"].num());
      return all;
    };
    std::map<int, int> changes;
    for (int days = 0; days < kDays; days++) {
      const auto before = holders();
      for (const int64_t period : {WarDay::Bid, WarDay::SignUp, WarDay::Battle, WarDay::Rewards, WarDay::Settling, WarDay::Truce}) day.begin(period);
      // Adds 1 for a day on which any city changed its holder. Days 0 to 9 count under 0 and days
      // 10 to 19 under 1. The entry is made even if nothing changed, so a quiet stretch shows as 0
      // and fails.
      changes[days / kTenth] += holders() != before;
      // Checked every day, as a country without cities would have nothing left to defend.
      for (const int64_t each : {1, 2, 3}) ASSERT_FALSE(me.of<Realm>().citiesOf(each).empty());
    }
    for (auto& [tenth, count] : changes) EXPECT_GT(count, 0) << "from the day " << tenth * kTenth << " on, country " << country << ", age " << age;
  }
}

TEST_F(WarDayTest, TheGuildThatHeHasJoinedIsNoWeakerThanOthers) {
  Player me(server, {{"as", "newcomer"}, {"countryId", 3}, {"userId", 7}});
  handlers().at("AgreeGuildInvite")(me, {{"guildId", guildsIn(me, 3)[0]["guildId"]}});
  for (int days = 0; days < 20; days++)
    for (const int64_t period : {WarDay::Bid, WarDay::SignUp, WarDay::Battle, WarDay::Settling}) me.of<WarDay>().begin(period);
  EXPECT_GT(me.of<Guild>().won, 5);
}

TEST_F(WarDayTest, WhoBidsEverywhereMayLoseAndDoesntRuleForLong) {
  constexpr int kDays = 60, kNearlyAll = 10;
  Player me(server, {{"as", "newcomer"}, {"countryId", 3}, {"userId", 7}});
  me.user.set("serverStartTime", now - 7 * 86400000);  // all cities are open
  handlers().at("AgreeGuildInvite")(me, {{"guildId", guildsIn(me, 3)[0]["guildId"]}});
  auto& day = me.of<WarDay>();
  double bids = 0, won = 0, ruled = 0;
  for (int days = 0; days < kDays; days++) {
    day.begin(WarDay::Bid);
    std::vector<int64_t> cities;
    // One more than the leading bid is the least that counts. Cities whose price exceeds what the
    // store still holds are skipped, and each bid leaves less for the next.
    for (const Value info = day.info(); auto& city : info["canAtks"].items())
      if (const int64_t food = city["applayFoodNum"].num() + 1; food <= me.of<GuildStore>().food)
        cities.push_back(city["cityId"].num()), day.bid(cities.back(), food);
    for (const int64_t period : {WarDay::SignUp, WarDay::Battle, WarDay::Settling}) day.begin(period);
    // isAtk says that the attackers have won, so won counts the cities bid for that fell.
    for (const int64_t id : cities) bids++, won += day.result(id)["isAtk"].truthy();
    ruled += me.of<Realm>().citiesOf(3).size() >= kNearlyAll;
  }
  // Between a quarter and three quarters of the attacks may succeed, so neither success nor
  // failure is certain.
  EXPECT_NEAR(won / bids, 0.5, 0.25);
  // Days with ten or more cities count as ruling, and fewer than 30 of the 60 may be such.
  EXPECT_LT(ruled, kDays / 2);
}

TEST_F(WarDayTest, ALeaderGivesOrdersThatHold) {
  constexpr int64_t kKuaiji = 11;
  login({{"guildPost", 1}});
  ASSERT_FALSE(ask("DoGuildApply", {{"cityId", kKuaiji}, {"food", 9000}}).isNothing());
  day().begin(WarDay::SignUp);
  ASSERT_FALSE(ask("DoUserApply", {{"cityId", kKuaiji}, {"group", 1}}).isNothing());
  holdClock(now += 11000);
  EXPECT_EQ(ask("GetGlobalCity")["userApplyId"].num(), kKuaiji) << "nobody sends him away from his own guild's war";

  // Everybody is ordered into one troop after another, and the troop takes as many members as it
  // has places. Troop 2 is filled twice: with 10 places, then with 11 after SetQiXie has added
  // one.
  for (auto [troop, raised, places] : {std::tuple(3, 0, 10), {2, 0, 10}, {2, 1, 11}, {1, 0, 50}}) {
    if (raised) ask("SetQiXie", {{"cityId", kKuaiji}, {"num", raised}});
    for (const Value all = ask("ReadyWar", {{"cityId", kKuaiji}})["users"]; auto& one : all.items())
      ask("UserTrans", {{"cityId", kKuaiji}, {"userId", one["userId"]}, {"troopType", troop}});
    int members = 0;
    for (const Value all = ask("ReadyWar", {{"cityId", kKuaiji}})["users"]; auto& one : all.items())
      members += one["troopType"].num() == troop && !one.has("isForeign");
    EXPECT_EQ(members, places);
  }

  const auto power = [&] { return city(kKuaiji)["userApply"]["atk"]["totalPower"].num(); };
  const int64_t before = power();
  // The free armies are handed back unchanged in the next request, which assigns all of them to
  // this war.
  const Value free = ask("ReadyWar", {{"cityId", kKuaiji}})["countryArmys"];
  ask("SetCountryArmy", {{"cityId", kKuaiji}, {"armys", free}});
  // given holds the names assigned before the battle; names and ids gather what arrives in it. The
  // ids are counted as well, since two units with one name would look like one.
  std::set<std::string> given, names, ids;
  for (auto& army : ask("ReadyWar", {{"cityId", kKuaiji}})["armys"].items()) given.insert(army["name"].text());
  ASSERT_EQ(given.size(), 8u) << "of the twelve that the commandant has given his guild";
  EXPECT_GT(power(), before);

  int called = 0;
  // Messages of the other side count as 0, as its calls say nothing about his orders.
  qel::messageManager->registerCmd("CallArmyMsg", [&](const CSockMessage& message) { called += message.body["groupId"].num() == 1; });
  qel::messageManager->registerCmd("ArmyArriveMsg", [&](const CSockMessage& message) {
    for (auto& unit : message.body["units"].items())
      if (unit["group"].num() == 1) names.insert(unit["userName"].text()), ids.insert(unit["userId"].toText());
  });
  day().begin(WarDay::Battle);
  ASSERT_FALSE(ask("WarEnter", {{"cityId", kKuaiji}}).isNothing());
  // Forty seconds pass with him in the battle. The following request lets waiting messages come in
  // before the count is read.
  holdClock(now += 40000);
  ask("GetUser");
  EXPECT_EQ(called, 0) << "that is up to him";
  qel::messageManager->sendProtocol("CallArmy", {{"cityId", kKuaiji}});
  EXPECT_TRUE(until([&] { return !ids.empty(); }));
  EXPECT_EQ(called, 1);
  // As many units as armies, and with the same names: none is lost and none comes twice.
  EXPECT_EQ(ids.size(), given.size());
  EXPECT_EQ(names, given);

  const Value first = ask("GetArmyView")["countryArmys"].at(0), last = ask("GetArmyView")["countryArmys"].at(24);
  // The guild id 0 takes the first army away from his guild, and the last one is given to it
  // instead. The war's free armies must follow both changes.
  ask("ChangeCountryArmy",
      {{"countryArmys", Value::list({{{"npcId", first["npcId"]}, {"guildId", 0}}, {{"npcId", last["npcId"]}, {"guildId", first["guildId"]}}})}});
  const std::string armies = toJson(ask("ReadyWar", {{"cityId", kKuaiji}})["countryArmys"]);
  EXPECT_EQ(armies.find(first["name"].text()), armies.npos);
  EXPECT_NE(armies.find(last["name"].text()), armies.npos) << "he has it at once";
}

TEST_F(WarDayTest, HelpersComeOnlyWhereTheyMay) {
  constexpr int64_t kJianye = 3, kMost = 15;
  login({{"guildPost", 1}, {"warPeriod", 2}});
  // He defends, so group 2 is the side he invites for and group 1 holds the foes.
  ASSERT_FALSE(ask("DoUserApply", {{"cityId", kJianye}, {"group", 2}}).isNothing());
  // Returns a reference to the server's rows, so the assignment below really empties the camps.
  const auto side = [&](int group) -> Rows& { return day().camp(kJianye, group)->users; };
  const auto invites = [&](const Value& who) { return !ask("InvoteWar", {{"cityId", kJianye}, {"userName", who["userName"]}}).isNothing(); };
  const auto helpers = [&] { return std::ranges::count_if(side(2), [](auto& user) { return user.second.has("isForeign"); }); };
  for (const Value foes = side(1).list(); auto& foe : foes.items()) EXPECT_FALSE(invites(foe)) << "he would stand on both sides";
  // With both camps empty no invitation fails because the person is already in the war, and all
  // places for helpers are free.
  side(1) = side(2) = Rows("userId");
  int64_t free = kMost;
  // A foe is refused before free is touched, so he uses up no place. The fifteenth guest finds 1
  // and leaves 0, and whoever follows finds 0 and has to be refused.
  for (const Value all = server.of<Crowd>().people.list(), foe = day().camp(kJianye, 1)->side["countryId"]; auto& person : all.items())
    EXPECT_EQ(invites(person), person["countryId"] != foe && free-- > 0)
        << "nobody fights against his country: " << session.errors.back().body["errDesc"].text();
  // The number is checked before each switch. Turning off the first one leaves all 15, and they go
  // when the second is off too.
  for (auto assist : {"assist", "guildAssist"}) {
    EXPECT_EQ(helpers(), kMost);
    ask("UpdateAssist", {{"cityId", kJianye}, {assist, 0}});
  }
  EXPECT_EQ(helpers(), 0) << "neither of their kinds is wanted";
}

TEST_F(WarDayTest, EverybodyIsAsStrongAtThePassAsElsewhere) {
  login({});
  // Users whom the crowd doesn't know have no power elsewhere to compare with and are skipped.
  for (const Value all = day().camp(WarDay::kPass, 1)->users.list(); auto& user : all.items())
    if (const Value person = server.of<Crowd>().find(user["userId"]); !person.isNothing()) EXPECT_EQ(user["power"].num(), person["power"].num());
}

TEST_F(WarDayTest, WhatIsDoneInAWarCounts) {
  constexpr int64_t kJianye = 3, kLoad = 50;
  login({{"warPeriod", 2}});
  // A fighter's deeds and the score they must give. The second load of food adds 3 to the 30 of
  // the first. At that rate 61 loads would give 30 + 180 = 210, so the 178 shows that later loads
  // count for less.
  const std::pair<Value, int64_t> deeds[] = {
      {Value{{"win", 2}}, 6},
      {Value{{"ended", 1}, {"avenged", 1}}, 30},
      {Value{{"food", kLoad}}, 30},
      {Value{{"food", 2 * kLoad}}, 33},
      {Value{{"food", 61 * kLoad}}, 178}};
  Value::List fighters;
  // The order is kept, as the scores are compared by position below.
  for (auto& [fighter, score] : deeds) fighters.push_back(fighter);
  day().begin(WarDay::Battle);
  day().close(kJianye, {1, fighters, 60});
  for (size_t i = 0; i < fighters.size(); i++) EXPECT_EQ(day().fighters(kJianye)[i]["activeSorce"].num(), deeds[i].second);
  EXPECT_TRUE(ask("DoUserApply", {{"cityId", kJianye}, {"group", 2}}).isNothing()) << "whoever has watched it comes too late";
}

/// "60万/天" in the cities' windows, "分得银币" in his guild's.
TEST_F(WarDayTest, AtMidnightCitiesPayTheCountryAndTheGuildItsMembers) {
  constexpr int64_t kMinute = 60000, kDay = 1440 * kMinute, kChina = 480 * kMinute;
  login({{"guildPost", 1}});
  Player& me = server.players().back();
  // The first round has a treasury that can pay the members, the second one that can't.
  for (const bool rich : {true, false}) {
    Value posts = ask("GetAllocateGuildView")["guildPosts"], raised;
    // A rate for every post makes all members take part in the sharing.
    for (Value post : posts.items()) post.set("rate", 300), raised.push(post);
    ask("AllocateGuildResource", {{"guildPosts", raised}});
    // Takes away so much that the shares can't be covered, even with the income of this night.
    if (!rich) fillTreasuries(me, 0, -10'000'000);
    // Goes to one second before midnight at eight hours ahead of universal time. At 22:00 there, 2
    // hours less a second are added, which gives 23:59:59.
    holdClock(now += kDay - (now + kChina) % kDay - 1000);
    step();
    // The country's silver, the guild's silver, what he himself has, and the guild's food, read
    // together before and after midnight.
    const auto told = [&] {
      const Value view = ask("GetAllocateGuildView");
      return std::tuple(ask("GetCountryOffice", {{"countryId", 3}})["silver"].num(), view["silver"].num(), me.user["junGong"].num(), view["food"].num());
    };
    int64_t country = 0, guild = 0, members = 0;
    for (auto& [id, held] : me.of<Realm>().cities) {
      if (held["countryId"].num() != 3) continue;
      // The table gives the income as text in units of ten thousand; stoll() stops at the first
      // sign that isn't a digit. "60万/天" gives 600000.
      const int64_t income = 10000 * std::stoll(cityRow(id).text("des3"));
      country += income;
      // The guild that holds a city gets a tenth on top of what the country receives: 60000 for
      // the city above.
      if (held["guildName"] == me.user["guildName"]) guild += income / 10;
    }
    ASSERT_GT(guild, 0);
    // Holds when the country also has cities of other guilds, so a mix-up of guild and country
    // would show.
    ASSERT_GT(country, 10 * guild);
    for (auto& post : posts.items()) members += post["num"].num();
    // Set low so that the night has to change it.
    me.of<GuildStore>().food = 100;
    const auto [treasury, store, purse, food] = told();
    const int64_t share = ask("GetMyGuildData")["guildHonor"].num();
    // Two seconds cross the midnight that was one second away.
    holdClock(now += 2000);
    step();
    // rich counts as 1 or 0. In the rich round the guild pays every member a share and he gets his
    // own; in the poor round nobody is paid and the guild keeps its new income whole.
    EXPECT_EQ(told(), std::tuple(treasury + country, store + guild - rich * members * share, purse + rich * share, 20000)) << rich;
  }
}

TEST_F(WarDayTest, ACityThatWasPutToTheVoteGoesToWhoeverLeadsThere) {
  constexpr int64_t kJianye = 3;
  login({{"guildPost", 1}});
  const auto view = [&] { return ask("GetWarOpenAct")["citys"].at(0); };
  const Value before = view();
  ASSERT_EQ(before["cityId"].num(), kJianye);
  ASSERT_FALSE(ask("StartWarOpenAct", {{"voteCityIds", Value::list({kJianye})}}).isNothing());
  // The vote is still open after a minute, so the city has to keep its guild.
  holdClock(now += 60000);
  step();
  EXPECT_EQ(city(kJianye)["guildName"], before["guildName"]);
  const Value standings = view()["gds"];
  // The guilds with the fewest and the most votes.
  const auto [last, first] = std::ranges::minmax(standings.items(), {}, [](auto& guild) { return guild["num"].num(); });
  // The city is given to the last of them, so the change to the first can be seen whoever held it
  // before.
  server.players().back().of<Realm>().cities[kJianye].set("guildName", last["guildName"]);
  // The vote runs out within these 16 seconds, and a step of the server alone has to carry out its
  // result.
  holdClock(now += 16000);
  step();
  EXPECT_EQ(city(kJianye)["guildName"], first["guildName"]) << "though nobody has looked";
  EXPECT_EQ(view()["guildName"], first["guildName"]);
  day().begin(WarDay::Bid);
  // The next day's war must take its defender from the new holder.
  EXPECT_EQ(day().sides(kJianye)["def"]["guildName"], first["guildName"]);
}

/// At the pass and elsewhere both sides share what lies in the treasury.
TEST_F(WarDayTest, WhatAWarYieldsReachesTheTreasuries) {
  login({{"guildPost", 1}, {"warPeriod", 2}});
  const auto country = [&] { return ask("GetCountryOffice", {{"countryId", 3}})["silver"].num(); };
  // In the second round he stays away from the battle, and the country's share has to come all the
  // same.
  for (const bool plays : {true, false}) {
    if (!plays) day().beginPass(WarDay::Waiting), day().passTurn = 1;
    day().beginPass(WarDay::Fighting);
    if (plays) ask("DoUserApply", {{"cityId", WarDay::kPass}, {"group", 1}}), ask("WarEnter", {{"cityId", WarDay::kPass}});
    const int64_t before = country();
    day().beginPass(WarDay::Awards);
    const Value result = day().result(WarDay::kPass), record = result["record"];
    // Nothing of the pass's silver is lost or added when it is divided.
    EXPECT_EQ(record["winSilver"].num() + record["failSilver"].num(), day().pass()["silver"].num());
    // isAtk tells whether the attackers have won. His country attacks at the pass, so it gets the
    // winner's part then and the loser's part otherwise.
    EXPECT_EQ(country(), before + record[result["isAtk"].truthy() ? "winSilver" : "failSilver"].num());
  }
  const auto guild = [&] {
    const Value view = ask("GetAllocateGuildView");
    return std::pair(view["silver"].num(), view["food"].num());
  };
  // Starts from what the guild has before the battles and grows by the share from each of its two
  // wars.
  auto expected = guild();
  for (const int64_t next : {WarDay::Battle, WarDay::Rewards, WarDay::Settling}) day().begin(next);
  // The flag says whether his guild attacks in that city. It has won when this agrees with isAtk:
  // in city 3, where it defends, isAtk has to be false for a victory.
  for (auto& [id, attacks] : {std::pair(3, false), {19, true}}) {  // his guild's wars
    const Value result = day().result(id), record = result["record"];
    const std::string which = result["isAtk"].truthy() == attacks ? "win" : "fail";
    EXPECT_GT(record[which + "Silver"].num(), 0);
    expected.first += record[which + "Silver"].num(), expected.second += record[which + "Food"].num();
  }
  // Compared after both wars, so a share paid twice or to the other side would show.
  EXPECT_EQ(guild(), expected);
}

TEST_F(WarDayTest, OnlyTheStarterReadsOfFeatsThatNobodyDid) {
  server.begin({{"as", "newcomer"}, {"quiet", 1}});
  createKing();
  std::vector<int64_t> told, done;
  // Gathers the feats that are announced, to be compared with those that the result bears out.
  qel::messageManager->registerCmd("WinTotalMsg", [&](const CSockMessage& message) { told.push_back(message.body["win"].num()); });
  day().begin(WarDay::Battle);
  const int64_t cityId = day().open().at(0).first;
  // He has to be in the battle, or its news wouldn't reach him.
  ASSERT_FALSE(ask("WarEnter", {{"cityId", cityId}}).isNothing());
  while (!day().isOver(cityId)) holdClock(now += 250), step();
  // Every full fifty of a side's kills is one announcement. With 120 kills the loop notes 100,
  // then 50 from the remaining 70, and stops at 20.
  for (const char* side : {"winKillNum", "failKillNum"})
    for (int64_t kills = day().result(cityId)["record"][side].num(); kills >= 50; kills -= 50) done.push_back(kills - kills % 50);
  // The two sides' feats come mixed in time, so the order isn't compared.
  EXPECT_THAT(told, testing::UnorderedElementsAreArray(done));
}

/// The war at the pass runs at the same time.
TEST_F(WarDayTest, ABattleGoesOnWhileHeIsAtAnother) {
  constexpr int64_t kLeft = 19, kHis = 3, kPass = WarDay::kPass;
  login({{"warPeriod", 2}});
  day().begin(WarDay::Battle);
  day().beginPass(WarDay::Fighting);
  const Value id = server.players().back().user["userId"];
  // Lets the battles run in small steps, as a jump of the clock would leave out what happens
  // between. It ends because step() moves the clock.
  const auto rest = [&](int seconds) {
    for (const int64_t end = now + seconds * 1000; now < end;) step();
  };
  size_t duels = 0;  // that he is told of on entering
  // Enters a war, counts the duels recorded at its fortresses and returns the player's own unit. A
  // war in which he has no unit gives nothing back.
  const auto enter = [&](int64_t cityId) {
    const Value war = ask("WarEnter", {{"cityId", cityId}});
    duels = 0;
    for (auto& fortress : war["fortressList"].items()) duels += fortress["records"].size();
    for (auto camp : {"attCamp", "defCamp"})
      for (auto& unit : war[camp]["units"].items())
        if (unit["userId"] == id) return unit;
    return Value();
  };
  // He signs up in kLeft first and then moves on to kHis, so from the second round on the first
  // war goes on without him.
  for (const auto& [cityId, group] : {std::pair{kLeft, 1}, {kHis, 2}}) {
    ASSERT_FALSE(ask("DoUserApply", {{"cityId", cityId}, {"group", group}, {"troopType", 1}}).isNothing());
    rest(20);
    EXPECT_FALSE(enter(cityId)["isWatch"].truthy());
  }
  rest(20);
  enter(kHis);
  const size_t before = duels;
  EXPECT_GT(before, 0u);
  // He hasn't signed up at the pass, so he watches there while his own battle goes on.
  EXPECT_TRUE(enter(kPass)["isWatch"].truthy());
  // Sent while he is at the pass. The order has to reach the war he has left, and he finds himself
  // in troop 3 on his return.
  ask("UserTrans", {{"cityId", kHis}, {"userId", id}, {"troopType", 3}});
  EXPECT_EQ(enter(kHis)["troopType"].num(), 3);
  // A battle started anew on his return would have fewer duels than he saw before.
  EXPECT_GE(duels, before);

  ASSERT_FALSE(ask("DoUserApply", {{"cityId", kPass}, {"group", 1}, {"troopType", 2}}).isNothing());
  const Value fights = enter(kPass);
  EXPECT_TRUE(!fights["isWatch"].truthy() && fights["troopType"].num() == 2) << "he has signed up since";

  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});  // his link broke
  // Counts the news of the battles. After the new login he is in none of them, so none may be sent
  // to him.
  int told = 0;
  for (auto news : {"MoveMsg", "FortressHpMsg", "WarEnterRes"}) qel::messageManager->registerCmd(news, [&] { told++; });
  rest(5);
  // Waits until the wars and the pass are both over, as they end independently.
  now = day().end, until([&] { return day().period == WarDay::Rewards && day().passStatus == WarDay::Awards; });
  EXPECT_EQ(told, 0);
  EXPECT_EQ(day().result(kHis)["record"]["continueSeconds"].num(), 180) << "though he came late";
  // His own part is recorded where he was signed up to the end, and not in the war he gave up for
  // another.
  for (const int64_t cityId : {kLeft, kHis, kPass}) EXPECT_EQ(day().result(cityId).has("my"), cityId != kLeft) << cityId;

  const Value result = day().result(kHis);
  // The player is looked up on every call and not kept across the login.
  const auto ingots = [&] { return server.players().back().user["cash"].num(); };
  // The side's award depends on whether he has won; his own reward is added either way.
  const int64_t had = ingots(), award = result["my"]["extraRwd"].num() + result["record"][result["win"].truthy() ? "winAward" : "failAward"].num();
  while (day().period != WarDay::Bid) now = day().end, step();
  // The day has run through all its remaining periods by now, and the award must not have been
  // paid in more than one of them.
  EXPECT_EQ(ingots(), had + award) << "once";
}
