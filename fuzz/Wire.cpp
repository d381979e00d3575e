/*
 * Feeds arbitrary bytes to the frame reader and checks that a message with a body survives being
 * packed and read again. The protocol is built from files with relative paths, so the working
 * directory must be the repo's root.
 */
#include <fstream>
#include <sstream>

#include "engine/Protocol.h"
#include "game/Net/SockMessage.h"

namespace {
std::string read(const std::string& name) {
  std::ifstream file("src/game/protocol/" + name, std::ios::binary);
  return (std::stringstream() << file.rdbuf()).str();
}
}  // namespace

/// A frame as a server may send it: read, and if it has a body, packed and read again.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  // Built at the first input and kept for the whole run.
  static Protocol& protocol = []() -> Protocol& {
    auto& all = *new Protocol;
    std::istringstream table(read("protodefine.csv"));
    std::string files, number, name;
    std::getline(table, files);
    while (std::getline(table, number, ',') && std::getline(table, name)) all.setNumber(std::stoll(number), name);
    for (int pass = 0; pass < 3; ++pass) {
      std::istringstream names(files);
      while (std::getline(names, name, ',')) all.learn(read(name + ".pb"));
    }
    return all;
  }();
  CSockMessage message, again;
  if (!message.parse(protocol, {reinterpret_cast<const char*>(data), size}) || message.body.isNothing()) return 0;
  const auto frame = message.pack(protocol);
  // A refused pack is passed over. A frame of nothing but the head may lose its body; other
  // differences trap, which the fuzzer reports as a crash.
  if (frame && (!again.parse(protocol, *frame) || !(again.body == message.body || frame->size() == CSockMessage::head_size))) __builtin_trap();
  return 0;
}
