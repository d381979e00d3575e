/*
 * Tries the rules by which records fill themselves from messages, on small records made for the
 * purpose. A chest holds one field of each sort: numbers, a plain value, keyed collections, a list
 * and a single record. The tests parse messages into it and look at what was replaced, kept,
 * merged or signalled.
 */
#include "game/Data/CData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace data {
namespace {
// The field fresh stands outside the INTS list, so a fill doesn't touch it, while init clears the
// level before new values come in.
struct Piece : Record<Piece> {
  INTS(id, level)
  TEXTS(name)
  Int fresh;
  void init() override { level.reset(); }
};

struct Rare : Record<Rare, Piece> {
  INTS(shine)
};

struct Chest : Record<Chest> {
  INTS(gold, silver)
  PLAINS(flags)
  Keyed<Piece> kept{this, "kept", "id"};
  Keyed<Piece> cleared{this, "cleared", "id", Keyed<Piece>::kClear};
  // A null from this function leaves the row out, which is how a row without an id is skipped; a
  // row with shine becomes the richer type.
  ListOf<Piece> rows{this, "rows", [](const Value& e) {
    return e["id"].num() == 0 ? nullptr : e.has("shine") ? std::make_shared<Rare>() : std::make_shared<Piece>();
  }};
  One<Piece> best{this, "best"};
  int hooks = 0;
  Chest() { announces({10, 11}); }
  void onParsed(int) override { hooks++; }
};

Value piece(int id, const char* name) { return {{"id", id}, {"name", name}}; }

template <class Map> std::vector<int64_t> keys(const Map& map) {
  std::vector<int64_t> all;
  for (auto& [key, entry] : map) all.push_back(key);
  return all;
}
}  // namespace

TEST(CData, FillsByNameAndTellsAbsentFromZero) {
  Chest chest;
  // The chest has no field userInfo, so the silver inside lands in the chest itself. The hook runs
  // for the nested message as well as the outer one, hence 2.
  chest.parse({{"gold", 0}, {"nobody", 3}, {"userInfo", {{"silver", 7}}}, {"flags", Value::list({1, 2})}, {"best", piece(4, "剑")}});
  EXPECT_TRUE(chest.gold.given());
  EXPECT_EQ(chest.silver, 7) << "a nested message without a place is merged";
  EXPECT_EQ(chest.hooks, 2);
  EXPECT_EQ(chest.best->name, "剑");
  // A table sent for a number field is merged in the same way, so silver becomes 8.
  chest.parse({{"flags", Value::list({3})}, {"gold", {{"silver", 8}}}});
  EXPECT_EQ(chest.flags->size(), 1u) << "a shorter list leaves nothing of the old one";
  EXPECT_EQ(chest.silver, 8);
  EXPECT_FALSE(Chest().gold.given());
}

TEST(CData, CollectionsFollowTheirRules) {
  Chest chest;
  const auto body = [](int a, int b) {
    const auto list = Value::list({piece(a, "a"), piece(b, "b"), {{"name", "no key"}}});
    return Value{{"kept", list}, {"cleared", list}, {"rows", list}};
  };
  chest.parse(body(1, 2));
  EXPECT_FALSE(chest.kept[9]) << "asking plants nothing";
  const auto second = chest.kept.get(2);
  second->level = 9;
  second->fresh = 1;
  // Entry 2 comes again without a level: the object is the same, its level is cleared and fresh
  // survives. Entry 1 stays in kept but goes from cleared.
  chest.parse(body(2, 3));
  EXPECT_THAT(keys(chest.kept), ElementsAre(1, 2, 3));
  EXPECT_THAT(keys(chest.cleared), ElementsAre(2, 3));
  EXPECT_EQ(chest.kept.get(2), second);
  EXPECT_FALSE(second->level.given());
  EXPECT_TRUE(second->fresh.given());
  EXPECT_EQ(chest.rows.size(), 2u);
  chest.parse({{"rows", Value::list({{{"id", 5}, {"shine", 3}, {"name", "c"}}})}});
  EXPECT_EQ(std::dynamic_pointer_cast<Rare>(chest.rows.at(0))->shine, 3);
  EXPECT_EQ(chest.rows[0]->name, "c");
}

TEST(CData, SignalsFireAfterTheFillWithTheNumber) {
  Chest chest;
  SigPairs owner;
  std::vector<int64_t> heard;
  // The number and the gold are packed into one value: 10 * 100 + 5 = 1005 shows that gold was
  // already filled when the signal fired.
  const Slot slot = [&](const Value& body) { heard.push_back(body["MSGID"].num() * 100 + chest.gold); };
  // The chest announces 10 and 11, so the slot on 12 stays silent, as does a fill without a
  // number.
  for (int msgId : {10, 11, 12}) chest.connect(msgId, slot, owner);
  chest.parse({{"gold", 5}}, 10);
  chest.parse({}, 11);
  chest.parse({{"gold", 6}}, 12);
  chest.parse({{"gold", 7}});
  owner.disConnect();
  chest.parse({{"gold", 8}}, 10);
  EXPECT_THAT(heard, ElementsAre(1005, 1105));
}

TEST(CData, NestingHasAnEnd) {
  Value deep{{"gold", 1}};
  // The gold lies a thousand messages deep; the fill gives up before it gets there instead of
  // recursing to the end.
  for (int i = 0; i < 1000; i++) deep = Value{{"userInfo", deep}};
  Chest chest;
  chest.parse(deep);
  EXPECT_FALSE(chest.gold.given());
}
}  // namespace data
