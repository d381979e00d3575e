#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/UITempWarEntry/test_select_Layer.h"

namespace qel::ui {
/// The way into the lobby for testers: a gold mine at once, or the test wars.
class TempWarEntry : public Screen<PopWnd, config::ui::UITempWarEntry::test_select_Layer> {
 public:
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
