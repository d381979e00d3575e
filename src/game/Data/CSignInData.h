#pragma once
#include "game/Data/CData.h"

namespace data {
/// The calendar of sign-ins. `signDay` has a bit for each day of the month: day 1 is bit 30.
struct CSignInData : Record<CSignInData> {
  INTS(signNum, signDay, buLingNum)
  CSignInData() { announces({10274, 10276}); }
};
}  // namespace data
