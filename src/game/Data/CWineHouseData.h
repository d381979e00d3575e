#pragma once
#include "game/Data/CData.h"
#include "game/Tools/Table.h"

namespace data {
/// A way to recruit: 1 by token or free, 2 and 3 for ingots.
struct CBar : Record<CBar> {
  INTS(type, countryId)
  INTS(cd, freeNum)        // when the next free one comes; free ones used today
  INTS(luck, appeartype)   // `luck` + 1 recruits until one is surely purple (1) or orange (2)
};

/// What a recruit gave: a hero (1) or chips of one (2, `entId` is his soul item).
struct CHeroChip : Record<CHeroChip> {
  INTS(entId, num, type)
};

/// A keepsake card, or chips, and how many.
struct CHeroCard : Record<CHeroCard> {
  INTS(entId, num)
};

/// The tavern, where heroes are recruited.
struct CWineHouseData : Record<CWineHouseData> {
  INTS(isFirst)
  Keyed<CBar> barList{this, "barList", "type"};
  // The last recruitment.
  INTS(type, ten, cd, luck, freeNum, num1)
  IDS(entIds, xinwuIds)  // heroes, and heroes whose keepsake card came
  ListOf<CHeroChip> chips{this, "chips"};
  // What the player has, and his last sale of chips.
  Keyed<CHeroCard> heroChipList{this, "heroChipList", "entId"};
  Keyed<CHeroCard> hcardList{this, "hcardList", "entId", Keyed<CHeroCard>::kClear};
  INTS(entId, num, sysHeroId)

  /// As a screen shows it: rows of the hero and the item table.
  struct Shown {
    Row row;
    int64_t num = 0, type = 0;
  };
  struct {
    std::vector<Row> hiredheros, hiredcards;
    std::vector<Shown> cardList;
    std::vector<Shown> chipAndHeros;  // results in the order drawn; chips stand with their hero
  } config;

  CWineHouseData() { announces({10100, 10102, 10104, 10106, 10108, 10110, 10152}); }
  void parse(const Value& body, int msgId);
  void onParsed(int msgId = 0) override;
  /// Cards were discarded (10106), chips sold (10110) or made into a hero (10112).
  void updateParse(const Value& body, int msgId);
};
}  // namespace data
