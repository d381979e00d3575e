#pragma once
#include "game/Data/CData.h"

namespace data {
/// The sign-ins of this month and whether today's was claimed.
struct CGetSignData : Record<CGetSignData> {
  INTS(signNum, isGain)
  void Gain(const Value& body) {
    if (isGain.given()) isGain.fill(body["isGain"], 0);  // before the first view there is nothing to mark
    signNum.fill(body["signNum"], 0);
  }
};
}  // namespace data
