#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WW_ALL_applyLOGinfo_Layer.h"

namespace qel::ui {
/// All that has happened in the war for a city, the newest line in view.
class CGVGLog : public Screen<PopWnd, config::ui::worldMap::WW_ALL_applyLOGinfo_Layer> {
 public:
  explicit CGVGLog(std::vector<std::shared_ptr<data::CCityEvent>> cityEvents);
};
}  // namespace qel::ui
