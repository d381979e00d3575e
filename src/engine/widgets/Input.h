#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Font.h"
#include "engine/Keyboard.h"
#include "engine/Node.h"

enum class InputEvent { Attached, Detached, Inserted, Deleted, Entered };

/// A field for typed text. A tap attaches the keyboard; a touch elsewhere or, in a field of one line, the enter key detaches it.
class Input : public Node, public Keyboard::Field {
 public:
  explicit Input(std::string hint = "", std::string look = "input");
  ~Input() override;
  const std::string& text() const { return text_; }
  /// Sets the text, cut to the maximum, without telling anybody.
  void setText(std::string text);
  /// The text shown while the field is empty.
  void setHint(std::string hint) { change(hint_, std::move(hint)); }
  /// The most characters it takes, 0 for any number. Characters, not bytes.
  void setMaxLength(size_t characters) { max_ = characters; }
  size_t length() const;
  /// Shows dots in place of the characters.
  void setPassword(bool on) { change(password_, on); }
  /// Breaks lines at the field's width, and where the enter key says, from its top down.
  void setWrap(bool on) { change(wrap_, on); }
  void setAlign(Align align) { change(align_, align); }
  void setFontSize(float size) { change(textLook_.size, size); }
  void setTextColor(Color color) { change(textLook_.color, color); }
  void setLook(std::string look) { look_ = std::move(look); }
  void setInputHandler(std::function<void(InputEvent)> handler) { handler_ = std::move(handler); }

  void attach();
  void detach();
  bool attached() const { return Keyboard::field() == this; }

  bool onTouch(TouchPhase phase, const Touch& touch) override;
  void onNodeEvent(NodeEvent event) override;
  void draw(Canvas& canvas) override;
  void typed(const std::string& text) override;
  void pressed(Keyboard::Key key) override;
  void composing(const std::string& text, bool more = false) override { change(composing_, more ? composing_ + text : text); }
  void touched(Vec2 world) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Input>(); }
  void copyLooks(const Node& from) override;

 private:
  void tell(InputEvent event);
  void erase(size_t from, size_t to);
  void attachNext();
  /// The next character's start after a place in the text, or the one before it.
  size_t next(size_t at) const;
  size_t previous(size_t at) const;
  std::string shown(std::string_view text) const;
  void setLines();
  /// Sets a field on which the shown text depends.
  template <class T> void change(T& field, std::type_identity_t<T> value) {
    field = std::move(value);
    lines_.reset();
  }
  std::string text_, hint_, composing_, look_;
  size_t cursor_ = 0;  // in bytes
  TextLook textLook_;
  Align align_ = Align::Left;
  size_t max_ = 0;
  bool password_ = false, wrap_ = false;
  std::function<void(InputEvent)> handler_;
  // What is shown; made when next drawn
  std::unique_ptr<TextLines> lines_;
  float width_ = 0;  // at which they break
  Vec2 cursorAt_;    // the lower end of its line, from the text's upper left corner, y down
};
