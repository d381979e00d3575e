#pragma once
#include <deque>

#include "game/Data/DataCache.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Chat/chat.h"

namespace qel::ui {
enum class ChatTag { World, Country, Union, Personal, System };

/// Fills the head of whoever said a line, or of a partner.
void showChatHead(const config::parts::chatHead& head, const Value& user);

/// The lines of a channel: the newest first on opening, older ones at its top.
class CChatList {
 public:
  using Panel = decltype(config::ui::Chat::chat::bkgPanel.chatwindows_Panel);
  CChatList(Layer& layer, const Panel& panel, std::function<void(const Value& voice)> play, std::function<void(const std::string&)> chatWith);

  /// Shows the channel anew from the data cache; `partner` is who a private chat is with.
  void refresh(ChatTag tag, const std::string& partner = "");
  /// A line has come, which the data cache keeps under that key.
  void insert(int64_t key, const Value& line);
  void toBottom();
  const std::string& partner() const { return partner_; }
  /// The channel's name in messages.
  const char* channel() const;
  /// A button of the window; true if it was one of the list's.
  bool press(Button& sender);

 private:
  bool shows(const Value& line) const;
  void pushPage();
  void dropOldest();
  Ref<Node> add(size_t at, const Value& line);
  template <class Row> void fill(const Row& row, const Value& line, bool mine);
  template <class Name> void showName(const Name& name, const Value& line);
  static void say(Text& text, const std::string& words);
  void openMenu(const Value& line, Node& head);
  void closeMenu();
  void showMenu();
  void change(Button& sender, const std::string& request, const Value& body, const std::string& toast);

  Layer& layer_;
  const Panel ui;
  const std::function<void(const Value&)> play_;
  const std::function<void(const std::string&)> chatWith_;
  ChatTag tag_ = ChatTag::World;
  std::string partner_;
  std::optional<int64_t> oldest_;  // the key of the oldest line looked at
  std::deque<std::pair<int64_t, Ref<Node>>> rows_;  // of lines, by their keys
  Value menu_;                     // whose menu is open: the reply to "GetCommonUser"
  Value left_;                     // whose menu the last touch has closed
  Life life_;
};
}  // namespace qel::ui
