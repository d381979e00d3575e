#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/risk/PVERisk_NPCselect_Layer.h"

namespace qel::ui {
/// Who helps the player in a campaign: one of the heroes of its open chapters.
class CNPCSelect : public Screen<PopWnd, config::ui::risk::PVERisk_NPCselect_Layer> {
 public:
  CNPCSelect(const std::vector<int64_t>& npcSelectable, int64_t type, int64_t npcIdInUse);
  void OnBtnClick(Button& sender) override;

 private:
  void choose(int64_t npcId);
  std::vector<int64_t> npcData;  // one a hero
  int64_t type, npcIdInUse;
};
}  // namespace qel::ui
