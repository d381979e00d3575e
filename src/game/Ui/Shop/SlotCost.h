#pragma once
#include <string>

#include "game/Data/CMysteryShopData.h"

namespace qel::ui {
/// The item shops by their numbers.
enum ShopId { HeroSoulShop = 1, SilverShop, GoldMineShop, NobleShop };

/// What one purchase from a slot of the item shops costs, and how much of it the player has.
struct SlotCost {
  enum Currency { HeroSouls = 2, Ingots = 3, Silver = 4, Gold = 5 };
  static SlotCost of(int64_t shopId, const data::CShopGoods& goods);

  int64_t currency = 0, price = 0, have = 0;
  bool enough() const { return have >= price; }
  std::string icon() const;
  /// Says what is short; hero souls lead to where they can be had.
  void tellShortage() const;
};

/// How often the goods of a silver or gold-mine slot were bought.
int64_t purchasesOf(const data::CShopGoods& goods);
}  // namespace qel::ui
