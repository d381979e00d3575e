#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

/// What window and server both reckon with in the gold mine.
namespace qel::gold {
/// How much more experience a victory over somebody so many levels higher brings, in percent; -100: there is none.
inline int64_t levelBonus(int64_t higher) {
  if (higher <= -8) return -100;
  const auto percent = int64_t(std::ceil(5 * std::pow(std::abs(double(higher)), 1.2) - 1e-9));
  return higher < 0 ? -percent : std::min<int64_t>(35, percent);
}
}  // namespace qel::gold
