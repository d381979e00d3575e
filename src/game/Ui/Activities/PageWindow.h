#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/activities_sign.h"

namespace qel::ui {
/// A small window around a single page.
class PageWindow : public Screen<PopWnd, config::layers::activities_sign> {
 public:
  void OnBtnClick(Button& sender) override;

 protected:
  PageWindow(const std::string& title, std::unique_ptr<Layer> page, float height);
};

/// The month's sign-ins; it opens by itself.
struct signView : PageWindow {
  signView();
};

/// The gifts of the first seven days; it opens by itself before the sign-ins.
struct sevenDayGiftView : PageWindow {
  sevenDayGiftView();
};
}  // namespace qel::ui
