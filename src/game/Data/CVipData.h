#pragma once
#include "game/Data/CData.h"

namespace data {
/// The player's noble level and the gifts and packs he has had, a bit for each level: bit 0 is level 1.
struct CVipEvent : Record<CVipEvent> {
  INTS(vipLv, totalCash)
  INTS(reward)        // gifts claimed
  INTS(everyReward)   // daily packs bought
  INTS(unfreeReward)  // special packs bought
};

struct CRewardItem : Record<CRewardItem> {
  INTS(entId, num)
};

struct CVipData : Record<CVipData> {
  One<CVipEvent> vipinfo{this, "vipinfo"};
  INTS(type, sts)  // the last claim or purchase: 0 gift, 1 daily pack, 2 special pack; its new bits
  Keyed<CRewardItem> items{this, "items", "entId"};
  CVipData() { announces({10134, 10136, 10138}); }
  void onParsed(int msgId) override {
    if (msgId == 10136) (type == 0 ? vipinfo->reward : type == 1 ? vipinfo->everyReward : vipinfo->unfreeReward) = sts;
  }
  /// The server tells the noble state unasked.
  void vipEventparse(const Value& body, int msgId) {
    vipinfo->parse(body);
    trigger(msgId, body);
  }
};
}  // namespace data
