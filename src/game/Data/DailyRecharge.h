#pragma once
#include "game/Data/CConsumeBack.h"

namespace data {
/// A day of the ladder: its threshold, what the player reached, its award.
struct SingleAward : Record<SingleAward> {
  INTS(dateCount, cash, total)
  INTS(status)  // 2 to be claimed, 3 claimed, else not reached
  TEXTS(dateStr)
  Keyed<CConsumeAwardList> itemList{this, "itemList", "itemId"};
};

/// An activity that rewards each day's amount, and at last opens a chest.
struct DailyChargeOrConSumeData : Record<DailyChargeOrConSumeData> {
  INTS(actId, startDttm, endDttm, todayCash)
  INTS(bxStatux, bxNeedNum)  // the chest: 1 to be claimed, 2 claimed; the days that open it
  Keyed<CConsumeAwardList> bxItemList{this, "bxItemList", "itemId"};
  Keyed<SingleAward> awardList{this, "awardList", "dateCount"};
  void init() override { forget(); }  // no steps of the last activity among those of the next
};

/// Rewards for recharging day by day.
struct DailyRecharge : Record<DailyRecharge> {
  One<DailyChargeOrConSumeData> info{this, "info"};
  /// A day was claimed, or the chest (day 0).
  void GainAward(const Value& body) {
    if (!body.has("dateCount")) return;
    const auto day = body["dateCount"].num();
    if (day == 0) info->bxStatux = 2;
    else if (auto award = info->awardList.get(day)) award->status = 3;
  }
};
}  // namespace data
