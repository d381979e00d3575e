// Login gift, sign-in and awards as a player meets them, with the stand-in server at the other end.
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Activities/AwardPage.h"
#include "game/Ui/Activities/PageWindow.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "road/Road.h"
#include "walk/ActivityTab.h"

namespace qel::ui {
namespace {
// Each test first brings a player into the city with comeToTheCity, then works the windows by taps
// and lets frames pass with wait between them. claimAll and redPoint look up the shown layer
// afresh on each call, so they may be used again after a window or the city has been replaced.
struct ActivitiesRoad : Road {
  // The profile goes to the server before the login, so it already holds for whatever the city
  // shows on entry. ASSERT_TRUE returns from the function it stands in, which is why this helper
  // has to be void.
  void comeToTheCity(Value who = Value::table()) {
    game.begin(std::move(who));
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough()) << toast();
  }
  void wait(int frames = 60) {
    for (int i = 0; i < frames; i++) frame();
  }
  bool redPoint(const char* button) { return named(shown<CMainCityLayer>(), button).child("red_point")->visible(); }
  /// Claims what waits on the open page; returns how many awards that were.
  int claimAll() {
    auto& list = dynamic_cast<ListView&>(named(shown<AwardPage>(), "infoListView"));
    int claimed = 0;
    // Rows stay in the list after a claim, so the index walks over all of them, and a button that
    // is hidden or disabled marks a row with nothing to take.
    for (size_t i = 0; i < list.count(); i++) {
      auto& button = dynamic_cast<Button&>(named(*list.row(i), "get_btn"));
      if (!button.visible() || !button.enabled()) continue;
      // The list is scrolled by percent: row 3 of 12 gives 100 * 3 / 12 = 25. Without the jump a
      // row further down would lie outside the visible part and the tap would miss it; the frame
      // after it lets the new position take effect.
      list.jumpTo(100 * float(i) / float(list.count()));
      frame();
      // tap returns the node that took the touch, so an award counts only if this very button was
      // hit and not something lying over it.
      if (Director::get().touches().tap(button) == &button) claimed++;
      wait(6);
    }
    return claimed;
  }
};
}  // namespace

// Three logins of one player: the first claims the gift but only closes the sign-in, the second
// signs in, and the third must show neither window.
TEST_F(ActivitiesRoad, GiftAndSignInComeByThemselvesUntilTheyAreClaimed) {
  comeToTheCity();
  ASSERT_TRUE(until(isShown<sevenDayGiftView>));
  wait();
  ASSERT_TRUE(walk::tap<sevenDayGiftView>("get_btn"));
  wait();
  ASSERT_TRUE(walk::tap<sevenDayGiftView>("close_btn"));
  wait();
  ASSERT_TRUE(walk::tap<signView>("close_btn"));  // it lay below
  wait();
  EXPECT_TRUE(redPoint("activity_btn"));

  // Only the client starts anew here. Calling comeToTheCity again would begin the server's player
  // again too, and the claim made above would be lost.
  start();  // the next login
  ASSERT_TRUE(serverKnown());
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(until(isShown<signView>));
  wait();
  EXPECT_FALSE(isShown<sevenDayGiftView>());
  auto& days = dynamic_cast<ListView&>(named(shown<signView>(), "dateListView"));
  // Rows count from zero, so this is the third cell of the calendar.
  ASSERT_TRUE(Director::get().touches().tap(*days.row(2)));
  wait();
  EXPECT_EQ(Logic->signStatus, 0);

  start();
  ASSERT_TRUE(serverKnown());
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(reach<CMainCityLayer>());
  // That something stays away cannot be awaited with until, so the test gives the windows 200
  // frames in which they could still appear.
  wait(200);
  EXPECT_FALSE(isShown<signView>() || isShown<sevenDayGiftView>());
}

TEST_F(ActivitiesRoad, ANobleBuysTheFundAndClaimsAllThatWaits) {
  comeToTheCity({{"vipLv", 2}, {"quiet", 1}});
  wait(100);
  EXPECT_TRUE(redPoint("money_btn"));
  shown<CMainCityLayer>()->show("PresentGiftActivities");
  // The window is asked for first and && stops there while it is missing, so the tag list is
  // looked up only in a window that exists. The five tabs have to be there before one is chosen.
  ASSERT_TRUE(until([] { return isShown<ActivityWindow>() && dynamic_cast<ListView&>(named(shown<ActivityWindow>(), "tagListView")).count() == 5; }));
  wait();
  ASSERT_TRUE(walk::chooseActivity("成长基金"));
  wait();
  const int64_t before = KingData->BaseInfoData->cash;
  ASSERT_TRUE(walk::tap<ActivityWindow>("main_btn"));
  wait();
  EXPECT_EQ(claimAll(), 7);  // for levels 8 to 48
  // The price of 1000 goes out and seven sums come in, one for each claim counted above: 888, 200,
  // 300, 400 and three times 500 make 3288, so the balance ends 2288 higher than before.
  EXPECT_EQ(KingData->BaseInfoData->cash, before - 1000 + 888 + 200 + 300 + 400 + 3 * 500);
  EXPECT_EQ(Logic->growAwardStatus, 2);
  // Each title comes with the number of parts its page has. Parts are switched by btn1, btn2 and
  // so on, and a page with a single part is claimed as it opens.
  for (auto& [title, parts] : {std::pair{"成长基金", 2}, {"等级礼包", 1}, {"金矿活动", 1}, {"国战活动", 3}, {"封地活动", 1}}) {
    ASSERT_TRUE(walk::chooseActivity(title));
    wait(20);
    for (int part = 1; part <= parts; part++) {
      if (parts > 1) Director::get().touches().tap(named(shown<AwardPage>(), "btn" + std::to_string(part)));
      wait(20);
      // Every part must yield something but the first one of the fund, whose seven awards were
      // already taken above.
      EXPECT_EQ(claimAll() > 0, !(std::string(title) == "成长基金" && part == 1)) << title << part;
    }
  }
  // The red point is looked at once the window is closed, and it goes out only because the loop
  // has emptied every tab.
  shown<ActivityWindow>()->remove();
  wait();
  EXPECT_FALSE(redPoint("money_btn"));

  // What he spent counts in the centre: with the third day the chest opens.
  shown<CMainCityLayer>()->show("ChallengeActivities");
  ASSERT_TRUE(until(isShown<ActivityWindow>));
  wait();
  // The second value is the exact number of awards that must be claimable on that tab, so one too
  // many fails as well as one too few.
  for (auto& [title, awards] : {std::pair{"每日消费", 2}, {"每日充值", 1}, {"消费返利", 2}, {"充值返利", 1}}) {
    ASSERT_TRUE(walk::chooseActivity(title));
    wait(20);
    EXPECT_EQ(claimAll(), awards) << title;
  }
  // The status stands at 2 while the chest can still be opened and must be 1 after its gift is
  // taken, as the last loop of this test checks.
  EXPECT_EQ(Logic->singleConsume, 2);
  ASSERT_TRUE(walk::chooseActivity("每日消费"));
  wait(20);
  ASSERT_TRUE(walk::tap<ActivityWindow>("box_close"));
  wait();
  ASSERT_TRUE(walk::tap<GiftList>("get_item"));
  wait();
  for (auto* status : {&Logic->singleConsume, &Logic->singleRecharge, &Logic->totalConsume, &Logic->totalRecharge}) EXPECT_EQ(*status, 1);
}

TEST_F(ActivitiesRoad, AwardsLeadToWhereTheyAreEarnedAndBack) {
  comeToTheCity({{"quiet", 1}});
  wait(100);
  // Each row names the window to open, the tab to choose, the button to tap and where it leads.
  // "the map" is no screen name but a mark for the world map, which is a scene of its own.
  const struct {
    const char *window, *tab, *button, *screen;
  } ways[] = {{"ChallengeActivities", "消费返利", "goto_btn", "Recharge"},  {"ChallengeActivities", "充值排名", "charge_btn", "Recharge"},
              {"ChallengeActivities", "累充选奖", "main_btn", "Recharge"},  {"PresentGiftActivities", "等级礼包", "goto_btn", "Risk"},
              {"PresentGiftActivities", "金矿活动", "goto_btn", "the map"}, {"PresentGiftActivities", "封地活动", "goto_btn", "the map"}};
  for (auto& [window, tab, button, screen] : ways) {
    shown<CMainCityLayer>()->show(window);
    // The tab name is captured by an initialiser because C++17 lets no lambda capture a structured
    // binding directly. chooseActivity is tried again on each turn until the tab can be chosen.
    ASSERT_TRUE(until([title = tab] { return isShown<ActivityWindow>() && walk::chooseActivity(title); })) << tab;
    wait();
    Node* way = shown<ActivityWindow>()->find(button);
    // The other buttons belong to the window, but goto_btn exists once per row and may be hidden
    // there. So the first row that shows it is looked up, and the list is scrolled to that row
    // before the tap.
    if (std::string_view(button) == "goto_btn") {
      auto& list = dynamic_cast<ListView&>(named(shown<AwardPage>(), "infoListView"));
      const auto row = std::find_if(list.rows().begin(), list.rows().end(), [](auto& row) { return named(*row, "goto_btn").visible(); });
      ASSERT_NE(row, list.rows().end()) << tab;
      way = (*row)->find(button);
      list.jumpTo(100 * float(row - list.rows().begin()) / float(list.count()));
      frame();
    }
    ASSERT_EQ(Director::get().touches().tap(*way), way) << tab;
    wait(100);
    // The map replaces the city's scene and is left by popping it, while a screen opens inside the
    // city and is simply removed.
    if (std::string_view(screen) == "the map") {
      ASSERT_TRUE(reach<CBigMap>()) << tab;
      SceneManager->popSceneWithLoading();
    } else {
      const auto opened = shown<CMainCityLayer>()->shown(screen);
      ASSERT_TRUE(opened) << tab;
      opened->remove();
    }
    ASSERT_TRUE(until([] { return cityHud() == Hud::There; })) << tab;
    wait();
    // The way must have closed the activity window, not just covered it, or it would show again
    // now.
    EXPECT_FALSE(isShown<ActivityWindow>()) << tab;
  }
}

TEST_F(ActivitiesRoad, MidnightBringsTheNextSignInToTheOpenWindow) {
  // The clock is in milliseconds, so this leaves 40 seconds before midnight for the login and the
  // first sign-in. It is set before the login so that the whole session runs on that day.
  now = GameTime(1701359000000).midnight() - 40000;  // a month ends with it
  comeToTheCity({{"quiet", 1}});
  wait(100);
  shown<CMainCityLayer>()->show("signView");
  wait();
  auto& days = dynamic_cast<ListView&>(named(shown<signView>(), "dateListView"));
  // Rows are fetched by index on every use, so the helper holds even if the list fills itself anew
  // at midnight.
  const auto signIn = [&](size_t day) {
    EXPECT_TRUE(Director::get().touches().tap(*days.row(day)));
    wait();
    EXPECT_TRUE(named(*days.row(day), "got_mark").visible()) << toast();
    EXPECT_EQ(Logic->signStatus, 0);
  };
  signIn(2);
  // After signing in the status is 0, and it turns to 1 when the day changes while the window
  // stays open. As a new month begins, the marks must be gone and the first cell is next.
  ASSERT_TRUE(until([] { return Logic->signStatus == 1; }));
  wait();
  EXPECT_FALSE(named(*days.row(0), "got_mark").visible());
  signIn(0);
}
}  // namespace qel::ui
