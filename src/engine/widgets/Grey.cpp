#include "engine/widgets/Grey.h"

#include "engine/Skin.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Recolor.h"

namespace {
constexpr std::string_view kDisabled = ":disabled";

/// Gives a button its disabled look for good, or its own again. False for one that has none.
bool setShut(Button& button, bool shut) {
  const std::string now = button.look();
  const std::string own = now.substr(0, now.size() - (now.ends_with(kDisabled) ? kDisabled.size() : 0));
  if (own.empty() || &skin::box(own, "disabled") == &skin::box(own)) return false;
  const std::string next = own + std::string(shut ? kDisabled : "");
  if (next == now) return true;
  button.setLook(next);
  if (skin::hasText(now) && skin::hasText(next)) recolor(button, skin::text(now), skin::text(next));
  return true;
}
}  // namespace

void setGrey(Node& top, bool grey) {
  auto* button = dynamic_cast<Button*>(&top);
  if (!button || !setShut(*button, grey)) top.setProgram(grey ? "grey" : "");
  for (auto& child : top.children()) setGrey(*child, grey);
}
