#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/Activities/ActivityWindow.h"
#include "layouts/layers/activities_codes.h"
#include "layouts/layers/activities_dailybuy.h"

namespace qel::ui {
/// A pack of things that can be bought once a day at half its price.
class CEverydayBuyLayer : public Screen<Layer, config::layers::activities_dailybuy> {
 public:
  explicit CEverydayBuyLayer(ActivityWindow&) {
    ui.infoPanel->setVisible(false);
    eachDay([this] { enter(); });
  }
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  void refreshUI(int64_t entId, bool bought);
  int64_t entId_ = 0, cash_ = 0;
};

/// Takes the codes by which players get gifts.
class CPresentExchange : public Screen<Layer, config::layers::activities_codes> {
 public:
  explicit CPresentExchange(ActivityWindow&) {}
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
