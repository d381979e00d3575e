#include "game/Ui/MainCity/Hero/FateTab.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Hero/HeroFates.h"

namespace qel::ui {
enum FateType { kCompanions = 1, kEquipment = 2 };

void FateTab::refresh(const data::CHeroInfo& hero) {
  const auto inTroop = [](const data::CHeroInfo& other) { return other.bInFormation; };
  rows_.fill(hero.AllFates.size(), [&](FateRow& row, size_t i) {
    const Row& fate = hero.AllFates[i];
    refreshFateGroup(row, fate, fate.num("type") == kEquipment ? hero.sysHeroId == fate.num("entId") : checkHeroFataActive(fate.ids("reqIds"), inTroop));
    refreshGroupInfo(row, fate, hero);
  });
}

void FateTab::refreshFateGroup(FateRow& row, const Row& fate, bool active) {
  row.title->setText(fate.text("fateName"));
  row.title->setTextColor(skin::color(active ? "jadeLow" : "inkSoft"));
  row.bkg_got->setVisible(active);
  row.bkg_unget->setVisible(!active);
}

void FateTab::refreshGroupInfo(FateRow& row, const Row& fate, const data::CHeroInfo& hero) {
  row.info->setText(fate.text("fateDesc"));
  std::vector<int64_t> heroes{hero.sysHeroId};
  const bool equipment = fate.num("type") == kEquipment;
  if (equipment) heroes = {fate.num("entId")};
  else
    for (int64_t id : fate.ids("reqIds"))
      if (id != hero.sysHeroId) heroes.push_back(id);
  for (size_t i = 0; i < 5; i++) {
    auto& member = row.member(int(i) + 1);
    member->setVisible(i < heroes.size() || (equipment && i == 1));
    if (i < heroes.size()) {
      member.bkg->setPicture(resHelper->getItemColorPic_small(Tools->takeConfig("config/Data/hero/SysHero", heroes[i]).num("evaluate")));
      member.pic->setPicture(resHelper->getHeroListHeadIcon(heroes[i]));
    } else if (equipment && i == 1) {
      const int64_t item = fate.num("reqIds");
      member.bkg->setPicture(resHelper->getItemColorPic_small(Tools->getItemConfig(item).num("color")));
      member.pic->setPicture(resHelper->getItemByEntityId(item));
    }
  }
}
}  // namespace qel::ui
