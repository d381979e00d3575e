/*
 * Shows one line of a story at a time and keeps the id of the following one in next_. A touch goes
 * on to it or, where it is 0, reports the end by an event and closes the layer.
 */
#include "game/Ui/Guide/CCombatStoryLayer.h"

#include "game/Tools/Tools.h"

namespace qel::ui {
CCombatStoryLayer::CCombatStoryLayer(const Value& first) {
  setTouch({.on = true, .anywhere = true});
  ui.UIPanel->setVisible(true);
  ui.UIPanel.NPC_L->setVisible(false);
  ui.UIPanel.NPC_R->setVisible(false);
  show(first);
}

void CCombatStoryLayer::show(const Value& line) {
  const Row row = Tools->takeConfig("config/Data/main/Scene", line);
  auto& side = ui.UIPanel.NPC_L_0;
  side.name->setPicture(row.text("name") + ".png");
  side.bkg.npc_pic->setPicture(row.text("sysHeroId") + ".png");
  side.storyinfo->setText(row.text("desc"));
  next_ = row["next"];
}

bool CCombatStoryLayer::onTouch(TouchPhase phase, const Touch&) {
  // Only the start of a touch counts, so one tap never skips a line.
  if (phase != TouchPhase::Began) return true;
  if (next_.num()) {
    show(next_);
  } else {
    eventManager->sendEvent("CombatStoryOver");
    remove();
  }
  return true;
}
}  // namespace qel::ui
