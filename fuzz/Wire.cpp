#include "engine/Files.h"
#include "game/Net/MessageManager.h"

/// What a server may send: frames with their bodies, the first byte says in how large pieces they come.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static CMessageManager& manager = [] -> CMessageManager& {
    Files::addSearchPath("src/game/protocol");
    return *new CMessageManager;
  }();
  if (!size) return 0;
  const std::string bytes(reinterpret_cast<const char*>(data) + 1, size - 1);
  for (size_t at = 0, piece = size_t(*data) + 1; at < bytes.size(); at += piece) {
    manager.onData(bytes.substr(at, piece));
    manager.update();
  }
  while (manager.isBusy()) manager.update();
  manager.onClosed();
  return 0;
}
