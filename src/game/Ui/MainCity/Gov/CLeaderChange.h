#pragma once
#include <set>

#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_CityLeaderChange_1_Layer.h"

namespace qel::ui {
/// The country's cities, and the vote of its officials on opening some of them to other guilds.
class CLeaderChange : public Screen<PopWnd, config::ui::gov::govPost_CityLeaderChange_1_Layer> {
 public:
  CLeaderChange();
  void OnBtnClick(Button& sender) override;

 private:
  void ask();
  void refresh();
  /// Shows one of the panels for the phases.
  void showState(Node& panel);
  enum class Ticks { None, Fixed, Free };
  void showCities(Ticks ticks);
  void count(Text& label, int64_t end);
  void openVoting();
  void openVotingOnce();
  void startVote(Button& sender);

  Value view_;  // the reply to "GetWarOpenAct"
  std::set<int64_t> chosen_;
  Rows<decltype(ui.bkgPanel.infoPanel.ListViewcell)> cities_;
  bool opened_ = false;
};
}  // namespace qel::ui
