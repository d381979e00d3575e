#pragma once
#include "game/Data/CGoldWarData.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_conflict_Pic_Layer.h"

namespace qel::ui {
/// Builds the base at a point or moves it there. The map hears of it by a push.
inline void buildBase(int64_t pointId) {
  messageManager->sendProtocol("BuildBase", {{"goldMineId", GoldMineWarData->goldMineId.value()}, {"pointId", pointId}});
}

/// Warns who is about to build next to a rival.
class GoldenConflictLayer : public Screen<PopWnd, config::ui::goldMine::Golden_conflict_Pic_Layer> {
 public:
  explicit GoldenConflictLayer(int64_t pointId) : pointId_(pointId) {}
  void OnBtnClick(Button& sender) override {
    if (ui.bkgPanel.ok_btn == &sender) buildBase(pointId_);
    remove();
  }

 private:
  const int64_t pointId_;
};
}  // namespace qel::ui
