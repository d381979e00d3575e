#pragma once
#include <concepts>
#include <string>

#include "game/Net/SockMessage.h"
#include "game/Tools/Callback.h"

/// What takes messages: error replies go to `onError`, all others to `onMessage`; either may be missing.
/// Copies stand for the same handler. Both functions may leave the message out.
struct MessageHandler {
  using Function = Callback<const CSockMessage&>;
  Function onMessage, onError;

  MessageHandler() = default;
  template <class F> requires(!std::is_base_of_v<MessageHandler, std::decay_t<F>>)
  MessageHandler(F onMessage, Function onError = {}) : onMessage(std::move(onMessage)), onError(std::move(onError)) {}
  explicit operator bool() const { return onMessage || onError; }
  bool operator==(const MessageHandler&) const = default;
};

/// A message by its number or by its name.
struct MessageKey {
  MessageKey(std::integral auto number) : number(uint32_t(number)) {}
  MessageKey(const char* name) : name(name) {}
  MessageKey(std::string name) : name(std::move(name)) {}
  uint32_t number = 0;
  std::string name;
};
