/*
 * Raises a hero's first skill by one level for jade. The hero's values are read once, in the
 * constructor, while refresh reads only the jade anew when the bag changes or some is bought. A
 * success therefore closes the window instead of drawing it again.
 */
#include "game/Ui/MainCity/Hero/CSkillUp.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/Comm/Skill.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
using config::EntityName::duanyu;

static const AtStart built([] {
  addScreen("SkillUp", [](const Value& args) -> Created<Layer> {
    const auto hero = KingData->heroSets->heroList.get(args["heroId"].num());
    // The constructor reads skills[0] unasked, so a hero without skills has to be stopped here.
    if (!hero || hero->skills.empty()) return nullptr;
    return Created<Layer>(std::unique_ptr<Layer>(::make<CSkillUp>(*hero)));
  });
});

// The cap is two above the stars: 3 stars allow level 5. canGrow_ tells whether a limit entry
// exists for the next star, so a hero with 2 stars and `evaluate` 4 looks for "3_4".
CSkillUp::CSkillUp(const data::CHeroInfo& hero)
    : heroId_(hero.heroId), levelCap_(hero.star + 2), level_(hero.skills[0].num("entId") % 100), skill_(hero.skills[0]),
      canGrow_(bool(Tools->takeConfig("config/Data/battle/RelifeGrowingLimit", std::to_string(hero.star + 1) + "_" + hero.config.sysHero.text("evaluate")))) {
  ui.bkgPanel.cost.icon->setKeepSize(true);
  ui.bkgPanel.cost.icon->setPicture(resHelper->getItemByEntityId(duanyu));
  registerCmd("BuyResourceRes", [this] { refresh(); });
  listen("BagDataUpdate", [this] { refresh(); });
  refresh();
}

void CSkillUp::refresh() {
  auto& panel = ui.bkgPanel;
  // At the cap the next level is still shown if the hero can grow further, since the cap can then
  // rise.
  const bool last = level_ >= levelCap_ && !canGrow_;
  const Row next = last ? Row() : Tools->takeConfig("config/Data/hero/HeroSkill", skill_["nextSkillId"]);
  jade_ = dataCenter->takeTotalTreasure(duanyu);
  cost_ = skill_.num("switchItemNum");
  panel.level->setText(std::to_string(level_) + "/" + std::to_string(levelCap_));
  showSkill(panel.now, skill_);
  panel.next_tips->setVisible(bool(next));
  panel.next->setVisible(bool(next));
  if (next) showSkill(panel.next, next);
  showNeed(*panel.cost.num, jade_, cost_, kEnough);
}

void CSkillUp::showSources() { CItemFromDialog::create({.entId = duanyu, .parent = this, .from = "CSkillUp"}); }

void CSkillUp::OnBtnClick(Button& sender) {
  // The cap is checked before the price, so nobody is sent to find jade for a level he can't reach
  // yet.
  if (level_ >= levelCap_) {
    CSystemTips::create(canGrow_ ? "已达技能升级上限，请培养武将后再试" : "技能已达到最高等级");
    return remove();
  }
  if (jade_ < cost_) {
    CSystemTips::create("断玉不足，可前往真武阁获取");
    return showSources();
  }
  const auto done = [this] {
    CSystemTips::create("技能升级成功");
    remove();
  };
  // The press has passed the price check, so the second handler opens the sources only if a
  // refresh has lowered jade_ since.
  pay(sender, "LevelHeroSkill", {{"heroId", heroId_}, {"heroskillId", skill_["entId"]}}, MessageHandler(done, [this] {
    if (jade_ < cost_) showSources();
  }));
}
}  // namespace qel::ui
