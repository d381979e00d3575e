#pragma once
#include "game/Data/CBagData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/popWndTest.h"

namespace qel::ui {
/// For developers: melts two gems of fixed ids and writes what there is to the log.
class CGemMelt : public Screen<Layer, config::layers::popWndTest> {
 public:
  /// Keeps that gem in front of the others.
  CGemMelt(data::CBagData::Items gemList, int64_t gemId);
  void OnBtnClick(Button& sender) override;

 private:
  data::CBagData::Items list_;
};
}  // namespace qel::ui
