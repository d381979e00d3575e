/*
 * Sends numbered messages through a message center and checks which shared records they reach.
 * Each test has a center of its own, and the records are those World made, unless a listener
 * replaces them midway.
 */
#include "World.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CWorldMapData.h"
#include "game/Tools/MsgCenter.h"

namespace data {
namespace {
struct Routes : World {
  CMsgCenter center;
  void get(int number, Value body = Value::table()) { center.onMessage(CSockMessage(uint32_t(number), std::move(body))); }
};
}  // namespace

TEST_F(Routes, EntriesThatAreNotHeldAreLeftAlone) {
  // Each routed number gets no value, an empty table, and ids of entries that were never loaded;
  // none may create one.
  for (auto& route : CMsgCenter::routes())
    for (auto number : route.numbers)
      for (auto& body : {Value(), Value::table(), Value{{"cityId", 3}, {"heroId", 3}, {"pid", 3}}}) get(int(number), body);
  EXPECT_TRUE(qel::WorldMapData->citys.empty() && qel::KingData->heroSets->heroList.empty() && qel::WarData->RiskData->parentList.empty());
}

TEST_F(Routes, EachShopIsFilledByItsOwnMessages) {
  auto& shop = *qel::ModelData->MysteryShopData;
  for (auto [number, shopId] : {std::pair(10798, 2), {10824, 3}, {10802, 4}, {11010, 2}, {11012, 3}, {10806, 4}}) {
    get(number, {{"refreshNum", number}});
    EXPECT_TRUE(shop.shopId == shopId && shop.refreshNum == number);
  }
}

TEST_F(Routes, TheStateMayBeReplacedMeanwhile) {
  const std::weak_ptr<CKingData> before = qel::KingData;
  int heard = 0;
  // The first event already drops the record being parsed, yet the remaining events must still
  // arrive.
  qel::eventManager->listen("HeroInfoUpdate", [&] { ++heard, makeRoots(); });
  get(10070, {{"heroList", Value::list({{{"heroId", 1}}, {{"heroId", 2}}})}});
  EXPECT_EQ(heard, 3);
  EXPECT_TRUE(before.expired() && qel::KingData->heroSets->heros.empty());
}
}  // namespace data
