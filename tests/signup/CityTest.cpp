/*
 * Checks the window of one city, and the dialogs it leads to, in each period of the country war. A
 * test opens the window, hands it prepared answers to its requests, then taps buttons and reads
 * the texts shown, the requests sent and the scenes entered. The window first needs GetGlobalCity
 * for the period and the sign-up, then GetCityList for the two sides; tell() answers both in that
 * order and settles. Windows and tests share WorldMapData->GlobalCityData, whose userApplyId holds
 * the city signed up for. Periods end when a test moves the clock past their end and lets the
 * window tick.
 */
#include "game/Ui/SignUp/CBigMapCity.h"

#include "SignUp.h"
#include "game/Ui/SignUp/CEnrollInput.h"

namespace qel::ui {
using walk::shown;

struct CityWar : SignUpStage {
  static constexpr int64_t kLuoyang = 19, kYunnan = 15;
  Value world(int64_t period, int64_t signedUp, int64_t end) {
    const auto held = [](int64_t id, int64_t country) { return Value{{"cityId", id}, {"countryId", country}}; };
    Value body{{"currPeriod", period}, {"endTime", end}, {"globalCitys", Value::list({held(3, 3), held(20, 3), held(kLuoyang, 14), held(kYunnan, 10)})}};
    // Without a sign-up the field is left out, so the window meets a missing userApplyId and not a
    // zero.
    if (signedUp) body.set("userApplyId", signedUp);
    return body;
  }
  /// Answers the two requests by which the window learns how things stand.
  void tell(int64_t cityId, int64_t period, const Value& city, int64_t signedUp = 0, int64_t left = 60000) {
    // The end is given relative to the test's clock, so a negative left describes a period that is
    // already over.
    reply("GetGlobalCity", world(period, signedUp, now + left));
    Value body = city;
    // war() builds its city without an id; adding it here lets the same pair of sides be told of
    // any city.
    body.set("cityId", cityId);
    reply("GetCityList", {{"citys", Value::list({body})}});
    settle();
  }
  Ref<CBigMapCity> openCity(int64_t cityId, int64_t period, const Value& city, int64_t signedUp = 0) {
    const auto window = open(make<CBigMapCity>(cityId));
    tell(cityId, period, city, signedUp);
    return window;
  }
  // An empty side is left out of userApply altogether, which is how "nobody" in the tables below
  // becomes a war with one side or none. The city bears the defender's guild as its holder, and
  // has no guild name when nobody defends.
  static Value war(const Value& atk, const Value& def) {
    Value sides = Value::table(), city{{"defense", 50}, {"maxDefense", 100}};
    if (atk.size()) sides.set("atk", atk);
    if (def.size()) sides.set("def", def);
    if (def.size()) city.set("guildName", def["guildName"]);
    city.set("userApply", sides);
    return city;
  }
};

TEST_F(CityWar, OffersWhatThePlayerCanDo) {
  // Seen from the player of country 3 and guild "桃园": his own guild, another guild of his country,
  // and two guilds of foreign countries.
  const Value own = side(3, "桃园"), mates = side(3, "白马"), foe = side(1, "江东"), other = side(2, "虎豹"), nobody;
  struct Case {
    int64_t city, period, signedUp;
    Value atk, def;
    const char *button, *intro;
  };
  // An empty button means that none is shown. For example, with a foe attacking and mates
  // defending kLuoyang in period 2 he is in neither guild, but the defender is of country 3, so he
  // may apply as a helper. kYunnan doesn't border his country: his guild can't attack there, yet
  // it may fight when it defends.
  const Case cases[] = {
      {kLuoyang, 1, 0, nobody, nobody, "", "该城池无公会占据，无法开启国战。"},
      {kLuoyang, 1, 0, nobody, foe, "抢攻", "【抢攻】"},
      {kYunnan, 1, 0, nobody, foe, "", "所在国与该城未接壤，不可进攻。"},
      {3, 1, 0, nobody, own, "", "本公会将作为城池防守方"},
      {3, 1, 0, nobody, mates, "", "该城池由本国其他公会占据，不可报名。"},
      {kLuoyang, 2, 0, own, foe, "参战", "参与本次攻城战"},
      {kLuoyang, 2, kLuoyang, own, foe, "参战", "您已报名攻方"},
      {kLuoyang, 2, 0, foe, mates, "申请", "作为本国外援参战"},
      {kLuoyang, 2, 0, foe, other, "申请", "作为外援参战"},
      {kLuoyang, 2, 0, foe, nobody, "", "本城池没有防守方，无法开启国战。"},
      {kLuoyang, 2, 0, nobody, foe, "", "本城池没有进攻方，无法开启国战。"},
      {kLuoyang, 2, 0, side(3, ""), foe, "", "您无法参加该城战斗！"},
      {kYunnan, 2, 0, own, foe, "", "且非本国占据城池，不可报名。"},
      {kYunnan, 2, 0, foe, own, "参战", "参与本次攻城战"},
      {kLuoyang, 3, 0, own, foe, "参战", "您未报名，点击参战，快速加入。"},
      {kLuoyang, 3, kLuoyang, foe, mates, "参战", "您已报名守方"},
      {kYunnan, 3, kYunnan, own, foe, "参战", "您已报名成功"},
      {kYunnan, 3, 0, own, foe, "参战", "您无法参加该城战斗！"},
      {kLuoyang, 3, 0, foe, nobody, "参战", "该城池今日没有战斗"},
      {kLuoyang, 4, 0, own, foe, "", "当前为结算阶段"},
      {kLuoyang, 5, 0, own, foe, "", "当前为国战休战阶段"},
      {kLuoyang, 6, 0, own, foe, "", "等待发奖阶段"},
  };
  for (auto& now : cases) {
    const auto window = openCity(now.city, now.period, war(now.atk, now.def), now.signedUp);
    const std::string what = std::string(now.intro) + " in period " + std::to_string(now.period);
    EXPECT_THAT(text(*window, "introInfo"), testing::HasSubstr(now.intro)) << what;
    Node& button = named(*window, "apply_btn");
    // A hidden button may still hold a title, so it is read as "" before the comparison.
    EXPECT_EQ(button.shown() ? text(button, "title") : "", now.button) << what;
    // The list of members comes with a sign-up and stays away without one, whatever the period.
    EXPECT_EQ(bool(shown<CMember>()), now.signedUp > 0) << what;
    // The next case opens its own window, and nothing of this one may be found by shown() then.
    window->remove();
  }
}

TEST_F(CityWar, AWindowThatHearsNothingCanBeLeft) {
  const auto window = open(make<CBigMapCity>(kLuoyang));
  refuse("GetGlobalCity", 1000);
  // The panel with the city's data stays hidden after the refusal, so the mask around it is the
  // way out that is tried.
  EXPECT_FALSE(named(*window, "bkgPanel").shown());
  tap(*window, "maskPanel");
  EXPECT_FALSE(shown<CBigMapCity>());
}

TEST_F(CityWar, ASignUpCountsOnceTheServerHasTakenIt) {
  // The last argument signs him up for city 3 beforehand, which is why a tap on the button asks
  // whether he wants to change.
  const auto window = openCity(kLuoyang, 2, war(side(3, "桃园"), side(1, "江东")), 3);
  Node& button = named(*window, "apply_btn");
  tap(button);
  settle();
  EXPECT_EQ(text(*shown<CConfirmDialog>(), "tipsinfo"), "您当前已报名建邺战场，是否改为报名洛阳战场？");
  answer("NObtn");
  EXPECT_FALSE(hasSent("DoUserApply"));
  tap(button);
  answer("YESbtn");
  // Group 1 is the attack, the side of his guild "桃园" in this war.
  EXPECT_EQ(sent("DoUserApply")["group"].num(), 1);
  tap(button);
  EXPECT_FALSE(shown<CConfirmDialog>()) << "it waits";
  refuse("DoUserApply", 1000);
  EXPECT_EQ(WorldMapData->GlobalCityData->userApplyId, 3);
  tap(button);
  answer("YESbtn");
  // An answer without a cityId frees the button again, as a refusal does, but leaves the old
  // sign-up in place.
  reply("DoUserApply", Value::table());
  EXPECT_EQ(WorldMapData->GlobalCityData->userApplyId, 3) << "no city, no sign-up";
  tap(button);
  answer("YESbtn");
  reply("DoUserApply", {{"cityId", kLuoyang}});
  EXPECT_EQ(WorldMapData->GlobalCityData->userApplyId, kLuoyang);
  // The window asks anew after a successful sign-up, and the members appear with the answer.
  tell(kLuoyang, 2, war(side(3, "桃园"), side(1, "江东")), kLuoyang);
  EXPECT_TRUE(shown<CMember>());
  // The cancelled city is 3 while he is signed up for kLuoyang: the message is shown, but the
  // shared sign-up must not be cleared.
  eventManager->sendEvent("CancelBaoMingSuccess", Value{{"cityId", 3}});
  EXPECT_EQ(toast(), "取消报名成功！");
  EXPECT_EQ(WorldMapData->GlobalCityData->userApplyId, kLuoyang) << "another city's";
}

TEST_F(CityWar, APeriodThatHasEndedIsAskedForWithoutDisturbingThePlayer) {
  // Both sides are foreign, so he has to choose one, and the dialog for this choice is open when
  // the period ends.
  const Value foreign = war(side(1, "江东"), side(2, "虎豹"));
  const auto window = openCity(kLuoyang, 2, foreign);
  ASSERT_TRUE(shown<CWWHelper>());
  now += 62000;
  tick(40);
  // The answer still names period 2, with an end in the past. The window has to ask again later,
  // but must neither flood the server nor close the dialog.
  tell(kLuoyang, 2, foreign, 0, -62000 - 22 * 20);
  // The address is kept to show below that the dialog stayed open and wasn't replaced by a new
  // one.
  const auto* dialog = shown<CWWHelper>();
  while (hasSent("GetGlobalCity")) sent("GetGlobalCity");
  tick(40);
  EXPECT_FALSE(hasSent("GetGlobalCity")) << "not at once";
  tick(150);
  EXPECT_TRUE(hasSent("GetGlobalCity"));
  EXPECT_EQ(shown<CWWHelper>(), dialog);
  // Period 5 allows no sign-up, so now the dialog has to go.
  reply("GetGlobalCity", world(5, 0, now + 60000));
  reply("GetCityList", {{"citys", Value::list({Value{{"cityId", kLuoyang}}})}});
  EXPECT_FALSE(shown<CWWHelper>());
  EXPECT_EQ(text(*window, "title"), "国战休战阶段");
}

TEST_F(CityWar, ACityThatTheServerDoesntTellStaysAway) {
  const auto window = open(make<CBigMapCity>(kLuoyang));
  reply("GetGlobalCity", world(2, 0, now + 60000));
  reply("GetCityList");
  EXPECT_FALSE(named(*window, "bkgPanel").visible());
}

TEST_F(CityWar, ItFollowsThePeriodsThoughTheMapBelowKnowsThemFirst) {
  openCity(kLuoyang, 2, war(side(3, "桃园"), side(1, "江东")));
  while (hasSent("GetGlobalCity")) sent("GetGlobalCity");
  now += 62000;
  // The shared data already hold period 3 when the window's own period runs out. If it compared
  // with them alone it would see nothing new and keep showing period 2.
  WorldMapData->GlobalCityData->parse(world(3, 0, now + 60000));
  tick(150);
  EXPECT_TRUE(hasSent("GetGlobalCity"));
}

TEST_F(CityWar, ALatePlayerChoosesHisTroopAndIsInTheBattle) {
  const auto window = openCity(kLuoyang, 3, war(side(1, "江东"), side(2, "虎豹")));
  tap(*window, "apply_btn");
  settle();
  tap(shown<CWWHelper>(), "defence_btn");
  settle();
  tap(shown<CSelectArmy>(), "Army3");
  tap(shown<CSelectArmy>(), "OK_btn");
  const Value ask = sent("DoUserApply");
  // The button for the defence gives group 2, and the troop tapped before OK goes out in the same
  // request.
  EXPECT_TRUE(ask["group"].num() == 2 && ask["troopType"].num() == 3);
  // Sending isn't enough: he enters once the server has answered with the city.
  EXPECT_TRUE(entered().empty());
  reply("DoUserApply", {{"cityId", kLuoyang}});
  EXPECT_EQ(entered().size(), 1u);
  EXPECT_FALSE(shown<CSelectArmy>());
}

TEST_F(CityWar, TheResultNamesTheWinner) {
  // Country 1 attacks and country 10 defends, so both outcomes are covered; NPCwin belongs to the
  // victory of country 10.
  for (const int64_t winner : {1, 10}) {
    const auto window = openCity(kYunnan, 6, war(side(1, "江东"), side(10, "孟获军")));
    sent("WarEnter");
    reply("WarEnter", {{"record", {{"winCountryId", winner}, {"continueSeconds", 725}}}});
    EXPECT_EQ(named(*window, "NPCwin").shown(), winner == 10);
    // 725 seconds are 12 minutes and 5 seconds.
    EXPECT_EQ(text(named(*window, "ingNode"), "info"), "00:12:05");
    window->remove();
  }
  const auto without = openCity(kYunnan, 6, war({}, side(10, "孟获军")));
  EXPECT_FALSE(hasSent("WarEnter")) << "there was no war";
}

TEST_F(CityWar, ABidMustBeHigherThanTheLastAndNotMoreThanTheGuildHas) {
  // The last bid is 100 and the guild has 102, so the field starts at 101. One step down is
  // refused, one step up reaches 102, and the second step up is refused.
  const auto dialog = open(make<CEnrollInput>(CEnrollInput::Bids{kLuoyang, true, 100, 102}));
  EXPECT_EQ(text(*dialog, "TextField_1"), "101");
  tap(*dialog, "minus_btn");
  EXPECT_EQ(toast(), "不能少于最低粮食数");
  tap(*dialog, "plus_btn");
  tap(*dialog, "plus_btn");
  EXPECT_EQ(toast(), "不能超过公会拥有的粮食数");
  Value told;
  eventManager->listen("GuildApplyRes", [&](const Value& data) { told = data; });
  tap(*dialog, "ok_btn");
  tap(*dialog, "ok_btn");
  EXPECT_EQ(sent("DoGuildApply")["food"].num(), 102);
  EXPECT_FALSE(hasSent("DoGuildApply")) << "two quick taps bid once";
  reply("DoGuildApply", {{"cityId", kLuoyang}, {"remainFood", 0}});
  // A remainFood of 0 is a proper value, so its presence is checked and not its number.
  EXPECT_TRUE(told["cityId"].num() == kLuoyang && told.has("remainFood"));
  // With a guild that has no food the dialog still opens, and the refusal comes on OK.
  const auto poor = open(make<CEnrollInput>(CEnrollInput::Bids{kLuoyang, true, 100, 0}));
  tap(*poor, "ok_btn");
  EXPECT_EQ(toast(), "不能超过本公会拥有的粮食数");
}
}  // namespace qel::ui
