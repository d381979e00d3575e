#pragma once
#include <algorithm>
#include <concepts>
#include <string_view>

#include "tables/Names.h"

/// Stops the build where a name is written that no table or column has; `a ? "x" : "y"` wants the type's name around each.
inline void noTableOrColumnOfThatName() {}

/// A name that the compiler looks up if it is written out, so that a misspelt one doesn't compile; put together, it is taken as it is.
template <const auto& known> class KnownName {
 public:
  template <size_t n> consteval KnownName(const char (&name)[n]) : text_(name) {
    if (!std::binary_search(std::begin(known), std::end(known), text_)) noTableOrColumnOfThatName();
  }
  template <std::convertible_to<std::string_view> T> KnownName(const T& name) : text_(name) {}
  constexpr operator std::string_view() const { return text_; }

 private:
  std::string_view text_;
};

/// "config/Data/main/Building"
using TableName = KnownName<kTableNames>;
using ColumnName = KnownName<kColumnNames>;
