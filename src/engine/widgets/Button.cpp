/*
 * Turns touches into a press that shrinks the button and is passed to a handler or a parent, and
 * draws it by its state. box_ keeps the look last fetched; whatever changes the state or the look
 * has to clear it, or the old one stays on the screen.
 */
#include "engine/widgets/Button.h"

#include "engine/Canvas.h"
#include "engine/Faults.h"
#include "engine/Skin.h"
#include "engine/widgets/Recolor.h"

Button::Button(std::string look) : look_(std::move(look)) {
  setSize({120, 48});
  setTouchEnabled(true);
}

void Button::onClick(std::function<void()> f) {
  handler_ = [f = std::move(f)](Button&, TouchPhase phase) {
    if (phase == TouchPhase::Ended) f();
  };
}

// An empty name takes the normal picture; a missing one is logged and leaves its place as it was.
void Button::setPictures(std::string_view normal, std::string_view pressed, std::string_view disabled) {
  const std::string_view names[] = {normal, pressed, disabled};
  for (size_t i = 0; i < pictures_.size(); i++) {
    const auto frame = frames::find(names[i].empty() ? normal : names[i]);
    if (frame) pictures_[i] = frame;
    else tellMissing("texture", names[i].empty() ? normal : names[i]);
  }
  if (pictures_[0] && !keepSize_) setSize(pictures_[0]->size);
}

void Button::setLook(std::string look) {
  look_ = std::move(look);
  box_ = nullptr;
}

void Button::setEnabled(bool on) { change(enabled_, on); }
void Button::setBusy(bool on) { change(busy_, on); }
void Button::setHighlighted(bool on) { change(highlighted_, on); }

void Button::change(bool& flag, bool on) {
  if (flag == on) return;
  const bool speaks = skin::hasText(look_);
  // Fetched before the flag changes, and compared by address: the texts are recoloured only if the
  // new state has another look.
  const TextLook* before = speaks ? &skin::text(look_, state()) : nullptr;
  flag = on;
  box_ = nullptr;
  if (const TextLook* now = speaks ? &skin::text(look_, state()) : nullptr; now != before) recolor(*this, *before, *now);
}

/// Shrinks it around its middle and back, whatever its scale is.
void Button::squeeze(bool on) {
  // Also keeps a second press from saving the shrunken scale as the one to go back to.
  if (on == pressed_) return;
  pressed_ = on;
  box_ = nullptr;
  if (on) scaleBefore_ = {scaleX(), scaleY()};
  const float factor = on ? 1 + zoom_ : 1;
  setScale(scaleBefore_.x * factor, scaleBefore_.y * factor);
}

bool Button::hit(Vec2 p) const { return Node::hit(p) && (!exact_ || !pictures_[0] || pictures_[0]->covers({p.x / size().w, p.y / size().h})); }

bool Button::onTouch(TouchPhase phase, const Touch& touch) {
  if (!Node::onTouch(phase, touch)) return false;
  if (phase == TouchPhase::Began) {
    // The touch is taken but pressed_ stays false, so its later phases do nothing.
    if (!enabled()) return true;
    squeeze(true);
  } else if (!pressed_) {
    return true;
  } else if (phase != TouchPhase::Moved) {
    squeeze(false);
  }
  // Comes after the squeeze, so at the end the handler finds the button back at its own scale.
  press(phase);
  return true;
}

// Without a handler the press goes to the nearest PressTarget above, and no further.
void Button::press(TouchPhase phase) {
  if (const auto handler = handler_) return handler(*this, phase);  // it may replace itself
  for (Node* node = parent(); node; node = node->parent())
    if (auto* target = dynamic_cast<PressTarget*>(node)) return target->onPress(*this, phase);
}

void Button::draw(Canvas& canvas) {
  const Rect place{0, 0, size().w, size().h};
  if (const auto& picture = pictures_[!enabled() ? 2 : down()]) return canvas.picture(*picture, place);
  if (look_.empty()) return;
  if (!box_) box_ = &skin::box(look_, state());
  canvas.box(*box_, place);
}

void Button::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Button&>(from);
  setLook(other.look_);
  pictures_ = other.pictures_;
  enabled_ = other.enabled_;
  highlighted_ = other.highlighted_;
  keepSize_ = other.keepSize_;
  exact_ = other.exact_;
  zoom_ = other.zoom_;
  // The copy isn't pressed, so it gets the scale from before the squeeze.
  if (other.pressed_) setScale(other.scaleBefore_.x, other.scaleBefore_.y);
}
