/*
 * Drives the arena, report, instance, line-up and stamina windows without a server. A test opens a
 * window, presses its buttons, looks at the request that went out and feeds the answer in with
 * reply(), then checks the texts, toasts and follow-up requests. sent() takes a request off the
 * record, so a later hasSent() speaks of newer ones only. The fixture poses as the scene opener,
 * so a fight that would start is merely noted by its combatId in entered.
 */
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CBeforeFight.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/Fight/ArenaWindows.h"
#include "game/Ui/MainCity/Fight/CArena.h"
#include "game/Ui/MainCity/Fight/CDailyInfo.h"
#include "game/Ui/MainCity/Fight/CHpAdd.h"
#include "game/Ui/MainCity/Fight/CPlayerInfo.h"
#include "support/Stage.h"
#include "support/StillScenes.h"

using namespace qel;
using namespace qel::ui;

namespace {
struct FightScreens : Stage, StillScenes {
  FightScreens() {
    SceneManager = std::make_shared<CSceneManager>();
    Logic = std::make_shared<CLogic>();
    // The fixture itself receives the scene changes, so the destructor has to clear this pointer
    // before the object is gone.
    scenes = this;
    KingData->BaseInfoData->parse({{"userId", 1}, {"usrLv", 50}, {"honor", 9}, {"vipLv", 3}, {"userName", "刘备"}, {"cash", 500}});
  }
  ~FightScreens() override {
    Director::get().reset();
    Logic = nullptr;
    scenes = nullptr;
    SceneManager = nullptr;
  }
  // Fights that were entered, in place of their scenes
  std::vector<std::string> entered;
  void pushSceneWithLoading(int, const Value& data) override { entered.push_back(data["combatId"].text()); }

  void press(Node& in, const char* button) { tap(in, button); }

  /// A view of the arena with the player on that rank and opponents before him.
  static Value view(int64_t myRank, int freeNum, int feeNum) {
    Value enemies = Value::list();
    // The ranks are out of order on purpose, so that the window has to sort them. The user id is
    // 100 plus the rank, which lets a test tell from the id who was picked.
    for (int rank : {30, 10, 20}) enemies.push({{"userId", 100 + rank}, {"userName", "敌"}, {"rankId", rank}, {"countryId", 1}, {"powerNum", 5}});
    return {{"freeNum", freeNum}, {"feeNum", feeNum}, {"award", 1}, {"myRankId", myRank}, {"oldRankId", 7}, {"enemy", enemies}};
  }
};
}  // namespace

TEST_F(FightScreens, AnOpponentIsChallengedOnce) {
  const auto arena = open(make<CArena>());
  // freeNum counts fights already used, not those left: with 10 the challenge first asks for a
  // confirmation.
  reply("GetArenaView", view(40, 10, 2));
  tick();
  EXPECT_EQ(textOf(*arena, "num_1", "rank"), "第10名") << "the best on top";
  press(*arena, "num_1");
  settle();
  const auto card = opened<CPlayerInfo>(*arena);
  ASSERT_TRUE(card);
  press(*card, "OK_btn");
  settle();
  EXPECT_FALSE(hasSent("ArenaCombat")) << "the free ones are used up";
  press(scene(), "YESbtn");
  settle();
  // 110 is the opponent of rank 10, the one in the top row.
  EXPECT_EQ(sent("ArenaCombat")["targetUserId"].num(), 110);
  // The answer names only the fight. The record is fetched with a second request, GetCombat, and
  // the scene is entered when that is answered.
  reply("ArenaCombat", {{"CombatId", "A1"}});
  EXPECT_EQ(sent("GetCombat")["combatId"].text(), "A1");
  reply("GetCombat");
  EXPECT_THAT(entered, testing::ElementsAre("A1"));
}

TEST_F(FightScreens, OthersAreDrawnOnceAndNotAtOnceAgain) {
  const auto arena = open(make<CArena>());
  // Takes the request made on opening off the record, so that the next one found is the button's.
  sent("GetArenaView");
  reply("GetArenaView", view(40, 10, 2));
  tick();
  press(*arena, "change_btn");
  EXPECT_EQ(sent("GetArenaView")["refresh"].num(), 1);
  press(*arena, "change_btn");
  EXPECT_FALSE(hasSent("GetArenaView")) << "under way";
  reply("GetArenaView", view(40, 10, 2));
  press(*arena, "change_btn");
  EXPECT_FALSE(hasSent("GetArenaView")) << "it cools down";
}

TEST_F(FightScreens, TheArenaPaysForTheRankOfItsSettlement) {
  const auto arena = open(make<CArena>());
  Value waiting = view(1, 0, 0);
  // An award of 0 is still waiting to be collected. The view that follows the claim says 1, which
  // hides the button and shows a time instead.
  waiting.set("award", 0);
  reply("GetArenaView", waiting);
  tick();
  EXPECT_FALSE(named(*arena, "MYself").visible());
  press(*arena, "get_btn");
  reply("GainArenaAward");
  reply("GetArenaView", view(1, 0, 0));
  EXPECT_FALSE(named(*arena, "get_btn").visible());
  EXPECT_NE(textOf(*arena, "rewardPanel", "time"), "");
}

TEST_F(FightScreens, ReportsTellHowLongAgo) {
  // Below two minutes it is "just now": 119 seconds still are, 120 are not. Larger spans leave out
  // units that are zero, so 86400 gives the day alone, while 97500 gives 1 day, 3 hours and 5
  // minutes.
  for (auto [seconds, told] : {std::pair(119, "刚刚"), {120, "2分钟前"}, {86400, "1天前"}, {86400 + 3 * 3600 + 300, "1天3小时5分钟前"}})
    EXPECT_EQ(timeAgo(Tools->getTime() - seconds * 1000), told);
}

TEST_F(FightScreens, ALostFightCanBeAvenged) {
  const auto reports = open(make<CReport>());
  reply("GetCombatReport", {{"report", Value::list({{{"reportId", 4}, {"userId", 9}, {"winType", 2}}})}});
  tick();
  auto& button = named(*reports, "listView", "revenge_btn");
  EXPECT_FALSE(button.visible());
  // The test reveals the button directly, so it checks what a tap sends and not what makes the
  // button appear. The request must carry the opponent's user id 9, not the report id 4.
  button.setVisible(true);
  settle();
  tap(button);
  EXPECT_EQ(sent("ArenaRevenge")["targetUserId"].num(), 9);
  reply("ArenaRevenge", {{"CombatId", "V"}});
  EXPECT_EQ(sent("GetCombat")["combatId"].text(), "V");
}

TEST_F(FightScreens, AClearedInstanceOpensTheNext) {
  // curActRiskId 0 means nothing is cleared yet, so only the first instance is open and there is
  // nothing to sweep.
  const auto zone = open(make<CDailyInfo>(Value{{"actTypeRiskId", 1}, {"num", 1}, {"maxPkNum", 3}, {"curActRiskId", 0}}));
  EXPECT_FALSE(named(*zone, "ALLClean_btn").visible());
  press(*zone, "btn_2");
  EXPECT_EQ(toast(), "通关前置关卡后解锁");
  // The tap on the locked second instance must not have moved the choice, so the first one is
  // still sent.
  press(*zone, "startfighting_btn");
  EXPECT_EQ(sent("PKActRisk")["actRiskId"].num(), 10001);
  // Success with 10001 unlocks the second instance and selects it, as the next start sends 10002.
  reply("PKActRisk", {{"combatId", "I"}, {"suc", 1}, {"actRiskId", 10001}});
  EXPECT_EQ(textOf(*zone, "btn_2", "title"), "第2关");
  press(*zone, "startfighting_btn");
  EXPECT_EQ(sent("PKActRisk")["actRiskId"].num(), 10002);
  // A lost fight is entered and watched like a won one.
  reply("PKActRisk", {{"combatId", "J"}, {"suc", 0}});
  EXPECT_THAT(entered, testing::ElementsAre("I", "J"));
  press(*zone, "btn_1");
  press(*zone, "ALLClean_btn");
  EXPECT_EQ(sent("AutoActRiskCombat")["actRiskId"].num(), 10001);
}

TEST_F(FightScreens, TheTroopIsLinedUpBeforeAFight) {
  // Two formations are owned, those of btn_1 and btn_4, so btn_2 may only give a toast.
  const Value troop{{"troop", {{"formationId", 11301001}, {"heroIds", Value::list({0, 0, 0, 0, 0})}}}, {"formationIds", Value::list({11301001, 11304001})}};
  const auto window = open(beforeStage({1, 102}));
  reply("GetTroop", troop);
  tick();
  press(*window, "btn_2");
  EXPECT_EQ(toast(), "连环阵未开启");
  // Both choices are sent before either is answered. The answers then come in the same order, so
  // the first one names a formation that is no longer the chosen one.
  for (const auto& [button, formation] : {std::pair("btn_4", 11304001), {"btn_1", 11301001}}) {
    press(*window, button);
    EXPECT_EQ(sent("UpdatTroop")["troop"]["formationId"].num(), formation);
  }
  for (const int64_t saved : {11304001, 11301001}) {
    reply("UpdatTroop", {{"troop", {{"formationId", saved}, {"heroIds", Value::list({0, 0, 0, 0, 0})}}}});
    EXPECT_TRUE(window->find("btn_1")->find("select_frame")->visible()) << "the answer to the first choice doesn't undo the second";
  }
  press(*window, "start_btn");
  EXPECT_EQ(sent("RiskCombat")["guanQiaId"].num(), 102);
  reply("RiskCombat", {{"combatId", "R"}, {"starNum", 2}, {"rwd", {{"usrExp", 5}}}});
  EXPECT_THAT(entered, testing::ElementsAre("R"));
  const auto& record = *WarData->CombatResData;
  // The stage's answer is spread over the shared record: the stars go to infoData, the reward to
  // combatData, next to the stage's own map settings.
  EXPECT_TRUE(record.infoData == Value(2) && record.combatData["risksceneitem"]["map"].num() > 0 && record.combatData["rewardData"]["usrExp"].num() == 5);
  tick();
  // The Ref is empty because the window closes itself once the fight has been entered.
  EXPECT_FALSE(window);
}

TEST_F(FightScreens, StaminaComesFromBottleAndPotions) {
  const auto window = open(make<CHpAdd>());
  reply("GetRiskBuyHpData", {{"myGiftNum", 30}});
  tick();
  press(named(*window, "friend_drug"), "use_btn");
  reply("GainHp");
  EXPECT_EQ(textOf(*window, "friend_drug", "info"), "已用");
  press(named(*window, "drug1"), "use_btn");
  EXPECT_EQ(toast(), "没有小体力药");
  // With none in the bag, the second potion is offered for sale. The price rises from 25 to 50
  // after the first purchase; the 500 cash of the fixture covers both.
  for (const char* price : {"25", "50"}) {
    press(named(*window, "drug2"), "use_btn");
    settle();
    EXPECT_NE(textOf(scene(), "tipsinfo").find(price), std::string::npos);
    press(scene(), "YESbtn");
    settle();
    reply("BuyItem", {{"shopId", 1102001}, {"num", 1}});
  }
}
