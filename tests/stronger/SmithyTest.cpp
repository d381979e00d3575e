/*
 * Tests the three smithy tabs for strengthening, composing and decomposing. They share one screen,
 * which `enter` opens and `turnTo` switches. The tests mostly change the player's data while a
 * choice or a request is open, then check that the next request still names what was chosen.
 */
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"
#include "heroes/Heroes.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::isShown, walk::shown;

struct SmithyTest : HeroesTest {
  static constexpr int kHelmet = 31111001, kRare = 31114001, kFragments = 31312001;
  Ref<CSmithyLayer> smithy;
  void enter() {
    smithy = open(::make<CSmithyLayer>());
    settle();
  }
  void turnTo(const char* tab) {
    tap(*smithy, tab);
    settle();
  }
  Node& inPanel(const char* panel, const char* name) { return named(*smithy, panel, name); }
};

TEST_F(SmithyTest, WhatAHeroWearsIsStrengthened) {
  // Only hero 2 gets a helmet, so its cell has to be picked by its tag before there is anything to
  // strengthen.
  change(2, {{"heroEquipList", Value::list({Value{{"pos", 1}, {"entId", kHelmet}, {"lv", 2}}})}});
  give(ent::jinglianshi, 100);
  enter();
  EXPECT_FALSE(named(*smithy, "detailPanel").visible());  // the first hero wears nothing
  for (auto& cell : dynamic_cast<ListView&>(named(*smithy, "heroListView")).rows())
    if (cell->tag == 2) tap(*cell);
  settle();
  EXPECT_EQ(text(smithy, {"detailPanel", "level"}), "2级");
  tap(*smithy, "btn_10");
  const auto asked = sent("LvEquip");
  EXPECT_EQ(asked["heroId"].num(), 2);
  EXPECT_EQ(asked["pos"].num(), 1);
  EXPECT_EQ(asked["num"].num(), 10);
  // The resources change while the request is still unanswered; the refusal has to free the button
  // all the same.
  push("ResourceEvent", {{"moneyNum", 1}});
  settle();
  refuse("LvEquip", 65536);
  settle();
  EXPECT_TRUE(named(*smithy, "btn_10").touch().on);  // can be pressed again
  tap(*smithy, "btn_1");
  refuse("LvEquip", 65536);
  settle();
  EXPECT_TRUE(isShown<CItemFromDialog>());
}

TEST_F(SmithyTest, TheChosenFragmentStaysChosen) {
  give(kFragments, 12);
  give(kFragments + 1, 3);
  enter();
  turnTo("btn_compose");
  EXPECT_EQ(text(smithy, {"num_need", "num"}), "12/10");
  tap(*dynamic_cast<ListView&>(named(*smithy, "clothPieceListView")).row(1));
  // With 300 this fragment overtakes the 12 of the other, so the rows swap. The request must
  // follow the chosen entity, not row 1.
  give(kFragments + 1, 300);  // now it stands first
  settle();
  tap(inPanel("composePanel", "infoPanel"), "btn_compose");
  EXPECT_EQ(sent("EquipCompose")["entId"].num(), kFragments + 1);
}

TEST_F(SmithyTest, RarePiecesAreAskedForAndStayTheOnesMeant) {
  give(kHelmet, 3, 501);
  give(kRare, 1, 502);
  enter();
  turnTo("btn_decompose");
  auto& ok = inPanel("decomposePanel", "btn_ok");
  tap(ok);
  EXPECT_EQ(toast(), "请选择要分解的装备");
  tap(inPanel("decomposePanel", "ALLcheckbox"));
  EXPECT_TRUE(named(inPanel("decomposePanel", "gains"), "item1", "num").visible());
  tap(ok);
  settle();
  // The list is rebuilt while the question is open, and the answer must still concern the entries
  // that were ticked before.
  give(ent::duanyu, 5);  // draws the tab anew
  settle();
  tap(shown<CConfirmDialog>(), "YESbtn");
  settle();
  // There is one id for each bag entry, not for each piece: 501 with its 3 helmets and 502 with
  // the rare one make 2.
  EXPECT_EQ(sent("EquipDestroy")["ids"].size(), 2u);
  refuse("EquipDestroy", 1000);
  settle();
  tap(*dynamic_cast<ListView&>(inPanel("decomposePanel", "clothListView")).row(1));  // the helmet alone
  // Another redraw, this time between choosing and pressing. The one chosen entry has to survive
  // it, and without a rare piece the request goes out with no question.
  push("ResourceEvent", {{"moneyNum", 777}});
  settle();
  tap(ok);
  EXPECT_EQ(sent("EquipDestroy")["ids"].size(), 1u);
}
}  // namespace qel::ui
