#pragma once
#include "game/Ui/UiBase/Layer.h"
#include "layouts/parts/talkPanel.h"

namespace qel::ui {
/// Shows how a recording goes.
class CChatVoiceIcon {
 public:
  enum State { speaking, cancel, error };
  CChatVoiceIcon(Layer& owner, const config::parts::talkPanel& panel) : owner_(owner), ui(panel) {}
  /// Shows that state; cancel and error go by themselves.
  void setState(State state);
  /// Shows that many bars, 0 to 5.
  void setVolume(int bars);
  /// The same by how loud it is, up to 32767; silence leaves the bars as they are.
  void setLevel(int level);
  void hidden() { ui->setVisible(false); }

 private:
  Layer& owner_;
  const config::parts::talkPanel ui;
  Ticker hiding_;
};
}  // namespace qel::ui
