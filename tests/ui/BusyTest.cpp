/*
 * Checks the overlay that takes touches while the game waits. One overlay is shared by its
 * holders: tryCreate counts them, tryClose releases one, and the last release removes it. A time
 * limit, a dismissal or a change of scene ends it whatever the count. CPayLoadingAniLayer is owned
 * by its caller and can be started again, and the session reaches the overlay through hooks that
 * joinWidgets must fill first.
 */
#include "game/Logic/Hooks.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"
#include "game/Ui/Comm/JoinWidgets.h"
#include "support/Stage.h"

namespace qel::ui {
struct BusyTest : Stage {
  const Ref<CLoadingAniLayer>& shared() { return CLoadingAniLayer::inst(); }
  /// True if the sign is seen, not only touches taken.
  bool turning() { return shared() && named(*shared(), "bkg").shown(); }
  // Counts 45 ticks to the second, plus one so that a limit on the last of them has surely passed.
  void seconds(double s) { tick(int(s * 45) + 1); }
};

TEST_F(BusyTest, EndsWithItsLastHolder) {
  CLoadingAniLayer::tryCreate();
  CLoadingAniLayer::tryCreate();
  CLoadingAniLayer::tryClose();
  EXPECT_TRUE(shared());
  CLoadingAniLayer::tryClose();
  EXPECT_FALSE(shared());
  // One close too many must not push the count below zero, or the pair after it would no longer
  // match.
  CLoadingAniLayer::tryClose();
  CLoadingAniLayer::tryCreate();
  CLoadingAniLayer::tryClose();
  EXPECT_FALSE(shared());
  EXPECT_TRUE(scene().children().empty());
}

TEST_F(BusyTest, TakesTouchesBeforeItIsSeen) {
  int timeouts = 0;
  const auto below = scene().add(make<Button>());
  below->setSize({100, 100});
  CLoadingAniLayer::tryCreate(0.5, 2.2, [&](auto&) { timeouts++; });
  tick();
  // The overlay takes the tap from the button below, although its sign only turns up after 0.5 s.
  EXPECT_NE(Director::get().touches().tap(*below), below.get());
  EXPECT_FALSE(turning());
  seconds(0.5);
  EXPECT_TRUE(turning());
  seconds(2.8);
  // About 3.3 s have gone by without a timeout and by 3.6 s it has come, so the limit of 2.2 is
  // not kept to the fraction after the sign appears.
  EXPECT_EQ(timeouts, 0);
  seconds(0.3);
  EXPECT_EQ(timeouts, 1);
}

TEST_F(BusyTest, ASecondRequestShowsItAtOnceAndBeginsAnew) {
  CLoadingAniLayer::tryCreate(5, 1);
  // The sign turns at once despite the delay of 5, and the new limit of 2 replaces the old one of
  // 1: it is still there after 1.5 s and gone after 2.1 s, without any close.
  CLoadingAniLayer::tryCreate(5, 2);
  tick();
  EXPECT_TRUE(turning());
  seconds(1.5);
  EXPECT_TRUE(turning());
  seconds(0.6);
  EXPECT_FALSE(shared());
}

TEST_F(BusyTest, StaysBehindWithItsSceneAndIsMadeAnew) {
  const auto old = CLoadingAniLayer::tryCreate();
  CLoadingAniLayer::tryCreate();
  Director::get().push(make<Scene>());
  tick();
  EXPECT_FALSE(old->visible());
  // The count begins anew in the new scene, so a single close is enough although tryCreate ran
  // three times.
  const auto fresh = CLoadingAniLayer::tryCreate();
  EXPECT_FALSE(old);
  EXPECT_EQ(fresh->parent(), &scene());
  CLoadingAniLayer::tryClose();
  EXPECT_FALSE(fresh);
}

TEST_F(BusyTest, AnOverlayOfOnesOwnHidesAndStartsAgain) {
  const auto pay = CPayLoadingAniLayer::createLayer();
  EXPECT_FALSE(pay->visible());
  pay->setData(0, 1, [](auto& overlay) { overlay.stopLoading(); });
  EXPECT_TRUE(named(*pay, "loadingtipPanel").shown());
  seconds(1.1);
  EXPECT_FALSE(pay->visible());
  // A limit of 0 means none: the overlay still stands after a minute.
  pay->setData(0, 0);
  seconds(60);
  EXPECT_TRUE(named(*pay, "loadingtipPanel").shown());
}

TEST_F(BusyTest, TheSessionHoldsIt) {
  joinWidgets();
  hooks::busyTryCreate(0, 8, {});
  hooks::busyTryCreate(0, 8, {});
  EXPECT_TRUE(shared());
  // Dismissing ends it at once, with two holders still counted.
  hooks::busyDismiss();
  EXPECT_FALSE(shared());
  bool timedOut = false;
  // The long limit has to come first: timedOut is not reset, so a timeout in the first round would
  // spoil the second.
  for (const double longest : {8, 1}) {
    const auto uncover = hooks::coverScreen(longest, [&] { timedOut = true; });
    EXPECT_EQ(scene().children().size(), 1u);
    seconds(2);
    EXPECT_EQ(timedOut, longest < 2);
    // Uncovering must also work after the timeout, and leaves the scene empty either way.
    uncover();
    EXPECT_TRUE(scene().children().empty());
  }
}
}  // namespace qel::ui
