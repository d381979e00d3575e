#pragma once
#include "game/Tools/Tools.h"

/// What can be bought with real money: two cards, then packs of ingots.
namespace qel::ui::rechargeGoods {
inline constexpr int kMonthCard = 1, kLifetimeCard = 2;  // `rechargeId`
inline constexpr int kPack = 1, kCard = 2;               // `rechargeType`

/// The goods of this platform, in the order in which they are offered.
inline const Table& table() { return Tools->requireConfig(Tools->isIOSPlatNew() ? TableName("config/Data/rechargeconfios") : "config/Data/rechargeconfand"); }
}  // namespace qel::ui::rechargeGoods
