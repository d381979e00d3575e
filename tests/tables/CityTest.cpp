/*
 * Checks the game's own tables of entities, level costs, level conditions and effects through one
 * shared Tables object. The helpers turn an entity and a level into the keys of those tables, so
 * that the tests can ask by entity and level. Some tests compare single rows with known values;
 * others walk whole tables in search of levels that can't be reached or bring nothing.
 */
#include <gmock/gmock.h>

#include "game/Tools/Tables.h"
#include "game/config/EntityName.h"

using namespace qel::config;

namespace {
Tables tables;

// Entity 10910001 at level 3 gives "10910001_3".
std::string at(int64_t entity, int64_t level) { return std::to_string(entity) + "_" + std::to_string(level); }
std::vector<Row> costs(int64_t entity, int64_t level) { return tables.takeIndexed("config/Data/main/EntityConsume", at(entity, level)); }
std::vector<Row> limits(int64_t entity, int64_t level) { return tables.takeIndexed("config/Data/main/EntityLimit", at(entity, level)); }

/// The effect definition of a level.
Row effect(int64_t entity, int64_t level, const std::string& type) {
  auto key = std::to_string(entity) + "," + std::to_string(level) + "," + type;
  // Takes two steps: a key such as "10901081,1,TYPE", with commas here, finds the row that links
  // to the effect, and its effId finds the definition.
  return tables.takeConfig("config/Data/main/EffectDefine", tables.takeConfig("config/Data/main/EntityEffect", key).num("effId"));
}

/// What a level costs of one entity.
int64_t price(int64_t entity, int64_t level, int64_t paid) {
  // The first row that asks for the paid entity counts. A level that doesn't cost it gives 0,
  // which passes any upper limit in the tests below.
  for (auto row : costs(entity, level))
    if (row.num("needEntId") == paid) return row.num("needEntNum");
  return 0;
}
}  // namespace

TEST(Entities, AreDescribedByTheTableOfTheirKind) {
  struct {
    int64_t id;
    const char *type, *column, *text;
  } cases[] = {
      {EntityName::tongbi, "RESOURCE", "resName", "铜币"},       {EntityName::guanfu, "BUILDING", "buiName", "太守府"},
      {EntityName::yuanbao, "PARTY", "partyName", "元宝"},       {10901081, "TECH", "techName", "虎翼阵"},
      {10910001, "GUILD_TECH", "techName", "铜币增产"},          {11600004, "SYS_BUILDER", "builderName", "瑶姬"},
      {EntityName::xiaotiliyao, "ITEM", "itemName", "小体力药"},
  };
  for (auto& one : cases) {
    // The kind decides which columns the row has, so each case brings the name of its own text
    // column.
    auto [row, type] = tables.takeEntityConfig(one.id);
    EXPECT_EQ(type, one.type);
    EXPECT_EQ(row.text(one.column), one.text);
  }
  auto [row, type] = tables.takeEntityConfig(99);
  EXPECT_FALSE(row);
  EXPECT_EQ(type, "");
}

TEST(Levels, OfTheMainBuilding) {
  ASSERT_EQ(costs(EntityName::guanfu, 1).size(), 2u);
  EXPECT_EQ(price(EntityName::guanfu, 1, EntityName::shijian), 98);
  auto limit = limits(EntityName::guanfu, 6);
  ASSERT_EQ(limit.size(), 1u);
  EXPECT_EQ(limit[0].num("needEntId"), EntityName::chengchi);
  EXPECT_EQ(limit[0].num("needLevel"), 2);
  // A level without rows gives an empty list, not an error.
  EXPECT_TRUE(costs(EntityName::guanfu, 101).empty());
  EXPECT_TRUE(limits(EntityName::guanfu, 101).empty());
}

// Without a condition a level can never be started, and a price above what the stores hold can never be paid.
TEST(Levels, CanAllBeReached) {
  std::map<int64_t, int64_t> highest;
  for (auto row : tables.takeConfig("config/Data/main/Building"))
    if (row.text("castleType") == "main") highest[row.num("entId")] = row.num("maxLevel");
  // Technologies are taken without a filter, while buildings count only if their castleType is
  // "main".
  for (auto row : tables.takeConfig("config/Data/main/Technology")) highest[row.num("entId")] = row.num("maxLevel");
  for (auto [entity, levels] : highest) {
    for (int64_t level = 1; level <= levels; ++level) {
      SCOPED_TRACE(at(entity, level));
      auto conditions = limits(entity, level);
      // Must hold before conditions[0] is read. A failure here ends the whole test, not just this
      // level.
      ASSERT_FALSE(conditions.empty());
      ASSERT_FALSE(costs(entity, level).empty());
      auto need = conditions[0];
      EXPECT_LE(need.num("needLevel"), 100);
      // the main building's level by then
      auto office = std::max<int64_t>(1, entity == EntityName::guanfu ? level - 1 : need.num("needLevel"));
      // What a level costs must fit the stores at the time of paying. The main building pays for
      // level 5 while it stands at 4; for its level 1 the maximum turns 0 into 1. Other entities
      // go by the level that their first condition asks for.
      EXPECT_LE(price(entity, level, EntityName::tongbi), effect(EntityName::guanfu, office, "MONEY_CAPACITY").num("para2"));
      EXPECT_LE(price(entity, level, EntityName::mucai), effect(EntityName::guanfu, office, "BRONZE_CAPACITY").num("para2"));
    }
  }
}

TEST(Levels, OfAcademyTechnologiesHaveAnEffect) {
  // A "Formation" row fails the inner loop's condition at level 1 and so is passed over whole.
  for (auto row : tables.takeConfigByProperty("config/Data/main/Technology", "target", 0))
    for (int64_t level = 1; level <= row.num("maxLevel") && row.text("techType") != "Formation"; ++level)
      EXPECT_GT(effect(row.num("entId"), level, row.text("effTypeId")).num("para1"), 0) << at(row.num("entId"), level);
}

TEST(Levels, OfGuildTechnologiesGoOnWithoutAGap) {
  // The step stands first in the key: step(1, 5) looks for "5_10910001_1". With no such row, at(0)
  // throws and the test fails.
  auto step = [](int level, int n) { return tables.takeIndexed("config/Data/main/GuildTechExpProgress", std::to_string(n) + "_" + at(10910001, level)).at(0); };
  EXPECT_EQ(step(0, 5).num("maxExp"), 6000);
  EXPECT_EQ(step(0, 5).text("techDes"), "升级增加5%铜币");
  EXPECT_EQ(step(1, 1).num("para1"), 12);
  EXPECT_EQ(step(1, 5).num("maxExp"), 27000);
  // Each step starts at the experience where the one before it ends.
  EXPECT_EQ(step(10, 5).num("minExp"), step(10, 4).num("maxExp"));
}
