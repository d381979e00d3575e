/*
 * Adds a new animation node for each call, plays it at 2.5 times its speed and has it remove
 * itself after 0.3 seconds.
 */
#include "game/Ui/Comm/CTouchFrameAni.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Tools/NodeTools.h"

namespace qel::ui {
void CTouchFrameAni::show(Vec2 at) {
  const auto spark =
      parent_->add(NodeTools::getAnimationWeatherLoop("effect_plist/dianjipingmu.json", "effect_plist/dianjipingmu.atlas", "dianjipingmu", false));
  spark->setPosition(at);
  spark->setSpeed(2.5f);
  spark->run(act::sequence({act::delay(0.3f), act::removeSelf()}));
}
}  // namespace qel::ui
