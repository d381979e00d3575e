/*
 * Exercises the quick purchase from price calculation to the server's answer. Each test sets the
 * player's cash, opens a window for an item, taps its buttons and then plays the server by
 * replying, refusing or pushing. The callbacks put the bought counts into one list, so a test can
 * tell a finished purchase from one still waiting.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CFastBuyUseLayer.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "support/Stage.h"

namespace qel::ui {
struct FastBuyTest : Stage {
  static constexpr int64_t kRenameCard = 30010081, kByDay = 30020022;  // 200 each without a limit; once a day for 30
  std::vector<int64_t> bought;
  Ref<CFastBuyLayer> buy(int64_t item) {
    const auto window = CFastBuyLayer::create(item, [this](int64_t count) { bought.push_back(count); });
    settle();
    return window;
  }
};

TEST_F(FastBuyTest, PricesRiseWithTheDaysPurchases) {
  // With several prices, each purchase takes the next one: after 1 bought, 2 more cost 20 + 20 =
  // 40. After 3 bought only the 25 is left, so asking for 3 costs 25. A used up list or a count of
  // 0 has no cost. A single price is flat: 3 times 8 is 24.
  const struct {
    std::vector<int64_t> prices;
    int64_t hasBuy, count;
    std::optional<int64_t> cost;
  } cases[] = {{{10, 20, 20, 25}, 1, 2, 40}, {{10, 20, 20, 25}, 3, 3, 25}, {{10, 20}, 2, 1, {}}, {{10, 20}, 0, 0, {}}, {{8}, 5, 3, 24}, {{8}, 5, 0, 0}};
  for (auto& [prices, hasBuy, count, cost] : cases) { EXPECT_EQ((ShopOffer{.prices = prices, .hasBuy = hasBuy}.cost(count)), cost); }
}

TEST_F(FastBuyTest, BuysWhatThePlayerCanPay) {
  KingData->BaseInfoData->cash = 500;
  const auto window = buy(kRenameCard);
  EXPECT_EQ(textOf(*window, "bkgPanel", "limit"), "不限购");
  tap(*window, "minus_btn");
  // Minus at 1 leaves 1; had it gone to 0, this tap would give 1 and not 2.
  tap(*window, "add_btn");
  EXPECT_EQ(textOf(*window, "numbkg", "num"), "2");
  EXPECT_EQ(textOf(*window, "cost", "num"), "400");
  tap(*window, "buy_use_btn");
  tap(*window, "buy_use_btn");  // waits for the answer
  const Value request = sent("BuyItem");
  EXPECT_EQ(request["num"].num(), 2);
  EXPECT_EQ(request["shopId"].num(), dataCenter->takeShopId(kRenameCard));
  // sent() has taken the first request, so a second one from the double tap would show up here.
  EXPECT_FALSE(hasSent("BuyItem"));
  refuse("BuyItem", 1);
  EXPECT_TRUE(window);
  EXPECT_TRUE(bought.empty());
  tick(120);

  tap(*window, "buy_use_btn");
  reply("BuyItem", {{"num", 2}});
  EXPECT_FALSE(window);
  EXPECT_THAT(bought, testing::ElementsAre(2));
}

TEST_F(FastBuyTest, TheKeypadSetsTheCountWithinTheLimits) {
  KingData->BaseInfoData->cash = 100;
  const auto window = buy(kRenameCard);
  tap(*window, "numbkg");
  settle();
  const auto keypad = opened<CNumKeyboard>(scene());
  ASSERT_TRUE(keypad);
  // The keypad starts from the window's count of 1, so two zeros make 100, one more than the limit
  // allows.
  tap(*keypad, "btn_0");
  tap(*keypad, "btn_0");
  tap(*keypad, "btn_sure");
  EXPECT_EQ(toast(), "每次最多购买99个");
  tick(120);
  tap(*keypad, "btn_backspace");
  tap(*keypad, "btn_sure");
  EXPECT_EQ(textOf(*window, "numbkg", "num"), "10");
  // Ten cards cost 2000 and the player has 100.
  tap(*window, "buy_use_btn");
  EXPECT_EQ(toast(), "您的元宝不足!");
}

TEST_F(FastBuyTest, TheDaysLimitShutsThePurchase) {
  KingData->BaseInfoData->cash = 1000;
  const auto open = buy(kByDay);
  EXPECT_EQ(textOf(*open, "bkgPanel", "limit"), "今日还可购买1个");
  tap(*open, "add_btn");
  EXPECT_EQ(textOf(*open, "numbkg", "num"), "1");
  open->remove();
  // The day's count changes after the first window has closed, so the second one must read it when
  // it opens.
  push("BuyItemRes", {{"shopId", dataCenter->takeShopId(kByDay)}, {"num", 1}});
  const auto window = buy(kByDay);
  EXPECT_EQ(textOf(*window, "bkgPanel", "limit"), "今日购买次数已达上限");
  EXPECT_EQ(textOf(*window, "cost", "num"), "--");
  tap(*window, "numbkg");
  EXPECT_FALSE(opened<CNumKeyboard>(scene()));
  tap(*window, "buy_use_btn");
  EXPECT_EQ(toast(), "今日购买次数已达上限!");
}

TEST_F(FastBuyTest, BuysOneAndUsesIt) {
  KingData->BaseInfoData->cash = 200;
  const auto window = CFastBuyUseLayer::create(kRenameCard, [this](int64_t count) { bought.push_back(count); });
  settle();
  tap(*window, "buy_use_btn");
  reply("BuyItem", {{"num", 1}});
  EXPECT_EQ(sent("UseItem")["entId"].num(), kRenameCard);
  // The callback waits for the answer to UseItem, not for the purchase.
  EXPECT_TRUE(bought.empty());
  reply("UseItem");
  EXPECT_THAT(bought, testing::ElementsAre(1));
  EXPECT_FALSE(window);
}
}  // namespace qel::ui
