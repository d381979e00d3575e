#include "game/Data/CHeroInfo.h"

#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

namespace data {
namespace {
/// Makes each filled slot's item anew and takes away those of empty slots.
template <class Slots, class Items, class Describe> void dress(const Slots& slots, Items& items, Describe describe) {
  for (auto& [pos, slot] : slots) {
    items.erase(pos);
    if (!slot->entId) continue;
    const auto item = std::make_shared<typename Items::mapped_type::element_type>();
    item->parse(describe(*slot));
    items[pos] = item;
  }
}
}  // namespace

void CHeroInfo::onParsed(int) {
  constexpr int kCavalry = 10110501, kInfantry = 10110502;
  config.sysHero = qel::Tools->takeConfig("config/Data/hero/SysHero", sysHeroId);
  const auto army = config.sysHero.num("armyEntId");
  bFront = army == kCavalry || army == kInfantry;
  skills = qel::Tools->takeConfig("config/Data/hero/HeroSkill", skillIds);
  AllFates = qel::Tools->takeConfig("config/Data/hero/HeroFate", config.sysHero.ids("heroFateIds"));

  dress(heroArmPieceList, heroGodEquips, [](auto& it) { return Value{{"pos", it.pos.value()}, {"entId", it.entId.value()}, {"exp", it.exp.value()}, {"count", it.count.value()}, {"level", it.lv.value()}}; });

  qel::eventManager->sendEvent("HeroInfoUpdate", heroId.value());
  lastAbility = {viewPower, viewSkill, viewIntel, viewStrategy, viewLead};
}
}  // namespace data
