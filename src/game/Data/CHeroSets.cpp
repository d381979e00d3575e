/*
 * Keeps the lists of heroes in step with heroList: troop marks are set first, then heros is sorted
 * by them, then the army lists are filled from it. Changes end in onParsed, which sorts, sends the
 * event and refreshes the bag.
 */
#include "game/Data/CHeroSets.h"

#include <tuple>

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

namespace data {
void CHeroSets::onParsed(int msgId) {
  if (msgId == 10070) markTroop();
  heroSetSort();
  qel::eventManager->sendEvent("HeroInfoUpdate");
  qel::KingData->BagData->onParsed(0);  // whether chips can become a hero depends on the heroes owned
}

void CHeroSets::remove(const std::vector<int64_t>& heroIds) {
  for (auto id : heroIds) heroList.erase(id);
  onParsed();
}

void CHeroSets::heroSetSort() {
  const auto rank = [](const CHeroInfo& hero) {
    const auto& kind = hero.config.sysHero;
    // `false` sorts before `true`, so the negated flag puts the troop first; negated numbers put
    // high values first, and entId settles ties.
    return std::tuple(!hero.bInFormation, -kind.num("evaluate"), -hero.star, -hero.level, kind.num("entId"));
  };
  heros = heroList.list();
  std::stable_sort(heros.begin(), heros.end(), [&](auto& a, auto& b) { return rank(*a) < rank(*b); });

  const std::pair<std::string_view, std::vector<Hero>&> armies[] = {
      {"骑兵", cavalrys}, {"戟兵", halberdiers}, {"枪兵", pikeman}, {"弓兵", archers}, {"军师", advisers}, {"谋士", counsellors}};
  for (auto& [name, army] : armies) army.clear();
  const auto& kinds = qel::Tools->requireConfig("config/Data/battle/Army");
  // Walking the sorted heros gives each army list the same order. A hero whose army name matches
  // none of the six stays in heros alone.
  for (auto& hero : heros)
    for (auto& [name, army] : armies)
      if (name == kinds[hero->config.sysHero["armyEntId"]].text("armyName")) army.push_back(hero);
}

void CHeroSets::markTroop() {
  const auto& troop = qel::WarData->TroopInfoData->troop->heroIds;
  for (auto& [id, hero] : heroList) hero->bInFormation = troop.has(id);
}

void CHeroSets::updateFormationInfo() {
  // Needed here because onParsed without a message number doesn't renew the marks.
  markTroop();
  onParsed();
}

CHeroSets::Hero CHeroSets::getHeroDataBySysHeroId(int64_t sysHeroId) const {
  for (auto& [id, hero] : heroList)
    if (hero->sysHeroId == sysHeroId) return hero;
  return nullptr;
}

int64_t CHeroSets::getTotalFightPower() const {
  int64_t power = 0;
  for (auto& hero : heros)
    if (hero->bInFormation) power += hero->fightPower;
  return power;
}

// Compares the soul item of the hero's kind, whereas the next method compares the kind itself.
bool CHeroSets::checkChipInTroopByEntId(int64_t soulEntId) const {
  return std::any_of(heros.begin(), heros.end(), [&](auto& hero) { return hero->bInFormation && hero->config.sysHero.num("soulEntId") == soulEntId; });
}

bool CHeroSets::checkSoulInTroopByEntId(int64_t sysHeroId) const {
  return std::any_of(heros.begin(), heros.end(), [&](auto& hero) { return hero->bInFormation && hero->sysHeroId == sysHeroId; });
}
}  // namespace data
