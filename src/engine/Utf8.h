#pragma once
#include <string_view>

/// Takes the first character off the text; a broken one counts as U+FFFD and takes one byte. 0 at the end.
char32_t takeCharacter(std::string_view& text);
/// The beginning of a text up to a whole character: so many bytes at most.
std::string_view beginning(std::string_view text, size_t most);
