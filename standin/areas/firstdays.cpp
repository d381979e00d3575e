// Sign-ins, and the gifts and offers of a player's first seven days.
#include <chrono>
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
// Answers the requests for monthly sign-ins, the gifts of seven days and a seven-day sale, out of
// one FirstDays record for each player. Sign-ins go by the calendar's day and month, gifts and
// sale by `daysHere`. `beginMonth` has to run before the month's counts are used, as both sign-in
// requests do. Gifts open as a side effect of `gifts`, which is why the view must have been asked
// for on a day before its gift can be taken.
constexpr int64_t kDays = 7, kGiftPack = 40050001;
enum { Shut = 1, Open, Taken, Missed };

std::chrono::year_month_day dateNow() { return std::chrono::sys_days(std::chrono::days(dayNow())); }
constexpr unsigned kMonths = 12;
/// Counted through all years.
unsigned monthNow() { return unsigned(int(dateNow().year())) * kMonths + unsigned(dateNow().month()); }
int64_t dayOfMonth() { return unsigned(dateNow().day()); }
// Day 1 is bit 30 and day 31 is bit 0, so `day` must lie within 1 to 31.
constexpr int64_t bitOf(int64_t day) { return int64_t{1} << (31 - day); }

struct FirstDays {
  int64_t signNum = 0, signedOn = 0, late = 0, signDay = 0;  // the count, the days and those signed late are of this month
  unsigned month = monthNow();
  std::set<int64_t> seen, taken;  // days whose gift opened while he was here, and those whose gift he has had
  int64_t bought = 0;             // a bit for each day of the sale
  int64_t quietOn = 0;            // the last day on which nothing opens by itself
  KEPT(signNum, signedOn, late, signDay, month, seen, taken, bought, quietOn)

  explicit FirstDays(Player& me) {
    const int64_t quiet = me.choice("quiet").num();  // days
    // With 1, `quietOn` is today; with 3, it is the day after tomorrow. Today's gift counts as
    // taken, so it can't be claimed.
    if (quiet) quietOn = dayNow() + quiet - 1, taken.insert(daysHere(me));
    if (!me.hasPast()) return;
    // Signs the two days before today: on the 10th these are 8 and 9, on the 2nd only day 1, and
    // on the 1st none.
    for (int64_t day = std::max<int64_t>(1, dayOfMonth() - 2); day < dayOfMonth(); day++) signDay |= bitOf(day), signNum++;
    taken.insert(1);
    if (quiet) seen = {2};
  }
  bool isGain() const { return signedOn == dayNow(); }
  void beginMonth() {
    // A month counted through the years is far above 12, so a smaller value can only be one
    // without its year.
    if (month <= kMonths) month += unsigned(int(dateNow().year())) * kMonths;  // kept without its year
    if (std::exchange(month, monthNow()) != month) signNum = late = signDay = 0;
  }
  Value gifts(int64_t today) {
    // The day is remembered, so a gift once opened can still be taken on later days.
    if (quietOn < dayNow()) seen.insert(today);
    Value days = Value::list();
    // The order of the tests matters: taken wins over seen. On day 3, with 1 taken and only 2
    // seen, the list is 3, 2, 1, 1, 1, 1, 1.
    for (int64_t day = 1; day <= kDays; day++) days.push(taken.contains(day) ? Taken : seen.contains(day) ? Open : day < today ? Missed : Shut);
    return days;
  }
};

/// Today's costs nothing, a day that was missed does.
Value signIn(Player& me, const Value& ask) {
  auto& mine = me.of<FirstDays>();
  mine.beginMonth();
  const int64_t today = dayOfMonth(), day = ask.has("signDay") ? ask["signDay"].num() : today;
  // The range is tested first, so `bitOf` never shifts by a day outside the month.
  if (day < 1 || day > today || mine.signDay & bitOf(day)) throw Refusal(1000);
  if (day == today) {
    mine.signedOn = dayNow();
  } else {
    // The first late day of a month costs the first price, the second the next; once the prices
    // are used up, no more can be made good.
    const auto prices = tables.takeConfig("config/Data/main/SysPara", "SYS_SIGN_BULING_CASH").ids("paraValue");
    if (size_t(mine.late) >= prices.size()) throw Refusal(1000);
    me.pay(ent::yuanbao, prices[size_t(mine.late)]);
    mine.late++;
  }
  mine.signDay |= bitOf(day);
  // The reward goes by how many days were signed this month, not by the date: a first sign-in on
  // the 5th brings reward 1.
  const auto reward = tables.takeConfig("config/Data/goods/SignReward", ++mine.signNum);
  me.open(reward.num("dropEntId"));
  if (const auto noble = reward.num("vipLv"); noble && noble <= me.user["vipLv"].num()) me.open(reward.num("vipDropEntId"));
  return {{"signNum", mine.signNum}, {"isGain", mine.isGain()}};
}

const Area firstDays([] {
  on("GetSignData", [](Player& me, const Value&) {
    auto& mine = me.of<FirstDays>();
    mine.beginMonth();
    return Value{{"signNum", mine.signNum}, {"isGain", mine.isGain()}, {"signDay", mine.signDay}, {"buLingNum", mine.late}};
  });
  on("GainSignAward", signIn);

  activityStatus("signStatus", [](Player& me) -> int64_t {
    const auto& mine = me.of<FirstDays>();
    return !mine.isGain() && mine.quietOn < dayNow();
  });

  on("GetSevenDayGiftView", [](Player& me, const Value&) {
    std::string packs;
    for (int64_t day = 0; day < kDays; day++) packs += (day ? "," : "") + std::to_string(kGiftPack + day);
    return Value{{"dayStatus", me.of<FirstDays>().gifts(daysHere(me))}, {"currentDay", std::min(kDays, daysHere(me))}, {"dropPackIds", packs}};
  });
  on("GainSevenDayAward", [](Player& me, const Value& ask) {
    auto& mine = me.of<FirstDays>();
    const auto day = ask["day"].num();
    // `insert` comes last, so a day refused for its range or for not being open isn't marked as
    // taken.
    if (day < 1 || day > kDays || !mine.seen.contains(day) || !mine.taken.insert(day).second) throw Refusal(1000);
    me.open(kGiftPack + day - 1);
    return Value{{"dayStatus", mine.gifts(daysHere(me))}};
  });

  on("GetHalfBuyView", [](Player& me, const Value&) {
    Value days = Value::list();
    for (int64_t day = 1; day <= kDays; day++)
      days.push({{"day", day},
                 {"buyTag", me.of<FirstDays>().bought >> day & 1},
                 {"itemList", Value::list({{{"itemId", 30010001}, {"itemNum", day}}})},
                 {"cash", 50 * day}});
    return Value{{"data", days}, {"curDay", daysHere(me)}, {"activityId", 1}};
  });
  on("BuyHalfItem", [](Player& me, const Value& ask) {
    auto& bought = me.of<FirstDays>().bought;
    const auto day = ask["dayNum"].num();
    // Days use bits 1 to 7 of `bought`. Day 3 costs 150 for three items and sets the bit worth 8.
    if (day < 1 || day > std::min(kDays, daysHere(me)) || bought >> day & 1) throw Refusal(1000);
    me.pay(ent::yuanbao, 50 * day);
    me.gain(30010001, day);
    bought |= int64_t{1} << day;
    return Value{{"dayNum", day}};
  });
});
}  // namespace
