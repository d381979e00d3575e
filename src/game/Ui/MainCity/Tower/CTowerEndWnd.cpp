/*
 * Two buttons: one has the inside view end the climb, the other closes the window.
 */
#include "game/Ui/MainCity/Tower/CTowerEndWnd.h"

#include "game/Ui/MainCity/Tower/CTowerChallengeLayer.h"

namespace qel::ui {
void CTowerEndWnd::OnBtnClick(Button& sender) {
  if (ui.infoPanel.OK_btn == &sender) inside_->doEscape(&sender);
  if (ui.infoPanel.NO_btn == &sender) remove();
}
}  // namespace qel::ui
