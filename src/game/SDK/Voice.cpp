#include "game/SDK/Voice.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Native.h"

CVoice::CVoice() {
  // Calls the listener's function, if there is one, and logs that the native side did.
  const auto on = [this](const char* name, const char* log, auto CVoiceListener::* member, auto... read) {
    Native::on(name, life_.guard([=, this](const Native::Args& args) {
      const auto arg = [&args](size_t i) { return i < args.size() ? args[i] : ""; };
      if (*log) cclog("voice " + std::string(log) + arg(0));
      if (const auto told = listener_.*member) told(read(arg)...);
    }));
  };
  const auto first = [](auto& arg) { return arg(0); };
  const auto second = [](auto& arg) { return arg(1); };
  const auto json = [](auto& arg) { return fromJson(arg(0), "speech results"); };
  on("GVoiceOnReadyForSpeech", "ready", &CVoiceListener::onReady);
  on("GVoiceOnBeginningOfSpeech", "beginning", &CVoiceListener::onBeginning);
  on("GVoiceOnRmsChanged", "rmsChanged:", &CVoiceListener::onRmsChanged, first);
  on("GVoiceOnEndOfSpeech", "finish", &CVoiceListener::onFinish);
  on("GVoiceOnError", "error:", &CVoiceListener::onError, first);
  on("GVoiceOnBufferReceived", "", &CVoiceListener::onBufferReceived, first);
  on("GVoiceOnResults", "results:", &CVoiceListener::onResults, json);
  on("GVoiceOnPartialResults", "", &CVoiceListener::onPartialResults, json);
  on("GVoiceOnEvent", "event:", &CVoiceListener::onEvent, first, second);
}

void CVoice::startSpeech(const Value& options, const CVoiceListener& listener) {
  listener_ = listener;
  const std::string text = options.size() ? toJson(options) : "{}";
  cclog("voice options:" + text);
  if (!Native::call("", "BaiduVoiceStart", {text}) && listener.onError) listener.onError("not available");
}

void CVoice::finishSpeech() { Native::call("", "BaiduVoiceStop"); }

void CVoice::cancelSpeech() {
  Native::call("", "BaiduVoiceCancel");
  listener_ = {};
}
