#pragma once
#include "game/Data/CBagData.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/parts/composePanel.h"

namespace qel::ui {
/// Fragments of equipment: enough of them make a piece.
class ComposeTab : public SmithyTab {
 public:
  ComposeTab(CSmithyLayer& smithy, const config::parts::composePanel& ui);
  static bool isEnough(const data::CTreasure& fragment) { return fragment.itemCount >= fragment.config->compose.num("num"); }
  void refresh() override;
  void OnBtnClick(Button& sender) override;

 private:
  void showFragment();
  config::parts::composePanel ui;
  Rows<config::parts::smithyItem> cells_;
  data::CBagData::Items fragments_;  // as shown
  int64_t chosen_ = 0;               // by its kind
};
}  // namespace qel::ui
