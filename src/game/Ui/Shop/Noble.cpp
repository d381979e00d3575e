/*
 * Fills the noble bar from the player's vipinfo and tells whether a level gift is still unclaimed.
 * Both rest on the VipLv table: its size is the top level, and its rows give the recharge total
 * that a level needs.
 */
#include "game/Ui/Shop/Noble.h"

#include "game/Data/CModelData.h"
#include "game/Data/CVipData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
int64_t needCash(int64_t level) { return level > 0 ? Tools->takeConfig("config/Data/main/VipLv", std::min(level, maxNobleLevel())).num("needCash") : 0; }
}  // namespace

int64_t maxNobleLevel() { return int64_t(Tools->requireConfig("config/Data/main/VipLv").size()); }

void showNobleBar(const config::parts::nobleBar& bar, const char* noble) {
  const auto& vip = *ModelData->VipData->vipinfo;
  const int64_t level = vip.vipLv, next = level + 1;
  const bool full = level >= maxNobleLevel();
  bar.VIPlevel_now.level->setText(std::to_string(level));
  bar.VIPlevel_next->setVisible(!full);
  bar.VIPlevel_next.level->setText(std::to_string(next));
  bar.infoPanel->setVisible(!full);
  bar.infoPanel.money->setText(std::to_string(needCash(next) - vip.totalCash));
  bar.infoPanel.info3->setText(noble + std::to_string(next));
  bar.full_tip->setVisible(full);
  // Progress counts from the current level's threshold: with needs of 100 and 300 and a total of
  // 150 the bar shows 50/200. At the top needCash() clamps `next`, so `whole` is 0 and goes
  // unused.
  const int64_t done = std::max<int64_t>(vip.totalCash - needCash(level), 0), whole = needCash(next) - needCash(level);
  bar.VIPLoadingBarbkg.VIPLoadingBar->setPercent(full ? 100 : percentOf(double(done), double(whole)));
  bar.VIPLoadingBarbkg.numCount->setText(std::to_string(done) + (full ? "" : "/" + std::to_string(whole)));
  bar.btn.red_point->setVisible(nobleGiftWaits());
}

bool nobleGiftWaits() {
  const auto& vip = *ModelData->VipData->vipinfo;
  // Bit n-1 of `reward` stands for level n, so level 3 gives the mask 0b111.
  const int64_t reached = (int64_t{1} << std::clamp<int64_t>(vip.vipLv, 0, maxNobleLevel())) - 1;
  return (vip.reward & reached) != reached;
}
}  // namespace qel::ui
