#pragma once
#include <string>

#include "engine/Font.h"
#include "engine/Node.h"

/// A text; its size is right at once, also before it was ever drawn. In a larger box it stands in the middle of the height
/// and where its alignment says.
class Text : public Node {
 public:
  explicit Text(std::string text = "", std::string_view look = "text");
  const std::string& text() const { return text_; }
  void setText(std::string text);
  void setLook(std::string_view look);
  const TextLook& look() const { return look_; }
  void setFontSize(float size);
  /// The colour of the letters; `setColor` tints the whole node.
  void setTextColor(Color color);
  void setOutline(Color color, float width);
  void setShadow(Color color);
  /// Breaks lines at that width; 0 lets the text run on.
  void setWrap(float width);
  float wrap() const { return wrap_; }
  void setRoom(float width) override { setWrap(width); }
  void setAlign(Align align);
  size_t lineCount() const { return lines_->lineCount(); }
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Text>(); }
  void copyLooks(const Node& from) override;

 private:
  void set();
  std::string text_;
  TextLook look_;
  float wrap_ = 0;
  Align align_ = Align::Left;
  std::shared_ptr<const TextLines> lines_;
};
