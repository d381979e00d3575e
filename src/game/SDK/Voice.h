#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Life.h"
#include "engine/Value.h"

/// What whoever starts a recognition hears of it; any function may be missing.
struct CVoiceListener {
  std::function<void()> onReady, onBeginning, onFinish;
  std::function<void(const std::string&)> onRmsChanged, onError, onBufferReceived;
  std::function<void(const Value& results)> onResults, onPartialResults;  // the text is the first of `content.item`
  std::function<void(const std::string&, const std::string&)> onEvent;
};

/// The phone's speech recognition, for one listener at a time.
class CVoice {
 public:
  CVoice();
  /// Where there is no recognition, the listener's `onError` gets "not available".
  void startSpeech(const Value& options, const CVoiceListener& listener);
  /// Ends the speech; its results still come.
  void finishSpeech();
  /// Ends it and forgets the listener.
  void cancelSpeech();

 private:
  CVoiceListener listener_;
  Life life_;
};

namespace qel {
inline std::shared_ptr<CVoice> voice;
}
