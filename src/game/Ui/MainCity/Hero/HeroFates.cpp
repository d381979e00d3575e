/*
 * Decides whether a hero's fate holds and fills its row with title, description and the pictures
 * of those who take part. showFate handles two kinds: a fate of companions is judged by
 * checkHeroFataActive against the troop that the caller's predicate describes, one of equipment by
 * the kind of hero alone.
 */
#include "game/Ui/MainCity/Hero/HeroFates.h"

#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
enum FateType { kCompanions = 1, kEquipment = 2 };

bool checkHeroFataActive(const std::vector<int64_t>& reqIds, const InTroop& inTroop) {
  const auto& heros = KingData->heroSets->heros;
  return !reqIds.empty() && std::all_of(reqIds.begin(), reqIds.end(), [&](int64_t sysHeroId) {
    // A kind the player does not own leaves `all` true, so `owned` has to be checked as well.
    bool owned = false, all = true;  // of two heroes of that kind both must be there
    for (auto& hero : heros) {
      if (hero->sysHeroId != sysHeroId) continue;
      owned = true;
      all = all && inTroop(*hero);
    }
    return owned && all;
  });
}

void showFate(FateRow& row, const Row& fate, int64_t sysHeroId, const InTroop& inTroop) {
  const bool equipment = fate.num("type") == kEquipment;
  const bool active = equipment ? sysHeroId == fate.num("entId") : checkHeroFataActive(fate.ids("reqIds"), inTroop);
  row.title->setText(fate.text("fateName"));
  row.title->setTextColor(skin::color(active ? "jadeLow" : "inkSoft"));
  row.bkg_got->setVisible(active);
  row.bkg_unget->setVisible(!active);
  row.info->setText(fate.text("fateDesc"));

  // The hero himself comes first and is skipped in the list after that: for hero 5 and reqIds 3
  // and 5 the row shows 5, then 3.
  std::vector<int64_t> heroes{equipment ? fate.num("entId") : sysHeroId};
  if (!equipment)
    for (int64_t id : fate.ids("reqIds"))
      if (id != sysHeroId) heroes.push_back(id);
  for (size_t i = 0; i < 5; i++) {
    auto& member = row.member(int(i) + 1);
    // A fate of equipment has one hero, so its second place is free for the item.
    member->setVisible(i < heroes.size() || (equipment && i == 1));
    if (i < heroes.size()) {
      member.bkg->setPicture(resHelper->getItemColorPic_small(Tools->takeConfig("config/Data/hero/SysHero", heroes[i]).num("evaluate")));
      member.pic->setPicture(resHelper->getHeroListHeadIcon(heroes[i]));
    } else if (equipment && i == 1) {
      // Here reqIds is read as a single item, not as a list of heroes.
      const int64_t item = fate.num("reqIds");
      member.bkg->setPicture(resHelper->getItemColorPic_small(Tools->getItemConfig(item).num("color")));
      member.pic->setPicture(resHelper->getItemByEntityId(item));
    }
  }
}
}  // namespace qel::ui
