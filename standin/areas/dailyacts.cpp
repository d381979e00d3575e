// What each day brings: tasks and their chests, the calendar, stamina at meals, the pack of the day, gift codes, and the tasks of the
// first seven days.
#include <cstring>
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kHour = 3600000, kDay = 24 * kHour, kFirstDays = 7;

/// In the game's own calendar.
int64_t at(int64_t day, int64_t hour) { return (dayNow() + day) * kDay + (hour - 8) * kHour; }

/// The deeds that count for each daily task.
const std::vector<std::string> kTasks[] = {
    {},
    {"GainMoney"},
    {"GainBronze"},
    {"RiskCombat", "RiskAutoCombat"},
    {"Enter"},  // the tower
    {"ArenaCombat", "ArenaRevenge"},
    {"GiftToFriend", "GiftAll"},
    {"Potion"},
    {"HireHero"},
    {"GoldAttack"},
    {"LvHero"},
    {"StrengthHero"},
    {"LvEquip", "AutoLvEquip"},
    {"DonateResource"}};

int64_t doneToday(Player& me, const Row& task) {
  int64_t sum = 0;
  for (auto& deed : kTasks[task.num("id")]) sum += me.of<Deeds>().today(deed);
  return std::min(sum, task.num("maxNum"));
}
int64_t pointsToday(Player& me) {
  int64_t sum = 0;
  for (Row task : tables.requireConfig("config/Data/main/DailyActivity")) sum += doneToday(me, task) * task.num("point");
  return sum;
}
std::string chestOf(const Value& id) { return "DailyChest " + id.toText(); }
/// The day's chests that he has the points for and hasn't opened.
std::set<int64_t> chestsThatWait(Player& me) {
  std::set<int64_t> ids;
  const auto points = pointsToday(me);
  for (const Row chest : tables.requireConfig("config/Data/main/PointAward"))
    if (points >= chest.num("point") && !me.of<Deeds>().today(chestOf(chest["id"]))) ids.insert(chest.num("id"));
  return ids;
}

struct Daily {
  int64_t ateAt = 0, boughtOn = 0;  // a time, a day
  std::set<std::string> codes;
  std::set<int64_t> had;  // tasks of the first days
  std::set<int64_t> owed;  // those that were done when the first days ended
  bool ended = false;
  size_t chests = 0;  // that wait, as he was told since his login
  KEPT(ateAt, boughtOn, codes, had, owed, ended)

  explicit Daily(Player& me) {
    for (Row task : tables.requireConfig("config/Data/main/sevendayaward"))
      if (me.hasPast() && task.num("dayCount") == 1) had.insert(task.num("id"));
  }
};

/// Noon and evening are two meals a day; 0 between them.
int64_t mealAt(int64_t time) {
  const int64_t hours = time / kHour + 8, hour = hours % 24, day = hours / 24;
  return hour == 12 || hour == 13 ? 2 * day : hour == 18 || hour == 19 ? 2 * day + 1 : 0;
}

enum : int64_t { kGift = 101, kRecharge, kSale, kStage = 201, kEliteStage };  // `checkType`
Value idsOf(const std::set<int64_t>& ids) { return Value::list({ids.begin(), ids.end()}); }

/// Whether a task of the first days is done; a pack at half price is bought instead.
bool isDone(Player& me, const Row& task) {
  constexpr int64_t kIngotsAYuan = 10;
  static const std::map<int64_t, const char*> goals{{203, "QCT_Tower"},  {301, "QCT_HeroLv"}, {302, "QCT_HeroNum"}, {303, "QCT_Star"}, {304, "QCT_Equip"},
                                                    {403, "QCT_UserLv"}, {404, "QCT_Arena"},  {405, "QCT_Friend"},  {406, "QCT_Guild"}};
  static const std::map<int64_t, int64_t> buildings{{401, ent::guanfu}, {402, ent::shuyuan}};
  const auto kind = task.num("checkType"), num = task.num("checkNum");
  if (kind == kGift) return true;
  if (kind == kRecharge)
    return me.of<Deeds>().inAll("Recharge " + task.text("dayCount")) >= kIngotsAYuan * std::atoll(task.text("checkNum").c_str() + std::strlen("充值"));
  if (kind == kStage || kind == kEliteStage) return hasReached(me, "QCT_PassOne", 1, num);
  if (const auto building = buildings.find(kind); building != buildings.end()) return hasReached(me, "QCT_BuildingLv", num, building->second);
  return kind != kSale && hasReached(me, goals.at(kind), num);
}
/// Those that he has done and not been paid for.
std::set<int64_t> waiting(Player& me) {
  const auto& mine = me.of<Daily>();
  if (mine.ended) return mine.owed;
  std::set<int64_t> ids;
  for (Row task : tables.requireConfig("config/Data/main/sevendayaward"))
    if (task.num("dayCount") <= daysHere(me) && !mine.had.contains(task.num("id")) && isDone(me, task)) ids.insert(task.num("id"));
  return ids;
}

void firstDay(Player& me, int64_t id) {
  auto& mine = me.of<Daily>();
  const Row task = tables.takeConfig("config/Data/main/sevendayaward", id);
  if (!task || task.num("dayCount") > daysHere(me) || mine.had.contains(id)) throw Refusal(1000);
  if (task.num("checkType") == kSale) me.pay(ent::yuanbao, task.num("checkNum"));
  else if (!waiting(me).contains(id)) throw Refusal(1000);
  me.open(task.num("dropEntId"));
  mine.had.insert(id);
  mine.owed.erase(id);
}

/// What was done in the first days can still be taken, nothing more is earned.
void endFirstDays(Player& me) {
  auto& mine = me.of<Daily>();
  if (mine.ended || daysHere(me) <= kFirstDays) return;
  mine.owed = waiting(me);
  mine.ended = true;
}

/// The button shines once another chest is within reach.
void tellOfChests(Player& me) {
  const auto waiting = chestsThatWait(me).size();
  if (waiting > std::exchange(me.of<Daily>().chests, waiting))
    me.later(1000, [](Player& me) { me.push("NotifyEvent", {{"notifyType", "NewDailyAct"}}); }, "daily chest");
}

const Area dailyActs([] {
  atLogin([](Player& me) { me.of<Daily>().chests = 0; });
  atChange(tellOfChests);
  on("GetDailyActivityView", [](Player& me, const Value&) {
    Value numbers, chests;
    for (Row task : tables.requireConfig("config/Data/main/DailyActivity"))
      if (const auto num = doneToday(me, task)) numbers.push(Value{{"activityId", task["id"]}, {"num", num}});
    for (int64_t chest = 1; chest <= 4; chest++) chests.push(Value{{"awardId", chest}, {"isGain", me.of<Deeds>().today(chestOf(chest)) > 0}});
    return Value{{"numberList", numbers}, {"awardList", chests}};
  });
  on("GetDailyActAward", [](Player& me, const Value& ask) {
    const Row award = tables.takeConfig("config/Data/main/PointAward", ask["awardId"].num());
    if (!chestsThatWait(me).contains(ask["awardId"].num())) throw Refusal(1000);
    me.open(award.num("dropEntId"));
    me.of<Deeds>().count(chestOf(ask["awardId"]));
  });

  on("GetExtraActivityView", [](Player& me, const Value&) {
    if (!me.hasPast()) return Value::table();  // all days are alike; the starter's calendar shows what there might be
    const auto act = [](int64_t type, int64_t day, int64_t from, int64_t to) {
      return Value{{"actId", 100 + type}, {"actType", type}, {"startDttm", at(day, from)}, {"endDttm", at(day, to)}};
    };
    return Value{{"actList", Value::list({act(1, 0, 10, 22), act(2, 0, 12, 14), act(3, 1, 10, 22), act(4, 2, 19, 21)})}};
  });

  on("GetHpAwardView", [](Player& me, const Value&) {
    const auto meal = mealAt(deviceTime());
    return Value{{"canGain", !meal || meal != mealAt(me.of<Daily>().ateAt)}};
  });
  on("GainHpAward", [](Player& me, const Value&) {
    auto& ateAt = me.of<Daily>().ateAt;
    const auto meal = mealAt(deviceTime());
    if (!meal || meal == mealAt(ateAt)) throw Refusal(1000);
    ateAt = deviceTime();
    me.gain("hpPoint", 60);
  });
  activityStatus("hpAwardTime", [](Player& me) { return me.of<Daily>().ateAt; });

  on("GetDailyBuyEntId", [](Player& me, const Value&) { return Value{{"entId", dayNow() % 7 + 1}, {"buyTag", me.of<Daily>().boughtOn == dayNow()}}; });
  on("BuyDailyItem", [](Player& me, const Value& ask) {
    auto& bought = me.of<Daily>().boughtOn;
    if (ask["entId"].num() != dayNow() % 7 + 1) throw Refusal("特惠礼包已更换！");
    if (bought == dayNow()) throw Refusal(1000);
    const Row pack = tables.takeConfig("config/Data/goods/dailybuyaward", ask["entId"].num());
    me.pay(ent::yuanbao, pack.num("cash"));
    me.open(pack.num("dropEntId"));
    me.gain(pack.num("guildItemId"));
    bought = dayNow();
  });
  on("UseCDKey", [](Player& me, const Value& ask) {
    if (ask["cdKey"].text() != "SANGUO2026") throw Refusal("兑换码不存在");
    if (!me.of<Daily>().codes.insert(ask["cdKey"].text()).second) return Value{{"result", "该兑换码已使用过"}};
    me.gain(ent::yuanbao, 100);
    return Value::table();
  });

  on("GetSevenDayAwardView", [](Player& me, const Value&) {
    return Value{{"curDay", daysHere(me)}, {"canGainList", idsOf(waiting(me))}, {"haveGainList", idsOf(me.of<Daily>().had)}};
  });
  on("GainSevenDayActivityAward", [](Player& me, const Value& ask) { firstDay(me, ask["id"].num()); });
  activityStatus("sevenDayActivity", [](Player& me) { return !waiting(me).empty() ? kWaits : daysHere(me) > kFirstDays ? 0 : kRuns; });
  atMidnight(endFirstDays);
});
}  // namespace
