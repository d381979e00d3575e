#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/Tools/Table.h"

namespace qel::ui {
/// An item of the shop as it can be bought today.
struct ShopOffer {
  static ShopOffer of(int64_t entId);
  /// The same for an entry of the shop's table, since two may sell the same item.
  static ShopOffer ofEntry(const Row& entry);

  int64_t entId = 0, shopId = 0;
  std::vector<int64_t> prices;    // of the day's first, second ... purchase; a single one holds for all
  int64_t hasBuy = 0;             // today
  std::optional<int64_t> maxNum;  // today's limit; nothing if there is none

  /// How many may still be bought today; nothing for any number.
  std::optional<int64_t> left() const;
  std::string limitText() const;
  /// What that many cost now; nothing if no price is left.
  std::optional<int64_t> cost(int64_t count) const;
  /// True if that many can be bought; else a toast says why not.
  bool mayBuy(int64_t count) const;
};
}  // namespace qel::ui
