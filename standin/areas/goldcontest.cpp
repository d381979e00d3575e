// The gold mine's contest of two countries: its hours, tasks, scoreboard and rankings.
#include <algorithm>
#include <map>
#include <set>

#include "engine/Clock.h"
#include "game/Tools/TextTools.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/GoldNews.h"
#include "standin/GoldRecords.h"
#include "standin/Letters.h"
#include "standin/Requests.h"

namespace {
// Times throughout are in milliseconds, the unit of deviceTime().
constexpr int64_t kSecond = 1000, kMinute = 60000, kHour = 60 * kMinute, kDay = 24 * kHour;
constexpr int64_t kMineOpens = 307;  // the stage that leads there

/// The hours of the contest that runs now, or else of the next one, by China's clock.
struct Hours {
  int64_t begin, end;
};
// Start of the current day at UTC+8. Shifting the clock by eight hours before the remainder makes
// the day turn at 16:00 UTC: at 20:00 UTC the remainder is 4 hours, so the result is 16:00 UTC,
// which is midnight in China.
int64_t midnight() {
  constexpr int64_t kZone = 8 * kHour;
  return deviceTime() - (deviceTime() + kZone) % kDay;
}
Hours contestHours() {
  const Row settings = gold::settings();
  // The loop has no end condition because a later day brings hours that still lie ahead. With
  // "12-13" and "20-21", 12:30 gives today's 12 to 13, which is running, 13:00 gives today's 20 to
  // 21, and 21:30 gives tomorrow's 12 to 13. The first column has to hold the earlier hours, since
  // the first match is taken.
  for (int64_t day = midnight();; day += kDay)
    for (const ColumnName column : {"firstBeginTime", "secondBeginTime"}) {
      const auto hours = TextTools::split(settings.text(column), "-");
      const Hours found{day + std::stoll(hours.at(0)) * kHour, day + std::stoll(hours.at(1)) * kHour};
      // The comparison is strict, so hours that end at this very moment count as past. endContest
      // relies on that: its call of enter must find the next hours, not those just finished.
      if (found.end > deviceTime()) return found;
    }
}

/// What he has done today for the tasks of a kind.
int64_t done(Player& me, int64_t kind) { return me.of<Deeds>().today(GoldNews::deedOf(kind)); }

/// Everybody who has done something of a sort today, with `num`, the best first: 1 victories, 2 bases brought down, 3 gold.
Value::List diggers(Player& me, int64_t sort) {
  // Turns a sort into the kind of deed that deedOf knows. Sorts start at 1, so the 0 in front is a
  // filler.
  constexpr int64_t kKinds[] = {0, 5, 7, 1};
  Value::List all{personOf(me)};
  all[0].set("num", done(me, kKinds[sort]));
  for (auto& [id, who] : me.world.of<Crowd>().people) {
    // The luck runs from 0 to 499 and depends on the id and the day alone, so repeated calls on
    // one day agree with each other. Id 12 on day 100 gives (444 + 13100) % 500 = 44; at level 80
    // the figures handed to byNow are then 20 victories, 3 bases and 7244 gold.
    const int64_t level = who["usrLv"].num(), luck = (id * 37 + dayNow() * 131) % 500;
    all.push_back(who);
    all.back().set("num", byNow(sort == 1 ? level / 4 + luck / 100 : sort == 2 ? level / 25 : level * 90 + luck));
  }
  // The player was put in first, and a stable sort keeps him ahead of others with the same number.
  // Zeros end up at the back, where the next loop cuts them off, so a player without such deeds
  // today is missing from the list.
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a["num"].num() > b["num"].num(); });
  while (!all.empty() && !all.back()["num"].num()) all.pop_back();
  return all;
}

constexpr int64_t kPlaces = 25;  // that a list of the contest shows

/// A list of the contest with what each gets: most for the first of his country, less from place to place for the others.
Value::List awards(Player& me, int64_t sort) {
  // Indexed by sort - 1, so the sort must be 1 to 3.
  constexpr ColumnName kMost[] = {"firstAtkWinAward", "firstDestroyAward", "firstGoldAward"};
  const int64_t most = gold::settings().num(kMost[sort - 1]);
  std::set<int64_t> countries;
  Value::List rows;
  for (int64_t rank = 1; auto& who : diggers(me, sort)) {
    const bool first = countries.insert(who["countryId"].num()).second;
    // With a highest award of 3000, rank 1 gets 3000, rank 2 of the same country 2880, and rank 3
    // again 3000 if he is the first of another country. Rank 25 gets 1500 and rank 26 nothing, but
    // a country's first gets the full award even below place 25.
    rows.push_back({{"rankId", rank}, {"userName", who["userName"]}, {"num", who["num"]}, {"award", first ? most : rank <= kPlaces ? most - rank * 60 : 0}});
    rank++;
  }
  return rows;
}

/// The daily ranking, by gold.
Value::List ranking(Player& me, int64_t country) {
  Value::List rows;
  for (int64_t rank = 1; auto& who : diggers(me, 3)) {
    // The rank goes up before the country is checked, so a filtered list keeps the overall ranks:
    // the best of one country may well carry rankId 4. Country 0 stands for no filter.
    Value row{{"rankId", rank++}, {"guildName", who["guildName"].text()}, {"goldNum", who["num"]}};
    for (auto field : {"countryId", "userName", "vipLv", "icon", "power"}) row.set(field, who[field]);
    if (!country || who["countryId"].num() == country) rows.push_back(row);
  }
  return rows;
}

// Gives 0 for a name that is not listed, such as the player's own before he has dug anything
// today.
int64_t rankOf(const Value::List& rows, const Value& userName) {
  for (auto& row : rows)
    if (row["userName"] == userName) return row["rankId"].num();
  return 0;
}

// maxNum is the size of the whole list, not of the page. A page without rows leaves rankList out
// of the reply.
Value rankingPage(const Value::List& rows, int64_t number, int64_t rank) {
  Value reply{{"curPageNo", number}, {"maxNum", rows.size()}, {"myRankId", rank}};
  if (const Value found = page(Value::list(rows), number); found.size()) reply.set("rankList", found);
  return reply;
}

// One side of the scoreboard. The gold is handed in because it belongs to the running contest,
// while the other figures come from today's deeds.
Value country(Player& me, int64_t id, int64_t gold) {
  Value ranks = Value::list();
  std::map<int64_t, int64_t> sums;
  for (int64_t type = 1; type <= 3; type++)
    for (auto& who : diggers(me, type)) {
      if (who["countryId"].num() != id) continue;
      // diggers sorts the best first, so the first match of a type is the country's leader; once
      // sums has an entry for that type, later people just add to the sum.
      if (!sums.count(type)) ranks.push({{"type", type}, {"userName", who["userName"]}, {"num", who["num"]}});
      sums[type] += who["num"].num();
    }
  // The player's own deeds count for his own country alone; for the other side this yields 0.
  const auto his = [&](int64_t kind) { return me.user["countryId"].num() == id ? done(me, kind) : 0; };
  // sums[1] already holds the player's victories, as diggers lists him too. For the attacks,
  // his(3) - his(5) therefore adds just those he did not win: 7 attacks with 5 victories add 2.
  return {{"countryId", id},
          {"totalGoldNum", gold},
          {"atkNum", sums[1] + byNow(90 + id * 17) + his(3) - his(5)},  // those that were lost, too
          {"atkWinNum", sums[1]},
          {"destroyNum", sums[2]},
          {"moveCityNum", byNow(64 + id) + his(6)},
          {"assistNum", byNow(40 + id * 3) + his(2)},
          {"ranks", ranks}};
}

std::pair<int64_t, int64_t> countriesOf(int64_t area) {
  const Row row = gold::areaRow(area);
  return row ? std::pair(row.num("countryId1"), row.num("countryId2")) : std::pair<int64_t, int64_t>(1, 2);
}

/// Whether two countries dig in an area.
bool isContested(int64_t area) {
  const auto [first, second] = countriesOf(area);
  // The test of the area itself is needed, since countriesOf answers 1 and 2 for an area without a
  // row, and area 0 would pass as contested.
  return area && first != second;
}

// Taken rewards are counted as deeds under this name. As they are read with today(), a reward can
// be taken once a day.
std::string rewardOf(const Value& task) { return "GoldReward " + task.toText(); }
bool isDone(Player& me, const Row& task) { return done(me, task.num("itemShopType")) >= task.num("num1"); }

const Area goldcontest([] {
  atTime(&GoldNews::endTime, [](Player& me) { me.of<GoldNews>().endContest(me); });
  redPoint(Calls::Contest, [](Player& me) {  // one runs, or waits for the day's first visit
    if (const int64_t base = me.user["goldId"].num(); base && !isContested(base)) return false;
    // find is used so that merely asking for the red point does not depend on existing news.
    // Contest is -1 before the day's first visit, 0 while one runs and 1 when it is over; in the
    // last case the point shows only during the regular hours.
    const auto* news = me.find<GoldNews>();
    return me.user["maxSceneId_1"].num() >= kMineOpens && (!news || news->contest < 1 || contestHours().begin <= deviceTime());
  });
  redPoint(Calls::Mine, [](Player& me) {  // a task's reward waits, and can be taken where his base stands
    if (const int64_t base = me.user["goldId"].num(); base && !isContested(base)) return false;
    for (const Row task : tables.requireConfig("config/Data/main/GoldItemShop"))
      if (isDone(me, task) && !me.of<Deeds>().today(rewardOf(task["id"]))) return true;
    return false;
  });
  atTime(&GoldNews::nextStep, [](Player& me) { me.of<GoldNews>().contestStep(me); });
  atMidnight(&GoldNews::renew);
  on("GetGoldShop", [](Player& me, const Value&) {
    auto& news = me.of<GoldNews>();
    const auto& deeds = me.of<Deeds>();
    Value items = Value::list();
    for (const Row task : tables.requireConfig("config/Data/main/GoldItemShop"))
      items.push({{"id", task["id"]}, {"curNum", done(me, task.num("itemShopType"))}, {"rwd", deeds.today(rewardOf(task["id"]))}});
    Value body{{"items", items}, {"goldNum", deeds.today(GoldNews::deedOf(1))}};
    if (news.contest == 0) body.set("endTime", news.endTime);
    return body;
  });
  on("GainGoldItem", [](Player& me, const Value& ask) {
    auto& deeds = me.of<Deeds>();
    const Row task = tables.takeConfig("config/Data/main/GoldItemShop", ask["id"].num());
    // Unknown, already taken and unfinished tasks are refused before anything is handed out. The
    // count at the end is what makes the next request fail here.
    if (!task || deeds.today(rewardOf(ask["id"])) || !isDone(me, task)) throw Refusal(1000);
    if (ask.has("entId")) me.gain(ask["entId"]);
    else me.open(task.num("itemId"));
    deeds.count(rewardOf(ask["id"]));
  });
  on("GetGoldRank", [](Player& me, const Value& ask) {
    // The page may be filtered by country, but his own rank is looked up in the unfiltered list.
    return rankingPage(ranking(me, ask["countryId"].num()), ask["pageNo"].num(), rankOf(ranking(me, 0), me.user["userName"]));
  });
  on("SearchGoldRank", [](Player& me, const Value& ask) {
    const auto rows = ranking(me, ask["countryId"].num());
    const auto found = std::find_if(rows.begin(), rows.end(), [&](const Value& row) { return row["userName"] == ask["name"]; });
    if (found == rows.end()) return Value::table();
    // The page follows from the position in the filtered list, ten rows to a page: index 13 is on
    // page 2. The rankId would not do, as it counts people of other countries too.
    return Value{{"res", rankingPage(rows, (found - rows.begin()) / 10 + 1, (*found)["rankId"].num())}};
  });
  on("GetGoldActView", [](Player& me, const Value& ask) {
    auto& news = me.of<GoldNews>();
    const auto [first, second] = countriesOf(ask["goldMineId"].num());
    Value view{
        {"goldCountry1", country(me, first, news.gold[0])},
        {"goldCountry2", country(me, second, news.gold[1])},
        {"myGold",
         Value{{"atkNum", done(me, 3)}, {"atkWinNum", done(me, 5)}, {"destroyNum", done(me, 7)}, {"assistNum", done(me, 2)}, {"totalGoldNum", done(me, 1)}}}};
    if (news.contest == 0) view.set("endTime", news.endTime);  // else it is over, and the winner stands there
    return view;
  });
  on("GetGoldActRank", [](Player& me, const Value& ask) {
    Value rows = Value::list();
    // The clamp keeps the type within the three award columns that awards indexes.
    for (auto& row : awards(me, std::clamp<int64_t>(ask["type"].num(), 1, 3)))
      if (row["rankId"].num() <= kPlaces) rows.push(row);
    return Value{{"rankds", rows}};
  });
});
}  // namespace

std::string GoldNews::deedOf(int64_t kind) {
  constexpr const char* deeds[] = {"", "GoldDug", "GoldHelp", "GoldAttack", "GoldCharm", "GoldVictory", "GoldMove", "GoldRuin"};
  return deeds[kind];
}

void GoldNews::count(Player& me, int64_t kind, int64_t by) {
  auto& deeds = me.of<Deeds>();
  // A task is announced when this very step crosses its target. With a target of 100, going from
  // 90 to 105 reports it, and going on from 105 does not. Outside the mine the deed still counts,
  // but no message is sent.
  const auto before = deeds.today(deedOf(kind)), now = before + by;
  deeds.count(deedOf(kind), by);
  Value ids = Value::list();
  for (const Row task : tables.requireConfig("config/Data/main/GoldItemShop"))
    if (const auto target = task.num("num1"); task.num("itemShopType") == kind && before < target && now >= target) ids.push(task["id"]);
  if (ids.size() && goldMineId) me.push("GoldShopFinishMsg", {{"ids", ids}, {"num", now}});
}

GoldNews::Phase GoldNews::phase() const {
  enum { Ends = 1, Begins = 3 };
  const int64_t now = deviceTime();
  const auto [begin, end] = contestHours();
  if (contest == 0) return {Ends, endTime};
  if (begin <= now) return {Ends, end};
  // A start still ahead in nextStep may be that of the short first contest, which comes before the
  // regular one.
  return {Begins, nextStep > now ? nextStep : begin};
}

void GoldNews::renew() {
  calls.clear();
  // Back to -1, so that the new day's first visit can have its short contest. A contest running
  // over midnight stays at 0.
  if (contest == 1) contest = -1;
}

void GoldNews::enter(int64_t area) {
  constexpr int64_t kBegin = 15 * kSecond, kShort = 3 * kMinute;
  goldMineId = area;
  // A running contest keeps its times when he comes in again.
  if (contest == 0) return;
  if (contest < 0) nextCall = deviceTime() + 45 * kSecond;
  if (!isContested(area)) return;
  const auto [begin, end] = contestHours();
  const int64_t soon = deviceTime() + kBegin;
  // The short contest must be over before the regular one begins. With a beginning at 20:00, a
  // visit at 19:50:00 gets one from 19:50:15 to 19:53:15, while at 19:57:00 it would last until
  // 20:00:15, so he waits for the regular one.
  const bool first = contest < 0 && soon + kShort < begin;  // the day's first visit has one of its own
  nextStep = first ? soon : begin;
  endTime = first ? soon + kShort : end;
  if (begin <= deviceTime()) beginContest(begin);
}

void GoldNews::beginContest(int64_t since) {
  constexpr int64_t kPerSecond = 180;
  contest = 0;
  // Who comes late finds gold as if both sides had been digging: 10 minutes give 600 * 180 =
  // 108000 each. The rate matches the middle of contestStep's range, 900 in 5 seconds.
  gold[0] = gold[1] = (deviceTime() - since) / kSecond * kPerSecond;
  nextStep = deviceTime();
}

void GoldNews::contestStep(Player& me) {
  if (contest != 0) {
    if (!isContested(goldMineId)) return void(endTime = 0);  // it is for those who are there
    beginContest(deviceTime());
    me.push("NotifyEvent", {{"notifyType", "GoldActStart"}});
  }
  constexpr int64_t kStep = 5 * kSecond;
  const bool sleeps = deviceTime() - me.seen > kMinute;  // his device may do so for a month, with the mine before him
  // After a minute without a sign of him, one step stands for 60: the drawn gold is multiplied, no
  // message is sent and the next step is due in 5 minutes instead of 5 seconds.
  const int64_t steps = sleeps ? 60 : 1;
  for (int64_t& side : gold) side += steps * me.world.chance(300, 1500);
  const auto [first, second] = countriesOf(goldMineId);
  if (isContested(goldMineId) && !sleeps) me.push("GoldWinStateMsg", {{"countryId1", first}, {"gold1", gold[0]}, {"countryId2", second}, {"gold2", gold[1]}});
  nextStep = deviceTime() + steps * kStep;
}

void GoldNews::endContest(Player& me) {
  // This has to come before enter, which returns at once while contest is 0 and would set no new
  // times. The value 1 also rules out another short contest today.
  contest = 1;
  // Awards from the three lists are added up and sent as one gift; without any award there is no
  // letter.
  int64_t sum = 0;
  for (int64_t sort = 1; sort <= 3; sort++)
    for (auto& row : awards(me, sort))
      if (row["userName"] == me.user["userName"]) sum += row["award"].num();
  if (sum) sendGift(me, "活动奖励", "采集竞赛已经结束，主公榜上有名，特奉上奖励！", Value::list({Value{{"itemId", ent::jinkuang}, {"itemNum", sum}}}));
  if (!goldMineId) return void(nextStep = 0);
  me.push("NotifyEvent", {{"notifyType", "GoldActEnd"}});
  enter(goldMineId);
}
