#pragma once
#include <cstdint>
#include <optional>
#include <vector>

namespace qel::ui {
/// What the next time costs after `done` ones, by a list of prices; past its end the last price, or `beyond` if that is given.
inline int64_t nextPrice(const std::vector<int64_t>& prices, int64_t done, std::optional<int64_t> beyond = {}) {
  if (done >= 0 && done < int64_t(prices.size())) return prices[size_t(done)];
  return beyond ? *beyond : prices.empty() ? 0 : prices.back();
}
}  // namespace qel::ui
