#include "game/Ui/Comm/JoinWidgets.h"

#include "game/Logic/Hooks.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"

namespace qel::ui {
void joinWidgets() {
  hooks::busyTryCreate = [](double delay, double timeout, const std::function<void()>& onTimeout) {
    CLoadingAniLayer::tryCreate(delay, timeout, [onTimeout](CLoadingAniLayer& overlay) { onTimeout ? onTimeout() : overlay.dismiss(); });
  };
  hooks::busyTryClose = [] { CLoadingAniLayer::tryClose(); };
  hooks::busyDismiss = [] {
    if (const auto overlay = CLoadingAniLayer::inst()) overlay->dismiss();
  };
  hooks::coverScreen = [](double timeout) -> std::function<void()> {
    const auto overlay = CLoadingAniLayer::createLayer();
    overlay->setData(0, timeout, [](CLoadingAniLayer& overlay) { overlay.stopLoading(); });
    return [overlay] {
      if (overlay) overlay->dismiss();
    };
  };
}
}  // namespace qel::ui
