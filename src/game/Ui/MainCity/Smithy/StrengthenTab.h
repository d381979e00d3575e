/*
 * Keeps the state of a smithy tab for worn equipment: a chosen hero, one of his slots and a cost
 * list, held in members between presses and refreshes.
 */
#pragma once
#include "game/Data/CHeroSets.h"
#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/MainCity/Hero/HeroHeads.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"
#include "layouts/parts/strenthenPanel.h"

namespace qel::ui {
/// The equipment that heroes wear, to be strengthened.
class StrengthenTab : public SmithyTab {
 public:
  StrengthenTab(CSmithyLayer& smithy, const config::parts::strenthenPanel& ui);
  void refresh() override;
  void OnBtnClick(Button& sender) override;

 private:
  data::CHeroSets::Hero hero() const;
  void choose(int64_t heroId);
  void showHero(const data::CHeroInfo& hero);
  void showPiece();
  void showCaps();

  config::parts::strenthenPanel ui;
  HeroHeads heads_;
  // Starts at 0, which stands for no hero.
  int64_t heroId_ = 0;
  int slot_ = 0;  // 0: he wears nothing
  std::vector<Need> cost_;
};
}  // namespace qel::ui
