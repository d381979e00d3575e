#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_Resource_CommLayer.h"

namespace qel::ui {
/// What a country has of silver and food, for those who don't give it out.
class commRes : public Screen<PopWnd, config::ui::gov::govPost_Resource_CommLayer> {
 public:
  commRes();
};
}  // namespace qel::ui
