#pragma once
#include "game/Ui/Activities/RankPage.h"

namespace qel::ui {
/// Who has climbed highest in the tower in the server's first week, by countries.
class TowerPanels : public RankPage {
 public:
  explicit TowerPanels(ActivityWindow& window);
  void enter() override;
  void OnBtnClick(Button& sender) override;

 protected:
  Entry read(const Value& row) const override;

 private:
  void choose(int64_t countryId);
  void restart(int64_t countryId);
  void told(const Value& reply);
  void findMe();
  int64_t countryId_ = 0, myRank_ = 0;
};
}  // namespace qel::ui
