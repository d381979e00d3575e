#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/sys/notice_Layer.h"

namespace qel::ui {
/// The announcement board. An announcement counts as read once its tab was tapped.
class CNotice : public Screen<PopWnd, config::ui::sys::notice_Layer> {
 public:
  CNotice();
  void OnBtnClick(Button& sender) override;

 private:
  using Tab = decltype(ui.infoPanel.tagPanel.tagListViewcell);
  void refresh(const Value::List& notices);
  void show(size_t index);

  Value::List data_;  // {`id`, `title`, `context`}
  std::vector<Tab> tabs_;
};
}  // namespace qel::ui
