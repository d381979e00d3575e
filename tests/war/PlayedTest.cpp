// The battle as the stand-in plays it, from the city and back.
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/War/CGVGBeKilled.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/ChatCombat.h"
#include "road/Road.h"

extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace qel::ui {
struct PlayedWar : Road {
  PlayedWar() {
    game.begin({{"quiet", 1}});
    comeToServerChoice();
    EXPECT_TRUE(playerGetsThrough());
  }
  void enter(int cityId) {
    messageManager->sendProtocol("TestStartCityWar", {{"cityId", cityId}}, [=] { Logic->enterGVGBattle(cityId); });
    ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
  }
  /// Goes there from fortress to fortress; false if he doesn't arrive.
  bool march(const std::vector<int>& way) {
    for (const int to : way) {
      GVGCommander->askToMove(to);
      if (!until([to] { return GVGCommander->getMeCurFortress() && GVGCommander->getMeCurFortress()->id() == to && !GVGCommander->getSoldierMe()->isMoveCDing(); })) return false;
    }
    return true;
  }
  /// Waits while time flies.
  bool later(const std::function<bool()>& holds) {
    return until([&] { return now += 150, holds(); });
  }
  bool told(const std::string& text) {
    return until([&] { return toast() == text; });
  }
};

TEST_F(PlayedWar, AnAttackerTakesAFortressAndHisSideWins) {
  enter(19);
  ASSERT_TRUE(march({11, 9}));
  ASSERT_TRUE(until([] { return GVGCommander->isMyGroupFortress(9); }));
  EXPECT_TRUE(later([] { return GVGCommander->countFortresses(1) >= 8; }));
  GVGCommander->askToMove(6);
  ASSERT_TRUE(until(isShown<CGVGBeKilled>));
  EXPECT_TRUE(until([] { return !isShown<CGVGBeKilled>() && GVGCommander->getSoldierMe()->bAlive(); }));
  EXPECT_TRUE(march({14}));
  ASSERT_TRUE(later(isShown<CGVGWarResult>));
  EXPECT_TRUE(reach<CGVGCombat>());
  SceneManager->popSceneWithLoading();
  EXPECT_TRUE(until(isShown<CMainCityLayer>));
}

TEST_F(PlayedWar, ADefenderCarriesFoodAndFillsUp) {
  enter(3);
  ASSERT_TRUE(march({4}));
  GVGCommander->askToMove(2);
  ASSERT_TRUE(until([] { return GVGCommander->getMeCurFortress() && GVGCommander->getMeCurFortress()->id() == 2; }));
  frame();
  ASSERT_TRUE(walk::tap<CGVGCombat>("unload_btn"));
  EXPECT_TRUE(told("卸粮成功！"));
  ASSERT_TRUE(walk::tap<CGVGCombat>("enrich_btn"));
  EXPECT_TRUE(told("补兵成功！"));
}

TEST_F(PlayedWar, TheDayOfWarLeadsThereAndOthersOnlyWatch) {
  const auto ask = [this](const char* request, const Value& body) {
    bool answered = false;
    messageManager->sendProtocol(request, body, [&] { answered = true; });
    EXPECT_TRUE(until([&] { return answered; })) << request << ": " << toast();
  };
  ask("TestWarPeriod", {{"period", 2}});
  ask("DoUserApply", {{"cityId", 19}, {"group", 1}, {"troopType", 2}});
  ask("TestWarPeriod", {{"period", 3}});
  Logic->enterGVGBattle(19);
  ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
  EXPECT_EQ(GVGCommander->getSoldierMe()->data->troopType, 2);
  EXPECT_TRUE(until(isShown<ChatCombat>));
  walk::tap<CGVGCombat>("backbtn");
  ASSERT_TRUE(until(isShown<CMainCityLayer>));
  Logic->enterGVGBattle(21, false, 2);
  ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
  EXPECT_TRUE(GVGCommander->getSoldierMe()->isWatching());
  EXPECT_FALSE(isShown<ChatCombat>());
}

TEST_F(PlayedWar, ALostLinkLeadsBackIntoTheGame) {
  enter(19);
  game.restart(3000);
  EXPECT_TRUE(until([] { return GVGCommander == nullptr; }));
  EXPECT_TRUE(playerGetsThrough());
}

TEST_F(PlayedWar, TenTimesInAndOutLeaveNothingBehind) {
  if (!__sanitizer_get_current_allocated_bytes) GTEST_SKIP() << "only the sanitizer counts";
  const auto round = [this] {
    enter(19);
    for (int i = 0; i < 100; i++) frame();
    walk::tap<CGVGCombat>("backbtn");
    EXPECT_TRUE(until(isShown<CMainCityLayer>));
    for (int i = 0; i < 100; i++) frame();
    return __sanitizer_get_current_allocated_bytes();
  };
  round();
  const size_t before = round();
  size_t after = 0;
  for (int i = 0; i < 8; i++) after = round();
  EXPECT_LT(double(after), double(before) + 400'000) << before;  // the stand-in's notes of all requests are in there
}
}  // namespace qel::ui
