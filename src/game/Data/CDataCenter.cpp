/*
 * Answers who the player is from the current root, looked up anew on each call.
 */
#include "game/Data/CDataCenter.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"

std::shared_ptr<data::CBaseInfoData> CDataCenter::takeMCKingBaseInfo() const { return qel::KingData->BaseInfoData; }

std::shared_ptr<data::CHeroSets> CDataCenter::takeMCHeroInfo() const { return qel::KingData->heroSets; }

int64_t CDataCenter::getMyUserId() const { return takeMCKingBaseInfo()->userId; }

bool CDataCenter::isThisMe(int64_t userId, std::string_view userName) const {
  // Without the check, an empty name would match a player whose own name is still absent.
  return isMe(userId) || (!userName.empty() && takeMCKingBaseInfo()->userName == userName);
}
