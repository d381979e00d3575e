/*
 * Answers questions about the bag and builds the smithy's lists from it. Stacks come from the live
 * bag record, their static rows from the config each item points to. takeEquipConsume turns a
 * table row into materials, and the lists for splitting and melting are both built on it. Only
 * takeTreasureList may wait for the server; the others use what the bag holds at the call.
 */
#include "game/Data/ItemQueries.h"

#include "game/Data/CKingData.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"

namespace {
const auto& bag() { return *qel::KingData->BagData; }
constexpr TableName kDestroy = "config/Data/goods/EquipDestroy";
}  // namespace

int64_t ItemQueries::takeTotalTreasure(int64_t entId) const { return bag().getItemNumByEntId(entId); }

ItemQueries::Item ItemQueries::getTreasureByEntId(int64_t entId) const { return bag().treasuryList.get(bag().getTreasureIdByEntId(entId)); }

void ItemQueries::takeTreasureList(const Life& owner, std::function<void(const data::Keyed<data::CTreasure>&)> callback) const {
  // The list is read when the answer runs, not here, so after a request the callback sees what the
  // bag holds by then.
  auto answer = owner.guard([callback = std::move(callback)] { callback(bag().treasuryList); });
  if (bag().parsed) answer();
  else qel::messageManager->sendProtocol("GetTreasuryList", {}, answer);
}

std::string ItemQueries::takeEquipComposeId(int64_t entId, int64_t level) const {
  auto& config = data::ItemConfig::of(entId);
  // Pieces that agree in childType and showvalue share one row per level.
  return std::to_string(level) + "_" + config.item.text("childType") + "_" + config.equip.text("showvalue");
}

std::vector<ItemQueries::Material> ItemQueries::takeEquipConsume(TableName tablePath, int64_t entId, int64_t level) const {
  const auto row = qel::Tools->takeConfig(tablePath, takeEquipComposeId(entId, level));
  // Takes the first of the columns that the row has, since the tables name the same thing
  // differently.
  const auto cell = [&](std::initializer_list<std::string> columns) {
    for (auto& column : columns)
      if (row.has(column)) return row[column];
    return Value();
  };
  std::vector<Material> list;
  // Reads entId with entNum, num or num1, then entId2 with entNum2 or num2, and so on. The first
  // gap ends the list, so numbering in a table must be unbroken.
  for (int n = 1;; n++) {
    const std::string suffix = n == 1 ? "" : std::to_string(n);
    const auto material = cell({"entId" + suffix}).num();
    const auto count = cell({"entNum" + suffix, "num" + suffix, "num" + std::to_string(n)});
    if (!material || count.isNothing()) break;
    // A material without an item row is left out, but those after it are still read.
    if (auto item = takeItemConfig(material)) list.push_back({material, item.text("itemName"), count.num(), takeTotalTreasure(material)});
  }
  // Copper isn't an item of the bag, so its total stays 0 whatever the player owns.
  if (const auto copper = cell({"money", "lvUpMoneyNum"}); !copper.isNothing()) list.push_back({0, "铜币", copper.num(), 0});
  return list;
}

ItemQueries::Items ItemQueries::takeFragmentList() const {
  Items list;
  for (auto& item : bag().equipFragments)
    if (item->config->compose) list.push_back(item);
  // False sorts before true, and the negated color puts higher ones first. If 10 are needed, 12
  // pieces of color 2 rank (false, -2), ahead of 3 pieces of color 5 with (true, -5).
  const auto rank = [](const data::CTreasure& item) { return std::pair(item.itemCount < item.config->compose.num("num"), -item.config->item.num("color")); };
  std::stable_sort(list.begin(), list.end(), [&](auto& a, auto& b) { return rank(*a) < rank(*b); });
  return list;
}

std::vector<ItemQueries::Return> ItemQueries::takeSplitEquipList() const {
  std::vector<Return> list;
  for (auto& item : bag().equips) {
    const auto resolve = item->config->item.num("resolve");
    // With resolve 0 only items that have an equipment row qualify; values other than 0 and 1 keep
    // a piece out.
    if (resolve == 1 || (resolve == 0 && item->config->equip)) list.push_back({item, takeEquipConsume(kDestroy, item->entId, item->level)});
  }
  return list;
}

std::vector<ItemQueries::Return> ItemQueries::takeEquipMeltList() const {
  std::vector<Return> list;
  for (auto& item : bag().equips) {
    if (item->level <= 0) continue;
    auto now = takeEquipConsume(kDestroy, item->entId, item->level);
    const auto fresh = takeEquipConsume(kDestroy, item->entId, 0);
    // What the piece would return unstrengthened is taken off: 50 at its level and 20 at level 0
    // leave 30. Entries are paired by position, not by entId, so both rows must name the same
    // materials in the same order.
    for (size_t i = 0; i < std::min(now.size(), fresh.size()); i++) now[i].val -= fresh[i].val;
    list.push_back({item, std::move(now)});
  }
  return list;
}
