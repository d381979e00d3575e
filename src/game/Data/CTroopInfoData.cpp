/*
 * Has the heroes refresh their formation state once a troop is parsed.
 */
#include "game/Data/CTroopInfoData.h"

#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"

namespace data {
void CTroopData::onParsed(int) { qel::KingData->heroSets->updateFormationInfo(); }
}  // namespace data
