#pragma once
#include <optional>
#include <string>

#include "engine/Value.h"

class Protocol;

/// One message of the game server: 15 bytes of header, then the body of the message that the number stands for.
class CSockMessage {
 public:
  static constexpr uint32_t head_size = 15;
  static constexpr uint32_t error_reply = 99998;

  uint32_t cmdSize = head_size;  // of the whole frame
  uint16_t cmdVer = 0;
  uint32_t cmdNum = 0;
  uint32_t cmdSign = 0;  // the request's running number, which its reply repeats; 0 for what the server sends by itself
  uint8_t cmdExt = 0;
  std::string name;
  Value body;  // nothing if the frame has none or it can't be read

  CSockMessage() = default;
  explicit CSockMessage(uint32_t number, Value body = {}) : cmdNum(number), body(std::move(body)) {}
  explicit CSockMessage(const std::string& name, Value body = {}) : name(name), body(std::move(body)) {}

  bool isErrorMessage() const { return cmdNum == error_reply; }
  /// Fills in the name or the number, whichever is missing; false if the protocol doesn't know the other.
  bool complete(const Protocol& protocol);
  /// The frame to send, or nothing if the protocol doesn't know the message or its body doesn't fit.
  std::optional<std::string> pack(const Protocol& protocol);
  /// Reads a whole frame; false if it is too short or has a body and an unknown number. A body that can't be read is left out.
  bool parse(const Protocol& protocol, std::string_view frame);
  /// As data of an event.
  Value toValue() const;
};
