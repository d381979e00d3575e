#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_captainChange_Layer.h"

namespace qel::ui {
/// An official edits the notice that his side reads before a war.
class CNoticeChange : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_captainChange_Layer> {
 public:
  CNoticeChange(int64_t cityId, const std::string& formerNotice, int group);
  void OnBtnClick(Button& sender) override;

 private:
  const int64_t cityId_;
  const int group_;
};
}  // namespace qel::ui
