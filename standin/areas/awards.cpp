// Awards for ingots that were recharged or spent, in all and day by day.
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kActivity = 7, kToday = 3, kDayCash = 300, kPerChoice = 500;
constexpr int64_t kTotals[] = {100, 500, 1000};
constexpr int64_t kFirstPack = 40050001;  // those for a king's level

/// What counts for the awards of one kind. Day 0 is the chest.
struct Count {
  int64_t total = 0, today = 0;
  std::set<int64_t> totals, days;
  KEPT(total, today, totals, days)

  /// Somebody who has paid before has had the first of each.
  explicit Count(bool some) {
    if (!some) return;
    total = 600;
    totals = {100};
    days = {1};
  }
  bool hadBefore() const { return days.contains(1); }
  int64_t ofDay(int64_t day) const { return day == kToday ? today : day < kToday && hadBefore() ? kDayCash : 0; }
  bool canGain(int64_t day) const {
    return day ? !days.contains(day) && ofDay(day) >= kDayCash : !days.contains(0) && int64_t(days.size()) >= 3;
  }
};
struct Spent : Count {
  Spent() : Count(true) {}
};
struct Paid : Count {
  int64_t choices;
  KEPT(total, today, totals, days, choices)
  explicit Paid(Player& me) : Count(me.user["vipLv"].num() > 0), choices(hadBefore() ? 2 : 0) {}
};

Value totalView(const Count& count) {
  Value awards = Value::list();
  for (size_t i = 0; i < std::size(kTotals); i++)
    awards.push({{"needNum", kTotals[i]}, {"awardStatus", count.totals.contains(kTotals[i])}, {"awardList", awardItems(kFirstPack + int64_t(i))}});
  return {{"info", {{"totalNum", count.total}, {"endDttm", inFourDays()}, {"actId", kActivity}, {"awardList", awards}}}};
}

Value dayView(const Count& count) {
  Value awards = Value::list();
  for (int64_t day = 1; day <= 5; day++) {
    const time_t then = time_t((deviceTime() + 8 * 3600000) / 1000 + (day - kToday) * 86400);
    const auto date = *gmtime(&then);
    awards.push({{"dateCount", day},
                 {"cash", kDayCash},
                 {"total", count.ofDay(day)},
                 {"status", count.days.contains(day) ? 3 : day == kToday || count.canGain(day) ? 2 : 1},
                 {"dateStr", std::to_string(date.tm_mon + 1) + "月" + std::to_string(date.tm_mday) + "日"},
                 {"itemList", awardItems(kFirstPack + day)}});
  }
  return {{"info", {{"actId", kActivity}, {"todayCash", count.today}, {"bxNeedNum", 3}, {"bxItemList", awardItems(kFirstPack + 9)},
                    {"bxStatux", count.days.contains(0) ? 2 : 0}, {"awardList", awards}}}};
}

/// Tells whether something waits in an activity.
void tellTotal(Player& me, const char* name, const Count& count) {
  const bool waits = std::any_of(std::begin(kTotals), std::end(kTotals), [&](auto num) { return num <= count.total && !count.totals.contains(num); });
  setActivity(me, name, waits ? 2 : 1);
}
void tellDays(Player& me, const char* name, const Count& count) {
  bool waits = false;
  for (int64_t day = 0; day <= 5; day++) waits |= count.canGain(day);
  setActivity(me, name, waits ? 2 : 1);
}

template <class Kind> void totals(const char* view, const char* gain, const char* status) {
  on(view, [](Player& me, const Value&) { return totalView(me.of<Kind>()); });
  on(gain, [=](Player& me, const Value& ask) {
    Count& count = me.of<Kind>();
    const auto num = ask["needNum"].num();
    const auto* step = std::find(std::begin(kTotals), std::end(kTotals), num);
    if (step == std::end(kTotals) || num > count.total || !count.totals.insert(num).second) throw Refusal(1000);
    gainAll(me, awardItems(kFirstPack + (step - kTotals)));
    tellTotal(me, status, count);
    return Value{{"needNum", num}};
  });
}

template <class Kind> void days(const char* view, const char* gain, const char* status) {
  on(view, [](Player& me, const Value&) { return dayView(me.of<Kind>()); });
  on(gain, [=](Player& me, const Value& ask) {
    Count& count = me.of<Kind>();
    const auto day = ask["dateCount"].num();
    if (!count.canGain(day)) throw Refusal(1000);
    count.days.insert(day);
    gainAll(me, awardItems(kFirstPack + (day ? day : 9)));
    tellDays(me, status, count);
    return Value{{"dateCount", day}};
  });
}

const Area awards([] {
  totals<Paid>("GetTotalRechargeAct", "GainTotalRechargeAward", "totalRecharge");
  totals<Spent>("GetTotalConsumeAct", "GainTotalConsumeAward", "totalConsume");
  days<Paid>("GetSingleDayRechargeView", "GainSingleDayRechargeAward", "singleRecharge");
  days<Spent>("GetSingleDayConsumeView", "GainSingleDayConsumeAward", "singleConsume");
  atSpending([](Player& me, int64_t ingots) {
    Count& count = me.of<Spent>();
    count.total += ingots;
    count.today += ingots;
    tellTotal(me, "totalConsume", count);
    tellDays(me, "singleConsume", count);
  });

  on("GetRechargeCountView", [](Player& me, const Value&) {
    const auto& paid = me.of<Paid>();
    Value awards = Value::list();
    for (int64_t pos = 1; pos <= 3; pos++) awards.push({{"pos", pos}, {"itemList", awardItems(kFirstPack + 10 + pos)}});
    return Value{{"totalCash", paid.total},       {"leftNum", paid.choices}, {"perNum", kPerChoice},
                 {"endDttm", inFourDays()}, {"actId", kActivity},      {"awardList", awards}};
  });
  on("GainRechargeCountAward", [](Player& me, const Value& ask) {
    auto& paid = me.of<Paid>();
    const auto pos = ask["pos"].num();
    if (paid.choices < 1 || pos < 1 || pos > 3) throw Refusal(1000);
    paid.choices--;
    gainAll(me, awardItems(kFirstPack + 10 + pos));
    setActivity(me, "rechargeCount", paid.choices ? 2 : 1);
    return Value{{"actId", kActivity}, {"pos", pos}};
  });
});
}  // namespace

void noteRecharge(Player& me, int64_t ingots) {
  auto& paid = me.of<Paid>();
  const auto before = paid.total / kPerChoice;
  paid.total += ingots;
  paid.today += ingots;
  paid.choices += paid.total / kPerChoice - before;
  tellTotal(me, "totalRecharge", paid);
  tellDays(me, "singleRecharge", paid);
  setActivity(me, "rechargeCount", paid.choices ? 2 : 1);
}
