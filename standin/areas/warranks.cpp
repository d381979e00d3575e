// Who did what in a war that is over, and how all stand in the country wars of a season.
#include <algorithm>
#include <ctime>

#include "engine/Clock.h"
#include "standin/Crowd.h"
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

Value byWins(Value::List ranks) {
  std::stable_sort(ranks.begin(), ranks.end(), [](auto& a, auto& b) { return a["win"].num() > b["win"].num(); });
  return Value::list(std::move(ranks));
}

Value countriesOf(Player& me, const Value::List& fighters, int64_t season) {
  Value::List ranks;
  for (int64_t n = 0; n < 3; n++) {
    const int64_t id = 1 + (n + season) % 3;
    const auto general = std::find_if(fighters.begin(), fighters.end(), [&](auto& who) { return who["countryId"].num() == id; });
    Value& rank = ranks.emplace_back(
        Value{{"countryId", id}, {"jiangJunName", (*general)["userName"]}, {"win", 31 - n * 6}, {"fail", 4 + n * 5}, {"occupyNum", 9 - n * 2}});
    for (auto deed : {"win", "fail", "occupyNum"})
      if (!season) raise(rank, deed, me.of<WarDay>().countries[id][deed].num());
  }
  return byWins(std::move(ranks));
}

Value guildsOf(Player& me, int64_t season) {
  Value::List ranks;
  for (int64_t n = 0; auto& card : guildCards(me)) {
    int64_t won = std::max<int64_t>(0, 17 - n * 2 - season), lost = 2 + n++;
    if (card["guildId"] == me.user["guildId"]) {
      const auto& own = me.of<Guild>();
      if (own.founded && season) continue;  // there was none yet
      if (own.founded) won = lost = 0;
      if (!season) won += own.won, lost += own.lost;
    }
    ranks.push_back({{"countryId", card["countryId"]}, {"guildName", card["guildName"]}, {"guildLeader", card["leaderName"]}, {"win", won}, {"fail", lost}});
  }
  return byWins(std::move(ranks));
}

Value playersOf(Player& me, const Value::List& fighters, size_t measure, int64_t season) {
  constexpr int64_t kWorth[] = {800, 2, 8};  // power for one of what is measured
  constexpr size_t kMost = 25;
  Value::List ranks;
  for (auto& who : fighters) {
    const bool own = who["userId"] == me.user["userId"];
    if (own && season) continue;
    Value row{{"userId", who["userId"]}, {"userName", who["userName"]}, {"countryId", who["countryId"]}};
    const Value& his = me.of<WarDay>().season;
    row.set(kMeasures[measure], own ? his[kMeasures[measure]].num() : (who["power"].num() - season * 700) / kWorth[measure]);
    row.set("activeSorce", own ? his["activeSorce"].num() : who["power"].num() / 20);
    if (row[kMeasures[measure]].num() > 0) ranks.push_back(row);
  }
  std::stable_sort(ranks.begin(), ranks.end(), [&](auto& a, auto& b) { return a[kMeasures[measure]].num() > b[kMeasures[measure]].num(); });
  if (ranks.size() > kMost) ranks.resize(kMost);
  return Value::list(ranks);
}

/// In the game's calendar.
std::tm dateAt(int64_t time) {
  constexpr int64_t kZone = 8 * 3600;
  const std::time_t there = time / 1000 + kZone;
  return *std::gmtime(&there);
}
int64_t seasonAt(int64_t time) { return (dateAt(time).tm_mon / 3 + 1) % 4; }

Value seasonRank(Player& me, const Value& ask) {
  const int64_t current = seasonAt(deviceTime()), kind = ask["rankType"].num();
  const int64_t ago = ask.has("season") ? (current - ask["season"].num() + 4) % 4 : 0;
  Value reply{{"rankType", kind}, {"currSeason", current}, {"currYear", 1900 + dateAt(deviceTime()).tm_year}};
  if (kind == 1) reply.set("countryRanks", countriesOf(me, fightersOf(me), ago));
  if (kind == 2) reply.set("guildRanks", guildsOf(me, ago));
  if (kind == 3) reply.set("userRanks", playersOf(me, fightersOf(me), size_t(std::clamp<int64_t>(ask["type"].num(), 1, 3)) - 1, ago));
  return reply;
}

const Area warRanks([] {
  atMidnight([](Player& me) {
    if (seasonAt(deviceTime()) == seasonAt(deviceTime() - 1)) return;
    if (auto* day = me.find<WarDay>()) day->season = Value::table(), day->countries.clear();
    if (auto* guild = me.find<Guild>()) guild->won = guild->lost = 0;
  });
  on("GetWarRank", warRank);
  on("GetSeasonRank", seasonRank);
});
}  // namespace

Value seasonRanks(Player& me, int64_t type) { return playersOf(me, fightersOf(me), size_t(type) - 1, 0); }
