#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/help_Layer.h"

namespace qel::ui {
/// Explains the rules of a feature: `add(make<CHelp>("rule_guild"))`. The texts stand in the table String.
class CHelp : public Screen<PopWndTouchRemove, config::ui::common::help_Layer> {
 public:
  /// Keeps the layout's title unless one is given.
  explicit CHelp(const std::string& key, const std::string& title = "");
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
