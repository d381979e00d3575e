/*
 * Reads text files line by line, splitting each line at blanks into words and pairs that a
 * callback then takes. Whatever is wrong in a line is thrown as an exception, which `readLines`
 * catches and logs before it goes on with the next line. The words are views into text that
 * `readLines` holds, so a callback must copy what it wants to keep.
 */
#include "engine/TextFile.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/Files.h"
#include "engine/Log.h"

void TextLine::fail(const std::string& what) { throw std::runtime_error(what); }

float TextLine::toNumber(std::string_view word) {
  float value = 0;
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  // `from_chars` stops quietly at the first character that doesn't fit, so "1.5x" is caught only
  // by comparing the end.
  if (error != std::errc() || end != word.data() + word.size()) fail("\"" + std::string(word) + "\" is no number");
  return value;
}

std::vector<std::string_view> TextLine::split(std::string_view text, char by) {
  std::vector<std::string_view> parts;
  while (!text.empty()) {
    const size_t end = std::min(text.find(by), text.size());
    // Empty parts are dropped, so several blanks in a row count as one.
    if (end > 0) parts.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

TextLine::TextLine(std::string_view text) : indented(text.starts_with(' ')) {
  for (auto word : split(text, ' ')) {
    // Only a "#" standing alone starts a comment; "#fff" is an ordinary word.
    if (word == "#") break;
    // The first "=" divides, so "a=b=c" gives the name "a" and the value "b=c".
    const size_t equals = word.find('=');
    if (equals == word.npos) words_.push_back(word);
    else pairs_.emplace_back(word.substr(0, equals), word.substr(equals + 1));
  }
}

std::string_view TextLine::word() {
  if (!more()) fail("the line is too short");
  return words_[next_++];
}

bool TextLine::flag(std::string_view name) {
  // Searching from `next_` leaves the words already taken in place, so the index stays right after
  // the erase.
  const auto place = std::find(words_.begin() + long(next_), words_.end(), name);
  if (place == words_.end()) return false;
  words_.erase(place);
  return true;
}

void TextLine::end() const {
  if (more()) fail("\"" + std::string(words_[next_]) + "\" is too much");
  if (!pairs_.empty()) fail("\"" + std::string(pairs_[0].first) + "\" isn't known here");
}

bool readLines(const std::string& file, const std::function<void(TextLine&)>& read) {
  const auto text = Files::read(file);
  if (!text) {
    cclog("error:file:" + file + " not found");
    return false;
  }
  bool good = true;
  int count = 0;
  for (std::string_view rest = *text; !rest.empty();) {
    const auto now = rest.substr(0, rest.find('\n'));
    rest.remove_prefix(std::min(now.size() + 1, rest.size()));
    // Skipped lines count too, so the logged number matches the file.
    count++;
    TextLine line(now);
    if (!line.more()) continue;
    try {
      read(line);
      line.end();
    } catch (const std::exception& error) {
      good = false;
      cclog(file + ":" + std::to_string(count) + ": " + error.what());
    }
  }
  return good;
}
