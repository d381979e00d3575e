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

/// The text with other words in the place of some.
inline std::string replaced(std::string_view text, std::string_view words, std::string_view others) {
  std::string all;
  for (size_t at; (at = text.find(words)) != text.npos; text.remove_prefix(at + words.size())) all.append(text.substr(0, at)).append(others);
  return all.append(text);
}

/// A text of the server's, which may have its line breaks written out as "\n".
inline std::string withBreaks(std::string_view text) {
  std::string lines = replaced(text, "\\n", "\n");
  std::erase(lines, '\r');
  return lines;
}

/// The text without the blanks around it.
inline std::string_view trimmed(std::string_view text) {
  const char* blanks = " \t\r\n";
  const auto from = text.find_first_not_of(blanks);
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(blanks) - from + 1);
}
