#include "game/Ui/MainCity/Hero/HeroFates.h"

#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"

namespace qel::ui {
bool checkHeroFataActive(const std::vector<int64_t>& reqIds, const InTroop& inTroop) {
  const auto& heros = KingData->heroSets->heros;
  return !reqIds.empty() && std::all_of(reqIds.begin(), reqIds.end(), [&](int64_t sysHeroId) {
    bool owned = false, all = true;  // of two heroes of that kind both must be there
    for (auto& hero : heros) {
      if (hero->sysHeroId != sysHeroId) continue;
      owned = true;
      all = all && inTroop(*hero);
    }
    return owned && all;
  });
}
}  // namespace qel::ui
