#pragma once
#include "game/Logic/ServerNotices.h"
#include "game/Ui/Activities/AwardPage.h"

namespace qel::ui {
/// Ingots for what the player has reached in one part of the game, on one ladder or several.
class CashPresentActivites : public AwardPage {
 protected:
  /// A ladder, and where it is told that something on it waits.
  struct Ladder {
    int64_t type;
    std::string title;
    int ServerNotices::* status;
  };
  CashPresentActivites(ActivityWindow& window, int presentType, std::vector<Ladder> ladders);
  std::vector<Step> steps(int part) const override;
  Request claim(int part, int64_t id) const override;
  void showTop() override;
  void settle() override;
  bool leads() const override { return true; }
  /// To the world map.
  void go() override;

 private:
  const int presentType_;
  const std::vector<Ladder> ladders_;
};

/// For battles over gold mines.
struct CGoldMineCashPresent : CashPresentActivites {
  explicit CGoldMineCashPresent(ActivityWindow& window);
};
/// For the country war: enemies, cities and food.
struct CWarCashPresent : CashPresentActivites {
  explicit CWarCashPresent(ActivityWindow& window);
};
/// For the fief that was won; a smaller grade is a better one.
struct CFiedCashPresent : CashPresentActivites {
  explicit CFiedCashPresent(ActivityWindow& window);
};
}  // namespace qel::ui
