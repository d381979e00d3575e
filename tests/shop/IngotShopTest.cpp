/*
 * Opens the windows of the ingot shop and the limited sale on a test stage and plays the server's
 * side by hand. A test opens a window, feeds it replies or pushes, taps its nodes by name, and
 * compares the shown texts and the requests sent. The noble level is written straight into
 * KingData, so a push has to follow before a window shows its effect.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/Shop/CMainSceneShopBuyUILayer.h"
#include "game/Ui/Shop/CMainSceneShopLayer.h"
#include "game/Ui/Shop/LimitSaleLayer.h"
#include "support/Stage.h"

namespace qel::ui {
/// The ingot shop and the limited sale.
struct IngotShopTest : Stage {
  static constexpr int kPotions = 1102001;  // limits "2,3,3,3,4,4,4,5...", prices "25,50,50,75,75,100,150"

  // Builds a reply with four equal slots, so differences between them on screen come from their
  // place and the noble level. Times are absolute milliseconds.
  static Value sale(int64_t buyLimitTime, int64_t nextFreshTime, int64_t endTime, int64_t status = 0) {
    const Value slot{{"itemId", 30010001}, {"itemNum", 5}, {"orgCash", 100}, {"cash", 40}, {"status", status}};
    return {{"itemList", Value::list({slot, slot, slot, slot})},
            {"buyLimitTime", buyLimitTime},
            {"nextFreshTime", nextFreshTime},
            {"endTime", endTime},
            {"actId", 7}};
  }
};

TEST_F(IngotShopTest, TheDaysPurchasesSetPriceAndLimit) {
  const auto shop = open(make<CMainSceneShopLayer>());
  reply("GetUserShopItem", {{"items", Value::list({{{"shopId", kPotions}, {"num", 2}}})}});
  settle();
  tap(*shop, "btn_military");
  // Two were bought today. Level 0 may buy 2, so nothing is left; level 1 may buy 3, which leaves
  // one at the third price of 50; level 7 may buy 5, which leaves three for 50 + 75 + 75 = 200.
  const struct {
    int vip;
    const char *price, *limit, *cost;
  } cases[] = {{0, "售罄", "今日购买次数已达上限，无法再次购买", "--"}, {1, "50", "今日还可购买1个", "50"}, {7, "50", "今日还可购买3个", "200"}};
  for (auto& [vip, price, limit, cost] : cases) {
    KingData->BaseInfoData->vipLv = vip;
    // The empty list makes the shop draw again for the new level, and the two purchases reported
    // earlier still count.
    push("GetUserShopItemRes", {{"items", Value::list()}});
    EXPECT_EQ(textOf(*shop, "goodsList", "price"), price);
    tap(*shop, "goodsList", "goods1");
    settle();
    const auto window = opened<CMainSceneShopBuyUILayer>(*shop);
    ASSERT_TRUE(window);
    // Four taps would go past what is left in each row, so the number has to stop at the bound.
    for (int i = 0; i < 4; i++) tap(*window, "add_btn");
    EXPECT_EQ(textOf(*window, "infoPanel", "num"), textOf(*window, "numbkg", "num"));
    EXPECT_EQ(textOf(*window, "pricePanel", "info"), cost);
    tick(200);  // the toast goes
    if (vip == 7) {
      tap(*window, "buy_btn");
      EXPECT_EQ(sent("BuyItem")["num"].num(), 3);
      // Buying closes the window by itself. The other rows remove theirs, so that the next
      // opened() finds the new one.
      EXPECT_FALSE(window);
    } else {
      window->remove();
    }
  }
}

TEST_F(IngotShopTest, TheKeypadKeepsTheBound) {
  const auto window = open(make<CMainSceneShopBuyUILayer>(Tools->takeConfig("config/Data/goods/ShopItemIOS", 1102002)));  // 60 a day, 8 each
  tap(*window, "numbkg");
  settle();
  const auto keypad = opened<CKeyBoardLayer>(scene());
  ASSERT_TRUE(keypad);
  // 12 pieces at 8 each cost 96. Empty input afterwards leaves the 12 in place.
  window->setInputTextField(12);
  EXPECT_EQ(textOf(*window, "pricePanel", "info"), "96");
  window->setInputTextField({});
  EXPECT_EQ(window->getInputTextField(), "12");
}

TEST_F(IngotShopTest, TheOtherKeypadSaysWhichLimitHolds) {
  // A left of -1 means there is no daily limit, so the bound of 99 per purchase is named. With 500
  // left the number is still 99, but the text speaks of the day.
  const std::pair<int64_t, const char*> cases[] = {
      {-1, "不能超出商城单次购买上限：99"}, {500, "不能超出今日剩余购买次数:99"}, {30, "不能超出今日剩余购买次数:30"}};
  for (auto& [left, text] : cases) {
    int64_t typed = 0;
    const auto keypad = open(CMainSceneShopKeyBoardLayer(12, left, [&](int64_t number) { typed = number; }));
    // Turns 12 into 120, above each of the bounds. The refused number stays as typed: had it been
    // cut to 99, the backspace would leave 9 and not 12.
    tap(*keypad, "btn_0");
    tap(*keypad, "btn_sure");
    EXPECT_EQ(toast(), text);
    tap(*keypad, "btn_backspace");
    tap(*keypad, "btn_sure");
    EXPECT_EQ(typed, 12);
    tick(200);
  }
}

TEST_F(IngotShopTest, TheSaleRunsThroughItsPeriods) {
  const auto window = open(make<LimitSaleLayer>());
  reply("GetDiscountShopView", sale(now + 5000, now + 9000, now + 60000));
  // sent() takes the request off the record, so a later hasSent() sees only newer ones.
  sent("GetDiscountShopView");
  settle();
  Node& first = named(*window, "item_1");
  EXPECT_EQ(textOf(first, "buy_btn", "info"), "立即购买");
  EXPECT_EQ(textOf(*window, "item_3", "cannot_buy_tip"), "贵族1开启");
  EXPECT_EQ(textOf(*window, "item_4", "name"), "神秘商品");
  KingData->BaseInfoData->vipLv = 1;
  push("VipEvent", {{"vipLv", 1}});
  reply("GetDiscountShopView", sale(now + 5000, now + 9000, now + 60000));
  sent("GetDiscountShopView");
  EXPECT_FALSE(named(*window, "item_3", "cannot_buy_tip").visible());
  tap(first, "buy_btn");
  EXPECT_EQ(sent("BuyDiscountItem")["pos"].num(), 1);
  reply("BuyDiscountItem");
  EXPECT_TRUE(named(first, "buy_frame").visible());

  // 45 ticks make a second. After six of them the buying time of 5 seconds is over and the window
  // asks again, though the refresh at 9 seconds is still to come.
  tick(45 * 6);
  EXPECT_TRUE(hasSent("GetDiscountShopView"));
  // Now buying has already ended and the refresh is 4 seconds away, so two more seconds must pass
  // without a request.
  reply("GetDiscountShopView", sale(now - 1000, now + 4000, now + 60000, 1));
  sent("GetDiscountShopView");
  tick(45 * 2);
  EXPECT_FALSE(hasSent("GetDiscountShopView"));
  EXPECT_EQ(textOf(*window, "item_2", "time_CD", "title"), "下次刷新:");

  push("GetActivityStatusRes", {{"discountShopStatus", 0}});
  // The end told twice may raise one question only; after YES no second button may be left.
  push("GetActivityStatusRes", {{"discountShopStatus", 0}});
  settle();
  tap(scene(), "YESbtn");
  settle();
  EXPECT_FALSE(window);
  EXPECT_FALSE(scene().find("YESbtn"));
}
}  // namespace qel::ui
