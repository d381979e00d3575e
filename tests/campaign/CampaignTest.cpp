/*
 * Checks the campaign's screens and records against hand-written server replies. A test puts the
 * king's progress and the chapter or stage records in place, opens one screen, taps, looks at the
 * request that went out and then answers or refuses it. What matters is often the time between
 * request and reply, when a screen must not act on data about to change. Stage ids are the
 * chapter's number times 100 plus the place, so 205 is the fifth stage of chapter 2 and 100110 the
 * last of elite chapter 1001.
 */
#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/MainCity/Risk/CNPC.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Risk/CRisk.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

namespace qel::ui {
namespace {
struct CampaignTest : Stage {
  CampaignTest() {
    Logic = std::make_shared<CLogic>();
    effectLoader = std::make_shared<EffectLoader>();
    SceneManager = std::make_shared<CSceneManager>();
    // Forgets that the helper's arrival has been seen, as storage could otherwise carry it over
    // from an earlier test.
    storage().remove(std::string(UD_SHOW_NPC_ANIMI_RISK) + "_0_1");
  }
  // The scene is cleared first, while the services that its nodes may use are still there.
  ~CampaignTest() override {
    Director::get().reset();
    SceneManager = nullptr;
    effectLoader = nullptr;
    Logic = nullptr;
  }
  static void passed(int64_t normal, int64_t elite) { KingData->BaseInfoData->parse({{"maxSceneId_1", normal}, {"maxSceneId_2", elite}}); }
  static Value chapters(std::initializer_list<std::pair<int, int>> records) {
    Value list = Value::list();
    for (auto [id, pass] : records) list.push({{"pid", id}, {"isPass", pass}, {"totalStar", 0}});
    return {{"parentList", list}};
  }
  static Row stage(int64_t id) { return qel::Tools->takeConfig("config/Data/main/riskscene", id); }
};
}  // namespace

// The place counts within its own campaign, so elite chapter 1002 gives 2. With chapters 1 and 2
// passed and 210 on record the next one is 3, while elite chapter 1002 counts only when normal
// chapter 2 is finished too.
TEST_F(CampaignTest, TheFightingChapterFollowsTheRecords) {
  struct {
    int64_t normal, elite, type;
    std::initializer_list<std::pair<int, int>> records;
    size_t fighting;
  } const cases[] = {
      {0, 0, 1, {}, 1},
      {205, 0, 1, {{1, 1}, {2, 0}}, 2},
      {210, 0, 1, {{1, 1}, {2, 1}}, 3},
      {1210, 100510, 1, {{1, 1}, {2, 1}, {3, 1}, {4, 1}, {5, 1}, {6, 1}, {7, 1}, {8, 1}, {9, 1}, {10, 1}, {11, 1}, {12, 1}}, 12},  // 13 waits
      {210, 100110, 2, {{1001, 1}}, 2},
      {110, 100110, 2, {{1001, 1}}, 1}};  // 1002 waits for chapter 2
  for (auto& each : cases) {
    SCOPED_TRACE(each.normal);
    passed(each.normal, each.elite);
    WarData->RiskData->chapterParse(chapters(each.records), 10396);
    EXPECT_EQ(dataCenter->takeFightingPlace(each.type), each.fighting);
  }
}

TEST_F(CampaignTest, ARefusedTabTurnsBack) {
  passed(2010, 101910);
  const auto risk = open(make<CRisk>());
  reply("GetParentView", chapters({{1, 1}, {2, 0}}));
  Node& tabs = named(*risk, "hardlvPanel");
  tap(tabs, "elite_btn");
  EXPECT_EQ(sent("GetParentView")["type"].num(), 2);
  // The other tab has been asked for but not answered, so the old chapters are still on screen and
  // a tap on one must do nothing.
  tap(*risk->find("listPanel_1")->find("comm_btn"));
  EXPECT_FALSE(opened<CNodeSelect>(*risk)) << "its records are about to go";
  refuse("GetParentView", 1000);
  // The refusal puts the highlight back on the normal tab, and the second try shows that the elite
  // tab still answers.
  EXPECT_TRUE(dynamic_cast<Button&>(named(tabs, "comm_btn")).highlighted());
  tap(tabs, "elite_btn");
  reply("GetParentView", chapters({{1001, 0}}));
  EXPECT_TRUE(dynamic_cast<Button&>(named(tabs, "elite_btn")).highlighted());
}

// All ten stages of elite chapter 1019 are won, but the normal campaign stands at 1905. The arrow
// therefore names normal chapter 20 as the condition instead of turning the page.
TEST_F(CampaignTest, TheWayOnIsToldWhereItIsClosed) {
  passed(1905, 101910);
  WarData->RiskData->chapterParse(chapters({{1019, 1}}), 10396);
  const auto map = open(make<CNodeSelect>(qel::Tools->takeConfig("config/Data/main/riskparentscene", 1019), std::vector<int64_t>(19)));
  Value won = Value::list();
  for (int stage = 101901; stage <= 101910; stage++) won.push({{"guanQiaId", stage}, {"star", 3}, {"leftNum", 10}});
  reply("GetGuanQiaView", {{"guanQiaList", won}});
  settle();
  tap(*map, "arrow_R");
  EXPECT_EQ(toast(), "通关普通战役第20章后开启下一章节");
}

TEST_F(CampaignTest, TheNextChapterStandsThereOnceItsStagesAreKnown) {
  passed(110, 0);
  const auto map = open(make<CNodeSelect>(qel::Tools->takeConfig("config/Data/main/riskparentscene", 1), std::vector<int64_t>{1}));
  // Seven bytes are enough for a one-digit title: each Chinese character takes three bytes in
  // UTF-8 and the digit one.
  const auto title = [&] { return textOf(*map->find("commPanel"), "title").substr(0, 7); };
  Value won = Value::list();
  for (int stage = 101; stage <= 110; stage++) won.push({{"guanQiaId", stage}, {"star", 3}, {"leftNum", 10}});
  reply("GetGuanQiaView", {{"guanQiaList", won}, {"npcId", 5}});
  settle();
  // With all ten stages won the map asks for chapter 2 by itself, but it keeps the old title until
  // that reply is in.
  EXPECT_EQ(title(), "第1章");
  EXPECT_EQ(sent("GetGuanQiaView")["pid"].num(), 2);
  tap(*map->find("node_3")->find("btn"));
  EXPECT_FALSE(opened<CNodeInfo>(*map)) << "the map is about to change";
  reply("GetGuanQiaView", {{"guanQiaList", Value::list({{{"guanQiaId", 201}, {"star", 0}, {"leftNum", 10}}})}});
  EXPECT_EQ(title(), "第2章");
  // The second reply carries no npcId, so the helper with id 5 from the first one must not stay.
  EXPECT_FALSE(WarData->RiskData->npcId.given()) << "nobody helps there";
}

TEST_F(CampaignTest, SweepsAreLimitedByWhatIsThere) {
  struct {
    // A run costs 6 stamina, so 20 points give 3 runs. The caption shows the smallest of the
    // limits that aren't zero: 60 stamina, 20 tokens and no attempts still read 10. A zero keeps
    // the request from being sent, as in the last two cases.
    int stamina, tokens, attempts;
    const char* offer;
    int sends;  // runs, 0 for none
  } const cases[] = {{60, 20, 10, "扫荡10次", 10}, {20, 20, 10, "扫荡3次", 3}, {60, 4, 10, "扫荡4次", 4}, {60, 20, 0, "扫荡10次", 0}, {0, 0, 5, "扫荡5次", 0}};
  for (auto& each : cases) {
    SCOPED_TRACE(each.offer);
    KingData->BaseInfoData->parse({{"hpPoint", each.stamina}, {"usrLv", 20}});
    push("TreasuryListEvent", {{"treasuryList", Value::list({{{"id", 1}, {"entId", int64_t(config::EntityName::saodangquan)}, {"itemCount", each.tokens}}})}});
    WarData->RiskData->quanqiaparse({{"guanQiaList", Value::list({{{"guanQiaId", 102}, {"star", 3}, {"leftNum", each.attempts}}})}}, 10398);
    const auto info = open(make<CNodeInfo>(1, stage(102), 2));
    Node& button = named(*info, "ALLClean_btn_all");
    EXPECT_EQ(textOf(button, "title"), each.offer);
    tap(button);
    EXPECT_EQ(hasSent("RiskAutoCombat"), each.sends > 0);
    if (each.sends) EXPECT_EQ(sent("RiskAutoCombat")["sweepNum"].num(), each.sends);
    // The window is removed before the next case, whose bag and records must be read by a new one.
    info->remove();
    tick(2);
  }
}

// The window stays open all the while, so the caption has to follow the data. At 20 stamina it
// offers 3 runs; at 70 there would be enough for 11, but 9 tokens limit it; with 4 tokens left it
// offers 4.
TEST_F(CampaignTest, TheOfferFollowsAPotionFromTheBag) {
  KingData->BaseInfoData->parse({{"hpPoint", 20}, {"usrLv", 20}});
  push("TreasuryListEvent", {{"treasuryList", Value::list({{{"id", 1}, {"entId", int64_t(config::EntityName::saodangquan)}, {"itemCount", 9}}})}});
  WarData->RiskData->quanqiaparse({{"guanQiaList", Value::list({{{"guanQiaId", 102}, {"star", 3}, {"leftNum", 10}}})}}, 10398);
  const auto info = open(make<CNodeInfo>(1, stage(102), 2));
  const auto offer = [&] { return textOf(*info, "ALLClean_btn_all", "title"); };
  EXPECT_EQ(offer(), "扫荡3次");
  KingData->BaseInfoData->parse({{"hpPoint", 70}});
  EXPECT_EQ(offer(), "扫荡9次");
  push("TreasuryListEvent", {{"treasuryList", Value::list({{{"id", 1}, {"itemCount", 4}}})}});
  EXPECT_EQ(offer(), "扫荡4次");
}

TEST_F(CampaignTest, WithoutTokensASweepIsPaidInGold) {
  KingData->BaseInfoData->parse({{"hpPoint", 30}, {"usrLv", 20}});
  WarData->RiskData->quanqiaparse({{"guanQiaList", Value::list({{{"guanQiaId", 102}, {"star", 3}, {"leftNum", 4}}})}}, 10398);
  const auto info = open(make<CNodeInfo>(1, stage(102), 2));
  // Stamina would allow 30 / 6 = 5 runs, but only 4 attempts are left. Nothing may be sent until
  // the price has been confirmed.
  tap(*info, "ALLClean_btn_all");
  settle();
  EXPECT_FALSE(hasSent("RiskAutoCombat"));
  tap(scene(), "YESbtn");
  tick(30);
  EXPECT_EQ(sent("RiskAutoCombat")["sweepNum"].num(), 4);
}

TEST_F(CampaignTest, TheHelperArrivesOnce) {
  passed(0, 0);
  // On the first visit the helper walks in and is gone after four seconds, leaving his panel. On
  // the second the panel is there without him.
  for (bool first : {true, false}) {
    const auto map = open(make<CNodeSelect>(qel::Tools->takeConfig("config/Data/main/riskparentscene", 1), std::vector<int64_t>{1}));
    reply("GetGuanQiaView", {{"guanQiaList", Value::list({{{"guanQiaId", 101}, {"star", 0}, {"leftNum", 10}}})}});
    tick();
    EXPECT_EQ(bool(opened<CNPC>(*map)), first);
    tick(45 * 4);
    EXPECT_TRUE(named(*map, "NPCPanel").visible());
    EXPECT_FALSE(opened<CNPC>(*map));
    map->remove();
    tick(2);
  }
}

TEST_F(CampaignTest, AFightCanBeTriedAgainAfterARefusal) {
  KingData->BaseInfoData->parse({{"hpPoint", 60}, {"usrLv", 1}});
  const auto info = open(make<CNodeInfo>(1, stage(101), 1));
  Node& fight = named(*info, "startfighting_btn");
  tap(fight);
  // The second tap comes while the first request is open and must not send another, which is why
  // nothing is left after the refusal.
  tap(fight);
  EXPECT_EQ(sent("RiskCombat")["guanQiaId"].num(), 101);
  refuse("RiskCombat", 1000);
  EXPECT_FALSE(hasSent("RiskCombat"));
  tap(fight);
  EXPECT_TRUE(hasSent("RiskCombat"));
}
}  // namespace qel::ui
