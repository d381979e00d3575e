/*
 * Tests the windows of the city one by one: builders, speed-ups, buying copper, the market, the
 * king's profile and missions. Each test puts a state into the king's data, opens a window over
 * it, and checks what is shown, what is sent on a tap and what a reply changes. Data is changed in
 * two ways: by parse() or push(), which an open window is expected to follow, and by writing a
 * field directly, which prepares a value for the next message or answer.
 */
#include "city/CityStage.h"
#include "game/Data/CCommonUserData.h"
#include "game/Data/CUserMissionList.h"
#include "game/Ui/MainCity/Builders/CAutoWork.h"
#include "game/Ui/MainCity/Builders/CBuilder.h"
#include "game/Ui/MainCity/Builders/CHireBuilder.h"
#include "game/Ui/MainCity/Buildings/CBuildUpgradeItemFinish.h"
#include "game/Ui/MainCity/Buildings/CMarket.h"
#include "game/Ui/MainCity/Buildings/OfficialBuilding.h"
#include "game/Ui/MainCity/King/CKingLayer.h"
#include "game/Ui/MainCity/King/ChangeCountryLayer.h"
#include "game/Ui/MainCity/King/SelectPic.h"
#include "game/Ui/MainCity/Missions/MissionLayer.h"

namespace qel::ui {
struct CityWindowsTest : CityStage {
  void setBuilders(const Value::List& builders) { king().parse(Value{{"casBList", Value::list(builders)}}, 10024); }
  // The fields of more are set last, so they add to the common ones or replace them.
  static Value builder(int64_t id, int64_t type, int64_t status, Value more = Value::table()) {
    Value all{{"casBuilderId", id}, {"builderType", type}, {"status", status}, {"speed", 10}, {"name", "公输氏"}, {"icon", "1"}};
    for (auto& [name, value] : more.fields()) all.set(name.text(), value);
    return all;
  }
};

// One hall stays open for all cases, so each push also has to clear what the case before it
// showed. Status alone doesn't decide: status 0 is free or, with work, busy, and status 3 is free
// while expire lies ahead and empty once it has passed.
TEST_F(CityWindowsTest, EachBuilderStandsInHisPlaceAsHeIs) {
  const auto at = [](const char* what, int64_t end) { return Value{{what, end}}; };
  const Value work{{"buiId", 2}, {"buiEntId", ent::shichang}, {"buiLv", 11}, {"finishTime", now + 60000}};
  const auto hall = open(make<CBuilder>());
  EXPECT_FALSE(named(*hall, "infoPanel").visible());
  struct Case {
    Value builder;
    const char *place, *shown;
  };
  const Case cases[] = {
      {builder(1, 1, 0), "Panel_worker1", "free_btn"},
      {builder(1, 1, 0, work), "Panel_worker1", "busy_btn"},
      {builder(2, 4, 1), "Panel_worker2", "empty"},
      {builder(2, 4, 0), "Panel_worker2", "free_btn"},
      {builder(3, 2, 3, at("expire", now + 3600000)), "Panel_worker3", "free_btn"},
      {builder(3, 2, 3, at("expire", now - 1000)), "Panel_worker3", "empty_btn"},
      {builder(4, 3, 2), "Panel_worker4", "try_btn"},
      {builder(4, 3, 3, at("expire", now + 3600000)), "Panel_worker4", "free_btn"},
      {builder(4, 3, 4), "Panel_worker4", "get_btn"}};
  for (auto& [builder, place, shown] : cases) {
    push("GetCastleBuildersRes", {{"builderinfo", {{"casBList", Value::list({builder})}}}});
    // Checks the hidden nodes as well as the shown one, so a button left over from an earlier
    // state fails the case. Nodes without a name are skipped, as no case can name them.
    for (auto& node : named(*hall, place).children())
      if (!node->name().empty()) EXPECT_EQ(node->visible(), node->name() == shown) << place << " " << node->name() << " in place of " << shown;
  }
}

TEST_F(CityWindowsTest, ACancelIsForTheBuildingThatTheQuestionWasAbout) {
  // The first round leaves the building as it was when the question was asked, and the second puts
  // another in its place. The cancel may go out only in the first.
  for (const int later : {2, 3}) {
    setBuilders({builder(1, 1, 0, {{"buiId", 2}, {"buiEntId", ent::shichang}, {"finishTime", now + 60000}})});
    const auto hall = open(make<CBuilder>());
    push("GetCastleBuildersRes",
         {{"builderinfo", {{"casBList", Value::list({builder(1, 1, 0, {{"buiId", 2}, {"buiEntId", ent::shichang}, {"finishTime", now + 60000}})})}}}});
    tap(*hall, "Panel_worker1", "busy_btn");
    // Written straight into the data while the question is open, so only a comparison made at the
    // answer can notice it.
    king().casBList.get(1)->buiId = later;
    answer(true);
    EXPECT_EQ(hasSent("CancelBuilding"), later == 2);
    // Takes the request, as the second round expects that none is there.
    if (later == 2) sent("CancelBuilding");
    hall->remove();
  }
}

// The taken friend has the higher level and comes first in the reply, so neither level nor order
// of arrival can explain why the free one is on top.
TEST_F(CityWindowsTest, FreeBuildersComeFirstAndTakenOnesAreRefused) {
  const auto list = open(make<CHireBuilder>());
  const auto friend_ = [](int64_t id, const char* name, int64_t level, int64_t taken) {
    return Value{{"userId", id}, {"userName", name}, {"userLv", level}, {"employ", taken}, {"icon", "1"}, {"speed", 20}};
  };
  reply("GetFriendBuilders", {{"friends", Value::list({friend_(1, "甲", 99, 1), friend_(2, "乙", 98, 0)})}});
  auto& rows = dynamic_cast<ListView&>(named(*list, "friendsListView"));
  EXPECT_EQ(textOf(*rows.row(0), "name"), "乙");
  EXPECT_EQ(textOf(*rows.row(rows.count() - 1), "name"), "甲");
  tap(*rows.row(0), "hire_btn");
  EXPECT_EQ(sent("HireFriendBuilder"), (Value{{"npc", 0}, {"userId", 2}}));
  reply("HireFriendBuilder");
  EXPECT_FALSE(list);
}

TEST_F(CityWindowsTest, SpeedUpCardsAreCountedByWhatTheUpgradeNeeds) {
  constexpr int kTenMinutes = 30010029;
  // The upgrade pushed next names builder 4, so he has to be known before it.
  setBuilders({builder(4, 1, 0)});
  push("CastleBuild", {{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 10}, {"casBuilderId", 4}, {"finishTime", now + 3700000}});
  setBag({Value{{"id", 5}, {"entId", kTenMinutes}, {"itemCount", 10}}});
  const auto window = open(make<CBuildUpgradeItemFinish>(int64_t(ent::shichang)));
  auto& cards = dynamic_cast<ListView&>(named(*window, "itemListView"));
  ASSERT_EQ(cards.count(), 1u);
  tap(*window, "ok_btn");
  EXPECT_EQ(toast(), "没有选择道具");
  // 3700 seconds are left and a card takes off 600, so six cards leave 100 seconds and a seventh
  // is needed. The last two of the nine taps therefore change nothing, though the bag holds ten
  // cards.
  for (int i = 0; i < 9; i++) tap(*cards.row(0));
  EXPECT_EQ(window->getInputTextField(), "7");
  tap(*window, "add_btn");
  EXPECT_EQ(window->getInputTextField(), "7");
  tap(*window, "ok_btn");
  EXPECT_EQ(sent("FastBuilding")["items"].at(0), (Value{{"treasuryId", 5}, {"num", 7}}));
  // The same building comes without a finishTime and one level higher, which is how the end of the
  // upgrade is told.
  push("CastleBuild", {{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 11}});
  EXPECT_FALSE(window) << "the upgrade has ended";
}

// The store holds 100000 and the king has 20000 of it. A choice of 80 percent is a target and not
// an amount: it buys 80000 - 20000 = 60000.
TEST_F(CityWindowsTest, CopperIsBoughtUpToAShareOfTheStore) {
  const auto window = open(make<OfficialBuilding>());
  tap(*window, "resourcePanel_money");
  EXPECT_TRUE(named(*window, "per30").visible());
  tap(*window, "buybtn");
  EXPECT_EQ(toast(), "请选择购买数量");
  tap(*window, "per80");
  EXPECT_EQ(textOf(*window, "buybkgPanel", "num_added"), "+60000");
  EXPECT_EQ(textOf(*window, "costbkg", "info"), "2");
  // With 10000 left the same target needs 70000, so the open window has to work the sum out again.
  king().parse(Value{{"moneyNum", 10000}});
  EXPECT_EQ(textOf(*window, "buybkgPanel", "num_added"), "+70000") << "copper was spent in a screen over it";
  tap(*window, "buybtn");
  EXPECT_EQ(sent("BuyResource"), (Value{{"type", 2}, {"percent", 80}}));
  // The copper is put in place before the reply, so that when the reply is handled the target of
  // 80000 has been reached and nothing remains to be bought.
  king().moneyNum = 80000;
  reply("BuyResource", {{"num", 60000}});
  // Two purchases were left at the start, and the reply uses up one.
  EXPECT_EQ(king().moneyBuyNum, 1);
  tap(*window, "buybtn");
  EXPECT_EQ(toast(), "请选择购买数量") << "the target is reached";
}

TEST_F(CityWindowsTest, TheMarketTellsWhenItsStoreIsFull) {
  king().parse(Value{{"moneyProcNum", 250}, {"casMoney", 500}, {"moneyLimit", 10000}, {"endTime", now + 90000}});
  const auto window = open(make<CMarket>(int64_t(ent::shichang)));
  // 9500 is missing from the store, which is 38 times 250. At a quarter of an hour each that makes
  // 9:30:00, and the 90 seconds until endTime bring it to 9:31:30.
  EXPECT_EQ(textOf(*window, "time"), "9:31:30");
  // Only sets the value; the push after it is what makes the window read it.
  king().casMoney = 10000;
  push("CastleBuild", {{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 11}});
  EXPECT_EQ(textOf(*window, "time"), "0:0:0");
  EXPECT_EQ(textOf(*window, "level"), "等级:11");
}

TEST_F(CityWindowsTest, TheProfileShowsThePillUntilItEnds) {
  king().parse(Value{{"iconItemId", 30010009}, {"iconItemEndTime", now + 3000}});
  const auto profile = open(make<CKingLayer>(Value::list({false, "赵云"})));
  // The panel stays hidden until the reply brings the user's data.
  EXPECT_FALSE(named(*profile, "UIPanel").visible());
  reply("GetCommonUser", {{"userName", "赵云"}, {"flag", 1}, {"sign", "一身是胆"}, {"countryId", 2}});
  EXPECT_TRUE(named(*profile, "usePanel").visible());
  EXPECT_EQ(textOf(*profile, "union", "info"), "无公会");
  // Has to carry the clock past the 3000 milliseconds that the pill still lasts.
  tick(150);
  EXPECT_FALSE(named(*profile, "usePanel").visible());
  EXPECT_FALSE(king().iconItemId.given());

  tap(*profile, "changeCountry_btn");
  settle();
  const auto move = opened<ChangeCountryLayer>(*profile);
  ASSERT_TRUE(move);
  // The item that a move costs comes into the bag after the window was opened, so the window can't
  // rely on what it saw at the start.
  setBag({Value{{"id", 1}, {"entId", ent::zhuanguoling}, {"itemCount", 1}}});
  // The buttons don't carry country ids: the king belongs to country 2, and the second button
  // stands for country 3.
  tap(*move, "country_Btn2");
  tap(*move, "Button");
  answer(true);
  EXPECT_EQ(sent("ChangeCountry")["countryId"].num(), 3);
  reply("ChangeCountry", {{"time", now + 30 * 3600000}});
  EXPECT_EQ(king().countryId, 3);
  tap(*profile, "changeCountry_btn");
  EXPECT_TRUE(toast().ends_with("后方可进行转国")) << toast();
}

// A special face can be looked at without the pill but not taken: the refusal leaves the window
// open, so the common face can be chosen in the same one.
TEST_F(CityWindowsTest, AFaceOfAPillNeedsThePill) {
  const auto faces = open(make<SelectPic>());
  EXPECT_FALSE(named(*faces, "skeletonPanel").visible());
  tap(*faces, "specialPic", "picbkg_btn1");
  EXPECT_TRUE(named(*faces, "skeletonPanel").visible());
  EXPECT_FALSE(dynamic_cast<Button&>(named(*faces, "active_btn")).enabled()) << "there is none in the bag";
  tap(*faces, "OK_btn");
  EXPECT_EQ(toast(), "无法使用该易容丹头像");
  tap(*faces, "commPic", "picbkg_btn3");
  tap(*faces, "OK_btn");
  EXPECT_EQ(sent("ChangeUserIcon")["id"].num(), 3);
  reply("ChangeUserIcon", {{"icon", "3"}});
  EXPECT_EQ(king().icon.text(), "3");
  EXPECT_FALSE(faces);
}

TEST_F(CityWindowsTest, AMissionIsClaimedAndWhatFollowsComes) {
  const auto window = open(make<MissionLayer>());
  const auto mission = [](int64_t id, int64_t missionId, int64_t status) { return Value{{"id", id}, {"missionId", missionId}, {"status", status}}; };
  reply("GetMissionView", {{"missionList", Value::list({mission(1, 10100001, 0), mission(2, 10200001, 1), mission(3, 999, 1)})}});
  auto& list = dynamic_cast<ListView&>(named(*window, "ListView"));
  // Mission 999 isn't in the table and gets no row. The rows are title, mission, title, mission,
  // so row 3 is the mission with status 1, which can be claimed.
  EXPECT_EQ(list.count(), 4u) << "two titles and two missions that the table knows";
  EXPECT_TRUE(named(*window, "go_btn").visible());
  tap(*list.row(3));
  tap(*window, "get_btn");
  EXPECT_EQ(sent("SubmitMission")["id"].num(), 2);
  reply("SubmitMission", {{"id", 2}, {"missionList", Value::list({mission(4, 10200002, 0)})}});
  settle();
  // The claimed mission is gone and its follower, with status 0, is selected, so there is nothing
  // to claim.
  EXPECT_FALSE(named(*window, "get_btn").visible());
  EXPECT_EQ(textOf(*window, "targetPanel", "info"), Tools->takeConfig("config/Data/main/Mission", 10200002).text("missionCompleteDesc1"));
}
}  // namespace qel::ui
