/*
 * Covers the windows where money is spent and where its rewards are claimed: recharge, month
 * cards, first purchase, noble gifts and noble packs. Tests feed noble data by a push or a view
 * reply and card data through monthCards, then read the rows and buttons drawn from it. Claimed
 * rewards travel as bit masks in which the lowest bit stands for level 1, and several expectations
 * rest on decoding them.
 */
#include "BuildConfig.h"
#include "engine/Device.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CVipData.h"
#include "game/Ui/MainCity/MonthCards.h"
#include "game/Ui/Shop/CNobleSys.h"
#include "game/Ui/Shop/CVipShop.h"
#include "game/Ui/Shop/FirstBuy.h"
#include "game/Ui/Shop/MonthCard.h"
#include "game/Ui/Shop/RechargeLayer.h"
#include "support/Stage.h"
#include "support/Texts.h"

namespace qel::ui {
/// Money and what it brings.
struct RechargeTest : Stage {
  RechargeTest() { monthCards::provide(); }
  // The card data lives outside the fixture, so it is emptied here to keep it from reaching the
  // next test.
  ~RechargeTest() override { monthCards::parseMonthCardData({}); }

  // Opening the window sends the request, so the reply can only be given afterwards.
  Ref<RechargeLayer> openRecharge(Value bought = {}) {
    const auto window = open(make<RechargeLayer>());
    reply("GetRechargeView", {{"buyIdList", std::move(bought)}});
    settle();
    return window;
  }
  static std::vector<std::string> offers(Node& window, std::string_view name) { return texts(named(window, "infoListView"), name); }
  // Parsing alone does not tell open windows; the event makes them draw the new cards.
  void cards(Value::List list) {
    monthCards::parseMonthCardData(Value::list(std::move(list)));
    eventManager->sendEvent("onMonthCardUpdate");
  }
  static constexpr int64_t kDay = 86400000;
};

TEST_F(RechargeTest, OffersWhatIsStillToBeHad) {
  push("VipEvent", {{"vipLv", 0}, {"totalCash", 10}});
  // Id 4 counts as bought, so the fourth row offers the usual bonus of 15, while the third still
  // has its extra for a first purchase.
  auto window = openRecharge(Value::list({4}));
  const size_t all = offers(*window, "title").size();
  EXPECT_EQ(all, 9u);
  EXPECT_EQ(offers(*window, "info")[2], "首次购买额外赠送60元宝");
  EXPECT_EQ(offers(*window, "info")[3], "额外赠送15元宝");
  EXPECT_EQ(offers(*window, "cost")[3], "30");
  window->remove();

  // The timed card stays on offer and shows its 3 days left. The second has no end, so there is
  // nothing more to buy and its row goes.
  cards({{{"type", 1}, {"startTime", now}, {"endTime", now + 3 * kDay}}, {{"type", 2}, {"startTime", now}}});
  window = openRecharge();
  EXPECT_EQ(offers(*window, "title").size(), all - 1);
  EXPECT_EQ(offers(*window, "info")[0], "生效中,剩余3天");
}

TEST_F(RechargeTest, TheBarFollowsTheNobleLevel) {
  auto window = openRecharge();
  reply("GetVipView", {{"vipinfo", {{"vipLv", 0}, {"totalCash", 10}}}});
  EXPECT_EQ(textOf(*window, "VIPLoadingBarbkg", "numCount"), "10/60");
  EXPECT_EQ(textOf(*window, "barPanel", "money"), "50");
  EXPECT_EQ(textOf(*window, "barPanel", "info3"), "贵族1");
  EXPECT_FALSE(named(*window, "red_point").visible());
  push("VipEvent", {{"vipLv", 2}, {"totalCash", 600}, {"reward", 1}});
  // The bar starts anew at each level: level 2 begins at 500, so a total of 600 shows 100 of the
  // 500 up to the next. The reward mask 1 covers level 1 only, so the gift of level 2 still lights
  // the red point.
  EXPECT_EQ(textOf(*window, "VIPLoadingBarbkg", "numCount"), "100/500");
  EXPECT_TRUE(named(*window, "red_point").visible());
  const int64_t last = Tools->takeConfig("config/Data/main/VipLv", 12).num("needCash");
  // 4095 has its lowest twelve bits set, so each gift is claimed. With no next level the bar shows
  // just the 7 above the last threshold.
  push("VipEvent", {{"vipLv", 12}, {"totalCash", last + 7}, {"reward", 4095}});
  EXPECT_EQ(textOf(*window, "VIPLoadingBarbkg", "numCount"), "7");
  EXPECT_TRUE(named(*window, "full_tip").visible());
  EXPECT_FALSE(named(*window, "VIPlevel_next").visible());
}

TEST_F(RechargeTest, CardsAreClaimedOnceADay) {
  cards({{{"type", 1}, {"startTime", now}, {"endTime", now + 30 * kDay}}});
  const auto window = open(make<MonthCard>());
  Node& month = named(*window, "month_card_Panel");
  EXPECT_EQ(textOf(month, "time_count", "num"), "30");
  tap(month, "get_btn");
  tap(month, "get_btn");  // waits for the answer
  EXPECT_EQ(sent("GainMoonCardAward")["rechargeId"].num(), 1);
  EXPECT_FALSE(hasSent("GainMoonCardAward"));
  cards({{{"type", 1}, {"startTime", now}, {"endTime", now + 30 * kDay}, {"gainTime", now}}});
  EXPECT_TRUE(named(month, "got_mark").visible());
  EXPECT_TRUE(named(*window, "forever_card_Panel", "buy_btn").visible());

  Value cleared;
  eventManager->listen("refreshRedPoint", [&](const Value& point) { cleared = point; });
  // Closing the window is what clears the red point, so the listener has to be in place before.
  window->remove();
  EXPECT_EQ(cleared["name"].text(), "yueka");
}

TEST_F(RechargeTest, TheFirstGiftHasThreeStates) {
  KingData->BaseInfoData->firstRecharge = 0;
  const auto window = open(make<FirstBuy>());
  // Joins the names of the visible nodes, so comparing with one name also proves that the other
  // two are hidden.
  const auto shown = [&] {
    std::string names;
    for (const char* name : {"charge_btn", "get_btn", "got_mark"})
      if (named(*window, name).visible()) names += name;
    return names;
  };
  EXPECT_EQ(shown(), "charge_btn");
  tap(*window, "charge_btn");
  settle();
  EXPECT_TRUE(opened<RechargeLayer>(*window));
  opened<RechargeLayer>(*window)->remove();
  for (auto [state, button] : {std::pair{1, "get_btn"}, {2, "got_mark"}}) {
    KingData->BaseInfoData->firstRecharge = state;
    eventManager->sendEvent("BaseInfoUpdate");
    EXPECT_EQ(shown(), button);
  }
}

TEST_F(RechargeTest, NoblesClaimTheGiftsOfTheirLevels) {
  const auto window = open(make<CNobleSys>());
  reply("GetVipView", {{"vipinfo", {{"vipLv", 5}, {"totalCash", 4000}, {"reward", 1}}}});
  settle();
  // Looks the button up on each call, so a redrawn panel cannot leave the test with an old node.
  const auto claim = [&] { return Ref<Node>(named(*window, "giftPanel").child("btn")).as<Button>(); };
  EXPECT_EQ(textOf(*window, "giftPanel", "info"), "贵族5礼包");
  // The window opens at level 5. One step right shows level 6, which is not reached yet, and five
  // steps left end at level 1, already claimed by mask 1.
  tap(*window, "right_btn");
  EXPECT_FALSE(claim()->enabled());
  for (int i = 0; i < 5; i++) tap(*window, "left_btn");
  EXPECT_TRUE(named(*window, "got").visible());
  EXPECT_FALSE(named(*window, "left_btn").visible());
  tap(*window, "right_btn");
  tap(claim());
  EXPECT_EQ(sent("BuyVipReward")["vipLv"].num(), 2);
  // 3 is the mask with levels 1 and 2, so the shown gift turns to claimed at once.
  reply("BuyVipReward", {{"type", 0}, {"sts", 3}});
  EXPECT_TRUE(named(*window, "got").visible());
  window->remove();
  const auto later = open(make<CNobleSys>());
  // This reply leaves the reward out, so the mask of 3 from before must stay. Level 20 is above
  // the gifts there are, and the window stops at 12.
  reply("GetVipView", {{"vipinfo", {{"vipLv", 20}}}});
  EXPECT_EQ(textOf(*later, "giftPanel", "info"), "贵族12礼包") << "the last one that is known";
  EXPECT_EQ(ModelData->VipData->vipinfo->reward, 3);
}

TEST_F(RechargeTest, PacksAreBoughtByTheirKind) {
  const auto window = open(make<CVipShop>());
  reply("GetVipView", {{"vipinfo", {{"vipLv", 5}, {"everyReward", 5}}}});
  settle();
  // Writes one sign per row, from level 1 up, with a star for a pack that is sold out.
  const auto sold = [&] {
    std::string levels;
    for (auto& row : dynamic_cast<ListView&>(named(*window, "ListView")).rows()) levels += named(*row, "sell_out").visible() ? '*' : '.';
    return levels;
  };
  // 5 is binary 101, so the packs of levels 1 and 3 are sold.
  EXPECT_EQ(sold(), "*.*.........");
  tap(*window, "btn_specialbuy");
  EXPECT_EQ(sold(), "............");
  tap(*window, "buy_btn");
  const Value request = sent("BuyVipReward");
  EXPECT_EQ(request["type"].num(), 2);
  EXPECT_EQ(request["vipLv"].num(), 1);
  // The answer's type says which mask it replaces. Type 2 belongs to the special packs, so the
  // everyReward of 5 must not change.
  reply("BuyVipReward", {{"type", 2}, {"sts", 1}});
  EXPECT_EQ(sold(), "*...........");
  EXPECT_EQ(ModelData->VipData->vipinfo->everyReward, 5);
}
}  // namespace qel::ui
