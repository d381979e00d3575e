/*
 * Decides where a player may fight and which war suits him best. warOf() brings stored records and
 * message entries into one form, on which the other functions work. placeIn() finds a player's
 * role and side; rapidChoice() takes those places, sorts the allowed wars with comesBefore() and
 * asks sideInNeed() about each until one has a side for him.
 */
#include "game/Data/SignUpRules.h"

#include <random>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"

namespace qel::signup {
namespace {
// Compared with `>`, so a side of exactly ten is not yet crowded. Both the choice of a side and
// the order of the wars use it.
constexpr int64_t kMany = 10;

Row cityRow(int64_t cityId) { return Tools->takeConfig("config/Data/battle/WarCity", cityId); }
// A city without a row in the table gets 100, so that it doesn't pass for rank 0 and come first.
int64_t rankOf(int64_t cityId) {
  constexpr int64_t kLast = 100;
  const Row city = cityRow(cityId);
  return city ? city.num("citytypesort") : kLast;
}

Side sideOf(const data::CWarGuildApplyMsg& side) { return {side.parsed, side.countryId, side.curNum, side.totalPower, side.guildName}; }
Side sideOf(const Value& sides, const char* name) {
  const Value& side = sides[name];
  return {sides.has(name), side["countryId"].num(), side["curNum"].num(), side["totalPower"].num(), side["guildName"].text()};
}

/// The side for one more player: his own if there is room, else the one that needs him. 0: none.
int sideInNeed(const War& war, int own) {
  const Side &atk = war.atk, &def = war.def;
  // Strength counts only once both sides are past ten; with 11 against 10 the numbers of players
  // still decide.
  const bool crowded = atk.players > kMany && def.players > kMany;
  const auto hasRoom = [&](int group) { return war.side(group).there && war.side(group).players < capacity(war.cityId, group); };
  // The two sides add up to 3, so 3 - group is the other one. In a crowded war a side takes him
  // only if it is strictly weaker; equal power gives 0.
  const auto ifWeaker = [&](int group) { return !crowded || war.side(group).power < war.side(kAttack + kDefence - group).power ? group : 0; };
  // While his own side has room the answer is that side or 0, not the other one. A 0 sends
  // rapidChoice() on to the next war.
  if (own && hasRoom(own)) return ifWeaker(own);
  if (hasRoom(kAttack) && hasRoom(kDefence)) {
    // Equal power goes to the defence here, whereas equal numbers below are settled by chance.
    if (crowded) return atk.power < def.power ? kAttack : kDefence;
    if (atk.players == def.players) return std::random_device()() % 2 ? kAttack : kDefence;
    return atk.players < def.players ? kAttack : kDefence;
  }
  return hasRoom(kAttack) ? ifWeaker(kAttack) : hasRoom(kDefence) ? ifWeaker(kDefence) : 0;
}
}  // namespace

War warOf(const data::CCountryCityData& city) { return {city.cityId, sideOf(*city.userApply->atk), sideOf(*city.userApply->def)}; }
War warOf(const Value& entry) { return {entry["cityId"].num(), sideOf(entry["userApply"], "atk"), sideOf(entry["userApply"], "def")}; }

Player himself() { return {KingData->BaseInfoData->countryId, KingData->BaseInfoData->guildName}; }
bool isOfficer() {
  const int64_t post = KingData->BaseInfoData->guildPost;
  return KingData->BaseInfoData->guildId > 0 && (post == 1 || post == 2 || post == 6);
}

Role roleOn(const Side& side, const Player& player) {
  // Has to precede the comparison of names: a player without a guild has "" too and would pass for
  // a member.
  if (!side.there || side.guildName.empty()) return Role::None;
  if (side.guildName == player.guildName) return Role::Member;
  return side.countryId == player.countryId ? Role::OwnHelper : Role::None;
}

Place placeIn(const War& war, const Player& player, bool borders, bool open) {
  const bool attacks = open || borders;  // from afar a city can only be defended
  // The role is the outer loop, so membership on either side beats helping. If his guild defends
  // and another of his country attacks, he gets {Member, kDefence}, although the attack is looked
  // at first.
  for (const Role role : {Role::Member, Role::OwnHelper})
    for (const int group : {kAttack, kDefence})
      if ((attacks || group == kDefence) && roleOn(war.side(group), player) == role) return {role, group};
  // A third country may join only where both sides are held and neither is his own; `open` lifts
  // this condition as well.
  const bool foreign = war.atk.there && war.def.there && war.atk.countryId != player.countryId && war.def.countryId != player.countryId;
  if (open || (borders && foreign)) return {Role::ThirdHelper};
  return {};
}

bool borders(int64_t cityId, const std::vector<int64_t>& held, const Table& neighbours) {
  const auto has = [&](int64_t id) { return std::find(held.begin(), held.end(), id) != held.end(); };
  // A pair may name the city in either column, hence both ways round are tried.
  for (const Row pair : neighbours)
    if ((pair.num("cityId1") == cityId && has(pair.num("cityId2"))) || (pair.num("cityId2") == cityId && has(pair.num("cityId1")))) return true;
  return false;
}

int64_t capacity(int64_t cityId, int group) { return cityRow(cityId).num(group == kAttack ? ColumnName("atkmaxUserNum") : ColumnName("maxUserNum")); }

int sideFor(const War& war, int64_t countryId) {
  if (war.def.there) return war.def.countryId == countryId ? kDefence : war.atk.there ? kAttack : 0;
  return war.atk.there && war.atk.countryId == countryId ? kAttack : 0;
}

bool comesBefore(const War& a, const War& b, int64_t countryId) {
  const auto key = [countryId](const War& war) {
    const int side = sideFor(war, countryId);
    const int64_t players = side ? war.side(side).players : 0;
    // The smallest key comes first: 15 players give -15 and precede 12 with -12, while ten or
    // fewer all give 0 and leave it to the rank. False sorts before true, which puts attacks
    // ahead.
    return std::tuple(players > kMany ? -players : 0, rankOf(war.cityId), side != kAttack);
  };
  return key(a) < key(b);
}

Rapid rapidChoice(const std::vector<War>& wars, const std::vector<Place>& places, int64_t countryId) {
  std::vector<size_t> allowed;
  // Both lists go by the same index, so `places` must be at least as long as `wars`.
  for (size_t i = 0; i < wars.size(); i++)
    if (places[i]) allowed.push_back(i);
  // Stable, so wars with equal keys keep the order in which they were handed in.
  std::stable_sort(allowed.begin(), allowed.end(), [&](size_t a, size_t b) { return comesBefore(wars[a], wars[b], countryId); });
  for (const size_t i : allowed)
    if (const int group = sideInNeed(wars[i], places[i].group)) return {true, wars[i].cityId, group};
  return {!allowed.empty()};
}
}  // namespace qel::signup
