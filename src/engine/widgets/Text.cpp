/*
 * Keeps a laid-out text in step with its words and look. Setters change their fields and call
 * `set`, which builds new lines and fits the node's size, so drawing needs no layout of its own.
 * The lines are replaced and never changed, which lets copies share them.
 */
#include "engine/widgets/Text.h"

#include "engine/Canvas.h"

Text::Text(std::string text, std::string_view look) : text_(std::move(text)), look_(skin::text(look)) { set(); }

void Text::set() {
  // The first time there are no old lines, so both sides count as following the text.
  const Size before = lines_ ? lines_->size() : size();
  lines_ = std::make_shared<TextLines>(text_, look_, wrap_, align_);
  const Size now = lines_->size();
  // A node 80 wide around a text of 80 grows with it to 120; one of 200 keeps its 200.
  setSize({size().w == before.w ? now.w : size().w, size().h == before.h ? now.h : size().h});  // one of its own stays
}

void Text::setText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  set();
}

void Text::setLook(std::string_view look) {
  look_ = skin::text(look);
  set();
}

void Text::setFontSize(float size) {
  look_.size = size;
  set();
}

void Text::setTextColor(Color color) {
  if (color == look_.color) return;
  look_.color = color;
  set();
}

void Text::setOutline(Color color, float width) {
  look_.outline = color;
  look_.outlineWidth = width;
  set();
}

void Text::setShadow(Color color) {
  look_.shadow = color;
  set();
}

void Text::setWrap(float width) {
  if (width == wrap_) return;
  wrap_ = width;
  set();
}

void Text::setAlign(Align align) {
  align_ = align;
  set();
}

void Text::draw(Canvas& canvas) {
  const Size own = lines_->size();
  const float spare = size().w - own.w;
  canvas.text(*lines_, {align_ == Align::Left ? 0 : align_ == Align::Middle ? spare / 2 : spare, (size().h - own.h) / 2, own.w, own.h});
}

void Text::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& text = static_cast<const Text&>(from);
  text_ = text.text_;
  look_ = text.look_;
  wrap_ = text.wrap_;
  align_ = text.align_;
  lines_ = text.lines_;
}
