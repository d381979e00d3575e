#include "game/Ui/Activities/CSignIn.h"

#include <chrono>

#include "game/Data/CGetSignData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ActivityWindow.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/Glow.h"

namespace qel::ui {
/// It draws itself at each word of the server: to its own question, to a claim, and after midnight.
CSignIn::CSignIn() {
  for (const char* message : {"GetSignDataRes", "GainSignAwardRes"}) registerCmd(message, [this] { show(); });
}

void CSignIn::enter() { sendProtocol("GetSignData"); }

void CSignIn::show() {
  using namespace std::chrono;
  const auto month = unsigned(year_month_day(sys_days(days(GameTime().day))).month());
  const auto& sign = *KingData->GetSignData;
  const int64_t next = sign.isGain == 1 ? 0 : sign.signNum + 1;
  ui.title_bkg.num->setText(std::to_string(sign.signNum));
  ui.dateListView->clear();
  int64_t day = 0;
  for (const int64_t id : Tools->takeConfig("config/Data/goods/MonthSignConfig", month).ids("signs")) {
    const Row reward = Tools->takeConfig("config/Data/goods/SignReward", id);
    const auto cell = ui.dateListView->append(ui.dateListView_cell);
    const bool waits = ++day == next;
    const auto awards = awardsOf(reward.num("dropEntId"));
    const auto load = waits ? &NodeTools::loadItem : &NodeTools::loadItemAndTips;  // today's cell takes its touch itself
    if (!awards.empty()) load(*cell, awards[0].entId, awards[0].count, false, true);
    cell.got_mark->setVisible(day <= sign.signNum);
    cell.vip_bkg->setVisible(reward.num("vipLv") != 0);
    cell.vip_bkg.vip->setText("V" + reward["vipLv"].toText());
    setGlow(*cell, waits, 1.1f);
    if (waits)
      cell->setHandler([this, cell](Button&, TouchPhase phase) {
        if (phase == TouchPhase::Ended || phase == TouchPhase::Canceled) claim(cell);  // also if the finger slid off
      });
  }
}

void CSignIn::claim(const Ref<Button>& cell) {
  pay(*cell, "GainSignAward", {}, [] {
    if (KingData->GetSignData->isGain != 1) return;
    Logic->signStatus = 0;
    tellActivities();
  });
}
}  // namespace qel::ui
