#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/GvGShortCut/WW_HLG_Layer.h"

namespace qel::ui {
/// Who did most in the war at the pass. Rows are made as the player scrolls to them.
class CHLGRanking : public Screen<PopWnd, config::ui::GvGShortCut::WW_HLG_Layer> {
 public:
  CHLGRanking();
  void enter() override;
  void OnBtnClick(Button&) override { remove(); }

 private:
  void loadMore();

  Value::List ranks_;
  Ref<Node> more_;  // says that the list goes on
};
}  // namespace qel::ui
