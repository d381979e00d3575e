/*
 * Stands in for the phone: while an instance lives, native calls go to its shell, which compares
 * them with `answers` and returns a result or notifies a callback some updater passes later.
 * `follow` fills such an instance from a JSON script. The shell and the pretended platform are
 * global, so lifetimes of instances must not overlap.
 */
#include "game/SDK/ScriptedNative.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "game/Tools/Helper.h"
#include "game/Tools/Updater.h"

namespace qel::sdk {
ScriptedNative::ScriptedNative(Device::Platform platform) {
  Device::pretend(platform);
  Native::setShell([this](const std::string& target, const std::string& method, const Native::Args& arguments) -> std::optional<std::string> {
    if (keepsCalls) calls.push_back({target, method, arguments});
    // Stays unset when no answer matches. A match with a callback alone gives "", and of several
    // direct results the last wins.
    std::optional<std::string> result;
    for (auto& answer : answers) {
      // A function of several operations names the one it means in its first argument.
      if (answer.call != method && (arguments.empty() || answer.call != method + " " + arguments[0])) continue;
      if (!result) result = "";
      if (answer.callback.empty()) result = answer.arguments.at(0);
      else if (updater) updater->once([answer = answer] { Native::notify(answer.callback, answer.arguments); }, answer.ticks);
    }
    return result;
  });
}

ScriptedNative::~ScriptedNative() {
  Native::setShell({});
  Device::pretend(before_);
}

void ScriptedNative::follow(const std::string& file, const std::string& channel) {
  static std::unique_ptr<ScriptedNative> native;
  // The old instance must go first: its destructor clears the shell and restores the platform,
  // which would otherwise undo what the new one sets.
  native = nullptr;
  const auto text = file.empty() ? std::nullopt : CHelper::dataFromFile(file);
  if (!text) return;
  const Value all = fromJson(*text, file), script = all[channel];
  if (script.isNothing()) return cclog("the native side has no script for the channel " + channel);
  native = std::make_unique<ScriptedNative>(script["platform"].text() == "ios" ? Device::Platform::IOS : Device::Platform::Android);
  native->keepsCalls = false;
  for (auto& item : script["answers"].items()) {
    Answer answer{item["call"].text(), item["callback"].text(), {}, int(item["ticks"].num())};
    for (auto& argument : item["arguments"].items()) answer.arguments.push_back(argument.isTable() ? toJson(argument) : argument.toText());
    // An answer with neither callback nor argument is left out, as the shell would throw at
    // `arguments.at(0)`.
    if (!answer.callback.empty() || !answer.arguments.empty()) native->answers.push_back(answer);
  }
}
}  // namespace qel::sdk
