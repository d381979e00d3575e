/*
 * Checks the bag: how stacks are classed, sorted and updated, and what it says about equipment,
 * fragments and gems. fill() merges stacks into the shared BagData without any notice, while
 * updateParse() is the path that also signals changes and shows tips for gains. The questions
 * about wearing and upgrading combine those stacks with a hero, worn pieces, buildings or money
 * that a test sets up first. Expected limits are mostly read from the same config tables the game
 * uses.
 */
#include "game/Data/CBagData.h"

#include "World.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CHeroSets.h"
#include "game/config/EntityName.h"

using testing::ElementsAre;
using testing::FieldsAre;

namespace data {
using namespace qel::config::EntityName;
using qel::ItemType;

namespace {
constexpr int kSword = 31112001, kBetterSword = 31112002, kFragments = 31312001;  // slot 1
// So kGem itself is type 1 at level 1, and kGem + 101 is type 2 at level 2.
constexpr int kGem = 33010101;                                                    // + 100 for each type, + 1 for each level

struct Bag : World {
  CBagData& bag = *qel::KingData->BagData;

  static Value stack(int id, int entId, int count = 1, Value level = {}) { return {{"id", id}, {"entId", entId}, {"itemCount", count}, {"level", level}}; }
  // Adds to what is there or changes it, but removes nothing; a test that needs a fresh start
  // clears treasuryList first.
  void fill(Value::List stacks) { bag.parse({{"treasuryList", Value::list(std::move(stacks))}}, 10068); }
  static std::vector<int64_t> ids(const CBagData::Items& items) {
    std::vector<int64_t> ids;
    for (auto& item : items) ids.push_back(item->id);
    return ids;
  }
  // Made outside the bag, so a worn piece never counts as stock.
  static std::shared_ptr<CTreasure> worn(int entId, int level = 0, int gemExp = 0) {
    auto item = std::make_shared<CTreasure>();
    item->parse({{"entId", entId}, {"level", level}, {"gemExp", gemExp}});
    return item;
  }
  /// A hero whose kind leads that army.
  static std::shared_ptr<CHeroInfo> hero(int army, int level = 1) {
    const auto kind = qel::Tools->takeConfigByProperty("config/Data/hero/SysHero", "armyEntId", army).at(0);
    // The hero gets id 1 whatever his kind, so the latest call decides who stands in heroSets
    // under that id.
    qel::KingData->heroSets->parse({{"heroList", Value::list({{{"heroId", 1}, {"sysHeroId", kind["entId"]}, {"level", level}}})}}, 10070);
    return qel::KingData->heroSets->heroList.get(1);
  }
};
}  // namespace

TEST_F(Bag, ATreasureKnowsItsClass) {
  CTreasure item;
  // One object is refilled again and again, so its class has to follow the new id each time. The
  // unknown id 1 comes last and counts as a consumable without a config entry. A gem takes its
  // level from its id: kGem + 1 is level 2.
  for (auto [entId, type] : std::initializer_list<std::pair<int, ItemType>>{
           {xiaotiliyao, ItemType::consumes},
           {kSword, ItemType::equip},
           {kFragments, ItemType::fragment},
           {kGem + 1, ItemType::gem},
           {1, ItemType::consumes}}) {
    item.parse({{"id", 1}, {"entId", entId}});
    EXPECT_EQ(item.itemType(), type) << entId;
    EXPECT_EQ(item.level, type == ItemType::gem ? 2 : 0);
  }
  EXPECT_FALSE(item.config->item);

  item.parse({{"entId", 31111001}, {"level", 3}});
  EXPECT_THAT(item.config->equip.values, ElementsAre(FieldsAre("HERO_INTEL", 30, 1, "A"), FieldsAre("HERO_POWER", 10, 0.5, "A")));
  EXPECT_EQ(item.level, 3);
  // The value at a level is base plus growth times level: 150 + 3 * 4.6 = 163.8. With "P" it is
  // shown as a percentage.
  EXPECT_EQ((Attribute{"HERO_POWER", 150, 4.6, "A"}.textAt(3)), "163.8");
  EXPECT_EQ((Attribute{"HERO_POWER", 5, 0, "P"}.textAt(9)), "5%");
  item.parse({{"entId", kGem + 1}, {"level", 0}});
  EXPECT_THAT(item.config->gem.values, ElementsAre(FieldsAre("HERO_POWER", 52, 0, "A"), FieldsAre("HERO_STRATEGY", 26, 0, "A")));
  EXPECT_EQ(item.level, 2) << "a refill doesn't take a gem's level away";
  item.parse({{"id", 1}, {"itemCount", 5}});
  EXPECT_EQ(item.itemType(), ItemType::gem) << "a change may leave out what stays the same";
}

TEST_F(Bag, SortsItsStacks) {
  const int badge = int(qel::Tools->takeConfigByProperty("config/Data/goods/Gem", "gemType", 11).at(0).num("entId"));
  // The stacks are in mixed order. Stack 2 leads as the better sword, 3 beats 1 by its level, and
  // fragment stack 5 with 99 pieces passes stack 4 with one. allItems then strings together
  // consumables, gems and equipment.
  fill({stack(1, kSword), stack(2, kBetterSword), stack(3, kSword, 1, 5), stack(4, kFragments, 1), stack(5, kFragments + 1, 99), stack(6, xiaotiliyao),
        stack(7, datiliyao), stack(8, 1), stack(9, kGem), stack(10, badge)});
  EXPECT_THAT(ids(bag.equips), ElementsAre(2, 3, 1, 5, 4)) << "the better, the stronger, then fragments that are enough";
  EXPECT_THAT(ids(bag.consumes), ElementsAre(7, 6, 8)) << "by quality, the unknown last";
  EXPECT_THAT(ids(bag.gemstones), ElementsAre(10, 9));
  EXPECT_THAT(ids(bag.allItems), ElementsAre(7, 6, 8, 10, 9, 2, 3, 1, 5, 4));
  fill({stack(1, kSword)});
  EXPECT_EQ(bag.allItems.size(), 10u) << "a list that leaves some out drops none";
}

TEST_F(Bag, ChangesAreAppliedAndShown) {
  hear({"BagDataUpdate"});
  SigPairs owner;
  int fired = 0;
  bag.connect(10094, [&](const Value& body) { fired = int(body["MSGID"].num()); }, owner);
  fill({stack(5, xiaotiliyao, 2)});
  EXPECT_TRUE(heard().empty());
  // Keeps the stack's object, to show that an update changes it in place instead of replacing it.
  const auto held = bag.treasuryList.get(5);

  // This message carries a single stack without a list around it. The count goes from 2 to 7, so
  // the tip speaks of 5.
  bag.updateParse(stack(5, xiaotiliyao, 7), 10094);
  EXPECT_EQ(held->itemCount, 7);
  EXPECT_EQ(fired, 10094);
  EXPECT_EQ(heard().size(), 1u);
  ASSERT_EQ(tips.size(), 1u);
  EXPECT_EQ(tips[0]["item"].at(0)["itemCount"], 5) << "only what is new";

  // Three cases in one update: stack 5 shrinks, the experience books are new but give no tip, and
  // stack 7 comes with a count of 0 and must not be created.
  bag.updateParse({{"treasuryList", Value::list({stack(5, xiaotiliyao, 1), stack(6, jingyanshu2, 3), stack(7, datiliyao, 0)})}}, 10142);
  EXPECT_EQ(tips.size(), 1u) << "nothing of losses and experience books";
  EXPECT_THAT(ids(bag.allItems), testing::UnorderedElementsAre(5, 6)) << "none of something isn't a stack";
  // A count of 0 also removes a stack that was there. Stack 8 is listed before 9, yet the tip puts
  // the item of 9 first.
  bag.updateParse({{"treasuryList", Value::list({stack(5, xiaotiliyao, 0), stack(8, datiliyao, 2), stack(9, xiaotiliyao, 2)})}}, 10142);
  EXPECT_THAT(ids(bag.allItems), testing::UnorderedElementsAre(6, 8, 9));
  EXPECT_EQ(tips[1]["item"].at(0)["entId"], xiaotiliyao) << "in order of the items";
}

TEST_F(Bag, CountsAllStacksOfAnItem) {
  fill({stack(1, xiaotiliyao, 3), stack(2, xiaotiliyao, 4)});
  EXPECT_EQ(bag.getItemNumByEntId(xiaotiliyao), 7);
  // The copy carries the total of 7 under the id of a real stack, while stack 1 keeps its own 3.
  const auto copy = bag.getItemByEntId(xiaotiliyao);
  EXPECT_EQ(copy->itemCount, 7);
  EXPECT_EQ(copy->id, bag.getTreasureIdByEntId(xiaotiliyao));
  EXPECT_EQ(bag.treasuryList[1]->itemCount, 3);
  EXPECT_EQ(bag.getItemNumByEntId(datiliyao), 0);
  EXPECT_FALSE(bag.getItemByEntId(datiliyao));
}

TEST_F(Bag, FragmentsMakeAHeroWhoIsNotThere) {
  const auto owned = hero(10110501);
  const auto kind = owned->config.sysHero;
  const auto fragment = qel::Tools->takeConfigByProperty("config/Data/goods/Item", "instCur", kind["entId"]);
  // Several rows may name this hero, so the one of the fragment type is picked.
  const auto item = std::find_if(fragment.begin(), fragment.end(), [](Row row) { return row.num("type") == fragmentType; });
  ASSERT_NE(item, fragment.end());
  const int entId = int(item->num("entId")), enough = int(kind.num("soulNum"));

  fill({stack(1, entId, enough)});
  EXPECT_FALSE(bag.fragments.at(0)->IsCompose);
  // Nothing is done to the bag here: the fragments become composable merely because the hero is
  // gone.
  qel::KingData->heroSets->remove({1});
  EXPECT_TRUE(bag.fragments.at(0)->IsCompose);
  bag.showFragmentTips = false;
  bag.updateParse(stack(1, entId, enough + 1), 10094);
  EXPECT_TRUE(tips.empty());
  // One piece below the required number takes the mark away again.
  bag.updateParse(stack(1, entId, enough - 1), 10094);
  EXPECT_FALSE(bag.fragments.at(0)->IsCompose);
}

TEST_F(Bag, OffersEquipmentThatTheHeroMayWear) {
  constexpr int kRiders = 31134005, kArchers = 31134007;
  const auto rider = hero(10110501), archer = hero(10110503);
  fill({stack(1, kRiders), stack(2, kSword)});
  const int slot = int(ItemConfig::of(kRiders).slot);
  EXPECT_FALSE(bag.checkEquipByPos(slot, *archer));
  // Both heroes share id 1, so the rider has to be put back before he is asked about.
  hero(10110501);
  EXPECT_THAT(ids(bag.getEquipListByPos(slot, *rider)), ElementsAre(1));
  EXPECT_EQ(bag.getFirstCanPutOnEquipPos(*rider), 1);
  // An equal piece isn't better. The sword beats the lower piece at level 0 but loses to it at
  // level 100.
  EXPECT_FALSE(bag.checkBetterEquipByPos(1, *worn(kSword), *rider));
  EXPECT_TRUE(bag.checkBetterEquipByPos(1, *worn(31111001), *rider));
  EXPECT_FALSE(bag.checkBetterEquipByPos(1, *worn(31111001, 100), *rider)) << "levels count";
  EXPECT_FALSE(bag.checkBetterEquipByPos(slot, *worn(kArchers), *archer));
}

TEST_F(Bag, TellsWhyAPieceCannotBeStrengthened) {
  const auto smithy = [](int level) {
    qel::KingData->BuildingsData->parse({{"buiList", Value::list({{{"casBuiId", 1}, {"buiEntId", tiejiangpu}, {"level", level}}})}}, 10030);
    // Returns the strengthening limit that a smithy of this level allows, for the tests below to
    // compare with the sword's own.
    return int(qel::dataCenter->takeEffect(tiejiangpu, level, "EQUIP_LVUP_MAX").num("para2"));
  };
  const auto why = [&](int level) {
    // The empty entry makes back() valid and yields "" when the check fails without saying why.
    toasts = {""};
    return bag.checkEquipUpLevel(1, {{1, worn(kSword, level)}}, true) ? "can" : toasts.back();
  };
  EXPECT_EQ(why(0), "") << "there is no smithy";
  // The checks run in a fixed order, and each step below clears one obstacle to reach the next:
  // smithy, the sword's own limit, coins, then stones. The first two differ only if the smithy's
  // limit is the lower one, hence the assertion.
  const int own = int(ItemConfig::of(kSword).equip.num("maxStrengLv")), cap = smithy(1);
  ASSERT_LT(cap, own);
  EXPECT_EQ(why(cap), "请您升级铁匠铺！");
  ASSERT_EQ(smithy(7), own);
  EXPECT_EQ(why(own), "装备已达等级上限！") << "a better smithy is of no use to it";
  smithy(100);
  EXPECT_EQ(why(own), "装备已达等级上限！");
  EXPECT_EQ(why(1), "铜币不足！");
  qel::KingData->BaseInfoData->parse({{"moneyNum", 1000000}});
  EXPECT_EQ(why(1), "精炼石不足！");
  fill({stack(1, jinglianshi, 1000)});
  EXPECT_EQ(why(1), "can");
  // Nothing is worn in slot 2, so there is nothing to strengthen.
  EXPECT_FALSE(bag.checkEquipUpLevel(2, {{1, worn(kSword)}}));
}

TEST_F(Bag, FindsBetterGems) {
  fill({stack(1, kGem + 203)});  // type 3, level 4
  const auto type1 = worn(kGem), type3 = worn(kGem + 200);
  const WornItems gems{{1, type1}, {2, type3}};
  EXPECT_TRUE(bag.checkBetterGemByPos(2, type3, gems)) << "its own type may be replaced";
  // The only spare gem is type 3, and that type already sits in hole 2. It can't go into hole 1 as
  // well, until hole 2 is left out of the worn gems.
  EXPECT_FALSE(bag.checkBetterGemByPos(1, type1, gems));
  EXPECT_FALSE(bag.checkChangeableGemByPos(1, type1, gems));
  EXPECT_TRUE(bag.checkChangeableGemByPos(1, type1, {{1, type1}}));
  EXPECT_EQ(bag.getFirstCanPutOnGemPos(), 1);

  const int badge = int(qel::Tools->takeConfigByProperty("config/Data/goods/Gem", "gemType", 11).at(0).num("entId"));
  // fill() removes nothing, so the spare gem has to be cleared away for the badge to be alone.
  bag.treasuryList.clear();
  fill({stack(2, badge)});
  // Badges have a place of their own, 7, and are never offered for hole 1.
  EXPECT_EQ(bag.getFirstCanPutOnGemPos(), 7);
  EXPECT_FALSE(bag.checkChangeableGemByPos(1, type1, {{1, type1}})) << "a badge doesn't fit";
  EXPECT_FALSE(bag.checkGemUpLevel(type1, gems, 1, true));
  EXPECT_THAT(toasts, ElementsAre("当前无可用的宝石"));
}

TEST_F(Bag, TheGemDotNeedsAnOpenSlotOrEnoughMaterial) {
  const auto gem = [](int id, int entId, int count, int exp) { return Value{{"id", id}, {"entId", entId}, {"itemCount", count}, {"gemExp", exp}}; };
  const auto dress = [&](int level, int entId, int exp) { hero(10110501, level)->heroGems = {{1, worn(entId, 0, exp)}}; };
  dress(9, kGem + 3, 27);  // the next level needs 54 more
  // Material counts by its experience: 20 * 1 + 11 * 3 = 53, one short of the 54 needed. With 28
  // instead of 27 already in the gem, 53 are enough.
  fill({gem(1, kGem + 100, 20, 1), gem(2, kGem + 101, 11, 3)});
  EXPECT_FALSE(bag.checkHeroGemRedPoint(1)) << "53 are too few, and level 9 has one hole";
  dress(10, kGem + 3, 27);
  EXPECT_TRUE(bag.checkHeroGemRedPoint(1)) << "another hole";
  dress(9, kGem + 3, 28);
  EXPECT_TRUE(bag.checkHeroGemRedPoint(1)) << "53 are enough";
  // kGem + 8 is type 1 at level 9, so no amount of material helps.
  dress(9, kGem + 8, 0);
  EXPECT_FALSE(bag.checkHeroGemRedPoint(1)) << "at its highest level";
}
}  // namespace data
