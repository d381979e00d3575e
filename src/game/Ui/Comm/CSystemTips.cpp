/*
 * Puts up one toast at a time and installs itself behind showTips at the start. create removes the
 * present toast before adding the new one and tells it so, because a replacement appears at full
 * opacity without fading in.
 */
#include "game/Ui/Comm/CSystemTips.h"

#include "engine/Director.h"
#include "game/Tools/Hook.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tips.h"

namespace qel::ui {
static const AtStart joined([] {
  showTips = [](const std::string& text) {
    // With no running scene there is no parent to add to, so the text is dropped.
    if (Director::get().running()) CSystemTips::create(text);
  };
});

Ref<CSystemTips> CSystemTips::create(const std::string& text, Node* parent) {
  const bool replaces = bool(inst_);
  if (replaces) inst_->remove();
  return inst_ = (parent ? parent : Director::get().running())->add(make<CSystemTips>(text, replaces), Level::Toast);
}

CSystemTips::CSystemTips(const std::string& text, bool replaces) {
  auto& panel = ui.bkgPanel;
  panel.tipsInfo->setText(text);
  panel->setSize({std::max(panel.tipsInfo->size().w + 100, 300.f), panel->size().h});
  panel->setOpacity(replaces ? 255 : 0);
  // At speed 2 the fade lasts 0.8 and the pause 4, which the doubled pace brings back to 0.4 and 2
  // seconds.
  const float speed = Director::get().speed, fade = 0.4f * speed;  // it is read as fast as ever
  panel->run(act::sequence({act::fadeTo(replaces ? 0 : fade, 255), act::delay(2 * speed), act::fadeTo(fade, 0), act::call([this] { remove(); })}));
}
}  // namespace qel::ui
