#pragma once
#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/Comm/SideWindows.h"
#include "layouts/layers/ClothUpLevel.h"

namespace qel::ui {
/// Raises the level of a piece of equipment by one or by ten, and tells what a level costs.
class CClothUp : public Screen<SideWindow, config::layers::ClothUpLevel> {
 public:
  CClothUp();
  bool DoData() override;
  void OnBtnClick(Button& sender) override;

 private:
  std::vector<Need> cost_;
};
}  // namespace qel::ui
