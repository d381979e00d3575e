// Who did what in a war that is over, and how all stand in the country wars of a season.
#include <algorithm>
#include <ctime>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/Government.h"
#include "standin/Guild.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace {
constexpr int64_t kActive = 5;  // after the three kinds of troops, each with its measure
const char* const kMeasures[] = {"win", "hp", "food"};

Value warRank(Player& me, const Value& ask) {
  constexpr size_t kMost = 50;
  const int64_t type = ask["type"].num();
  if (type != kActive && (type < 1 || type > 3)) throw Refusal("没有这个排名");
  const char* const measure = type == kActive ? "activeSorce" : kMeasures[type - 1];
  Value::List ranks;
  for (auto& fighter : me.of<WarDay>().fighters(ask["cityId"].num())) {
    Value row{{"userId", fighter["userId"]},
              {"userName", fighter["userName"]},
              {"countryId", fighter["countryId"]},
              {"extraRwd", std::max<int64_t>(0, fighter["extraRwd"].num())}};
    row.set(measure, fighter[measure].num());
    if (type == kActive) row.set("actNums", fighter["actNums"]);
    if (row[measure].num() > 0) ranks.push_back(row);
  }
  std::stable_sort(ranks.begin(), ranks.end(), [&](auto& a, auto& b) { return a[measure].num() > b[measure].num(); });
  if (ranks.size() > kMost) ranks.resize(kMost);
  return Value{{"type", type}, {"ranks", Value::list(ranks)}};
}

/// All who fight in the season's wars, the strongest first. What they have done there follows from their power; what he has, from his wars.
Value::List fightersOf(Player& me) {
  Value::List all;
  for (auto& [id, who] : me.world.of<Crowd>().people) all.push_back(who);
  all.push_back(personOf(me));
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a["power"].num() > b["power"].num(); });
  return all;
}

/// Seasons by their number: three months each in the game's calendar, 0 is the winter of the year 0.
constexpr int64_t kZone = 8 * 3600;
int64_t seasonAt(int64_t time) {
  const std::time_t there = time / 1000 + kZone;
  const std::tm date = *std::gmtime(&there);
  return (1900 + date.tm_year) * 4 + date.tm_mon / 3 + 1;
}
int64_t beginOf(int64_t season) {
  std::tm first{};
  first.tm_year = int((season - 1) / 4) - 1900, first.tm_mon = int((season - 1) % 4) * 3, first.tm_mday = 1;
  return (timegm(&first) - kZone) * 1000;
}
bool isNow(int64_t season) { return season == seasonAt(deviceTime()); }

/// What others have done in a season by now, of what they do in a whole one. There were no wars before the server began.
int64_t shareOf(const Player& me, int64_t season, int64_t whole) {
  const int64_t begin = beginOf(season), end = beginOf(season + 1);
  return whole * std::max<int64_t>(0, std::min(end, deviceTime()) - std::max(begin, me.user["serverStartTime"].num())) / (end - begin);
}

Value byWins(Value::List ranks) {
  std::stable_sort(ranks.begin(), ranks.end(), [](auto& a, auto& b) { return a["win"].num() > b["win"].num(); });
  return Value::list(std::move(ranks));
}

/// Its general, who was another one of its best in earlier seasons.
Value generalOf(Player& me, const Value::List& fighters, int64_t country, int64_t season) {
  constexpr int64_t kGeneral = 1;
  if (isNow(season)) return officialOf(me, country, kGeneral)["userName"].text();
  for (int64_t place = season % 4; auto& who : fighters)
    if (who["countryId"].num() == country && !(who["userId"] == me.user["userId"]) && !place--) return who["userName"];
  return "";
}

Value countriesOf(Player& me, int64_t season) {
  const auto fighters = fightersOf(me);
  Value::List ranks;
  for (int64_t n = 0; n < 3; n++) {
    const int64_t id = 1 + (n + season) % 3;
    Value& rank = ranks.emplace_back(Value{{"countryId", id}, {"jiangJunName", generalOf(me, fighters, id, season)}});
    for (auto [deed, whole] : {std::pair("win", 31 - n * 6 - season % 4), {"fail", 4 + n * 5}, {"occupyNum", 9 - n * 2}})
      rank.set(deed, shareOf(me, season, whole) + (isNow(season) ? me.of<WarDay>().countries[id][deed].num() : 0));
  }
  return byWins(std::move(ranks));
}

Value guildsOf(Player& me, int64_t season) {
  Value::List ranks;
  for (int64_t n = 0; auto& card : guildCards(me)) {
    int64_t won = shareOf(me, season, std::max<int64_t>(0, 17 - n * 2 - season % 4)), lost = shareOf(me, season, 2 + n++);
    if (const Value& led = me.of<WarDay>().guilds[card["guildId"].num()]; isNow(season)) won += led["win"].num(), lost += led["fail"].num();
    if (card["guildId"] == me.user["guildId"]) {
      const auto& own = me.of<Guild>();
      if (own.founded && !isNow(season)) continue;  // there was none yet
      if (own.founded) won = lost = 0;
      if (isNow(season)) won += own.won, lost += own.lost;
    }
    ranks.push_back({{"countryId", card["countryId"]}, {"guildName", card["guildName"]}, {"guildLeader", card["leaderName"]}, {"win", won}, {"fail", lost}});
  }
  return byWins(std::move(ranks));
}

/// All who have done something of that kind, the best first; of those who have done nothing yet, the strongest.
Value::List playersOf(Player& me, size_t measure, int64_t season) {
  constexpr int64_t kWorth[] = {60, 2, 1};  // power for one of what is measured
  Value::List ranks;
  for (const auto fighters = fightersOf(me); auto& who : fighters) {
    const bool own = who["userId"] == me.user["userId"];
    const Value& his = me.of<WarDay>().season;
    if (own && (!isNow(season) || !his[kMeasures[measure]].num())) continue;
    Value row{{"userId", who["userId"]}, {"userName", who["userName"]}, {"countryId", who["countryId"]}};
    const int64_t power = who["power"].num();
    row.set(kMeasures[measure], own ? his[kMeasures[measure]].num() : shareOf(me, season, (power - season % 4 * 700) / kWorth[measure]));
    row.set("activeSorce", own ? his["activeSorce"].num() : shareOf(me, season, power / 20));
    ranks.push_back(row);
  }
  std::stable_sort(ranks.begin(), ranks.end(), [&](auto& a, auto& b) { return a[kMeasures[measure]].num() > b[kMeasures[measure]].num(); });
  return ranks;
}

Value seasonRank(Player& me, const Value& ask) {
  constexpr size_t kMost = 25;
  const int64_t current = seasonAt(deviceTime()), kind = ask["rankType"].num();
  const int64_t season = ask.has("season") ? current - (current - ask["season"].num()) % 4 : current;
  Value reply{{"rankType", kind}, {"currSeason", current % 4}, {"currYear", (current - 1) / 4}};
  if (beginOf(season + 1) <= me.user["serverStartTime"].num()) return reply;
  if (kind == 1) reply.set("countryRanks", countriesOf(me, season));
  if (kind == 2) reply.set("guildRanks", guildsOf(me, season));
  if (kind == 3) {
    const size_t measure = size_t(std::clamp<int64_t>(ask["type"].num(), 1, 3)) - 1;
    auto ranks = playersOf(me, measure, season);
    std::erase_if(ranks, [&](auto& row) { return row[kMeasures[measure]].num() <= 0; });
    if (ranks.size() > kMost) ranks.resize(kMost);
    reply.set("userRanks", Value::list(ranks));
  }
  return reply;
}

const Area warRanks([] {
  atMidnight([](Player& me) {
    if (seasonAt(deviceTime()) == seasonAt(deviceTime() - 1)) return;
    if (auto* day = me.find<WarDay>()) day->season = Value::table(), day->countries.clear(), day->guilds.clear();
    if (auto* guild = me.find<Guild>()) guild->won = guild->lost = 0;
  });
  on("GetWarRank", warRank);
  on("GetSeasonRank", seasonRank);
});
}  // namespace

Value seasonRanks(Player& me, int64_t type) { return Value::list(playersOf(me, size_t(type) - 1, seasonAt(deviceTime()))); }
