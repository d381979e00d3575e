#pragma once
#include <array>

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

  /// In the order of `ChatTag`.
  const std::array<Ref<Button>, 5> tabs_{ui.bkgPanel.tagPanel.btn_world, ui.bkgPanel.tagPanel.btn_coutry, ui.bkgPanel.tagPanel.btn_union,
                                         ui.bkgPanel.tagPanel.btn_personal, ui.bkgPanel.tagPanel.btn_system};
  ChatTag tag_ = ChatTag::World;
  CChatList list_;
  CChatPersonalList personal_;
  ChatVoice voice_;
};
}  // namespace qel::ui
