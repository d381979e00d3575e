#pragma once
#include <array>

#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "layouts/parts/rightPanel_up.h"

namespace qel::ui {
/// Trains a hero, each step of which lights a star of a constellation, and gives him a star when all ten are lit.
class DevelopTab : public HeroTab {
 public:
  DevelopTab(CHeroInfo& hub, const config::parts::rightPanel_up& ui);
  void refresh(const data::CHeroInfo& hero) override;
  void OnBtnClick(Button& sender) override;

 private:
  void refreshTraining(const data::CHeroInfo& hero, const Row& limit);
  void refreshStarUp(const data::CHeroInfo& hero, const Row& limit);
  void refreshStars(const data::CHeroInfo& hero, int done);
  void preview(const data::CHeroInfo& hero);
  void strength(Button& button, bool once);
  void starUp(Button& button);

  config::parts::rightPanel_up ui;
  Need soul_, chips_, item_;
  std::vector<Ref<Node>> skeletons_;  // the lit ones
  std::array<int64_t, 3> asked_{};    // hero, growth and attack for which the server told the next values
};
}  // namespace qel::ui
