#include "game/Ui/War/FortressWindows.h"

#include "game/Logic/Constants.h"

namespace qel::ui {
WarMerit meritOf(const data::CGVGWarUnitData& unit) {
  switch (unit.troopType) {
    case GVG::TroopType::QI_XIE_YING: return {"攻城", "WorldWar_gongcheng_i.png", unit.totalOccupy};
    case GVG::TroopType::ZI_ZHONG_YING: return {"运粮", "WorldWar_yunliang_i.png", unit.totalFood};
    default: return {"杀敌", "WorldWar_shadi_i.png", unit.totalWin};
  }
}
}  // namespace qel::ui
