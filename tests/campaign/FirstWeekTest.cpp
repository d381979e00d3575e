// A newcomer's first week, played by the messages with the clock held: his tables and the stand-in must keep it within bounds.
#include <gmock/gmock.h>

#include "net/Wire.h"
#include "standin/Deeds.h"
#include "standin/KeptFights.h"

namespace {
// Times are in milliseconds. Days are reckoned eight hours ahead of the clock, so kZone is added
// before a time of day is worked out.
constexpr int64_t kMinute = 60000, kHour = 60 * kMinute, kDay = 24 * kHour, kZone = 8 * kHour;

/// Somebody who follows the guide, spends books and copper on his five best heroes, and buys nothing.
struct FirstWeekTest : Wire {
  // When false he still lines up his best heroes but neither feeds them books nor equips them.
  bool raises = true;  // his heroes
  // firstLost is the number of the fight that was lost first, counted from 1; zero means that none
  // has been lost.
  int fights = 0, firstLost = 0;
  int64_t spent = 0;  // stamina

  void SetUp() override {
    // Goes back to local midnight and on to 15:00 of the same day, so the run doesn't depend on
    // the hour at which it is started.
    now = now - (now + kZone) % kDay + 15 * kHour;  // an afternoon
    server.begin({{"as", "newcomer"}, {"quiet", 1}});
    createKing();
    ask("GainGuideItem");
    ask("LvBuilding", {{"casBuiId", mansion()["casBuiId"]}, {"casBuilderId", 1}});
    ask("FreeUseBuilder");
    Value all = Value::list();
    // Only buildings that have a price for level 2 are put on the automatic list.
    for (auto& [id, building] : me().buildings)
      if (!tables.takeCosts(building["buiEntId"].num(), 2).empty()) all.push(id);
    ask("OpenAutoBuild", {{"casBuiList", all}});
  }
  // The king just created is the last in the list of players.
  Player& me() { return server.players().back(); }
  int64_t has(const char* number) { return me().user[number].num(); }
  Value& mansion() { return *me().buildings.find("buiEntId", ent::guanfu); }
  /// The chapter in which he fights.
  int64_t chapter() { return next("maxSceneId_1", 101) / 100; }
  // Stages run from 1 to 10 in each chapter, so after 105 comes 106, but after 110 comes 110 + 91
  // = 201. It works for elite ids as well: 100110 leads to 100201. With nothing won yet it is the
  // given first stage.
  int64_t next(const char* campaign, int64_t first) {
    const auto last = has(campaign);
    return !last ? first : last % 100 == 10 ? last + 91 : last + 1;
  }
  void pass(int64_t ms) { now += ms, step(); }
  // Waits for the next time the clock shows that hour: from 20:00 to 12:00 it is 16 hours, and at
  // the very hour it is none.
  void comeTo(int64_t hour) { pass((hour * kHour - (now + kZone) % kDay + kDay) % kDay); }

  void takeWhatWaits() {
    // Handing in one mission can make another ready, so the list is asked for again as long as a
    // round has had at least one accepted.
    for (bool more = true; std::exchange(more, false);)
      for (const Value missions = ask("GetMissionView"); auto& mission : missions["missionList"].items())
        if (mission["status"].num() == 1) more |= !ask("SubmitMission", {{"id", mission["id"]}}).isNothing();
    for (auto name : {"GainMoney", "GainBronze", "GainHpAward", "GainHp", "GainGuildHelpHp", "GetOnlineGift", "RewardOnlineGift"}) ask(name);
    for (const Value bars = ask("GetHeroPub"); auto& bar : bars["barList"].items())
      if (bar["cd"].num() <= now && bar["freeNum"].num() < 5) ask("HireHero", {{"type", bar["type"]}, {"ten", 0}});
    while (me().count(30010007)) ask("HireHero", {{"type", 1}, {"ten", 0}});
    for (const Value bag = me().bag.list(); auto& stack : bag.items()) {
      const auto id = stack["entId"].num();
      const bool fragment = tables.getItemConfig(id).num("type") == ent::fragmentType;  // of heroes whom he has
      // The division takes in 30021000 to 30021009, and the strict bounds 30010016 to 30010025.
      const bool used = id == ent::xiaotiliyao || id == ent::datiliyao || id / 10 == 3002100 || (id > 30010015 && id < 30010026);
      if (fragment) ask("SellItem", {{"id", stack["id"]}, {"num", stack["itemCount"]}});
      if (used) ask("UseItem", {{"id", stack["id"]}, {"num", stack["itemCount"]}});
      // Composes as often as the stack allows: with 25 pieces and a recipe for 10 it asks twice
      // and leaves 5.
      if (const auto recipe = tables.takeConfig("config/Data/goods/EquipCompose", id))
        for (auto left = stack["itemCount"].num(); left >= recipe.num("num"); left -= recipe.num("num")) ask("EquipCompose", {{"entId", id}});
    }
  }
  /// Friends and a guild, as his missions ask for them.
  void meetPeople() {
    constexpr int64_t kFriendsFrom = 110, kGuildFrom = 307, kFriends = 20;
    if (has("maxSceneId_1") >= kFriendsFrom && friendsOf(me()) < kFriends)
      for (const Value some = ask("GetRecommendUsers"); auto& who : some["recommendUserList"].items()) ask("ApplyFriend", {{"targetUserId", who["userId"]}});
    if (has("maxSceneId_1") >= kGuildFrom && !has("guildId"))
      for (const Value some = ask("GetRecommendGuild"); auto& guild : some["guildList"].items()) ask("ApplyJoinGuild", {{"guildId", guild["guildId"]}});
    ask("GiftAll");
    // Counts down from the chapter before the present one: in chapter 4 it asks for 3, 2 and 1.
    // This picks up first star awards that were out of reach when the chapter was finished.
    for (auto pid = chapter(); --pid > 0;) ask("GainStarAward", {{"pid", pid}, {"index", 1}});
  }
  /// What comes once a day.
  void takeGifts() {
    ask("GainSignAward");
    for (int64_t day = 1; day <= 7; ++day) ask("GainSevenDayAward", {{"day", day}});
    for (const Value tasks = ask("GetSevenDayAwardView"); auto& id : tasks["canGainList"].items()) ask("GainSevenDayActivityAward", {{"id", id}});
    for (int64_t chest = 1; chest <= 4; ++chest) ask("GetDailyActAward", {{"awardId", chest}});
    for (Row award : tables.requireConfig("config/Data/main/levelaward"))
      if (award.num("Id") <= has("usrLv")) ask("GainLevelAward", {{"level", award["Id"]}});
  }

  /// The five best, by quality and then by level.
  std::vector<int64_t> best() {
    std::vector<std::tuple<int64_t, int64_t, int64_t>> ranked;
    // Quality and level are negated so that an ascending sort puts the highest first; equal heroes
    // are ordered by id.
    for (auto& [id, hero] : me().heroes)
      ranked.push_back({-tables.takeConfig("config/Data/hero/SysHero", hero["sysHeroId"]).num("evaluate"), -hero["level"].num(), id});
    std::sort(ranked.begin(), ranked.end());
    std::vector<int64_t> ids;
    for (size_t i = 0; i < std::min<size_t>(5, ranked.size()); ++i) ids.push_back(std::get<2>(ranked[i]));
    return ids;
  }
  void lineUpBest() {
    auto ids = best();
    // The troop has five places. With fewer heroes the rest are filled with 0.
    ids.resize(5);
    ask("UpdatTroop", {{"troop", {{"formationId", 11301001}, {"heroIds", Value::list({ids.begin(), ids.end()})}, {"adviserIds", Value::list({0, 0, 0})}}}});
  }
  void read() {
    const auto ids = best();
    const auto level = [&](int64_t id) { return me().heroes[id]["level"].num(); };
    for (const auto book : {ent::jingyanshu4, ent::jingyanshu3, ent::jingyanshu2, ent::jingyanshu1})
      for (int64_t num; (num = me().count(book)) > 0;) {
        // The weakest of the five reads first, so they rise together. Once even he has reached the
        // king's level no one can gain more, and this kind of book is left.
        const auto least = *std::min_element(ids.begin(), ids.end(), [&](auto a, auto b) { return level(a) < level(b); });
        if (level(least) >= has("usrLv")) break;
        // A fifth of the books, rounded up, goes to one hero before the weakest is chosen anew: 7
        // books give 2. Rounding up keeps the number from becoming 0 for the last few.
        ask("LvHero", {{"heroId", least}, {"entId", book}, {"num", (num + 4) / 5}});
      }
  }
  void equip() {
    for (const auto id : best())
      for (auto name : {"TakeEquip", "InlayGem", "StarHero", "AutoLvEquip", "StrengthHero"}) ask(name, {{"heroId", id}});
  }
  void raiseHeroes() {
    lineUpBest();
    if (raises) read(), equip();
  }

  /// Buildings rise by themselves, the mansion with the cards that speed it up.
  void build() {
    const Value id = mansion()["casBuiId"];
    // Cards are spent one at a time and only while the mansion is being built, so none is used
    // after it is finished. The next upgrade is asked for afterwards.
    for (const auto card : {30010076, 30010062, 30010029, 30010078, 30010067, 30010030, 30010068, 30010073})
      while (me().count(card) && mansion().has("finishTime"))
        ask("FastBuilding", {{"casBuiId", id}, {"items", Value::list({{{"treasuryId", (*me().bag.find("entId", card))["id"]}, {"num", 1}}})}});
    ask("UpgradeCastle");
  }

  static int64_t staminaOf(int64_t stage) { return tables.takeConfig("config/Data/main/riskscene", stage).num("hpPoint"); }
  /// Whether he won; he rests when he is tired.
  bool battle(int64_t stage) {
    const Value fought = ask("RiskCombat", {{"pid", stage / 100}, {"guanQiaId", stage}});
    // A refused fight counts as not won, but it costs neither time nor stamina and isn't counted.
    if (fought.isNothing()) return false;
    ++fights;
    spent += staminaOf(stage);
    // Each fight takes forty seconds of the held clock, which also lets stamina and buildings move
    // on.
    pass(40000);
    const bool won = fought["starNum"].num() > 0;
    if (won && stage == 101) ask("SetGuideStep", {{"guideStepId", 3}});
    if (!won && !firstLost) firstLost = fights;
    if (won && stage % 100 == 10) {
      for (int chest = 1; chest <= 3; ++chest) ask("GainStarAward", {{"pid", stage / 100}, {"index", chest}});
      ask("GainRiskPassAward", {{"pid", stage / 100}});
    }
    return won;
  }
  /// Fights for one stage after another, as long as he has stamina and time. Where he doesn't get on he fights for the elite stages, and
  /// where he has lost there, too, he sweeps.
  void fight(int64_t until) {
    constexpr int64_t kFight = 6;
    while (now < until && has("hpPoint") >= kFight) {
      const auto stage = next("maxSceneId_1", 101), elite = next("maxSceneId_2", 100101);
      if (battle(stage)) {
        // After every fifth stage he collects, raises his heroes and builds, so that he goes into
        // the later fights stronger.
        if (stage % 5 == 0) takeWhatWaits(), raiseHeroes(), build();
        continue;
      }
      // Sweeps up to two stages before the one he is stuck at, three runs each, within the same
      // chapter: stuck at 207 he sweeps 206 and 205, at 201 nothing.
      if (!battle(elite))
        for (auto won = stage - 1; won % 100 && won > stage - 3; --won)
          if (!ask("RiskAutoCombat", {{"sweepNum", 3}, {"pid", won / 100}, {"guanQiaId", won}}).isNothing()) spent += 3 * staminaOf(won);
      if (raises) read();
      // Below 18 points three runs can't be paid any more, so he rests.
      if (has("hpPoint") < 3 * kFight) return;
    }
  }
  /// Tower, arena and instances.
  void fightElsewhere() {
    ask("Enter"), ask("FastCombat");
    // Goes on fighting until a reply shows no lives left, or has no tower in it at all.
    while (ask("PkCombat")["tower"]["reliveTimes"].num() > 0) {}
    ask("Exit");
    for (int i = 0; i < 10; ++i)
      if (const Value view = ask("GetArenaView", {{"refresh", 0}}); view["enemy"].size()) ask("ArenaCombat", {{"targetUserId", view["enemy"].at(0)["userId"]}});
    constexpr int64_t kOpen = 15;
    const Value types = has("usrLv") < kOpen ? Value() : ask("GetActRiskView")["typeRisks"];
    for (auto& type : types.items())
      for (auto last = type["curActRiskId"].num(), left = int64_t(3); left > 0; --left) {
        // Instance ids start at 10000 times their kind: for kind 2 the first is 20001, and after
        // 20003 comes 20004.
        const auto kind = type["actTypeRiskId"], stage = Value(std::max(last, 10000 * kind.num()) + 1);
        const Row enemy = tables.takeConfig("config/Data/battle/NPCDefine", tables.takeConfig("config/Data/battle/ActRisk", stage)["npcId"]);
        // A win moves him one further. Otherwise he sweeps the last one he has won, and he gives
        // this kind up if there is none or the sweep is refused.
        if (ask("PKActRisk", {{"actTypeRiskId", kind}, {"actRiskId", stage}, {"npcHeroId", enemy["heroId1"]}})["suc"].truthy()) last = stage.num();
        else if (!last || ask("AutoActRiskCombat", {{"actTypeRiskId", kind}, {"actRiskId", last}}).isNothing()) break;
      }
  }

  void play(int64_t ms) {
    constexpr int64_t kTowerAndArena = 207;
    const auto end = now + ms;
    // The tower and the rest come only after 18:00, so a day with a visit at noon and one at 19:00
    // has them once.
    if (has("maxSceneId_1") > kTowerAndArena && (now + kZone) % kDay > 18 * kHour) fightElsewhere();
    // Rounds go on until one passes without a fight. The -1 makes sure that there is a first one.
    for (int before = -1; now < end && before != fights;) {
      before = fights;
      takeGifts(), meetPeople(), takeWhatWaits(), raiseHeroes(), build();
      fight(end);
    }
    // The time that is left still passes, so that a visit has its full length, and what has been
    // finished meanwhile is built upon.
    if (now < end) pass(end - now);
    build();
  }
};
}  // namespace

TEST_F(FirstWeekTest, GoesOnAsReckoned) {
  // Takes the lowest and highest chapter and king's level allowed at this point, both included,
  // while the mansion's level must match exactly.
  const auto expect = [this](const char* after, std::pair<int, int> chapters, std::pair<int, int> kings, int64_t mansions) {
    EXPECT_THAT(chapter(), testing::AllOf(testing::Ge(chapters.first), testing::Le(chapters.second))) << after;
    EXPECT_THAT(has("usrLv"), testing::AllOf(testing::Ge(kings.first), testing::Le(kings.second))) << after;
    EXPECT_EQ(mansion()["level"].num(), mansions) << after;
  };
  play(kHour);
  expect("an hour", {5, 8}, {16, 18}, 3);
  comeTo(19);
  play(kHour);
  expect("the first evening", {7, 9}, {17, 19}, 4);
  for (int day = 2; day <= 7; ++day) {
    spent = 0;
    comeTo(12);
    play(kHour / 2);
    comeTo(19);
    play(kHour);
    // A stage is reckoned at 6 stamina, so 45 to 50 stands for 270 to 305 points spent in the
    // day's two visits.
    EXPECT_THAT(spent / 6, testing::AllOf(testing::Ge(45), testing::Le(50))) << "fights or sweeps on day " << day;
    if (day == 3) expect("three days", {10, 11}, {23, 25}, 10);
  }
  expect("seven days", {14, 16}, {30, 33}, 16);
  EXPECT_GT(firstLost, 40) << "he loses none of the first forty";
}

TEST_F(FirstWeekTest, StopsEarlyForWhoNeverRaisesHisHeroes) {
  raises = false;
  for (int day = 1; day <= 3; ++day) play(kHour), comeTo(19);
  // Without books and equipment he has to be stuck in chapter 3 or 4, below the 5 that the other
  // player reaches within his first hour.
  EXPECT_THAT(chapter(), testing::AllOf(testing::Ge(3), testing::Le(4)));
}
