// The battle as the stand-in plays it, from the city and back.
#include "engine/Json.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Load/CLoading.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "game/Ui/War/CGVGBeKilled.h"
#include "game/Ui/War/CGVGCallArmyConfirm.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/ChatCombat.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "road/Road.h"

// Being weak, the symbol has a null address when no sanitizer is linked in, which the last test
// checks before calling it.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace qel::ui {
// Each test starts with a player who has already logged in. Fields passed in who are set before
// the game begins, so a derived fixture can start with a different player.
struct PlayedWar : Road {
  explicit PlayedWar(Value who = Value::table()) {
    who.set("quiet", 1);
    game.begin(who);
    comeToServerChoice();
    EXPECT_TRUE(playerGetsThrough());
  }
  // The battle is entered only from the reply to TestStartCityWar, so the war has been started by
  // then. GVGCommander being set is the sign that the player is inside. The function returns void
  // because ASSERT_TRUE needs that; a failure ends this helper, not the calling test.
  void enter(int cityId) {
    messageManager->sendProtocol("TestStartCityWar", {{"cityId", cityId}}, [=] { Logic->enterGVGBattle(cityId); });
    ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
  }
  /// He wins his duels from now on.
  void strengthen() {
    // The levels are changed in the game's own record of the player, the last in its list, and
    // tell() follows once all heroes are done.
    Player& me = game.players().back();
    for (auto& [id, hero] : me.heroes) hero.set("level", 120);
    me.tell();
  }
  /// Goes there from fortress to fortress; false if he doesn't arrive.
  bool march(const std::vector<int>& way) {
    for (const int to : way) {
      GVGCommander->askToMove(to);
      // A leg is over when he stands in the target fortress and his move cooldown has run out, so
      // that the next order isn't given too early. The current fortress can be null, hence the
      // check before id().
      if (!later([to] {
        return GVGCommander->getMeCurFortress() && GVGCommander->getMeCurFortress()->id() == to && !GVGCommander->getSoldierMe()->isMoveCDing();
      }))
        return false;
    }
    return true;
  }
  bool told(const std::string& text) {
    return until([&] { return toast() == text; });
  }
};

/// Whatever the player does; and it leads back to where he came from.
TEST_F(PlayedWar, ABattleHasAllThatCanHappen) {
  // The world map is put beneath the battle first, because the end of the test expects to come
  // back to it.
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  ASSERT_TRUE(reach<CBigMap>());
  enter(19);
  EXPECT_EQ(GVGCommander->getFortressById(10)->data->userIds.size(), 13u);
  EXPECT_EQ(GVGCommander->getFortressById(5)->data->userIds.size(), 7u);
  // clang-format off
  const std::map<int, std::vector<const char*>> kinds{
      {10378, {}}, {10380, {}}, {10384, {}}, {10386, {}}, {10388, {"fortressId", "group"}}, {10390, {"fId", "first"}}, {10392, {}}, {10406, {}}, {10408, {}}, {10410, {"win"}}, {10412, {}},
      {10414, {}}, {10416, {}}, {10418, {"groupId"}}, {10420, {}}, {10426, {}}, {10428, {}}, {10430, {"skillId"}}, {10432, {"skillId"}}, {10434, {"skillId"}}, {10436, {"skillId"}}, {10546, {}},
      {10596, {}}, {10630, {}}};
  // clang-format on
  std::set<std::string> seen;
  SigPairs pairs;
  // Each message number gets its own listener. Structured bindings can't be captured directly
  // before C++20, so number and fields are copied into the closure under the same names.
  for (auto& [number, fields] : kinds)
    WarData->GVGMsgDespather->connect(number, [&seen, number = number, fields = fields](const Value& body) {
      // Builds one text from the number and the chosen fields: 10388 with fortressId 8 and group 1
      // becomes "10388 8 1". Since seen is a set, repeats count once.
      std::string what = std::to_string(number);
      for (const char* field : fields) what += " " + body[field].toText();
      seen.insert(what);
    }, pairs);
  int64_t duels = 0;
  WarData->GVGMsgDespather->connect(10550, [&](const Value& body) {
    const auto& fights = body["records"].items();
    // One message can carry several duels, so the records are added up, not the messages. The sum
    // is compared with the war record at the end.
    duels += int64_t(fights.size());
    if (fights.size() >= 3) seen.insert("a row of duels");
    // The last duel of the row decides: if its winner is its attacker, the defender has lost.
    seen.insert(fights.back()["winUserId"] == fights.back()["atkUserId"] ? "the defender loses" : "the attacker loses");
    // Searches the whole message as text, so the mark is found however deep it is nested.
    if (toJson(body).find("\"isDel\":1") != std::string::npos) seen.insert("a loser leaves");
  }, pairs);
  // The player gives no orders here; the battle runs by itself until the result is shown.
  ASSERT_TRUE(later(isShown<CGVGWarResult>));
  // clang-format off
  EXPECT_THAT(seen, testing::IsSupersetOf({"10378", "10380", "10384", "10386", "10388 8 1", "10388 8 2", "10388 10 1", "10388 10 2", "10390 8 1", "10390 10 1", "10390 14 1", "10392", "10406",
                                           "10408", "10410 50", "10410 100", "10410 150", "10410 200", "10410 250", "10410 300", "10412", "10414", "10416", "10418 1", "10418 2", "10420", "10426",
                                           "10428", "10430 7", "10432 2", "10432 3", "10432 4", "10432 5", "10434 1", "10436 6", "10436 10", "10546", "10596", "10630", "a row of duels",
                                           "the defender loses", "the attacker loses", "a loser leaves"}));
  // clang-format on
  const auto& record = *WarData->GVGWarData.WarRecordRes->record;
  // Every duel announced must be in the record, either as a win or as a loss.
  EXPECT_EQ(record.winKillNum + record.failKillNum, duels);
  // The record counts from the player's side, so group 1 is asked for if he attacks and group 2 if
  // he defends.
  EXPECT_EQ(record.winFortressNum, GVGCommander->countFortresses(WarData->GVGWarData.WarRecordRes->isAtk ? 1 : 2));
  EXPECT_GE(record.winFortressNum, 8);
  ASSERT_TRUE(reach<CGVGWarResult>("back_btn"));
  EXPECT_TRUE(reach<CBigMap>());
}

/// After all that has been told one by one, he finds what the server has when he enters anew.
TEST_F(PlayedWar, EverybodyStandsWhereTheServerHasHim) {
  enter(19);
  // Takes a picture of all 15 fortresses as triples of fortress, user and army percent. A multiset
  // keeps duplicates, so a user listed twice in one fortress would show up in the comparison.
  const auto places = [] {
    std::multiset<std::array<int64_t, 3>> all;  // with what is left of their men
    for (int id = 1; id <= 15; id++)
      for (const int64_t user : GVGCommander->getFortressById(id)->data->userIds)
        all.insert({id, user, GVGCommander->getSoldierByUserid(user)->data->armyPercent});
    return all;
  };
  // Sets the clock back 22 ms at each poll, so frames and messages go on while nobody marches or
  // fights because of elapsed time. Otherwise the two pictures could differ for that reason alone.
  const auto still = [&](auto holds) {  // while no time passes
    return until([&] { return now -= 22, holds(); });
  };
  // Six comparisons, each more than 25 seconds of game time after the last, cover different stages
  // of the battle.
  for (int times = 0; times < 6; times++) {
    const int64_t next = now + 25000;
    ASSERT_TRUE(later([&] { return now > next; }));
    // Eleven polls with the clock held let messages already on their way arrive before the picture
    // is taken.
    still([frames = 0]() mutable { return ++frames > 10; });
    const auto before = places();
    bool anew = false;
    SigPairs pairs;
    // Connected before the request goes out, so the signal can't be missed. Both flag and
    // connection are new in each round.
    WarData->GVGWarData.CityWar->connect(10376, [&] { anew = true; }, pairs);
    messageManager->sendProtocol("WarEnter", {{"cityId", 19}});
    ASSERT_TRUE(still([&] { return anew; }));
    EXPECT_EQ(places(), before);
  }
}

TEST_F(PlayedWar, TheTowerWoundsAndKillsWhoHasBeatenThreeInARow) {
  enter(19);
  strengthen();
  size_t row = 0;
  SigPairs pairs;
  WarData->GVGMsgDespather->connect(10550, [&](const Value& body) {
    // Keeps the longest row of duels in a single message in which the player was the attacker.
    if (body["atkUnit"]["userId"].num() == KingData->BaseInfoData->userId) row = std::max(row, body["records"].size());
  }, pairs);
  ASSERT_TRUE(march({11, 8}));
  EXPECT_EQ(row, 3u);
  ASSERT_TRUE(later([] { return GVGCommander->isMyGroupFortress(8); }));
  frame();
  EXPECT_TRUE(shown<CGVGCombatMap>()->fortress(8)->find("headpic")) << "he sees where he stands";
  // Filling up first makes sure that the loss seen at fortress 7 doesn't come from the earlier
  // duels.
  ASSERT_TRUE(walk::tap<CGVGCombat>("enrich_btn"));
  ASSERT_TRUE(told("补兵成功！"));
  GVGCommander->askToMove(7);
  // First he must be seen standing there with less than half his men, and only afterwards be
  // killed; this shows wounding and killing as two separate steps.
  ASSERT_TRUE(until([] {
    return GVGCommander->getMeCurFortress() && GVGCommander->getMeCurFortress()->id() == 7 && GVGCommander->getSoldierMe()->data->armyPercent < 50;
  }));
  EXPECT_FALSE(isShown<CGVGBeKilled>());
  ASSERT_TRUE(until(isShown<CGVGBeKilled>));
  // The panel tells death by the tower from death at a player's hand.
  EXPECT_TRUE(named(shown<CGVGBeKilled>(), "killByTower_Panel").visible());
}

TEST_F(PlayedWar, WhoTakesTheOthersCampHasWonAtOnce) {
  enter(19);
  strengthen();
  // Arriving isn't enough: each fortress must belong to his group before he goes on to the next.
  for (const int next : {11, 9, 6, 4}) {
    ASSERT_TRUE(march({next}));
    ASSERT_TRUE(later([next] { return GVGCommander->isMyGroupFortress(next); }));
  }
  // Ordered directly and not through march(), because the war is expected to end there and not to
  // leave him waiting for his cooldown.
  GVGCommander->askToMove(2);
  ASSERT_TRUE(later(isShown<CGVGWarResult>));
  EXPECT_TRUE(WarData->GVGWarData.WarRecordRes->win);
  EXPECT_TRUE(WarData->GVGWarData.WarRecordRes->record->daBenYing);
}

TEST_F(PlayedWar, AnAttackerTakesAFortressThenFallsAndWatchesHow) {
  enter(19);
  ASSERT_TRUE(march({11, 9}));
  ASSERT_TRUE(later([] { return GVGCommander->isMyGroupFortress(9); }));
  // He has not been strengthened in this test, so he is expected to lose here.
  GVGCommander->askToMove(6);
  ASSERT_TRUE(reach<CGVGBeKilled>());
  // Copied as a string before the replay is opened, to be compared with the defender's name shown
  // there.
  const std::string killer = dynamic_cast<Text&>(named(shown<CGVGBeKilled>(), "name")).text();
  ASSERT_TRUE(walk::tap<CGVGBeKilled>("rePlay_btn"));
  ASSERT_TRUE(until(isShown<CCombatResultPVP>));
  EXPECT_EQ(WarData->CombatResData->defender->teamName.text(), killer);
  ASSERT_TRUE(reach<CCombatResultPVP>("back_btn"));
  // The replay leads out of the battle and back, so the commander has to be there again before he
  // can march.
  ASSERT_TRUE(until([] { return GVGCommander != nullptr; }));
  EXPECT_TRUE(march({14}));
}

TEST_F(PlayedWar, ATalismanThatIsUsedIsNoLongerCountedAndSpeedsHimUp) {
  enter(19);
  frame();
  // Looks the label up anew at each call, so it gives what is on screen at that moment.
  const auto left = [] { return dynamic_cast<Text&>(*shown<CGVGCombat>()->find("skill1")->find("num")).text(); };
  const int before = std::stoi(left());
  ASSERT_TRUE(walk::tap<CGVGCombat>("skill1"));
  EXPECT_TRUE(until([&] { return left() == std::to_string(before - 1); }));

  constexpr int kCamp = 14, kGate = 12;
  const auto me = GVGCommander->getSoldierMe();
  // Distance divided by speed gives seconds; the cast keeps the fraction. It is worked out after
  // the talisman took effect, so that the faster speed is in it. A distance of 30 at speed 10
  // would give 3.0, and the march may then take 2700 to 3300 ms.
  const double shown = double(CGVGCommander::getDistanceBetweenFortress(kCamp, kGate)) / GVGCommander->getSpeedBetweenFortress(kCamp, kGate);
  EXPECT_GT(me->speedBuff, 0);
  GVGCommander->askToMove(kGate);
  ASSERT_TRUE(until([&] { return me->data->moveEndDttm > now; }));
  EXPECT_NEAR(double(me->data->moveEndDttm - now), shown * 1000, 300) << "as the arrow says";
}

// Starts the player with guildPost 1, with which the call for the national army is tested.
struct OfficialsWar : PlayedWar {
  OfficialsWar() : PlayedWar({{"guildPost", 1}}) {}
};

TEST_F(OfficialsWar, TheNationalArmyComesWhenItWasSaidTo) {
  enter(19);
  frame();
  ASSERT_TRUE(walk::tap<CGVGCombat>("callArmyBtn"));
  ASSERT_TRUE(reach<CGVGCallArmyConfirm>("ok_btn"));
  ASSERT_TRUE(told("攻方国家军队已从建邺出发，预计10秒后抵达战场！"));
  // The clock is read when the departure is announced, so the ten seconds promised in that text
  // are measured from there, give or take one.
  const int64_t called = now;
  ASSERT_TRUE(told("攻方国家军队抵达战场！"));
  EXPECT_NEAR(double(now - called), 10000, 1000);
  EXPECT_TRUE(GVGCommander->getSoldierByUserid(7010));
}

TEST_F(PlayedWar, ADefenderCarriesFoodAndFillsUp) {
  enter(3);
  strengthen();
  ASSERT_TRUE(march({4, 6, 10}));
  // Unloading is tried only once fortress 10 belongs to his group, not merely when he has arrived.
  ASSERT_TRUE(later([] { return GVGCommander->isMyGroupFortress(10); }));
  ASSERT_TRUE(walk::tap<CGVGCombat>("unload_btn"));
  EXPECT_TRUE(told("卸粮成功！"));
  ASSERT_TRUE(walk::tap<CGVGCombat>("enrich_btn"));
  EXPECT_TRUE(told("补兵成功！"));
}

TEST_F(PlayedWar, TheDayOfWarLeadsThereAndOthersOnlyWatch) {
  // Sends a request and runs the game until its callback has come, so the steps below happen
  // strictly one after the other.
  const auto ask = [this](const char* request, const Value& body) {
    bool answered = false;
    messageManager->sendProtocol(request, body, [&] { answered = true; });
    EXPECT_TRUE(until([&] { return answered; })) << request << ": " << toast();
  };
  ask("TestWarPeriod", {{"period", 2}});
  // The application has to fall between the two changes of period: he signs up in period 2 and
  // enters in period 3.
  ask("DoUserApply", {{"cityId", 19}, {"group", 1}, {"troopType", 2}});
  ask("TestWarPeriod", {{"period", 3}});
  Logic->enterGVGBattle(19);
  ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
  // The troop type chosen in the application must be the one he has in battle.
  EXPECT_EQ(GVGCommander->getSoldierMe()->data->troopType, 2);
  EXPECT_TRUE(until(isShown<ChatCombat>));
  walk::tap<CGVGCombat>("backbtn");
  ASSERT_TRUE(until(isShown<CMainCityLayer>));
  // He has not applied for city 21, so he gets in as a watcher and has no war chat.
  Logic->enterGVGBattle(21, false, 2);
  ASSERT_TRUE(until([] { return GVGCommander != nullptr; })) << toast();
  EXPECT_TRUE(GVGCommander->getSoldierMe()->isWatching());
  EXPECT_FALSE(isShown<ChatCombat>());
}

TEST_F(PlayedWar, ARefusalLeadsBackWithItsText) {
  // Asks for both the scene and its layer, since the scene id alone doesn't show that the city is
  // on screen.
  const auto isBack = [this] { return until([] { return SceneManager->getCurRunningSceneId() == SceneId::Main_City && isShown<CMainCityLayer>(); }); };
  // Spoils a single answer: the second entry below succeeds without anything being reset.
  game.spoil("WarEnter", "error 1094");
  Logic->enterGVGBattle(19);
  ASSERT_TRUE(reach<CLoading>());
  ASSERT_TRUE(isBack());
  EXPECT_TRUE(told("铜币不足！"));

  Logic->enterGVGBattle(19);
  ASSERT_TRUE(reach<CGVGCombat>());
  EXPECT_TRUE(told("国战尚未开始！"));
  // Set while he is already inside, so it strikes the next WarEnter and throws him out of a
  // running battle.
  game.spoil("WarEnter", "error 1094");
  ASSERT_TRUE(later([] { return toast() == "铜币不足！"; })) << "asked again when the battle begins";
  EXPECT_TRUE(isBack());
}

TEST_F(PlayedWar, ALostLinkLeadsBackIntoTheGame) {
  enter(19);
  game.restart(3000);
  // The battle must be torn down first; only then does he come through the login again.
  EXPECT_TRUE(until([] { return GVGCommander == nullptr; }));
  EXPECT_TRUE(playerGetsThrough());
}

TEST_F(PlayedWar, TenTimesInAndOutLeaveNothingBehind) {
  if (!__sanitizer_get_current_allocated_bytes) GTEST_SKIP() << "only the sanitizer counts";
  // One round goes in and out again. The 100 frames on either side give loading and delayed
  // release time to finish before the bytes are counted.
  const auto round = [this] {
    enter(19);
    for (int i = 0; i < 100; i++) frame();
    walk::tap<CGVGCombat>("backbtn");
    EXPECT_TRUE(until(isShown<CMainCityLayer>));
    for (int i = 0; i < 100; i++) frame();
    return __sanitizer_get_current_allocated_bytes();
  };
  // Four rounds warm up the caches, the fifth gives the base and five more follow. Growth must
  // stay under 250,000 bytes over those five, about 50,000 a round.
  for (int i = 0; i < 4; i++) round();  // what is heard in a battle has been read then
  const size_t before = round();
  size_t after = 0;
  for (int i = 0; i < 5; i++) after = round();
  EXPECT_LT(double(after), double(before) + 250'000) << before;  // the stand-in's notes of all requests are in there
}
}  // namespace qel::ui
