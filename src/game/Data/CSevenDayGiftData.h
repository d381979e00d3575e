#pragma once
#include "game/Data/CData.h"

namespace data {
/// The gifts of the first seven days.
struct CSevenDayGiftData : Record<CSevenDayGiftData> {
  IDS(dayStatus)  // a state for each day: 1 not yet open, 2 to be claimed today, 3 claimed, 4 missed
  INTS(currentDay)
  TEXTS(dropPackIds)
  /// Whether today's gift can be claimed.
  bool waits() const { return currentDay > 0 && size_t(currentDay) <= dayStatus.size() && dayStatus[size_t(currentDay) - 1] == 2; }
  CSevenDayGiftData() { announces({10158, 10160}); }
  void Gain(const Value& body) { dayStatus.fill(body["dayStatus"], 0); }
};
}  // namespace data
