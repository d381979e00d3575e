// What makes heroes stronger, with the stand-in server at the other end: each request is refused once, and the same button works then.
#include "engine/widgets/Text.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Ui/MainCity/Academy/CSchool.h"
#include "game/Ui/MainCity/GodEquip/CDivineTroops.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipChange.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipIllus.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipInfo.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipPK.h"
#include "game/Ui/MainCity/GodEquip/CSearchConfirmDialog.h"
#include "game/Ui/MainCity/GodEquip/CSweepGift.h"
#include "game/Ui/MainCity/GodEquip/GoeUp.h"
#include "game/Ui/MainCity/Hero/CSkillUp.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"
#include "game/Ui/MainCity/Sys/TipsManLayer.h"
#include "game/Ui/War/CCombatResultGodEquip.h"
#include "game/config/EntityName.h"
#include "road/Road.h"

namespace qel::ui {
namespace ent = config::EntityName;

// Adds to Road the steps these tests are built from: `enter` reaches a screen, `press` taps
// something in it, and `pressTwice` checks that a refusal leaves the button usable. Screens and
// nodes are looked up anew for each press, so none of these steps depends on a node that a redraw
// has replaced.
struct StrongerRoadTest : Road {
  void rest(int frames = 60) {
    while (frames-- > 0) frame();
  }
  // Logs in only if the main city isn't shown yet, so a test can enter several screens in a row. A
  // failed ASSERT leaves just this function; a test that has to stop with it wraps the call in
  // ASSERT_NO_FATAL_FAILURE.
  template <class Screen> void enter(const char* name, const Value& args = {}) {
    if (!isShown<CMainCityLayer>()) {
      comeToServerChoice();
      ASSERT_TRUE(playerGetsThrough()) << toast();
      rest(100);
    }
    shown<CMainCityLayer>()->show(name, args);
    ASSERT_TRUE(until(isShown<Screen>)) << name;
    rest();
  }
  // The panel is needed where a name occurs more than once, as btn_compose does in toptagPanel and
  // in composePanel.
  template <class Screen> void press(const char* name, const char* panel = nullptr) {
    Node* above = shown<Screen>();
    ASSERT_TRUE(above) << name << "; toast: " << toast();
    Node* node = (panel ? above->find(panel) : above)->find(name);
    // The tap returns the node that took it. Comparing that with the wanted one also catches a
    // button that is covered by something else.
    EXPECT_TRUE(node && Director::get().touches().tap(*node) == node) << name << " can't be tapped; toast: " << toast();
    rest();
  }
  /// Presses it while that request is refused, and once more.
  template <class Screen> void pressTwice(const char* request, const char* name, const char* panel = nullptr) {
    game.spoil(request, "error 1000");
    press<Screen>(name, panel);
    press<Screen>(name, panel);
  }
  // Read from KingData at each call, so it shows the state after the latest answer.
  static const data::CHeroInfo& hero() { return *KingData->heroSets->heros[0]; }
};

TEST_F(StrongerRoadTest, GodPiecesAreExchangedFedAndTakenOff) {
  ASSERT_NO_FATAL_FAILURE(enter<CDivineTroops>("DivineTroops"));
  const int64_t before = hero().heroGodEquips.at(1)->entId;
  press<CDivineTroops>("item_Panel_1");
  press<CGodEquipInfo>("change_btn");
  pressTwice<CGodEquipChange>("PutOnArmPiece", "EquipListcell");
  EXPECT_NE(hero().heroGodEquips.at(1)->entId, before);
  EXPECT_FALSE(isShown<CGodEquipChange>());

  press<CGodEquipInfo>("uplevel_btn");
  press<GoeUp>("add_btn");
  // Pairs compare the level first and the exp second, so a new level counts as growth even if the
  // exp starts over: (1, 0) is greater than (0, 90).
  const auto told = [] { return std::pair(int64_t(hero().heroGodEquips.at(1)->level), int64_t(hero().heroGodEquips.at(1)->exp)); };
  const auto fresh = told();
  pressTwice<GoeUp>("LvArmPiece", "upbtn");
  EXPECT_GT(told(), fresh);
  press<GoeUp>("backbtn");
  pressTwice<CGodEquipInfo>("TakeOffArmPiece", "takeoff_btn");
  // An emptied slot has no entry in the map at all, so it is counted here and not read with at(1),
  // which would throw.
  EXPECT_FALSE(hero().heroGodEquips.count(1));
  EXPECT_FALSE(isShown<CGodEquipInfo>());
}

TEST_F(StrongerRoadTest, ChaptersAreTurnedSearchedAndRewarded) {
  ASSERT_NO_FATAL_FAILURE(enter<CDivineTroops>("DivineTroops"));
  // Even when the very first view is refused, the screen must let the player go back; the second
  // visit then gets its data.
  game.spoil("GetArmPieceParentView", "error 1000");
  press<CDivineTroops>("PK_btn");
  press<CGodEquipPK>("backBtn");
  EXPECT_FALSE(isShown<CGodEquipPK>());
  press<CDivineTroops>("PK_btn");
  // The refused press turns nothing, so the two presses make a single step.
  pressTwice<CGodEquipPK>("GetArmPieceParentView", "arrow_L");
  EXPECT_EQ(textOf(shown<CGodEquipPK>()->find("top_Panel"), "title"), "第四章");
  press<CGodEquipPK>("arrow_R");
  press<CGodEquipPK>("illustration_btn");
  pressTwice<CGodEquipIllus>("GetFinishRiskId", "arrow_L");
  EXPECT_TRUE(named(shown<CGodEquipIllus>(), "arrow_R").visible());
  press<CGodEquipIllus>("arrow_R");
  shown<CGodEquipIllus>()->remove();

  pressTwice<CGodEquipPK>("ArmPieceRiskSweep", "get_all_btn");
  press<godEquip::CSweepGift>("btn");
  const auto search = [&] {
    press<CGodEquipPK>("look_for_btn");
    press<CSearchConfirmDialog>("update_all_btn");
    // The one who is found takes a while to appear, longer than the usual rest.
    rest(200);
  };
  game.spoil("ArmPieceRiskSearch", "error 1000");
  // A refused search costs nothing: 1/3 is left after it, and only the second, answered one brings
  // the count to 0/3.
  search();
  EXPECT_EQ(textOf(shown<CGodEquipPK>()->find("free"), "num"), "1/3");
  search();
  EXPECT_EQ(textOf(shown<CGodEquipPK>()->find("free"), "num"), "0/3");

  const auto beaten = [] { return textOf(shown<CGodEquipPK>()->find("beaten"), "num"); };
  const auto before = beaten();
  game.spoil("ArmPieceParentRiskPk", "error 1000");
  press<CGodEquipPK>("PK_btn");
  // The button is looked for from the scene, whatever screen holds it. The first press is refused
  // and the second starts the fight.
  press<Scene>("start_btn");
  press<Scene>("start_btn");
  ASSERT_TRUE(until(isShown<CCombatResultGodEquip>));
  rest();
  press<CCombatResultGodEquip>("back_btn");
  ASSERT_TRUE(until(isShown<CGodEquipPK>));
  rest();
  EXPECT_NE(beaten(), before);

  // The free searches ran out above, so this one first asks whether to spend a token.
  press<CGodEquipPK>("look_for_btn");
  press<CConfirmDialog>("YESbtn");  // for a token
  press<CSearchConfirmDialog>("keep_btn");
  rest(200);
  EXPECT_EQ(textOf(shown<CGodEquipPK>()->find("itemPanel"), "num"), "破阵令:1");
}

TEST_F(StrongerRoadTest, TheSmithyGivesWhatItPromises) {
  ASSERT_NO_FATAL_FAILURE(enter<CSmithyLayer>("SmithyLayer"));
  const auto level = [] { return int64_t(data::wornAt(hero().heroEquips, 1)->level); };
  const int64_t before = level();
  pressTwice<CSmithyLayer>("LvEquip", "btn_1");
  EXPECT_EQ(level(), before + 1);
  press<CSmithyLayer>("btn_10");
  // If the level was 5, btn_1 made it 6, and one more step would be 7. Only 8 or above shows that
  // btn_10 gives more than a single level.
  EXPECT_GT(level(), before + 2);

  constexpr int kFragments = 31312001;
  // The product is taken from the fragment's own config, and its stock is counted first, since the
  // player may already own some.
  const int64_t made = data::ItemConfig::of(kFragments).compose.num("targetId"), had = dataCenter->takeTotalTreasure(made);
  press<CSmithyLayer>("btn_compose", "toptagPanel");
  pressTwice<CSmithyLayer>("EquipCompose", "btn_compose", "composePanel");
  EXPECT_EQ(dataCenter->takeTotalTreasure(made), had + 1);
  EXPECT_EQ(dataCenter->takeTotalTreasure(kFragments), 0);

  const struct {
    const char *tab, *panel, *request;
  } works[] = {{"btn_reduction", "reductionPanel", "EquipRebirth"}, {"btn_decompose", "decomposePanel", "EquipDestroy"}};
  for (auto& work : works) {
    press<CSmithyLayer>(work.tab);
    press<CSmithyLayer>("ALLcheckbox", work.panel);
    Node* gains = shown<CSmithyLayer>()->find(work.panel)->find("gains");
    // The promised numbers are copied as text before the work is done, because the panel no longer
    // has to show them afterwards.
    const std::vector<std::string> promised{textOf(gains->find("item1"), "num"), textOf(gains->find("item2"), "num")};
    const int64_t money = KingData->BaseInfoData->moneyNum, stock = dataCenter->takeTotalTreasure(ent::jinglianshi);
    game.spoil(work.request, "error 1000");
    // The boxes were ticked once, before the loop, so the second round also proves that the choice
    // outlives the refusal. The question appears only for some pieces and is answered if it is
    // there.
    for (int i = 0; i < 2; i++) {
      press<CSmithyLayer>("btn_ok", work.panel);
      if (isShown<CConfirmDialog>()) press<CConfirmDialog>("YESbtn");
    }
    const int64_t copper = KingData->BaseInfoData->moneyNum - money, stones = dataCenter->takeTotalTreasure(ent::jinglianshi) - stock;
    if (copper) EXPECT_EQ(promised[0], std::to_string(copper)) << work.request;
    // Copper takes the first place if there is any, and the stones follow it. With 300 copper and
    // 20 stones the promise is {"300", "20"} and index 1 is read; without copper the stones stand
    // at index 0.
    EXPECT_EQ(promised[copper > 0], std::to_string(stones)) << work.request;
  }
}

TEST_F(StrongerRoadTest, StudiesSkillsAndAtlasSurviveARefusal) {
  ASSERT_NO_FATAL_FAILURE(enter<CSchool>("School"));
  // Here a question stands between the button and the request, so `pressTwice` won't do: each of
  // the two rounds has to open and confirm it again.
  const auto confirm = [&](const char* request, const char* button, const char* panel) {
    game.spoil(request, "error 1000");
    for (int i = 0; i < 2; i++) {
      press<CSchool>(button, panel);
      press<CConfirmDialog>("YESbtn");
    }
  };
  // The order matters, as each step leaves the panel that the next one needs: cancelling brings
  // back study_cost_Panel, starting a study there brings study_upgrade_Panel, and finishing it at
  // once takes that panel away.
  confirm("CancelLvTech", "cancel_btn", "study_upgrade_Panel");
  EXPECT_TRUE(named(shown<CSchool>(), "study_cost_Panel").visible());
  confirm("LvTech", "btn", "study_cost_Panel");
  confirm("FastLvTech", "fast_btn", "study_upgrade_Panel");
  EXPECT_FALSE(named(shown<CSchool>(), "study_upgrade_Panel").visible());
  shown<CSchool>()->remove();

  enter<CSkillUp>("SkillUp", {{"heroId", 101}});
  pressTwice<CSkillUp>("LevelHeroSkill", "levelup_btn");
  // The screen closes itself after success only; the second press could not have found it if the
  // refusal had closed it too.
  EXPECT_FALSE(isShown<CSkillUp>());

  enter<TipsManLayer>("TipsManLayer");
  game.spoil("GetUserAtlas", "error 1000");
  press<TipsManLayer>("btn_hero");
  // Going to another tab and back makes the atlas ask again after its refused request.
  press<TipsManLayer>("btn_equipment");
  press<TipsManLayer>("btn_hero");
  EXPECT_TRUE(named(shown<TipsManLayer>(), "Illustrations_Panel").visible());
}
}  // namespace qel::ui
