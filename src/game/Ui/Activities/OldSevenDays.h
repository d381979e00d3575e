#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/SevenDayGiftLayer.h"

namespace qel::ui {
/// The login gifts in their older form: whichever day one looks at, today's is claimed. Nothing opens it.
class CSevenDayGift : public Screen<PopWndWithTopPanel, config::layers::SevenDayGiftLayer> {
 public:
  CSevenDayGift();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void show(int64_t day);
  int64_t choosenDay = 0;
};
}  // namespace qel::ui
