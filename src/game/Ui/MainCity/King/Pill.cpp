/*
 * Keeps the pill's state in BaseInfoData: iconItemId says which one works, iconItemEndTime until
 * when.
 */
#include "game/Ui/MainCity/King/Pill.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui::pill {
int64_t active() { return KingData->BaseInfoData->iconItemId; }

std::string question(const std::string& name) {
  return active() > 0 ? "当前已有激活的易容丹，点击确定将使用" + name + "并且覆盖当前的易容丹效果，是否继续？" : "是否使用" + name + "?";
}

bool doCounting(Text& label, std::function<void()> ended) {
  const auto& king = *KingData->BaseInfoData;
  if (active() <= 0 || king.iconItemEndTime <= Tools->getTime()) return false;
  countDown(label, king.iconItemEndTime, [ended = std::move(ended)] {
    // Reset before `ended` is called, so that a refresh made from there no longer finds an active
    // pill.
    KingData->BaseInfoData->iconItemId.reset();
    ended();
  });
  return true;
}
}  // namespace qel::ui::pill
