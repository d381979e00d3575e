// Who has recharged or spent most: twenty players on two pages, the first of which is asked for as 0.
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Requests.h"

namespace {
void rank(const char* request, int64_t first, int64_t (*ownCash)(Player& me)) {
  on(request, [=](Player& me, const Value& ask) {
    constexpr int64_t kPage = 10;
    const auto page = std::max<int64_t>(1, ask["pageNo"].num());
    Value awards = Value::list(), ranks = Value::list();
    for (const auto& [from, to] : {std::pair{1, 1}, {2, 3}, {4, 10}, {11, 20}})
      awards.push({{"startRank", from}, {"endRank", to}, {"itemList", awardItems(40050014 - from)}});
    for (auto place = (page - 1) * kPage + 1; page <= 2 && place <= page * kPage; place++) {
      const auto& who = me.world.of<Crowd>().people.get(first + place);
      ranks.push({{"rankId", place},
                  {"userName", who["userName"]},
                  {"countryId", who["countryId"]},
                  {"vipLv", who["vipLv"]},
                  {"iconId", who["icon"]},
                  {"guildName", who["guildName"]},
                  {"cashNum", 30000 - place * 1200}});
    }
    Value info{{"awardList", awards}, {"endDttm", roundEnd(me)}, {"myCash", ownCash(me)}, {"actId", 8}};
    if (ranks.size()) info.set("rankList", ranks);
    return Value{{"info", info}};
  });
}

const Area cashRanks([] {
  rank("GetRechargeRankAct", 2000, ingotsPaid);
  rank("GetConsumeRankAct", 2030, ingotsSpent);
});
}  // namespace
