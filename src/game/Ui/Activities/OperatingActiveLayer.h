#pragma once
#include "game/Ui/Activities/ActivityWindow.h"

namespace qel::ui {
/// Shows one of three pages for a player's first days.
class OperatingActiveLayer : public Layer {
 public:
  enum Page { LoginGift = 1, HalfPrice, SignIn };
  explicit OperatingActiveLayer(ActivityWindow& window, Page page = SignIn);
  void changeTag(Page page);

 private:
  Ref<Layer> page_;
};
}  // namespace qel::ui
