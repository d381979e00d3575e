#pragma once
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "layouts/parts/rightPanel_diamond.h"

namespace qel::ui {
/// The six gems and three badges that a hero wears; his level opens their slots.
class GemTab : public HeroTab {
 public:
  GemTab(CHeroInfo& hub, const config::parts::rightPanel_diamond& ui);
  void choose(const data::CHeroInfo& hero) override;
  void refresh(const data::CHeroInfo& hero) override;
  void OnBtnClick(Button& sender) override;

 private:
  config::parts::rightPanel_diamond ui;
  SideWindows windows_;
  bool canInlay_ = false;  // a gem of the bag fits into an open hole
};
}  // namespace qel::ui
