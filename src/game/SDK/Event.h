#pragma once
#include <algorithm>
#include <cctype>
#include <string>

namespace qel::sdk {
/// A text "name = payload" of the native side; the blanks and the "=" may be missing.
struct Event {
  explicit Event(const std::string& text) {
    const auto end = std::find_if(text.begin(), text.end(), [](unsigned char c) { return !std::isalnum(c) && c != '_' && c != '.'; });
    name.assign(text.begin(), end);
    auto from = end;
    for (const char skipped : {' ', '=', ' '})
      if (from != text.end() && *from == skipped) ++from;
    payload.assign(from, text.end());
  }
  std::string name, payload;
};
}  // namespace qel::sdk
