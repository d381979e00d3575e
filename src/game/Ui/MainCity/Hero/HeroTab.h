#pragma once
#include "engine/widgets/Button.h"
#include "game/Data/CHeroInfo.h"

namespace qel::ui {
class CHeroInfo;

/// A tab of the hero screen: fills its panel, and takes the presses in it. It lives as long as the screen.
class HeroTab {
 public:
  explicit HeroTab(CHeroInfo& hub) : hub(hub) {}
  virtual ~HeroTab() = default;
  /// Another hero is about to be shown.
  virtual void choose(const data::CHeroInfo& /*hero*/) {}
  /// Shows the hero as he is now.
  virtual void refresh(const data::CHeroInfo& hero) = 0;
  virtual void OnBtnClick(Button& /*sender*/) {}

 protected:
  CHeroInfo& hub;
};
}  // namespace qel::ui
