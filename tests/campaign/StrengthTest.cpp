// How strong heroes are, and that it tells in the fights of the stand-in.
#include <gmock/gmock.h>

#include "net/Wire.h"
#include "standin/KeptFights.h"

namespace {
// SetUp() begins the server before it creates the king, since me() takes the last of the server's
// players and needs one to be there. hero() returns a reference, so a test's set() changes the
// player's own record and not a copy.
struct StrengthTest : Wire {
  void SetUp() override {
    server.begin({{"as", "newcomer"}, {"quiet", 1}});
    createKing();
  }
  Player& me() { return server.players().back(); }
  Value& hero() { return me().heroes[101]; }
  /// Gives him a hero of that kind and a place in the troop.
  void join(int64_t kind) {
    // The hero has to be gained first, because his heroId is then looked up by kind. The first
    // place of the troop keeps whom it had, the second goes to the new one and the other three are
    // cleared, so a second join() replaces the friend of the first.
    me().gain(kind);
    Value ids = me().troop["heroIds"];
    me().troop.set("heroIds", Value::list({ids.at(0), (*me().heroes.find("sysHeroId", kind))["heroId"], 0, 0, 0}));
  }
};
}  // namespace

// The cases run in order on one player and aren't undone, so a percent is the total at that point:
// the pill's 16 is measured with the friend still in the troop.
TEST_F(StrengthTest, WhatWindowsPromiseRaisesTheirValues) {
  constexpr int64_t kPanFeng = 80001002, kLvBu = 80004001, kBookOfLvBu = 31223001;
  const struct {
    const char* what;
    const char* value;
    std::function<void()> change;
    double percent, added = 0;
  } cases[] = {
      {"a god piece", "viewPower", [&] { hero().set("heroArmPieceList", Value::list({{{"pos", 1}, {"entId", 35101001}, {"lv", 2}}})); }, 0, 28},
      {"three of a suit", "viewPower",
       [&] {
    hero().set(
        "heroArmPieceList", Value::list({{{"pos", 1}, {"entId", 35101001}, {"lv", 2}}, {{"pos", 2}, {"entId", 35101002}}, {{"pos", 3}, {"entId", 35101003}}}));
  }, 5, 38},
      {"a friend in the troop", "viewPower", [&] { hero().remove("heroArmPieceList"), join(kPanFeng); }, 8},
      {"a pill", "viewPower", [&] { me().gain(30010008), ask("UseItem", {{"entId", 30010008}, {"num", 1}}); }, 16},
      {"the next arm", "viewLead", [&] { hero().set("armyEntId", 10110511); }, 0, 200},
  };
  for (auto& one : cases) {
    // Read before the change, as the base of the expected value. For viewLead it is worked out
    // from the level: at level 10 it would be 1500, and the next arm makes that 1700.
    const auto own = std::string_view(one.value) == "viewLead" ? 1000 + 50 * hero()["level"].num() : hero()["power"].num();
    one.change();
    me().tell();
    EXPECT_NEAR(hero()[one.value].real(), (double(own) + one.added) * (1 + one.percent / 100), 1) << one.what;
  }
  // 50 becomes 55, a tenth more. This has to come before the clock is moved, while the pill still
  // works.
  EXPECT_EQ(me().gainExperience(50), 55) << "the pill teaches, too";
  // One millisecond more than three days, so the pill's end is surely past when step() runs.
  now += 3 * 86400000 + 1;
  step();
  EXPECT_NEAR(hero()["viewPower"].real(), hero()["power"].real() * 1.13, 1) << "the pill is over";

  join(kLvBu);
  auto& lvBu = *me().heroes.find("sysHeroId", kLvBu);
  const auto before = lvBu["viewPower"].num();
  lvBu.set("heroEquipList", Value::list({{{"pos", 6}, {"entId", kBookOfLvBu}, {"lv", 0}}}));
  me().tell();
  // Whole-number arithmetic: with 200 before, the value has to be above 230.
  EXPECT_GT(lvBu["viewPower"].num(), before * 115 / 100) << "he wears what his fate names";
}

TEST_F(StrengthTest, BothSkillsAreUsed) {
  constexpr int64_t kBookOfBows = 31223003, kItsEffect = 240104;
  hero().set("level", 30);
  hero().set("heroEquipList", Value::list({{{"pos", 6}, {"entId", kBookOfBows}, {"lv", 0}}}));
  me().tell();
  std::set<std::string> used;
  // The last argument is the seed, so the same fight is played on each run.
  const Value record = fight(troopOf(me()), lineUp({{"userId", 5}, {"usrLv", 20}}), 1);
  for (auto& round : record["actions"].items())
    for (auto& action : round["msgList"].items())
      if (action["unitId"].num() == 1 && (action["skillId"] == hero()["skillIds"].at(0) || action["effId"].num() == kItsEffect))
        used.insert(action["action"].text());
  EXPECT_THAT(used, testing::IsSupersetOf({"FireSkillAction", "AddSkillEffectAction"}));
}

// The first half fights one stage and compares its record with the stage's table row. The second
// half sweeps the hero's level over another stage, as it isn't fixed which level wins closely.
TEST_F(StrengthTest, AStageIsFoughtWithItsHelperAndBringsBooks) {
  const int64_t books = me().count(ent::jingyanshu1);
  const Value won = ask("RiskCombat", {{"pid", 1}, {"guanQiaId", 101}});
  const Value record = ask("GetCombat", {{"combatId", won["combatId"]}});
  const Row stage = tables.takeConfig("config/Data/main/riskscene", 101);
  EXPECT_EQ(record["attacker"]["units"].at(1)["heroId"], stage["aidNpcId"]);
  EXPECT_EQ(record["attacker"]["units"].at(1)["unitId"].num(), 2) << "where the formation has room for him";
  EXPECT_EQ(me().count(ent::jingyanshu1), books + 1);

  std::set<int64_t> stars;
  for (int64_t level = 1; level <= 20; level++) {
    hero().set("level", level);
    me().tell();
    // Refilled before each of the twenty fights, so that what one costs can't stop the next.
    me().user.set("hpPoint", 100);
    stars.insert(ask("RiskCombat", {{"pid", 1}, {"guanQiaId", 102}})["starNum"].num());
  }
  EXPECT_THAT(stars, testing::AllOf(testing::Contains(3), testing::Contains(testing::Lt(3)))) << "a close win has fewer";
}
