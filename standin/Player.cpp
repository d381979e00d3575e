/*
 * Holds what a player has, changes it and tells his client. Methods such as pay, take and gain
 * alter `user` and the rows at once and send nothing; `told_` is the state to compare with, from
 * which tell works out the messages and to which forget goes back. Values that follow from others
 * are reckoned anew: reckon does it for the player's level and buildings, reckonHeroes for heroes.
 * The areas' own structs lie in `keeper_` and are written and read together with him.
 */
#include "Player.h"

#include "Guild.h"
#include "Hero.h"
#include "Requests.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Json.h"

namespace {
constexpr int64_t kExperience = 10302001;

/// The number in `user` that a thing stands for, by its entity or by its name in tables of awards; "" if it is none.
std::string numberOf(const Key& what) {
  static const std::map<int64_t, std::string> entities = {
      {ent::yuanbao, "cash"}, {ent::tongbi, "moneyNum"}, {ent::mucai, "bronzeNum"}, {30020023, "cash"},
      {10302005, "hpPoint"},  {10302006, "prestige"},    {10303003, "junGong"},     {ent::jinkuang, "userGoldNum"}};
  static const std::map<std::string, std::string, std::less<>> awards = {
      {"money", "moneyNum"}, {"meta", "bronzeNum"}, {"userHp", "hpPoint"}, {"silver", "junGong"}, {"goldMine", "userGoldNum"}};
  if (what.isText) {
    // A text that isn't in the list is taken for the number's own name: "money" gives "moneyNum",
    // "cash" stays "cash".
    const auto award = awards.find(what.text);
    return award == awards.end() ? std::string(what.text) : award->second;
  }
  const auto entity = entities.find(what.num);
  return entity == entities.end() ? "" : entity->second;
}

/// "now+60" stands for the time in a minute.
Value inTime(const Value& value) {
  // After the first three letters "+60" is left, which makes 60000 milliseconds; a bare "now" adds
  // nothing.
  if (value.isText() && value.text().starts_with("now")) return deviceTime() + 1000 * std::atoll(value.text().c_str() + 3);
  // Lists and tables are rebuilt item by item, so that a time is found however deep it lies.
  if (value.isList()) {
    Value::List items;
    for (auto& item : value.items()) items.push_back(inTime(item));
    return Value::list(std::move(items));
  }
  if (!value.isTable()) return value;
  Value::Table fields;
  for (auto& [name, field] : value.fields()) fields.push_back({name, inTime(field)});
  return Value::table(std::move(fields));
}

std::string nameOf(const Key& what) {
  static const std::map<std::string, std::string> numbers = {{"cash", "元宝"},    {"moneyNum", "铜币"},    {"bronzeNum", "木材"}, {"hpPoint", "体力"},
                                                             {"junGong", "银币"}, {"userGoldNum", "金矿"}, {"prestige", "威望"},  {"actionPoint", "军令"}};
  if (const auto number = numbers.find(numberOf(what)); number != numbers.end()) return number->second;
  return tables.takeEntityConfig(what.num).first.text("itemName");
}

/// The message that tells of a change of such a number: resources, levels, or all else.
const char* messageOf(std::string_view number) {
  for (auto name : {"usrLv", "honor", "nextLvHonor", "vipLv", "curexpPool", "maxexpPool"})
    if (number == name) return "LevelEvent";
  for (auto name : {"cash",          "junGong",       "userGoldNum",    "moneyNum",    "bronzeNum",   "casMoney",       "casBronze",    "moneyProcNum",
                    "bronzeProcNum", "moneyCapacity", "bronzeCapacity", "moneyLimit",  "bronzeLimit", "moneyBuyNum",    "bronzeBuyNum", "casRes",
                    "resType",       "hpPoint",       "hpPointLimit",   "actionPoint", "actionLimit", "actionPointTime"})
    if (number == name) return "ResourceEvent";
  return "UserInfo";
}

/// What a new gem is worth to another; 0 for all else.
int64_t gemExpOf(const Key& what) { return tables.takeConfig("config/Data/goods/Gem", what).num("exp"); }

/// The stack of a thing as it is when new, if there is one: those that were strengthened or fed lie apart.
Value* newOnes(Rows& rows, int64_t entId) {
  // A new gem already has the worth of its kind as gemExp, so it is compared with that and not
  // with 0. For all else both are 0.
  for (auto& [id, stack] : rows)
    if (stack["entId"].num() == entId && !stack["level"].num() && !stack["exp"].num() && stack["gemExp"].num() == gemExpOf(entId)) return &stack;
  return nullptr;
}

/// The records that are new or changed since; one that is gone comes with `count` 0, if its kind has a count.
Value::List changes(const Rows& before, const Rows& now, const char* count = nullptr) {
  Value::List changed;
  // A record that wasn't there before differs from the nothing that `get` finds, so new ones are
  // caught here too.
  for (auto& [id, row] : now)
    if (!(row == before.get(id))) changed.push_back(row);
  // Without a `count`, as for heroes and builders, a record that is gone leaves no trace in the
  // result.
  for (auto& [id, row] : before)
    if (count && now.get(id).isNothing()) changed.push_back(row), changed.back().set(count, 0);
  return changed;
}
}  // namespace

Player::Player(World& world, Value choices) : world(world), choices_(std::move(choices)), told_(records()) {
  if (!choices_.has("as")) choices_.set("as", "starter");
  user = begins("user");
  for (auto [rows, file] :
       {std::pair(&bag, "bag"), {&heroes, "heroes"}, {&pieces, "pieces"}, {&buildings, "buildings"}, {&builders, "builders"}, {&techs, "techs"}})
    *rows = Rows(rows->key(), begins(file));
  troop = begins("troop");
  // Choices can only replace numbers that the beginning already has; others are passed over.
  for (auto& [name, value] : choices_.fields())
    if (user.has(name.text())) user.set(name.text(), value);
  // Comes after the choices and the buildings, because a chosen level sets the limits and the
  // buildings set yields and capacities.
  reckon();
  // Fills `collected`, from which each Backing below reads the atlas.
  collect();
  for (auto& [id, hero] : heroes) reckonHero(hero, Backing(*this));
  quiet();
}

// The choice "as" picks the folder: "starter" and "bag" give standin/begin/starter/bag.json.
// Without such a file the part begins empty.
Value Player::begins(const std::string& file) const {
  const auto path = "standin/begin/" + choice("as").text() + "/" + file + ".json";
  const auto text = Files::read(path);
  return text ? inTime(fromJson(*text, path)) : Value();
}

void Player::reckon() {
  const auto& levels = tables.requireConfig("config/Data/main/LvParaLimit");
  // A level beyond the table is brought down to its last row, with a full bar, or there would be
  // no row to read the limits from.
  if (const auto last = int64_t(levels.size()); user["usrLv"].num() > last) user.set("usrLv", last), user.set("honor", levels[last]["honor"]);
  const auto level = levels[user["usrLv"]];
  user.set("nextLvHonor", level["honor"]);
  user.set("hpPointLimit", level["hpPointLimit"]);
  user.set("actionLimit", level["actionPointLimit"]);
  user.set("maxexpPool", level["expPointLimit"]);
  // Each number comes from the level of one building, raised by what the guild gives: 1000 of its
  // own and a guild effect of 15 make 1150. The number of a building that he lacks stays as it
  // was.
  for (auto [building, effect, number] :
       {std::tuple{ent::guanfu, "MONEY_CAPACITY", "moneyCapacity"},
        {ent::guanfu, "BRONZE_CAPACITY", "bronzeCapacity"},
        {ent::shichang, "MONEY_YIELD", "moneyProcNum"},
        {ent::shichang, "MONEY_LIMIT", "moneyLimit"},
        {ent::famuchang, "BRONZE_YIELD", "bronzeProcNum"},
        {ent::famuchang, "BRONZE_LIMIT", "bronzeLimit"}})
    if (const auto built = buildings.find("buiEntId", building)) {
      const auto own = tables.takeEffect(building, (*built)["level"].num(), effect).num("para2");
      user.set(number, own + own * guildEffect(*this, effect) / 100);
    }
}

// Things in the bag are summed over all their stacks, also those that were strengthened. Heroes
// and god pieces lie elsewhere and aren't counted.
int64_t Player::count(const Key& what) const {
  if (const auto number = numberOf(what); !number.empty()) return user[number].num();
  int64_t sum = 0;
  for (auto& [id, stack] : bag)
    if (stack["entId"].num() == what.num) sum += stack["itemCount"].num();
  return sum;
}

void Player::pay(const Key& what, int64_t num, int64_t code) {
  // The whole sum is checked before anything is taken, so a refusal here leaves all as it was and
  // the loop below can't run short. A negative price is refused too, as it would add to what he
  // has.
  if (num < 0 || count(what) < num) throw Refusal(code, nameOf(what) + "不足！");
  if (const auto number = numberOf(what); !number.empty()) return void(raise(user, number, -num));
  while (num > 0) {
    // take removes a stack that it empties, so the next find meets another one. To pay 5 from
    // stacks of 3 and 4, the first goes entirely and the second keeps 2.
    const auto& stack = *bag.find("entId", what.num);
    const auto some = std::min(num, stack["itemCount"].num());
    take(stack["id"], some);
    num -= some;
  }
}

// Costs are paid one after another: if the second is refused, the first is already gone, and
// forget is what brings it back. Time among the costs isn't paid; payLevel returns it.
void Player::pay(const std::vector<Row>& costs, int64_t code) {
  for (auto& cost : costs)
    if (cost.num("needEntId") != ent::shijian) pay(cost["needEntId"], cost.num("needEntNum"), code);
}

void Player::require(int64_t entId, int64_t level) {
  for (auto& limit : tables.takeIndexed("config/Data/main/EntityLimit", std::to_string(entId) + "_" + std::to_string(level))) {
    const auto needed = limit.num("needEntId");
    const auto* building = buildings.find("buiEntId", needed);
    // The level of the city itself stands in `user`, all others with their buildings. A building
    // that he doesn't have counts as level 0.
    const auto has = needed == ent::chengchi ? user["casLv"].num() : building ? (*building)["level"].num() : 0;
    if (needed && has < limit.num("needLevel")) throw Refusal("尚未达到升级条件！");
  }
}

std::optional<int64_t> Player::payLevel(int64_t entId, int64_t level) {
  const auto costs = tables.takeCosts(entId, level);
  // A level for which the table has no costs can't be bought, rather than being free.
  if (costs.empty()) throw Refusal(1093);
  // Before paying, so that a level he may not have yet costs him nothing.
  require(entId, level);
  pay(costs);
  // Hands the caller the time that the level takes; the result is empty if the costs name none.
  for (auto& cost : costs)
    if (cost.num("needEntId") == ent::shijian) return cost.num("needEntNum");
  return {};
}

// A third of each cost comes back, rounded down: 33 for 100, and nothing for 2, as gain passes
// over 0. Time isn't given back.
void Player::refundLevel(int64_t entId, int64_t level) {
  for (auto& cost : tables.takeCosts(entId, level))
    if (cost.num("needEntId") != ent::shijian) gain(cost["needEntId"], cost.num("needEntNum") / 3);
}

Value Player::take(const Value& id, const Value& num) {
  auto& stack = bag[id];
  if (num.num() < 1 || stack["itemCount"].num() < num.num()) throw Refusal(Refusal::kShortage, nameOf(stack["entId"]) + "不足！");
  // Copied before the stack shrinks or goes, so the caller gets the thing with its level and
  // experience, but with the number taken as its count.
  auto taken = stack;
  taken.set("itemCount", num);
  if (raise(stack, "itemCount", -num.num()) == 0) bag.remove(id);
  return taken;
}

void Player::gain(const Key& what, int64_t num) {
  if (num <= 0) return;
  // Must come before numberOf, which would take "honor" for a plain number and raise it without
  // any new level.
  if (what.num == kExperience || what.text == "honor") return void(gainExperience(num));
  if (const auto number = numberOf(what); !number.empty()) return void(raise(user, number, num));
  const auto kind = tables.takeEntityType(what.num);
  if (kind == "SYS_HERO") {
    const auto row = tables.takeConfig("config/Data/hero/SysHero", what);
    // Only the first of a kind becomes a hero. Three of a new kind give him and the fragments of
    // two; three of one who is there already give the fragments of three.
    if (!heroes.find("sysHeroId", what.num)) {
      // His power and other values are still missing here; reckonHeroes fills them in before he is
      // told of, because `told_` doesn't know him yet.
      heroes.add({{"sysHeroId", what.num},
                  {"level", 1},
                  {"exp", 0},
                  {"star", 0},
                  {"growing", row["growing"]},
                  {"armyEntId", row["armyEntId"]},
                  {"skillIds", Value::list({row["heroSkillId"]})}});
      --num;
    }
    gain(row["soulEntId"], num * row.num("soulNum"));  // who is there already comes as fragments
  } else if (kind == "ARMPIECE") {
    if (auto* stack = newOnes(pieces, what.num)) raise(*stack, "count", num);
    else pieces.add({{"entId", what.num}, {"level", 0}, {"exp", 0}, {"count", num}});
  } else if (auto* stack = newOnes(bag, what.num)) {
    raise(*stack, "itemCount", num);
  } else {
    // Reached when no stack is as good as new, so strengthened ones never mix with what has just
    // come.
    auto& made = bag.add({{"entId", what.num}, {"itemCount", num}});
    if (const auto exp = gemExpOf(what)) made.set("gemExp", exp);
  }
}

// The percentage that the pill he has taken gives to such an effect, or 0 if it has none.
int64_t Player::disguise(const std::string& effect) const {
  const Row bound = tables.takeConfig("config/Data/main/EntityEffect", user["iconItemId"].toText() + ",1," + effect);
  return bound ? tables.takeConfig("config/Data/main/EffectDefine", bound["effId"]).num("para1") : 0;
}

int64_t Player::gainExperience(int64_t num) {
  // The pill's share is part of the gain and of what is returned: 50 with 20 percent are 60.
  num += num * disguise("HONOR") / 100;
  raise(user, "honor", num);
  const auto& levels = tables.requireConfig("config/Data/main/LvParaLimit");
  // Goes round once for each level gained and stops where the table has no next one. With 90 of
  // 100, a gain of 60 leaves 50 at the next level.
  while (levels[user["usrLv"].num() + 1] && user["honor"].num() >= user["nextLvHonor"].num()) {
    raise(user, "honor", -user["nextLvHonor"].num());
    // Read before the level rises, so the stamina is that of the level he leaves.
    raise(user, "hpPoint", levels[user["usrLv"]].num("lvHpNum"));
    raise(user, "usrLv", 1);
    // Sets nextLvHonor for the new level; without it the loop would go on comparing with the old
    // limit.
    reckon();
  }
  user.set("honor", std::min(user["honor"].num(), user["nextLvHonor"].num()));  // at the last level the bar stays full
  return num;
}

Value Player::open(int64_t packId) {
  Value::List gained;
  int64_t weights = 0;
  const auto rows = tables.takeDrokPack(packId);
  for (auto& row : rows) weights += row.num("weight");
  auto drawn = weights ? world.chance(1, weights) : 0;  // one of those with a weight
  // Rows with a weight share one draw, the others each have a chance of their own. With weights 30
  // and 70 and 45 drawn, the first row leaves 15, which falls to the second; then the draw is
  // below zero and no further row can match.
  for (auto& row : rows) {
    const auto weight = row.num("weight");
    // dropPercent counts in ten-millionths: 2500000 is one in four, 10000000 is certain.
    const bool chosen = weight ? drawn > 0 && drawn <= weight : world.chance(1, 10000000) <= row.num("dropPercent");
    drawn -= weight;
    if (!chosen) continue;
    const auto num = world.chance(row.num("minValue"), row.num("maxVal"));
    gain(row["dropentId"], num);
    // Lists what was drawn, even if gain turned a hero into fragments.
    gained.push_back({{"entId", row["dropentId"]}, {"num", num}});
  }
  return Value::list(std::move(gained));
}

// The player's address keeps steps of the same name apart for different players in one world. A
// step without a name stays without one.
std::string Player::named(const std::string& step) const { return step.empty() ? "" : std::to_string(uintptr_t(this)) + " " + step; }

void Player::later(int64_t ms, std::function<void(Player&)> step, const std::string& name) {
  // The step holds the bare `this`, so the player has to exist until it has run. What it changed
  // is passed on by callAtChange, since no request is there to do so.
  world.later(ms, [this, step = std::move(step)] { step(*this), callAtChange(*this); }, named(name));
}

bool Player::collect() {
  // The set only grows: what he has sold or used up stays in the atlas. The sizes tell whether
  // anything new came.
  const auto known = collected.size();
  for (auto& [id, hero] : heroes) {
    collected.insert(hero["sysHeroId"].num());
    for (auto& worn : hero["heroEquipList"].items()) collected.insert(worn["entId"].num());
  }
  for (auto& [id, stack] : bag) collected.insert(stack["entId"].num());
  return collected.size() > known;
}

// collect stands first in the condition below, or it would be skipped whenever something else had
// changed.
void Player::reckonHeroes() {
  // Some things raise all his heroes: technologies, a pill, who stands together, what is new in the atlas.
  const bool all = collect() || !(techs.list() == told_.techs.list()) || !(troop == told_.troop) || !(user["iconItemId"] == told_.user["iconItemId"]);
  // Made only when a hero needs it, and then shared by the rest, as it goes through whole tables.
  std::optional<Backing> backing;
  for (auto& [id, hero] : heroes) {
    if (!all && hero == told_.heroes.get(id)) continue;
    if (!backing) backing.emplace(*this);
    reckonHero(hero, *backing);
  }
}

void Player::tell() {
  // Comes first, because what is called here may change him further, and that has to be in the
  // messages below.
  if (const auto spent = told_.user["cash"].num() - user["cash"].num(); spent > 0) callAtSpending(*this, spent), callAtChange(*this);
  std::map<std::string, Value> numbers;
  for (auto& [name, value] : user.fields())
    if (!(value == told_.user[name.text()])) numbers[messageOf(name.text())].set(name.text(), value);
  if (auto level = numbers.find("LevelEvent"); level != numbers.end())  // a new level comes with its stamina
    for (auto name : {"hpPoint", "hpPointLimit"}) level->second.set(name, user[name]);
  for (auto& [message, body] : numbers) push(message, body);

  // Before heroes are compared, so that those whose values only follow from a technology or the
  // troop are told of as well.
  reckonHeroes();
  bool listed = false;
  const auto changedHeroes = changes(told_.heroes, heroes);
  for (auto& hero : changedHeroes) {
    // One new hero or one change of god pieces is enough to send all changed heroes as a list;
    // otherwise each gets a message of his own.
    const auto& before = told_.heroes.get(hero["heroId"].num());
    listed |= before.isNothing() || !(before["heroArmPieceList"] == hero["heroArmPieceList"]);  // their screens wait for the list
  }
  if (listed) push("HeroListEvent", {{"heroList", Value::list(changedHeroes)}});
  else
    for (auto& hero : changedHeroes) push("Hero", hero);

  const auto stacks = changes(told_.bag, bag, "itemCount");
  if (stacks.size() == 1) push("Treasury", stacks[0]);
  else if (!stacks.empty()) push("TreasuryListEvent", {{"treasuryList", Value::list(stacks)}});
  if (const auto changed = changes(told_.pieces, pieces, "count"); !changed.empty()) push("ArmPieceListEvent", {{"infoList", Value::list(changed)}});
  for (auto& builder : changes(told_.builders, builders)) push("CastleBuilderEvent", {{"casBuilder", builder}});
  // Last, as everything above still compares with the old `told_`. Buildings, technologies and the
  // troop get no message here.
  quiet();
}

Value Player::written() {
  Value parts = keeping::write(*this);
  const Value areas = keeper_.written();
  // Areas stand beside the player's own fields in one table, so a struct named like one of those
  // fields would take its place.
  for (auto& [name, part] : areas.fields()) parts.set(name.text(), part);
  return parts;
}

void Player::read(Value parts) {
  // Saved first, because reading replaces `user` as a whole, and numbers that the record lacks are
  // filled in from here.
  const Value begun = user;
  keeping::eachField(*this, [&](const std::string& name, auto& field) {
    if (parts.has(name)) keeping::read(parts[name], field);
    // Taken out once read, so that only the areas' records are left for the keeper.
    parts.remove(name);
  });
  keeper_.read(parts);
  for (auto& [name, value] : begun.fields())  // a number that is newer than he
    if (!user.has(name.text())) user.set(name.text(), value);
  // Without their worth newOnes would not recognise them, and new gems would start a second stack.
  // One that was fed has more and stays as it is.
  for (auto& [id, stack] : bag)  // gems that once came without their worth
    if (const auto exp = gemExpOf(stack["entId"]); stack["gemExp"].num() < exp) stack.set("gemExp", exp);
  // The same order as for a new player: limits, then the atlas, then the heroes who build on it.
  reckon();
  collect();
  for (auto& [id, hero] : heroes) reckonHero(hero, Backing(*this));
  quiet();
}

// Drops all changes that haven't been told yet, both in the areas' structs and in his own records.
void Player::forget() {
  keeper_.putBack();
  const auto& old = told_;
  user = old.user, troop = old.troop;
  bag = old.bag, heroes = old.heroes, pieces = old.pieces, builders = old.builders, buildings = old.buildings, techs = old.techs;
}
