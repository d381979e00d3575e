#include "WarDay.h"

#include <algorithm>

#include "Crowd.h"
#include "Realm.h"
#include "engine/Clock.h"

namespace {
using qel::signup::kAttack, qel::signup::kDefence;

/// Who leads a side: the player's guild, another one of his country, one of the two other countries, whoever holds the city, or nobody.
enum class Who { Nobody, His, Other, First, Second, Holder };
struct Plan {
  int64_t cityId;
  Who def, atk;
  int defenders, attackers;
};
/// A war of each kind that a player can meet.
constexpr Plan kWars[] = {
    {3, Who::His, Who::Second, 60, 44},     {19, Who::Holder, Who::His, 35, 60},    {20, Who::Other, Who::First, 60, 52},
    {11, Who::Holder, Who::Other, 30, 60},  {21, Who::Second, Who::First, 60, 60},  {4, Who::First, Who::Second, 65, 65},
    {7, Who::Second, Who::Nobody, 9, 0},    {9, Who::Nobody, Who::Second, 0, 8},    {13, Who::Holder, Who::Second, 20, 9},
    {15, Who::Holder, Who::First, 40, 22},  {5, Who::Holder, Who::Nobody, 30, 0},   {10, Who::Holder, Who::Nobody, 30, 0},
    {18, Who::Holder, Who::Nobody, 30, 0},
};
constexpr int64_t kLuoyang = 19, kKuaiji = 11, kRunan = 21;

struct Stretch {
  int64_t after;
  int64_t seconds;
};
const std::map<int64_t, Stretch> kPeriods{{1, {2, 120}}, {2, {3, 180}}, {3, {6, 180}}, {6, {4, 40}}, {4, {5, 40}}, {5, {1, 40}}};
const std::map<int64_t, Stretch> kPassPhases{{-1, {0, 20}}, {0, {1, 60}}, {1, {2, 180}}, {2, {-1, 40}}};

const Plan* planOf(int64_t cityId) {
  const auto plan = std::find_if(std::begin(kWars), std::end(kWars), [&](auto& war) { return war.cityId == cityId; });
  return plan == std::end(kWars) ? nullptr : plan;
}
Row cityRow(int64_t id) { return tables.takeConfig("config/Data/battle/WarCity", id); }
int64_t country(const Player& me, int further) { return (std::max<int64_t>(1, me.user["countryId"].num()) - 1 + further) % 3 + 1; }
bool attackersWin(int64_t cityId) { return cityId == kLuoyang || cityId == kKuaiji || cityId == kRunan || cityId == WarDay::kPass; }

/// The other people as fighters; where they don't suffice, some who are met nowhere else.
Value fighter(Player& me, int64_t number) {
  const auto& people = me.world.of<Crowd>().people;
  if (const Value& person = people.get(2001 + number); !person.isNothing()) return person;
  const auto name = [&](const char* table, int64_t n) {
    const auto& names = tables.requireConfig(TableName(table));
    return names.at(size_t(n) % names.size()).text("name");
  };
  return {{"userId", 2001 + number}, {"userName", name("config/Data/Lastnameman", number * 11) + name("config/Data/Nameman", number * 13)}, {"power", 90000 + number % 40 * 1000}};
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
  told.set("curNum", members);
  told.set("totalPower", power);
  return told;
}

WarDay::WarDay(Player& me) : me_(me) {}

void WarDay::begin(int64_t next) {
  const bool first = !period;
  if (period == Battle)
    for (auto& war : kWars)
      if (runs(war.cityId)) close(war.cityId);
  if (next == Bid || first) {
    signedUp = {};
    bids_.clear(), results_.clear(), notes_.clear(), closed_.clear();
    std::erase_if(camps_, [](auto& camp) { return camp.first.first != kPass; });
  }
  const Stretch& now = kPeriods.at(next);
  period = next;
  if (next == Bid || first)
    for (auto& war : kWars) noteBid(war.cityId);  // how the bidding stands before he joins in
  end = deviceTime() + now.seconds * 1000;
  tell(first);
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
  if (period == SignUp && isSought(me_)) notify("NewWarInvote");
}

void WarDay::noteBid(int64_t cityId) {
  if (const Value bid = standing(cityId); bid.has("atkGuildName"))
    note(cityId, "[^" + bid["atkGuildName"].text() + "]投入" + bid["food"].toText() + "石粮草，取得" + cityRow(cityId).text("cityName") + "的进攻权");
}

void WarDay::beginPass(int64_t status) {
  if (status == Waiting) {
    passTurn++;
    atPass = {};
    std::erase_if(camps_, [](auto& camp) { return camp.first.first == kPass; });
  }
  if (passStatus == Fighting) passWins_[leader(kPass, kAttack).countryId]++;
  const Stretch& now = kPassPhases.at(status);
  passStatus = status;
  passEnd = deviceTime() + now.seconds * 1000;
}

WarDay::Leader WarDay::leader(int64_t cityId, int group) {
  const auto foreign = [this](int further) {
    return Leader{country(me_, further), 200 + further, further == 1 ? "天下归心" : "虎贲营"};
  };
  if (cityId == kPass) {  // countries fight there, by turns with and without his
    const int first = passTurn % 2 ? 0 : 1;
    return {country(me_, group == kAttack ? first : first + 1)};
  }
  const Plan* plan = planOf(cityId);
  if (!plan) return {};
  const bool hisGuild = me_.user["guildId"].num() > 0;
  const Leader his{country(me_, 0), hisGuild ? me_.user["guildId"].num() : 101, hisGuild ? me_.user["guildName"].text() : "桃园结义"};
  if (group == kAttack && bids_.contains(cityId)) return his;
  switch (group == kAttack ? plan->atk : plan->def) {
    case Who::His: return his;
    case Who::Other: return {his.countryId, his.guildId == 103 ? 106 : 103, his.guildId == 103 ? "飞熊军" : "白马义从"};
    case Who::First: return foreign(1);
    case Who::Second: return foreign(2);
    case Who::Holder: {
      const int64_t holder = me_.of<Realm>().cities[cityId]["countryId"].num();
      for (const int further : {1, 2})
        if (holder == country(me_, further)) return foreign(further);
      return {holder, 300 + holder, tables.takeConfig("config/Data/main/Country", holder).text("king") + "军"};
    }
    case Who::Nobody: break;
  }
  return {};
}

WarCamp* WarDay::camp(int64_t cityId, int group) {
  const auto place = std::pair(cityId, group);
  if (!camps_.contains(place)) {
    std::set<int64_t> taken;
    for (const int side : {kDefence, kAttack})
      if (leader(cityId, side).countryId) camps_[{cityId, side}] = makeCamp(cityId, side, taken);
  }
  const auto found = camps_.find(place);
  return found == camps_.end() ? nullptr : &found->second;
}

WarCamp WarDay::makeCamp(int64_t cityId, int group, std::set<int64_t>& taken) {
  constexpr int kPeople = 160, kHelpers = 4, kAtPass = 30, kPassShare = 30;
  const auto who = leader(cityId, group);
  const Plan* plan = planOf(cityId);
  const int members = !plan ? kAtPass : group == kDefence ? plan->defenders : std::max(plan->attackers, bids_.contains(cityId) ? 60 : 0);
  WarCamp camp;
  camp.side = {{"countryId", who.countryId}};
  if (plan) {
    camp.side.set("guildId", who.guildId);
    camp.side.set("guildName", who.guildName);
    camp.side.set("notice", "今晚国战，全员集合！陷阵营先登，辎重营随后。");
    camp.side.set("qiXieCurNum", cityRow(cityId)[group == kAttack ? ColumnName("atkDefualtQiXieNum") : ColumnName("defualtQiXieNum")]);
    if (group == kAttack) camp.side.set("applyFood", standing(cityId)["food"]);
  }
  for (const bool mates : {true, false})  // the guild's own people first
    for (int i = 0; i < kPeople && int(camp.users.size()) < members + kHelpers; i++) {
      Value person = fighter(me_, i);
      if (taken.contains(i) || (mates && !(plan && person["guildId"].num() == who.guildId))) continue;
      taken.insert(i);
      const int number = int(camp.users.size());
      const bool helps = number >= members;
      Value user{{"userId", person["userId"]}, {"userName", person["userName"]}, {"power", person["power"].num() / (plan ? 1 : kPassShare)},
                 {"troopType", number % 8 == 6 ? 2 : number % 8 == 7 ? 3 : 1}, {"countryId", helps && !plan ? country(me_, 2) : who.countryId}};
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

void WarDay::signUp(int64_t cityId, int group, int64_t troopType) {
  const bool pass = cityId == kPass;
  WarCamp* const chosen = camp(cityId, group);
  if (!chosen || !camp(cityId, kAttack + kDefence - group)) throw Refusal("该城池今日没有战斗，请选择其他城池参战！");
  if (pass ? passStatus != Ready && passStatus != Fighting : period != SignUp && period != Battle) throw Refusal("当前阶段无法报名");
  if (!pass) {
    const qel::signup::War war = qel::signup::warOf(Value{{"cityId", cityId}, {"userApply", sides(cityId)}});
    const bool near = qel::signup::borders(cityId, ownCities(), tables.requireConfig("config/Data/battle/WarCityRela"));
    if (!qel::signup::placeIn(war, {me_.user["countryId"].num(), me_.user["guildName"].text()}, near, false)) throw Refusal("您无法参加该城战斗！");
    if (war.side(group).players >= cityRow(cityId).num(group == kAttack ? ColumnName("atkmaxUserNum") : ColumnName("maxUserNum")))
      throw Refusal("当前战场人数已满，请选择其他战场");
  }
  auto& place = pass ? atPass : signedUp;
  if (place.cityId) leave(place.cityId);
  place = {cityId, group};
  const Value himself = personOf(me_);
  const Value& side = chosen->side;
  Value user{{"userId", me_.user["userId"]}, {"userName", me_.user["userName"]}, {"power", himself["power"]}, {"troopType", std::clamp<int64_t>(troopType, 1, 3)},
             {"countryId", me_.user["countryId"]}, {"guildName", me_.user["guildName"]}};
  const bool member = pass ? side["countryId"] == me_.user["countryId"] : side["guildId"].num() && side["guildId"] == me_.user["guildId"];
  if (!member) user.set("isForeign", 1);
  chosen->users.add(user);
  note(cityId, "[@" + me_.user["userName"].text() + "]报名参加" + (group == kAttack ? "进攻" : "防守"));
  if (cityId != kKuaiji) return;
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
  if (cityId == kPass) return passStatus == Fighting;
  return period == Battle && !closed_.contains(cityId) && camp(cityId, kAttack) && camp(cityId, kDefence);
}

void WarDay::close(int64_t cityId, const Value& result) {
  if (!result.isNothing()) results_[cityId] = result;
  closed_.insert(cityId);
  byHand_.erase(cityId);
  me_.push("WarCloseMsg", {{"cityId", cityId}});
}

Value WarDay::result(int64_t cityId) {
  if (const auto told = results_.find(cityId); told != results_.end()) return told->second;
  const bool atkWon = attackersWin(cityId);
  const WarCamp *atk = camp(cityId, kAttack), *def = camp(cityId, kDefence), *winner = atkWon ? atk : def, *loser = atkWon ? def : atk;
  if (!atk || !def) throw Refusal(1266);
  const auto best = [](const WarCamp& side, int from, int64_t siege, int64_t food, int64_t kills) {
    const Value& user = std::next(side.users.begin(), from)->second;
    return Value{{"userId", user["userId"]}, {"countryId", side.side["countryId"]}, {"userName", user["userName"]},
                 {"hp", siege}, {"food", food}, {"win", kills}, {"activeSorce", 900 - 10 * from}};
  };
  Value record{{"winKillRank", best(*winner, 0, 40, 0, 31)}, {"winGongChengRank", best(*winner, 1, 260, 0, 12)}, {"winFoodRank", best(*winner, 2, 0, 1500, 3)},
               {"failKillRank", best(*loser, 0, 25, 0, 27)}, {"failGongChengRank", best(*loser, 1, 190, 0, 9)}, {"failFoodRank", best(*loser, 2, 0, 1200, 2)},
               {"winCountryId", winner->side["countryId"]}, {"failCountryId", loser->side["countryId"]}, {"winFortressNum", 8}, {"failFortressNum", 7},
               {"winKillNum", 412}, {"failKillNum", 377}, {"winAward", 200}, {"failAward", 100},
               {"winSilver", 300}, {"failSilver", 150}, {"winFood", 8200}, {"failFood", 6900},
               {"atkDefense", atkWon ? 40 : 0}, {"defDefense", atkWon ? 0 : 20}, {"remainDefense", 130}, {"daBenYing", 0}, {"continueSeconds", 725}};
  const auto& place = cityId == kPass ? atPass : signedUp;
  Value body{{"record", record}, {"isAtk", atkWon}, {"win", place.cityId == cityId && (place.group == kAttack) == atkWon}, {"currJoinNum", 1}, {"maxAwdNum", 4}};
  if (place.cityId == cityId)
    body.set("my", {{"userId", me_.user["userId"]}, {"countryId", me_.user["countryId"]}, {"userName", me_.user["userName"]},
                    {"hp", 35}, {"food", 250}, {"win", 6}, {"activeSorce", 320}, {"extraRwd", 20}});
  return body;
}

Value WarDay::standing(int64_t cityId) const {
  if (const auto own = bids_.find(cityId); own != bids_.end()) return own->second;
  const Plan* plan = planOf(cityId);
  if (!plan || plan->atk == Who::Nobody) return {};
  const bool his = plan->atk == Who::His;
  if (!his || period == Bid) {  // somebody else leads until he bids
    const bool second = his || plan->atk == Who::Second, other = plan->atk == Who::Other;
    return {{"food", 3000 + cityId * 100}, {"atkGuildId", other ? 103 : second ? 202 : 201}, {"atkGuildName", other ? "白马义从" : second ? "虎贲营" : "天下归心"},
            {"atkCountryId", country(me_, other ? 0 : second ? 2 : 1)}};
  }
  return {{"food", 3000 + cityId * 100}};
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
  bids_[cityId] = {{"food", food}, {"atkGuildId", me_.user["guildId"]}, {"atkGuildName", me_.user["guildName"]}, {"atkCountryId", me_.user["countryId"]},
                   {"defGuildId", held.guildId}, {"defGuildName", held.guildName}, {"defCountryId", held.countryId}};
  noteBid(cityId);
  return bids_[cityId];
}

void WarDay::note(int64_t cityId, const std::string& text) {
  Value& notes = notes_[cityId];
  notes.push({{"startTime", deviceTime()}, {"context", text}});
}

std::vector<int64_t> WarDay::ownCities() {
  std::vector<int64_t> ids;
  for (auto& [id, city] : me_.of<Realm>().cities)
    if (city["countryId"] == me_.user["countryId"]) ids.push_back(id);
  return ids;
}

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
  Value city{{"cityId", cityId}, {"countryId", held.countryId ? Value(held.countryId) : state["countryId"]}, {"defense", state["defense"]}, {"maxDefense", 250},
             {"defFood", held.countryId ? kStored : 0}, {"endTime", end}, {"cityLv", 3}};
  if (!held.guildName.empty()) city.set("guildName", held.guildName);
  if (me_.user["guildId"].num()) city.set("food", me_.of<GuildStore>().food);
  if (!planOf(cityId)) return city;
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
  for (auto& war : kWars)
    if (leader(war.cityId, kAttack).countryId) wars.push({{"cityId", war.cityId}, {"userApply", sides(war.cityId)}, {"defense", me_.of<Realm>().cities[war.cityId]["defense"]}, {"warSts", runs(war.cityId)}});
  Value list{{"currPeriod", period}, {"endTime", end}, {"myCityIds", own}, {"cityApplys", wars}};
  if (signedUp.cityId) list.set("userApplyId", signedUp.cityId);
  return list;
}

Value WarDay::info() {
  Value wars = Value::list(), citys = Value::list(), open = Value::list();
  const auto near = ownCities();
  for (auto& [id, city] : me_.of<Realm>().cities) {
    citys.push({{"cityId", id}, {"num", city["defense"]}});
    const auto held = leader(id, kDefence);
    if (!held.countryId) continue;
    const auto attacker = leader(id, kAttack);
    if (attacker.countryId) {
      const int64_t winner = attackersWin(id) ? attacker.countryId : held.countryId;
      const Row country = tables.takeConfig("config/Data/main/Country", winner);
      const std::string& name = country.text("name").empty() ? country.text("king") : country.text("name");
      wars.push({{"cityId", id}, {"desc", "[@" + name + "]" + (attackersWin(id) ? "攻城得胜" : "守城得胜")}});
    }
    const bool borders = qel::signup::borders(id, near, tables.requireConfig("config/Data/battle/WarCityRela"));
    if (!me_.user["guildId"].num() || held.countryId == me_.user["countryId"].num() || !borders) continue;
    Value choice{{"cityId", id}, {"countryId", held.countryId}, {"num", city["defense"]}};
    if (const Value bid = standing(id); bid["food"].num()) {
      choice.set("guildId", bid["atkGuildId"]);
      choice.set("applayFoodNum", bid["food"]);
    }
    open.push(choice);
  }
  Value info{{"wars", wars}, {"citys", citys}, {"canAtks", open}};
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
  Value body{{"ranks", ranks}, {"nextTime", passEnd}, {"silver", 300}, {"atk", side(kAttack)}, {"def", side(kDefence)}, {"currSts", passStatus}};
  if (atPass.cityId) body.set("groupId", atPass.group);
  return body;
}
