#pragma once
#include <string>
#include <string_view>
#include <vector>

/// The parts of a text between the signs, empty ones included.
inline std::vector<std::string> split(std::string_view text, char at) {
  std::vector<std::string> parts(1);
  for (char c : text) c == at ? void(parts.emplace_back()) : parts.back().push_back(c);
  return parts;
}

/// A text of the server's, which may have its line breaks written out as "\n".
inline std::string withBreaks(std::string text) {
  for (size_t at = 0; (at = text.find("\\n", at)) != text.npos;) text.replace(at, 2, "\n");
  std::erase(text, '\r');
  return text;
}

/// The text without the blanks around it.
inline std::string_view trimmed(std::string_view text) {
  const char* blanks = " \t\r\n";
  const auto from = text.find_first_not_of(blanks);
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(blanks) - from + 1);
}
