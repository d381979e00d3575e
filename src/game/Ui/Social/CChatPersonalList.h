#pragma once
#include "game/Ui/Social/CChatList.h"

namespace qel::ui {
/// With whom the player chatted in private, the latest first, and a search for others.
class CChatPersonalList {
 public:
  using Panel = decltype(config::ui::Chat::chat::bkgPanel.chatwindows_Panel.personalList_Panel);
  CChatPersonalList(Layer& layer, const Panel& panel, std::function<void(const std::string&)> chatWith)
      : layer_(layer), ui(panel), chatWith_(std::move(chatWith)) {}
  void refresh();
  /// A button of the window; true if it was one of the list's.
  bool press(Button& sender);

 private:
  void show(const Value::List& users);
  Layer& layer_;
  const Panel ui;
  const std::function<void(const std::string&)> chatWith_;
  Life life_;
};
}  // namespace qel::ui
