#pragma once
#include "engine/widgets/Text.h"

/// Gives the texts below a node that have the colours of one look those of another.
inline void recolor(Node& top, const TextLook& from, const TextLook& to) {
  for (auto& child : top.children()) {
    auto* text = dynamic_cast<Text*>(child.get());
    if (text && text->look().color == from.color && text->look().outline == from.outline && text->look().shadow == from.shadow) {
      text->setTextColor(to.color);
      text->setOutline(to.outline, to.outlineWidth);
      text->setShadow(to.shadow);
    }
    recolor(*child, from, to);
  }
}
