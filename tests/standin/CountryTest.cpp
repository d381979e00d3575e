// A player's country: its officials, its guilds and its stores, and what is new in it.
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/Government.h"
#include "standin/Guild.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"
#include "tests/net/Wire.h"

namespace {
constexpr int64_t kHour = 3600000, kDay = 24 * kHour;

// Starts a server with a player of the chosen country and gathers what it sends unasked. The
// handlers are registered before the king is created, so that messages from that moment on are
// caught.
struct CountryTest : Wire {
  void begin(const Value& choices, int64_t country = 2) {
    server.begin(choices);
    qel::messageManager->registerCmd("NotifyEvent", [this](const CSockMessage& message) { notices.insert(message.body["notifyType"].text()); });
    qel::messageManager->registerCmd("SendNewFriendEvent", [this](const CSockMessage& message) { offered.push_back(message.body["eventId"].num()); });
    createKing(country);
  }
  Player& me() { return server.players().back(); }
  // The clock jumps in one go, and what fell due meanwhile is dealt with in the two steps after
  // it.
  void pass(int64_t ms) { holdClock(now += ms), step(), step(); }
  // Goes day by day and not in one leap, so that the server gets its steps on each of the days.
  void passDays(int days) {
    while (days-- > 0) pass(kDay);
  }
  Value news(const char* list) { return ask(list, {{"pageNo", 1}, {"id", 0}})["eventList"]; }

  // The notices only tell whether a kind has come, while offered keeps order and repeats, so a
  // second offer of the same event would show.
  std::set<std::string> notices;
  std::vector<int64_t> offered;
};

struct EachCountryTest : CountryTest, testing::WithParamInterface<int64_t> {};
INSTANTIATE_TEST_SUITE_P(All, EachCountryTest, testing::Values(1, 2, 3));

TEST_P(EachCountryTest, OfficialsCandidatesAndArmiesAreItsOwn) {
  begin({{"as", "newcomer"}}, GetParam());
  std::set<std::string> guilds;
  for (auto& guild : guildsIn(me(), GetParam())) guilds.insert(guild["guildName"].text());
  // Entries without a guild name are passed over, so the size check is what keeps an empty list
  // from counting as correct.
  const auto areOwn = [&](const Value& list) {
    EXPECT_GE(list.size(), guilds.size());
    for (auto& one : list.items())
      if (one.has("guildName")) EXPECT_TRUE(guilds.contains(one["guildName"].text())) << one["guildName"].text();
  };
  // Checks once at the start and once after a week, when the world has moved on.
  for (int week = 0; week < 2; ++week, passDays(7)) {
    for (const int64_t country : {1, 2, 3}) {
      // The offices of all three countries are asked for, whichever is his; each holder is looked
      // up among the people to compare his country.
      const Value officials = ask("GetCountryOffice", {{"countryId", country}})["userOfficeList"];
      EXPECT_GE(officials.size(), 4u) << country;
      for (auto& official : officials.items())
        EXPECT_EQ(server.of<Crowd>().people.get(official["userId"].num())["countryId"].num(), country) << official["officeId"].num();
    }
    areOwn(ask("GetVoteView", {{"officeId", 3}})["votes"]);
    areOwn(ask("GetGuilds")["guilds"]);
    areOwn(ask("GetArmyView")["countryArmys"]);
    areOwn(ask("GetWarOpenAct")["citys"].at(0)["gds"]);
  }
}

TEST_F(CountryTest, InAnOlderGameForeignersLeaveItsOfficesAndHisGuild) {
  constexpr int64_t kOwn = 1, kGeneral = 1, kChancellor = 2, kCommandant = 3, kForeignGuild = 102, kForeigner = 2003;
  begin({{"as", "newcomer"}, {"office", kChancellor}}, kOwn);
  // Prepares records as an older game may have left them: he sits in a foreign guild, and a
  // foreigner holds the offices on both sides of his own.
  me().user.set("guildId", kForeignGuild);
  ask("GetCountryOffice", {{"countryId", kOwn}});
  auto kept = server.records();
  Value offices = Value::list({{{"officeId", kChancellor}, {"userId", me().user["userId"]}}});
  for (const int64_t office : {kGeneral, kCommandant}) offices.push({{"officeId", office}, {"userId", kForeigner}});
  kept["player 28 guest1 Government"].set("offices", {{"officeId", offices}});
  // A second server loads the altered records, so the repair is seen on restoring and not on the
  // server that wrote them.
  GameServer later;
  later.restore(kept);
  auto& he = later.players().back();
  callAtLogin(he);
  const auto& people = later.of<Crowd>().people;
  EXPECT_EQ(officesOf(he), std::vector{kChancellor}) << "he stays";
  // The general is replaced by the time he has logged in; the commandant is looked at nine hours
  // later.
  EXPECT_EQ(people.get(officialOf(he, kOwn, kGeneral)["userId"].num())["countryId"].num(), kOwn);
  // The restored server is stepped directly, because pass() is made for the fixture's own one.
  holdClock(now += 9 * kHour), later.step();
  EXPECT_EQ(people.get(officialOf(he, kOwn, kCommandant)["userId"].num())["countryId"].num(), kOwn);
  // Whoever is still in guild 102 must share his country, so the guild counts as his and the
  // foreigners have left it.
  for (auto& [id, who] : people)
    if (who["guildId"].num() == kForeignGuild) EXPECT_EQ(who["countryId"].num(), kOwn) << id;
}

TEST_F(CountryTest, WhatTheCountryHasGivenOutComesBack) {
  begin({{"as", "newcomer"}});
  const auto stores = [&] { return std::pair(ask("GetArmyView")["qiXieNum"].num(), ask("GetCountryOffice", {{"countryId", 2}})["food"].num()); };
  const auto [engines, food] = stores();
  ask("ChangeCountryQiXie", {{"qiXies", Value::list({{{"guildId", 102}, {"qiXie", engines}}})}});
  ask("AllocateArmyRessource", {{"armyRes", Value::list({{{"guildId", 102}, {"food", food}}})}});
  // Everything was given away, so both stores must be at zero; otherwise the growth below would
  // prove nothing.
  ASSERT_EQ(stores(), std::pair(int64_t(0), int64_t(0)));
  passDays(1);
  const auto first = stores();
  // The smaller of the two is above zero only if both have grown.
  EXPECT_GT(std::min(first.first, first.second), 0);
  passDays(5);
  EXPECT_GT(stores().second, first.second);
  // Food keeps growing over the five further days, while the engines stop at their limit of 40.
  EXPECT_EQ(stores().first, 40) << "there is room for no more";
}

TEST_F(CountryTest, OthersOpenCitiesForWhichAllGuildsContend) {
  begin({{"as", "newcomer"}});
  const auto status = [&] { return ask("GetActivityStatus")["warOpenStatus"].num(); };
  // Maps each open city to the name of the guild with the highest number there; on a tie the first
  // in the list is taken.
  const auto leads = [&](const Value& view) {
    Value names = Value::table();
    for (auto& city : view["citys"].items())
      for (auto& id : view["openCityIds"].items())
        if (id == city["cityId"])
          names.set(id.toText(), (*std::ranges::max_element(city["gds"].items(), {}, [](auto& guild) { return guild["num"].num(); }))["guildName"]);
    return names;
  };
  int opened = 0;
  // The end is fixed beforehand, while now also moves inside the loop when a contest is played to
  // its close.
  for (const int64_t end = now + 13 * kDay; now < end;) {
    passDays(1);
    // A status of 1 means cities are open and he has not looked yet; asking for the view turns it
    // to 2.
    if (status() != 1) {
      EXPECT_FALSE(ask("GetWarOpenAct").has("openCityIds"));
      continue;
    }
    opened++;
    const Value first = ask("GetWarOpenAct");
    EXPECT_EQ(status(), 2) << "he has seen it";
    // Stops one second before the end, for a last look at the standings; the 2000 ms further down
    // then carry the clock one second past it.
    holdClock(now = first["endTime"].num() - 1000), step();
    const Value last = ask("GetWarOpenAct"), winners = leads(last);
    // Compares by position, so cities and guilds must keep their order between the two views, and
    // each number must have risen.
    for (size_t i = 0; i < last["citys"].size(); ++i)
      for (size_t n = 0; n < last["citys"].at(i)["gds"].size(); ++n)
        EXPECT_GT(last["citys"].at(i)["gds"].at(n)["num"].num(), first["citys"].at(i)["gds"].at(n)["num"].num());
    pass(2000);
    // Ownership of the city must have gone to whoever led a second before the end.
    for (auto& [id, guild] : winners.fields()) EXPECT_EQ(me().of<Realm>().cities.get(std::stoll(id.text()))["guildName"], guild);
  }
  EXPECT_EQ(opened, 4);
}

TEST_F(CountryTest, AGuildStandsInThemByWhatItsMembersGive) {
  begin({{"as", "newcomer"}, {"cash", 10000}});
  ask("CreateGuild", {{"guildName", "汉室"}, {"guildFlag", "汉"}, {"flagTypeId", 1}});
  const auto own = [&] {
    // The view is held by a variable of the loop, because the guilds are references into it.
    for (const Value view = ask("GetWarOpenAct"); auto& guild : view["citys"].at(0)["gds"].items())
      if (guild["guildId"] == me().user["guildId"]) return guild["num"].num();
    // Tells a guild that is missing from the list apart from one that stands at 0.
    return int64_t(-1);
  };
  EXPECT_EQ(own(), 0) << "it has just been founded";
  pass(kHour);
  // Time alone brings his guild nothing, unlike the numbers of the others; only the donation below
  // raises it.
  EXPECT_EQ(own(), 0);
  EXPECT_TRUE(ask("DonateResource", {{"entId", 10910001}, {"pos", 3}}).isTable());
  EXPECT_GT(own(), 0);
}

TEST_F(CountryTest, MatesAskForStaminaEachDayAndTheTabShinesUntilHeLooks) {
  begin({{"as", "newcomer"}, {"quiet", 1}});
  EXPECT_EQ(news("GetGuildHelpList").size(), 0u);
  ask("AgreeGuildInvite", {{"guildId", guildsIn(me(), 2)[0]["guildId"]}});
  // Logs in again and tells whether the notice came within a second. The set is cleared first,
  // since an earlier notice would otherwise still count.
  const auto calls = [&] {
    notices.clear();
    ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
    pass(1000);
    return notices.contains("NewGuildHelp");
  };
  for (int day = 0; day < 3; ++day, passDays(1)) {
    EXPECT_TRUE(calls()) << day;
    EXPECT_GT(news("GetGuildHelpList").size(), 0u);
    // Looking at the list was enough to silence the notice, although nobody has been helped yet.
    // Helping then empties the list, and the next day fills it again.
    EXPECT_FALSE(calls());
    ask("HelpGiveHpBatch");
    EXPECT_EQ(news("GetGuildHelpList").size(), 0u);
  }
}

TEST_F(CountryTest, ItsNewsTellOfWonCitiesAndElections) {
  constexpr int64_t kElection = 10001, kCityWon = 10009;
  begin({{"as", "newcomer"}, {"quiet", 1}});
  ask("GetCountryOffice", {{"countryId", 2}});
  std::map<int64_t, int> told;
  auto& war = me().of<WarDay>();
  war.begin(WarDay::Battle);
  // Closes each open city in favour of the side listed with it, so there are results to report
  // once the war is settled.
  for (auto& [city, side] : war.open()) war.close(city, {side, {}, 180});
  war.begin(WarDay::Settling);
  pass(kDay);
  for (auto& event : news("GetCountryEventList").items()) {
    told[event["eventId"].num()]++;
    EXPECT_EQ(event["content"].text().find('#'), std::string::npos);
  }
  // A kind that never came reads as 0 here, because looking it up in the map creates it.
  EXPECT_GT(told[kElection], 0);
  EXPECT_GT(told[kCityWon], 0);
}

/// The client holds back what came of a fight until its end: it must know of it by then.
TEST_F(CountryTest, WhatHeMayTellHisFriendsIsOfferedWhenTheFightIsOver) {
  constexpr int64_t kLevel20 = 20014, kTenInARow = 20019;
  begin({{"as", "newcomer"}, {"quiet", 1}});
  // The level is set behind the server's back, so a request and two steps follow to let it notice.
  // Exactly one offer must come of it.
  me().user.set("usrLv", 20);
  ask("GetTime");
  step(), step();
  EXPECT_EQ(offered, std::vector{kLevel20});
  auto& day = me().of<WarDay>();
  day.begin(WarDay::Battle);
  day.killsInARow = 10;
  pass(10000);
  // Ten kills in a row are already reached, but ten seconds of battle bring no new offer; it
  // arrives once the day turns to settling.
  EXPECT_EQ(offered.size(), 1u);
  day.begin(WarDay::Settling);
  EXPECT_TRUE(until([&] { return offered.size() > 1; }));
  EXPECT_EQ(offered.back(), kTenInARow);
}

TEST_F(CountryTest, EverybodyHasAFiefInItsCapitalWhoseSilverCallsHim) {
  constexpr int64_t kXuchang = 5, kFief = 7;
  begin({{"as", "newcomer"}, {"quiet", 1}});
  EXPECT_EQ(me().user["cityId"].num(), kXuchang);
  // Counts the flag instead of looking for it, so a fief listed twice would fail as well.
  const auto calls = [&] { return std::ranges::count(ask("GetRedDotList")["flags"].items(), Value(kFief)); };
  EXPECT_EQ(calls(), 0);
  pass(kHour);
  EXPECT_EQ(calls(), 1);
  EXPECT_TRUE(ask("GainFiefResource").isTable());
  EXPECT_EQ(calls(), 0);
}

TEST_F(CountryTest, TheLastTenBattlesForFiefsCanBeSeenAgain) {
  begin({{"as", "starter"}, {"quiet", 1}, {"cash", 100000}});
  std::vector<std::string> fights;
  // Twelve fights are two more than the reports keep. An empty reply means that the day's attempts
  // are used up, so the fights may spread over several days.
  while (fights.size() < 12) {
    const Value reply = ask("PkFief", {{"cityId", 3}, {"fiefId", 2}, {"pos", 1}});
    if (reply.isNothing()) passDays(1);  // no more today
    else fights.push_back(reply["combatId"].text());
  }
  const Value reports = ask("GetFiefPkReports")["reports"];
  ASSERT_EQ(reports.size(), 10u);
  // The reports run from oldest to newest, with the twelfth fight at index 9 and the first two
  // gone.
  EXPECT_EQ(reports.at(9)["combatId"].text(), fights.back());
  for (auto& report : reports.items()) EXPECT_TRUE(ask("GetCombat", {{"combatId", report["combatId"]}}).isTable());
}
}  // namespace
