#pragma once
#include "game/Ui/Activities/AwardPage.h"

namespace qel::ui {
/// Gifts for the king's level.
class KingLvPanels : public AwardPage {
 public:
  explicit KingLvPanels(ActivityWindow& window) : AwardPage(window) {}

 protected:
  Request view() const override { return {"GetLevelAwardView"}; }
  std::vector<Step> steps(int part) const override;
  Request claim(int, int64_t level) const override { return {"GainLevelAward", {{"level", level}}}; }
  void showTop() override;
  void settle() override;
  bool leads() const override { return true; }
  void go() override;
};

/// Gifts for the floors of the tower, in a player's first week. No tab leads here.
class ToweFloorPanels : public AwardPage {
 public:
  explicit ToweFloorPanels(ActivityWindow& window) : AwardPage(window) {}

 protected:
  Request view() const override { return {"GetTowerStageAwardView"}; }
  std::vector<Step> steps(int part) const override;
  Request claim(int, int64_t floor) const override { return {"GainTowerStageAward", {{"stageId", floor}}}; }
  void showTop() override;
  void settle() override;
  bool leads() const override { return true; }
  void go() override;
};
}  // namespace qel::ui
