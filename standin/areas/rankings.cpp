// Rankings: 27 players, with the asker at the seventeenth place, guilds, and the floors of the tower.
#include "standin/Crowd.h"
#include "standin/Guild.h"
#include "standin/Requests.h"

namespace {
constexpr size_t kRanked = 27, kMine = 17, kPage = 10;

Value rowOf(const Value& who, size_t rank) {
  Value user{{"combatPower", who["power"]}, {"rankId", rank}};
  for (auto field : {"userId", "userName", "icon", "vipLv", "countryId", "userLv"}) user.set(field, who[field]);
  user.set("userLv", who["usrLv"]);
  user.set("guildName", who["guildName"]);
  return Value{{"userInfo", user},
               {"towerNum", 151 - rank},
               {"rangValue", 3000 - int64_t(rank) * 40},
               {"fiefId", 1 + int64_t(rank) % 8},
               {"fiefCityId", 3}};
}

Value::List players(Player& me, int64_t country) {
  Value::List rows;
  for (size_t rank = 1; rank <= kRanked; rank++) {
    const Value row = rowOf(rank == kMine ? personOf(me) : me.world.of<Crowd>().people.get(2000 + int64_t(rank)), rank);
    if (!country || row["userInfo"]["countryId"].num() == country) rows.push_back(row);
  }
  return rows;
}

/// The tower's first week, in which each country has a ranking of its own.
constexpr size_t kMineInWeek = 13;
Value::List climbers(Player& me, int64_t country) {
  Value::List rows;
  for (auto& [id, who] : me.world.of<Crowd>().people) {
    if (rows.size() == kRanked) break;
    if (rows.size() + 1 == kMineInWeek && country == me.user["countryId"].num()) rows.push_back(rowOf(personOf(me), kMineInWeek));
    if (who["countryId"].num() == country) rows.push_back(rowOf(who, rows.size() + 1));
  }
  return rows;
}

Value::List guilds(Player& me, int64_t country) {
  Value::List rows;
  int64_t rank = 0;
  for (auto& card : guildCards(me)) {
    rank++;
    if (country && card["countryId"].num() != country) continue;
    Value row{{"rankId", rank}, {"curNum", card["memberNum"]}, {"introduction", card["guildIntroduction"]}, {"flag", card["guildFlag"]}};
    for (auto field : {"guildId", "guildName", "guildLv", "countryId", "leaderName", "maxNum", "construction", "flagTypeId"}) row.set(field, card[field]);
    rows.push_back(row);
  }
  return rows;
}

Value answer(const Value::List& rows, int64_t number, int64_t myRank) {
  Value reply{{"pageNo", number}, {"sumPage", (rows.size() + kPage - 1) / kPage}, {"myRank", myRank}};
  if (const Value found = page(Value::list(rows), number); found.size()) reply.set("infoList", found);
  return reply;
}

using Ranked = Value::List (*)(Player& me, int64_t country);
void rank(const char* request, const char* search, Ranked ranked, int64_t mine) {
  constexpr int kFirstWeek = 2;
  on(request, [=](Player& me, const Value& ask) {
    const auto country = ask["countryId"].num();
    if (ask["type"].num() == kFirstWeek) return answer(climbers(me, country), ask["pageNo"].num(), kMineInWeek);
    return answer(ranked(me, country), ask["pageNo"].num(), mine);
  });
  on(search, [=](Player& me, const Value& ask) {
    const bool week = ask["type"].num() == kFirstWeek;
    const auto rows = week ? climbers(me, me.user["countryId"].num()) : ranked(me, 0);
    const Value name = ask.has("name") ? ask["name"] : me.user["userName"];
    for (size_t i = 0; i < rows.size(); i++)
      if (rows[i]["userInfo"]["userName"] == name || rows[i]["guildName"] == name) {
        Value reply = answer(rows, int64_t(i / kPage) + 1, week ? int64_t(kMineInWeek) : mine);
        reply.set("targetRankId", i + 1);
        return reply;
      }
    return Value{{"myRank", mine}};
  });
}

Value floors(Player& me, bool own) {
  Value all;
  for (int64_t i = 0; i < 24; i++) {
    Value best;
    for (int64_t n = 0; n < 1 + i % 3; n++)
      best.push(Value{{"userInfo", rowOf(i % 6 == 2 && n == 1 ? personOf(me) : me.world.of<Crowd>().people.get(2001 + i + n * 5),
                                         size_t(n) + 1)["userInfo"]},
                      {"towerPower", 500000 - i * 9000 - n * 2000}});
    if (!own || i % 6 == 2)
      all.push(Value{
          {"stageId", 150 - i}, {"firstName", best.at(0)["userInfo"]["userName"]}, {"firstCountryId", 1 + i % 3}, {"infoList", best}});
  }
  return all;
}

const Area rankings([] {
  rank("GetTowerRank", "GetTowerRankByName", players, kMine);
  rank("GetRangValueRank", "GetRangeValueRankByName", players, kMine);
  rank("GetFiefRank", "GetFiefRankByName", players, kMine);
  rank("GetAenaRank", "GetAenaRankByName", players, kMine);
  rank("GetGuildRank", "GetGuildRankByName", guilds, 0);
  on("GetChallengeRank", [](Player& me, const Value& ask) {
    return Value{{"infoList", page(floors(me, false), ask["pageNo"])}, {"sumPage", 3}, {"isHaveMyRank", 1}};
  });
  on("GetMyChallengeRank", [](Player& me, const Value&) { return Value{{"infoList", floors(me, true)}}; });
});
}  // namespace
