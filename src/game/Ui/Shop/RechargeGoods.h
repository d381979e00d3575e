#pragma once
#include <algorithm>

#include "BuildConfig.h"
#include "game/Tools/Tools.h"

/// What can be bought with real money: two cards, then packs of ingots.
namespace qel::ui::rechargeGoods {
inline constexpr int kMonthCard = 1, kLifetimeCard = 2;  // `rechargeId`
inline constexpr int kPack = 1, kCard = 2;               // `rechargeType`

/// Whether this channel's prices are in hundredths of the currency that the goods name.
inline bool inHundredths() {
  using namespace APP_CHANNEL;
  const std::string* const channels[] = {&GARZO_ANDROID, &GARZO_IOS, &TW_ANDROID, &TW_IOS};
  return std::ranges::any_of(channels, [](auto* channel) { return *channel == ::APP_CHANNEL; });
}

/// The goods of this channel and platform, in the order in which they are offered.
inline const Table& table() {
  if (inHundredths()) return Tools->requireConfig("config/Data/rechargeconfcent");
  return Tools->requireConfig(Tools->isIOSPlatNew() ? TableName("config/Data/rechargeconfios") : "config/Data/rechargeconfand");
}
}  // namespace qel::ui::rechargeGoods
