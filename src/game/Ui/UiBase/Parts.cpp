/*
 * Shortens a text until it fits its label, and lets a chosen tab be pressed again after a failed
 * request by hanging a listening node on it.
 */
#include "game/Ui/UiBase/Parts.h"

#include "engine/Utf8.h"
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
          // Any refused request counts, not just the tab's own.
          if (message["cmdNum"].num() == CSockMessage::error_reply) free(tab);
        })) {}
  ~Retry() override {
    if (!eventManager) return;
    eventManager->ignore(kLost, lost);
    eventManager->ignore(kAnswered, answered);
  }
  static void free(const Ref<Button>& tab) {
    // A tab no longer highlighted is left alone.
    if (tab && tab->highlighted()) tab->setTouchEnabled(true);
  }
};
}  // namespace

void showBeginning(Text& label, std::string_view text, const std::function<bool()>& fits) {
  constexpr size_t kMost = 1000;  // bytes; no more has room anywhere
  text = beginning(text, kMost);
  label.setText(std::string(text));
  if (fits()) return;
  std::string_view rest = text;
  // Adds one whole character at a time, never splitting one. If "Hel…" fits and "Hell…" doesn't,
  // "Hel…" stays; if not even one character fits, only the dots do.
  for (std::string shown; takeCharacter(rest);) {
    const std::string longer(text.substr(0, text.size() - rest.size()));
    label.setText(longer + "…");
    if (!fits()) return label.setText(shown + "…");
    shown = longer;
  }
}

void freeAfterFailure(Button& tab) {
  // Found by name, so choosing a tab repeatedly adds just one listener.
  if (!tab.child(kName)) tab.add(make<Retry>(&tab), 0, kName);
}
}  // namespace qel
