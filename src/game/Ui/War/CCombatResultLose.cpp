/*
 * Shows the enemy's leader in grey after a loss and, for three types of combat, buttons with hints
 * on how to grow. The constructor builds it all; a touched hint goes through `follow`, which
 * carries it out and then leaves the window, while the buttons at the bottom go to `ended_`.
 */
#include "game/Ui/War/CCombatResultLose.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/War/CCombat.h"

namespace qel::ui {
CCombatResultLose::CCombatResultLose(const EndedCombat& ended) : Screen([](Screen& window) { window.setTouchRemove(false); }), ended_(ended) {
  auto& back = ui.infoPanel.bkgPanel;
  // Whoever is not the attacker counts as the defender, so the enemy is the other side.
  const bool attacked = ended_.data->attacker->userId == KingData->BaseInfoData->userId;
  const auto& enemy = attacked ? *ended_.data->defender : *ended_.data->attacker;
  int64_t leader = 0;  // the side bears his name, or he is its first
  // The first unit stands in until one with the team's name turns up. Units A, B and C in a team
  // called B give B; in a team called X they give A. With no units it stays 0.
  for (auto& [id, unit] : enemy.units)
    if (!leader || unit->name == enemy.teamName.text()) leader = unit->heroId;
  back.npc->setPicture(resHelper->getHeroCardIcon(leader));
  for (Node* node : std::initializer_list<Node*>{&*back.bkg1, &*back.NPCbkg, &*back.npc}) NodeTools::setGray(*node);

  auto& panel = ui.infoPanel.rightPanel;
  const auto type = ended_.data->combatType;
  const bool helps = type == combatType::RISK || type == combatType::TOWER || type == combatType::InstanceWar;
  panel.hints->setVisible(helps);
  panel.advice->setVisible(helps);
  if (!helps) return;
  const auto hints = growthHints();
  for (int i = 1; i <= int(hints.size()); ++i) {
    auto& button = panel.hints.btn_(i);
    const auto& hint = hints[size_t(i) - 1];
    button.icon->setPicture(std::string(hint.hint->icon) + ".png");
    button.title->setText(hint.hint->words);
    button.redpoint->setVisible(hint.due);
    // The hint is captured by value, since the list it comes from ends with the constructor.
    button->onClick([this, hint] { follow(hint); });
    if (!hint.due) continue;
    const auto arrow = button->add(make<Skeleton>("effect_plist/JianTouTeXiao.json"));
    arrow->setPosition(button.redpoint->position());
    continue_([arrow] { arrow->play("JianTouTeXiao"); }, CUpdater::framePerSec());
  }
}

void CCombatResultLose::follow(const ShownHint& hint) {
  // The hint is carried out before anything closes, because it lives in the click handler of a
  // button in this window.
  hint.choose(ended_.data->combatType != combatType::RISK);
  if (ended_.combat) return SceneManager->popSceneWithLoading();
  eventManager->sendEvent("REFRESH_AUTO_SWITCH");
  remove();
}

void CCombatResultLose::exit() {
  // This window starts no music itself, so there is only the combat scene's to stop.
  if (soundLoader && ended_.combat) soundLoader->stopMusic();
}

void CCombatResultLose::OnBtnClick(Button& sender) {
  auto& buttons = ui.infoPanel.btn_Panel;
  ended_.press(*this, sender, {buttons.info_btn, buttons.replay_btn, buttons.next_btn});
}
}  // namespace qel::ui
