/*
 * Makes up the other people of the server and carries them over into a new run. The constructor
 * builds 120 of them from a fixed seed, comeBack builds them anew and takes over only their stored
 * ties to guild, country and fief, and oneHere and fillGuild then change the kept rows in place.
 * Whoever is here now has a lastLoginTime that lies ahead of the clock. A change of country goes
 * through settle, so that the city of a fief moves with it.
 */
#include "Crowd.h"

#include <algorithm>
#include <set>

#include "Fight.h"
#include "Guild.h"
#include "Realm.h"
#include "engine/Clock.h"

namespace {
constexpr int kPeople = 120;
const char* const kGuilds[] = {"桃园结义", "虎豹骑", "白马义从", "江东子弟", "陷阵营", "飞熊军"};
const char* const kSigns[] = {"逐鹿中原", "国战见，不见不散", "求好友，每日互送体力", "天下大势，分久必合", "以和为贵", ""};

/// One in four is a woman.
bool isWoman(int64_t number) { return number % 4 == 1; }

/// Makes somebody one of a country, in whose capital his fief then lies.
void settle(Value& who, const Value& countryId) {
  // The fiefId has to be set before this, or no city is written for it.
  who.set("countryId", countryId);
  if (who.has("fiefId")) who.set("fiefCityId", capitalOf(countryId));
}

/// Gives somebody the troop of his level.
void arm(Value& who) {
  Value heroes = Value::list();
  const Value troop = lineUp(who);
  for (auto& hero : troop["units"].items()) heroes.push({{"sysHeroId", hero["sysHeroId"]}, {"heroLv", hero["level"]}});
  who.set("heroList", heroes);
  who.set("power", troop["teamPower"]);
}
}  // namespace

std::string playerName(int64_t number) {
  const std::string kind = isWoman(number) ? "woman" : "man";
  // Rows are numbered from 1, so the remainder is shifted by one.
  const auto pick = [](const Table& names, int64_t n) { return names[1 + n % int64_t(names.size())].text("name"); };
  return pick(tables.requireConfig("config/Data/Lastname" + kind), number * 7) + pick(tables.requireConfig("config/Data/Name" + kind), number * 11);
}
// For example 2001 is a woman with 7 + 3 = 10, 2002 a man with 13 + 1 = 14, and 2004 one with 1 +
// 0 = 1.
std::string playerIcon(int64_t number) { return std::to_string(isWoman(number) ? 7 + number % 6 : number % 4 ? 13 + number % 3 : 1 + number % 6); }

Crowd::Crowd() {
  std::mt19937_64 chance(7);
  const auto one = [&](int64_t from, int64_t to) { return std::uniform_int_distribution(from, to)(chance); };
  const auto& families = tables.takeConfig("config/Data/Lastnameman");
  const auto& names = tables.takeConfig("config/Data/Nameman");
  const int64_t now = deviceTime(), hour = 3600000;
  for (int i = 0; i < kPeople; i++) {
    // A negative span puts the login an hour ahead of now, which oneHere reads as being here.
    const int64_t away[] = {-hour, -hour, 20 * hour / 60, 5 * hour, 26 * hour, 40 * 24 * hour};  // the first ones are here
    const int guild = i % 7;  // the last of them is none
    Value person{
        {"userId", 2001 + i},
        {"userName", families.at(size_t(i * 7) % families.size()).text("name") + names.at(size_t(i * 5) % names.size()).text("name")},
        {"icon", std::to_string(1 + i % 8)},
        {"sex", 0},
        {"vipLv", i % 13},
        {"usrLv", 80 - i * 75 / (kPeople - 1)},
        {"towerNum", std::max(0, 150 - i * 5 / 4)},
        {"sign", kSigns[i % 6]},
        {"lastLoginTime", now - away[size_t(one(0, 5))]}};
    if (guild < 6) {
      person.set("guildId", 101 + guild);
      person.set("guildName", kGuilds[guild]);
      person.set("guildPostId", i < 7 ? 1 : 3 + i % 3);
    }
    // Steps of 15 people: i = 0 gives -1, raised to 1; i = 45 gives 11; i = 90 gives 23, cut to
    // 22.
    if (i % 5 == 0) person.set("fiefId", std::clamp(i / 15 * 4 - 1, 1, 22));  // the strongest have the richest
    // Members take the country from the guild's number, so that a guild doesn't span two
    // countries.
    settle(person, 1 + (guild < 6 ? guild : i) % 3);
    arm(person);
    people.add(person);
  }
}

bool isSought(Player& me) { return me.user["stepId"].num() > 0 && !me.choice("quiet").truthy(); }

void nowAndThen(Player& me, const std::string& name, std::function<void(Player& me)> step) {
  constexpr int64_t kMinute = 60000, kLevel = 10;
  // The next turn is set whether or not the step ran, so he is reached once his level or his
  // choice allows it.
  me.later(me.world.chance(12, 40) * kMinute, [=](Player& me) {
    if (isSought(me) && me.user["usrLv"].num() >= kLevel) step(me);
    nowAndThen(me, name, step);
  }, name);
}

const Value& stranger(int64_t userId, int64_t level) {
  static std::map<std::pair<int64_t, int64_t>, Value> met;
  // The key holds the level as it was asked for, 0 included. References handed out stay valid,
  // since a map doesn't move its entries.
  Value& who = met[{userId, level}];
  if (!who.isNothing()) return who;
  who = {{"userId", userId}, {"userName", playerName(userId)}, {"icon", playerIcon(userId)}, {"usrLv", level ? level : 10 + userId * 7 % 60}};
  arm(who);
  return who;
}

Value personOf(const Player& player) {
  Value person = player.user;
  person.set("guildPostId", player.user["guildPost"]);
  person.set("towerNum", player.user["towerStageId"]);
  person.set("fiefCityId", player.user["cityId"]);
  // Starts from zero because the powers of the heroes in his troop are added one by one.
  person.set("power", 0);
  for (auto& id : player.troop["heroIds"].items()) raise(person, "power", player.heroes.get(id.num())["fightPower"].num());
  return person;
}

Value Crowd::find(const Value& userId, const Value& userName) const {
  // An empty name is not compared, so a search by id alone can't hit somebody by his name.
  for (auto& [id, person] : people)
    if (userId == person["userId"] || (!userName.text().empty() && userName == person["userName"])) return person;
  return {};
}

void Crowd::comeBack() {
  // Fresh people bring login times by the present clock. The set of filled guilds is left alone,
  // so fillGuild doesn't run again for them.
  Crowd now;
  for (auto& [id, person] : now.people) {
    const int64_t fief = person["fiefId"].num();
    // A field that the kept person lacks is removed as well, or somebody who has left his guild
    // would be back in it.
    for (auto field : {"guildId", "guildName", "guildPostId", "groupId", "countryId", "fiefId", "joined"}) {
      const auto& before = people.get(id);
      if (before.has(field)) person.set(field, before[field]);
      else person.remove(field);
    }
    if (person["fiefId"].num() < fief) person.set("fiefId", fief);  // in older games the weakest had rich ones
  }
  people = std::move(now.people);
  std::map<int64_t, Value> countries;  // older games had people of all countries in one guild
  // Leaders are gathered first, since members may stand before them in the rows.
  for (auto& [id, person] : people)
    if (person["guildPostId"].num() == Guild::kLeader) countries[person["guildId"].num()] = person["countryId"];
  for (auto& [id, person] : people) {
    const auto own = countries.find(person["guildId"].num());
    settle(person, own == countries.end() ? Value(person["countryId"]) : own->second);
  }
}

Value Crowd::oneHere(World& world) { return oneHere(world, "", {}); }
Value Crowd::oneHere(World& world, std::string_view field, const Value& value) {
  constexpr size_t kLeast = 20;
  constexpr int64_t kStays = 3600000;
  std::vector<int64_t> here;
  for (auto& [id, who] : people)
    if (who["lastLoginTime"].num() > deviceTime()) here.push_back(id);
  // Ends because 20 is well below the 120 to draw from; a repeated draw is just skipped.
  while (here.size() < kLeast) {
    const int64_t id = 2000 + world.chance(1, kPeople);
    if (std::find(here.begin(), here.end(), id) != here.end()) continue;
    people[id].set("lastLoginTime", deviceTime() + kStays);
    here.push_back(id);
  }
  // Filtered only after the filling up, so the result can be nothing although twenty are here.
  std::erase_if(here, [&](int64_t id) { return !(people[id][field] == value); });
  return here.empty() ? Value() : people[here[size_t(world.chance(0, int64_t(here.size()) - 1))]];
}

void enlist(Value& who, const Player& me) {
  for (auto name : {"guildId", "guildName"}) who.set(name, me.user[name]);
  settle(who, me.user["countryId"]);
}

void Crowd::fillGuild(const Player& me, size_t others) {
  constexpr int64_t kBest = 2020, kSingle[] = {1, 2, 6, 6, 6, 3, 3};  // the posts from the leader down; all others are 4 or 5
  // Marks the guild at once, so a second call changes nothing, whatever number it asks for.
  if (!full.insert(me.user["guildId"].num()).second) return;
  std::set<int64_t> members;
  // The first pass takes those who belong to the guild already, the second fills the remaining
  // places from outside.
  for (const bool before : {true, false})  // other guilds keep their leaders and the best; those who come are of all levels
    for (int64_t n = 0; n < kPeople && members.size() < others; n++) {
      // 37 and 120 share no divisor, so each id comes up once, but mixed: 2001, 2038, 2075 and so
      // on.
      const int64_t id = 2001 + n * 37 % kPeople;
      const Value& person = people.get(id);
      if ((person["guildId"] == me.user["guildId"]) == before && (before || (id > kBest && person["guildPostId"].num() != Guild::kLeader))) members.insert(id);
    }
  std::vector<int64_t> posts(std::begin(kSingle), std::end(kSingle));
  // Only one entry goes: a player with post 6 leaves two more of them for others.
  if (const auto own = std::find(posts.begin(), posts.end(), me.user["guildPost"].num()); own != posts.end()) posts.erase(own);
  size_t next = 0;
  // The set runs by rising id, so the highest levels get the first posts. For a leader six posts
  // remain, and from the seventh member on 4 and 5 alternate.
  for (const auto id : members) {
    Value& person = people[id];
    enlist(person, me);
    person.set("guildPostId", next < posts.size() ? posts[next] : 4 + int64_t(next % 2));
    next++;
  }
}
