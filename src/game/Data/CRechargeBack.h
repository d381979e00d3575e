#pragma once
#include "game/Data/CConsumeBack.h"

namespace data {
/// Rewards for all ingots recharged; the ladder is that of the ingots spent.
struct CRechargeBack : Record<CRechargeBack, CConsumeBack> {};
}  // namespace data
