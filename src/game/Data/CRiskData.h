#pragma once
#include "game/Data/CData.h"

namespace data {
/// A chapter of the campaign: its stars and the awards claimed for them (1 and more).
struct UserRiskParentInfo : Record<UserRiskParentInfo> {
  INTS(pid, totalStar, starAward1, starAward2, starAward3, isPass, passAward)
};

/// A stage: the stars earned, cleared when above 0, and the attempts left today.
struct UserRiskGuanQiaInfo : Record<UserRiskGuanQiaInfo> {
  INTS(guanQiaId, star, leftNum)
};

/// How often an item was bought in the stamina window.
struct buyItemStatus : Record<buyItemStatus> {
  INTS(shopItemId, buyNum)
};

/// The player's progress in the campaign.
struct CRiskData : Record<CRiskData> {
  INTS(todayNum, maxPId)
  INTS(npcId)      // the aid NPC
  INTS(myGiftNum)  // the stamina bottle that friends fill: 30 is full, -1 was drunk today
  Keyed<UserRiskParentInfo> parentList{this, "parentList", "pid"};
  Keyed<UserRiskGuanQiaInfo> guanQiaList{this, "guanQiaList", "guanQiaId"};  // the stages of the chapter last viewed
  Keyed<buyItemStatus> buyItemList{this, "buyItemList", "shopItemId"};
  CRiskData() { announces({10396, 10398, 10400, 10402, 10404, 10424}); }
  /// All chapters anew.
  void chapterParse(const Value& body, int msgId) {
    parentList.clear();
    parse(body, msgId);
  }
  /// The stages of another chapter, and who helps there.
  void quanqiaparse(const Value& body, int msgId) {
    guanQiaList.clear();
    npcId.reset();
    parse(body, msgId);
  }
};
}  // namespace data
