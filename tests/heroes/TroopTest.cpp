/*
 * Checks how heroes are placed in a formation, first on the plain Troop and then by dragging and
 * tapping in the formation screen and the window before a fight. A troop is five hero ids in
 * order, with 0 for an empty place, and the formation maps each index to a cell. The formation
 * screen collects edits until its OK button sends them, while the window before a fight sends each
 * move at once. Tests therefore compare the heroIds of UpdatTroop, not where the figures stand.
 */
#include "game/Ui/Comm/Troop.h"

#include "Heroes.h"
#include "game/Ui/Comm/CBeforeFight.h"
#include "game/Ui/MainCity/Hero/CFormation.h"
#include "walk/Shown.h"

namespace qel::ui {
using testing::ElementsAre;
constexpr int kTiger = 11301001, kTripod = 11304001;

struct TroopTest : HeroesTest {
  Ref<CFormation> screen;
  // The screen asks for the troop when it opens, so the reply has to come before a cell is
  // touched.
  void openFormation() {
    screen = open(make<CFormation>());
    reply("GetTroop", {{"troop", {{"formationId", kTiger}, {"heroIds", Value::list({1, 2, 3, 0, 0})}}}, {"formationIds", Value::list({11302001, kTiger})}});
    settle();
  }
  Vec2 cell(int number) { return named(*screen, "cell" + std::to_string(number)).worldBox().middle(); }
  // The finger stops halfway for a tick, so the drag is seen as a movement over frames and not as
  // one jump.
  void drag(Vec2 from, Vec2 to) {
    auto& touches = Director::get().touches();
    touches.began(0, from);
    touches.moved(0, {(from.x + to.x) / 2, (from.y + to.y) / 2});
    tick();
    touches.moved(0, to);
    touches.ended(0, to);
    settle();
  }
  // Gives nothing if OK sent no request, which is how a test recognizes an unchanged troop.
  Value saved() {
    tap(*screen, "ok_btn");
    return hasSent("UpdatTroop") ? sent("UpdatTroop")["troop"]["heroIds"] : Value();
  }
};

TEST_F(TroopTest, KeepsItsOrderInAnotherFormation) {
  Troop troop{kTiger, {1, 2, 3, 4, 0}};
  EXPECT_THAT(troop.places(), ElementsAre(1, 3, 5, 7, 9));
  // Hero 4 has index 3, which is cell 7 in the first formation and cell 5 in the second; heroIds
  // itself stays as it is.
  EXPECT_EQ(troop.cellOf(4), 7);
  troop.formationId = kTripod;
  EXPECT_THAT(troop.places(), ElementsAre(1, 2, 3, 5, 8));
  EXPECT_EQ(troop.cellOf(4), 5);
  EXPECT_EQ(troop.npcCell(), 6);
}

TEST_F(TroopTest, OneForTheFrontTakesTheFrontFromAnArcher) {
  Troop troop{kTiger, {3, 0, 0, 0, 0}};
  troop.join(1);
  EXPECT_THAT(troop.heroIds, ElementsAre(1, 3, 0, 0, 0));
  troop = {kTiger, {1, 0, 0, 0, 0}};
  troop.join(3);
  EXPECT_THAT(troop.heroIds, ElementsAre(1, 3, 0, 0, 0));
}

TEST_F(TroopTest, FiguresChangePlacesGoHomeOrLeave) {
  openFormation();
  drag(cell(1), cell(3));
  drag(cell(5), cell(9));
  drag(cell(3), cell(2));  // no place
  // From {1, 2, 3, 0, 0} the swap makes {2, 1, 3, 0, 0}, and the move to the empty cell 9 makes
  // {2, 1, 0, 0, 3}. Cell 2 doesn't belong to this formation, so the third drag changes nothing.
  EXPECT_EQ(saved(), Value::list({2, 1, 0, 0, 3}));
  refuse("UpdatTroop", 1000);
  ASSERT_TRUE(screen) << "the edits stay";
  drag(cell(3), named(*screen, "cardPanel").worldBox().middle());
  EXPECT_EQ(saved(), Value::list({2, 0, 0, 0, 3}));
}

TEST_F(TroopTest, AMoveBeforeAFightIsSavedAtOnce) {
  const auto window = open(beforeStage({1, 102}));
  reply("GetTroop", {{"troop", {{"formationId", kTiger}, {"heroIds", Value::list({1, 2, 3, 0, 0})}}}, {"formationIds", Value::list({kTiger})}});
  settle();
  const auto place = [&](int number) { return named(*window, "own", "cell" + std::to_string(number)).worldBox().middle(); };
  drag(place(1), place(9));
  EXPECT_EQ(sent("UpdatTroop")["troop"]["heroIds"], Value::list({0, 2, 3, 0, 1}));
  // The first request is still unanswered here, and the next move must be sent all the same.
  drag(place(3), place(5));
  EXPECT_EQ(sent("UpdatTroop")["troop"]["heroIds"], Value::list({0, 3, 2, 0, 1}));
  drag(place(3), {5, 5});
  EXPECT_FALSE(hasSent("UpdatTroop")) << "nobody leaves here";
}

TEST_F(TroopTest, ACanceledDragBringsTheFigureHome) {
  openFormation();
  auto& touches = Director::get().touches();
  touches.began(0, cell(1));
  touches.moved(0, {20, 20});
  touches.canceled(0);
  settle();
  EXPECT_TRUE(saved().isNothing()) << "nothing has changed, so it closes at once";
  EXPECT_FALSE(screen);
}

TEST_F(TroopTest, WithoutTheTroopThereIsAWayOut) {
  screen = open(make<CFormation>());
  refuse("GetTroop", 1000);
  tap(*screen, "back_btn");
  EXPECT_FALSE(screen);
}

TEST_F(TroopTest, HeroesJoinAndLeaveByATapAndFatesFollow) {
  push("HeroListEvent", {{"heroList", Value::list({hero(5, 80004002), hero(6, 80004014)})}});  // two sworn brothers of hero 2
  openFormation();
  EXPECT_EQ(text(screen, {"groupPanel", "count"}), "0");
  screen->OnHeroClick(5);
  screen->OnHeroClick(6);
  tick();
  EXPECT_EQ(text(screen, {"groupPanel", "count"}), "3") << "one for each of the three";
  screen->OnHeroClick(4);
  EXPECT_EQ(toast(), "您最多可以上阵5名武将！");
  push("HeroListEvent", {{"heroList", Value::list({hero(7, 80001001)})}});
  EXPECT_EQ(text(screen, {"groupPanel", "count"}), "3") << "a message renews the heroes, not the troop";
  screen->OnHeroClick(1);
  // Heroes 5 and 6 filled the two empty places. Hero 1 leaves a 0 behind, and the others don't
  // move up.
  EXPECT_EQ(saved(), Value::list({0, 2, 3, 5, 6}));
  EXPECT_FALSE(hasSent("UpdatTroop"));
  reply("UpdatTroop", {{"troop", {{"formationId", kTiger}, {"heroIds", Value::list({0, 2, 3, 5, 6})}}}});
  EXPECT_FALSE(screen);
}
}  // namespace qel::ui
