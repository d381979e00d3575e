#pragma once
#include "game/Ui/GoldMine/GoldGuards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_houseInfo_Layer.h"

namespace qel::ui {
/// A player's base: the own one with its troop, that of a guild mate to help, or another one to attack, with what a victory would bring.
class CGoldenHouseInfoLayer : public Screen<PopWnd, config::ui::goldMine::Golden_houseInfo_Layer> {
 public:
  explicit CGoldenHouseInfoLayer(gold::User owner);
  void OnBtnClick(Button& sender) override;

 private:
  void showOwner();
  void showHeroes(const std::vector<int64_t>& heroIds);
  void showBuffs();
  void showRewards();
  int64_t armiesInside() const;
  void march(bool attack);
  void joinGuild(Button& button);

  const gold::User data_;
  GoldGuards guards_;
};
}  // namespace qel::ui
