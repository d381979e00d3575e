#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>

/// What an answer throws to refuse its request; all that it changed is as before.
struct Refusal : std::runtime_error {
  static constexpr int64_t kShortage = 65536, kOther = 65537;

  /// The client has a text for that code (errorCode.csv); codes from 65536 on bring their own.
  explicit Refusal(int64_t code, const std::string& text = "") : runtime_error(text), code(code) {}
  explicit Refusal(const std::string& text) : Refusal(kOther, text) {}
  int64_t code;
};
