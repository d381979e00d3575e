/*
 * Drives the session logic with server messages and a settable clock, then checks what it
 * remembers, shows and sends in return. Some tests hand a message body straight to qel::Logic,
 * others push it through the fixture's test server and wait with until() for the effect to arrive.
 * Results are read from fields of Logic, from the requests the server has counted, or from the
 * scene changes and texts the fixture records. A test that replaces a global hook with one that
 * writes to its local variables puts another in its place before it ends.
 */
#include "Game.h"
#include "game/Data/CWarData.h"
#include "game/Data/Hooks.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace {
/// Milliseconds of a time in UTC+8 on a day of May 2016.
int64_t at(int day, int hour, int minute) { return (1462032000 + (day - 1) * 86400 + hour * 3600 + minute * 60) * int64_t(1000); }
}  // namespace

// A claim counts only for the meal period it was made in: one at 12:05 blocks the award at 12:30,
// but not at 18:10 or at 13:00 the next day. The last two rows pin the edge of an entry, which is
// still 3 at 20:30 and is 0 a minute later.
TEST_F(Game, StaminaAndWarsOpenByTheHour) {
  const struct {
    int64_t claimed, now;
    int hpAward, entry;
  } cases[] = {
      {0, at(3, 12, 30), 1, 0},
      {at(3, 12, 5), at(3, 12, 30), 0, 0},
      {at(3, 12, 5), at(3, 18, 10), 1, 0},
      {at(3, 18, 20), at(3, 19, 50), 0, 3},
      {at(2, 12, 5), at(3, 15, 0), 0, 0},
      {at(2, 12, 5), at(3, 13, 0), 1, 2},
      {at(3, 12, 5), at(3 + 31, 12, 30), 1, 0},  // the same day of another month
      {0, at(3, 21, 59), 0, 2},
      {0, at(3, 20, 30), 0, 3},
      {0, at(3, 20, 31), 0, 0},
  };
  for (auto& one : cases) {
    // The clock goes first, because the event works out both statuses from the server time at that
    // moment.
    qel::Tools->setServerTime(one.now);
    qel::Logic->doActivityStatusEvent({{"hpAwardTime", one.claimed}});
    EXPECT_EQ(qel::Logic->hpAwardStatus, one.hpAward) << one.now;
    EXPECT_EQ(qel::Logic->ActiviEntryStatus, one.entry) << one.now;
  }
}

TEST_F(Game, ActivitiesKeepWhatAMessageLeavesOut) {
  int shops = 0;
  qel::eventManager->listen("showLimitShop", [&] { ++shops; });
  EXPECT_FALSE(qel::Logic->getExtraActStatus(4));
  // Each body carries a single field, so whatever the earlier ones set must survive the later
  // ones. The value 8 has just its fourth bit set, which is why getExtraActStatus(4) turns true.
  // The shop event comes for the change to 1 and not for the 0 after it.
  for (auto& body : {Value{{"extraActStatus", 8}}, {{"discountShopStatus", 1}}, {{"discountShopStatus", 0}}, {{"signStatus", 2}}})
    qel::Logic->doActivityStatusEvent(body);
  EXPECT_EQ(shops, 1);
  EXPECT_TRUE(qel::Logic->getExtraActStatus(4));
  const auto status = qel::Logic->getActiviStatus();
  EXPECT_EQ(status["signStatus"].num(), 2);
  EXPECT_EQ(status.size(), 21u);

  // The two sums show that 12 and 31 are taken up by the first pair of statuses, while the unknown
  // 99 raises none.
  qel::Logic->getCashPresentStatus({{"presentChildType", Value::list({12, 31, 99})}});
  EXPECT_EQ(qel::Logic->GoldCashStatus + qel::Logic->FiedCashStatus, 2);
  EXPECT_EQ(qel::Logic->FoodCashStatus + qel::Logic->CityCashStatus + qel::Logic->KillCashStatus, 0);
}

TEST_F(Game, PushesReachTheController) {
  toCity();
  // Putting the clock to 0 first proves that the pushed time moved it. The tolerance of 1000 ms
  // below covers the time spent waiting for the replies.
  qel::Tools->setServerTime(0);
  server.push("TimeMsg", {{"curTime", now + 5000}});
  server.push("BeatMsg");
  server.push("NotifyEvent", {{"notifyType", "ExitWarApplayEvent"}});
  ASSERT_TRUE(until([this] { return asked("BeatReq") == 1 && asked("SendBeatReq") == 1; }, 5));
  EXPECT_NEAR(double(qel::Tools->getTime()), double(now + 5000), 1000);
  EXPECT_TRUE(qel::Logic->checkNotifyEventFlag("ExitWarApplayEvent"));
  EXPECT_THAT(texts, testing::Contains("您已被踢出国战报名"));
}

TEST_F(Game, AsksForFreshDataWhenDue) {
  toCity();
  // Logging in asks for the castle data as well, so requests are counted from here. None may come
  // in 118 seconds, and exactly one by the 123rd.
  const auto before = asked("FreshCastleData");
  pass(118);
  EXPECT_EQ(asked("FreshCastleData"), before);
  pass(5);
  EXPECT_EQ(asked("FreshCastleData"), before + 1);
}

// Whether an error is told depends on the pair of request and code: 1094 is silent for 10087 but
// told for 10349.
TEST_F(Game, ErrorsAreToldOrLeftToTheirScreens) {
  const struct {
    int request, code;
    bool told;
  } cases[] = {{10087, 1094, false}, {10087, 1452, true}, {10349, 1262, false}, {10349, 1094, true}, {10625, 1094, false}, {10041, 1094, true}};
  for (auto& one : cases) {
    settle();
    // A fresh scene for each row keeps the tip of the row before from being taken for a new one.
    Director::get().replace(make<Scene>());
    settle();
    qel::Logic->doError(CSockMessage(CSockMessage::error_reply, {{"code", one.request}, {"errCode", one.code}, {"errDesc", "?"}}));
    tick();
    EXPECT_EQ(bool(qel::ui::CSystemTips::inst()), one.told) << one.request << " " << one.code;
  }
}

TEST_F(Game, AnotherDeviceEndsTheSession) {
  toCity();
  server.push("ErrorMsg", {{"errCode", 1137}});
  // The broken link must come after the message, so the server closes it on the next request. A
  // single Login at the end shows that no reconnect was tried.
  server.spoil("GetTime", "close");
  qel::messageManager->sendProtocol("GetTime");
  pass(5);
  EXPECT_EQ(ids.back(), qel::SceneId::Main_City);  // the text stays
  tap(*qel::opened<qel::ui::CConfirmDialog>(scene()), "YESbtn");
  EXPECT_TRUE(until([this] { return atLogin(); }, 5));
  EXPECT_EQ(asked("Login"), 1u);
}

TEST_F(Game, TellsTheServerWhoPlays) {
  start();
  ASSERT_TRUE(until([this] { return asked("Login") == 1; }));
  // Login may be the first or the second request to arrive, so the body is picked by name.
  const auto body = server.requests()[0]["name"].text() == "Login" ? server.requests()[0]["body"] : server.requests()[1]["body"];
  EXPECT_EQ(body["aid"].text(), "liubei");
  EXPECT_EQ(body["extInfo"].text(), "9");
  EXPECT_EQ(body["serverId"].text(), "1");
  EXPECT_EQ(body["res_ver"].text(), "1.012");
  EXPECT_EQ(body["clientName"].text(), "androidPackageName");
  EXPECT_FALSE(body.has("cpId"));
}

// The replacing call passes city 0, yet its change carries 22, kept from the call before. Likewise
// the second fight passes no data, and the 3 stars of the first remain in CombatResData.
TEST_F(Game, WaysIntoBattlesKeepWhatTheWayBackNeeds) {
  qel::Logic->enterGVGBattle(22, false, 3);
  qel::Logic->enterGVGBattle(0, true);
  qel::Logic->enterGoldWar({{"goldMineId", 4}});
  qel::Logic->enterCombat("C_1", {{"stars", 3}});
  qel::Logic->enterCombat("C_2");
  ASSERT_EQ(changes.size(), 5u);
  EXPECT_EQ(changes[0], (Value{{"push", qel::SceneId::GVG_War}, {"data", {{"cityId", 22}, {"countryId", 3}}}}));
  EXPECT_EQ(changes[1], (Value{{"replace", qel::SceneId::GVG_War}, {"data", {{"cityId", 22}}}}));
  EXPECT_EQ(changes[2], (Value{{"push", qel::SceneId::GoldMine}, {"data", {{"goldMineId", 4}}}}));
  EXPECT_EQ(changes[4], (Value{{"push", qel::SceneId::Combat}, {"data", {{"combatId", "C_2"}}}}));
  EXPECT_EQ(qel::WarData->CombatResData->combatData["stars"].num(), 3);
}

TEST_F(Game, BarrageCommentsComeOneByOneAndBeginAnew) {
  std::vector<std::string> comments;
  qel::hooks::makeBarrage = [&](int64_t, const std::string& text, Color) {
    comments.push_back(text);
    return Ref<Node>(scene().add(make<Node>()));
  };
  qel::Logic->showBarrage();
  tick(31);
  EXPECT_EQ(comments.size(), 2u);
  // Runs until a stretch of 31 ticks adds no comment, which means the supply is used up. The
  // barrage still counts as running then, and baDisCachedAll() lets the comments come again.
  for (size_t before = 0; before != comments.size(); tick(31)) before = comments.size();
  const auto first = comments.size();
  EXPECT_FALSE(qel::Logic->beNoBarrage());
  qel::Logic->baDisCachedAll();
  tick(120);
  EXPECT_GT(comments.size(), first);
  qel::Logic->stopBarrage();
  const auto all = comments.size();
  tick(120);
  EXPECT_EQ(comments.size(), all);
  EXPECT_TRUE(qel::Logic->beNoBarrage());
  // A percent sign left in a text would be a placeholder nobody filled in.
  for (auto& comment : comments) EXPECT_EQ(comment.find('%'), comment.npos) << comment;
  // The hook above refers to the local vector, so it must not outlive this test.
  qel::hooks::makeBarrage = [](auto...) { return Ref<Node>(); };
}

TEST_F(Game, TipsOfGainedItemsWaitForAnAnimation) {
  std::vector<std::string> shown;
  qel::hooks::showGained = [&](const std::string& type, const Value&) { shown.push_back(type); };
  qel::Logic->setBanItemSysTips(true);
  for (auto type : {"item", "Army"}) data::hooks::itemsGained(type, Value::list({1}));
  EXPECT_TRUE(shown.empty());
  qel::Logic->setBanItemSysTips();
  // The calls after the ban is lifted show both gains in the order they came, and neither twice.
  for (int i = 0; i < 2; ++i) qel::Logic->doItemListCache();
  EXPECT_THAT(shown, testing::ElementsAre("item", "Army"));
  qel::hooks::showGained = [](auto&, auto&) {};
}

TEST(CGConfigTest, UnloadsTheTableUsedLongestAgo) {
  CGConfig tables;
  std::vector<std::string> unloaded;
  tables.unload = [&](const std::string& name) { unloaded.push_back(name); };
  for (int i = 0; i < 21; ++i) tables.use(std::to_string(i));
  // Using "0" again makes "1" the table used longest ago. Frame 91 unloads nothing although 21
  // tables are in use; frames 90 and 135 together unload one, which leaves 20.
  tables.use("0");
  tables.check(91);
  EXPECT_TRUE(unloaded.empty());
  for (int frame : {90, 135}) tables.check(frame);
  EXPECT_THAT(unloaded, testing::ElementsAre("1"));
}

TEST_F(Game, WhatOnePlayerWasToldIsForgottenWhereTheNextLogsIn) {
  toCity();
  qel::Logic->getCashPresentStatus({{"presentChildType", 12}});
  qel::Logic->doRefreshMailStatus();
  // Sets the recorded scene back to the login, so that start() logs in a second time within the
  // same process.
  ids = {qel::SceneId::Login};
  start();
  ASSERT_TRUE(until([this] { return inCity(); }));
  EXPECT_EQ(qel::Logic->GoldCashStatus, 0);
  EXPECT_FALSE(qel::Logic->MailStatus);
  EXPECT_TRUE(qel::Logic->signStatus.given()) << "the server has told it anew";
}
