#pragma once
#include "engine/Life.h"
#include "game/Data/CBagData.h"

/// Items, and what the smithy offers for them. What heroes wear is in `heroSets->heros`: each piece has its rows and bonuses.
class ItemQueries {
 public:
  using Item = data::CBagData::Item;
  using Items = data::CBagData::Items;

  Row takeItemConfig(int64_t entId) const { return data::ItemConfig::of(entId).item; }
  Row takeEquipConfig(int64_t entId) const { return data::ItemConfig::of(entId).equip; }
  /// How many of that item the bag holds in all.
  int64_t takeTotalTreasure(int64_t entId) const;
  /// A stack of that item, or nothing.
  Item getTreasureByEntId(int64_t entId) const;
  /// Calls back with the bag's stacks: at once, or when the server has sent them, unless the owner's life ends before.
  void takeTreasureList(const Life& owner, std::function<void(const data::Keyed<data::CTreasure>&)> callback) const;

  /// One thing that work on equipment takes or gives; `entId` 0 is copper. `total` is what the bag holds.
  struct Material {
    int64_t entId = 0;
    std::string name;
    int64_t val = 0, total = 0;
  };
  /// The key of a piece's row at that level, such as "1_61_5".
  std::string takeEquipComposeId(int64_t entId, int64_t level) const;
  /// What the row of a piece at that level names: costs in EquipLevelUp, the return in EquipDestroy. Copper comes last.
  std::vector<Material> takeEquipConsume(TableName tablePath, int64_t entId, int64_t level) const;

  /// The equipment fragments that make a piece: enough ones first, then by quality.
  Items takeFragmentList() const;
  struct Return {
    Item item;
    std::vector<Material> splitFor;  // for one piece
  };
  /// What may be taken apart. A piece whose item has `resolve` 1 is rare and better asked for.
  std::vector<Return> takeSplitEquipList() const;
  /// What was strengthened, with what that has cost.
  std::vector<Return> takeEquipMeltList() const;
};
