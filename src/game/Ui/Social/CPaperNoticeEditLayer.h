#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/FriendsCircle/WorldNews_edit_Layer.h"

namespace qel::ui {
/// Writes the notice in tomorrow's paper.
class CPaperNoticeEditLayer : public Screen<PopWnd, config::ui::FriendsCircle::WorldNews_edit_Layer> {
 public:
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
