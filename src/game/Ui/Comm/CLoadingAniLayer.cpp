/*
 * Counts the holders of one shared overlay and runs delay, turning and timeout as a single
 * sequence on the sign. tryCreate raises the count and restarts the sequence; tryClose lowers it
 * and dismisses at zero. Stopping the sign's actions thus cancels a pending show and the timeout
 * together.
 */
#include "game/Ui/Comm/CLoadingAniLayer.h"

#include <cmath>

#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
Ref<CLoadingAniLayer> CLoadingAniLayer::tryCreate(double delay, double timeout, OnTimeout onTimeout) {
  if (inst_ && inst_->dead_) inst_->dismiss();
  if (!inst_) inst_ = createLayer();
  inst_->ref_++;
  inst_->setData(delay, timeout, std::move(onTimeout));
  return inst_;
}

void CLoadingAniLayer::tryClose() {
  if (inst_ && (inst_->dead_ || --inst_->ref_ <= 0)) inst_->dismiss();
}

Ref<CLoadingAniLayer> CLoadingAniLayer::createLayer() { return putOver(make<CLoadingAniLayer>(), Level::Busy); }
Ref<CPayLoadingAniLayer> CPayLoadingAniLayer::createLayer() { return putOver(make<CPayLoadingAniLayer>(), Level::Busy); }

CLoadingAniLayer::CLoadingAniLayer() {
  setVisible(false);
  ui.bkgPanel.loadingtipPanel->setVisible(false);
}

void CLoadingAniLayer::setData(double delay, double timeout, OnTimeout onTimeout) {
  const auto show = [this](bool on) {
    ui.maskPanel->setVisible(on);
    ui.bkgPanel->setVisible(on);
  };
  // The delay counts only for a hidden overlay; a second request during the wait shows it at once.
  const bool waits = !visible() && delay > 0;
  setVisible(true);
  show(!waits);

  auto& sign = ui.bkgPanel.bkg;
  sign->stopActions();
  std::vector<Action> steps;
  if (waits) steps = {act::delay(float(delay)), act::call([show] { show(true); })};
  const auto turn = act::rotateBy(1, 360);
  // One turn takes a second, so a timeout of 2.5 is rounded up to 3 turns.
  steps.push_back(timeout > 0 ? act::repeat(turn, int(std::ceil(timeout))) : act::forever(turn));
  steps.push_back(act::call([this, onTimeout] { onTimeout ? onTimeout(*this) : dismiss(); }));
  sign->run(act::sequence(steps));
}

void CLoadingAniLayer::stopLoading() {
  ui.bkgPanel.bkg->stopActions();
  setVisible(false);
}

void CLoadingAniLayer::dismiss() {
  if (inst_ == this) inst_ = nullptr;
  remove();
}

// Only marks the shared overlay; the next tryCreate or tryClose dismisses it, whatever its count.
// dismiss empties inst_ first, so an exit during its removal returns here at once.
void CLoadingAniLayer::exit() {
  if (inst_ != this) return;
  stopLoading();
  dead_ = true;
}
}  // namespace qel::ui
