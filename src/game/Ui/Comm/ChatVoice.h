#pragma once
#include "engine/media/Recorder.h"
#include "game/Ui/Comm/CChatVoiceIcon.h"

namespace qel::ui {
/// Voice in a chat: hold a button to talk, and let a line be heard. Phones recognise the speech and give its text, too; elsewhere
/// the text stays empty.
class ChatVoice {
 public:
  /// `send` puts both into a request for a new line.
  using Send = std::function<void(const std::string& context, const Value& voice)>;
  ChatVoice(Layer& owner, const config::parts::talkPanel& icon, Send send);
  ~ChatVoice();

  /// Records while that button is held; a finger that slides off sends nothing.
  void hold(Button& talk);
  /// The server has stored the line sent last: its clip is then found by the `voiceId` like all others.
  void sent(const Value& voice);
  /// Plays the clip of a line; one that isn't here is only fetched.
  void play(const Value& voice);
  /// Has a clip heard in place of the music, then calls `next`. Without one it leaves the order to who called before, or the music goes on.
  void hear(const std::string& file, std::function<void()> next = {});
  /// Ends the clip and what was to follow it; the music goes on.
  void hush();
  /// Fetches a clip and gives its file, "" if it can't be had.
  void fetch(const std::string& voiceId, std::function<void(const std::string& file)> done);
  /// Where the clip of that id is kept; "" for an id that can't be a file's name.
  static std::string fileOf(const std::string& voiceId);

  CChatVoiceIcon icon;

 private:
  void press();
  void release();
  void cancel();
  void finished(const std::string& text);
  void failed();
  static std::string workFile();

  Layer& owner_;
  const Send send_;
  Recorder recorder_;
  Ticker listening_;            // while one talks
  std::function<void()> next_;  // what follows the clip
  int heard_ = 0;               // clips so far: nothing comes any more of one that the next, or silence, has ended
  bool talking_ = false;
  int64_t pressed_ = 0, last_ = 0;   // of the device's clock, in seconds
  int64_t started_ = 0, seconds_ = 0;  // of the server's
  std::string clip_;                 // what was sent last
  Life life_;
};
}  // namespace qel::ui
