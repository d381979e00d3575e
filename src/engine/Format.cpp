/*
 * Makes texts from patterns, either by printf's rules or by plain replacement.
 */
#include "engine/Format.h"

#include <cstdarg>
#include <cstdio>

std::string format(const char* pattern, ...) {
  va_list args, again;
  va_start(args, pattern);
  // A va_list can be walked once only: the first pass measures, the copy serves the second.
  va_copy(again, args);
  const int size = std::vsnprintf(nullptr, 0, pattern, args);
  std::string text(size > 0 ? size_t(size) : 0, '\0');
  std::vsnprintf(text.data(), text.size() + 1, pattern, again);
  va_end(args);
  va_end(again);
  return text;
}

std::string fill(std::string_view pattern, const std::vector<std::string>& values) {
  std::string text;
  size_t from = 0, next = 0;
  // The search goes on behind each "%s" in the pattern, so one inside a value stays as it is.
  for (size_t at; (at = pattern.find("%s", from)) != pattern.npos; from = at + 2) {
    text += pattern.substr(from, at - from);
    if (next < values.size()) text += values[next++];
  }
  return text += pattern.substr(from);
}
