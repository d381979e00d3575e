// The campaign: its chapters and stages, fights and sweeps, chests and rewards, and who helps.
#include <algorithm>

#include "standin/DecidedFight.h"
#include "standin/Deeds.h"
#include "standin/GuildHelp.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
// Runs both campaigns from the tables of stages and chapters: it checks whether a stage is open,
// takes stamina, has the fight fought or swept, and turns its record into stars and rewards.
// Campaign holds the progress, and its `win` is the one place where stars are entered and chapter
// sums follow from them. A fight goes through isOpen, the tries left, payment, the fight itself,
// starsFor, `win` and reward, in that order, so a refusal by the first two costs nothing. Chests
// are claimed later, against the sums and marks in the chapter's row.
constexpr int kRisk = 80;  // type of its fights
constexpr int64_t kElite = 1000;
constexpr int64_t kLostOnce = 2007;

Row stageRow(int64_t stage) {
  const Row row = tables.takeConfig("config/Data/main/riskscene", stage);
  if (!row) throw Refusal(1000);
  return row;
}
Row chapterRow(int64_t chapter) { return tables.takeConfig("config/Data/main/riskparentscene", chapter); }

// Ids carry the order: a stage is its chapter times 100 plus a place from 1 to 10, and chapters
// above kElite belong to the second campaign. So 2007 is the seventh stage of chapter 20, and
// 100101 the first of chapter 1001. An award field of 0 is still to be claimed, 1 is taken.
struct Campaign {
  Rows chapters{"pid"}, stages{"guanQiaId"};
  std::map<int64_t, int64_t> helpers;  // by campaign
  bool lost = false;
  KEPT(chapters, stages, helpers, lost)

  /// Everything up to the last stage passed is won with all its stars, and its rewards are taken but for a few.
  explicit Campaign(Player& me) {
    // Each campaign is walked from its first stage to the last one passed, with a jump from place
    // 10 to the next chapter: 110 + 91 = 201. A last stage of 0 leaves the loop without a step.
    for (int64_t last : {me.user["maxSceneId_1"].num(), me.user["maxSceneId_2"].num()})
      for (int64_t stage = last > kElite * 100 ? kElite * 100 + 101 : 101; stage <= last; stage = stage % 100 == 10 ? stage + 91 : stage + 1) {
        win(stage, 3);
        auto& chapter = chapters[stage / 100];
        for (auto award : {"starAward1", "starAward2", "starAward3", "passAward"}) chapter.set(award, 1);
      }
    // Reopens awards that the loop above has marked as taken. A chapter he hasn't reached is
    // passed over, so that no row for it comes into being here.
    const auto leave = [&](int64_t chapter, std::initializer_list<const char*> awards) {
      if (!chapters.get(chapter).isNothing())
        for (auto award : awards) chapters[chapter].set(award, 0);
    };
    if (me.choice("as").text() == "newcomer") {  // the guide has him open the chests of the chapter that he is in
      leave(me.user["maxSceneId_1"].num() / 100, {"starAward1", "starAward2", "starAward3", "passAward"});
      return;
    }
    leave(19, {"starAward1", "passAward"});
    leave(20, {"starAward2", "starAward3", "passAward"});
    for (int64_t chapter : {1001, 1005, 1019}) leave(chapter, {"passAward"});
  }

  // Makes the row when a stage is first asked for, with all its tries. An id that the table
  // doesn't know is refused by stageRow before anything is added.
  Value& stage(int64_t id) {
    if (stages.get(id).isNothing()) stages.add({{"guanQiaId", id}, {"star", 0}, {"leftNum", stageRow(id)["maxJoinNum"]}});
    return stages[id];
  }
  void renew() {
    for (auto& [id, stage] : stages) stage.set("leftNum", stageRow(id)["maxJoinNum"]);
  }
  void win(int64_t id, int64_t stars) {
    auto& won = stage(id);
    // A worse fight never lowers the stars. Only stages of type 2 can have more than one: 3 stars
    // won on another type count as 1.
    won.set("star", std::max(won["star"].num(), stageRow(id).num("type") == 2 ? stars : 1));
    const int64_t pid = id / 100;
    if (chapters.get(pid).isNothing())
      chapters.add({{"pid", pid}, {"totalStar", 0}, {"starAward1", 0}, {"starAward2", 0}, {"starAward3", 0}, {"isPass", 0}, {"passAward", 0}});
    int64_t sum = 0;
    // The sum is taken anew from all ten places instead of being raised, so winning a stage again
    // can't count its stars twice. Stages without a row add 0.
    for (int64_t one = pid * 100 + 1; one <= pid * 100 + 10; one++) sum += stages.get(one)["star"].num();
    chapters[pid].set("totalStar", sum);
    if (id % 100 == 10) chapters[pid].set("isPass", 1);
  }
};

/// Stages and chapters follow one another, and some chapters wait for one of the other campaign.
bool isOpen(Campaign& mine, const Row& stage) {
  // Inside a chapter the stage before decides, and one star on it is enough. A stage without one
  // looks to the chapters that its own chapter needs; zeros in that list are skipped, and an empty
  // list leaves it open.
  if (const auto before = stage.num("prevSceneId")) return mine.stages.get(before)["star"].num() > 0;
  const auto needed = chapterRow(stage.num("parentId")).ids("prevSceneId");
  return std::all_of(needed.begin(), needed.end(), [&](int64_t chapter) { return !chapter || mine.chapters.get(chapter)["isPass"].num(); });
}

/// Whether the record of a fight that was won fulfils a condition for a star.
bool meets(const Value& record, const Row& limit) {
  enum Kind { Kills = 2, Beats = 3, KillsSome = 4, Hurts = 5, HelperStands = 6, TroopsLeft = 7, HeroesLeft = 8, FewFallen = 9 };
  const auto &own = record["attacker"], &foe = record["defender"];
  const auto fallen = [](const Value& side) {
    auto& units = side["units"].items();
    return std::count_if(units.begin(), units.end(), [](auto& unit) { return unit["currArmyNum"].num() <= 0; });
  };
  // Whole percent, rounded down: 370 of 1000 troops are 37. The divisor is at least 1, so a side
  // that began with none has 0 left.
  const auto left = [](const Value& side) { return 100 * side["remainArmyNum"].num() / std::max<int64_t>(1, side["initArmyNum"].num()); };
  /// What one hero of a side has left, in percent; a side without him has nothing to show.
  const auto leftOf = [&](const Value& side) {
    for (auto& unit : side["units"].items())
      if (unit["heroId"] == limit["entId"]) return 100 * unit["currArmyNum"].num() / std::max<int64_t>(1, unit["initArmyNum"].num());
    // With 0 for a hero who isn't there, Kills and Hurts hold without him (Hurts up to 100
    // percent), while HelperStands fails.
    return int64_t(0);
  };
  switch (limit.num("type")) {
    case Kills: return leftOf(foe) == 0;
    case Beats: return 100 - left(foe) >= limit.num("perValue");
    case KillsSome: return fallen(foe) >= limit.num("absValue");
    case Hurts: return 100 - leftOf(foe) >= limit.num("perValue");
    case HelperStands: return leftOf(own) > 0;
    // Strictly more is needed here and for HeroesLeft, unlike the conditions that accept the bare
    // value: with a `perValue` of 50, half of the troops left is not enough.
    case TroopsLeft: return left(own) > limit.num("perValue");
    case HeroesLeft: return int64_t(own["units"].size()) - fallen(own) > limit.num("absValue");
    case FewFallen: return fallen(own) <= limit.num("absValue");
    default: return true;  // the walls: who has won has passed them
  }
}

/// One for each condition, and one at least.
int64_t starsFor(const Value& record, const Row& stage) {
  const auto limits = stage.ids("limits");
  // With three conditions of which two are met it is 2; with none met or none listed it is still
  // 1, since this is asked only after a win.
  return std::max<int64_t>(
      1, std::count_if(limits.begin(), limits.end(), [&](int64_t id) { return meets(record, tables.takeConfig("config/Data/main/combatsuccesslimit", id)); }));
}

/// What a win brings: experience for the king and, in books, for his heroes; and things.
Value reward(Player& me, const Row& stage) {
  const bool elite = stage.num("parentId") > kElite;
  // The row is chosen by his level before this win's experience is added, so a sweep looks it up
  // again for each run.
  const auto both = tables.takeConfig("config/Data/main/risksceneexp", me.user["usrLv"].toText() + "_" + stage.text("expType"));
  // Experience for heroes is rounded up to whole books: 1234 makes 25 books of 50, or 3 of 500 in
  // the second campaign.
  const int64_t worth = elite ? 500 : 50, books = (both.num("heroExp") + worth - 1) / worth;
  const auto book = elite ? ent::jingyanshu2 : ent::jingyanshu1;
  Value items = me.open(stage.num("dropPackId"));
  me.gain(book, books);
  items.push({{"entId", book}, {"num", books}});
  if (stage.num("exDropPackId"))
    for (auto& item : me.open(stage.num("exDropPackId")).items()) items.push(item);
  return {{"usrExp", me.gainExperience(both.num("userExp"))}, {"items", items}};
}

/// He has won the normal campaign up to that stage, with all that its tables give.
void winUntil(Player& me, int64_t last) {
  // Stamina is put back at the end, so whatever the rewards do to it on the way doesn't stay.
  const auto stamina = me.user["hpPoint"];
  for (Row stage : tables.requireConfig("config/Data/main/riskscene")) {
    if (stage.num("parentId") > kElite || stage.num("Id") > last) continue;
    reward(me, stage);
    const auto chapter = chapterRow(stage.num("parentId"));
    if (stage.num("Id") % 100 == 10)
      for (auto award : {"award1", "award2", "award3", "passDropEntId"}) me.open(chapter.num(award));
  }
  me.user.set("hpPoint", stamina);
}

const Area campaign([] {
  atMidnight(&Campaign::renew);
  atBegin([](Player& me) {
    if (me.choice("as").text() == "newcomer") winUntil(me, me.choice("maxSceneId_1").num());
  });
  atLogin([](Player& me) {  // chests were once marked though he had no guild to ask: if it never came to that, he can ask now
    const auto* help = me.find<GuildHelp>();
    if (!help || help->asked || help->ready || me.of<Deeds>().inAll("GainGuildHelpHp")) return;
    // A chapter without a pack in `award1` is one whose first chest asks the guild for help in
    // GainStarAward, so only that mark is taken back.
    for (auto& [id, chapter] : me.of<Campaign>().chapters)
      if (!chapterRow(id).num("award1")) chapter.set("starAward1", 0);
  });
  on("GetParentView", [](Player& me, const Value& ask) {
    Value list = Value::list();
    for (auto& [id, chapter] : me.of<Campaign>().chapters)
      if ((id > kElite) == (ask["type"].num() == 2)) list.push(chapter);
    return Value{{"parentList", list}};
  });
  on("GetGuanQiaView", [](Player& me, const Value& ask) {
    auto& mine = me.of<Campaign>();
    Value list = Value::list();
    // Asking through `stage` makes the missing rows, so the list has all ten places even in a
    // chapter that he has never fought in.
    for (int64_t place = 1; place <= 10; place++) list.push(mine.stage(ask["pid"].num() * 100 + place));
    return Value{{"guanQiaList", list}, {"npcId", mine.helpers[ask["pid"].num() > kElite ? 2 : 1]}};
  });
  on("RiskCombat", [](Player& me, const Value& ask) {
    auto& mine = me.of<Campaign>();
    const int64_t id = ask["guanQiaId"].num();
    const Row stage = stageRow(id);
    if (!isOpen(mine, stage)) throw Refusal("通关前置关卡后解锁");
    const Value before = mine.stage(id);
    if (before["leftNum"].num() < 1) throw Refusal("本关卡挑战次数已达上限");
    me.pay("hpPoint", stage.num("hpPoint"));
    const int64_t chosen = mine.helpers[id > kElite * 100 ? 2 : 1];
    // The mark is set only when the first two conditions hold, since && stops before the exchange
    // otherwise. The first fight on that stage is thus decided as lost, and later ones are really
    // fought.
    const bool told = id == kLostOnce && me.hasPast() && !std::exchange(mine.lost, true);
    const auto [record, won] = told ? Fought{decidedFight(me, stage.num("npcId"), false), false}
                                    : fightNpc(me, npcLineUp(stage.num("npcId")), chosen ? chosen : stage.num("aidNpcId"));
    Value reply{{"combatId", keepFight(me.world, record, kRisk)}, {"type", 1}, {"starNum", 0}};
    if (!won) return reply;
    const int64_t stars = starsFor(record, stage);
    // A try is used up by a win only; a lost fight has returned above and costs just the stamina.
    raise(mine.stage(id), "leftNum", -1);
    mine.win(id, stars);
    const char* last = id > kElite * 100 ? "maxSceneId_2" : "maxSceneId_1";
    // Fighting an earlier stage again must not move his progress back.
    me.user.set(last, std::max(me.user[last].num(), id));
    reply.set("starNum", stars);
    reply.set("rwd", reward(me, stage));
    return reply;
  });
  on("RiskAutoCombat", [](Player& me, const Value& ask) {
    auto& mine = me.of<Campaign>();
    const Row stage = stageRow(ask["guanQiaId"].num());
    // A request for 0 runs counts as 1, and one for 25 as 10.
    const int64_t runs = std::clamp<int64_t>(ask["sweepNum"].num(), 1, 10);
    const Value now = mine.stage(stage.num("Id"));
    if (now["star"].num() < 1 || now["leftNum"].num() < runs) throw Refusal("本关卡挑战次数已达上限");
    me.pay("hpPoint", runs * stage.num("hpPoint"));
    // The price is paid wholly in one kind, never mixed: with 3 tickets, 5 runs at one ticket each
    // cost 5 times `sweepCash`.
    if (me.count(ent::saodangquan) >= runs * stage.num("sweepItemNum")) me.pay(ent::saodangquan, runs * stage.num("sweepItemNum"));
    else me.pay(ent::yuanbao, runs * stage.num("sweepCash"));
    Value all = Value::list();
    for (int64_t run = 0; run < runs; run++) all.push(reward(me, stage));
    raise(mine.stage(stage.num("Id")), "leftNum", -runs);
    me.push("RiskStageEvent", mine.stage(stage.num("Id")));
    return Value{{"rwd", all}, {"leftNum", mine.stage(stage.num("Id"))["leftNum"]}};
  });
  on("GainStarAward", [](Player& me, const Value& ask) {
    auto& chapter = me.of<Campaign>().chapters[ask["pid"]];
    const std::string number = std::to_string(std::clamp<int64_t>(ask["index"].num(), 1, 3)), award = "starAward" + number;
    const Row row = chapterRow(ask["pid"].num());
    // Refuses a chest that is already taken as well as one whose number of stars isn't reached.
    if (chapter[award].num() || chapter["totalStar"].num() < row.num("star" + number)) throw Refusal("奖励不可领取");
    chapter.set(award, 1);
    if (const auto pack = row.num("award" + number)) me.open(pack);
    else me.of<GuildHelp>().ask(me, ask["pid"].num());
    return chapter;
  });
  on("GainRiskPassAward", [](Player& me, const Value& ask) {
    auto& chapter = me.of<Campaign>().chapters[ask["pid"]];
    if (!chapter["isPass"].num() || chapter["passAward"].num()) throw Refusal("奖励不可领取");
    chapter.set("passAward", 1);
    // Only the first row of the pack counts, and its least number is what he gets, so nothing is
    // left to chance.
    const Row drop = tables.takeDrokPack(chapterRow(ask["pid"].num()).num("passDropEntId")).at(0);
    me.gain(drop["dropentId"], drop.num("minValue"));
    return Value{{"pid", ask["pid"]}};
  });
  on("ChangeAidNpc", [](Player& me, const Value& ask) {
    // The type is the key that fights look under, 1 or 2 for the campaign. An `npcId` of 0 brings
    // back the helper that the stage itself names.
    me.of<Campaign>().helpers[ask["type"].num()] = ask["npcId"].num();
    return Value{{"npcId", ask["npcId"]}};
  });
});
}  // namespace
