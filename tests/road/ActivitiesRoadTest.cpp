// Login gift, sign-in and awards as a player meets them, with the stand-in server at the other end.
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Activities/CSignIn.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Activities/PageWindow.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "road/Road.h"

namespace qel::ui {
namespace {
struct ActivitiesRoad : Road {
  void comeToTheCity(Value who = Value::table()) {
    game.begin(std::move(who));
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough()) << toast();
  }
  void wait(int frames = 60) {
    for (int i = 0; i < frames; i++) frame();
  }
  bool redPoint(const char* button) { return shown<CMainCityLayer>()->find(button)->child("red_point")->visible(); }
  /// Opens a tab by its title.
  static bool choose(const std::string& title) {
    auto* window = shown<ActivityWindow>();
    auto& tabs = dynamic_cast<ListView&>(*window->find("tagListView"));
    for (size_t i = 0; i < tabs.count(); i++) {
      if (dynamic_cast<Text&>(*tabs.row(i)->find("title")).text() != title) continue;
      tabs.jumpTo(100 * float(i) / float(tabs.count()));
      return !tabs.row(i)->touch().on || Director::get().touches().tap(*tabs.row(i));
    }
    return false;
  }
};
}  // namespace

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

  start();  // the next login
  ASSERT_TRUE(serverKnown());
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(until(isShown<signView>));
  wait();
  EXPECT_FALSE(isShown<sevenDayGiftView>());
  auto& days = dynamic_cast<ListView&>(*shown<signView>()->find("dateListView"));
  ASSERT_TRUE(Director::get().touches().tap(*days.row(2)));
  wait();
  EXPECT_EQ(Logic->signStatus, 0);

  start();
  ASSERT_TRUE(serverKnown());
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(reach<CMainCityLayer>());
  wait(200);
  EXPECT_FALSE(isShown<signView>() || isShown<sevenDayGiftView>());
}

TEST_F(ActivitiesRoad, ANobleBuysTheFundAndClaimsAllThatWaits) {
  comeToTheCity({{"vipLv", 2}, {"quiet", 1}});
  wait();
  const int64_t before = KingData->BaseInfoData->cash;
  shown<CMainCityLayer>()->show("PresentGiftActivities");
  ASSERT_TRUE(until([] { return isShown<ActivityWindow>() && dynamic_cast<ListView&>(*shown<ActivityWindow>()->find("tagListView")).count() == 5; }));
  wait();
  ASSERT_TRUE(choose("成长基金"));
  wait();
  ASSERT_TRUE(walk::tap<ActivityWindow>("main_btn"));
  wait();
  int64_t paid = 0;
  for (const int cash : {888, 200, 300, 400, 500, 500, 500}) {  // levels 8 to 48
    ASSERT_TRUE(walk::tap<ActivityWindow>("get_btn")) << paid;
    paid += cash;
    wait(20);
    for (auto tab : {"等级礼包", "成长基金"}) {  // what was claimed goes to the end
      ASSERT_TRUE(choose(tab));
      wait(20);
    }
  }
  EXPECT_EQ(KingData->BaseInfoData->cash, before - 1000 + paid);
  EXPECT_EQ(Logic->growAwardStatus, 2);  // those for many buyers still wait
}
}  // namespace qel::ui
