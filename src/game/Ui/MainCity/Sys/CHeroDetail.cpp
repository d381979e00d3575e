/*
 * Builds the card of a kind of hero and switches between its three tabs. The constructor reads the
 * config rows once, fills all three tab panels and opens on the attributes; after that a press
 * only changes which panel is visible. The fates and the first skill stay in members because a
 * press on their tab is turned down when they are empty.
 */
#include "game/Ui/MainCity/Sys/CHeroDetail.h"

#include "engine/Format.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTreasure.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/HeroCard.h"
#include "game/Ui/Comm/Skill.h"
#include "game/Ui/MainCity/Hero/HeroFates.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
/// The skill that the player's hero of that kind has from his book.
Row bookSkill(int64_t sysHeroId) {
  constexpr int kBook = 6;
  const auto hero = KingData->heroSets->getHeroDataBySysHeroId(sysHeroId);
  // No such hero or no book worn gives an empty Row, which the constructor takes as a sign to hide
  // the second skill.
  const auto book = hero ? data::wornAt(hero->heroEquips, kBook) : nullptr;
  return book ? Tools->takeConfig("config/Data/hero/HeroSkill", book->config->equip["skillId"]) : Row();
}
}  // namespace

CHeroDetail::CHeroDetail(int64_t sysHeroId, bool own) {
  const Row hero = Tools->takeConfig("config/Data/hero/SysHero", sysHeroId);
  fates_ = Tools->takeConfig("config/Data/hero/HeroFate", hero.ids("heroFateIds"));
  skill_ = Tools->takeConfig("config/Data/hero/HeroSkill", hero["heroSkillId"]);
  showHeroCard(ui.bkgPanel.card, hero, hero.num("armyEntId"), 0);
  showAttributes(hero);
  auto& group = ui.bkgPanel.rightPanel_group.fates;
  for (auto& fate : fates_) {
    auto row = group.groupListView->append(group.groupListView_cell);
    showFate(row, fate, sysHeroId);
  }
  auto& skills = ui.bkgPanel.rightPanel_skill;
  showSkill(skills.skill1_Panel, skill_);
  const Row second = own ? bookSkill(sysHeroId) : Row();
  skills.skill2_Panel->setVisible(bool(second));
  showSkill(skills.skill2_Panel, second);
  show(Attributes);
}

void CHeroDetail::showAttributes(const Row& hero) {
  static constexpr const char* titles[] = {"成长", "攻击", "防御", "体魄", "谋略", "统率", "命中", "闪避", "暴击", "技法"};
  auto& panel = ui.bkgPanel.rightPanel_attr;
  panel.attributePanel.name->setText(hero.text("name"));
  panel.attributePanel.type->setPicture(resHelper->getArmyTypeIconByArmyEntId(hero.num("armyEntId")));
  // growing counts in tenths: 125 shows as 12.5 and 120 as 12, since %g drops trailing zeros.
  std::vector<std::string> values{format("%.10g", double(hero.num("growing")) / 10)};
  // The values must come in the order of the titles. Four ids in originalvalue put "160" under the
  // sixth title, 统率, and addHit to addskill under the last four; any other number of ids would
  // shift them.
  for (auto value : hero.ids("originalvalue")) values.push_back(std::to_string(value));
  for (const auto& value : {std::string("160"), hero.text("addHit"), hero.text("addDodge"), hero.text("addCrit"), hero.text("addskill")})
    values.push_back(value);
  for (size_t i = 0; i < std::size(titles); i++) {
    auto& line = panel.heroAttribute.attr(int(i) + 2);
    line.title->setText(titles[i]);
    line.num->setText(i < values.size() ? values[i] : "");
  }
}

void CHeroDetail::show(Tab tab) {
  auto& panel = ui.bkgPanel;
  // The buttons stand in the order of Tab, whose value serves as the index.
  chooseTab(std::vector<Ref<Button>>{panel.btn_attr, panel.btn_group, panel.btn_skill}, tab);
  panel.rightPanel_attr->setVisible(tab == Attributes);
  panel.rightPanel_group->setVisible(tab == Fates);
  panel.rightPanel_skill->setVisible(tab == Skills);
}

void CHeroDetail::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.btn_attr == &sender) show(Attributes);
  else if (ui.bkgPanel.btn_group == &sender) fates_.empty() ? void(CSystemTips::create("该武将没有情缘")) : show(Fates);
  else if (ui.bkgPanel.btn_skill == &sender) !skill_ ? void(CSystemTips::create("该武将没有技能")) : show(Skills);
}
}  // namespace qel::ui
