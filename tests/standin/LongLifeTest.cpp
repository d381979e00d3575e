// Whatever somebody does, and however long he is away: afterwards he can go on with all that he has.
#include "engine/Faults.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/Realm.h"
#include "standin/WarDay.h"
#include "tests/net/Wire.h"

namespace {
constexpr int64_t kMinute = 60000, kHour = 60 * kMinute, kDay = 24 * kHour;

/// A player who does what comes to his mind, and servers that go on with his game one after the other.
struct LongLifeTest : Wire, testing::WithParamInterface<unsigned> {
  // play() puts a new server in its place, so a reference from me() or mine() mustn't be used
  // beyond that.
  std::unique_ptr<GameServer> game;
  // Seeded with the test's parameter, and any() uses its plain numbers without a distribution, so
  // a seed that fails can be run again with the same draws.
  std::mt19937 mind{GetParam()};

  LongLifeTest() {
    onFault = [](const std::string& what) { ADD_FAILURE() << what; };
  }
  // The handler is global and would otherwise go on adding failures after this test.
  ~LongLifeTest() override { onFault = nullptr; }

  Player& me() { return game->players().front(); }
  GoldField& mine() { return me().of<GoldField>(); }
  // Both ends can come up: any(0, 4) gives 0 to 4. `to` must not be less than `from`.
  int64_t any(int64_t from, int64_t to) { return from + int64_t(mind() % uint64_t(to - from + 1)); }
  // The rows must not be empty, or there would be no number to draw.
  int64_t any(const Rows& rows) { return std::next(rows.begin(), any(0, int64_t(rows.size()) - 1))->first; }

  void frame() { qel::connection->update(0, now), game->step(); }
  void pass(int64_t ms) {
    holdClock(now += ms);
    for (int frames = 0; frames < 3; ++frames) frame();  // what one brings may be due in the next
  }
  /// Goes on with a kept game, or begins one.
  void play(const Store::Records& kept = {}) {
    game = std::make_unique<GameServer>();
    // These values are for a new game; restore() comes after them so that a kept one prevails.
    game->begin({{"as", "newcomer"}, {"maxSceneId_1", 510}, {"casLv", 20}, {"cash", 100000}});
    game->restore(kept);
    open("127.0.0.1", game->port());
    while (qel::connection->state() == CSockConnection::state_connecting) frame();
    does("Login", {{"aid", "guest1"}, {"serverId", 28}});
  }

  /// Sends a request while the clock stands. One that is refused has changed nothing of his.
  bool does(const std::string& name, const Value& body = {}) {
    const Value before = game->players().empty() ? Value() : me().written();
    std::optional<bool> done;
    qel::messageManager->sendProtocol(name, body, MessageHandler([&](auto&) { done = true; }, [&](auto&) { done = false; }));
    for (int frames = 0; !done && frames < 10000; ++frames) frame();
    // `done` stays empty if no answer came within the frames, and value() then throws, which fails
    // the test. After a refusal the parts that were there before must be the same. This works
    // because `now` stands still meanwhile, so that nothing else falls due.
    if (!done.value())
      for (const Value after = me().written(); auto& [part, record] : before.fields())
        EXPECT_TRUE(after[part.text()] == record) << name << " has changed " << part.text();
    return *done;
  }

  /// One of the things that the game's windows offer.
  void act() {
    const Value army = any(1, 3), building = any(me().buildings), tech = any(10901016, 10901020), city = any(me().of<Realm>().cities), guild = any(101, 106);
    const Value who = me().world.of<Crowd>().people.get(any(2001, 2120));
    // All the arguments are drawn, though one deed is sent. Braces are evaluated from left to
    // right, so a seed gives the same deeds everywhere. Many of these will be refused, which is
    // wanted: does() then checks that nothing was changed.
    std::vector<std::pair<const char*, Value>> deeds{
        {"EnterGoldMine", {{"goldMineId", any(2, 3)}}},
        {"BuildBase", {{"pointId", any(11505, 11516)}}},
        {"CancelArmyOut", {{"pos", army}}},
        {"FastArmyOut", {{"pos", army}, {"type", any(1, 2)}}},
        {"RecallArmy", {{"myPos", army}}},
        {"GetGoldArmy", {{"myPos", army}}},
        {"LvBuilding", {{"casBuiId", building}, {"casBuilderId", any(me().builders)}}},
        {"CancelBuilding", {{"casBuiId", building}}},
        {"FastBuilding", {{"casBuiId", building}}},
        {"OpenAutoBuild", {{"casBuiList", Value::list({building})}}},
        {"HireFriendBuilder", {{"userId", any(1, 9)}}},
        {"LvTech", {{"entId", tech}}},
        {"FastLvTech", {{"entId", tech}}},
        {"CancelLvTech", {{"entId", tech}}},
        {"HireHero", {{"type", any(0, 1) * 2 + 1}}},
        {"UseItem", {{"id", any(me().bag)}, {"num", 1}}},
        {"SellItem", {{"id", any(me().bag)}, {"num", 1}}},
        {"CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}}},
        {"ApplyJoinGuild", {{"guildId", guild}}},
        {"ChangeLeader", {{"targetUserId", who["userId"]}}},
        {"DonateResource", {{"entId", 10910001}, {"pos", any(1, 3)}}},
        {"DoGuildApply", {{"cityId", city}, {"food", 3000}}},
        {"DoUserApply", {{"cityId", city}, {"group", any(1, 2)}, {"troopType", army}}},
        {"UserKick", {{"cityId", city}, {"userId", me().user["userId"]}}},
        {"WarEnter", {{"cityId", city}}},
        {"DoVote", {{"officeId", any(2, 3)}, {"vote", Value::list({Value{{"guildId", guild}, {"vote", 1}}})}}},
        {"ArenaCombat", {{"targetUserId", any(700001, 705999)}}},
        {"RiskCombat", {{"pid", 1}, {"guanQiaId", any(101, 110)}}},
        {"GainStarAward", {{"pid", any(2, 5)}, {"index", 1}}},
        {"PkFief", {{"cityId", city}, {"fiefId", any(1, 22)}, {"pos", 1}}},
        {"BuyShopIem", {{"pos", any(0, 7)}}},
        {"ApplyFriend", {{"targetUserId", who["userId"]}}},
        {"RemoveFriend", {{"targetUserId", who["userId"]}}},
        {"SendMail", {{"userNames", Value::list({who["userName"]})}, {"title", "结盟"}, {"content", "共击许昌"}}},
    };
    for (auto name : {"ExitGoldMine", "FreeUseBuilder", "QuitGuild", "DismissGuild", "PermitUserApplyAll", "GetWarOpenAct", "Enter", "PkCombat", "Exit",
                      "GainArenaAward", "GainFiefResource", "FreashShopIems", "ChargedAllRwd"})
      deeds.push_back({name, {}});
    const auto& [name, body] = deeds[size_t(any(0, int64_t(deeds.size()) - 1))];
    does(name, body);
  }
  /// Has an army of his set out for somebody in the mine.
  void march() { does("ArmyOut", {{"pos", any(1, 3)}, {"targetPointId", mine().users.get(any(mine().users))["pointId"]}}); }

  // Frees what is still busy, then tries the main deeds and expects the server to accept them. An
  // army, a builder or a technology left in a state with no way out shows up here as a refusal.
  void expectAllUsable() {
    for (auto& [name, value] : me().user.fields()) EXPECT_GE(value.num(), 0) << name.text();
    for (auto& [id, stack] : me().bag) EXPECT_GT(stack["itemCount"].num(), 0) << stack["entId"].num();
    EXPECT_GE(std::min(me().of<GuildStore>().food, me().of<GuildStore>().engines), 0);
    // The purses are filled after the checks above, or a negative sum would be covered up, and
    // before the deeds, so that none is refused for want of money.
    for (auto purse : {"cash", "moneyNum", "bronzeNum"}) me().user.set(purse, 100000000);
    me().tell();

    constexpr int64_t kGranary = 10303;
    does("EnterGoldMine", {{"goldMineId", me().user["goldId"]}});
    for (int64_t pos = 1; pos <= 3; ++pos) {
      // An army's row is the user's id times ten plus its position: user 7 has his second army in
      // row 72.
      const Value army = mine().armies.get(me().user["userId"].num() * 10 + pos);
      // An army that stands with somebody in the mine is called back and its way home cut short,
      // as it couldn't set out otherwise.
      if (!mine().users.get(army["armyUserId"].num()).isNothing()) does("RecallArmy", {{"myPos", pos}}), does("FastArmyOut", {{"pos", pos}, {"type", 2}});
      EXPECT_TRUE(does("ArmyOut", {{"pos", pos}, {"targetPointId", kGranary}})) << "army " << pos;
    }
    for (const Value all = me().builders.list(); auto& builder : all.items()) {
      const auto raises = [&](auto& building) { return does("LvBuilding", {{"casBuiId", building.first}, {"casBuilderId", builder["casBuilderId"]}}); };
      if (builder.has("buiId")) does("FastBuilding", {{"casBuiId", builder["buiId"]}});
      // An idle builder has to find at least one building that he can raise; the search ends with
      // the first. It walks over a copy of the rows, since raising one changes them.
      if (builder["status"].num() == 0) EXPECT_TRUE(std::ranges::any_of(Rows(me().buildings), raises)) << builder["name"].text();
    }
    // A technology still in the works is finished first, or the next one could be refused because
    // of it.
    if (const Value* tech = me().techs.first("finishTime")) does("FastLvTech", {{"entId", (*tech)["entId"]}});
    EXPECT_TRUE(does("LvTech", {{"entId", 10901016}}));
    EXPECT_TRUE(does("Enter") && does("PkCombat"));
    EXPECT_TRUE(does("ArenaCombat", {{"targetUserId", 700100}}));
    me().of<WarDay>().begin(WarDay::SignUp);
    const auto signsUp = [&](auto& war) { return does("DoUserApply", {{"cityId", war.first}, {"group", war.second}, {"troopType", 1}}); };
    EXPECT_TRUE(std::ranges::any_of(me().of<WarDay>().open(), signsUp));
    // The result doesn't matter, as he may be in no guild; founding one has to work in either
    // case.
    does("QuitGuild");
    EXPECT_TRUE(does("CreateGuild", {{"guildName", "虎步"}, {"guildFlag", "虎"}, {"flagTypeId", 1}}));
  }
};

TEST_P(LongLifeTest, AfterADaysRestAllThatHeHasIsOfUse) {
  play();
  does("CreateUser", {{"userName", "关兴"}, {"countryId", 3}, {"sex", 0}, {"icon", "1"}});
  for (auto& [id, building] : me().buildings) building.set("level", building["buiEntId"].num() == ent::guanfu ? 15 : 10);  // it allows the others
  me().tell();
  does("EnterGoldMine", {{"goldMineId", 3}});
  does("BuildBase", {{"pointId", 11515}});
  for (int deeds = 0; deeds < 60; ++deeds) {
    act();
    // Nine deeds out of ten follow one another without a pause. After about every tenth an army
    // marches and time passes, and one in five of these rests also ends with a move to a new
    // server, so sixty deeds bring some six rests.
    if (any(0, 9)) continue;
    march();
    constexpr int64_t kAway[] = {kMinute, 5 * kMinute, 10 * kMinute, kHour, kDay};
    pass(kAway[any(0, 4)]);
    if (!any(0, 4)) play(game->records());
  }
  // One more day and one more restart come before the check, whatever the draws have brought.
  pass(kDay);
  play(game->records());
  expectAllUsable();
}
// The end isn't included: the seeds are 0, 1 and 2.
INSTANTIATE_TEST_SUITE_P(Minds, LongLifeTest, testing::Range(0u, 3u));
}  // namespace
