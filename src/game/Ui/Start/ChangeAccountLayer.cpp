/*
 * Lists the saved accounts and, when one is tapped, passes the outcome to the screen that opened
 * this window, which must outlive it.
 */
#include "game/Ui/Start/ChangeAccountLayer.h"

#include "game/Logic/Login.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static constexpr float kRoom = 276;  // for a name, before the mark of the last one

ChangeAccountLayer::ChangeAccountLayer(CSelectServerLayer& select) : Screen([](Screen& window) { window.setTouchRemove(false); }), select_(select) {
  auto& panel = ui.bkgPanel.IDPanel;
  for (auto& account : Login::inst().takeSavedAccount()) {
    auto row = panel.userID_ListView->append(panel.userID_ListView_cell);
    // Counted after the append, so numbering starts at 1 and the mark falls on the first row only.
    const size_t number = panel.userID_ListView->count();
    row.title->setText("账号" + std::to_string(number) + ": ");
    showBeginning(*row.ID, account, [&] { return row.ID->size().w <= kRoom; });
    row.tip->setVisible(number == 1);
    row->onClick([this, account] {
      Login::inst().changeAccount(account, [this](bool ok, const Value& result) {
        // The failure is tested first, because the result is then a text to show, and the window
        // stays open for another try. On success, a result that holds something goes to doData,
        // which fetches that account's servers.
        if (!ok) return void(CSystemTips::create(result.text()));
        if (result.isNothing()) return select_.gotoLogin();  // its secrets are gone: the player types them again
        select_.doData(result);
        remove();
      });
    });
  }
}

void ChangeAccountLayer::OnBtnClick(Button& sender) {
  if (ui.close_btn == &sender) remove();
  if (ui.bkgPanel.login_btn == &sender) select_.gotoLogin();
}
}  // namespace qel::ui
