#pragma once
#include "game/Ui/Social/CBaseList.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// The rankings, a tab each. It tells its opener by "close" that it has gone.
class CRankingListLayer : public Screen<HideMainUIPopWnd, config::layers::rank_Layer> {
 public:
  CRankingListLayer();
  void exit() override;
  void OnBtnClick(Button& sender) override;
  /// Shows a ranking by its name, also one without a tab.
  void show(std::string_view list);

 private:
  std::unique_ptr<CRanking> list_;
};
}  // namespace qel::ui
