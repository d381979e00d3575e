/*
 * Turns the ids and slots a message told of a hero into what screens use: configuration rows, the
 * front-row flag and item objects by slot. Listeners are told last, when all of this is in place.
 */
#include "game/Data/CHeroInfo.h"

#include "game/Data/CTreasure.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

namespace data {
namespace {
/// Makes each filled slot's item anew and takes away those of empty slots; `tell` hands over what the slot knows of it.
template <class Slots, class Items, class Tell> void dress(const Slots& slots, Items& items, Tell tell) {
  for (auto& [pos, slot] : slots) {
    items.erase(pos);
    if (!slot->entId) continue;
    // A new object at each fill: a pointer taken earlier still shows the old item.
    const auto item = items[pos] = std::make_shared<typename Items::mapped_type::element_type>();
    item->pos = pos;
    item->entId = slot->entId;
    tell(*slot, *item);
    // Runs after `tell`, when id, slot and level or experience are set.
    item->onParsed(0);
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

  dress(heroEquipList, heroEquips, [](auto& slot, auto& item) { item.level = slot.lv; });
  dress(heroGemList, heroGems, [](auto& slot, auto& item) { item.gemExp = slot.gemExp; });
  dress(heroArmPieceList, heroGodEquips, [](auto& slot, auto& item) {
    item.level = slot.lv;
    item.exp = slot.exp;
    item.count = slot.count;
  });

  qel::eventManager->sendEvent("HeroInfoUpdate", heroId.value());
  // Stored only after the event, so that listeners can compare old and new values; any earlier and
  // both would be equal.
  lastAbility = {viewPower, viewSkill, viewIntel, viewStrategy, viewLead};
}
}  // namespace data
