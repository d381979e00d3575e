#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_PK_Layer.h"

namespace qel::ui {
/// The scoreboard of the contest between the two countries of an area. Once it is over it leads to the personal rankings.
class CGoldContestLayer : public Screen<PopWnd, config::ui::goldMine::Golden_PK_Layer> {
 public:
  CGoldContestLayer();
  void OnBtnClick(Button& sender) override;

 private:
  void show(const Value& view);
  void showCountry(const config::parts::goldCountry& panel, const Value& country);
  void showMine(const Value& view);
};

/// Two bars on one track for what two countries have, each in its colour; half each as long as neither has anything.
void showShares(Bar& first, Bar& second, const Value& country1, const Value& gold1, const Value& country2, const Value& gold2);
}  // namespace qel::ui
