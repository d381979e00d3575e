#include "WarDay.h"

#include <algorithm>

#include "Crowd.h"
#include "Deeds.h"
#include "Government.h"
#include "Guild.h"
#include "Paper.h"
#include "Realm.h"
#include "engine/Clock.h"

namespace {
using qel::signup::kAttack, qel::signup::kDefence;

/// Who leads a side: the player's guild, another one of his country, one of the two other countries, anybody else, or nobody.
enum class Who { Nobody, His, Other, First, Second, Anybody };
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

struct Stretch {
  int64_t after;
  int64_t seconds;
};
const std::map<int64_t, Stretch> kPeriods{{1, {2, 120}}, {2, {3, 180}}, {3, {6, 180}}, {6, {4, 40}}, {4, {5, 40}}, {5, {1, 40}}};
const std::map<int64_t, Stretch> kPassPhases{{-1, {0, 20}}, {0, {1, 60}}, {1, {2, 180}}, {2, {-1, 60}}};

Row cityRow(int64_t id) { return tables.takeConfig("config/Data/battle/WarCity", id); }
int64_t mostOn(int64_t cityId, int group) { return cityRow(cityId).num(group == kAttack ? ColumnName("atkmaxUserNum") : ColumnName("maxUserNum")); }
int64_t country(const Player& me, int further) { return (std::max<int64_t>(1, me.user["countryId"].num()) - 1 + further) % 3 + 1; }
bool border(int64_t cityId, const std::vector<int64_t>& held) {
  return qel::signup::borders(cityId, held, tables.requireConfig("config/Data/battle/WarCityRela"));
}
const char* kMeasures[] = {"win", "hp", "food"};  // of the three kinds of troops
const char* measureOf(const Value& fighter) { return kMeasures[std::clamp<int64_t>(fighter["troopType"].num(), 1, 3) - 1]; }

/// The other people as fighters; where they don't suffice, some who are met nowhere else.
Value fighter(Player& me, int64_t number) {
  const Value& person = me.world.of<Crowd>().people.get(2001 + number);
  return person.isNothing() ? stranger(2001 + number) : person;
}

Value armys(std::initializer_list<std::pair<int64_t, int64_t>> counts) {
  static const char* const names[] = {"玄甲军", "青州兵", "丹阳兵"};
  Value list = Value::list();
  for (auto [npcId, num] : counts) list.push({{"npcId", npcId}, {"name", names[npcId - 1]}, {"num", num}, {"power", 20000 * npcId}});
  return list;
}
}  // namespace

Value WarCamp::told() const {
  Value told = side;
  told.remove("guildId");
  int64_t members = 0, power = 0;
  for (auto& [id, user] : users) members += !user.has("isForeign"), power += user["power"].num();
  if (side.has("guildId"))  // at the pass national armies come by themselves
    for (auto& [id, army] : armys) power += army["power"].num() * army["num"].num();
  told.set("curNum", members);
  told.set("totalPower", power);
  return told;
}

bool isOfficer(const Player& me) {
  const int64_t post = me.user["guildPost"].num();
  return post == Guild::kLeader || post == Guild::kVice || post == Guild::kOfficer;
}

WarDay::WarDay(Player& me) : me_(me) {
  if (!me.hasPast()) return;
  for (auto& [id, city] : me.of<Realm>().cities)  // what was conquered before the starter came
    if (city["countryId"].num() && city["countryId"].num() <= 3)
      remember(id, city["countryId"].num(), city["countryId"].num() != cityRow(id).num("defCountryId"));
}

void WarDay::begin(int64_t next) {
  const bool first = !period;
  if (period == Battle || (next != Bid && next != SignUp && next != Battle)) closeAll();
  if (next == Settling || next == Truce || next == Bid) award();
  if (next == Bid || first) {
    signedUp = {};
    bids_.clear(), notes_.clear();
    const auto done = [](auto& war) { return war.first != kPass; };
    std::erase_if(results_, done), std::erase_if(fighters_, done);
    std::erase_if(closed_, [](int64_t cityId) { return cityId != kPass; });
    std::erase_if(camps_, [](auto& camp) { return camp.first.first != kPass; });
    days++;
    plan();
  }
  const Stretch& now = kPeriods.at(next);
  period = next;
  for (auto& war : wars_) {  // how the bidding stands before he joins in, and how it has ended where his guild bid without him
    const bool begins = next == Bid || first;
    if (begins || (next == SignUp && war.atk.guildId == his().guildId && !bids_.contains(war.cityId))) noteBid(war.cityId);
    if (begins && me_.of<Realm>().isLast(war.cityId)) note(war.cityId, "守方仅余此城，若不另得一城，攻方得胜也无法占领");
  }
  end = deviceTime() + now.seconds * 1000;
  tell(first);
}

void WarDay::comesBack(int64_t first) {
  if (isHis() && end && passEnd) return tell(true);
  begin(period || !first ? int64_t(Bid) : first);
  beginPass(Waiting);
}

/// One war of each kind, as the map allows it: whoever attacks a city borders on it. The starter's are where they always were.
void WarDay::plan() {
  constexpr int64_t kWarDay = 600000;
  const auto& realm = me_.of<Realm>();
  const bool starter = me_.hasPast();
  const int64_t age = (deviceTime() + kWarDay - me_.user["serverStartTime"].num()) / kDay;
  const auto countryOf = [&](Who who) { return who == Who::Nobody ? 0 : country(me_, who == Who::First ? 1 : who == Who::Second ? 2 : 0); };
  wars_.clear();
  me_.of<Realm>().settle(me_);
  for (auto& kind : kKinds) {
    War best;
    int bestFit = 0;
    for (auto& [id, city] : realm.cities) {
      const int64_t held = city["countryId"].num();
      const bool isHeld = kind.def == Who::Anybody ? held && held != countryOf(Who::His) : held == countryOf(kind.def);
      if (!isHeld || war(id) || cityRow(id).num("openDateNum") > age) continue;
      const bool usual = id == kind.cityId, foreign = kind.atk == Who::First || kind.atk == Who::Second;
      const Leader def = defender(id);
      const bool suits = (kind.def == Who::His) == (def.guildId == his().guildId);
      for (const Who atk : {kind.atk, foreign ? kind.atk == Who::First ? Who::Second : Who::First : kind.atk}) {
        const int64_t attacker = countryOf(atk);
        if (attacker && (attacker == held || !(border(id, realm.citiesOf(attacker)) || (starter && usual)))) continue;
        const int fit = 1 + 4 * !realm.isLast(id) + 2 * usual + (atk == kind.atk && suits);  // nobody can take the last one
        if (fit <= bestFit) continue;
        bestFit = fit;
        best = {id, def, kind.atk == Who::His ? his() : kind.atk == Who::Other ? mates() : champion(attacker), kind.defenders, kind.attackers};
      }
    }
    if (bestFit) wars_.push_back(best);
  }
}

const WarDay::War* WarDay::war(int64_t cityId) const {
  const auto war = std::find_if(wars_.begin(), wars_.end(), [&](auto& war) { return war.cityId == cityId; });
  return war == wars_.end() ? nullptr : &*war;
}

void WarDay::closeAll() {
  if (endBattle) endBattle(me_, false);
  for (auto& war : std::vector(wars_))
    if (!closed_.contains(war.cityId) && camp(war.cityId, kAttack) && camp(war.cityId, kDefence)) close(war.cityId, decided(war.cityId));
}

void WarDay::remember(int64_t cityId, int64_t winner, bool atkWon, bool taken) {
  const Row country = tables.takeConfig("config/Data/main/Country", winner);
  const std::string& name = country.text("name").empty() ? country.text("king") : country.text("name");
  yesterday_.push({{"cityId", cityId}, {"desc", "[@" + name + "]" + (!atkWon ? "守城得胜" : taken ? "攻城得胜" : "攻城得胜，守方仅余此城，未能占领")}});
}

/// What a war has brought a side, or left it, is for the guild that led it; at the pass, for its country.
void WarDay::spoils(int64_t cityId) {
  const Value& result = results_.at(cityId);
  for (const int group : {kAttack, kDefence}) {
    const std::string which = (group == kAttack) == result["isAtk"].truthy() ? "win" : "fail";
    const int64_t silver = result["record"][which + "Silver"].num();
    const Leader led = leader(cityId, group);
    if (cityId == kPass && led.countryId == country(me_, 0)) fillTreasuries(me_, silver, 0);
    if (!led.guildId || led.guildId != me_.user["guildId"].num()) continue;
    (which == "win" ? me_.of<Guild>().won : me_.of<Guild>().lost)++;
    fillTreasuries(me_, 0, silver);
    me_.of<GuildStore>().food += result["record"][which + "Food"].num();
  }
}

/// Cities go to whoever has won them, and he gets what the results have promised.
void WarDay::award() {
  constexpr int64_t kCityWon = 10009;  // in the country's news
  if (unsettled_.empty()) return;
  yesterday_ = Value::list();
  const auto leads = [this](int64_t cityId) { return leader(cityId, results_.at(cityId)["isAtk"].truthy() ? kAttack : kDefence); };
  // His own conquest comes first. Who would lose his last city may get another one today, so all are tried until nothing changes.
  std::vector<int64_t> cities(unsettled_.begin(), unsettled_.end());
  std::stable_partition(cities.begin(), cities.end(), [this](int64_t cityId) { return results_.at(cityId).has("my"); });
  std::set<int64_t> conquered;
  for (bool more = true; std::exchange(more, false);)
    for (const int64_t cityId : cities) {
      const Value& record = results_.at(cityId)["record"];
      if (me_.of<Realm>().take(cityId, record["winCountryId"].num(), leads(cityId).guildName, record["winKillRank"]["userName"], record["remainDefense"].num()))
        conquered.insert(cityId), more = true;
    }
  for (const int64_t cityId : std::exchange(unsettled_, {})) {
    const Value &result = results_.at(cityId), &record = result["record"];
    const int64_t winner = record["winCountryId"].num();
    spoils(cityId);
    const Value& best = record["winKillRank"]["userName"];
    const bool taken = conquered.contains(cityId);
    auto& paper = me_.of<Paper>();
    if (taken || (winner == country(me_, 0) && !result["isAtk"].truthy()))
      paper.tell(taken ? Paper::Conquest : Paper::Defence,
                 {{"city", cityRow(cityId)["cityName"]}, {"country", countryName(winner)}, {"guild", leads(cityId).guildName}});
    if (taken && winner == country(me_, 0)) tellCountry(me_, kCityWon, cityRow(cityId)["cityName"]);
    if (result.has("my")) {
      paper.tell(Paper::BestFighter, {{"username", best}});
      me_.gain("cash", result["my"]["extraRwd"].num() + record[result["win"].truthy() ? "winAward" : "failAward"].num());
    }
    raise(countries[winner], "win", 1), raise(countries[record["failCountryId"].num()], "fail", 1);
    raise(countries[winner], "occupyNum", taken);
    remember(cityId, winner, result["isAtk"].truthy(), taken);
  }
}

void WarDay::goOn() {
  if (const auto after = kPeriods.at(period).after; after != Bid) begin(after);
  else me_.later(0, [](Player& me) { me.of<WarDay>().begin(Bid); }, "war day");
}
void WarDay::goOnAtPass() {
  if (const auto after = kPassPhases.at(passStatus).after; after != Waiting) beginPass(after);
  else me_.later(0, [](Player& me) { me.of<WarDay>().beginPass(Waiting); }, "war pass");
}

void WarDay::tell(bool anew) {
  const auto notify = [this](const char* type) { me_.push("NotifyEvent", {{"notifyType", type}}); };
  me_.push("WarShortcutEvent", {{"currPeriod", period}});
  if (period == Truce) notify("RealWarClose");
  else if (period == Bid || anew) notify("RealWarOpen");
  if (period == SignUp && calls()) notify("NewWarInvote");
  if (period == Battle && !anew && signedUp.cityId && calls()) me_.push("GetUserWarStateRes", {{"warState", period}, {"cityId", signedUp.cityId}});
}

bool WarDay::calls() const {
  constexpr int64_t kLevel = 7;  // from then on his city shows the way to the war
  return isSought(me_) && me_.user["usrLv"].num() >= kLevel;
}

void WarDay::noteBid(int64_t cityId) {
  if (const Value bid = standing(cityId); bid.has("atkGuildName"))
    note(cityId, "[^" + bid["atkGuildName"].text() + "]投入" + bid["food"].toText() + "石粮草，取得" + cityRow(cityId).text("cityName") + "的进攻权");
}

void WarDay::beginPass(int64_t status) {
  if (passStatus == Fighting || status == Awards) {
    if (endBattle) endBattle(me_, true);
    if (!isOver(kPass)) close(kPass, decided(kPass));
  }
  if (status == Waiting) {
    passTurn++;
    atPass = {};
    results_.erase(kPass), fighters_.erase(kPass), closed_.erase(kPass);
    std::erase_if(camps_, [](auto& camp) { return camp.first.first == kPass; });
  }
  const Stretch& now = kPassPhases.at(status);
  passStatus = status;
  passEnd = deviceTime() + now.seconds * 1000;
}

WarDay::Leader WarDay::his() const {
  if (me_.user["guildId"].num()) return {country(me_, 0), me_.user["guildId"].num(), me_.user["guildName"].text()};
  return champion(country(me_, 0));
}
/// Another guild of his country.
WarDay::Leader WarDay::mates() const { return champion(country(me_, 0), his().guildId); }
/// Who fights for a country: its highest guild, but for that one.
WarDay::Leader WarDay::champion(int64_t countryId, int64_t but) const {
  if (!countryId) return {};
  for (auto& card : guildsIn(me_, countryId))
    if (const int64_t id = card["guildId"].num(); id != but) return {countryId, id, card["guildName"].text()};
  return {countryId, 300 + countryId, tables.takeConfig("config/Data/main/Country", countryId).text("king") + "军"};
}

bool WarDay::isEnemy(const std::string& guildName) const {
  for (const Row other : tables.requireConfig("config/Data/main/Country"))
    if (other["countryId"] != me_.user["countryId"] && champion(other.num("countryId")).guildName == guildName) return true;
  return false;
}

/// The guild that holds a city.
WarDay::Leader WarDay::defender(int64_t cityId) const {
  const Value& city = me_.of<Realm>().cities[cityId];
  const int64_t countryId = city["countryId"].num();
  for (auto& card : guildsIn(me_, countryId))
    if (card["guildName"] == city["guildName"]) return {countryId, card["guildId"].num(), card["guildName"].text()};
  return champion(countryId);
}

WarDay::Leader WarDay::leader(int64_t cityId, int group) const {
  if (cityId == kPass) {  // countries fight there, by turns with and without his
    const int first = passTurn % 2 ? 0 : 1;
    return {country(me_, group == kAttack ? first : first + 1)};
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
  if (!camps_.contains(place)) {
    std::set<int64_t> taken;
    for (const int side : {kDefence, kAttack})
      if (leader(cityId, side).countryId) camps_[{cityId, side}] = makeCamp(cityId, side, taken);
  }
  const auto found = camps_.find(place);
  if (found == camps_.end()) return nullptr;
  if (Value& side = found->second.side; side["guildId"].num() && side["guildId"] == me_.user["guildId"]) side.set("guildName", me_.user["guildName"]);
  return &found->second;
}

WarCamp WarDay::makeCamp(int64_t cityId, int group, std::set<int64_t>& taken) {
  constexpr int kPeople = 160, kHelpers = 4, kAtPass = 30;
  const auto who = leader(cityId, group);
  const War* plan = war(cityId);
  const int64_t come = !plan               ? kAtPass
                       : group == kDefence ? plan->defenders
                                           : std::max<int64_t>(plan->attackers, bids_.contains(cityId) ? 60 : 0),
                members = std::min(come, mostOn(cityId, group) - (group == kAttack && bids_.contains(cityId)));  // who has bid has a place
  WarCamp camp;
  camp.side = {{"countryId", who.countryId}};
  if (plan) {
    camp.side.set("guildId", who.guildId);
    camp.side.set("guildName", who.guildName);
    camp.side.set("notice", "国战在即，全员集合！陷阵营先登，辎重营随后。");
    camp.side.set("qiXieCurNum", cityRow(cityId)[group == kAttack ? ColumnName("atkDefualtQiXieNum") : ColumnName("defualtQiXieNum")]);
    if (group == kAttack) camp.side.set("applyFood", standing(cityId)["food"]);
  }
  for (const bool mates : {true, false})  // the guild's own people first
    for (int n = 0; n < kPeople && int64_t(camp.users.size()) < members + kHelpers; n++) {
      const int i = int((n * 37 + (days - 1) * 23) % kPeople);  // strong and weak ones, others each day
      Value person = fighter(me_, i);
      if (taken.contains(i) || (mates && !(plan && person["guildId"].num() == who.guildId))) continue;
      taken.insert(i);
      const int number = int(camp.users.size());
      const bool helps = number >= members;
      Value user{{"userId", person["userId"]},
                 {"userName", person["userName"]},
                 {"power", person["power"]},
                 {"troopType", number % 8 == 6   ? 2
                               : number % 8 == 7 ? 3
                                                 : 1},
                 {"countryId", helps && !plan ? country(me_, 2) : who.countryId}};
      if (plan) user.set("guildName", helps ? "陷阵营" : who.guildName);
      if (helps) user.set("isForeign", 1);
      camp.users.add(user);
    }
  camp.armys = Rows("npcId", armys({{1, 3}, {2, 1}}));
  camp.countryArmys = Rows("npcId", armys({{1, 2}, {2, 4}, {3, 5}}));
  return camp;
}

WarCamp* WarDay::ownCamp(int64_t cityId) {
  const auto& place = cityId == kPass ? atPass : signedUp;
  return place.cityId == cityId ? camp(cityId, place.group) : nullptr;
}

void WarDay::leave(int64_t cityId) {
  if (WarCamp* camp = ownCamp(cityId)) camp->users.remove(me_.user["userId"]);
  (cityId == kPass ? atPass : signedUp) = {};
}

qel::signup::Place WarDay::placeIn(int64_t cityId) {
  const qel::signup::War war = qel::signup::warOf(Value{{"cityId", cityId}, {"userApply", sides(cityId)}});
  return qel::signup::placeIn(war, {me_.user["countryId"].num(), me_.user["guildName"].text()}, border(cityId, ownCities()), false);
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
  WarCamp* const chosen = camp(cityId, group);
  if (!chosen || !camp(cityId, kAttack + kDefence - group)) throw Refusal("该城池今日没有战斗，请选择其他城池参战！");
  if (pass ? passStatus != Ready && passStatus != Fighting : period != SignUp && period != Battle) throw Refusal("当前阶段无法报名");
  if (isOver(cityId)) throw Refusal("战斗已经结束");
  if (!pass) {
    if (!placeIn(cityId)) throw Refusal("您无法参加该城战斗！");
    if (chosen->told()["curNum"].num() >= mostOn(cityId, group)) throw Refusal("当前战场人数已满，请选择其他战场");
  }
  auto& place = pass ? atPass : signedUp;
  if (place.cityId) leave(place.cityId);
  place = {cityId, group};
  const Value himself = personOf(me_);
  const Value& side = chosen->side;
  Value user{{"userId", me_.user["userId"]},       {"userName", me_.user["userName"]},
             {"power", himself["power"]},          {"troopType", std::clamp<int64_t>(troopType, 1, 3)},
             {"countryId", me_.user["countryId"]}, {"guildName", me_.user["guildName"]}};
  const bool member = pass ? side["countryId"] == me_.user["countryId"] : side["guildId"].num() && side["guildId"] == me_.user["guildId"];
  if (!member) user.set("isForeign", 1);
  chosen->users.add(user);
  note(cityId, "[@" + me_.user["userName"].text() + "]报名参加" + (group == kAttack ? "进攻" : "防守"));
  if (cityId != kKuaiji || !me_.hasPast() || member) return;
  me_.later(10000, [](Player& me) {  // an officer there wants nobody else
    auto& day = me.of<WarDay>();
    if (day.signedUp.cityId != kKuaiji || day.period != SignUp) return;
    day.leave(kKuaiji);
    me.push("NotifyEvent", {{"notifyType", "ExitWarApplayEvent"}});
  }, "thrown out");
}

void WarDay::beginByHand(int64_t cityId, const ByHand& war) {
  byHand_[cityId] = war;
  results_.erase(cityId);
  closed_.erase(cityId);
}

const WarDay::ByHand* WarDay::byHand(int64_t cityId) const {
  const auto war = byHand_.find(cityId);
  return war == byHand_.end() ? nullptr : &war->second;
}

int64_t WarDay::nextByHand() const {
  int64_t next = 0;
  for (auto& [cityId, war] : byHand_)
    if (war.time > deviceTime() && (!next || war.time < next)) next = war.time;
  return next;
}

bool WarDay::runs(int64_t cityId) {
  if (const auto* war = byHand(cityId)) return war->time <= deviceTime();
  if (cityId == kPass) return passStatus == Fighting && !closed_.contains(kPass);
  return period == Battle && !closed_.contains(cityId) && camp(cityId, kAttack) && camp(cityId, kDefence);
}

/// How a war ends that nobody plays: the stronger side wins it, and everybody has done what one of his troop does.
WarOutcome WarDay::decided(int64_t cityId) {
  const WarCamp* camps[] = {nullptr, camp(cityId, kAttack), camp(cityId, kDefence)};
  const int winner = camps[kAttack]->told()["totalPower"].num() > camps[kDefence]->told()["totalPower"].num() ? kAttack : kDefence;
  WarOutcome outcome{winner, {}, kPeriods.at(Battle).seconds};
  for (const int group : {kAttack, kDefence}) {
    outcome.fortresses[group] = group == winner ? 8 : 7;
    outcome.silver[group] = kSilver * (group == winner ? 2 : 1) / 3;
    for (int64_t n = 0; auto& [id, user] : camps[group]->users) {
      Value fighter{{"userId", id}, {"userName", user["userName"]}, {"countryId", user["countryId"]}, {"group", group}, {"troopType", user["troopType"]}};
      if (id != me_.user["userId"].num()) {
        const int64_t deeds = 1 + (group == winner) + (id * 7 + cityId) % 9, each[] = {1, 35, 150};
        fighter.set(measureOf(fighter), deeds * each[std::clamp<int64_t>(user["troopType"].num(), 1, 3) - 1]);
        fighter.set("deaths", n++ % 5), fighter.set("moves", 4 + deeds);
      }
      outcome.food[group] += fighter["food"].num(), outcome.kills[group] += fighter["win"].num();
      outcome.fighters.push_back(fighter);
    }
  }
  return outcome;
}

/// Adds what a fighter has earned with his deeds, by the kinds of WarActive.
void WarDay::addActivity(Value& fighter) {
  constexpr int64_t kLoads = 8, kSupplies = 3;
  constexpr std::pair<int64_t, const char*> kinds[] = {{1, "win"}, {2, "ended"}, {3, "avenged"}, {5, "deaths"}, {7, "moves"}, {9, "taken"}};
  int64_t sum = 0;
  Value deeds = Value::list();
  for (auto [kind, deed] : kinds) {
    const int64_t num = fighter[deed].num();
    if (num <= 0) continue;
    deeds.push({{"id", kind}, {"num", num}});
    sum += num * tables.takeConfig("config/Data/battle/WarActive", kind).num("sorce");
  }
  const int64_t loads = fighter["food"].num() / tables.takeConfig("config/Data/battle/WarTroopConf", kSupplies).num("foodConvey");
  if (loads > 0) {  // the more of them, the less each counts
    deeds.push({{"id", kLoads}, {"num", loads}});
    const Row row = tables.takeConfig("config/Data/battle/WarActive", kLoads);
    int64_t last = 0;
    for (auto [from, each] : {std::pair(row.num("para1"), row.num("sorce1")),
                              {row.num("para2"), row.num("sorce2")},
                              {row.num("para3"), row.num("sorce3")},
                              {row.num("para4"), row.num("sorce4")}})
      sum += std::max<int64_t>(0, loads - from) * (each - std::exchange(last, each));
  }
  fighter.set("activeSorce", sum), fighter.set("actNums", deeds);
}

namespace {
Row passRules() { return tables.takeConfig("config/Data/battle/RealTimeWarConf", 1); }

/// What each of a side gets.
int64_t awardOf(int64_t cityId, bool won) {
  if (cityId == WarDay::kPass) return passRules().num(won ? ColumnName("winAwd") : ColumnName("failAwd"));
  for (const Row row : tables.requireConfig("config/Data/battle/WarAward"))
    if (row.num("cityType") == std::min<int64_t>(4, cityRow(cityId).num("type")) && row.num("winType") == (won ? 1 : 2)) return row.num("award");
  return 0;
}

/// What the best of each side get beside that: the more, the earlier the war was over.
int64_t extraOf(int64_t cityId, int64_t seconds) {
  constexpr int64_t kMinute = 60;
  const bool pass = cityId == WarDay::kPass;
  int64_t extra = 0;
  for (const Row row : tables.requireConfig("config/Data/battle/WarTimeAward"))
    if (row.num("warAreaType") == (pass ? 2 : 1) && row.num("cityType") == (pass || cityRow(cityId).num("type") == 1 ? 1 : 2) &&
        row.num("minute") * kMinute >= seconds)
      extra = std::max(extra, row.num("award"));
  return extra;
}

/// Gives the best of a side, one in each kind of deeds, their extra award, and names them in the record.
void honour(Value::List& fighters, int group, const std::string& which, int64_t extra, Value& record) {
  constexpr const char* kRanks[] = {"KillRank", "GongChengRank", "FoodRank"};
  Value* best[3] = {};
  for (Value& fighter : fighters)
    for (int i = 0; i < 3 && fighter["group"].num() == group; i++)
      if (fighter[kMeasures[i]].num() > (best[i] ? (*best[i])[kMeasures[i]].num() : 0)) best[i] = &fighter;
  for (int i = 0; i < 3; i++) {
    if (!best[i]) continue;
    Value& who = *best[i];
    who.set("extraRwd", extra);
    record.set(
        which + kRanks[i],
        {{"userId", who["userId"]}, {"countryId", who["countryId"]}, {"userName", who["userName"]}, {kMeasures[i], who[kMeasures[i]]}, {"extraRwd", extra}});
  }
}
}  // namespace

void WarDay::close(int64_t cityId, const WarOutcome& outcome) {
  constexpr int64_t kLost = 50, kWon = 16, kMost = 250;  // what a war does to a city's defence
  const bool pass = cityId == kPass, atkWon = outcome.winner == kAttack;
  const int64_t extra = extraOf(cityId, outcome.seconds);
  Value record{{"daBenYing", outcome.campTaken}, {"continueSeconds", outcome.seconds}};
  auto fighters = outcome.fighters;
  for (auto& fighter : fighters) addActivity(fighter);
  for (const int group : {kAttack, kDefence}) {
    const bool won = group == outcome.winner;
    const std::string which = won ? "win" : "fail";
    honour(fighters, group, which, extra, record);
    const std::pair<const char*, int64_t> sums[] = {
        {"CountryId", leader(cityId, group).countryId},
        {"FortressNum", outcome.fortresses[group]},
        {"KillNum", outcome.kills[group]},
        {"Food", outcome.food[group]},
        {"Silver", outcome.silver[group]},
        {"Award", awardOf(cityId, won)}};
    for (auto [name, value] : sums) record.set(which + name, value);
  }
  if (!pass) {
    const int64_t before = me_.of<Realm>().cities[cityId]["defense"].num(),
                  after = atkWon ? std::max<int64_t>(0, before - kLost) : std::min(kMost, before + kWon);
    record.set("atkDefense", atkWon ? before - after : 0);
    record.set("defDefense", atkWon ? 0 : after - before);
    record.set("remainDefense", after);
  }

  const int64_t most = passRules().num("awdNum");
  Value result{{"isAtk", atkWon}, {"win", 0}};
  for (auto& fighter : fighters) {
    if (fighter["userId"] != me_.user["userId"]) continue;
    const bool won = fighter["group"].num() == outcome.winner;
    const int64_t silver = record[won ? "winAward" : "failAward"].num();
    if (pass && silverWon_ < most) silverWon_++, me_.gain("silver", silver + fighter["extraRwd"].num());
    else if (pass) fighter.set("extraRwd", -silver);  // the window names both as one sum
    for (auto deed : {"win", "hp", "food", "activeSorce"}) raise(season, deed, fighter[deed].num());
    if (pass) me_.of<Deeds>().count("AtPass", fighter["activeSorce"].num());
    for (auto [deed, measure] : {std::pair("WarKill", "win"), {"WarSiege", "hp"}, {"WarFood", "food"}}) me_.of<Deeds>().count(deed, fighter[measure].num());
    result.set("win", won);
    result.set("my", {{"userId", fighter["userId"]},
                      {"countryId", fighter["countryId"]},
                      {"userName", fighter["userName"]},
                      {"extraRwd", fighter["extraRwd"].num()},
                      {measureOf(fighter), fighter[measureOf(fighter)].num()}});
  }
  result.set("record", record);
  result.set("currJoinNum", silverWon_), result.set("maxAwdNum", most);
  if (!pass && !byHand(cityId)) unsettled_.insert(cityId);
  results_[cityId] = result, fighters_[cityId] = std::move(fighters);
  if (pass) passWins_[record["winCountryId"].num()]++, spoils(cityId);
  closed_.insert(cityId);
  byHand_.erase(cityId);
  me_.push("WarCloseMsg", {{"cityId", cityId}});
}

Value WarDay::result(int64_t cityId) const {
  if (const auto told = results_.find(cityId); told != results_.end()) return told->second;
  throw Refusal(1266);
}

const Value::List& WarDay::fighters(int64_t cityId) const {
  static const Value::List none;
  const auto all = fighters_.find(cityId);
  return all == fighters_.end() ? none : all->second;
}

WarDay::Phase WarDay::fiefs() const {
  if (!period) return {true, 0};  // he has no king yet
  const bool open = period != Battle;
  Phase phase{open, end};
  for (int64_t next = kPeriods.at(period).after; (next != Battle) == open; next = kPeriods.at(next).after) phase.end += kPeriods.at(next).seconds * 1000;
  return phase;
}

Value WarDay::standing(int64_t cityId) const {
  if (const auto own = bids_.find(cityId); own != bids_.end()) {
    Value bid = own->second;
    return bid.set("atkGuildName", his().guildName), bid;
  }
  const War* today = war(cityId);
  if (!today || !today->atk.countryId) return {};
  const bool own = today->atk.guildId == his().guildId, leaves = own && period == Bid;  // somebody else leads until he bids, or until it ends
  Value bid{{"food", 3000 + cityId * 100 + (own && !leaves ? 200 : 0)}};
  const Leader leads = leaves ? champion(country(me_, today->def.countryId == country(me_, 2) ? 1 : 2)) : today->atk;
  bid.set("atkGuildId", leads.guildId), bid.set("atkGuildName", leads.guildName), bid.set("atkCountryId", leads.countryId);
  return bid;
}

Value WarDay::bid(int64_t cityId, int64_t food) {
  auto& store = me_.of<GuildStore>();
  const auto held = leader(cityId, kDefence);
  if (period != Bid) throw Refusal("当前不是国战公会报名阶段");
  if (!held.countryId || held.countryId == me_.user["countryId"].num()) throw Refusal("该城池不可进攻");
  if (food <= standing(cityId)["food"].num()) throw Refusal("不能少于最低粮食数");
  if (food > store.food) throw Refusal("不能超过本公会拥有的粮食数");
  if (const auto last = bids_.find(cityId); last != bids_.end()) store.food += last->second["food"].num();
  store.food -= food;
  camps_.erase({cityId, kAttack});  // who has looked before saw another guild there
  bids_[cityId] = {
      {"food", food},
      {"atkGuildId", me_.user["guildId"]},
      {"atkGuildName", me_.user["guildName"]},
      {"atkCountryId", me_.user["countryId"]},
      {"defGuildId", held.guildId},
      {"defGuildName", held.guildName},
      {"defCountryId", held.countryId}};
  noteBid(cityId);
  return bids_[cityId];
}

void WarDay::note(int64_t cityId, const std::string& text) {
  Value& notes = notes_[cityId];
  notes.push({{"startTime", deviceTime()}, {"context", text}});
}

std::vector<int64_t> WarDay::ownCities() { return me_.of<Realm>().citiesOf(me_.user["countryId"].num()); }

Value WarDay::sides(int64_t cityId) {
  Value sides = Value::table();
  if (const WarCamp* def = camp(cityId, kDefence)) sides.set("def", def->told());
  if (const WarCamp* atk = camp(cityId, kAttack)) sides.set("atk", atk->told());
  return sides;
}

Value WarDay::city(int64_t cityId) {
  constexpr int64_t kStored = 12000;
  const auto held = leader(cityId, kDefence);
  const Value& state = me_.of<Realm>().cities[cityId];
  Value city{{"cityId", cityId},  {"countryId", state["countryId"]},         {"defense", state["defense"]},
             {"maxDefense", 250}, {"defFood", held.countryId ? kStored : 0}, {"endTime", end},
             {"cityLv", 3}};
  const bool own = state["countryId"] == me_.user["countryId"];
  if (own || held.countryId != state["countryId"].num()) city.set("guildName", state["guildName"]);  // today it may have gone to another one
  else if (!held.guildName.empty()) city.set("guildName", held.guildName);
  if (me_.user["guildId"].num()) city.set("food", me_.of<GuildStore>().food);
  if (!war(cityId)) return city;
  if (Value bid = standing(cityId); !bid.isNothing() || held.countryId) {
    if (bid.isNothing()) bid = Value::table();
    bid.set("defGuildName", held.guildName);
    bid.set("defCountryId", held.countryId);
    if (period == Bid) city.set("guildApply", bid);
  }
  if (period != Bid) city.set("userApply", sides(cityId));
  if (const auto notes = notes_.find(cityId); notes != notes_.end()) city.set("cityEvents", notes->second);
  return city;
}

Value WarDay::list() {
  Value own = Value::list(), wars = Value::list();
  for (const int64_t id : ownCities()) own.push(id);
  for (auto& war : wars_)
    if (leader(war.cityId, kAttack).countryId)
      wars.push(
          {{"cityId", war.cityId}, {"userApply", sides(war.cityId)}, {"defense", me_.of<Realm>().cities[war.cityId]["defense"]}, {"warSts", runs(war.cityId)}});
  Value list{{"currPeriod", period}, {"endTime", end}, {"myCityIds", own}, {"cityApplys", wars}};
  if (signedUp.cityId) list.set("userApplyId", signedUp.cityId);
  return list;
}

Value WarDay::info() {
  Value citys = Value::list(), open = Value::list();
  const auto near = ownCities();
  for (auto& [id, city] : me_.of<Realm>().cities) {
    citys.push({{"cityId", id}, {"num", city["defense"]}});
    const auto held = leader(id, kDefence);
    if (!held.countryId) continue;
    const bool borders = border(id, near);
    if (!me_.user["guildId"].num() || held.countryId == me_.user["countryId"].num() || !borders) continue;
    Value choice{{"cityId", id}, {"countryId", held.countryId}, {"num", city["defense"]}};
    if (const Value bid = standing(id); bid["food"].num()) {
      choice.set("guildId", bid["atkGuildId"]);
      choice.set("applayFoodNum", bid["food"]);
    }
    open.push(choice);
  }
  Value info{{"wars", yesterday_}, {"citys", citys}, {"canAtks", open}};
  if (me_.user["guildId"].num()) info.set("myFoodNum", me_.of<GuildStore>().food);
  return info;
}

Value WarDay::pass() {
  const auto side = [this](int group) {
    const Value told = camp(kPass, group)->told();
    return Value{{"countryId", told["countryId"]}, {"personNum", int64_t(camp(kPass, group)->users.size())}, {"totalPower", told["totalPower"]}};
  };
  Value ranks = Value::list();
  for (int64_t id = 1; id <= 3; id++) ranks.push({{"countryId", id}, {"winNum", 4 - id + passWins_[id]}});
  Value body{{"ranks", ranks}, {"nextTime", passEnd}, {"silver", kSilver}, {"atk", side(kAttack)}, {"def", side(kDefence)}, {"currSts", passStatus}};
  body.set("warSeconds", kPassPhases.at(Fighting).seconds);
  if (atPass.cityId) body.set("groupId", atPass.group);
  return body;
}
