/*
 * Sets the hero's present army beside the next one and sends the request that raises it. Refresh
 * notes the next army's id in next_, and the button sends that id, so the request names the army
 * on display. Updates of hero or bag redraw the window.
 */
#include "game/Ui/MainCity/Hero/CSoldierUpInfo.h"

#include "engine/widgets/Grey.h"
#include "game/Data/CHeroSets.h"
#include "game/Ui/MainCity/Hero/Armies.h"

namespace qel::ui {
CSoldierUpInfo::CSoldierUpInfo(int64_t heroId, int step) : heroId_(heroId), step_(step) {
  listen("HeroInfoUpdate", [this] { refresh(); });
  listen("BagDataUpdate", [this] { refresh(); });
  refresh();
}

void CSoldierUpInfo::refresh() {
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId_);
  if (!hero) return;
  const Row army = armyRow(hero->armyEntId), next = armyRow(army.num("nextArmyIds"));
  next_ = next.num("entId");
  auto& info = ui.infoPanel;
  info.namebkg.name->setText(army.text("armyName"));
  info.namebkg.point->setVisible(bool(next));
  info.namebkg.point.name_up->setText(next.text("armyName"));
  info.info->setText(armyKind(army, step_).text("des"));
  info.attr->setText(army.text("armydes"));
  // One bonus per comma-separated part: "a,b" fills two points and hides the third, and parts
  // beyond three are dropped. Without a next army all three are hidden.
  const auto bonuses = next ? Tools->split(army.text("addValuedes"), ",") : std::vector<std::string>();
  for (size_t i = 0; i < 3; i++) {
    info.bonus.point_(int(i) + 1)->setVisible(i < bonuses.size());
    if (i < bonuses.size()) info.bonus.point_(int(i) + 1).up->setText(bonuses[i]);
  }
  showArmyCost(info, army);
  info.use_btn->setTouchEnabled(bool(next));  // whether it is enabled says the payment
  setGrey(*info.use_btn, !next);
}

void CSoldierUpInfo::OnBtnClick(Button& sender) { pay(sender, "LevelHeroArmy", {{"heroId", heroId_}, {"nextArmyId", next_}}); }
}  // namespace qel::ui
