#pragma once
#include "game/Data/CData.h"

namespace data {
/// One item of an award.
struct CConsumeAwardList : Record<CConsumeAwardList> {
  INTS(itemId, itemNum)
};

/// A step of the ladder: what it needs, whether it was claimed (1), what it gives.
struct CConsumeAwardInfo : Record<CConsumeAwardInfo> {
  INTS(needNum, awardStatus)
  Keyed<CConsumeAwardList> awardList{this, "awardList", "itemId"};
};

/// An activity that rewards a total of ingots within a span of time.
struct CConsumeTotalInfo : Record<CConsumeTotalInfo> {
  INTS(totalNum, startDttm, endDttm, actId)
  Keyed<CConsumeAwardInfo> awardList{this, "awardList", "needNum"};
  void init() override { forget(); }  // no steps of the last activity among those of the next
};

/// Rewards for all ingots spent.
struct CConsumeBack : Record<CConsumeBack> {
  One<CConsumeTotalInfo> info{this, "info"};
  void Gain(const Value& body) {
    if (auto step = info->awardList.get(body["needNum"].num())) step->awardStatus = 1;
  }
};
}  // namespace data
