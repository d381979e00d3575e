/*
 * Fills the combat report with small fights and checks how its rounds, positions, winner and army
 * numbers come out. The fixture refers to the report in the shared war data, so a second fight in
 * a test fills the same object. The winner also depends on the player's base info, which has to be
 * filled before the fight.
 */
#include "game/Data/CCombatResData.h"

#include "World.h"
#include "game/Data/CBaseInfoData.h"

using testing::ElementsAre;

namespace data {
namespace {
struct Combat : World {
  CCombatResData& combat = *qel::WarData->CombatResData;
  /// A combat of users 1 and 2, of the guilds "蜀" and "魏".
  void fight(int winType, Value rounds = {}) {
    const auto units = [](int id) { return Value::list({{{"unitId", id}, {"initArmyNum", 100}}}); };
    // The attacker's unit takes the win type as its id, so two fights with different win types
    // bring different units and show whether the old ones are dropped.
    const Value attacker{{"userId", 1}, {"guildName", "蜀"}, {"initArmyNum", 200}, {"units", units(winType)}, {"walls", units(9)}};
    combat.parse({{"winType", winType}, {"actions", rounds}, {"attacker", attacker}, {"defender", {{"userId", 2}, {"guildName", "魏"}}}}, 10154);
  }
};
}  // namespace

TEST_F(Combat, RoundsHoldActionsOfTheirKinds) {
  const auto action = [](const char* name, Value fields = Value::table()) {
    fields.set("action", name);
    return fields;
  };
  // The results of a skill are actions themselves and are built by their names too, the second of
  // them with results of its own.
  const auto hits =
      Value::list({action("LostHpAction", {{"lost", 5}}), action("ClearDebuffAction", {{"results", Value::list({{{"effIds", Value::list({7})}}})}})});
  // DanceAction names no known kind, so five actions become four and the position moves up to
  // index 1.
  const auto actions = Value::list({action("RoundAction", {{"round", 1}}), action("DanceAction"), action("InitPosAction", {{"initPos", {{"x", 3}, {"y", 0}}}}),
                                    action("AddSkillEffectAction", {{"round", 9}}), action("FireSkillAction", {{"results", hits}})});
  fight(1, Value::list({{{"msgList", actions}}, Value::table()}));
  ASSERT_EQ(combat.actions.size(), 2u) << "a round without actions stays";
  const auto& round = combat.actions[0]->msgList;
  ASSERT_EQ(round.size(), 4u) << "an unknown action is left out";
  EXPECT_EQ(dynamic_cast<CRoundActionData&>(*round[0]).round, 1);
  EXPECT_EQ(dynamic_cast<CInitPosActionData&>(*round[1]).initPos->y, 2);
  // The message gives no effect id, so the 2 is the action's own default.
  const auto& effect = dynamic_cast<CAddSkillEffectActionData&>(*round[2]);
  EXPECT_TRUE(effect.effId == 2 && effect.round == 9);
  const auto& results = dynamic_cast<CFireSkillActionData&>(*round[3]).results;
  EXPECT_EQ(results.at(0)->lost, 5);
  EXPECT_THAT(dynamic_cast<CClearDebuffActionData&>(*results.at(1)).results.at(0)->effIds, ElementsAre(7));

  // A field set by hand outlives the next fight, while units and rounds are replaced by what that
  // fight brings.
  combat.infoData = 3;
  fight(2);
  EXPECT_THAT(combat.attacker->units, ElementsAre(testing::Key(2)));
  EXPECT_TRUE(combat.actions.empty() && combat.infoData == Value(3));
}

TEST_F(Combat, FieldRowsAreCountedFromTheOtherSide) {
  // The row becomes 2 minus the one sent, so 0 turns into 2 and 1 stays; the column is kept.
  for (auto [sent, row] : {std::pair(0, 2), {1, 1}, {2, 0}}) {
    CPosData pos;
    pos.parse({{"x", sent}, {"y", sent}});
    EXPECT_TRUE(pos.x == sent && pos.y == row);
  }
}

TEST_F(Combat, ThePlayerWinsWithHisSideOrHisGuild) {
  struct Case {
    int userId;
    Value guildId;
    const char* guildName;
    int winType;
    bool won;
  };
  // Users 1 and 2 follow their own side, whatever their guild: user 1 is in the defender's guild
  // and still wins with type 1. User 3 took no part, so his guild decides, and with a guild id of
  // 0 or none the name 蜀 doesn't count and type 2 is a win.
  for (auto& [userId, guildId, guildName, winType, won] : std::initializer_list<Case>{
           {1, 7, "魏", 1, true},
           {1, 7, "魏", 2, false},
           {2, {}, "", 2, true},
           {2, {}, "", 1, false},
           {3, {}, "", 2, true},
           {3, 0, "蜀", 2, true},
           {3, 7, "蜀", 1, true},
           {3, 7, "蜀", 2, false}}) {
    // New king data for each case keeps the user and guild of the last one out.
    qel::KingData = std::make_shared<CKingData>();
    qel::KingData->BaseInfoData->parse({{"userId", userId}, {"guildId", guildId}, {"guildName", guildName}});
    fight(winType);
    EXPECT_EQ(combat.bWin, won) << userId << guildName << winType;
  }
}

TEST_F(Combat, CanBeReplayed) {
  fight(1);
  auto& side = *combat.attacker;
  const auto now = [&] { return std::array{side.nowArmyNum, side.units.get(1)->nowArmyNum, side.walls[0]->nowArmyNum}; };
  const auto fresh = now();
  EXPECT_THAT(fresh, ElementsAre(200, 100, 100));
  // All three numbers are spent down to 4; the reset has to bring back 200, 100 and 100 from the
  // initial ones.
  side.nowArmyNum = side.units.get(1)->nowArmyNum = side.walls[0]->nowArmyNum = 4;
  combat.reset();
  EXPECT_EQ(now(), fresh);
}
}  // namespace data
