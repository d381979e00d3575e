/*
 * Lists the online rewards and keeps them current. enter rebuilds the rows from the player's gift
 * data and the clock; it runs again when the countdown ends and after a claim has gone through,
 * each time only if the panel is still visible, because enter itself would show it.
 */
#include "game/Ui/MainCity/Sys/OnlineAward.h"

#include "engine/Format.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/COnLineGiftData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui {
namespace {
std::string titleOf(int64_t seconds) { return seconds >= 3600 ? format("在线 %d 小时", int(seconds / 3600)) : format("在线 %d 分钟", int(seconds / 60)); }
}  // namespace

void OnlineAward::enter() {
  ui->setVisible(true);
  const int64_t next = ModelData->OnLineGiftData->level, due = ModelData->OnLineGiftData->nextAwdTime;  // -1: all are claimed
  const auto claimed = [&](const Row& award) { return next == -1 || award.num("id") < next; };
  std::vector<Row> awards;
  for (auto award : Tools->requireConfig("config/Data/goods/OnlineAward")) awards.push_back(award);
  // Unclaimed awards come first, each part by id: of five awards with 3 as the next, the order is
  // 3, 4, 5, 1, 2.
  std::stable_sort(awards.begin(), awards.end(), [&](Row a, Row b) { return std::pair(claimed(a), a.num("id")) < std::pair(claimed(b), b.num("id")); });
  rows_.fill(awards.size(), [&](auto& row, size_t i) {
    const Row award = awards[i];
    const bool isNext = award.num("id") == next, ready = isNext && Tools->getTime() >= due;
    showAward(row, titleOf(award.num("needSecond")), awardsOf(award.num("dropPackId")),
              claimed(award) ? AwardState::Taken
              : ready        ? AwardState::Ready
                             : AwardState::NotYet);
    row.get_btn->setVisible(ready);
    row.num->setVisible(!claimed(award) && !ready);
    // A countdown still running on this label would write over the text set below.
    stopCountDown(*row.num);
    if (isNext && !ready) {
      countDown(*row.num, due, [this] {
        if (ui->visible()) enter();
      });
    } else {
      // A later award shows its wait after the one before: 1800 seconds following 600 gives 20
      // minutes.
      const Row before = Tools->takeConfig("config/Data/goods/OnlineAward", award.num("id") - 1);
      row.num->setText(timeLeft::hms(double(award.num("needSecond") - before.num("needSecond"))));
    }
  });
}

void OnlineAward::OnBtnClick(Button& sender) {
  for (auto& row : rows_)
    if (row.get_btn == &sender)
      host_.pay(sender, "RewardOnlineGift", {}, [this] {
        if (ui->visible()) enter();
      });
}
}  // namespace qel::ui
