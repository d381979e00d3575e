#pragma once
#include "game/Data/CData.h"
#include "game/Tools/Table.h"

namespace data {
/// A piece of god equipment, in the bag or worn by a hero.
struct CArmPieceInfo : Record<CArmPieceInfo> {
  INTS(id, entId, userId, pos, level, exp, count)
  void init() override { forget({&entId}); }  // a change may leave out what doesn't change
  void onParsed(int msgId) override;

  /// What an attribute gains: at this level, at level 0, and the difference. `addType` "P" is a percentage.
  struct Bonus {
    std::string type, addType;
    double add = 0, base = 0, add2 = 0;
  };
  struct {
    Row item;  // of the table armpiece, with its slot in `pos`
    struct {
      Row row;  // of the table armpiecelevel; empty if it lacks the level
      std::vector<Bonus> values;
      int64_t lvNeedExp = 0;  // what the next level costs, 0 at the highest
    } goe;
  } config;
  int64_t totalExp = 0;  // its worth as material
  int64_t slot() const { return config.item.num("pos"); }
};

/// What a hero wears, by slot 1 to 8.
using WornPieces = std::map<int64_t, std::shared_ptr<CArmPieceInfo>>;
}  // namespace data
