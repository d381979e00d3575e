#pragma once
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/Guide.h"
#include "layouts/layers/ClothInfo.h"

namespace qel::ui {
/// A piece of equipment that a hero wears: what it gives, and the ways to take it off, change it and raise its level.
class ClothInfo : public Screen<SideWindow, config::layers::ClothInfo> {
 public:
  void enter() override { guide::done(); }
  bool DoData() override;
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
