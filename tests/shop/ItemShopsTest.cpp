/*
 * Checks the four item shops that share one window, each opened by the name of its tab. A test
 * sets the player's purse and level, answers the view request, then taps goods and confirms the
 * question that opens. A purchase the purse cannot cover must end in a hint with no request, so
 * tests look at what was not sent as well. Goods are often named by their place in the list and
 * not by their item id.
 */
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/GameTime.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Shop/CMysteryShop.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

namespace qel::ui {
namespace ent = config::EntityName;

/// The shops for hero souls, silver, gold and nobles.
struct ItemShopsTest : Stage {
  static constexpr int kFragments = 10000001;                 // 5 for 80 hero souls
  static constexpr int kSilverGoods = 1001, kDear = 1036;     // "200,300,400,600", discount "2,3,4,6"; one for 300

  // Fills the bag with a single entry, so the count is all the hero souls the player has.
  void haveSouls(int64_t count) {
    KingData->BagData->parse({{"treasuryList", Value::list({{{"id", 1}, {"entId", ent::jianghun}, {"itemCount", count}}})}}, 10068);
  }
  Ref<CMysteryShop> openShop(const char* tab) {
    KingData->BagData->parsed = true;
    return open(make<CMysteryShop>(Value::list({true, tab})));
  }
  static Value slot(int64_t id, int64_t left = 4, int64_t status = 0) { return {{"shopItemId", id}, {"status", status}, {"leftNum", left}}; }
  // The goods join the further fields and the whole goes under "shop". The silver, gold and noble
  // views are answered without that wrapper.
  static Value heroSouls(Value::List slots, Value::Table more = {}) {
    more.push_back({"shopItemList", Value::list(std::move(slots))});
    return {{"shop", Value::table(std::move(more))}};
  }
  /// Presses the button of the open question about a purchase.
  void confirm(Node& shop) {
    // The question has to be on screen before it can be found, so this settles first.
    settle();
    const auto question = opened<CBuyConfirm>(shop);
    ASSERT_TRUE(question);
    tap(*question, "buy_btn");
  }
};

TEST_F(ItemShopsTest, BuysAtTheNextPrice) {
  KingData->BaseInfoData->junGong = 300;
  const auto shop = openShop("yinbi");
  // The goods have four prices. With 3 of 4 left one is sold, so the second price of 300 holds;
  // with none left the last one, 600, stays on show. One refresh done leaves one of the two free
  // ones.
  reply("GetSilverShopView", {{"shopItemList", Value::list({slot(kSilverGoods, 3), slot(kSilverGoods, 0), slot(kDear, 1)})}, {"refreshNum", 1}});
  settle();
  Node& panel = named(*shop, "Panel_2_yinbi");
  Node& goods = named(panel, "goods1");
  EXPECT_EQ(textOf(goods, "price"), "300");
  EXPECT_EQ(textOf(goods, "AtlasLabel_1"), "3");
  EXPECT_EQ(textOf(panel, "goods2", "price"), "600");
  EXPECT_EQ(textOf(panel, "time"), "1");

  tap(goods);
  confirm(*shop);
  // The 300 in the purse just cover the price, and the place counts from 0 here.
  EXPECT_EQ(sent("buySiverItem")["pos"].num(), 0);
  tap(goods);  // nothing opens before the answer
  settle();
  EXPECT_FALSE(opened<CBuyConfirm>(*shop));
  reply("buySiverItem", {{"pos", 0}});
  EXPECT_TRUE(named(goods, "sold").visible());

  KingData->BaseInfoData->junGong = 299;
  // Node names repeat in each row, so the third goods are the "goods1" of the last row. They cost
  // 300, one more than the player has now.
  tap(*named(panel, "goodsList", "goods1").parent()->parent()->childList().back(), "goods1");
  confirm(*shop);
  EXPECT_FALSE(hasSent("buySiverItem"));
  EXPECT_EQ(toast(), "银币不足，参与封地和国战活动可获得银币");
}

TEST_F(ItemShopsTest, RefreshesAreFreeAtFirst) {
  const auto shop = openShop("gold");
  reply("GetGoldMineShopView", {{"refreshNum", 0}});
  settle();
  Node& panel = named(*shop, "Panel_3_gold");
  EXPECT_EQ(textOf(panel, "time"), "2");
  // After two refreshes the free ones are used up and the next costs 10, after three 20. The price
  // does not rise evenly: after nine it is 100.
  const std::pair<int, const char*> costs[] = {{2, "10"}, {3, "20"}, {9, "100"}};
  for (auto& [done, price] : costs) {
    tap(panel, "btn_renovate");
    reply("RefreshGoldMineShop", {{"refreshNum", done}});
    EXPECT_FALSE(named(panel, "CD").visible());
    EXPECT_EQ(textOf(panel, "cost", "num"), price);
  }
}

TEST_F(ItemShopsTest, HeroSoulsLeadToTheirSources) {
  const auto shop = openShop("wuhun");
  // One soul short of the price of 80. The purchase leads to the list of sources, which has to be
  // closed before the goods can be tapped again; with 80 it goes through.
  haveSouls(79);
  reply("GetShopItemView", heroSouls({slot(kFragments)}));
  settle();
  tap(*shop, "goods1");
  confirm(*shop);
  EXPECT_FALSE(hasSent("BuyShopIem"));
  settle();
  const auto sources = opened<CItemFromDialog>(scene());
  ASSERT_TRUE(sources);
  sources->remove();
  haveSouls(80);
  tap(*shop, "goods1");
  confirm(*shop);
  // The request carries the place of the goods, counted from 1, and not the id 10000001.
  EXPECT_EQ(sent("BuyShopIem")["shopId"].num(), 1);
}

TEST_F(ItemShopsTest, AQuestionGoesWithItsGoods) {
  const auto shop = openShop("wuhun");
  reply("GetShopItemView", heroSouls({slot(kFragments)}));
  settle();
  tap(*shop, "goods1");
  settle();
  ASSERT_TRUE(opened<CBuyConfirm>(*shop));
  // Other goods now stand in the same place. As a purchase names the place, a question left open
  // would buy something the player was not asked about.
  push("GetShopItemViewRes", heroSouls({slot(kFragments + 1)}));
  eventManager->sendEvent("BagDataUpdate");
  EXPECT_FALSE(opened<CBuyConfirm>(*shop));
}

TEST_F(ItemShopsTest, TheCoolDownHasALimit) {
  const auto shop = openShop("wuhun");
  const auto shown = [&](int64_t seconds) {
    // The extra half second keeps the remaining time clear of the border, so time passing during
    // the test cannot tip a case over.
    push("GetShopItemViewRes", heroSouls({slot(kFragments)}, {{"cd", now + seconds * 1000 + 500}}));
    eventManager->sendEvent("BagDataUpdate");
    return std::string(named(*shop, "Panel_1_wuhun", "btn_renovate").visible() ? "refresh" : "") + (named(*shop, "btn_resetting").visible() ? "reset" : "") +
           (named(*shop, "CD").visible() ? " in time" : "");
  };
  EXPECT_EQ(shown(-5), "refresh");
  // Level 0 may let 20 minutes pile up and still refresh; one second more brings the reset button.
  // Level 12 reaches 44 minutes, and level 40, beyond the end of the table, keeps that limit.
  EXPECT_EQ(shown(20 * 60), "refresh in time");
  EXPECT_EQ(shown(20 * 60 + 1), "reset in time");
  KingData->BaseInfoData->vipLv = 12;
  EXPECT_EQ(shown(44 * 60), "refresh in time");
  KingData->BaseInfoData->vipLv = 40;  // the last limit holds
  EXPECT_EQ(shown(44 * 60 + 1), "reset in time");
}

TEST_F(ItemShopsTest, SpecialGoodsAreNotRefreshedAwayUnasked) {
  const auto shop = openShop("wuhun");
  reply("GetShopItemView", heroSouls({slot(10001001), slot(10002001), slot(10003001), slot(10004001, 1, 1)}, {{"luck", 10000}, {"isFullLuck", 1}}));
  settle();
  EXPECT_TRUE(named(*shop, "blessfull_Panel").visible());
  EXPECT_TRUE(named(*shop, "heart_full").visible());
  Node& refresh = named(*shop, "Panel_1_wuhun", "btn_renovate");
  tap(refresh);
  settle();
  // The tap alone only raises a question, and the request follows the YES.
  EXPECT_FALSE(hasSent("FreashShopIems"));
  tap(scene(), "YESbtn");
  settle();
  EXPECT_TRUE(hasSent("FreashShopIems"));
  reply("FreashShopIems", heroSouls({slot(kFragments)}, {{"luck", 0}}));
  EXPECT_FALSE(named(*shop, "blessfull_Panel").visible());
}

TEST_F(ItemShopsTest, MidnightBringsNewGoods) {
  // Starts 1.5 seconds before midnight, so the two seconds ticked below cross it.
  now = GameTime(now).midnight() - 1500;
  tick();
  const auto shop = openShop("yinbi");
  reply("GetSilverShopView", {{"shopItemList", Value::list({slot(kSilverGoods)})}});
  // Takes the first request off the record, so the check at the end can only see the one midnight
  // brings.
  sent("GetSilverShopView");
  tick(45 * 2);
  EXPECT_EQ(toast(), "银币商店已刷新");
  EXPECT_TRUE(hasSent("GetSilverShopView"));
}

TEST_F(ItemShopsTest, TheNobleShopOpensAtItsLevel) {
  // Below the level needed the tab is hidden, and asking for it opens the hero soul shop instead.
  auto shop = openShop("vip");
  EXPECT_TRUE(hasSent("GetShopItemView"));
  EXPECT_FALSE(named(*shop, "btn_3_VIP").visible());
  shop->remove();
  KingData->BaseInfoData->vipLv = 6;
  haveSouls(5000);
  shop = openShop("vip");
  reply("GetVipShopView", {{"shopItemList", Value::list({slot(1001, 1)})}});
  settle();
  EXPECT_TRUE(named(*shop, "btn_3_VIP").visible());
  tap(*shop, "Panel_3_VIP", "goods1");
  confirm(*shop);
  // The 5000 souls look sufficient here, so it is the server's refusal that opens the list of
  // sources.
  refuse("buyVipItem", 1146);
  settle();
  EXPECT_TRUE(opened<CItemFromDialog>(scene()));
}
}  // namespace qel::ui
