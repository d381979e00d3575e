#pragma once
#include "game/Data/CData.h"

namespace data {
/// The growth fund: whether the player bought it, how many did, and the awards claimed for levels and for buyers.
struct CFundData : Record<CFundData> {
  IDS(gainCashList, gainNumList)
  INTS(sumNum, buyTag)
  /// The player bought the fund.
  void Gain(const Value& body) {
    buyTag = 1;
    sumNum = body["buyNum"].num();
  }
  void GainCash(const Value& body) { gainCashList.add(body["level"]); }
  void GainNum(const Value& body) { gainNumList.add(body["num"]); }
};
}  // namespace data
