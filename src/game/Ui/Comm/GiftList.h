#pragma once
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/GiftListInfo_Layer.h"

namespace qel::ui {
/// Shows what a chest or an award brings. What stands below the things is the opener's: `tell`, `showTaken`, `offer`.
class GiftList : public Screen<PopWndTouchRemove, config::ui::common::GiftListInfo_Layer> {
 public:
  explicit GiftList(const Awards& awards = {}, const std::string& title = "奖励预览");
  void show(const Awards& awards);
  void setTitle(const std::string& title) { ui.bkgPanel.title->setText(title); }
  /// A line of text, such as what is still to be done.
  void tell(const std::string& text);
  /// The mark of what was taken, in place of the button.
  void showTaken();
  /// A button, "领取" for instance; without a handler it closes the window.
  void offer(const std::string& text, std::function<void(Button& button)> press = {});
};
}  // namespace qel::ui
