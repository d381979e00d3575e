/*
 * Steps through UTF-8 text and cuts it at whole characters, treating broken bytes one by one.
 */
#include "engine/Utf8.h"

char32_t takeCharacter(std::string_view& text) {
  if (text.empty()) return 0;
  const auto lead = static_cast<unsigned char>(text[0]);
  const size_t length = lead < 0x80 ? 1 : lead >= 0xf0 ? 4 : lead >= 0xe0 ? 3 : lead >= 0xc2 ? 2 : 0;
  // The mask strips the length bits: for c3 a9 it leaves 3, and 3 << 6 | 0x29 gives U+00E9.
  char32_t c = length == 1 ? lead : lead & (0x7f >> length);
  bool whole = length > 0 && length <= text.size() && lead < 0xf5;
  for (size_t i = 1; whole && i < length; i++) {
    whole = (text[i] & 0xc0) == 0x80;
    c = c << 6 | (text[i] & 0x3f);
  }
  text.remove_prefix(whole ? length : 1);
  return whole ? c : 0xfffd;
}

std::string_view beginning(std::string_view text, size_t most) {
  // Past this check `text[most]` exists; if it continues a character, the cut moves back to where
  // that character starts.
  if (text.size() <= most) return text;
  while (most > 0 && (text[most] & 0xc0) == 0x80) most--;
  return text.substr(0, most);
}
