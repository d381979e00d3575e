// A day begins while the player is here, with the stand-in server at the other end.
#include "game/Data/CDataCenter.h"
#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Levels.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/PageWindow.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/MainCity/Fight/CArena.h"
#include "game/Ui/MainCity/Fight/CInstanceZones.h"
#include "game/Ui/MainCity/Pub/CPub.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Tower/CTowerLayer.h"
#include "game/Ui/Shop/CMainSceneShopLayer.h"
#include "game/Ui/Social/CChatLayer.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "game/Ui/WorldMap/CFiefUILayer.h"
#include "road/InCity.h"
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace qel::ui {
// Uses up the day's attempts at the server, lets midnight pass and looks at what the open windows
// then show.
struct NewDayRoadTest : InCity {
  void passMidnight() {
    // The clock jumps to one second before midnight. The 150 frames then cover 3.3 seconds: the
    // day turns at about the 46th, and the rest is left for the server's news and the windows.
    now = GameTime(now).midnight() - 1000;
    rest(150);
  }
  /// He does it until he may no more.
  void useUp(const char* request, const Value& body = {}) {
    // The request goes straight to the server's handler, past the screens. Only a Refusal ends the
    // loop, so use it just for deeds that run out; one refused at the first try counts as used up.
    Player& me = game.players().back();
    try {
      while (true) handlers().at(request)(me, body);
    } catch (const Refusal&) {}
  }
  static int64_t soldOut() {
    int64_t count = 0;
    // Each column holds two places, and every price text that reads as sold out adds 1.
    for (auto& column : list(named(shown<CMainSceneShopLayer>(), "goodsList")).rows())
      for (const char* place : {"goods1", "goods2"}) count += textOf(named(*column, place, "price")) == "售罄";
    return count;
  }
};

TEST_F(NewDayRoadTest, OpenWindowsHaveItsAttemptsAndGoods) {
  play();
  auto& user = game.players().back().user;
  // Plenty of cash and hpPoint, so that the deeds below end at the day's limit and not for want of
  // means.
  for (auto [what, num] : {std::pair("cash", 10000000), {"hpPoint", 10000}}) user.set(what, num);
  // All this happens before a window is opened, so the windows start out with the used numbers.
  useUp("Enter"), useUp("ArenaCombat", {{"targetUserId", 700100}}), useUp("HireHero", {{"type", 1}});
  useUp("RiskAutoCombat", {{"guanQiaId", 1802}, {"sweepNum", 1}}), useUp("AutoActRiskCombat", {{"actTypeRiskId", 3}, {"actRiskId", 30001}});
  useUp("BuyItem", {{"shopId", 1102001}, {"num", 1}});
  rest();

  show<CMainSceneShopLayer>("MainSceneShopLayer");
  tap(shown<CMainSceneShopLayer>(), "btn_military");
  EXPECT_EQ(soldOut(), 1);
  show<CTowerLayer>("TowerLayer");
  show<CArena>("Arena");
  show<CPub>("Pub");
  show<CInstanceZones>("InstanceZones");
  const Row chapter = Tools->takeConfig("config/Data/main/riskparentscene", 18);
  // Added by hand with its chapter, because the window below needs the very stage 1802 whose
  // attempts were used up above.
  shown<CMainCityLayer>()->add(make<CNodeSelect>(chapter, dataCenter->takeOpenChapters(1)), Level::Window);
  rest();
  shown<CNodeSelect>()->add(make<CNodeInfo>(18, Tools->takeConfig("config/Data/main/riskscene", 1802), 2), Level::Window);
  rest();
  auto& cards = list(named(shown<CInstanceZones>(), "listView"));
  // The references are taken once and read on both sides of midnight, so a window passes only if
  // it renews its text in place; one that replaced the node would break them.
  const struct {
    const Node& text;
    const char *used, *fresh;
  } counts[] = {{named(shown<CTowerLayer>(), "free_count"), "0/1", "1/1"},
                {named(shown<CArena>(), "free_num"), "0/10", "10/10"},
                {named(shown<CNodeInfo>(), "joinNum"), "0/10", "10/10"}};
  for (auto& count : counts) EXPECT_EQ(textOf(count.text), count.used) << count.text.name();
  EXPECT_EQ(textOf(named(*cards.row(2), "num")), "0");
  EXPECT_FALSE(named(shown<CPub>(), "free_count").visible());
  passMidnight();
  for (auto& count : counts) EXPECT_EQ(textOf(count.text), count.fresh) << count.text.name();
  EXPECT_EQ(textOf(named(*cards.row(2), "num")), "3");
  EXPECT_TRUE(named(shown<CPub>(), "free_count").visible());
  EXPECT_EQ(soldOut(), 0);
}

TEST_F(NewDayRoadTest, ItsGiftsWaitUntilHeHasWrittenWhatHeWrites) {
  play();
  show<CChatLayer>("Chat");
  auto& field = dynamic_cast<Input&>(in<CChatLayer>("input_btn_Panel", "TextField_1"));
  // An attached field stands for a player who is writing, which must hold the gifts back.
  field.attach();
  passMidnight();
  EXPECT_TRUE(field.attached());
  EXPECT_FALSE(isShown<PageWindow>());
  // Closing the chat ends the writing, and only then may the gifts come.
  shown<CChatLayer>()->remove();
  EXPECT_TRUE(until(isShown<sevenDayGiftView>));
  // Not waited for: it must already be there when the seven-day gifts are.
  EXPECT_TRUE(isShown<signView>());
}

TEST_F(NewDayRoadTest, TheMineGoesOnAndTheFiefsCanBeFoughtForAgain) {
  play();
  Logic->enterGoldWar({{"goldMineId", 3}});
  ASSERT_TRUE(until([] { return isShown<CGoldMineLayer>() && !isShown<CGoldLoadLayer>(); }));
  // The reference keeps the layer alive, so it can still be asked whether it runs, even if its
  // scene had been left.
  const Ref<CGoldMineLayer> mine = shown<CGoldMineLayer>();
  passMidnight();
  // The new day neither ends the mine nor lays its gifts over it.
  EXPECT_TRUE(mine && mine->running() && !isShown<PageWindow>());

  // Counted after midnight, so these deeds belong to the new day, whose first chest they fill.
  for (auto [deed, times] : {std::pair("ArenaCombat", 5), {"GiftAll", 1}}) game.players().back().of<Deeds>().count(deed, times);
  // The client must have been told of the new day's deeds before the city returns, as the red
  // point is checked there.
  ASSERT_TRUE(until([] { return Logic->isToldToday("NewDailyAct"); }));
  game.players().back().user.set("cash", 10000000);
  useUp("PkFief", {{"cityId", 3}, {"fiefId", 2}, {"pos", 1}});
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(until(isShown<CMainCityLayer>));
  // The gifts held back in the mine appear once the city is showing.
  ASSERT_TRUE(until(isShown<sevenDayGiftView>));
  EXPECT_TRUE(in<CMainCityLayer>("activity1_btn", "red_point").visible()) << "the new day's first chest waits";
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  ASSERT_TRUE(until(isShown<CBigMap>));
  shown<CBigMap>()->openFiefs(3);
  ASSERT_TRUE(reach<CFiefUILayer>());
  rest();
  EXPECT_EQ(textOf(shown<CFiefUILayer>(), "free_count"), "0/3");
  // A second midnight in the same test, this time with the window open: its count must go from 0/3
  // to 3/3 without being opened again.
  passMidnight();
  EXPECT_EQ(textOf(shown<CFiefUILayer>(), "free_count"), "3/3");
}
}  // namespace qel::ui
