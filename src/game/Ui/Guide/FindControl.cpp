/*
 * Walks the shown nodes depth first and matches the names of a path in turn, passing over nodes
 * that lie between two names.
 */
#include "game/Ui/Guide/FindControl.h"

#include "game/Ui/Guide/CTutorialLayer.h"

namespace qel::ui {
namespace {
constexpr std::string_view kBar = "topBar";

/// The header bar of the screen in front.
Node* frontBar(Node& below) {
  const auto children = below.childList();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (!(*child)->visible()) continue;
    if ((*child)->name() == kBar) return *child;
    if (Node* bar = frontBar(**child)) return bar;
  }
  return nullptr;
}

/// What takes touches in a panel.
Ref<Node> firstTouched(Node& panel) {
  for (Node* child : panel.childList()) {
    if (!child->visible()) continue;
    if (child->touch().on) return child;
    if (const auto found = firstTouched(*child)) return found;
  }
  return nullptr;
}
}  // namespace

Ref<Node> findControl(Node& below, std::string_view way) {
  if (way.empty()) return nullptr;
  const size_t end = way.find('/');
  const std::string_view name = way.substr(0, end), rest = end == way.npos ? "" : way.substr(end + 1);
  if (name == kBar) {
    Node* bar = frontBar(below);
    return bar ? findControl(*bar, rest) : nullptr;
  }
  for (Node* child : below.childList()) {
    // The guide's own layer is skipped, so nothing it shows is taken for the control.
    if (!child->visible() || dynamic_cast<CTutorialLayer*>(child)) continue;
    if (child->name() == name) {
      // The last name settles it at this level: if nothing in the panel takes touches, its later
      // siblings aren't tried.
      if (rest.empty()) return child->touch().on ? Ref<Node>(child) : firstTouched(*child);
      if (const auto found = findControl(*child, rest)) return found;
    }
    // Also reached when the name matched but the rest wasn't below it, so a deeper node of the
    // same name gets its turn.
    if (const auto found = findControl(*child, way)) return found;
  }
  return nullptr;
}
}  // namespace qel::ui
