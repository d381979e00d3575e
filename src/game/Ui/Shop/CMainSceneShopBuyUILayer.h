#pragma once
#include "game/Ui/Comm/CNumKeyboard.h"
#include "game/Ui/Comm/ShopOffer.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/shopBuyLayer.h"

namespace qel::ui {
/// Buys any number of one thing of the ingot shop. Whether the player can pay is the server's to say.
class CMainSceneShopBuyUILayer : public Screen<PopWndTouchRemove, config::layers::shopBuyLayer> {
 public:
  explicit CMainSceneShopBuyUILayer(const Row& entry);
  void OnBtnClick(Button& sender) override;

  // For the keypad
  std::string getInputTextField() const { return std::to_string(count_); }
  void setInputTextField(std::optional<int64_t> number);

 private:
  /// The most that one purchase may take.
  int64_t cap() const;
  void setCount(int64_t count);
  void more();

  const ShopOffer offer_;
  int64_t count_ = 1;
};

/// A keypad for a number that a purchase in the shop may have: as many as are left today, none below 0, and never more than the
/// shop sells at once.
std::unique_ptr<CNumKeyboard> CMainSceneShopKeyBoardLayer(int64_t start, int64_t left, std::function<void(int64_t)> typed);
}  // namespace qel::ui
