/*
 * Edits a UTF-8 string at a cursor counted in bytes that moves by whole characters. The attached
 * field gets its input through typed(), pressed() and composing(); attach() and detach() change
 * which field that is and tell the handler. Composed text is shown at the cursor but isn't part of
 * text_. Changes to the shown text drop lines_, and the next draw() has setLines() build them
 * again, together with the cursor's place.
 */
#include "engine/widgets/Input.h"

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Director.h"

namespace {
constexpr float kPad = 12;  // room between the field's edge and its text

// Bytes of the form 10xxxxxx continue a character in UTF-8; any other starts one, so "é" with its
// two bytes counts once.
bool startsCharacter(char c) { return (c & 0xC0) != 0x80; }
size_t characters(std::string_view text) { return size_t(std::count_if(text.begin(), text.end(), startsCharacter)); }
/// Where so many characters end.
size_t endOf(std::string_view text, size_t count) {
  // For "éa" and a count of 1, é uses up the count, its second byte is passed over, and the answer
  // is 2, where the a starts. A text with no more characters than the count gives its full size.
  for (size_t at = 0; at < text.size(); at++)
    if (startsCharacter(text[at]) && count-- == 0) return at;
  return text.size();
}

/// The fields below a node that a finger can reach, in their order.
void collect(Node& node, std::vector<Input*>& fields) {
  auto* field = dynamic_cast<Input*>(&node);
  if (field && Director::get().touches().reaches(node.worldBox().middle(), node)) fields.push_back(field);
  for (auto* child : node.childList()) collect(*child, fields);
}
}  // namespace

Input::Input(std::string hint, std::string look) : hint_(std::move(hint)), look_(std::move(look)), textLook_(skin::text("input")) {
  setSize({240, 44});
  setClipping(true);
  setTouchEnabled(true);
}

Input::~Input() { Keyboard::detach(*this); }

size_t Input::length() const { return characters(text_); }

size_t Input::next(size_t at) const {
  // At the end, text_[size()] is the terminating zero, which counts as a start and so ends the
  // loop.
  while (at < text_.size() && !startsCharacter(text_[++at])) {}
  return std::min(at, text_.size());
}

size_t Input::previous(size_t at) const {
  while (at > 0 && !startsCharacter(text_[--at])) {}
  return at;
}

void Input::setText(std::string text) {
  change(text_, std::move(text));
  if (max_) text_.resize(endOf(text_, max_));
  cursor_ = text_.size();
}

void Input::attach() {
  if (attached()) return;
  // The field before doesn't hear of it from the keyboard.
  if (auto* other = dynamic_cast<Input*>(Keyboard::field())) other->detach();
  Keyboard::attach(*this);
  cursor_ = text_.size();
  // Also drops lines_, which must be made again because the hint is shown only while detached.
  change(composing_, "");
  tell(InputEvent::Attached);
}

void Input::detach() {
  if (!attached()) return;
  Keyboard::detach(*this);
  change(composing_, "");
  tell(InputEvent::Detached);
}

void Input::tell(InputEvent event) {
  const auto handler = handler_;  // it may replace itself
  if (handler) handler(event);
}

void Input::typed(const std::string& text) {
  std::string line;
  for (char c : text)
    if (static_cast<unsigned char>(c) >= ' ' || (wrap_ && c == '\n')) line += c;  // no other control characters
  // With a maximum of 10 and 8 characters there, "hello" is cut to "he". The min keeps the
  // subtraction from wrapping round when the text is already longer than a maximum set later.
  if (max_) line.resize(endOf(line, max_ - std::min(max_, length())));
  if (line.empty()) return;
  text_.insert(cursor_, line);
  cursor_ += line.size();
  lines_.reset();
  tell(InputEvent::Inserted);
}

void Input::erase(size_t from, size_t to) {
  // At the start previous(), and at the end next(), returns the cursor itself: nothing is deleted
  // and nobody is told.
  if (from == to) return;
  text_.erase(from, to - from);
  cursor_ = from;
  lines_.reset();
  tell(InputEvent::Deleted);
}

void Input::pressed(Keyboard::Key key) {
  using Key = Keyboard::Key;
  if (!composing_.empty()) return;  // the key belongs to the input method
  switch (key) {
    case Key::Back: return erase(previous(cursor_), cursor_);
    case Key::Delete: return erase(cursor_, next(cursor_));
    case Key::Left: return change(cursor_, previous(cursor_));
    case Key::Right: return change(cursor_, next(cursor_));
    case Key::Home: return change(cursor_, 0);
    case Key::End: return change(cursor_, text_.size());
    case Key::Tab: return attachNext();
    case Key::Enter:
      if (wrap_) return typed("\n");
      break;
  }
  // The handler may end this field, so detach() is called only if it still exists.
  const Ref<Input> self = this;
  tell(InputEvent::Entered);
  if (self) detach();
}

/// Goes on in the next field of the same form.
void Input::attachNext() {
  std::vector<Input*> fields;
  // Climbs until an ancestor holds at least two reachable fields, collecting anew at each level.
  // After the last field comes the first; a field that can't be reached itself finds no next one.
  for (Node* form = parent(); form && fields.size() < 2; form = form->parent()) collect(*form, fields = {});
  const auto self = std::find(fields.begin(), fields.end(), this);
  if (self != fields.end()) (self + 1 == fields.end() ? fields.front() : self[1])->attach();
}

void Input::touched(Vec2 world) {
  if (!worldBox().contains(world)) detach();
}

bool Input::onTouch(TouchPhase phase, const Touch& touch) {
  if (!Node::onTouch(phase, touch)) return false;
  if (phase == TouchPhase::Ended) attach();
  return true;
}

void Input::onNodeEvent(NodeEvent event) {
  if (event == NodeEvent::Exit) detach();
}

std::string Input::shown(std::string_view text) const {
  if (!password_) return std::string(text);
  std::string dots;
  for (size_t i = characters(text); i > 0; i--) dots += "●";
  return dots;
}

void Input::setLines() {
  // The cursor stands after the composed text, and a password field shows dots for that text too.
  const std::string before = shown(text_.substr(0, cursor_) + composing_), whole = before + shown(text_.substr(cursor_));
  const bool hint = whole.empty() && !attached();
  TextLook look = textLook_;
  if (hint) look.color.a /= 2;
  width_ = wrap_ ? size().w - 2 * kPad : 0;
  lines_ = std::make_unique<TextLines>(hint ? hint_ : whole, look, width_);
  const TextLines upTo(before + "|", look, width_);  // where a letter typed now would stand
  // The last glyph is the "|", so its x is the cursor's; the height of all lines down to it gives
  // y.
  cursorAt_ = {upTo.glyphs().empty() ? 0 : upTo.glyphs().back().at.x, upTo.size().h};
}

void Input::draw(Canvas& canvas) {
  if (!look_.empty()) canvas.box(skin::box(look_, attached() ? "pressed" : ""), {0, 0, size().w, size().h});
  if (!lines_ || (wrap_ && width_ != size().w - 2 * kPad)) setLines();
  const Size text = lines_->size();
  // A field 240 wide has room for 216. A text of 100 leaves 116 to spare and starts at 58 when in
  // the middle; a text too wide leaves 0.
  const float room = size().w - 2 * kPad, spare = std::max(0.f, room - text.w);
  float x = align_ == Align::Left ? 0 : align_ == Align::Middle ? spare / 2 : spare;
  float top = wrap_ ? size().h - kPad : (size().h + text.h) / 2;
  if (attached()) {  // a long text moves so that the cursor can be seen
    // Lifts the text until the cursor's line ends at kPad or higher: with top at 88 and the cursor
    // 120 down, top becomes 132. In a single line with room for 216, a cursor at 300 moves x from
    // 0 to -84.
    if (wrap_) top += std::max(0.f, cursorAt_.y - top + kPad);
    else x -= std::max(0.f, x + cursorAt_.x - room);
  }
  canvas.text(*lines_, {kPad + x, top - text.h, text.w, text.h});
  if (!attached()) return;
  const float margin = (TextLines::kLineHeight - 1) / 2 * textLook_.size;
  const float left = kPad + x + cursorAt_.x, low = top - cursorAt_.y + margin, high = low + textLook_.size;
  // Comes before the blinking, so that the keyboard learns the place in the dark half of each
  // second too.
  Keyboard::setCursor(toWorld().around({left, low, 2, textLook_.size}));
  if (int64_t(steadySeconds() * 2) % 2) return;
  const auto corner = [&](float dx, float y) { return Vertex{{left + dx, y}, {}, textLook_.color}; };
  canvas.triangles(nullptr, {corner(0, low), corner(2, low), corner(2, high), corner(0, low), corner(2, high), corner(0, high)});
}

void Input::copyLooks(const Node& from) {
  // The handler, the composed text and the keyboard stay with the original.
  Node::copyLooks(from);
  const auto& other = static_cast<const Input&>(from);
  text_ = other.text_;
  cursor_ = other.cursor_;
  hint_ = other.hint_;
  look_ = other.look_;
  textLook_ = other.textLook_;
  align_ = other.align_;
  max_ = other.max_;
  password_ = other.password_;
  wrap_ = other.wrap_;
}
