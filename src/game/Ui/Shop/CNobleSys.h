#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/VIP.h"

namespace qel::ui {
/// The privileges of each noble level, a page a level, and its free gift.
class CNobleSys : public Screen<HideMainUIPopWnd, config::layers::VIP> {
 public:
  CNobleSys();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void refreshUI();
  void showPrivileges(const std::string& list);
  int64_t page_ = 1;
};
}  // namespace qel::ui
