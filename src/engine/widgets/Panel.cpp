/*
 * Draws a box that it looks up in the skin once, when the look is set, and keeps as a pointer; the
 * entry must outlive the panel.
 */
#include "engine/widgets/Panel.h"

#include "engine/Canvas.h"
#include "engine/Skin.h"

void Panel::setLook(std::string look) {
  look_ = look.empty() ? nullptr : &skin::box(look);
  name_ = std::move(look);
}

void Panel::draw(Canvas& canvas) {
  if (look_) canvas.box(*look_, {0, 0, size().w, size().h});
}

void Panel::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& panel = static_cast<const Panel&>(from);
  name_ = panel.name_;
  look_ = panel.look_;
}
