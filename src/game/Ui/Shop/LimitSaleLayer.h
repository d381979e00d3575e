#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/Time_limited_shop_Layer.h"

namespace qel::ui {
/// Eight things at a lower price: each can be bought once until they change, while the buying time lasts.
class LimitSaleLayer : public Screen<PopWndWithTopPanel, config::layers::Time_limited_shop_Layer> {
 public:
  LimitSaleLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  using Slot = config::layers::Time_limited_shop_Layer::bkgPanel_t::item_Panel_t::item_1_t;
  void askView();
  void show();
  void drawSlot(size_t i);
  void refreshTimes();
  void onSecond();
  void endSale();

  std::vector<Slot> slots_;
  Value view_;              // the server's last answer
  std::vector<bool> sold_;  // by slot
  bool asking_ = false, ended_ = false;
  int64_t deadline_ = 0;  // when what is shown no longer holds, as a server time
  int64_t askAgain_ = 0;  // not before that one
};
}  // namespace qel::ui
