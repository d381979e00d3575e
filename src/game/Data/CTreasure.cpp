/*
 * Works out what the tables say of an item and lets all its stacks share the result. A parsed
 * stack asks `ItemConfig::of`, which answers from a static map or has `read` join the rows and
 * choose the kind. Entries are never erased, so `config` pointers into the map stay valid while it
 * grows.
 */
#include "game/Data/CTreasure.h"

#include "engine/Format.h"
#include "game/Tools/Tables.h"

namespace data {
namespace {
ItemConfig::Valued valued(Row row, const char* column) {
  ItemConfig::Valued found{row, {}};
  for (auto& part : row.groups(column)) {
    const auto field = [&](size_t i) { return i < part.size() ? part[i] : Value(); };
    // Four fields are type, base, gain and bonus kind; with three, the gain is 0 and the third is
    // the bonus kind.
    const bool grows = part.size() > 3;  // gems have no gain by level
    found.values.push_back({field(0).text(), field(1).real(), grows ? field(2).real() : 0, field(grows ? 3 : 2).text()});
  }
  return found;
}

ItemConfig read(int64_t entId) {
  using Type = qel::ItemType;
  const auto row = [&](const char* table) { return Tables().takeConfig(std::string("config/Data/goods/") + table, entId); };
  ItemConfig config;
  config.item = row("Item");
  const auto type = config.item.num("type"), childType = config.item.num("childType");
  if (auto equip = row("Equip")) {
    config.equip = valued(equip, "value");
    config.itemType = Type::equip;
    // Child types 61 to 66 become slots 1 to 6.
    config.slot = int(childType - 60);
    return config;
  }
  config.compose = row("EquipCompose");
  if (type == 61 && childType == 661) {
    config.itemType = Type::fragment;
  } else if (type == 17) {
    config.itemType = Type::heroFragment;
  } else if (auto gem = row("Gem")) {
    config.gem = valued(gem, "gemValue");
    config.itemType = Type::gem;
    config.gemType = int(gem.num("gemType"));
  }
  return config;
}
}  // namespace

std::string Attribute::text(double value) const { return format("%.10g", value) + (addType == "P" ? "%" : ""); }

const ItemConfig& ItemConfig::of(int64_t entId) {
  static const ItemConfig unknown;
  static std::unordered_map<int64_t, ItemConfig> known;  // grows no further than the tables
  if (auto place = known.find(entId); place != known.end()) return place->second;
  if (!entId) return unknown;
  auto config = read(entId);
  // An id without any row isn't kept, so unknown ids can't swell the map.
  return config.item || config.equip || config.gem ? known[entId] = std::move(config) : unknown;
}

void CTreasure::onParsed(int) {
  config = &ItemConfig::of(entId);
  // A gem's id ends in its level: 1203 gives 3.
  if (itemType() == qel::ItemType::gem) level = entId % 100;
}
}  // namespace data
