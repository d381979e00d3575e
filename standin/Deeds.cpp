/*
 * Tells how far a player has come towards a goal, and counts what he does. howFar looks a goal up
 * in kHas first, whose measures read the player's present state; what isn't there is a deed, and
 * its number comes from the counters in Deeds, under the name that kDid gives or else the goal's
 * own. Those counters start from the player's "deeds" table, grow through count and countRequest,
 * and lose the day's part when renew runs. hasReached compares the outcome with the number wanted.
 */
#include "Deeds.h"

#include <algorithm>

#include "Requests.h"

namespace {
/// The most that any of his heroes has of something.
template <class Measure> int64_t best(const Player& me, Measure measure) {
  int64_t most = 0;
  for (auto& [id, hero] : me.heroes) most = std::max<int64_t>(most, measure(hero));
  return most;
}

int64_t worn(const Value& slots) {
  return std::count_if(slots.items().begin(), slots.items().end(), [](auto& slot) { return slot["entId"].num() > 0; });
}
int64_t highest(const Value& slots) {
  int64_t level = 0;
  for (auto& slot : slots.items()) level = std::max(level, slot["lv"].num());
  return level;
}

/// How many fates his line-up has: all heroes whom one names stand in it.
int64_t fatesOf(Player& me) {
  constexpr int64_t kCompanions = 1;
  std::vector<int64_t> kinds;
  for (auto& id : me.troop["heroIds"].items()) kinds.push_back(me.heroes.get(id.num())["sysHeroId"].num());
  int64_t fates = 0;
  // The count goes by hero: a fate that two heroes of the line-up both list counts twice. One with
  // empty `reqIds` counts as well, since all_of holds for an empty list.
  for (auto kind : kinds)
    for (auto id : tables.takeConfig("config/Data/hero/SysHero", kind).ids("heroFateIds")) {
      const Row fate = tables.takeConfig("config/Data/hero/HeroFate", id);
      const auto needed = fate.ids("reqIds");
      fates += fate.num("type") == kCompanions && std::all_of(needed.begin(), needed.end(), [&](auto one) { return std::ranges::count(kinds, one); });
    }
  return fates;
}

using Measure = int64_t (*)(Player& me, int64_t of);
// `of` matters to QCT_PassOne and QCT_BuildingLv; the others ignore it. QCT_PassOne gives 1 or 0:
// stage 100001 is compared with maxSceneId_2, 100000 still with maxSceneId_1.
const std::map<std::string, Measure> kHas{
    {"QCT_PassOne", [](Player& me, int64_t stage) -> int64_t { return me.user[stage > 100000 ? "maxSceneId_2" : "maxSceneId_1"].num() >= stage; }},
    {"QCT_UserLv", [](Player& me, int64_t) { return me.user["usrLv"].num(); }},
    {"QCT_Tower", [](Player& me, int64_t) { return me.user["towerStageId"].num(); }},
    {"QCT_Guild", [](Player& me, int64_t) -> int64_t { return me.user["guildId"].num() > 0; }},
    {"QCT_Arena", [](Player& me, int64_t) { return bestRankOf(me); }},
    {"QCT_Friend", [](Player& me, int64_t) { return friendsOf(me); }},
    {"QCT_BuildingLv",
     [](Player& me, int64_t kind) {
  const auto* building = me.buildings.find("buiEntId", kind);
  return building ? (*building)["level"].num() : 0;
}},
    {"QCT_HeroNum", [](Player& me, int64_t) { return int64_t(me.heroes.size()); }},
    {"QCT_HeroLv", [](Player& me, int64_t) { return best(me, [](auto& hero) { return hero["level"].num(); }); }},
    {"QCT_Star", [](Player& me, int64_t) { return best(me, [](auto& hero) { return hero["star"].num(); }); }},
    {"QCT_Equip", [](Player& me, int64_t) { return best(me, [](auto& hero) { return worn(hero["heroEquipList"]); }); }},
    {"QCT_EquipLv", [](Player& me, int64_t) { return best(me, [](auto& hero) { return highest(hero["heroEquipList"]); }); }},
    {"QCT_Gem", [](Player& me, int64_t) { return best(me, [](auto& hero) { return worn(hero["heroGemList"]); }); }},
    {"QCT_Fate", [](Player& me, int64_t) { return fatesOf(me); }},
    {"Fief",
     [](Player& me, int64_t) { return me.user["fiefId"].num() ? tables.takeConfig("config/Data/battle/Fief", me.user["fiefId"]).num("color") + 2 : 0; }},
};
const std::map<std::string, const char*> kDid{
    {"QCT_Tech", "Tech"}, {"QCT_Donate", "DonateResource"}, {"QCT_UseItem", "UseItem"}, {"QCT_GoldBase", "BuildBase"}};

int64_t numberOf(const std::map<std::string, int64_t>& counts, const std::string& deed) {
  const auto count = counts.find(deed);
  return count == counts.end() ? 0 : count->second;
}

const Area deeds([] { atMidnight(&Deeds::renew); });
}  // namespace

Deeds::Deeds(const Player& me) {
  const Value past = me.begins("deeds");
  // "before" goes into the totals alone, "today" through count into both: 5 before and 2 today
  // make 7 in all. The order matters, as this loop assigns and would overwrite what count had
  // added.
  for (auto& [deed, times] : past["before"].fields()) all[deed.text()] = times.num();
  for (auto& [deed, times] : past["today"].fields()) count(deed.text(), times.num());
}

void Deeds::count(const std::string& deed, int64_t times) {
  // Zero or negative times change nothing, so a counter can't fall here.
  if (times < 1) return;
  all[deed] += times;
  ofToday[deed] += times;
}

void Deeds::countRequest(const std::string& request, const Value& ask) {
  const auto number = [&](const char* field) { return ask.has(field) ? ask[field].num() : 0; };
  // `ten` outweighs the numbers; without it the greatest of 1, `num` and `sweepNum` counts. `num`
  // 3 gives 3, a request with none of them 1.
  if (!request.starts_with("Get")) count(request, number("ten") ? 10 : std::max<int64_t>({1, number("num"), number("sweepNum")}));
}

int64_t Deeds::inAll(const std::string& deed) const { return numberOf(all, deed); }
int64_t Deeds::today(const std::string& deed) const { return numberOf(ofToday, deed); }

int64_t howFar(Player& me, const std::string& goal, int64_t of) {
  if (const auto has = kHas.find(goal); has != kHas.end()) return has->second(me, of);
  const auto did = kDid.find(goal);
  return me.of<Deeds>().inAll(did == kDid.end() ? goal : did->second);
}

bool hasReached(Player& me, const std::string& goal, int64_t num, int64_t of) {
  const auto far = howFar(me, goal, of);
  // For these two a smaller number is better, and 0 doesn't count as reached: with `num` 10, a
  // rank of 5 passes, 11 and 0 don't.
  return goal == "QCT_Arena" || goal == "Fief" ? far > 0 && far <= num : far >= num;
}
