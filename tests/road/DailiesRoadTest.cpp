// What each day brings, as a player takes it, with the stand-in server at the other end.
#include "engine/widgets/Input.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/CActivityLayer.h"
#include "game/Ui/Activities/CDailyActivity.h"
#include "game/Ui/Activities/EverydayBuy.h"
#include "game/Ui/Activities/LuckyRollingLayer.h"
#include "game/Ui/Activities/sevenDayGuideActivities.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/MainCity/Jumps.h"
#include "road/Road.h"
#include "walk/ActivityTab.h"

namespace qel::ui {
struct DailiesRoadTest : Road {
  // Every test starts in the city with a player logged in. EXPECT is used because GoogleTest
  // allows no ASSERT in a constructor.
  DailiesRoadTest() {
    comeToServerChoice();
    EXPECT_TRUE(playerGetsThrough());
    wait();
  }
  void wait(int frames = 60) {
    while (frames-- > 0) frame();
  }
  template <class T> void show(const char* screen) {
    shown<CMainCityLayer>()->show(screen);
    ASSERT_TRUE(reach<T>());
    wait();
  }
  // Changes to a tab of the activity window and waits for its page, so that window has to be open
  // already. walk::tab only returns the step, and the second pair of brackets carries it out.
  template <class T> void page(const char* title) {
    walk::tab(title)();
    ASSERT_TRUE(reach<T>());
    wait();
  }
  static bool redPoint(const char* button) { return named(shown<CMainCityLayer>(), button).child("red_point")->visible(); }
  static int64_t cash() { return KingData->BaseInfoData->cash; }
};

TEST_F(DailiesRoadTest, AllThatWaitsIsTakenAndItsRedPointsGoOut) {
  EXPECT_TRUE(redPoint("sevenDays_btn"));
  show<sevenDayGuideActivities>("sevenDayGuideActivities");
  auto& window = *shown<sevenDayGuideActivities>();
  auto& tasks = dynamic_cast<ListView&>(named(window, "rewardListView"));
  // Takes the second and third entries of the tag list, as rows count from zero.
  for (size_t day = 1; day < 3; day++) {
    Director::get().touches().tap(*dynamic_cast<ListView&>(named(window, "tagListView")).row(day));
    for (const char* tab : {"Btn_1", "Btn_2", "Btn_3", "Btn_4"}) {
      Director::get().touches().tap(named(window, tab));
      wait(15);
      // The red point on the tab says whether something is left. Each claim takes its row out of
      // the list, so the next one is always row 0: five rows must become four. If a claim fails,
      // the count stays the same and the ASSERT ends the test instead of looping forever.
      while (named(window, tab).child("redpoint")->visible()) {
        const size_t before = tasks.count();
        ASSERT_TRUE(Director::get().touches().tap(named(*tasks.row(0), "get_btn")));
        wait(15);
        ASSERT_EQ(tasks.count(), before - 1) << toast();
      }
    }
  }
  window.remove();
  wait();
  EXPECT_FALSE(redPoint("sevenDays_btn"));

  // Goes to the world map and back, so that the city shows its red points as they are on a fresh
  // return.
  const auto comesBack = [&] {
    SceneManager->pushSceneWithLoading(SceneId::World_Map);
    ASSERT_TRUE(until([] { return SceneManager->getCurRunningSceneId() == SceneId::World_Map; }));
    wait();
    SceneManager->popSceneWithLoading();
    ASSERT_TRUE(reach<CMainCityLayer>());
    wait();
  };
  comesBack();
  EXPECT_TRUE(redPoint("activity1_btn")) << "a chest of the day waits";
  show<CActivityLayer>("ActivityLayer");
  Node& chest = named(shown<CActivityLayer>(), "reward2_panel", "btn");
  Director::get().touches().tap(chest);
  wait();
  // The chest must stop taking touches once emptied, so that it cannot be claimed a second time.
  EXPECT_FALSE(chest.touch().on) << "it is empty now";
  shown<CActivityLayer>()->remove();
  comesBack();
  EXPECT_FALSE(redPoint("activity1_btn"));
}

TEST_F(DailiesRoadTest, DrawsPacksAndCodesArePaidOnce) {
  show<ActivityWindow>("ChallengeActivities");
  page<LuckyRollingLayer>("幸运转盘");
  for (const char* button : {"roll_1_btn", "roll_10_btn"}) {
    ASSERT_TRUE(walk::tap<LuckyRollingLayer>(button));
    // A second tap while the draw is still under way, which must not start another. Its result is
    // not checked, since the button may well be blocked by then.
    Director::get().touches().tap(named(shown<LuckyRollingLayer>(), "roll_10_btn"));
    ASSERT_TRUE(reach<GiftList>("get_item")) << button;
    wait();
  }
  EXPECT_EQ(Logic->luckDraw, 1);
  // One single draw and one of ten leave 11 entries. Had a second tap counted, there would be ten
  // more for each.
  EXPECT_EQ(dynamic_cast<ListView&>(named(shown<LuckyRollingLayer>(), "personalListView")).count(), 11u);

  page<CPresentExchange>("礼包兑换");
  auto& code = dynamic_cast<Input&>(named(shown<CPresentExchange>(), "TextField_1"));
  int64_t before = cash();
  // The gain is measured from the balance before the first code, not from the last step. An
  // unknown code brings nothing, the valid one 100, and trying it again must leave the total at
  // 100.
  for (auto& [typed, told, gained] : {std::tuple{"SANGUO", "兑换码不存在", 0}, {"SANGUO2026", "兑换成功！", 100}, {"SANGUO2026", "该兑换码已使用过", 100}}) {
    code.setText(typed);
    ASSERT_TRUE(walk::tap<CPresentExchange>("OK_btn"));
    wait(10);
    EXPECT_EQ(toast(), told);
    EXPECT_EQ(cash(), before + gained);
  }

  page<CEverydayBuyLayer>("每日购买");
  before = cash();
  ASSERT_TRUE(walk::tap<CEverydayBuyLayer>("buy_btn"));
  ASSERT_TRUE(reach<CConfirmDialog>("YESbtn"));
  wait();
  EXPECT_TRUE(named(shown<CEverydayBuyLayer>(), "got_mark").visible()) << toast();
  EXPECT_LT(cash(), before);
  // Goes to another page and back, so the mark must come from the kept state and not only from the
  // page on which he bought.
  page<LuckyRollingLayer>("幸运转盘");
  page<CEverydayBuyLayer>("每日购买");
  EXPECT_TRUE(named(shown<CEverydayBuyLayer>(), "got_mark").visible());
}

TEST_F(DailiesRoadTest, EveryTaskLeadsToItsScreenAndBackToTheCity) {
  // The same number can mean one place for a task and another for the calendar, so the flag is
  // part of the key. The set also drops targets that several tasks share.
  std::set<std::pair<int64_t, bool>> ways;  // by number, that of a task or of the calendar
  for (const auto row : Tools->requireConfig("config/Data/main/DailyActivity")) ways.insert({row.num("jumpId"), false});
  // This table spells its column jumpID, while the one above has jumpId.
  for (const auto row : Tools->requireConfig("config/Data/main/sevendayaward")) ways.insert({row.num("jumpID"), false});
  ways.erase({0, false});
  for (const int64_t id : {1, 2, 3, 4, 1001}) ways.insert({id, true});
  for (const auto& [id, calendar] : ways) {
    show<CActivityLayer>("ActivityLayer");
    EXPECT_TRUE((calendar ? goToActivity : goThere)(id, shown<CActivityLayer>())) << id << ": " << toast();
    wait(100);
    // These numbers lead to the world map, which is a scene of its own, so the way back is to pop
    // it. The other ones open a screen inside the city, which the loop below removes.
    if (id == 11001 || (calendar && (id == 4 || id == 1001))) {
      ASSERT_TRUE(until([] { return SceneManager->getCurRunningSceneId() == SceneId::World_Map; })) << id;
      wait();
      SceneManager->popSceneWithLoading();
      ASSERT_TRUE(reach<CMainCityLayer>()) << id;
      wait();
    }
    // The window he came from must be gone as well, or it would lie over the city on his return.
    EXPECT_FALSE(isShown<CActivityLayer>()) << id;
    auto* city = shown<CMainCityLayer>();
    for (auto* child : city->childList())
      if (auto* layer = dynamic_cast<Layer*>(child); layer && !layer->screen.empty()) layer->remove();
    wait();
    EXPECT_EQ(city->uiLayer->place(), Hud::There) << id;
  }
}

TEST_F(DailiesRoadTest, TheCalendarMovesOnAtMidnight) {
  show<CDailyActivity>("DailyActivity");
  const auto tomorrow = [] { return dynamic_cast<Text&>(named(shown<CDailyActivity>(), "tab2", "title")).text(); };
  const std::string before = tomorrow();
  // A tab other than the first is open when the day changes, so the window has to renew itself
  // while the player is looking at it.
  ASSERT_TRUE(walk::tap<CDailyActivity>("tab3"));
  // Moves the clock on by 24 hours with the window open. It must stay open, and the title of its
  // second tab must then name something else.
  now += 86400000;
  wait(200);
  ASSERT_TRUE(isShown<CDailyActivity>()) << toast();
  EXPECT_NE(tomorrow(), before);
}
}  // namespace qel::ui
