// Which wars a day has, who leads their sides and who signs up there.
#include <algorithm>

#include "Crowd.h"
#include "Government.h"
#include "Guild.h"
#include "Realm.h"
#include "WarDay.h"
#include "engine/Clock.h"

namespace {
using qel::signup::kAttack, qel::signup::kDefence;

/// Who leads a side: the player's guild, another one of his country, one of the two other countries, anybody else, or nobody.
enum class Who { Nobody, His, Other, First, Second, Anybody };
// `def` and `atk` are roles seen from the player, so one row gives other countries to another
// player. The two numbers count the leading side's own people; makeCamp() adds helpers on top.
struct Kind {
  int64_t cityId;  // where the starter meets it
  Who def, atk;
  int64_t defenders, attackers;
};
/// A war of each kind that a player can meet.
constexpr Kind kKinds[] = {
    {3, Who::His, Who::Second, 60, 28},     {19, Who::Anybody, Who::His, 70, 60},  {20, Who::Other, Who::First, 60, 42},
    {11, Who::Anybody, Who::Other, 60, 52}, {21, Who::Second, Who::First, 60, 60}, {4, Who::First, Who::Second, 65, 65},
    {7, Who::Second, Who::Nobody, 9, 0},    {9, Who::Nobody, Who::Second, 0, 8},   {13, Who::Anybody, Who::Second, 20, 9},
    {15, Who::Anybody, Who::First, 40, 22}, {5, Who::Anybody, Who::Nobody, 30, 0}, {10, Who::Anybody, Who::Nobody, 30, 0},
    {18, Who::Anybody, Who::Nobody, 30, 0},
};
constexpr int64_t kKuaiji = 11, kDay = 86400000;

int64_t mostOn(int64_t cityId, int group) { return cityRow(cityId).num(group == kAttack ? ColumnName("atkmaxUserNum") : ColumnName("maxUserNum")); }

Value armys(std::initializer_list<std::pair<int64_t, int64_t>> counts) {
  static const char* const names[] = {"玄甲军", "青州兵"};
  Value list = Value::list();
  for (auto [npcId, num] : counts) list.push({{"npcId", npcId}, {"name", names[npcId - 1]}, {"num", num}, {"power", 20000 * npcId}});
  return list;
}
}  // namespace

/// One war of each kind, as the map allows it: whoever attacks a city borders on it. The starter's are where they always were. All other
/// cities wait for a bid, but whoever holds most of them has his neighbours against him everywhere.
void WarDay::plan() {
  constexpr int64_t kWarDay = 600000, kMost = 60, kDefenders = 30;
  auto& realm = me_.of<Realm>();
  const bool starter = me_.hasPast();
  // Full days since the server started, reckoned ten minutes ahead: a city that opens within the
  // next ten minutes already counts as open.
  const int64_t age = (deviceTime() + kWarDay - me_.user["serverStartTime"].num()) / kDay;
  // Turns a role into a country number, 0 for Nobody. For a player of country 2, First is 3 and
  // Second is 1. His, Other and Anybody all give 2, so Anybody has to be sorted out before this is
  // asked.
  const auto countryOf = [&](Who who) { return who == Who::Nobody ? 0 : country(who == Who::First ? 1 : who == Who::Second ? 2 : 0); };
  wars_.clear();
  realm.settle(me_);
  const Leader own = his();
  std::map<std::string, Leader> byName;  // of all guilds
  for (auto& card : guildCards(me_)) byName[card["guildName"].text()] = {card["countryId"].num(), card["guildId"].num(), card["guildName"].text()};
  std::map<int64_t, Leader> holders;  // of the cities that are open
  // A holding guild without a card under its name is replaced by the country's champion, so each
  // open city that is held has an entry. The `holders.at` below relies on that.
  for (auto& [id, city] : realm.cities)
    if (const int64_t held = city["countryId"].num(); held && cityRow(id).num("openDateNum") <= age)
      holders[id] = byName.contains(city["guildName"].text()) ? byName.at(city["guildName"].text()) : champion(held);
  for (auto& kind : kKinds) {
    War best;
    int bestFit = 0;
    for (auto& [id, city] : realm.cities) {
      const int64_t held = city["countryId"].num();
      const bool isHeld = kind.def == Who::Anybody ? held && held != countryOf(Who::His) : held == countryOf(kind.def);
      if (!isHeld || war(id) || cityRow(id).num("openDateNum") > age) continue;
      const bool usual = id == kind.cityId, foreign = kind.atk == Who::First || kind.atk == Who::Second;
      const Leader def = held ? holders.at(id) : Leader();
      const bool suits = (kind.def == Who::His) == (def.guildId == own.guildId);
      // If the foreign country meant to attack can't, the other one is tried. For other roles both
      // tries are the same, and the second changes nothing because only a higher fit replaces the
      // best.
      for (const Who atk : {kind.atk, foreign ? kind.atk == Who::First ? Who::Second : Who::First : kind.atk}) {
        const int64_t attacker = countryOf(atk);
        if (attacker && (attacker == held || !(realm.borders(id, attacker) || (starter && usual)))) continue;
        // Not being a last city outweighs the rest together: 1 + 4 = 5 beats a usual city that is
        // a last one, at most 1 + 2 + 1 = 4. With equal fits the city found first stays.
        const int fit = 1 + 4 * !realm.isLast(id) + 2 * usual + (atk == kind.atk && suits);  // nobody can take the last one
        if (fit <= bestFit) continue;
        bestFit = fit;
        best = {id, def, kind.atk == Who::His ? own : kind.atk == Who::Other ? mates() : champion(attacker), kind.defenders, kind.attackers};
      }
    }
    if (!bestFit) continue;
    std::mt19937 luck(unsigned(days * 100 + best.cityId));  // else the same sides would win each day
    // Draws between half and double the planned number, capped at 60: 28 becomes 14 to 56, 70
    // becomes 35 to 60. A side with 0 stays empty, and the starter's numbers stay as the table has
    // them.
    for (int64_t* come : {&best.defenders, &best.attackers})
      if (!starter && *come) *come = std::uniform_int_distribution(*come / 2, std::min(2 * *come, kMost))(luck);
    wars_.push_back(best);
  }
  for (auto& [id, holder] : holders) {
    if (war(id)) continue;
    War more{id, holder, {}, kDefenders, 0};
    // With 10 cities in `holders`, 6 are enough and 5 aren't. If both other countries border on
    // the city, the one with the higher number attacks, as it overwrites the first.
    if (2 * realm.citiesOf(holder.countryId).size() > holders.size())
      for (int64_t foe = 1; foe <= 3; foe++)
        if (foe != holder.countryId && realm.borders(id, foe)) more.atk = champion(foe), more.attackers = kDefenders;
    wars_.push_back(more);
  }
}

const WarDay::War* WarDay::war(int64_t cityId) const {
  const auto war = std::find_if(wars_.begin(), wars_.end(), [&](auto& war) { return war.cityId == cityId; });
  return war == wars_.end() ? nullptr : &*war;
}

WarDay::Leader WarDay::his() const {
  if (me_.user["guildId"].num()) return {country(0), me_.user["guildId"].num(), me_.user["guildName"].text()};
  return champion(country(0));
}
/// Another guild of his country.
WarDay::Leader WarDay::mates() const { return champion(country(0), his().guildId); }
/// Who fights for a country: its highest guild, but for that one.
WarDay::Leader WarDay::champion(int64_t countryId, int64_t but) const {
  if (!countryId) return {};
  for (auto& card : guildsIn(me_, countryId))
    if (const int64_t id = card["guildId"].num(); id != but) return {countryId, id, card["guildName"].text()};
  // Without such a guild a made-up one leads, with an id from 301 to 303, so a war of that country
  // still has a leader.
  return {countryId, 300 + countryId, tables.takeConfig("config/Data/main/Country", countryId).text("king") + "军"};
}

bool WarDay::isEnemy(const std::string& guildName) const {
  for (const Row other : tables.requireConfig("config/Data/main/Country"))
    if (other["countryId"] != me_.user["countryId"] && champion(other.num("countryId")).guildName == guildName) return true;
  return false;
}

WarDay::Leader WarDay::leader(int64_t cityId, int group) const {
  if (cityId == kPass) {  // countries fight there: each attacks the next one in its turn, his first
    // On turn 1 `first` is 0 and his country attacks country(1). On turn 2 country(1) attacks
    // country(2), on turn 3 country(2) attacks country(3), which wraps round to his own. Only the
    // country is set, so guildId is 0 at the pass.
    const int first = (passTurn + 2) % 3;
    return {country(group == kAttack ? first : first + 1)};
  }
  const War* today = war(cityId);
  if (!today) return {};
  if (group == kAttack && bids_.contains(cityId)) return his();
  Leader leads = group == kAttack ? today->atk : today->def;
  if (leads.guildId && leads.guildId == me_.user["guildId"].num()) leads.guildName = me_.user["guildName"].text();  // it may have a new one
  return leads;
}

WarCamp* WarDay::camp(int64_t cityId, int group) {
  const auto place = std::pair(cityId, group);
  // Made when first asked for and then kept, so that later calls find the people who have signed
  // up since. A side without a country gets no camp, and the caller gets null.
  if (!camps_.contains(place) && leader(cityId, group).countryId) camps_[place] = makeCamp(cityId, group);
  const auto found = camps_.find(place);
  if (found == camps_.end()) return nullptr;
  if (Value& side = found->second.side; side["guildId"].num() && side["guildId"] == me_.user["guildId"]) side.set("guildName", me_.user["guildName"]);
  return &found->second;
}

/// The guild's people, others each day, with nameless ones where they don't suffice, and some helpers of its country. At the pass a country
/// fights, and the third one helps.
WarCamp WarDay::makeCamp(int64_t cityId, int group) {
  constexpr int64_t kHelpers = 4, kAtPass = 30, kNameless = 10000;
  const auto who = leader(cityId, group);
  const War* plan = war(cityId);
  // A bid on a city without a planned attacker would meet 30 defenders with 0 attackers, so at
  // least as many come as defend. If the city allows 30, they are cut to 29.
  const int64_t come = !plan               ? kAtPass
                       : group == kDefence ? plan->defenders
                                           : std::max<int64_t>(plan->attackers, bids_.contains(cityId) ? plan->defenders : 0),
                members = std::min(come, mostOn(cityId, group) - (group == kAttack && bids_.contains(cityId)));  // who has bid has a place
  // The three country numbers add up to 6, so at the pass the third is what remains: 6 - 1 - 3 =
  // 2. In a city the helpers are of the leader's own country.
  const int64_t helping = plan ? who.countryId : 6 - who.countryId - leader(cityId, kAttack + kDefence - group).countryId;
  WarCamp camp;
  camp.side = {{"countryId", who.countryId}};
  if (plan) {
    camp.side.set("guildId", who.guildId);
    camp.side.set("guildName", who.guildName);
    camp.side.set("notice", "国战在即，全员集合！陷阵营先登，辎重营随后。");
    camp.side.set("qiXieCurNum", cityRow(cityId)[group == kAttack ? ColumnName("atkDefualtQiXieNum") : ColumnName("defualtQiXieNum")]);
    if (group == kAttack) camp.side.set("applyFood", standing(cityId)["food"]);
  }
  const auto join = [&](const Value& person, const Value& guildName, bool helps) {
    const size_t number = camp.users.size();
    Value& user = camp.users.add(
        {{"userId", person["userId"]},
         {"userName", person["userName"]},
         {"power", person["power"]},
         {"troopType", number % 8 == 6   ? 2
                       : number % 8 == 7 ? 3
                                         : 1},
         {"countryId", helps ? helping : who.countryId}});
    if (plan && !guildName.isNothing()) user.set("guildName", guildName);
    if (helps) user.set("isForeign", 1);
  };
  // Goes through the crowd until the whole camp, not just this call, has `most` people. The step
  // of 37 meets nobody twice as long as the crowd's size is no multiple of 37. With 200 people,
  // day 1 begins with 2001, 2038, 2075, and day 2 with 2024.
  const auto call = [&](int64_t most, bool helps, auto suits) {
    const auto& people = me_.world.of<Crowd>().people;
    for (int64_t n = 0, all = int64_t(people.size()); n < all && int64_t(camp.users.size()) < most; n++)
      if (const Value& person = people.get(2001 + (n * 37 + (days - 1) * 23) % all); suits(person)) join(person, person["guildName"], helps);
  };
  call(members, false, [&](auto& one) { return plan ? one["guildId"].num() == who.guildId : one["countryId"].num() == who.countryId; });
  const bool his = who.guildId == me_.user["guildId"].num();  // who is in his guild he knows
  // Each side has a hundred ids of its own: the attackers of city 11 start at 12300, its defenders
  // at 12400, the attackers of city 12 at 12500.
  for (int64_t id = kNameless + cityId * 200 + group * 100; int64_t(camp.users.size()) < members; id++)
    join(stranger(id), his ? Value() : who.guildName, false);
  // Comes last, since the limit counts those who already stand there: only then do 4 places remain
  // for helpers. At the pass attackers take odd ids and defenders even ones.
  call(members + kHelpers, true, [&](auto& one) {
    const bool free = plan || one["userId"].num() % 2 == group % 2;  // there he could help the other side, too
    return free && one["countryId"].num() == helping && one["guildId"].num() != who.guildId;
  });
  camp.armys = Rows("npcId", armys({{1, 3}, {2, 1}}));
  camp.countryArmys = Rows("npcId", armys({{1, 0}, {2, 0}}));
  if (plan && who.countryId == country(0)) arm(camp);
  return camp;
}

/// Who fights for his country has the armies that his guild was given, if any, also when that has changed since.
void WarDay::arm(WarCamp& camp) {
  constexpr size_t kSent = 4;  // before anybody decides on it
  const Rows given("npcId", armiesOf(me_, camp.side["guildId"].num()));
  if (!given.size()) return;
  const Rows before = std::exchange(camp.countryArmys, given);
  bool first = true;
  // An army already listed keeps the number still free, not the one just given, so calling this
  // again doesn't bring back what was allocated. One match is enough to skip the sending below.
  for (auto& [id, army] : camp.countryArmys)
    if (before.get(id).has("num")) army.set("num", before.get(id)["num"]), first = false;
  for (auto& [id, army] : before)
    if (given.get(id).isNothing()) camp.armys.remove(id);
  // If no number was carried over, the given armies fill the allocated list up to four and have
  // none free. A fifth stays free with its number.
  for (auto& [id, army] : camp.countryArmys)
    if (first && camp.armys.size() < kSent) camp.armys.add(army), army.set("num", 0);
}

WarCamp* WarDay::ownCamp(int64_t cityId) {
  const auto& place = cityId == kPass ? atPass : signedUp;
  WarCamp* const own = place.cityId == cityId ? camp(cityId, place.group) : nullptr;
  if (own && cityId != kPass && own->side["countryId"].num() == country(0)) arm(*own);
  return own;
}

// The name goes first, because ownCamp() finds the camp through the very field that is cleared
// after it. The city has to be the one where he stands: for another no name is removed, yet the
// field is cleared.
void WarDay::leave(int64_t cityId) {
  if (WarCamp* camp = ownCamp(cityId)) camp->users.remove(me_.user["userId"]);
  (cityId == kPass ? atPass : signedUp) = {};
}

qel::signup::Place WarDay::placeIn(int64_t cityId) {
  const qel::signup::War war = qel::signup::warOf(Value{{"cityId", cityId}, {"userApply", sides(cityId)}});
  return qel::signup::placeIn(war, {me_.user["countryId"].num(), me_.user["guildName"].text()}, me_.of<Realm>().borders(cityId, country(0)), false);
}

std::vector<std::pair<int64_t, int>> WarDay::open() {
  std::vector<std::pair<int64_t, int>> places;
  for (auto& war : wars_)
    if (const auto place = war.atk.countryId && war.def.countryId ? placeIn(war.cityId) : qel::signup::Place())
      places.push_back({war.cityId, place.group ? place.group : kAttack});
  return places;
}

void WarDay::signUp(int64_t cityId, int group, int64_t troopType) {
  const bool pass = cityId == kPass;
  // Asking for both sides also makes their camps. The checks all come before his place is touched,
  // so a refusal leaves an earlier sign-up as it was.
  WarCamp* const chosen = camp(cityId, group);
  if (!chosen || !camp(cityId, kAttack + kDefence - group)) throw Refusal("该城池今日没有战斗，请选择其他城池参战！");
  if (pass ? passStatus != Ready && passStatus != Fighting : period != SignUp && period != Battle) throw Refusal("当前阶段无法报名");
  if (isOver(cityId)) throw Refusal("战斗已经结束");
  if (!pass) {
    if (!placeIn(cityId)) throw Refusal("您无法参加该城战斗！");
    if (chosen->told()["curNum"].num() >= mostOn(cityId, group)) throw Refusal("当前战场人数已满，请选择其他战场");
  }
  auto& place = pass ? atPass : signedUp;
  // Has to come before the new place is set, since leave() clears it. It also keeps him from being
  // listed twice when he signs up in the same city again.
  if (place.cityId) leave(place.cityId);
  place = {cityId, group};
  const Value himself = personOf(me_);
  const Value& side = chosen->side;
  Value user{{"userId", me_.user["userId"]},       {"userName", me_.user["userName"]},
             {"power", himself["power"]},          {"troopType", std::clamp<int64_t>(troopType, 1, 3)},
             {"countryId", me_.user["countryId"]}, {"guildName", me_.user["guildName"]}};
  // At the pass the country decides, in a city the guild. The test for an id other than 0 keeps a
  // player without a guild from counting as a member of a side without one.
  const bool member = pass ? side["countryId"] == me_.user["countryId"] : side["guildId"].num() && side["guildId"] == me_.user["guildId"];
  if (!member) user.set("isForeign", 1);
  chosen->users.add(user);
  note(cityId, "[@" + me_.user["userName"].text() + "]报名参加" + (group == kAttack ? "进攻" : "防守"));
  if (cityId != kKuaiji || !me_.hasPast() || member) return;
  me_.later(10000, [](Player& me) {  // an officer there wants nobody else
    auto& day = me.of<WarDay>();
    // By then he may have moved to another city or the period may have changed; in both cases he
    // is left alone.
    if (day.signedUp.cityId != kKuaiji || day.period != SignUp) return;
    day.leave(kKuaiji);
    me.push("NotifyEvent", {{"notifyType", "ExitWarApplayEvent"}});
  }, "thrown out");
}
