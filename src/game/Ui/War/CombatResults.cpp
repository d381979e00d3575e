/*
 * Opens the window that fits an ended combat and does what the buttons of such windows say.
 * Whether `combat` is set decides the way on: a watched battlefield is replaced or left directly,
 * otherwise events tell the screens below. The last window opened is remembered, so that the hooks
 * can say whether a result is showing.
 */
#include "game/Ui/War/CombatResults.h"

#include "engine/Director.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatDetailInfo.h"
#include "game/Ui/War/CCombatResult.h"
#include "game/Ui/War/CCombatResultGodEquip.h"
#include "game/Ui/War/CCombatResultLose.h"
#include "game/Ui/War/CCombatResultPVP.h"

namespace qel::ui {
namespace {
Ref<Layer> shown;  // the last one

// Set at the start, so that other code can open a result through the hooks alone. A result opened
// this way has no `combat`, so its replay and leave take the way of the events.
const AtStart built([] {
  hooks::showsResult = [] { return shown && shown->running(); };
  hooks::showCombatResult = [](int) { showResult({WarData->CombatResData, {}}); };
});

std::unique_ptr<Layer> windowFor(const EndedCombat& ended) {
  // The types named here get their window whether won or lost; bWin decides for the rest.
  switch (ended.data->combatType) {
    case combatType::GVG_REPLAY: return make<CCombatResultPVP>(ended, CCombatResultPVP::ToCountryWar);
    case combatType::GOLD_MINE: return make<CCombatResultPVP>(ended, CCombatResultPVP::ToGoldMine);
    case combatType::FIEF:
    case combatType::AREAN:
    case combatType::GREATE_WAR: return make<CCombatResultPVP>(ended, CCombatResultPVP::Back);
    case combatType::ARMPIECE: return make<CCombatResultGodEquip>(ended);
  }
  if (ended.data->bWin) return make<CCombatResult>(ended);
  return make<CCombatResultLose>(ended);
}
}  // namespace

void showResult(const EndedCombat& ended) {
  shown = putOver(windowFor(ended));
  eventManager->sendEvent("OneBattleFinish");
}

void EndedCombat::replay() const {
  if (!combat) {
    eventManager->sendEvent("CloseNodeInfoLayer");  // the battlefield leads back to the road, as the result does
    return Logic->enterCombat("");
  }
  // The old battlefield goes before the new one is added to the running scene.
  combat->remove();
  Director::get().running()->add(make<CCombat>(true));
}

void EndedCombat::leave() const {
  if (combat) SceneManager->popSceneWithLoading();
  else eventManager->sendEvent("COMBAT_RISK_FINISH");
}

void EndedCombat::showDetails() const { putOver(make<CCombatDetailInfo>(data)); }

void EndedCombat::press(Layer& window, const Button& sender, const Buttons& buttons) const {
  // Details open above the result, which stays. A button that is none of the three does nothing.
  if (buttons.details == &sender) return showDetails();
  if (buttons.replay != &sender && buttons.leave != &sender) return;
  buttons.replay == &sender ? replay() : leave();
  window.remove();
}

Value EndedCombat::context() const {
  const Value& told = data->combatData;
  // `combatData` may still be that of an earlier fight, so the ids are compared as text; if they
  // differ, an empty table is returned.
  return told["combatId"].text() == data->combatId.text() ? told : Value::table();
}
}  // namespace qel::ui
