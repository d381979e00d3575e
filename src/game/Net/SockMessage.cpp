/*
 * Turns messages into frames and back. The header holds size, version, number, sign and cmdExt in
 * 4, 2, 4, 4 and 1 bytes, and the encoded body follows. Encoding and decoding go by name, so both
 * directions first complete the message from the protocol.
 */
#include "game/Net/SockMessage.h"

#include <stdexcept>

#include "engine/Log.h"
#include "engine/Protocol.h"

namespace {
// Writes the highest byte first: a two-byte 258 becomes 01 02.
template <class T> void write(std::string& out, T value) {
  for (int i = sizeof(T) - 1; i >= 0; --i) out += char(value >> (8 * i));
}
// Moves the position on by the size of T, so parse must read the fields in the order pack writes
// them.
template <class T> void read(const char*& at, T& value) {
  value = 0;
  for (size_t i = 0; i < sizeof(T); ++i) value = T(value << 8 | uint8_t(*at++));
}
}  // namespace

bool CSockMessage::complete(const Protocol& protocol) {
  if (name.empty()) {
    if (auto known = protocol.name(cmdNum)) name = *known;
    return !name.empty();
  }
  if (!cmdNum) cmdNum = uint32_t(protocol.number(name).value_or(0));
  return cmdNum != 0;
}

std::optional<std::string> CSockMessage::pack(const Protocol& protocol) {
  cmdVer = 1;
  if (!complete(protocol)) {
    cclog("Error:Packing Message(num:%u) is not registered", cmdNum);
    return {};
  }
  std::string content;
  try {
    if (!body.isNothing()) content = protocol.encode(name, body);
  } catch (const std::runtime_error& error) {
    cclog("Error:Packing Message:(" + name + ") failed, Error(" + error.what() + ")");
    return {};
  }
  // The size includes the header: a body of 5 bytes gives 20.
  cmdSize = uint32_t(head_size + content.size());
  std::string frame;
  frame.reserve(cmdSize);
  write(frame, cmdSize);
  write(frame, cmdVer);
  write(frame, cmdNum);
  write(frame, cmdSign);
  write(frame, cmdExt);
  return frame += content;
}

bool CSockMessage::parse(const Protocol& protocol, std::string_view frame) {
  if (frame.size() < head_size) return false;
  cmdSize = uint32_t(frame.size());
  // The size field is skipped, as the frame's own length stands for it.
  auto at = frame.data() + 4;
  read(at, cmdVer);
  read(at, cmdNum);
  read(at, cmdSign);
  read(at, cmdExt);
  body = {};
  const bool known = complete(protocol);
  if (cmdSize == head_size) return true;
  if (!known) {
    cclog("Error:Parsing Message(num:%u) is not registered", cmdNum);
    return false;
  }
  try {
    // If decoding throws, the body stays nothing and the message still counts as parsed, so
    // whoever waits for it is called.
    body = protocol.decode(name, frame.substr(head_size));
  } catch (const std::runtime_error& error) { cclog("Error:Parsing Message:(" + name + ") failed, Error(" + error.what() + ")"); }
  return true;
}

Value CSockMessage::toValue() const { return {{"cmdNum", cmdNum}, {"cmdSign", cmdSign}, {"name", name}, {"body", body}}; }
