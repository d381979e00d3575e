/*
 * Connects hooks to the widgets that carry them out, so that the code calling a hook needs no
 * knowledge of the widget. Nothing is shown while connecting: each function looks up the scene or
 * widget it needs only when it is called. Calling this again just sets the same hooks anew.
 */
#include "game/Ui/Comm/JoinWidgets.h"

#include "engine/Director.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CGoeItemInfoTips.h"
#include "game/Ui/Comm/CItemInfoTips.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"
#include "game/Ui/Comm/CScrollFloatBar.h"
#include "game/Ui/Comm/CTouchFrameAni.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Comm/textBarrage.h"

namespace qel::ui {
void joinWidgets() {
  hooks::broadcast = [](const Value& line) { CScrollFloatBar::tryJoin(line); };
  hooks::broadcastClear = [] {
    if (const auto strip = CScrollFloatBar::inst()) strip->remove();
  };
  hooks::makeBarrage = [](int64_t id, const std::string& text, Color color) -> Ref<Node> {
    return textBarrage::create(*Logic, {.parent = Director::get().running(), .content = text, .id = id, .color = color});
  };

  hooks::busyTryCreate = [](double delay, double timeout, const std::function<void()>& onTimeout) {
    if (!Director::get().running()) return;  // there is nothing to cover yet
    // With a handler the overlay isn't dismissed here at the timeout; that is left to the handler.
    // Without one it goes by itself.
    CLoadingAniLayer::tryCreate(delay, timeout, [onTimeout](CLoadingAniLayer& overlay) { onTimeout ? onTimeout() : overlay.dismiss(); });
  };
  hooks::busyTryClose = [] { CLoadingAniLayer::tryClose(); };
  hooks::busyDismiss = [] {
    if (const auto overlay = CLoadingAniLayer::inst()) overlay->dismiss();
  };
  // Unlike the busy hooks, this gives the caller a function that takes away the very overlay made
  // here.
  hooks::coverScreen = [](double timeout, const std::function<void()>& onTimeout) -> std::function<void()> {
    const auto overlay = CLoadingAniLayer::createLayer();
    overlay->setData(0, timeout, [onTimeout](CLoadingAniLayer& overlay) {
      // The timeout stops the loading but doesn't dismiss the overlay; the returned function does
      // that.
      overlay.stopLoading();
      if (onTimeout) onTimeout();
    });
    return [overlay] {
      // The overlay may be gone by the time the caller lets go of it.
      if (overlay) overlay->dismiss();
    };
  };

  // Goes through the rules of `showGains`, which may hold lines back or drop them.
  hooks::showGained = showGains;
  tips::onEntity = [](Node& cell, int64_t entityId, tips::Count count) { CItemInfoTips::createNode(nullptr, cell, entityId, count); };
  tips::onItem = [](Node& cell, const tips::Item& item) { CItemInfoTips::createNode2(nullptr, cell, item); };
  tips::onPiece = [](Node& cell, int64_t pieceId, tips::Count count, bool simple) { CGoeItemInfoTips::createNode(nullptr, cell, pieceId, count, simple); };
  tips::touchFrame = [](Node& layer, Vec2 at) { CTouchFrameAni(layer).show(at); };
}
}  // namespace qel::ui
