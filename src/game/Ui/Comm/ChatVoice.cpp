/*
 * Records speech while a button is held, hands the clip to the owner's callback, and plays clips
 * from a local folder that the server fills on demand. A press leads to release() or cancel(); a
 * release ends in finished() or failed(), on phones only when the recogniser answers. talking_ is
 * true from an accepted press until one of these ends it. Music is paused for both recording and
 * playing, so every way out has to resume it.
 */
#include "game/Ui/Comm/ChatVoice.h"

#include "engine/Audio.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/MainThread.h"
#include "game/SDK/Voice.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
namespace {
constexpr int64_t kPause = 5;  // seconds from one recording to the next

bool recognises() { return Device::platform() == Device::Platform::Android || Device::platform() == Device::Platform::IOS; }
std::string folder() { return Files::writableDir() + "fileVoice/"; }
int64_t serverSeconds() { return Tools->getTime() / 1000; }
}  // namespace

ChatVoice::ChatVoice(Layer& owner, const config::parts::talkPanel& panel, Send send) : icon(owner, panel), owner_(owner), send_(std::move(send)) {}

ChatVoice::~ChatVoice() {
  if (talking_ && voice) voice->cancelSpeech();
  if (soundLoader) soundLoader->stopAllEffects();
  if (soundLoader) soundLoader->resumeMusic();
}

std::string ChatVoice::workFile() { return folder() + "test2.mp3"; }

std::string ChatVoice::fileOf(const std::string& voiceId) {
  // The id becomes part of a path, so only letters, digits, '-' and '_' pass: "a/b" gives "". The
  // unsigned char matters, as isalnum is undefined for negative values.
  const auto fits = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
  return !voiceId.empty() && std::all_of(voiceId.begin(), voiceId.end(), fits) ? folder() + voiceId + ".mp3" : "";
}

void ChatVoice::hold(Button& talk) {
  talk.setHandler([this](Button&, TouchPhase phase) {
    if (phase == TouchPhase::Began) press();
    if (phase == TouchPhase::Ended) release();
    if (phase == TouchPhase::Canceled) cancel();
  });
}

void ChatVoice::press() {
  soundLoader->pauseMusic();
  pressed_ = deviceTime() / 1000;
  // The pause runs from press to press and only release() sets last_. After a sent recording begun
  // at 100, a press at 104 is refused and one at 105 accepted; a cancelled one costs no wait.
  if (last_ && pressed_ - last_ < kPause) {
    CSystemTips::create("您说话太频繁了");
    soundLoader->resumeMusic();
    return;
  }
  talking_ = true;
  started_ = serverSeconds();
  icon.setState(CChatVoiceIcon::speaking);
  if (recognises()) {
    voice->cancelSpeech();
    voice->startSpeech({}, {.onRmsChanged = life_.guard([this](const std::string& level) { icon.setLevel(int(Value(level).num())); }),
                            .onError = life_.guard([this](const std::string&) { failed(); }),
                            .onResults = life_.guard([this](const Value& result) { finished(result["content"]["item"].at(0).text()); })});
  } else if (recorder_.start(workFile())) {
    listening_ = owner_.always([this] { icon.setLevel(recorder_.update()); });
  } else {
    failed();
  }
}

void ChatVoice::release() {
  // A refused or failed press has left talking_ false, so letting go of the button must not end a
  // recording that never ran.
  if (!talking_) return;
  last_ = pressed_;
  seconds_ = serverSeconds() - started_;
  icon.hidden();
  if (recognises()) return voice->finishSpeech();
  owner_.removeUpdater(listening_);
  recorder_.finish() ? finished("") : failed();
}

void ChatVoice::cancel() {
  if (!std::exchange(talking_, false)) return;
  soundLoader->resumeMusic();
  icon.setState(CChatVoiceIcon::cancel);
  if (recognises()) return voice->cancelSpeech();
  owner_.removeUpdater(listening_);
  recorder_.cancel();
}

void ChatVoice::finished(const std::string& text) {
  talking_ = false;
  // The work file is overwritten by the next recording, so the bytes are kept in clip_ until
  // sent() can store them under the server's id.
  clip_ = Files::read(workFile()).value_or("");
  if (clip_.empty()) return failed();
  soundLoader->resumeMusic();
  send_(text, Value{{"voice", clip_}, {"seconds", seconds_}});
}

void ChatVoice::failed() {
  talking_ = false;
  soundLoader->resumeMusic();
  icon.setState(CChatVoiceIcon::error);
}

void ChatVoice::sent(const Value& voice) {
  if (const auto file = fileOf(voice["voiceId"].toText()); !file.empty()) Files::write(file, clip_);
}

void ChatVoice::play(const Value& voice) {
  const std::string id = voice["voiceId"].toText(), file = fileOf(id);
  if (file.empty() || !Files::exists(file)) return fetch(id, [](auto&) {});
  hear(file);
}

void ChatVoice::hear(const std::string& file, std::function<void()> next) {
  if (next) next_ = std::move(next);
  soundLoader->pauseMusic();
  soundLoader->stopAllEffects();
  // Each clip takes a number, and both callbacks stop if heard_ has moved on: when clip 2 starts,
  // a late answer for clip 1 does nothing. A length of 0 plays nothing but still goes on to what
  // follows after half a second.
  Audio::readClip(file, life_.guard([this, file, clip = ++heard_](double seconds) {
    if (clip != heard_) return;
    if (seconds > 0) soundLoader->playOther(file);
    MainThread::after(seconds + 0.5, life_.guard([this, clip] {
      if (clip != heard_) return;
      // next_ is emptied before the call, because the callback may itself call hear() and set a
      // new one.
      if (const auto next = std::exchange(next_, {})) next();
      else soundLoader->resumeMusic();
    }));
  }));
}

void ChatVoice::hush() {
  heard_++;
  next_ = {};
  soundLoader->stopAllEffects();
  soundLoader->resumeMusic();
}

void ChatVoice::fetch(const std::string& voiceId, std::function<void(const std::string&)> done) {
  const auto file = fileOf(voiceId);
  if (file.empty()) return done("");
  owner_.sendProtocol("GetVoice", Value{{"voiceId", voiceId}},
                      MessageHandler(life_.guard([file, done](const CSockMessage& reply) {
    const auto& bytes = reply.body["voice"].text();
    done(!bytes.empty() && Files::write(file, bytes) ? file : "");
  }),
                                     life_.guard([done] { done(""); })));
}
}  // namespace qel::ui
