#pragma once
#include "game/Data/CData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Table.h"

namespace data {
/// One attribute that equipment or a gem raises; `add` is gained with each level of the equipment.
struct Attribute {
  std::string type;
  double base = 0, add = 0;
  std::string addType;  // "A" an absolute bonus, "P" a percentage

  double at(int64_t level) const { return base + add * double(level); }
  /// A value of this attribute as screens show it: "163.8" or "5%".
  std::string text(double value) const;
  std::string textAt(int64_t level) const { return text(at(level)); }
};

/// What the tables say of an item: read once, shared by all stacks of it.
struct ItemConfig {
  struct Valued : Row {
    std::vector<Attribute> values;
  };
  Row item;
  Valued equip, gem;
  Row compose;  // of a fragment: how many make which equipment
  qel::ItemType itemType = qel::ItemType::consumes;
  int slot = 0;       // of equipment: 1 to 6
  int gemType = 0;    // of a gem: ordinary ones 1 to 10, badges 11 to 14
  bool isBadge() const { return gemType > 10; }

  static const ItemConfig& of(int64_t entId);
};

/// One possible content of a pack.
struct CDropItem : Record<CDropItem> {
  INTS(entId, minNum, maxNum)
};

/// A stack of one item in the bag, or an item that a hero wears.
struct CTreasure : Record<CTreasure> {
  INTS(id, userId, entId, itemCount, pos)
  INTS(level)   // of equipment as sent, of a gem by its kind
  INTS(gemExp)  // of a worn gem what it gathered, of one in the bag what it gives
  INTS(isLock, remainSenconds, color, sumAble, throwAble, useAble)
  TEXTS(name, desc, icon)
  Keyed<CDropItem> items{this, "items", "entId"};  // what a pack holds

  void init() override { forget(); }
  void onParsed(int msgId) override;

  const ItemConfig* config = &ItemConfig::of(0);
  qel::ItemType itemType() const { return config->itemType; }
  /// A hero fragment: true if it can be turned into its hero.
  bool IsCompose = false;
};
}  // namespace data
