#pragma once
#include <string_view>

/// Takes the first character off the text; a broken one counts as U+FFFD and takes one byte. 0 at the end.
char32_t takeCharacter(std::string_view& text);
