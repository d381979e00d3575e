/*
 * Switches the recording panel between its three pictures and draws loudness as up to five bars.
 * setLevel turns a loudness into a count for setVolume.
 */
#include "game/Ui/Comm/CChatVoiceIcon.h"

namespace qel::ui {
void CChatVoiceIcon::setState(State state) {
  ui.speaking->setVisible(state == speaking);
  ui.speak_cancel->setVisible(state == cancel);
  ui.speak_error->setVisible(state == error);
  ui->setVisible(true);
  setVolume(0);
  // Drops a pending hide first, or that of an earlier cancel would close the panel during a new
  // recording.
  owner_.removeUpdater(hiding_);
  if (state != speaking) hiding_ = owner_.doLater(40, [panel = Ref<Node>(ui)] { panel->setVisible(false); });
}

void CChatVoiceIcon::setVolume(int bars) {
  const Ref<Node> volumes[] = {ui.speaking.pic.volume1, ui.speaking.pic.volume2, ui.speaking.pic.volume3, ui.speaking.pic.volume4, ui.speaking.pic.volume5};
  for (int i = 0; i < 5; i++) volumes[i]->setOpacity(i < bars ? 255 : 50);
}

void CChatVoiceIcon::setLevel(int level) {
  constexpr int kLevels[] = {80, 400, 800, 1000, 1500};
  // A level of 900 exceeds 80, 400 and 800, so three bars light up; at 80 or less the count is 0
  // and setVolume isn't called.
  if (const auto bars = std::count_if(std::begin(kLevels), std::end(kLevels), [&](int step) { return level > step; })) setVolume(int(bars));
}
}  // namespace qel::ui
