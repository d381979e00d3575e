#pragma once
#include "game/Ui/GoldMine/GoldReports.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_PKnews_Layer.h"

namespace qel::ui {
/// The battle reports of the gold mine. Inside an area it has those of the guild, too, and ways to the players; elsewhere it leads to
/// the area of the last fight.
class CGoldenPKnewsLayer : public Screen<PopWnd, config::ui::goldMine::Golden_PKnews_Layer> {
 public:
  /// Inside an area.
  explicit CGoldenPKnewsLayer(GoldReports& reports);
  /// From elsewhere: [nothing, where], `where` being "main" (the city's warning), "bigMap", or the area whose camp was attacked.
  explicit CGoldenPKnewsLayer(const Value& args);
  void OnBtnClick(Button& sender) override;

 private:
  using Cell = decltype(ui.bkgPanel.infoPanel.ListViewcell);
  using Side = decltype(Cell::left_btn);
  struct Tab {
    Ref<Button> button;
    Ref<ListView> list;
    std::vector<Value> reports;  // the newest at the end
    size_t shown = 0;
    Ref<Node> more = {};
    bool loaded = false;
  };
  CGoldenPKnewsLayer();
  void ask(Tab& tab);
  void load(Tab& tab, std::vector<Value> reports);
  void show(Tab& tab);
  void addPage(Tab& tab);
  void addReport(Tab& tab, const Value& report);
  void showLive(const Cell& row, const Value& report);
  void showEnd(const Cell& row, const Value& report, bool forGuild);
  void showSide(const Side& panel, const Value& side, bool byArmy);
  /// Leads to somebody who fought, here or in the area of the fight. `gone` is said when he has left.
  void jump(Button& button, const Value& report, const Value& userId, const std::string& gone, const std::string& question);
  void showAlarm();
  void goToMine();

  GoldReports* const scene_;
  Tab me_, guild_;
  Tab* tab_ = nullptr;
  int64_t goldMineId_ = 0;  // where the go button leads
};
}  // namespace qel::ui
