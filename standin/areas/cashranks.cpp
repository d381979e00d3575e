// Who has recharged or spent most: twenty players on two pages, the first of which is asked for as 0. When it ends, letters bring the awards.
#include <algorithm>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Letters.h"
#include "standin/Requests.h"

namespace {
constexpr size_t kPlaces = 20;
const std::pair<size_t, size_t> kSteps[] = {{1, 1}, {2, 3}, {4, 10}, {11, kPlaces}};  // places with the same award

/// One of the two rankings: the first of the others in it, and his own sum.
struct Kind {
  const char *request, *name;
  size_t first;
  int64_t (*ownCash)(Player& me, int64_t round);
};
const Kind kKinds[] = {{"GetRechargeRankAct", "充值排名", 0, ingotsPaid}, {"GetConsumeRankAct", "消费排行", 1, ingotsSpent}};

Value awardOf(size_t from) { return awardItems(40050014 - int64_t(from)); }

/// The highest nobles pay most, each round others first, and more until its end. He stands where his own sum puts him.
std::vector<Value> ranked(Player& me, const Kind& kind, int64_t round) {
  std::vector<Value> nobles, all;
  for (auto& [id, who] : me.world.of<Crowd>().people) nobles.push_back(who);
  std::stable_sort(nobles.begin(), nobles.end(), [](auto& a, auto& b) { return a["vipLv"].num() > b["vipLv"].num(); });
  constexpr double kRound = double(kRoundDays) * 86400000, kFirst = .05;  // the share that is paid at once
  const double left = round < roundOf(me) ? 0 : double(roundEnd(me) - deviceTime()) / kRound, paid = 1 - left * (1 - kFirst);
  for (size_t i = 0; i < kPlaces; i++) {
    all.push_back(nobles[kind.first + 2 * ((i + 3 * size_t(round)) % kPlaces)]);
    all.back().set("cashNum", int64_t(paid * double(2880 - 120 * i)) * 10);
  }
  Value own = me.user;
  own.set("cashNum", kind.ownCash(me, round));
  all.insert(std::find_if(all.begin(), all.end(), [&](auto& who) { return who["cashNum"].num() < own["cashNum"].num(); }), own);
  all.resize(kPlaces);
  return all;
}

Value view(Player& me, const Kind& kind, const Value& ask) {
  constexpr size_t kPage = 10;
  const auto page = size_t(std::max<int64_t>(1, ask["pageNo"].num()));
  Value awards = Value::list(), ranks = Value::list();
  for (const auto& [from, to] : kSteps) awards.push({{"startRank", from}, {"endRank", to}, {"itemList", awardOf(from)}});
  const auto all = ranked(me, kind, roundOf(me));
  for (size_t place = (page - 1) * kPage + 1; place <= std::min(all.size(), page * kPage); place++) {
    Value row{{"rankId", place}, {"iconId", all[place - 1]["icon"]}};
    for (auto field : {"userName", "countryId", "vipLv", "guildName", "cashNum"}) row.set(field, all[place - 1][field]);
    ranks.push(row);
  }
  Value info{{"awardList", awards}, {"endDttm", roundEnd(me)}, {"myCash", kind.ownCash(me, roundOf(me))}, {"actId", 8}};
  if (ranks.size()) info.set("rankList", ranks);
  return {{"info", info}};
}

/// Those of the round that ended with yesterday.
void reward(Player& me) {
  if (daysHere(me) <= 1 || (daysHere(me) - 1) % kRoundDays) return;
  for (auto& kind : kKinds) {
    const auto all = ranked(me, kind, roundOf(me) - 1);
    const auto own = std::find_if(all.begin(), all.end(), [&](auto& who) { return who["userId"] == me.user["userId"]; });
    const auto place = size_t(own - all.begin()) + 1;
    for (const auto& [from, to] : kSteps)
      if (place >= from && place <= to)
        sendGift(me, "活动奖励", "恭喜主公在" + std::string(kind.name) + "中荣获第" + std::to_string(place) + "名，特奉上奖励！", awardOf(from));
  }
}

const Area cashRanks([] {
  for (auto& kind : kKinds) on(kind.request, [&kind](Player& me, const Value& ask) { return view(me, kind, ask); });
  atMidnight(reward);
});
}  // namespace
