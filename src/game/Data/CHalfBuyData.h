#pragma once
#include "game/Data/CConsumeBack.h"

namespace data {
/// What one day of the half-price sale offers; `buyTag` 1: bought.
struct CHalfBuyBaseData : Record<CHalfBuyBaseData> {
  INTS(day, buyTag, cash)
  ListOf<CConsumeAwardList> itemList{this, "itemList"};
};

/// The half-price sale.
struct CHalfBuyData : Record<CHalfBuyData> {
  INTS(curDay, activityId)
  Keyed<CHalfBuyBaseData> data{this, "data", "day"};
  void init() override { forget(); }  // no days of the last activity among those of the next
  void Gain(const Value& body) {
    if (auto day = data.get(body["dayNum"].num())) day->buyTag = 1;
  }
};
}  // namespace data
