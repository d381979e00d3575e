#pragma once
#include <optional>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_resultRankInfo_Layer.h"

namespace qel::ui {
/// Who won the most attacks in the contest, brought down the most bases and collected the most gold. Each ranking is asked for once.
class CGoldMinePersonalRank : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldWar_resultRankInfo_Layer> {
 public:
  CGoldMinePersonalRank();
  void OnBtnClick(Button& sender) override;

 private:
  void show(size_t tab);
  void addPage();
  const std::vector<Ref<Button>> tabs_;
  std::optional<Value> ranks_[3];
  size_t tab_ = 0, shown_ = 0;
};
}  // namespace qel::ui
