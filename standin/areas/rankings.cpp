// Rankings of players, of guilds, and of the floors of the tower. Everybody stands where his own numbers put him.
#include <algorithm>

#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Guild.h"
#include "standin/Letters.h"
#include "standin/Requests.h"

namespace {
constexpr size_t kPage = 10;

Value rowOf(const Value& who, size_t rank) {
  Value user{{"combatPower", who["power"]}, {"rankId", rank}, {"userLv", who["usrLv"]}, {"guildName", who["guildName"]}};
  for (auto field : {"userId", "userName", "icon", "vipLv", "countryId"}) user.set(field, who[field]);
  return Value{
      {"userInfo", user}, {"towerNum", who["towerNum"]}, {"rangValue", who["rangeValue"]}, {"fiefId", who["fiefId"]}, {"fiefCityId", who["fiefCityId"]}};
}

/// What a ranking of players goes by; who has nothing of it isn't in there.
using Measure = int64_t (*)(const Value& who);
int64_t floors(const Value& who) { return who["towerNum"].num(); }
int64_t power(const Value& who) { return who["power"].num(); }
int64_t splendour(const Value& who) { return who["rangeValue"].num(); }
int64_t estate(const Value& who) {
  constexpr int64_t kPoorest = 12;  // the richest fiefs have the smallest numbers
  return who["fiefId"].num() ? kPoorest - tables.takeConfig("config/Data/battle/Fief", who["fiefId"]).num("color") : 0;
}

template <Measure measure> Value::List players(Player& me, int64_t country) {
  constexpr int64_t kSplendour = 38;  // of other cities, for each level
  std::vector<Value> all{personOf(me)};
  for (auto& [id, who] : me.world.of<Crowd>().people) all.push_back(who), all.back().set("rangeValue", who["usrLv"].num() * kSplendour);
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return measure(a) > measure(b); });
  Value::List rows;
  for (size_t rank = 1; rank <= all.size() && measure(all[rank - 1]) > 0; rank++)
    if (!country || all[rank - 1]["countryId"].num() == country) rows.push_back(rowOf(all[rank - 1], rank));
  return rows;
}

/// The tower's first week, in which each country has a ranking of its own.
Value::List climbers(Player& me, int64_t country) {
  Value::List rows = players<floors>(me, country);
  for (size_t i = 0; i < rows.size(); i++) {
    Value user = rows[i]["userInfo"];
    user.set("rankId", i + 1);
    rows[i].set("userInfo", user);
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

/// The rank of his own row, or of his guild's; 0 if there is none.
int64_t ownRank(const Player& me, const Value::List& rows) {
  for (auto& row : rows) {
    if (row["userInfo"]["userId"] == me.user["userId"]) return row["userInfo"]["rankId"].num();
    if (me.user["guildId"].num() && row["guildId"] == me.user["guildId"]) return row["rankId"].num();
  }
  return 0;
}

void rank(const char* request, const char* search, Ranked ranked) {
  const auto isFirstWeek = [](const Value& ask) { return ask.has("type") && ask["type"].num() == 2; };  // the tower's alone have a type
  const auto ofPlayer = [=](Player& me, const Value& ask) { return isFirstWeek(ask) ? climbers(me, me.user["countryId"].num()) : ranked(me, 0); };
  on(request, [=](Player& me, const Value& ask) {
    const auto country = ask["countryId"].num();
    return answer(isFirstWeek(ask) ? climbers(me, country) : ranked(me, country), ask["pageNo"].num(), ownRank(me, ofPlayer(me, ask)));
  });
  on(search, [=](Player& me, const Value& ask) {
    const auto rows = ofPlayer(me, ask);
    const int64_t own = ownRank(me, rows);
    for (size_t i = 0; i < rows.size(); i++) {
      const Value& row = rows[i];
      const bool found = ask.has("name") ? row["userInfo"]["userName"] == ask["name"] || row["guildName"] == ask["name"] : own == int64_t(i) + 1;
      if (!found) continue;
      Value reply = answer(rows, int64_t(i / kPage) + 1, own);
      reply.set("targetRankId", i + 1);
      return reply;
    }
    return Value{{"myRank", own}};
  });
}

/// The highest floors with those who have beaten their guards, the strongest first.
Value conquered(Player& me, bool own) {
  constexpr int64_t kHighest = 150, kFloors = 24;
  constexpr size_t kBest = 3;
  Value::List climbers;
  for (auto& [id, who] : me.world.of<Crowd>().people) climbers.push_back(who);
  climbers.push_back(personOf(me));
  std::stable_sort(climbers.begin(), climbers.end(), [](auto& a, auto& b) { return power(a) > power(b); });
  Value all = Value::list();
  for (int64_t floor = kHighest; floor > 0 && all.size() < size_t(kFloors); floor--) {
    Value best = Value::list();
    bool his = false;
    for (auto& who : climbers) {
      if (floors(who) < floor || best.size() == kBest) continue;
      his |= who["userId"] == me.user["userId"];
      best.push({{"userInfo", rowOf(who, best.size() + 1)["userInfo"]}, {"towerPower", who["power"]}});
    }
    if (!best.size() || (own && !his)) continue;
    const Value& first = best.at(0)["userInfo"];
    all.push({{"stageId", floor}, {"firstName", first["userName"]}, {"firstCountryId", first["countryId"]}, {"infoList", best}});
  }
  return all;
}

/// The tower's first week is over.
void rewardClimber(Player& me) {
  constexpr int64_t kWeek = 7;
  if (daysHere(me) != kWeek + 1) return;
  const auto place = ownRank(me, climbers(me, me.user["countryId"].num()));
  for (auto award : tables.requireConfig("config/Data/main/sevendaystowerrankaward"))
    if (award.num("startRank") <= place && place <= award.num("endRank"))
      sendGift(me, "活动奖励", "恭喜主公在真武勇士中荣获第" + std::to_string(place) + "名，特奉上奖励！", awardItems(award.num("dropPackId")));
}

const Area rankings([] {
  atMidnight(rewardClimber);
  rank("GetTowerRank", "GetTowerRankByName", players<floors>);
  rank("GetRangValueRank", "GetRangeValueRankByName", players<splendour>);
  rank("GetFiefRank", "GetFiefRankByName", players<estate>);
  rank("GetAenaRank", "GetAenaRankByName", players<power>);
  rank("GetGuildRank", "GetGuildRankByName", guilds);
  on("GetChallengeRank", [](Player& me, const Value& ask) {
    const Value all = conquered(me, false);
    return Value{{"infoList", page(all, ask["pageNo"])}, {"sumPage", (all.size() + kPage - 1) / kPage}, {"isHaveMyRank", conquered(me, true).size() > 0}};
  });
  on("GetMyChallengeRank", [](Player& me, const Value&) { return answerWith("infoList", conquered(me, true)); });
});
}  // namespace
