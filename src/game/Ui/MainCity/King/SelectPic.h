#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/KingInfo_selectPic_Layer.h"

namespace qel::ui {
/// Chooses the king's face: one of his own, or that of a hero while its disguise pill works; takes such a pill, too.
class SelectPic : public Screen<PopWnd, config::layers::KingInfo_selectPic_Layer> {
 public:
  SelectPic();
  void OnBtnClick(Button& sender) override;

 private:
  struct Face {
    Ref<Button> button;
    Row row;  // of the table icontemplate
  };
  void refreshPic();
  /// What the selected disguise does and whether it can be taken.
  void refreshSkeleton();
  Row pillOf(int64_t id) const;
  void chooseIcon();
  void activate();

  int64_t selectId_;
  std::vector<Face> faces_;
};
}  // namespace qel::ui
