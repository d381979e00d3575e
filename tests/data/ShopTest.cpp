/*
 * Checks the shops, the noble state and the tavern: what a message adds, replaces or clears, and
 * how entries are joined with rows of the configuration tables. Where a test needs a row that
 * exists, it takes the id from the tables rather than writing it down. The shop and tavern records
 * belong to the fixture, so nothing carries over between tests.
 */
#include "World.h"
#include "game/Data/CModelData.h"
#include "game/Data/CTrainningData.h"

using testing::ElementsAre;
using testing::Key;

namespace data {
namespace {
struct Shops : World {
  CModelData model;
  // Bound to a record inside model, so it has to be declared after it.
  CMysteryShopData& shop = *model.MysteryShopData;
  CWineHouseData tavern;
  static Row first(const char* table) { return qel::Tools->takeConfig(std::string("config/Data/") + table).at(0); }
  static Value slot(int64_t shopItemId, int leftNum = 2) { return {{"shopItemId", shopItemId}, {"status", 0}, {"leftNum", leftNum}}; }
};
}  // namespace

TEST_F(Shops, CountWhatWasBoughtToday) {
  auto& items = model.ShopData->items;
  std::vector<int64_t> fired;
  // The listener sees the body as sent, so it reports the 2 just bought and not the new total.
  model.ShopData->connect(10066, [&](const Value& body) { fired.push_back(body["num"].num()); });
  const auto bought = [](int id, int num) { return Value{{"shopId", id}, {"num", num}}; };
  model.ShopData->parse({{"items", Value::list({bought(2, 3), bought(3, 1)})}}, 10064);
  // A list sets the count of the items it names, and a single purchase adds to it: item 2 goes
  // from 3 to 4 and then to 6. Item 3 is not named again and keeps its 1, and item 5 begins at 2.
  model.ShopData->parse({{"items", Value::list({bought(2, 4)})}}, 10064);
  for (int id : {2, 5}) model.ShopData->parse(bought(id, 2), 10066);
  EXPECT_TRUE(items.get(2)->num == 6 && items.get(3)->num == 1 && items.get(5)->num == 2);
  EXPECT_THAT(fired, ElementsAre(2, 2));
}

TEST_F(Shops, NobleStateArrivesUnasked) {
  int fired = 0;
  model.VipData->connect(10138, [&] { fired++; });
  // Only vipEventparse is called here, with no request before it; it must both fill vipinfo and
  // call the listener.
  model.VipData->vipEventparse({{"vipLv", 3}, {"reward", 5}}, 10138);
  EXPECT_TRUE(model.VipData->vipinfo->vipLv == 3 && fired == 1);
}

TEST_F(Shops, GoodsAreReadyToBeShown) {
  const auto silver = first("goods/silvershopitem");
  shop.shopId = 2;
  // The tables have no goods for slot 1, so just the silver item is left to be shown.
  shop.parse({{"shopItemList", Value::list({slot(1), slot(silver.num("id"))})}, {"refreshNum", 4}}, 10798);
  ASSERT_EQ(shop.config.shopItemList.size(), 1u) << "unknown goods are left out";
  const auto& goods = shop.config.shopItemList[0];
  EXPECT_EQ(goods.itemName, qel::Tools->getItemConfig(silver.num("itemId")).text("itemName"));
  EXPECT_EQ(goods.pos, 1);
  // Only the first of these finds goods: leftNum goes from 2 to 1 and status to 1. Positions 9 and
  // -1 lie outside the list and must change nothing.
  for (int pos : {1, 9, -1}) shop.update({{"pos", pos}}, 10800);
  shop.update({{"pos", 1}}, 10826);  // of another shop
  EXPECT_TRUE(shop.config.shopItemList[0].status == 1 && shop.config.shopItemList[0].leftNum == 1);

  // Ends up as the last row of group 1, whose itemId is looked up among the heroes instead of the
  // items.
  Row hero;  // sold whole
  for (auto row : qel::Tools->takeConfig("config/Data/goods/mysticshopitem"))
    if (row.num("groupId") == 1) hero = row;
  // The goods now come inside "shop", so they belong to the nested record, and the outer list and
  // refreshNum from the message before must be gone.
  shop.parse({{"shop", {{"isFullLuck", 1}, {"luck", 7}, {"shopItemList", Value::list({slot(hero.num("shopItemId"))})}}}}, 10144);
  EXPECT_TRUE(shop.config.shopItemList.empty() && !shop.refreshNum.given());
  EXPECT_EQ(shop.shop->config.shopItemList.at(0).itemName, qel::Tools->takeConfig("config/Data/hero/SysHero", hero["itemId"]).text("name"));
  // A body without isFullLuck clears it, whereas luck stays at 7 when it is left out.
  shop.parse({{"shop", {{"cd", 5}}}}, 10148);
  EXPECT_TRUE(!shop.shop->isFullLuck.given() && shop.shop->luck == 7);
}

TEST_F(Shops, TavernShowsTheLastRecruits) {
  const auto hero = first("hero/SysHero");
  const auto id = hero["entId"], soul = hero["soulEntId"];
  tavern.parse({{"isFirst", 1}, {"barList", Value::list({{{"type", 3}, {"cd", 9}, {"countryId", 2}}})}}, 10100);
  // Patches the bar of type 3: luck comes in, countryId stays from the list before, and cd is
  // dropped because this body has none. Of the three chips the last one names an entId without a
  // hero and is left out, which makes two.
  tavern.parse({{"type", 3},
                {"luck", 4},
                {"ten", 1},
                {"entIds", Value::list({id, id})},
                {"chips", Value::list({{{"type", 1}, {"entId", id}, {"num", 1}}, {{"type", 2}, {"entId", soul}, {"num", 5}}, {{"type", 1}, {"entId", 1}}})}},
               10102);
  const auto& bar = *tavern.barList.get(3);
  EXPECT_TRUE(bar.luck == 4 && bar.countryId == 2 && !bar.cd.given()) << "free at once";
  ASSERT_EQ(tavern.config.chipAndHeros.size(), 2u);
  // The soul's id leads to the same hero row as the hero's own id, with the 5 of its chip.
  EXPECT_TRUE(tavern.config.chipAndHeros[1].row == hero && tavern.config.chipAndHeros[1].num == 5);
  // Neither "ten" nor "chips" is sent this time, so both must be empty again, while isFirst
  // survives from message 10100.
  tavern.parse({{"type", 1}, {"entIds", Value::list({id})}}, 10102);
  EXPECT_THAT(tavern.config.hiredheros, ElementsAre(hero)) << "nothing is left of the recruits before";
  EXPECT_TRUE(tavern.config.chipAndHeros.empty() && !tavern.ten && tavern.isFirst == 1);
}

TEST_F(Shops, TavernKeepsCardsAndChips) {
  const auto card = [](int id) { return Value{{"entId", id}, {"num", 3}}; };
  int fired = 0;
  for (int msgId : {10106, 10110}) tavern.connect(msgId, [&] { fired++; });
  tavern.parse({{"heroChipList", Value::list({card(8)})}}, 10108);
  tavern.parse({{"hcardList", Value::list({card(30010001), card(30010002)})}}, 10104);
  EXPECT_EQ(tavern.config.cardList.at(1).num, 3);
  // Takes the named cards away; 30010001 is held and goes, 1 is not held and is passed over.
  tavern.updateParse({{"entIds", Value::list({30010001, 1})}}, 10106);
  EXPECT_EQ(tavern.config.cardList.size(), 1u);
  // The chip entry 8 is used up and leaves its list, and num is kept on the tavern itself.
  tavern.updateParse({{"entId", 8}, {"num", 30}, {"isCard", 1}, {"sysHeroId", 1}}, 10110);
  EXPECT_TRUE(tavern.heroChipList.empty() && tavern.num == 30 && tavern.hcardList.size() == 1);
  EXPECT_EQ(fired, 2);
}
}  // namespace data
