#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/UITempWarEntry/test_WWsceneList_Layer.h"

namespace qel::ui {
/// The test wars there are. Who has made one or belongs to one goes on to its room at once.
class CityWarList : public Screen<PopWnd, config::ui::UITempWarEntry::test_WWsceneList_Layer> {
 public:
  CityWarList();
  void OnBtnClick(Button& sender) override;

 private:
  void show(const Value& reply);
  void joinWar(int64_t cityId, const Value& warInfo = {}, bool isHost = false);
};
}  // namespace qel::ui
