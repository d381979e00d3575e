#pragma once
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_resultRankInfo_Layer.h"

namespace qel::ui {
namespace personalrank {
/// A list of fighters, one of whom is chosen.
class CGVGWarPanel {
 public:
  explicit CGVGWarPanel(const config::parts::warRanking& panel) : ui(panel), rows_(panel.playerListview, panel.playerListviewcell) {}
  /// Shows these fighters, by what they did in the war or by how active they were, and chooses the first.
  void fill(const Value& ranks, bool active);
  void SelectItem(size_t row);
  /// The one chosen, or nothing.
  const Value& chosen() const { return ranks_.at(chosen_); }
  int rowOf(const Node& node) const { return ui.playerListview->indexOf(node); }
  const config::parts::warRanking ui;

 private:
  Rows<decltype(config::parts::warRanking::playerListviewcell)> rows_;
  Value ranks_;
  size_t chosen_ = 0;
};
}  // namespace personalrank

/// What each fighter of a city's war has done, by the kind of his troop, or how active he was and by what.
class CGVGPersonalRank : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldWar_resultRankInfo_Layer> {
 public:
  explicit CGVGPersonalRank(int64_t cityId);
  void OnBtnClick(Button& sender) override;

 private:
  enum Type { Vanguard = 1, Engines, Supply, Other, Active };
  void CGVGReqTroopType(Type type);
  void ChangePanel(int64_t type, const Value& ranks);
  void openDetail();
  void closeDetail();
  void endSlide();
  void refreshActivePanel();

  const int64_t cityId_;
  const Ref<Button> tabs_[5];  // by type, from 1 on
  personalrank::CGVGWarPanel troops_, active_;
  std::function<void()> sliding_;  // what is left to do at the end of a slide
  Vec2 home_;
};
}  // namespace qel::ui
