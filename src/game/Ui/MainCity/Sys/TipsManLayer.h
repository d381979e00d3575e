#pragma once
#include "game/Ui/MainCity/Sys/CTujian.h"
#include "game/Ui/MainCity/Sys/OnlineAward.h"
#include "game/Ui/MainCity/Sys/StrategyPanel.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// The advisor: a gift that waits, articles, and the atlas. The gift comes first when it can be taken.
class TipsManLayer : public Screen<PopWnd, config::ui::sys::Tipman_main_Layer> {
 public:
  TipsManLayer();
  void OnBtnClick(Button& sender) override;

 private:
  void choose(const Ref<Button>& tab);
  const bool giftWaits_;
  OnlineAward gift_;
  StrategyPanel strategy_;
  std::unique_ptr<CTujian> atlas_;
};
}  // namespace qel::ui
