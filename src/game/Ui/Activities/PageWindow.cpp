/*
 * Registers two screens by name and builds both from one frame: the shared constructor sets height
 * and title and takes over the page it is given. The derived windows differ only in these three
 * arguments.
 */
#include "game/Ui/Activities/PageWindow.h"

#include "game/Ui/Activities/CSignIn.h"
#include "game/Ui/Activities/SevenDays.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] {
  addScreen("signView", plain<signView>);
  addScreen("sevenDayGiftView", plain<sevenDayGiftView>);
});

PageWindow::PageWindow(const std::string& title, std::unique_ptr<Layer> page, float height) {
  // The width is kept from the layout.
  ui.bkgPanel->setSize({ui.bkgPanel->size().w, height});
  ui.bkgPanel.titlePanel.title->setText(title);
  ui.bkgPanel.pagePanel->add(std::move(page));
}

void PageWindow::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.close_btn == &sender) remove();
}

signView::signView() : PageWindow("每日签到", ::make<CSignIn>(), 560) {}
sevenDayGiftView::sevenDayGiftView() : PageWindow("七日登录礼", ::make<CSevenDaygift>(), 380) {}
}  // namespace qel::ui
