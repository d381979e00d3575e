#include "game/Ui/UiBase/Parts.h"

#include "game/Net/SockMessage.h"
#include "game/Tools/UserEventManager.h"

namespace qel {
namespace {
constexpr char kName[] = "__retry", kLost[] = "NET_MSG_TIMEOUT", kAnswered[] = "RecvMessage";

/// Hears of failures as long as the tab is there.
struct Retry : Node {
  const Listener lost, answered;
  explicit Retry(const Ref<Button>& tab)
      : lost(eventManager->listen(kLost, [tab] { free(tab); })), answered(eventManager->listen(kAnswered, [tab](const Value& message) {
          if (message["cmdNum"].num() == CSockMessage::error_reply) free(tab);
        })) {}
  ~Retry() override {
    if (!eventManager) return;
    eventManager->ignore(kLost, lost);
    eventManager->ignore(kAnswered, answered);
  }
  static void free(const Ref<Button>& tab) {
    if (tab && tab->highlighted()) tab->setTouchEnabled(true);
  }
};
}  // namespace

void freeAfterFailure(Button& tab) {
  if (!tab.child(kName)) tab.add(make<Retry>(&tab), 0, kName);
}
}  // namespace qel
