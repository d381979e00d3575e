/*
 * Buys one item and, once that has succeeded, asks for its use; finish waits for the second
 * answer. The sender isn't looked at.
 */
#include "game/Ui/Comm/CFastBuyUseLayer.h"

#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
Ref<CFastBuyUseLayer> CFastBuyUseLayer::create(int64_t entId, Bought callback) { return putOver(make<CFastBuyUseLayer>(entId, std::move(callback))); }

void CFastBuyUseLayer::OnBtnClick(Button&) {
  btnBuy(1, [this] { ask("UseItem", {{"entId", offer_.entId}, {"num", 1}}, [this] { finish(1); }); });
}
}  // namespace qel::ui
