#pragma once
#include "game/Data/CConsumeBack.h"

namespace data {
/// One of the awards to choose from.
struct RechagreCountData : Record<RechagreCountData> {
  INTS(pos)
  Keyed<CConsumeAwardList> itemList{this, "itemList", "itemId"};
};

/// Each `perNum` ingots recharged give the choice of one award.
struct RechagreCount : Record<RechagreCount> {
  INTS(totalCash, perNum, leftNum, startDttm, endDttm, actId)
  Keyed<RechagreCountData> awardList{this, "awardList", "pos"};
  void init() override { forget(); }  // no steps of the last activity among those of the next
  void Gain(const Value&) {
    if (leftNum > 0) leftNum -= 1;
  }
};
}  // namespace data
