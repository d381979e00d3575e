#pragma once
#include "game/Ui/GoldMine/GoldRank.h"
#include "game/Ui/GoldMine/GoldTasks.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// The window of the collection contest: the tasks of the two countries that share the area, and the daily ranking. It tells by
/// "goldMissionInfo" that it has gone.
class GoldShop : public Screen<PopWnd, config::ui::goldMine::Golden_shop> {
 public:
  explicit GoldShop(GoldTasks& tasks);
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  bool hasTasks() const;
  void initTagListPanel();
  void changeTag(bool tasks);
  void load();
  void list();
  void addPage();
  void take(Button& button, const GoldTasks::Task& task);
  void showTitle(bool ended = false);
  void checkRedPoint();

  GoldTasks& tasks_;
  size_t listed_ = 0;
  bool onTasks_ = false;
  GoldRank rank_{*this, ui.bkgPanel.dailyRank_Panel};
};
}  // namespace qel::ui
