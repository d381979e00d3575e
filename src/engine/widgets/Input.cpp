#include "engine/widgets/Input.h"

#include "engine/Canvas.h"
#include "engine/Clock.h"

namespace {
constexpr float kPad = 12;  // room between the field's edge and its text

bool startsCharacter(char c) { return (c & 0xC0) != 0x80; }

size_t characters(std::string_view text) { return size_t(std::count_if(text.begin(), text.end(), startsCharacter)); }

/// The first so many characters.
std::string_view cut(std::string_view text, size_t count) {
  for (size_t i = 0; i < text.size(); i++)
    if (startsCharacter(text[i]) && count-- == 0) return text.substr(0, i);
  return text;
}
}  // namespace

Input::Input(std::string hint, std::string look) : hint_(std::move(hint)), look_(std::move(look)), textLook_(skin::text("input")) {
  setSize({240, 44});
  setClipping(true);
  setTouchEnabled(true);
}

Input::~Input() { keyboard::release(*this); }

size_t Input::length() const { return characters(text_); }

void Input::setText(std::string text) {
  if (max_) text = cut(text, max_);
  change(text_, std::move(text));
}

void Input::attach() {
  if (attached()) return;
  keyboard::attach(*this);
  change(composing_, "");
  tell(InputEvent::Attached);
}

void Input::released() {
  change(composing_, "");
  if (running()) tell(InputEvent::Detached);
}

void Input::tell(InputEvent event) {
  const auto handler = handler_;  // it may replace itself
  if (handler) handler(event);
}

void Input::typed(std::string_view text) {
  std::string line;
  for (char c : text)
    if (static_cast<unsigned char>(c) >= ' ') line += c;  // one line, no control characters
  const std::string before = text_;
  setText(text_ + line);
  if (text_ != before) tell(InputEvent::Inserted);
}

void Input::erase() {
  if (text_.empty()) return;
  change(text_, std::string(cut(text_, length() - 1)));
  tell(InputEvent::Deleted);
}

void Input::enter() {
  const Ref<Input> self = this;
  tell(InputEvent::Entered);
  if (self) detach();
}

bool Input::onTouch(TouchPhase phase, const Touch& touch) {
  if (!Node::onTouch(phase, touch)) return false;
  if (phase == TouchPhase::Ended) attach();
  return true;
}

void Input::onNodeEvent(NodeEvent event) {
  if (event == NodeEvent::Exit) detach();
}

void Input::draw(Canvas& canvas) {
  if (!look_.empty()) canvas.box(skin::box(look_, attached() ? "pressed" : ""), {0, 0, size().w, size().h});
  if (!lines_) {
    std::string shown = text_ + composing_;
    if (password_) {
      const size_t count = characters(shown);
      shown.clear();
      for (size_t i = 0; i < count; i++) shown += "●";
    }
    TextLook look = textLook_;
    if (shown.empty() && !attached()) {
      shown = hint_;
      look.color.a /= 2;
    }
    lines_ = std::make_unique<TextLines>(shown, look);
  }
  const Size text = lines_->size();
  const float room = size().w - 2 * kPad;
  // A text longer than the field shows its end, where the typing goes on.
  const float spare = room - text.w, x = kPad + (spare < 0 ? (attached() ? spare : 0) : align_ == Align::Left ? 0 : align_ == Align::Middle ? spare / 2 : spare);
  canvas.text(*lines_, {x, (size().h - text.h) / 2, text.w, text.h});
  if (attached() && int64_t(steadySeconds() * 2) % 2 == 0) {
    const BoxLook cursor{textLook_.color, textLook_.color};
    canvas.box(cursor, {x + text.w + 1, (size().h - textLook_.size) / 2, 2, textLook_.size});
  }
}

void Input::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Input&>(from);
  text_ = other.text_;
  hint_ = other.hint_;
  look_ = other.look_;
  textLook_ = other.textLook_;
  align_ = other.align_;
  max_ = other.max_;
  password_ = other.password_;
}
