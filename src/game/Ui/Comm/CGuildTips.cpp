/*
 * Puts two ready-made texts into a popup, the first as the notice and the second beneath the name
 * address, without changing either.
 */
#include "game/Ui/Comm/CGuildTips.h"

#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
Ref<CGuildTips> CGuildTips::createLayer(const std::string& tips1, const std::string& tips2) { return putOver(make<CGuildTips>(tips1, tips2)); }

CGuildTips::CGuildTips(const std::string& tips1, const std::string& tips2) {
  ui.bkgPanel.infoPanel.info->setText(tips1);
  ui.bkgPanel.infoPanel.address->setText(tips2);
}
}  // namespace qel::ui
