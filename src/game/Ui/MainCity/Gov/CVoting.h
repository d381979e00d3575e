#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_CityLeaderChange_2_Layer.h"

namespace qel::ui {
/// The officials who vote on opening cities, and how each has voted. The player votes here if he is one of them.
class CVoting : public Screen<PopWnd, config::ui::gov::govPost_CityLeaderChange_2_Layer> {
 public:
  /// Takes a reply to "GetWarOpenAct".
  explicit CVoting(const Value& view);

 private:
  void show(const Value& view);
  void refresh();
  void refreshTitle();
  void showOfficial(int slot, const Value& official);
  void vote(int slot, bool agree);
  Value view_;
};
}  // namespace qel::ui
