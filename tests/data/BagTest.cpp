#include "game/Data/CTreasure.h"

#include "World.h"

using testing::ElementsAre;
using testing::FieldsAre;

namespace data {
using qel::ItemType;

TEST_F(World, ATreasureKnowsItsClass) {
  CTreasure item;
  for (auto [entId, type] : std::initializer_list<std::pair<int, ItemType>>{{30010001, ItemType::consumes},
                                                                            {31112001, ItemType::equip},
                                                                            {31312001, ItemType::fragment},
                                                                            {33010102, ItemType::gem},
                                                                            {1, ItemType::consumes}}) {
    item.parse({{"id", 1}, {"entId", entId}});
    EXPECT_EQ(item.itemType(), type) << entId;
    EXPECT_EQ(item.level, type == ItemType::gem ? 2 : 0);
  }
  EXPECT_FALSE(item.config->item);

  item.parse({{"entId", 31111001}, {"level", 3}});
  EXPECT_THAT(item.config->equip.values, ElementsAre(FieldsAre("HERO_INTEL", 30, 1, "A"), FieldsAre("HERO_POWER", 10, 0.5, "A")));
  EXPECT_EQ(item.level, 3);
  item.parse({{"entId", 33010102}, {"level", 0}});
  EXPECT_THAT(item.config->gem.values, ElementsAre(FieldsAre("HERO_POWER", 52, 0, "A"), FieldsAre("HERO_STRATEGY", 26, 0, "A")));
  EXPECT_EQ(item.level, 2) << "a refill doesn't take a gem's level away";
}
}  // namespace data
