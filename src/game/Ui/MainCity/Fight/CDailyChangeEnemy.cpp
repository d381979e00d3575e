/*
 * Offers the heroes of a stage from which the player picks another one than the present. The
 * stage's npcId leads to its heroes, and those left without the present one fill the rows. A touch
 * hands the hero's id to the caller's callback and closes the window; what the choice means is up
 * to the caller.
 */
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/MainCity/Fight/CDailyInfo.h"
#include "layouts/ui/daily/Daily_changeEnemy_Layer.h"

namespace qel::ui {
namespace {
/// The other heroes of a stage; a touch on one chooses him.
class CDailyChangeEnemy : public Screen<PopWnd, config::ui::daily::Daily_changeEnemy_Layer> {
 public:
  CDailyChangeEnemy(int64_t stageId, int64_t present, std::function<void(int64_t)> chosen) {
    auto enemies = enemyHeroes(Tools->takeConfig("config/Data/battle/ActRisk", stageId).num("npcId"));
    std::erase_if(enemies, [&](auto& enemy) { return enemy.npcHeroId == present; });
    // There are four rows: with three heroes left the fourth is hidden, and a fifth hero would get
    // no row.
    for (size_t i = 0; i < 4; i++) {
      auto& row = ui.infoPanel.enemy_(int(i) + 1);
      row->setVisible(i < enemies.size());
      if (i >= enemies.size()) continue;
      const auto& enemy = enemies[i];
      row.name->setText(enemy.npc.text("name"));
      row.army->setText(Tools->takeConfig("config/Data/battle/Army", enemy.npc["armyEntId"]).text("armyName"));
      showHead(row.hero, enemy.npc.num("sysHeroId"), enemy.npc.num("armyEntId"));
      const Row skill = Tools->takeConfig("config/Data/hero/HeroSkill", enemy.npc["combatSkillId"]);
      row.skill->setText(skill.text("skillName"));
      row.desc->setText(skill.text("skillDesc"));
      // The id is copied, as the list of enemies ends with the constructor. The callback comes
      // before remove(), which takes down the window holding this handler.
      row->onClick([this, chosen, id = enemy.npcHeroId] {
        chosen(id);
        remove();
      });
    }
  }
};
}  // namespace

std::unique_ptr<Layer> chooseWeakened(int64_t stageId, int64_t present, std::function<void(int64_t npcHeroId)> chosen) {
  return make<CDailyChangeEnemy>(stageId, present, std::move(chosen));
}
}  // namespace qel::ui
