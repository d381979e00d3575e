#pragma once
#include "game/Data/CData.h"

namespace data {
/// The reward for being online: the stage that runs, -1 after the last, and when it can be claimed.
struct COnLineGiftData : Record<COnLineGiftData> {
  INTS(level, nextAwdTime)
  COnLineGiftData() { announces({10916, 10918}); }
};
}  // namespace data
