/*
 * Tests the parser on small tables written here, and the lookups of Tables on the game's own
 * files. A header gives each column a name and a type and marks the key with "*"; rows are then
 * found by the key as a number or as text. Reading from a missing row gives 0 or "", while a
 * missing table or parameter throws std::out_of_range.
 */
#include "game/Tools/Table.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/Files.h"
#include "game/Tools/Tables.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// The key's type is any, so 3 and "101_1" can stand in one column. The doubled backslash puts the
// two characters \n into the cell, which the parser turns into a line break. Row 0 has nothing but
// its key.
const Table sample("sample",
                   "id*:any\tnum:int\tposRatio:real\tname:text\tprices:any\n"
                   "3\t-5\t1.5\t赵云\\n常山\t5\n"
                   "0\t\t\t\t\n"
                   "101_1\t7\t2\t5\t5,10\n"
                   "102\t\t\t\t1,2;3,A;\n");

std::vector<std::string> names(const Table& table) {
  std::vector<std::string> names;
  for (auto row : table) names.push_back(row.text("name"));
  return names;
}
}  // namespace

TEST(Table, ReadsCellsByName) {
  auto row = sample[3];
  EXPECT_EQ(row.num("num"), -5);
  EXPECT_EQ(row.real("posRatio"), 1.5);
  EXPECT_EQ(row.text("name"), "赵云\n常山");
  EXPECT_EQ(row.text("prices"), "5");
  EXPECT_TRUE(row["prices"].isNumber());
  EXPECT_THAT(row.ids("prices"), ElementsAre(5));
  EXPECT_THAT(sample["101_1"].ids("prices"), ElementsAre(5, 10));
  // A 5 in a text column stays text, though the same 5 in an any column is a number.
  EXPECT_TRUE(sample["101_1"]["name"].isText());
  EXPECT_THAT(sample[0].ids("prices"), IsEmpty());
  // The closing ";" of "1,2;3,A;" adds no empty group, and the values stay texts, so "A" may stand
  // among them.
  EXPECT_THAT(sample[102].groups("prices"), ElementsAre(ElementsAre("1", "2"), ElementsAre("3", "A")));
  EXPECT_THAT(sample[0].groups("prices"), IsEmpty());
  EXPECT_TRUE(sample[0]["num"].isNumber());
  EXPECT_EQ(sample["3"], sample[3]);
}

TEST(Table, AMissReadsAsNothing) {
  // "3x" must not pass for 3: a text key counts as a number only as a whole.
  for (auto miss : {sample[99], sample["99"], sample["3x"], Row()}) {
    EXPECT_FALSE(miss);
    EXPECT_EQ(miss.num("num"), 0);
    EXPECT_EQ(miss.text("name"), "");
    EXPECT_FALSE(miss.has("num"));
  }
  EXPECT_FALSE(sample[3].has("itemDesc"));
}

TEST(Table, LeavesBadLinesOut) {
  const Table table(
      "bad",
      "id*:int\tname:text\n"
      "1\tfirst\n"
      "2\n"
      "x\tno number\n"
      "\n"
      "3\ttoo\tmany\n"
      "1\tagain\n"
      "4\tlast");
  // Left out are the lines with too few or too many cells, the empty one, the key that is no
  // number and the second row of key 1. The last line counts without a line break.
  EXPECT_THAT(names(table), ElementsAre("first", "last"));
  EXPECT_EQ(table[4].text("name"), "last");
  for (auto header : {"", "id:int", "id*", "id*:date", "a*:int\tb*:int", "a*:int\ta:int"})
    EXPECT_FALSE(Table("bad", header + std::string("\n1\t2\n"))[1].has("num")) << header;
}

TEST(Tables, OneTableHasManyPaths) {
  Tables tables;
  auto table = &tables.requireConfig("config/Data/Type");
  // Addresses are compared: dots, slashes and endings all lead to the same object, not to equal
  // copies.
  for (auto path : {"config.Data.Type", "config/Data/Type.tsv", "config/Data/Type.x", "config.Data.Type.tsv"})
    EXPECT_EQ(&tables.requireConfig(path), table) << path;
  for (auto path : {"", "config/Data/none", "config/../config/Data/Type", "/config/Data/Type"})
    EXPECT_THROW(tables.requireConfig(path), std::out_of_range) << path;
}

TEST(Tables, AFileThatCantBeReadGivesWayToTheNext) {
  const std::string update = testing::TempDir() + "update/", name = "src/game/config/Data/main/GoldFood.tsv";
  std::filesystem::create_directories(update + "src/game/config/Data/main");
  // Two columns of one name spoil the header, so this file is found but gives no table.
  std::ofstream(update + name) << "id:int\tid:int\n1\t2\n";
  // With both folders the bad file is met under "src/game/config/" as well as under "config/".
  for (auto& folder : {update, update + "src/game/"}) Files::addSearchPath(folder, true);
  const Table& table = Tables().requireConfig("config/Data/main/GoldFood");
  std::filesystem::remove_all(update);
  EXPECT_GT(table.size(), 0u);
}

TEST(Tables, ThoseReadAheadAreHere) {
  EXPECT_EQ(Tables::configLife.size(), 24u);
  for (auto& path : Tables::configLife) EXPECT_GT(Tables().requireConfig(path).size(), 0u) << path;
}

TEST(Tables, FindsRowsByKeysAndByColumn) {
  Tables tables;
  // Rows come in the order of the keys, and a key without a row is dropped: three keys give two
  // rows.
  auto rows = tables.takeConfig("config/Data/main/FuncUnLock", {10022, 10021, 10001});
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].num("funcId"), 10022);
  rows = tables.takeConfigByProperty("config/Data/main/FuncUnLock", "judgeLv", 5);
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0].num("funcId"), 10017);
}

TEST(Tables, ListsDropPacks) {
  Tables tables;
  auto packs = tables.takeDrokPack(std::vector<int64_t>{40011001, 40019999, 40011002});
  ASSERT_EQ(packs.size(), 3u);
  // An unknown pack keeps its place as an empty list, so results line up with the ids asked for.
  EXPECT_THAT(packs[1], IsEmpty());
  ASSERT_GE(packs[2].size(), 2u);
  EXPECT_EQ(packs[2][0].num("entId"), 40011002);
  EXPECT_LT(packs[2][0].num("Id"), packs[2][1].num("Id"));
}

TEST(Tables, KnowsItemsAndParameters) {
  Tables tables;
  for (auto [item, pieces] : std::map<int64_t, bool>{{32011001, true}, {31312001, true}, {30010021, false}, {99, false}})
    EXPECT_EQ(tables.isItemPieces(item), pieces) << item;
  EXPECT_EQ(tables.getResGain(30010021, 3), Value(3000));
  // An unknown item gives nothing, which differs from a gain of 0.
  EXPECT_TRUE(tables.getResGain(99, 3).isNothing());
  EXPECT_TRUE(tables.getSysParaValue("VIP_SHOP_NEED_VIP").isNumber());
  EXPECT_TRUE(tables.getSysParaValue("ARENA_CASH").isText());
  EXPECT_THROW(tables.getSysParaValue("NONE"), std::out_of_range);
}
