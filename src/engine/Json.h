#pragma once
#include <string>
#include <string_view>

#include "engine/Value.h"

/// The value of a JSON text. A text that isn't JSON, or is nested deeper than anything meant, is logged under that name
/// and gives nothing.
Value fromJson(std::string_view text, const std::string& name = "JSON text");
/// The JSON text of a value; nothing is null.
std::string toJson(const Value& value);
