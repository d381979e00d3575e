#pragma once
#include "game/Ui/UiBase/PagedList.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_demireCptain_Layer.h"

namespace qel::ui {
/// The leader chooses who leads the guild after him.
class CGuildTransferGuildLayer : public Screen<PopWnd, config::ui::Guild::Union_demireCptain_Layer> {
 public:
  CGuildTransferGuildLayer();

 private:
  void add(size_t at, const Value& entry);
  void transfer(Button& button, int64_t userId);
  PagedList members_;
};
}  // namespace qel::ui
