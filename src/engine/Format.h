#pragma once
#include <string>
#include <string_view>
#include <vector>

/// A text made as printf makes it.
std::string format(const char* pattern, ...) __attribute__((format(printf, 1, 2)));
/// The pattern with each "%s" replaced by the next value; a "%s" too many stays empty. For patterns that aren't constants.
std::string fill(std::string_view pattern, const std::vector<std::string>& values);
