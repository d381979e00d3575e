#pragma once
#include "game/Ui/Comm/ChatVoice.h"
#include "game/Ui/Social/CChatList.h"
#include "game/Ui/Social/CChatPersonalList.h"

namespace qel::ui {
/// The chat: five channels, private partners, text and voice.
class CChatLayer : public Screen<PopWnd, config::ui::Chat::chat> {
 public:
  CChatLayer();

  /// Opens the private chat with that player.
  void chatWithPerson(const std::string& userName);
  void changeTag(ChatTag tag);
  ChatTag tag() const { return tag_; }
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  void showItems();
  void showInput(bool on);
  void changeMode(bool voice);
  void sendText(Value line, Button& button);
  void openWriteBroadcast();
  void insert(int64_t key, const Value& line);

  ChatTag tag_ = ChatTag::World;
  CChatList list_;
  CChatPersonalList personal_;
  ChatVoice voice_;
};
}  // namespace qel::ui
