#pragma once
#include <set>

#include "game/Data/ItemQueries.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/parts/breakPanel.h"

namespace qel::ui {
/// Equipment of the bag that gives back what it is made of: taken apart for good, or melted back to its first level.
class BreakTab : public SmithyTab {
 public:
  enum Work { Decompose, Melt };
  BreakTab(CSmithyLayer& smithy, const config::parts::breakPanel& ui, Work work);
  void refresh() override;
  void OnBtnClick(Button& sender) override;

 private:
  void showChoice();
  void showGains();
  void ask();
  void send(const std::set<int64_t>& chosen);

  config::parts::breakPanel ui;
  const Work work_;
  Rows<config::parts::smithyItem> cells_;
  std::vector<ItemQueries::Return> items_;  // as shown
  std::set<int64_t> chosen_;                // ids of stacks
};
}  // namespace qel::ui
