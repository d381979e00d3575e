#pragma once
#include <deque>

#include "game/Ui/Comm/ChatVoice.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWarUI_chat_Layer.h"

namespace qel::ui {
/// The chat of one side in the battle for a city: the lines that arrive while it is open, by text, voice or quick shout.
class ChatCombat : public Screen<Layer, config::ui::gvgCombat::WorldWarUI_chat_Layer> {
 public:
  /// The channel is "c_war_atk" or "c_war_def", its id the city's; `onLine` hears each line of it.
  ChatCombat(std::string channelType, int64_t cityId, std::function<void(const Value& line)> onLine);
  void OnBtnClick(Button& sender) override;
  void show();
  void hide();

 private:
  void doSend(const std::string& text, const Value& voice = {});
  void onInsert(const Value& line);
  void preview(const Value& line);
  void append(const Value& line);
  void changeMode(bool voice);
  void setAutoPlay(bool on);
  void playNext();
  void showShotcut(size_t slot);

  const std::string channelType_, channelId_;
  const std::function<void(const Value&)> onLine_;
  ChatVoice voice_;
  std::deque<Value> autoPlayList_;  // clips that wait to be heard
  int round_ = 0;                   // of playing them; one that was ended plays nothing more
  bool autoPlay_ = true, isAutoPlay_ = false, hidden_ = true;
  std::array<std::string, 3> shotcut_;
};
}  // namespace qel::ui
