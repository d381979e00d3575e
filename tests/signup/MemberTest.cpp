/*
 * Checks the list of those who have signed up for a city: how it sorts and counts them, who may
 * give orders, and how it leads into the battle. The fixture tells the shared world data the
 * period and the sides of city 3 before a list is opened, then answers the list's ReadyWar with
 * ready(). An order goes out as a request of its own, and once it is accepted the list asks for
 * ReadyWar again, so the tests answer that too. What is shown afterwards comes from these answers
 * and not from what was tapped.
 */
#include "game/Ui/SignUp/CMember.h"

#include "SignUp.h"
#include "game/Ui/SignUp/CAddArmy.h"
#include "game/Ui/SignUp/CAdminCaptainOperate.h"
#include "game/Ui/SignUp/CNoticeChange.h"
#include "game/Ui/SignUp/CQiXieUp.h"

namespace qel::ui {
using testing::ElementsAre;
using walk::shown;

struct Members : SignUpStage {
  static constexpr int64_t kJianye = 3, kPass = 22;
  Members() { tell(2, 60000); }
  void tell(int64_t period, int64_t left) {
    // The end is fixed against the clock at the time of the call, so a test that has moved the
    // clock calls tell() again to begin a new period.
    WorldMapData->GlobalCityData->parse({{"currPeriod", period}, {"endTime", now + left}}, 10548);
    WorldMapData->parse(
        {{"citys", Value::list({{{"cityId", kJianye}, {"endTime", now + left}, {"userApply", {{"def", side(3, "桃园")}, {"atk", side(2, "虎豹")}}}}})}}, 10718);
  }
  static Value user(int64_t id, int64_t troop, int64_t power, bool helps = false) {
    Value user{{"userId", id}, {"userName", "将" + std::to_string(id)}, {"power", power}, {"troopType", troop}, {"countryId", 3}, {"guildName", "桃园"}};
    // Helpers are known by the presence of isForeign; members lack the field.
    if (helps) user.set("isForeign", 1);
    return user;
  }
  static Value army(int64_t id, int64_t num) { return {{"npcId", id}, {"name", "军" + std::to_string(id)}, {"num", num}, {"power", 1000}}; }
  Value ready(int64_t guildId = 9) {
    // User 7 is the player himself, in troop 3. Users 1 and 2 are in troop 1, user 4 is in troop
    // 2, and user 5 is a helper, though his troop is 1 as well. The default guild 9 is the
    // player's.
    return {{"users", Value::list({user(1, 1, 10), user(2, 1, 30), user(7, 3, 20), user(4, 2, 5), user(5, 1, 50, true)})},
            {"groupId", 2},
            {"guildId", guildId},
            {"assist", 0},
            {"armys", Value::list({army(1, 3)})},
            {"countryArmys", Value::list({army(1, 2), army(2, 4)})},
            {"qiXieNum", 3}};
  }
  Ref<CMember> openMembers(const Value& told) {
    // The list asks its opener whether he may enter and what he may edit; here entering is refused
    // and every edit is allowed.
    const auto list = open(make<CMember>(CMember::Setting{.cityId = kJianye, .mayEnter = [] { return false; }, .edits = [](int) { return true; }}));
    reply("ReadyWar", told);
    settle();
    return list;
  }
  static std::vector<std::string> names(CMember& list) {
    std::vector<std::string> names;
    for (auto& row : dynamic_cast<ListView&>(named(list, "ListView")).rows()) names.push_back(text(*row, "name"));
    return names;
  }
  static Ref<Node> row(CMember& list, size_t index, const char* of = "ListView") { return dynamic_cast<ListView&>(named(list, of)).row(index); }
};

TEST_F(Members, StandByTroopTheStrongestFirst) {
  const auto list = openMembers(ready());
  EXPECT_THAT(names(*list), ElementsAre("将7")) << "his own troop first";
  tap(*list, "XianZhen");
  // User 2 has power 30 and user 1 has 10. User 5 with 50 would be first, but as a helper he is
  // listed apart and isn't counted in the 2 of 50.
  EXPECT_THAT(names(*list), ElementsAre("将2", "将1"));
  EXPECT_EQ(text(named(*list, "num"), "info"), "2/50");
  tap(*list, "Help");
  EXPECT_THAT(names(*list), ElementsAre("将5"));
  // The users have 10 + 30 + 20 + 5 + 50 = 115, and the three armies of 1000 each add 3000. The
  // country's armies that aren't assigned don't count.
  EXPECT_EQ(text(*list, "power"), "总战力3115");
}

TEST_F(Members, AnOfficialGivesOrdersAndSeesThemDone) {
  const auto list = openMembers(ready());
  tap(*list, "XianZhen");
  tap(*row(*list, 0));
  settle();
  tap(shown<CAdminCaptainOperate>(), "team1_btn");
  const Value moved = sent("UserTrans");
  EXPECT_TRUE(moved["userId"].num() == 2 && moved["troopType"].num() == 2);
  // The answer to UserTrans is still awaited, so this tap must send nothing.
  tap(shown<CAdminCaptainOperate>(), "GoAway_btn");
  EXPECT_FALSE(hasSent("UserKick")) << "one order at a time";
  reply("UserTrans");
  EXPECT_EQ(toast(), "已将将2转往器械营");
  reply("ReadyWar", ready());

  tap(*list, "Army");
  tap(*list, "add_Btn");
  settle();
  Node& first = *dynamic_cast<ListView&>(named(shown<army::CAddArmy>(), "armyListView")).row(0);
  // Three of army 1 are assigned and two are free. Two taps raise it to five, and the third finds
  // none left.
  for (int i = 0; i < 3; i++) tap(first, "plus_btn");
  EXPECT_EQ(toast(), "不能超过军队人数上限");
  tap(shown<army::CAddArmy>(), "ok_btn");
  const Value armys = sent("SetCountryArmy")["armys"];
  EXPECT_TRUE(armys.at(0)["num"].num() == 5 && armys.at(1)["num"].num() == 0);
  reply("SetCountryArmy");
  reply("ReadyWar", ready());

  tap(*list, "QiXie");
  tap(*list, "captainBtn");
  settle();
  tap(shown<CQiXieUp>(), "plus_btn");
  tap(shown<CQiXieUp>(), "ok_btn");
  // The request carries the number added, while the answer gives the new total: 10 from side() and
  // 1 more.
  EXPECT_EQ(sent("SetQiXie")["num"].num(), 1);
  reply("SetQiXie", {{"cityId", kJianye}, {"qiXieCurNum", 11}});
  reply("ReadyWar", ready());
  // The one member is user 4. User 2 isn't there, as the prepared answer still has him in his old
  // troop.
  EXPECT_EQ(text(named(*list, "num"), "info"), "1/11");

  auto& assist = dynamic_cast<CheckBox&>(named(*list, "countryHelpPanel", "CheckBox_1"));
  tap(assist);
  EXPECT_FALSE(assist.on()) << "until the server has taken it";
  EXPECT_EQ(sent("UpdateAssist")["assist"].num(), 1);
  tap(*list, "change");
  settle();
  tap(shown<CNoticeChange>(), "ok_btn");
  EXPECT_EQ(sent("UpdateNotice")["notice"].text(), "集合");
  reply("UpdateNotice", {{"notice", "攻城"}});
  // The server's wording is shown, though "集合" was sent.
  EXPECT_EQ(text(named(*list, "broadcastPanel"), "info"), "攻城");
}

TEST_F(Members, OthersMayOnlyMoveThemselvesAndLeave) {
  KingData->BaseInfoData->guildId = 0;  // and a side without a guild isn't his
  KingData->BaseInfoData->guildName.reset();
  // Both guild ids are 0 now. Equal zeros mustn't make him a member of the side.
  const auto list = openMembers(ready(0));
  tap(*row(*list, 0));
  EXPECT_EQ(toast(), "您不是当前报名公会成员，没有操作权限");
  tap(*list, "Help");
  tap(*row(*list, 0));
  EXPECT_EQ(toast(), "您是外援，只能更换自己的所属部队。");
  tap(*list, "inviteBtn");
  EXPECT_EQ(toast(), "只有本公会官员才能邀请外援。");
  tap(*list, "unionHelpPanel", "CheckBox_1");
  EXPECT_EQ(toast(), "只有公会会长、副会长或官员可以进行公会援助设置！");
  tap(*list, "start_btn");
  EXPECT_EQ(toast(), "当前非战斗时间，无法进入");
  tap(*list, "cancel_btn");
  // A refused departure leaves the list open and the button usable, so the second tap can succeed.
  refuse("UserKick", 1000);
  EXPECT_TRUE(shown<CMember>());
  int64_t left = 0;
  // The event tells other windows which city he has left; it comes with the server's consent.
  eventManager->listen("CancelBaoMingSuccess", [&](const Value& data) { left = data["cityId"].num(); });
  tap(*list, "cancel_btn");
  reply("UserKick");
  EXPECT_EQ(left, kJianye);
  EXPECT_FALSE(shown<CMember>());
}

TEST_F(Members, GoToTheBattleOnceAsItBegins) {
  const auto list = openMembers(ready());
  // The period ends 60 seconds after the fixture was built, so a second more brings the battle.
  // entered() also empties the record, and the later check sees new entries alone.
  now += 61000;
  tick(60);
  EXPECT_EQ(entered().size(), 1u);
  tell(3, 60000);
  // Stands for his return from the battle: the list loads again, but the end of another period may
  // not send him in a second time.
  list->enter();
  reply("ReadyWar", ready());
  now += 61000;
  tick(60);
  EXPECT_TRUE(entered().empty()) << "who comes back stays outside";
}
}  // namespace qel::ui
