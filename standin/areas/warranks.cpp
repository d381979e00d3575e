// Who did what in a war that is over, and how all stand in the country wars of a season.
#include <algorithm>
#include <ctime>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kActive = 5;  // after the three kinds of troops, each with its measure
const char* const kMeasures[] = {"win", "hp", "food"};
constexpr int64_t kBest[] = {86, 42000, 12600};

/// The player is the fifth, the others change with the list.
Value whoIs(Player& me, int64_t place, int64_t list) {
  return place == 4 ? personOf(me) : me.world.of<Crowd>().people.get(2001 + (place * 5 + list) % 60);
}

Value rowOf(const Value& who) { return Value{{"userId", who["userId"]}, {"userName", who["userName"]}, {"countryId", who["countryId"]}}; }

void addActivity(Value& row, int64_t n) {
  int64_t sum = 0;
  Value deeds;
  for (Row kind : tables.takeConfig("config/Data/battle/WarActive")) {
    const int64_t num = 24 - n - kind.num("id") * (n % 3 + 1);
    if (num <= 0) continue;
    deeds.push(Value{{"id", kind.num("id")}, {"num", num}});
    sum += num * kind.num("sorce");
  }
  row.set("activeSorce", sum);
  row.set("actNums", deeds);
}

Value warRank(Player& me, const Value& ask) {
  const int64_t type = ask["type"].num();
  if (type != kActive && (type < 1 || type > 3)) throw Refusal("没有这个排名");
  Value::List ranks;
  for (int64_t n = 0; n < 12; n++) {
    Value row = rowOf(whoIs(me, n, type + ask["cityId"].num()));
    if (type == kActive) addActivity(row, n);
    else row.set(kMeasures[type - 1], kBest[type - 1] / (n + 1));
    row.set("extraRwd", n < 3 ? 300 - n * 100 : 0);
    ranks.push_back(row);
  }
  std::stable_sort(ranks.begin(), ranks.end(), [](auto& a, auto& b) { return a["activeSorce"].num() > b["activeSorce"].num(); });
  return Value{{"type", type}, {"ranks", Value::list(ranks)}};
}

Value seasonRank(Player& me, const Value& ask) {
  const std::time_t now = deviceTime() / 1000;
  const std::tm* day = std::gmtime(&now);
  const int64_t current = (day->tm_mon / 3 + 1) % 4, season = ask.has("season") ? ask["season"].num() : current, kind = ask["rankType"].num();
  Value reply{{"rankType", kind}, {"currSeason", current}, {"currYear", 1900 + day->tm_year}};
  Value ranks;
  if (kind == 1) {
    for (int64_t n = 0; n < 5; n++)
      ranks.push(Value{{"countryId", 1 + (n + season) % 5}, {"jiangJunName", whoIs(me, n, season)["userName"]}, {"win", 31 - n * 6}, {"fail", 4 + n * 5}, {"occupyNum", 9 - n * 2}});
    reply.set("countryRanks", ranks);
  } else if (kind == 2) {
    std::vector<std::string> seen;
    for (auto& [id, who] : me.world.of<Crowd>().people) {
      const std::string guild = who["guildName"].text();
      if (guild.empty() || std::find(seen.begin(), seen.end(), guild) != seen.end()) continue;
      const int64_t n = int64_t(seen.size());
      seen.push_back(guild);
      ranks.push(Value{{"countryId", who["countryId"]}, {"guildName", guild}, {"guildLeader", who["userName"]}, {"win", 17 - n * 2 - season}, {"fail", 2 + n}});
    }
    reply.set("guildRanks", ranks);
  } else if (kind == 3) {
    const size_t measure = size_t(std::clamp<int64_t>(ask["type"].num(), 1, 3)) - 1;
    for (int64_t n = 0; n < 25; n++) {
      Value row = rowOf(whoIs(me, n, season + int64_t(measure)));
      row.set(kMeasures[measure], kBest[measure] * 9 / (n + 3));
      row.set("activeSorce", 2400 - n * 80 - season * 10);
      ranks.push(row);
    }
    reply.set("userRanks", ranks);
  }
  return reply;
}

const Area warRanks([] {
  on("GetWarRank", warRank);
  on("GetSeasonRank", seasonRank);
});
}  // namespace
