// What a battle tells a player who has just begun: only what is so.
#include "net/Wire.h"
#include "standin/Government.h"
#include "standin/WarDay.h"

// Adds two short cuts to the connection: the war day of the player who joined last, and a listener
// that gets only the body of a push. day() needs a player, so begin has to come first.
struct BattleNews : Wire {
  static constexpr int64_t kJianye = 3, kStore = 4;
  WarDay& day() { return server.players().back().of<WarDay>(); }
  template <class F> void hear(const char* push, F then) {
    qel::messageManager->registerCmd(push, [=](const CSockMessage& message) { then(message.body); });
  }
};

TEST_F(BattleNews, IsTrue) {
  server.begin({{"as", "newcomer"}, {"quiet", 1}});
  createKing(1);
  Player& me = server.players().back();
  const Value id = me.user["userId"];
  day().begin(WarDay::SignUp);
  ASSERT_FALSE(ask("DoUserApply", {{"cityId", kJianye}, {"group", 2}, {"troopType", 3}}).isNothing());
  day().begin(WarDay::Battle);

  std::map<int64_t, int64_t> rows;   // duels that each has won without a defeat
  std::multiset<int64_t> won, told;  // rows as they went, and as they were announced
  hear("ContinueCombatMsg", [&](const Value& body) {
    for (auto& duel : body["records"].items()) {
      const bool attacker = duel["winUserId"] == duel["atkUserId"];
      // Two wins stay unannounced. The third in a row enters won as 3 and the fourth as 4, while
      // the loser starts again from 0.
      const int64_t row = ++rows[duel["winUserId"].num()];
      if (row >= 3) won.insert(row);
      rows[duel[attacker ? "defUserId" : "atkUserId"].num()] = 0;
    }
  });
  // Whoever falls to a tower, which reliveCd shows, loses his row without a duel.
  hear("TowerAutoMsg", [&](const Value& body) {
    for (auto& shot : body["units"].items())
      if (shot["unit"].has("reliveCd")) rows[shot["unit"]["userId"].num()] = 0;
  });
  hear("ContinueWinMsg", [&](const Value& body) { told.insert(body["win"].num()); });
  int casts = 0;
  for (auto skill : {"WarBuffMsg", "InspiredSkillMsg", "CallSoulSkillMsg"})
    hear(skill, [&](const Value& body) {
      casts++;
      const int64_t office = body["officeId"].num(), remains = tables.takeConfig("config/Data/battle/WarSkill", body["skillId"]).num("remainSecond");
      // A skill of an office up to 5 has to name the one who really holds that office.
      if (office <= 5) EXPECT_EQ(body["userId"].num(), officialOf(me, 1, office)["userId"].num()) << office;
      // The effect must end remainSecond after the cast, in milliseconds; 300 are allowed for the
      // way here.
      if (body.has("moveEffDttm")) EXPECT_NEAR(double(body["moveEffDttm"].num() - now), double(remains * 1000), 300);
    });
  const int64_t end = ask("WarEnter", {{"cityId", kJianye}})["endTime"].num();
  int armies = 0;
  hear("ArmyArriveMsg", [&](const Value& body) {
    armies++;
    EXPECT_EQ(body["liveTime"].num(), end) << "nobody sends them home";
  });
  std::vector<std::string> answers;
  hear("ChatContextRes", [&](const Value& body) {
    // His own words come back on the same channel and are no answer.
    if (!(body["fromUserId"] == id)) answers.push_back(body["channelType"].text());
  });

  qel::messageManager->sendProtocol("Move", {{"cityId", kJianye}, {"fromId", 2}, {"to", kStore}});
  // Asks the server afresh each time; 0 means that he isn't among the defenders' units.
  const auto at = [&]() -> int64_t {
    const Value war = ask("WarEnter", {{"cityId", kJianye}});
    for (auto& unit : war["defCamp"]["units"].items())
      if (unit["userId"] == id) return unit["fortressId"].num();
    return 0;
  };
  ASSERT_TRUE(until([&] { return at() == kStore; }));
  answers.clear();
  ask("ChatContext", {{"channelType", "c_war_def"}, {"channelId", "3"}, {"context", "守住！"}});
  EXPECT_TRUE(until([&] { return !answers.empty(); }));
  EXPECT_EQ(answers.at(0), "c_war_def");
  // Runs on until 140 seconds before the end, so he has stood there for a good part of the battle.
  until([&] { return now > end - 140000; });
  EXPECT_EQ(at(), kStore) << "nobody has driven him out without a duel";
  while (!day().isOver(kJianye)) holdClock(now += 250), step();
  EXPECT_GT(casts, 0);
  EXPECT_EQ(armies, 2);
  EXPECT_GT(won.size(), 0u);
  // Multisets leave the order open but compare how often each length of row was won and announced.
  EXPECT_EQ(told, won);
}
