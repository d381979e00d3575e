// Awards for ingots that were recharged or spent, in all and day by day.
#include <map>
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Deeds.h"
#include "standin/Letters.h"
#include "standin/Requests.h"

namespace {
// Gives packs for ingots recharged or spent within rounds of kRoundDays days. The sums lie in
// Deeds under a name and the number of the day, while Paid and Spent keep what was already taken
// in the round. The templates serve both kinds by way of `Kind::kDeed` and hadOf. Views, gains and
// activity states are reckoned from these two sources, and at midnight bringRest sends by letter
// what was left of a round that has ended.
constexpr int64_t kActivity = 7, kDayCash = 300, kPerChoice = 500, kChest = 0, kChestDays = 3;
constexpr int64_t kTotals[] = {100, 500, 1000};
constexpr int64_t kFirstPack = 40050001;  // those for a king's level

/// What he has had while these activities run: sums, days of which 0 is the chest, and packs that he chose.
struct Had {
  int64_t round = 0;
  std::set<int64_t> totals, days;
  int64_t choices = 0;
};
struct Paid : Had {
  KEPT(round, totals, days, choices)
  static constexpr const char* kDeed = "Recharge ";
};
struct Spent : Had {
  KEPT(round, totals, days, choices)
  static constexpr const char* kDeed = "Spend ";
};

// Forgets what was taken as soon as the round is another one, so it must be read through here and
// not straight from the kept object. Callers mark things as taken through the returned reference.
template <class Kind> Had& hadOf(Player& me) {
  auto& had = me.of<Kind>();
  if (had.round != roundOf(me)) had = {};
  had.round = roundOf(me);
  return had;
}
/// The ingots of a day of the activity, from 1, and of all.
template <class Kind> int64_t ingotsOn(Player& me, int64_t day, int64_t round) {
  // The days run on through the rounds, as in the key that count writes: day 2 of round 0 is
  // `Recharge 2`.
  return me.of<Deeds>().inAll(Kind::kDeed + std::to_string(round * kRoundDays + day));
}
template <class Kind> int64_t ingotsOn(Player& me, int64_t day) { return ingotsOn<Kind>(me, day, roundOf(me)); }
template <class Kind> int64_t ingotsOf(Player& me, int64_t round) {
  int64_t sum = 0;
  for (int64_t day = 1; day <= kRoundDays; day++) sum += ingotsOn<Kind>(me, day, round);
  return sum;
}
template <class Kind> int64_t ingotsOf(Player& me) { return ingotsOf<Kind>(me, roundOf(me)); }
void count(Player& me, const char* deed, int64_t ingots) { me.of<Deeds>().count(deed + std::to_string(daysHere(me)), ingots); }

template <class Kind> bool canGain(Player& me, int64_t day) {
  const auto& days = hadOf<Kind>(me).days;
  // The chest opens once 3 days were taken, and as day 0 it goes into the same set when it is had.
  // The other days need 300 ingots of their own.
  return !days.contains(day) && (day == kChest ? int64_t(days.size()) >= kChestDays : day <= kRoundDays && ingotsOn<Kind>(me, day) >= kDayCash);
}
// With 1700 ingots and 1 choice taken, 1700 / 500 gives 3, and 2 are left.
int64_t choicesOf(Player& me) { return ingotsOf<Paid>(me) / kPerChoice - hadOf<Paid>(me).choices; }

template <class Kind> Value totalView(Player& me, const Value&) {
  Value awards = Value::list();
  for (size_t i = 0; i < std::size(kTotals); i++)
    awards.push({{"needNum", kTotals[i]}, {"awardStatus", hadOf<Kind>(me).totals.contains(kTotals[i])}, {"awardList", awardItems(kFirstPack + int64_t(i))}});
  return {{"info", {{"totalNum", ingotsOf<Kind>(me)}, {"endDttm", roundEnd(me)}, {"actId", kActivity}, {"awardList", awards}}}};
}

template <class Kind> Value dayView(Player& me, const Value&) {
  const auto& had = hadOf<Kind>(me).days;
  const auto today = daysHere(me) - roundOf(me) * kRoundDays;
  Value awards = Value::list();
  for (int64_t day = 1; day <= kRoundDays; day++) {
    // The time is shifted by eight hours so that gmtime reads the date in China; each day away
    // from today is 86400 seconds.
    const time_t then = time_t((deviceTime() + 8 * 3600000) / 1000 + (day - today) * 86400);
    const auto date = *gmtime(&then);
    // `status` is 3 for a day that was taken, 2 for today and for days that can be taken, and 1
    // for the rest.
    awards.push({{"dateCount", day},
                 {"cash", kDayCash},
                 {"total", ingotsOn<Kind>(me, day)},
                 {"status", had.contains(day)                        ? 3
                            : day == today || canGain<Kind>(me, day) ? 2
                                                                     : 1},
                 {"dateStr", std::to_string(date.tm_mon + 1) + "月" + std::to_string(date.tm_mday) + "日"},
                 {"itemList", awardItems(kFirstPack + day)}});
  }
  return {{"info",
           {{"actId", kActivity},
            {"todayCash", ingotsOn<Kind>(me, today)},
            {"bxNeedNum", kChestDays},
            {"bxItemList", awardItems(kFirstPack + 9)},
            {"bxStatux", had.contains(kChest) ? 2 : 0},
            {"awardList", awards}}}};
}

template <class Kind> void totals(const char* view, const char* gain, const char* activity) {
  on(view, totalView<Kind>);
  on(gain, [](Player& me, const Value& ask) {
    const auto num = ask["needNum"].num();
    const auto* step = std::find(std::begin(kTotals), std::end(kTotals), num);
    // The insert must stay last: it marks the step as taken, so it may run only for one that
    // exists and is reached. For a step already had its `second` is false, which refuses it.
    if (step == std::end(kTotals) || num > ingotsOf<Kind>(me) || !hadOf<Kind>(me).totals.insert(num).second) throw Refusal(1000);
    gainAll(me, awardItems(kFirstPack + (step - kTotals)));
    return Value{{"needNum", num}};
  });
  activityStatus(activity, [](Player& me) {
    const auto waits = [&](auto num) { return num <= ingotsOf<Kind>(me) && !hadOf<Kind>(me).totals.contains(num); };
    return std::any_of(std::begin(kTotals), std::end(kTotals), waits) ? kWaits : kRuns;
  });
}

template <class Kind> void days(const char* view, const char* gain, const char* activity) {
  on(view, dayView<Kind>);
  on(gain, [](Player& me, const Value& ask) {
    const auto day = ask["dateCount"].num();
    if (!canGain<Kind>(me, day)) throw Refusal(1000);
    hadOf<Kind>(me).days.insert(day);
    gainAll(me, awardItems(kFirstPack + (day == kChest ? 9 : day)));
    return Value{{"dateCount", day}};
  });
  activityStatus(activity, [](Player& me) {
    for (int64_t day = kChest; day <= kRoundDays; day++)
      if (canGain<Kind>(me, day)) return kWaits;
    return kRuns;
  });
}

/// When a round has ended, letters bring what he could still have taken: of the packs to choose from the first.
template <class Kind> void bringRest(Player& me, const std::string& name) {
  // Only the first day of a later round goes on; on his very first day no round has ended yet.
  if (daysHere(me) <= 1 || (daysHere(me) - 1) % kRoundDays) return;
  // What follows is reckoned as of a moment before, when the ended round was still running.
  // Otherwise hadOf would begin the new round and forget what was taken in the old one.
  const AsOf itsEnd(deviceTime() - 1);
  auto& had = hadOf<Kind>(me);
  // Packs may share an item, so the numbers are summed by item and the letter names each once.
  std::map<int64_t, int64_t> things;
  const auto take = [&](int64_t pack) {
    for (const Value items = awardItems(pack); auto& item : items.items()) things[item["itemId"].num()] += item["itemNum"].num();
  };
  for (size_t i = 0; i < std::size(kTotals); i++)
    if (kTotals[i] <= ingotsOf<Kind>(me) && had.totals.insert(kTotals[i]).second) take(kFirstPack + int64_t(i));
  // Runs down to the chest at 0, since the days taken here count towards its 3: with one taken
  // before and two still open, the chest comes, too.
  for (int64_t day = kRoundDays; day >= kChest; day--)
    if (canGain<Kind>(me, day)) had.days.insert(day), take(kFirstPack + (day == kChest ? 9 : day));
  // Only Paid has packs to choose from. Raising `had.choices` lowers choicesOf, which ends the
  // loop.
  if constexpr (std::is_same_v<Kind, Paid>)
    for (; choicesOf(me) > 0; had.choices++) take(kFirstPack + 11);
  Value awards;
  for (auto [id, num] : things) awards.push({{"itemId", id}, {"itemNum", num}});
  if (awards.size()) sendGift(me, "活动奖励", "本期" + name + "活动已结束，主公尚有奖励未领取，特此奉上！", awards);
}

const Area awards([] {
  atMidnight([](Player& me) {
    bringRest<Paid>(me, "充值");
    bringRest<Spent>(me, "消费");
  });
  atBegin([](Player& me) {  // the starter has had the first of each
    if (!me.hasPast()) return;
    const auto past = [&](const char* deed, Had& had) {
      // Two days of 300 make 600: day 1 and the step of 100 count as taken, while day 2 and the
      // step of 500 still wait.
      for (auto day : {"1", "2"}) me.of<Deeds>().count(std::string(deed) + day, kDayCash);
      had.totals = {100};
      had.days = {1};
    };
    past(Spent::kDeed, hadOf<Spent>(me));
    if (me.user["vipLv"].num()) past(Paid::kDeed, hadOf<Paid>(me));
  });
  totals<Paid>("GetTotalRechargeAct", "GainTotalRechargeAward", "totalRecharge");
  totals<Spent>("GetTotalConsumeAct", "GainTotalConsumeAward", "totalConsume");
  days<Paid>("GetSingleDayRechargeView", "GainSingleDayRechargeAward", "singleRecharge");
  days<Spent>("GetSingleDayConsumeView", "GainSingleDayConsumeAward", "singleConsume");
  atSpending([](Player& me, int64_t ingots) { count(me, Spent::kDeed, ingots); });

  on("GetRechargeCountView", [](Player& me, const Value&) {
    Value awards = Value::list();
    for (int64_t pos = 1; pos <= 3; pos++) awards.push({{"pos", pos}, {"itemList", awardItems(kFirstPack + 10 + pos)}});
    return Value{{"totalCash", ingotsOf<Paid>(me)}, {"leftNum", choicesOf(me)}, {"perNum", kPerChoice},
                 {"endDttm", roundEnd(me)},         {"actId", kActivity},       {"awardList", awards}};
  });
  on("GainRechargeCountAward", [](Player& me, const Value& ask) {
    const auto pos = ask["pos"].num();
    if (choicesOf(me) < 1 || pos < 1 || pos > 3) throw Refusal(1000);
    hadOf<Paid>(me).choices++;
    gainAll(me, awardItems(kFirstPack + 10 + pos));
    return Value{{"actId", kActivity}, {"pos", pos}};
  });
  activityStatus("rechargeCount", [](Player& me) { return choicesOf(me) > 0 ? kWaits : kRuns; });
});
}  // namespace

// Recharges are counted through this call, whereas spending comes in through atSpending.
void noteRecharge(Player& me, int64_t ingots) { count(me, Paid::kDeed, ingots); }
// Past rounds can still be asked for, as hadOf resets what was taken but not the deeds.
int64_t ingotsPaid(Player& me, int64_t round) { return ingotsOf<Paid>(me, round); }
int64_t ingotsSpent(Player& me, int64_t round) { return ingotsOf<Spent>(me, round); }
