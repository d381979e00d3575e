/*
 * Shows a hero's values, his line of armies and the books for his level. `refresh` redraws all
 * three from the hero it is given, while `OnBtnClick` fetches the hero from `hub` at the press.
 * The glow on the soldiers button and the press itself both go by the army's `LVlimit`, but the
 * glow also needs the hero to stand on the first step of his line.
 */
#include "game/Ui/MainCity/Hero/AttributeTab.h"

#include "engine/Format.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/CSoldierUp.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
AttributeTab::AttributeTab(CHeroInfo& hub, config::parts::rightPanel_attribute& ui) : HeroTab(hub), books(hub, ui.cardlevelPanel), ui(ui) {
  // In the same order as `values` in `refresh`: both are matched to the layout's `attr` 1 to 11 by
  // index alone.
  static constexpr const char* titles[] = {"战力", "成长", "攻击", "防御", "体魄", "谋略", "统率", "命中", "闪避", "暴击", "技法"};
  for (int i = 0; i < 11; i++) this->ui.heroAttribute.attr(i + 1).title->setText(titles[i]);
}

void AttributeTab::refresh(const data::CHeroInfo& hero) {
  ui.attributePanel.namebkg.name->setText(hero.config.sysHero.text("name"));
  ui.attributePanel.namebkg.type->setPicture(resHelper->getArmyTypeIconByArmyEntId(hero.armyEntId));
  const data::Int* values[] = {&hero.fightPower, &hero.growing, &hero.viewPower, &hero.viewSkill, &hero.viewIntel, &hero.viewStrategy,
                               &hero.viewLead,   &hero.addHit,  &hero.addDodge,  &hero.addCrit,   &hero.addSkill};
  // Growth is held in tenths, so 163 reads "16.3" and 160 reads "16". It is recognised by its
  // address, not its value, so another attribute with the same number isn't divided.
  for (int i = 0; i < 11; i++)
    ui.heroAttribute.attr(i + 1).num->setText(values[i] == &hero.growing ? format("%.10g", double(hero.growing) / 10) : std::to_string(*values[i]));
  // The last attribute is hidden for a hero whose data doesn't give it.
  ui.heroAttribute.attr11->setVisible(hero.addSkill.given());
  refreshSoldiers(hero);
  books.refresh();
}

void AttributeTab::refreshSoldiers(const data::CHeroInfo& hero) {
  const Row army = Tools->takeConfig("config/Data/battle/Army", int64_t(hero.armyEntId));
  const auto line = army.ids("parentEntId");
  for (int i = 1; i <= 3; i++) {
    auto& soldier = ui.soldiersPanel.btn.soldier(i);
    const Row kind = Tools->takeConfig("config/Data/battle/Armycatalog", army.text("armyType") + "_" + std::to_string(i));
    if (kind) soldier.pic->setPicture(kind.text("icon") + ".png");
    // A line may hold fewer than three armies, so the length is tested before the index. `line`
    // counts from 0 and the soldiers from 1.
    soldier.select_frame->setVisible(size_t(i) <= line.size() && line[size_t(i - 1)] == hero.armyEntId);
  }
  // Ready means that the hero has reached the army's level limit and still has the first army of
  // the line. One who has moved on gets no glow.
  const bool ready = army && hero.level >= army.num("LVlimit") && !line.empty() && line[0] == hero.armyEntId;
  // `armySkeleton_` also serves as the record of whether the glow is on. If that already fits,
  // nothing is done, so repeated refreshes neither restart the animation nor stack a second one.
  if (ready == bool(armySkeleton_)) return;
  if (armySkeleton_) return armySkeleton_->remove();
  auto& button = ui.soldiersPanel.btn;
  armySkeleton_ = button->add(Tools->getAnimation("effect_plist/heroSoldierDuang.json", "effect_plist/heroSoldierDuang.atlas", "fire"));
  armySkeleton_->setPosition({button->size().w / 2, button->size().h / 2});
}

void AttributeTab::OnBtnClick(Button& sender) {
  if (ui.attributePanel.help_btn == &sender) putOver(&hub, ::make<CHelp>("rule_syshero"));
  if (ui.soldiersPanel.btn != &sender) return;
  const auto hero = hub.hero();
  const int64_t level = Tools->takeConfig("config/Data/battle/Army", int64_t(hero->armyEntId)).num("LVlimit");
  // A hero below the limit gets a tip with the level needed; at exactly that level the window
  // opens.
  if (hero->level < level) CSystemTips::create("武将" + std::to_string(level) + "级开启兵种进阶，请再接再厉");
  else putOver(&hub, ::make<CSoldierUp>(hero->heroId));
}
}  // namespace qel::ui
