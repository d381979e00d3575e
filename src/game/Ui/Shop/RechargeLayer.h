#pragma once
#include <set>

#include "game/SDK/Purchase.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Recharge/charge.h"

namespace qel::ui {
/// Ingots and cards for real money, and how far the next noble level is.
class RechargeLayer : public Screen<HideMainUIPopWnd, config::ui::Recharge::charge> {
 public:
  RechargeLayer();
  /// Opens it on a screen that leads there, unless it is open there already.
  static void openOn(Layer& screen);
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void loadGoods();
  void initVipData();
  void refreshVipInfo();
  std::string describe(const Row& goods) const;
  void refreshTexts();
  void onBought(const Row& goods);

  struct Offer {
    Row goods;
    Ref<Button> button;
    Ref<Text> info;
  };
  std::vector<Offer> offers_;
  std::set<int64_t> hasBuyMap;
  bool _everMonthCard = false;  // the lifetime card isn't offered
  sdk::Purchase purchase_;
};
}  // namespace qel::ui
