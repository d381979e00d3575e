#pragma once
#include "game/Data/CHeroInfo.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/hero_up_succeed.h"

namespace qel::ui {
/// Compares a hero before and after he got a star.
class CHeroStarUp : public Screen<PopWndTouchRemove, config::ui::Hero::hero_up_succeed> {
 public:
  CHeroStarUp(const data::CHeroInfo& before, const data::CHeroInfo& after);
};
}  // namespace qel::ui
