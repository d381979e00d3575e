#pragma once
#include <optional>

#include "game/Tools/Tools.h"

/// Packs, prices and limits of the item shop, and the month cards.
class ShopRules {
 public:
  /// What a drop pack may hold ({dropentId, minValue, maxVal}).
  std::vector<Row> takeDropPack(int64_t dropPackId) const { return qel::Tools->takeDrokPack(dropPackId); }
  /// True for a pack whose content may be shown.
  bool mayUnpackDropPack(int64_t entId) const;

  /// The item shop's table for this platform.
  const Table& shopConfig() const;
  /// The key of the entry that sells an item, 0 if none does.
  int64_t takeShopId(int64_t itemId) const;
  /// The prices of the day's first, second ... purchase; a single one holds for all.
  std::vector<int64_t> takeShopItemPrices(int64_t itemId) const;
  struct BuyTimes {
    int64_t bought = 0;          // today
    std::optional<int64_t> max;  // at the player's noble level; nothing if it has no limit
  };
  BuyTimes takeShopItemBuyTimes(int64_t itemId) const { return buyTimesOf(offer(itemId)); }
  /// The same for an entry of the shop, since two may sell the same item.
  BuyTimes buyTimesOf(const Row& entry) const;

  /// The number of a day; it changes at midnight in that time zone.
  int64_t getDayFrom1970(std::optional<int64_t> ms = {}, int tzHours = 8) const;
  struct MonthCard {
    bool valid = false;
    std::optional<int64_t> daysLeft;  // of the month card
    bool claimedToday = false;
    explicit operator bool() const { return valid; }
  };
  /// The month card (1) or the lifetime card (2).
  MonthCard isMonthCardValid(int cardType) const;
  /// Would take the lifetime card off the screens.
  bool hideLiftMonthCard() const { return false; }

 private:
  Row offer(int64_t itemId) const;
};
