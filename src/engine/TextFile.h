#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// A line of the engine's own text files: words in their order, and "name=value" pairs. All must be taken.
class TextLine {
 public:
  explicit TextLine(std::string_view text);
  /// True if the line begins with a blank and so belongs to the one above it.
  bool indented = false;
  bool more() const { return next_ < words_.size(); }
  /// The next word; an error if there is none.
  std::string_view word();
  float number() { return toNumber(word()); }
  /// True if that word stands somewhere in the rest of the line; takes it out.
  bool flag(std::string_view name);
  /// Calls with the value of that name, if there is one.
  template <class F> void take(std::string_view name, F f) {
    for (size_t i = 0; i < pairs_.size(); i++) {
      if (pairs_[i].first != name) continue;
      const auto value = pairs_[i].second;
      pairs_.erase(pairs_.begin() + long(i));
      return f(value);
    }
  }
  void take(std::string_view name, float& to) {
    take(name, [&](std::string_view value) { to = toNumber(value); });
  }
  /// An error if anything was left over.
  void end() const;

  // All throw when the text isn't what it should be
  [[noreturn]] static void fail(const std::string& what);
  static float toNumber(std::string_view word);
  static std::vector<std::string_view> split(std::string_view text, char by);

 private:
  std::vector<std::string_view> words_;
  std::vector<std::pair<std::string_view, std::string_view>> pairs_;
  size_t next_ = 0;
};

/// Calls `read` for each line that isn't empty or a comment ("# ..."). An exception ends that line alone and is logged with
/// file and line. False if the file is missing or a line was wrong.
bool readLines(const std::string& file, const std::function<void(TextLine&)>& read);
