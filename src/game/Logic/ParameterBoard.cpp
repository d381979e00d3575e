/*
 * Holds the setters of the board that check or default their input, and the replay of held-back
 * tips.
 */
#include "game/Logic/ParameterBoard.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Hooks.h"

// Id 0 changes nothing, so the tab stays as well.
void ParameterBoard::setHeroInfoParameter(int64_t heroId, const std::string& tab) {
  if (!heroId) return;
  heroID_ = heroId;
  tagType_ = tab;
}

void ParameterBoard::setRiskSweepPreUsrLv(std::optional<int64_t> usrLv) { preUsrLv_ = usrLv.value_or(qel::KingData->BaseInfoData->usrLv); }

void ParameterBoard::setCreateUserData(const Value& reply) {
  if (!reply.isNothing()) CreateUserData_ = reply;
}

void ParameterBoard::setItemListCache(const Value& tip) {
  if (!tip.isNothing()) itemTipsCache_.push_back(tip);
}

void ParameterBoard::doItemListCache() {
  // The list is emptied first, so a tip added meanwhile waits for the next call.
  for (auto& tip : std::exchange(itemTipsCache_, {})) qel::hooks::showGained(tip["TipsType"].text(), tip["list"]);
}
