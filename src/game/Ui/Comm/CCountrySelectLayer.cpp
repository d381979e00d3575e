/*
 * Hands the id of the clicked country's button to the callback, then closes itself.
 */
#include "game/Ui/Comm/CCountrySelectLayer.h"

namespace qel::ui {
CCountrySelectLayer::CCountrySelectLayer(std::function<void(int64_t)> chosen, bool all) : chosen_(std::move(chosen)) { ui.bkgPanel.ALL_btn->setEnabled(all); }

void CCountrySelectLayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel;
  // The order is the rule here: a button's index is the id handed over, so wei_btn gives 2.
  const Ref<Button> buttons[] = {panel.ALL_btn, panel.wu_btn, panel.wei_btn, panel.shu_btn, panel.lv_btn, panel.yuan_btn};
  for (int id = 0; id < 6; id++)
    if (buttons[id] == &sender) {
      chosen_(id);
      return remove();
    }
}
}  // namespace qel::ui
