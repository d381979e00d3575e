#pragma once
#include "engine/LayoutBox.h"
#include "engine/widgets/Text.h"
#include "game/Ui/Comm/Markup.h"

namespace qel::ui {
/// A text with colours, line breaks and links (see Markup.h) in the place of a text of a layout.
class ColorText : public Node {
 public:
  /// Puts one where that text stands, or on another parent. It takes over name, look, place and width; the text is hidden.
  static Ref<ColorText> create(Text& text, Node* parent = nullptr);
  /// One that looks like that text and stands where code puts it.
  explicit ColorText(const Text& text);

  void setString(const std::string& text);
  /// Keeps the size of the text it stands for, where that lies in a frame of its own.
  void setStringDontSetSize(const std::string& text);
  const std::string& str() const { return str_; }

  /// True if a text has coloured words or links; breaks alone don't count.
  static bool hasColorParts(const std::string& text);
  static std::string formatHref(const std::string& kind, const std::string& title, const std::vector<std::string>& params = {});
  static std::string formatUserHref(const std::string& userName) { return formatHref("User", userName); }
  static std::string formatJoinGuildHref(int64_t guildId);
  static std::string formatJoinCityWarHref(int64_t cityId, int64_t group);

  void setRoom(float width) override;
  void draw(Canvas& canvas) override;

 private:
  struct Run {
    TextLines words;
    Vec2 at;  // from the upper left corner, y down
  };
  void set(const std::string& text, bool keepSize);
  /// Breaks the pieces into lines and puts everything in its place.
  void flow();
  TextLook lookOf(const Markup& piece) const;

  const TextLook look_;
  const Size size_;  // of the text it stands for
  float wrap_;
  bool keepSize_ = false;
  std::string str_;
  std::vector<Markup> pieces_;
  std::vector<Ref<Node>> links_;  // by piece
  std::vector<Run> runs_;
};
}  // namespace qel::ui
