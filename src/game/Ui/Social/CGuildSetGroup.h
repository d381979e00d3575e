#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_SetNumber_Layer.h"

namespace qel::ui {
/// Puts a guild member into a corps, or into none.
class CGuildSetGroup : public Screen<PopWnd, config::ui::Guild::Union_SetNumber_Layer> {
 public:
  /// Takes the member's record from the list of guild members.
  explicit CGuildSetGroup(const Value& member);
  void OnBtnClick(Button& sender) override;

 private:
  void choose(size_t index);
  void save();
  const Value member_;
  std::vector<Ref<Button>> btns_;
  std::optional<size_t> sel_;
};
}  // namespace qel::ui
