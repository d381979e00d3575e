#pragma once
#include <array>

#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "layouts/parts/rightPanel_equip.h"

namespace qel::ui {
/// The six pieces of equipment that a hero wears, around his figure.
class EquipTab : public HeroTab {
 public:
  EquipTab(CHeroInfo& hub, const config::parts::rightPanel_equip& ui);
  void choose(const data::CHeroInfo& hero) override;
  void refresh(const data::CHeroInfo& hero) override;
  void OnBtnClick(Button& sender) override;

 private:
  void showLvUpTX(int pos);
  config::parts::rightPanel_equip ui;
  SideWindows windows_;
  std::array<int64_t, 6> lvJudge_{};  // the levels shown last
  std::array<Ref<Node>, 6> lvUpSkeletons_;
  int64_t figureOf_ = 0;
};
}  // namespace qel::ui
