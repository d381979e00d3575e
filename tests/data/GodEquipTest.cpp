/*
 * Checks the bag of god equips: the tips for gains, the worth of a piece, the advice on wearing
 * and levelling, and the two sort orders. Pieces in the bag come from messages, while worn ones
 * are built by a helper and passed in, so both sides of a comparison can be set freely. The
 * experience expected is read from the level table, so those checks follow it.
 */
#include "game/Data/CGodEquipBagData.h"

#include "World.h"

using testing::ElementsAre;
using testing::Key;

namespace data {
namespace {
// Slot 1 and slot 2 of the lowest name, both of one star.
constexpr int kFirst = 35101001, kSecond = 35101002;

Value piece(int id, int entId, int count, int level = 0, int exp = 0) {
  return {{"id", id}, {"entId", entId}, {"count", count}, {"level", level}, {"exp", exp}};
}

struct GodEquips : World {
  CGodEquipBagData& bag = *qel::KingData->GodEquipBagData;
  static Value gained(Value::List list) { return {{"Army", Value::list(list)}}; }
  // The piece gets id 0 and is not put into the bag, so it doesn't count as material.
  static std::shared_ptr<CArmPieceInfo> worn(int entId, int level, int exp = 0) {
    const auto worn = std::make_shared<CArmPieceInfo>();
    worn->parse(piece(0, entId, 1, level, exp));
    return worn;
  }
};
}  // namespace

TEST_F(GodEquips, ChangesShowWhatWasGained) {
  hear({"GodEquipBagDataUpdate"});
  bag.parse({{"infoList", Value::list({piece(7, kFirst, 2)})}}, 10930);
  // From 2 to 5 is a gain of 3 and gives a tip; the falls to 1 and 0 give none. A count of 0
  // removes the piece, and a second 0 finds nothing and does no harm.
  for (int count : {5, 1, 0, 0}) bag.updateParse(piece(7, kFirst, count), 10928);
  EXPECT_TRUE(bag.infoList.empty() && bag.godEquips.empty());
  // Two new pieces share one tip, listed by kind and not in the order they were sent.
  bag.updateParse({{"infoList", Value::list({piece(8, kSecond, 1), piece(9, kFirst, 4)})}}, 10952);
  EXPECT_THAT(tips, ElementsAre(gained({{{"entId", kFirst}, {"count", 3}}}), gained({{{"entId", kFirst}, {"count", 4}}, {{"entId", kSecond}, {"count", 1}}})));
  EXPECT_EQ(heard().size(), 5u);
}

TEST_F(GodEquips, AreWorthTheirLevels) {
  const auto row = [](const char* key) { return qel::Tools->takeConfig("config/Data/main/armpiecelevel", key); };
  const auto held = worn(kFirst, 1, 200);
  // At level 1 a piece is worth its own 200 plus what levels 0 and 1 took; the next step is read
  // from the row of level 2.
  EXPECT_EQ(held->totalExp, 200 + row("10101_0").num("needExp") + row("10101_1").num("needExp"));
  EXPECT_EQ(held->config.goe.lvNeedExp, row("10101_2").num("needExp"));
  const auto& bonus = held->config.goe.values.at(0);
  EXPECT_TRUE(bonus.type == "HERO_POWER" && bonus.addType == "A" && bonus.add2 > 0 && bonus.add == bonus.base + bonus.add2);
  held->parse({{"count", 1}, {"level", 0}});
  EXPECT_EQ(held->config.goe.values.at(0).add2, 0) << "a change of level is followed";
}

TEST_F(GodEquips, TellWhatCanBeDone) {
  bag.parse({{"infoList", Value::list({piece(1, kSecond, 3)})}}, 10930);
  // The bag holds a piece for slot 2 alone, so 2 is the first slot that can be filled.
  EXPECT_EQ(bag.getFirstCanPutOnGodEquipPos(), 2);
  // Of the worn slots 3 and 6 the lower one is given, and 0 stands for none.
  EXPECT_EQ(bag.getFirstHeroGodEquipIndex({{3, worn(kFirst, 0)}, {6, worn(kFirst, 0)}}), 3);
  EXPECT_EQ(bag.getFirstHeroGodEquipIndex({}), 0);
  EXPECT_FALSE(bag.checkBetterGodEquipByPos(2, worn(kFirst, 0))) << "as good is not better";
  // The bag's pieces are of the second kind, which is enough for a worn one of that kind but not
  // for the first. Two refusals follow, yet a single toast is shown.
  EXPECT_TRUE(bag.checkGodEquipUpLevel(worn(kSecond, 1), true));
  EXPECT_FALSE(bag.checkGodEquipUpLevel(worn(kFirst, 0), true) || bag.checkGodEquipUpLevel(nullptr, true));
  EXPECT_THAT(toasts, ElementsAre("背包中没有可升级的神兵"));

  // The three pieces in the bag together give this much experience.
  const auto material = bag.godEquips[0]->totalExp * 3;
  const auto need = worn(kSecond, 1)->config.goe.lvNeedExp;
  ASSERT_GT(need, material);
  // With need - material already gained, the bag fills the level exactly, and that is enough; with
  // one point less it falls short.
  EXPECT_TRUE(bag.checkGodEquipUpLevelRedPoint(worn(kSecond, 1, int(need - material)), 2));
  EXPECT_FALSE(bag.checkGodEquipUpLevelRedPoint(worn(kSecond, 1, int(need - material) - 1), 2));
}

TEST_F(GodEquips, HaveTwoOrders) {
  Row better;  // than the second, for the same slot
  // The loop goes on after a match, so the last fitting row is the one used.
  for (auto row : qel::Tools->takeConfig("config/Data/main/armpiece"))
    if (row.num("pos") == 2 && row.num("star") > 1) better = row;
  bag.parse({{"infoList", Value::list({piece(1, int(better.num("entId")), 1), piece(2, kSecond, 1), piece(3, kFirst, 1)})}}, 10930);
  const auto ids = [](auto& list) { return std::array{int64_t(list[0]->id), int64_t(list[1]->id), int64_t(list[2]->id)}; };
  // By name the better piece leads, although its slot is 2, and the slot decides between equals.
  // The other order goes by slot first, and the better piece leads within slot 2.
  EXPECT_THAT(ids(bag.bagNameSorted), ElementsAre(1, 3, 2));
  EXPECT_THAT(ids(bag.bagDireSorted), ElementsAre(3, 1, 2));
}
}  // namespace data
