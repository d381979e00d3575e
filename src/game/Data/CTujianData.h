#pragma once
#include "game/Data/CData.h"

namespace data {
/// The collected kinds of one quality.
struct ColorAtlasInfo : Record<ColorAtlasInfo> {
  INTS(type, color)
  IDS(endIdList)
};

/// Which heroes, or which equipment, the player has collected: the type asked for last.
struct CTujianData : Record<CTujianData> {
  struct Entry {
    std::string iconPath, name;
    int64_t color = 0;
  };
  /// Entries by id, under "Green", "Blue", "Purple", "Orange", "Red", "Gold" and "All".
  using View = std::map<std::string, std::map<int64_t, Entry>, std::less<>>;

  INTS(type)  // 1 heroes, else equipment
  IDS(closeColor)
  ListOf<ColorAtlasInfo> infoList{this, "infoList"};
  CTujianData() { announces({10458}); }
  void init() override { forget(); }
  void onParsed(int msgId) override;
  View hero, equip;
};
}  // namespace data
