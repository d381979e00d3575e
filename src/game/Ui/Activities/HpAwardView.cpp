#include "game/Ui/Activities/HpAwardView.h"

#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Activities/ChallengeActivities.h"

namespace qel::ui {
static const AtStart joined([] { ChallengeActivities::tabs().push_back({4, "青梅煮酒", {}, [] { return Logic->hpAwardStatus == 1; }, page<HpAwardView>}); });

HpAwardView::HpAwardView(ActivityWindow&) {
  constexpr int64_t kCaoCao = 80005001, kLiuBei = 80004002;
  ui.scenePanel.left->setPicture(resHelper->getHeroCardIcon(kCaoCao));
  ui.scenePanel.right->setPicture(resHelper->getHeroCardIcon(kLiuBei));
  ui.full_btn->setEnabled(false);
}

void HpAwardView::enter() {
  sendProtocol("GetHpAwardView", {}, [this](const CSockMessage& reply) {
    canGain_ = reply.body["canGain"].truthy();
    show();
  });
  continue_([this] { show(); }, CUpdater::framePerSec());  // the hour may come while one waits
}

void HpAwardView::show() {
  if (!canGain_) return;  // the view hasn't come yet
  const bool open = GameTime().isMeal();
  if (!open) canGain_ = true;  // the next meal
  const bool ready = open && *canGain_;
  ui.info->setVisible(ready);
  ui.info_1->setVisible(open && !*canGain_);
  ui.info_2->setVisible(!open);
  // A claim under way keeps the button locked
  if (std::exchange(ready_, ready) != ready || !ready) ui.full_btn->setEnabled(ready);
}

void HpAwardView::OnBtnClick(Button& sender) {
  pay(sender, "GainHpAward", {}, [this] {
    canGain_ = false;
    Logic->hpAwardGained();
    show();
    tellActivities();
  });
}
}  // namespace qel::ui
