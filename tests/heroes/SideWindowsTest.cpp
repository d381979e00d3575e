/*
 * Drives the windows that open over the hero screen for worn equipment and gems, from the tap on a
 * slot to the request and what its answer does to the windows. The fixture dresses hero 1 and
 * fills the bag; a test then opens a tab, taps a slot and presses the buttons of the window that
 * appears. The server's part is played by reply, refuse or a timeout event. Reading a request with
 * sent also takes it away, so a later hasSent speaks of a new one. Whether the player is back on
 * the hero screen is read from the hub's overlay. The last test needs no windows and checks how
 * gem materials are matched to a sum.
 */
#include "Heroes.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/CClothChange.h"
#include "game/Ui/MainCity/Hero/CClothUp.h"
#include "game/Ui/MainCity/Hero/CGemChange.h"
#include "game/Ui/MainCity/Hero/CGemInfo.h"
#include "game/Ui/MainCity/Hero/ClothInfo.h"
#include "game/Ui/MainCity/Hero/GemUp.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::shown;

/// Hero 1 wears a helmet of level 5 and two gems; the bag has a better helmet, a weapon, and gems.
struct SideWindowsTest : HeroesTest {
  static constexpr int kHelmet = 31112001, kBetter = 31113001, kWeapon = 31132001, kGem = 33010102, kOther = 33010201;
  Ref<CHeroInfo> hub;
  // The third argument of give is the treasury id by which requests name a thing later: 52 is the
  // weapon, 62 the gem with gemExp 9.
  SideWindowsTest() {
    change(1, {{"level", 20},
               {"heroEquipList", Value::list({Value{{"pos", 1}, {"entId", kHelmet}, {"lv", 5}}})},
               {"heroGemList", Value::list({Value{{"pos", 1}, {"entId", kGem}, {"gemExp", 4}}, Value{{"pos", 2}, {"entId", kOther}, {"gemExp", 1}}})}});
    give(kBetter, 1, 51);
    give(kWeapon, 1, 52);
    give(33010101, 4, 61, {{"gemExp", 1}});
    give(33010103, 1, 62, {{"gemExp", 9}});
  }
  void openTab(const char* tab) { hub = open(make<CHeroInfo>(1, tab)); }
  void tapSlot(const char* panel, const char* slot) {
    tap(*hub, panel, slot);
    settle();
  }
  // ASSERT_TRUE leaves press, not the test that called it: a missing window is not tapped, but the
  // next lines of the test still run.
  template <class T> void press(const char* button) {
    ASSERT_TRUE(shown<T>());
    tap(shown<T>(), button);
    settle();
  }
  void tapBeside() {
    Director::get().touches().began(0, {8, 8});
    Director::get().touches().ended(0, {8, 8});
    tick();
  }
  bool closed() { return !hub->overlay()->visible(); }
};

TEST_F(SideWindowsTest, AWornPieceOpensItsInfoAndAnEmptySlotTheList) {
  openTab("equip");
  tapSlot("clothPanel", "btn1");
  EXPECT_TRUE(shown<ClothInfo>());
  EXPECT_EQ(text(hub->overlay(), {"attr1", "info"}), "60");
  EXPECT_EQ(text(hub->overlay(), {"attr1", "info_add"}), "+10");
  tapBeside();
  EXPECT_TRUE(closed());
  // Slot 3 is not in heroEquipList, so there is no info to show and the list opens alone; with no
  // window to return to, its back button is hidden.
  tapSlot("clothPanel", "btn3");
  EXPECT_TRUE(shown<CClothChange>());
  EXPECT_FALSE(named(shown<CClothChange>(), "backbtn").visible());
  tap(*dynamic_cast<ListView&>(named(shown<CClothChange>(), "clothList")).row(0));
  // The request names the piece but no slot, unlike PutOnGem, which sends a pos as well.
  EXPECT_EQ(sent("PutOnEquip"), (Value{{"heroId", 1}, {"treasuryId", 52}}));
  reply("PutOnEquip");
  EXPECT_TRUE(closed());
}

TEST_F(SideWindowsTest, BesideAnotherWindowTheInfoWaitsAndATouchBesideClosesNothing) {
  openTab("equip");
  tapSlot("clothPanel", "btn1");
  press<ClothInfo>("change_btn");
  ASSERT_TRUE(shown<CClothChange>());
  // While the list is open the piece can't be taken off, so the two requests can't cross.
  EXPECT_FALSE(dynamic_cast<Button&>(named(shown<ClothInfo>(), "takeoff_btn")).enabled());
  EXPECT_LT(shown<ClothInfo>()->position().x, shown<CClothChange>()->position().x);
  tapBeside();
  EXPECT_FALSE(closed());
  tap(*dynamic_cast<ListView&>(named(shown<CClothChange>(), "clothList")).row(0));
  reply("PutOnEquip");
  settle();
  EXPECT_TRUE(shown<ClothInfo>()) << "back to the info of the new piece";
  EXPECT_FALSE(shown<CClothChange>());
  press<ClothInfo>("uplevel_btn");
  press<CClothUp>("backbtn");
  EXPECT_FALSE(shown<CClothUp>());
  tapBeside();
  EXPECT_TRUE(closed());
}

TEST_F(SideWindowsTest, ARefusedTakeOffLeavesTheInfoAndAnotherHeroClosesIt) {
  openTab("equip");
  tapSlot("clothPanel", "btn1");
  press<ClothInfo>("takeoff_btn");
  refuse("TakeOffEquip", 1000);
  EXPECT_TRUE(shown<ClothInfo>());
  press<ClothInfo>("takeoff_btn");
  EXPECT_EQ(sent("TakeOffEquip")["pos"].num(), 1);
  // The data must change before the reply: entId 0 makes the slot empty, so the reply finds no
  // piece left to show.
  change(1, {{"heroEquipList", Value::list({Value{{"pos", 1}, {"entId", 0}}})}});
  reply("TakeOffEquip");
  EXPECT_EQ(toast(), "装备成功卸下！");
  EXPECT_TRUE(closed());
  // The slot is empty by now, but the tap still opens a window, which gives the change of hero
  // something to close.
  tapSlot("clothPanel", "btn1");
  EXPECT_FALSE(closed());
  hub->changeSelHeroIndex(2);
  tick();
  EXPECT_TRUE(closed());
}

TEST_F(SideWindowsTest, AShortageShowsWhereToGetWhatIsMissing) {
  openTab("equip");
  tapSlot("clothPanel", "btn1");
  press<ClothInfo>("uplevel_btn");
  press<CClothUp>("btn_10");
  EXPECT_EQ(sent("LvEquip"), (Value{{"heroId", 1}, {"pos", 1}, {"num", 10}}));
  refuse("LvEquip", 1000);
  EXPECT_FALSE(shown<CItemFromDialog>());
  // Pressing again after code 1000 also proves that a refusal frees the buttons; 65536 is the code
  // that brings the dialog.
  press<CClothUp>("btn_1");
  refuse("LvEquip", 65536);
  EXPECT_TRUE(shown<CItemFromDialog>());
}

TEST_F(SideWindowsTest, ABetterGemOfTheSameTypeIsOfferedButNoneThatIsWornElsewhere) {
  openTab("diamond");
  give(33010202, 1, 63, {{"gemExp", 3}});  // of the type in slot 2
  tapSlot("diamondPanel", "btn1");
  press<CGemInfo>("change_btn");
  ASSERT_TRUE(shown<CGemChange>());
  const auto list = Ref<Node>(shown<CGemChange>()->find("diamList")).as<ListView>();
  // The bag holds three stacks, 61, 62 and 63. The last is left out because slot 2 already has its
  // type, so two rows remain, with 62 on top.
  EXPECT_EQ(list->count(), 2u);
  tap(*list->row(0));
  EXPECT_EQ(sent("PutOnGem"), (Value{{"heroId", 1}, {"treasuryGemId", 62}, {"pos", 1}}));
}

TEST_F(SideWindowsTest, FeedingAGemIsPreviewedAndSent) {
  openTab("diamond");
  tapSlot("diamondPanel", "btn1");
  // The worn gem has gemExp 4. That fits a level that runs from 3 to 9: 4 - 3 = 1 of 9 - 3 = 6.
  EXPECT_EQ(text(hub, {"levelPanel", "formerexp"}), "1/6");
  press<CGemInfo>("uplevel_btn");
  press<GemUp>("upbtn");
  EXPECT_EQ(toast(), "您没有选择升级材料");
  press<GemUp>("selectbtn");
  EXPECT_EQ(text(hub, {"levelPanel", "formerexp_0"}), "+9") << "of materials above its level the best one";
  // A choice made before the bag changed must survive the change: the request below still names
  // one piece of 62.
  give(33010101, 2, 64, {{"gemExp", 1}});  // the bag changes by itself
  tick();
  press<GemUp>("upbtn");
  EXPECT_EQ(sent("LvGem")["gemIds"], Value::list({Value{{"treasuryGemId", 62}, {"num", 1}}}));
  reply("LvGem");
  press<GemUp>("upbtn");
  EXPECT_EQ(toast(), "您没有选择升级材料") << "the next one is picked anew";
  press<GemUp>("backbtn");
  EXPECT_FALSE(named(shown<CGemInfo>(), "formerexp_0").visible());
}

/// Each request refused, then never answered: the button works again, and the way out is open.
TEST_F(SideWindowsTest, NoRefusalAndNoSilenceHoldsThePlayer) {
  // A null way stays in the first window, a null list has no row to choose, and a null button
  // means that the tap on the row sends the request itself.
  struct {
    const char *tab, *slots, *way, *list, *button, *request;
  } cases[] = {
      {"equip", "clothPanel", nullptr, nullptr, "takeoff_btn", "TakeOffEquip"},   {"equip", "clothPanel", "change_btn", "clothList", nullptr, "PutOnEquip"},
      {"equip", "clothPanel", "uplevel_btn", nullptr, "btn_1", "LvEquip"},        {"diamond", "diamondPanel", nullptr, nullptr, "takeoff_btn", "TakeOffGem"},
      {"diamond", "diamondPanel", "change_btn", "diamList", nullptr, "PutOnGem"}, {"diamond", "diamondPanel", "uplevel_btn", "materialList", "upbtn", "LvGem"}};
  for (auto& one : cases) {
    SCOPED_TRACE(one.request);
    openTab(one.tab);
    tapSlot(one.slots, "btn1");
    // After a failure it returns the hub, so that the caller still has a node to tap and the other
    // cases can run.
    const auto within = [&](const char* name) -> Node& {  // of the windows that are seen
      for (Node* window : hub->overlay()->childList())
        if (Node* node = window->visible() ? window->find(name) : nullptr) return *node;
      ADD_FAILURE() << name;
      return *hub;
    };
    if (one.way) tap(within(one.way)), settle();
    // The second pass starts in the same windows without opening them anew, so it works only if
    // the refusal before it gave the controls back.
    for (bool answers : {true, false}) {
      if (one.list) tap(*Ref<Node>(&within(one.list)).as<ListView>()->row(0));
      if (one.button) tap(within(one.button));
      EXPECT_TRUE(hasSent(one.request));
      sent(one.request);
      if (answers) refuse(one.request, 1000);
      else eventManager->sendEvent("NET_MSG_TIMEOUT");
      if (one.list && one.button) tap(*Ref<Node>(&within(one.list)).as<ListView>()->row(0));  // the choice stays
      tick();
    }
    // The second window goes first, since a touch beside the windows closes nothing while two of
    // them stand there.
    if (one.way) tap(within("backbtn")), settle();
    tapBeside();
    EXPECT_TRUE(closed());
    hub->remove();
    tick();
  }
}

TEST(GemUpTest, AnExactSetIsTakenInTheOrderOfPlaces) {
  // The result holds the chosen values, not their indexes: 3 + 2 = 5, and for 4 the 2 is skipped
  // to reach 3 + 1. Without an exact sum it is empty, as it is for 16 values even though all the
  // ones together make 16.
  EXPECT_EQ(GemUp::bJustMatch(5, {3, 2, 1}), (std::vector<int64_t>{3, 2}));
  EXPECT_EQ(GemUp::bJustMatch(4, {3, 2, 1}), (std::vector<int64_t>{3, 1}));
  EXPECT_TRUE(GemUp::bJustMatch(4, {3, 3}).empty());
  EXPECT_TRUE(GemUp::bJustMatch(16, std::vector<int64_t>(16, 1)).empty()) << "too many to try them all";
}
}  // namespace qel::ui
