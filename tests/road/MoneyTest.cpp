/*
 * Pays, shops and moves between the money screens, checking the player's balance and where each
 * screen leads back to. playToCity comes first in every test: it reaches the city, then sets the
 * native script and joins the channels that payments go through. After a tap, until waits for what
 * the server's answer changes, while rest just lets time pass. cityHud tells whether the city's
 * own display is back once the screens over it are closed.
 */
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/SDK/JoinChannels.h"
#include "game/SDK/ScriptedNative.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/Shop/CMysteryShop.h"
#include "game/Ui/Shop/CNobleSys.h"
#include "game/Ui/Shop/FirstBuy.h"
#include "game/Ui/Shop/MonthCard.h"
#include "game/Ui/Shop/RechargeLayer.h"
#include "game/config/EntityName.h"
#include "road/Road.h"

namespace qel::ui {
/// Payments and shops with the server's answers.
struct MoneyTest : Road {
  // follow is static, so its script would outlast the fixture. This runs before the destructor of
  // Road.
  ~MoneyTest() override { sdk::ScriptedNative::follow("", ""); }

  void playToCity() {
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough());
    // The script is set for the current channel before the channels are joined; Road's constructor
    // has chosen ONLINE.
    sdk::ScriptedNative::follow("standin/native.json", ::APP_CHANNEL);
    sdk::joinChannels();
  }
  static data::CBaseInfoData& king() { return *KingData->BaseInfoData; }
  void rest(int frames = 60) {
    while (frames-- > 0) frame();
  }
  /// Opens a screen of the city when nothing else is open.
  template <class T> T& openOnCity(const char* name, const Value& args = {}) {
    shown<CMainCityLayer>()->show(name, args);
    EXPECT_TRUE(until(isShown<T>));
    rest();
    return *shown<T>();
  }
  template <class T> void leave() {
    shown<T>()->remove();
    rest();
  }
  // False when the panel has no such node or when another node takes the touch. No frame passes
  // here, so the caller has to rest or wait for the effect.
  static bool tapIn(Node& screen, const char* panel, const char* name) {
    Node* node = named(screen, panel).find(name);
    return node && Director::get().touches().tap(*node) == node;
  }
};

TEST_F(MoneyTest, PaymentsBringIngotsLevelsAndGifts) {
  playToCity();
  const int64_t before = king().cash;
  EXPECT_EQ(king().firstRecharge, 0);
  auto& recharge = openOnCity<RechargeLayer>("Recharge");
  ASSERT_TRUE(tapIn(recharge, "infoListView", "info_btn1"));  // the month card
  // The wait ends at the first rise, and the exact sum is checked after it.
  EXPECT_TRUE(until([&] { return king().cash > before; }));
  EXPECT_EQ(king().cash, before + 330);
  EXPECT_EQ(king().vipLv, 1);
  EXPECT_TRUE(until([&] { return bool(dataCenter->isMonthCardValid(1)); }));
  rest(200);
  ASSERT_TRUE(tapIn(recharge, "infoListView", "info_btn1"));
  // The refusal must show after a single frame.
  frame();
  EXPECT_EQ(toast(), "月卡尚未到期,请勿重复购买!");
  leave<RechargeLayer>();

  auto& cards = openOnCity<MonthCard>("MonthCard");
  ASSERT_TRUE(tapIn(cards, "month_card_Panel", "get_btn"));
  EXPECT_TRUE(until([&] { return named(cards, "month_card_Panel", "got_mark").visible(); }));
  // The card's gift adds 100 to the 330 of the payment.
  EXPECT_EQ(king().cash, before + 430);
  leave<MonthCard>();

  openOnCity<FirstBuy>("FirstBuy");
  ASSERT_TRUE(walk::tap<FirstBuy>("get_btn"));
  // The value was 0 before the payment and is 2 once the gift has been taken.
  EXPECT_TRUE(until([&] { return king().firstRecharge == 2; }));
  EXPECT_TRUE(named(shown<FirstBuy>(), "got_mark").visible());
}

TEST_F(MoneyTest, AServiceThatIsAskedAboutPaymentsIsCreditedOnce) {
  playToCity();
  ::APP_CHANNEL = APP_CHANNEL::YSDK;
  // The script and the channels were set up for ONLINE in playToCity, so both steps are repeated
  // for the new channel. The next test's Road constructor sets ONLINE again.
  sdk::ScriptedNative::follow("standin/native.json", ::APP_CHANNEL);
  sdk::joinChannels();
  const int64_t before = king().cash;
  auto& recharge = openOnCity<RechargeLayer>("Recharge");
  Node& offers = named(recharge, "infoListView");
  // The row is picked first, because a search of the whole list for info_btn1 led to the month
  // card in the test above.
  ASSERT_TRUE(Director::get().touches().tap(named(*dynamic_cast<ListView&>(offers).row(1), "info_btn1")));
  EXPECT_TRUE(until([&] { return toast() == "充值成功"; }));
  // 400 frames are 8.8 seconds of game time after the success message, long enough for a second
  // credit to show up and break the exact sum below.
  rest(400);
  EXPECT_EQ(king().cash, before + 120);
}

TEST_F(MoneyTest, TheShopsSellWhatTheyShow) {
  playToCity();
  const int64_t silver = king().junGong;
  // The arguments open the shop on the yinbi tab, so its panel can be tapped without choosing a
  // tab first.
  auto& shop = openOnCity<CMysteryShop>("MysteryShop", Value::list({true, "yinbi"}));
  ASSERT_TRUE(tapIn(shop, "Panel_2_yinbi", "goods1"));
  rest();
  ASSERT_TRUE(walk::tap<CBuyConfirm>("buy_btn"));
  EXPECT_TRUE(until([&] { return king().junGong < silver; }));
  EXPECT_TRUE(until([&] { return named(shop, "Panel_2_yinbi", "sold").visible(); }));

  ASSERT_TRUE(walk::tap<CMysteryShop>("btn_1_wuhun"));
  rest();
  ASSERT_TRUE(tapIn(shop, "Panel_1_wuhun", "btn_renovate"));
  EXPECT_TRUE(until([&] { return named(shop, "blessfull_Panel").visible(); }));

  // One tab gets no answer and another an error; the player must still be able to change tabs and
  // leave.
  game.spoil("GetSilverShopView", "silence");
  game.spoil("GetGoldMineShopView", "error 1000");
  for (const char* tab : {"btn_2_yinbi", "btn_3_gold", "btn_1_wuhun"}) {
    ASSERT_TRUE(walk::tap<CMysteryShop>(tab));
    rest(20);
  }
  leave<CMysteryShop>();
  EXPECT_EQ(cityHud(), Hud::There);
}

TEST_F(MoneyTest, RechargeAndNoblesLeadToEachOtherAndBack) {
  playToCity();
  openOnCity<RechargeLayer>("Recharge");
  EXPECT_EQ(cityHud(), Hud::Away);
  ASSERT_TRUE(tapIn(*shown<RechargeLayer>(), "barPanel", "btn"));
  rest();
  EXPECT_FALSE(isShown<RechargeLayer>());
  ASSERT_TRUE(tapIn(*shown<CNobleSys>(), "barPanel", "btn"));
  rest();
  EXPECT_FALSE(isShown<CNobleSys>());
  // The nobles have closed but the recharge screen is open again, so the city's display stays away
  // until that one is left too.
  EXPECT_EQ(cityHud(), Hud::Away);
  leave<RechargeLayer>();
  EXPECT_EQ(cityHud(), Hud::There);
  // Set before the screen opens, so it never gets its data; the back button must work all the
  // same.
  for (const char* request : {"GetRechargeView", "GetVipView"}) game.spoil(request, "silence");
  openOnCity<RechargeLayer>("Recharge");
  ASSERT_TRUE(walk::tap<RechargeLayer>("backBtn"));
  rest();
  EXPECT_EQ(cityHud(), Hud::There);
}

TEST_F(MoneyTest, TheHeaderBarAndAnItemsSourcesLeadHereAndBack) {
  playToCity();
  openOnCity<CBag>("Bag");
  ASSERT_TRUE(walk::tap<CBag>("money_btn"));
  rest();
  ASSERT_TRUE(tapIn(*shown<RechargeLayer>(), "barPanel", "btn"));
  rest();
  ASSERT_TRUE(walk::tap<CNobleSys>("backBtn"));
  rest();
  CItemFromDialog::create({.entId = 30010003});  // its fourth source is the silver shop
  rest();
  Node* shop = shown<CItemFromDialog>()->find("infoListView");
  // Rows count from 0, so 3 is the fourth source.
  ASSERT_TRUE(Director::get().touches().tap(*dynamic_cast<ListView*>(shop)->row(3)));
  rest();
  EXPECT_TRUE(isShown<CMysteryShop>());
  ASSERT_TRUE(walk::tap<CMysteryShop>("backBtn"));
  rest();
  // The shop was opened from over the bag, which is still there; only closing the bag brings the
  // display back.
  EXPECT_EQ(cityHud(), Hud::Away);
  ASSERT_TRUE(walk::tap<CBag>("backBtn"));
  rest();
  EXPECT_EQ(cityHud(), Hud::There);
}
}  // namespace qel::ui
