#pragma once
#include "engine/Value.h"

/// The player's month card (type 1) and lifetime card (type 2), as the server told them last.
namespace qel::ui::monthCards {
/// Puts these cards {`type`, `startTime`, `endTime`, `gainTime`} in place of those known.
void parseMonthCardData(const Value& cardList);
/// Lets records and the session controller ask here.
void provide();
}  // namespace qel::ui::monthCards
