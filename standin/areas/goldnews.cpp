// The gold mine beside its map: reports and calls.
#include "standin/GoldNews.h"

#include <algorithm>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/DecidedFight.h"
#include "standin/Deeds.h"
#include "standin/GoldField.h"
#include "standin/GoldRecords.h"
#include "standin/Guild.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kSecond = 1000, kMinute = 60000, kGoldMineFight = 98, kFoe = 80021;

// The kinds run from 1 without gaps: call() picks its sentence by kind - 1, and callToday() uses
// kDig as the number of kinds when it goes through them in turn.
enum { kAttack = 1, kDefend, kDig };  // `inviteType`

// Without a guild he has no mates; the first test keeps a guildId of 0 from matching others who
// have none. It takes calls as well as people, as both carry a guildId.
bool isMate(const Player& me, const Value& who) { return me.user["guildId"].num() && who["guildId"] == me.user["guildId"]; }
/// Those of the crowd who are in an area now and in his guild, or all others.
Value::List diggersIn(Player& me, int64_t area, bool mates) {
  auto all = GoldField::crowdIn(me, area);
  // crowdIn() goes by the usual mine alone, so whoever has left it meanwhile, for whom mineOf()
  // gives 0 or another area, is dropped here.
  std::erase_if(all, [&](auto& who) { return isMate(me, who) != mates || GoldField::mineOf(me, who["userId"].num()) != area; });
  return all;
}

void addReplay(Value& report, const std::string& replay) {
  report.set("combatId", replay);
  report.set("combatExpireTime", deviceTime() + 30 * kMinute);
}

/// A battle is over: it can be watched, and its winner has his spoils, the heroes' experience in books.
void isOver(Player& me, Value& report) {
  constexpr int64_t kBook = 50;
  auto& replays = me.of<GoldNews>().replays;
  // Looking up an id without a kept fight adds an empty entry; the erase below clears it away in
  // either case.
  if (const std::string replay = replays[report["id"].num()]; !replay.empty()) addReplay(report, replay);
  replays.erase(report["id"].num());
  // `win` is the attacker's, so that it tells which side has won. Reports of his guild's battles
  // come through here too, but only a victory of his own pays.
  if (!(report[report["win"].truthy() ? "atk" : "def"]["userId"] == me.user["userId"])) return;
  me.gain("goldMine", report["goldNum"].num());
  // Rounded up to whole books: 100 points give 2, 101 give 3, and 0 give none.
  me.gain(ent::jingyanshu1, (report["heroExp"].num() + kBook - 1) / kBook);
  if (report.has("usrExp")) report.set("usrExp", me.gainExperience(report["usrExp"].num()));
}

/// The first large area at the border of his country, or its small one.
int64_t areaOf(const Player& me, int64_t type) {
  for (const Row area : tables.requireConfig("config/Data/main/OreArea"))
    if (area.num("oreType") == type && gold::isAt(area, me.user["countryId"])) return area.num("Id");
  throw Refusal(1000);
}

/// Somebody calls his guild to where he is: to attack somebody, to defend somebody's base, or to dig.
Value call(int64_t kind, int64_t area, const Value& who, const std::string& whom) {
  // Needs a kind from 1 to 3, as it indexes the sentences below. The targetId is at first the
  // caller himself; callers of this function replace it when somebody else is meant.
  const std::string name = who["userName"].text(), best = gold::areaRow(area).num("oreType") == gold::kLarge ? "5" : "2";  // of the mines there
  const std::string words[] = {"[^" + name + "]发现[%" + whom + "]，速来讨伐！", "[^" + whom + "]的据点正遭到围攻，请各位盟友前来协防！",
                               "[^" + name + "]占据了[@" + best + "级金矿]，盟友快来一起采集！"};
  return {{"inviteType", kind},         {"id", area},
          {"guildId", who["guildId"]},  {"targetId", who["userId"]},
          {"context", words[kind - 1]}, {"invoter", Value{{"userId", who["userId"]}, {"name", name}, {"power", who["power"]}, {"icon", who["icon"]}}}};
}

/// One of his guild calls him: to a fight in the large area, to dig in the small one, if there is somebody.
void callHim(Player& me, int64_t kind, size_t n) {
  const int64_t area = areaOf(me, kind == kDig ? gold::kSmall : gold::kLarge);
  // Only an attack is aimed at outsiders. For the other kinds both lists are the same, and the
  // same n picks the same person from each: whoever calls asks for help at his own base or mine.
  const auto mates = diggersIn(me, area, true), aims = diggersIn(me, area, kind != kAttack);
  if (mates.empty() || aims.empty()) return;
  const Value& aim = aims[n % aims.size()];
  me.of<GoldNews>().calls.push_back(call(kind, area, mates[n % mates.size()], aim["userName"].text()));
  me.of<GoldNews>().calls.back().set("targetId", aim["userId"]);
}

/// Has his guild call him today, unless it has done so. True if there is something new.
bool callToday(Player& me) {
  const auto& calls = me.of<GoldNews>().calls;
  const size_t before = calls.size();
  // One call from his present guild is enough to stop this, while those of a former guild don't
  // count. Seven turns give the kinds 1, 2, 3, 1, 2, 3, 1, with i also choosing the people.
  if (std::ranges::none_of(calls, [&](auto& call) { return isMate(me, call); }))
    for (int64_t i = 0; i < 7; i++) callHim(me, kAttack + i % kDig, size_t(i));
  // Compared by size, since callHim() adds nothing if nobody suitable is in the area.
  return calls.size() > before;
}

const Area goldnews([] {
  for (auto reports : {&GoldNews::mine, &GoldNews::guild}) atTime(reports, "endTime", isOver);
  atTime(&GoldNews::nextCall, [](Player& me) {
    auto& news = me.of<GoldNews>();
    const int64_t area = areaOf(me, gold::kLarge);
    const auto mates = diggersIn(me, area, true), foes = diggersIn(me, area, false);
    if (mates.empty() || foes.empty()) return;
    // At most one such battle is counted in a day. The player is on neither side, so the report
    // goes to the guild's list.
    if (auto& deeds = me.of<Deeds>(); !deeds.today("GuildBattle")) {
      deeds.count("GuildBattle");
      const auto one = [&](auto& all) { return all[size_t(me.world.chance(0, std::ssize(all) - 1))]; };
      const Value mate = one(mates), foe = one(foes);
      news.battle(me, area, GoldNews::side(mate), GoldNews::side(foe, 2), fight(lineUp(mate), lineUp(foe), unsigned(me.world.chance(0, 1'000'000))));
    }
    // While goldMineId is 0, callToday() isn't even run; the calls are then made once he asks for
    // them or calls somebody himself.
    if (news.goldMineId && callToday(me)) me.push("InvoteMsg", {{"inviteType", kDig}});
  });
  const auto forget = [](Rows& rows) {
    // Ids grow with time, so the first row is the oldest.
    constexpr size_t kMost = 200;  // older ones are forgotten
    while (rows.size() > kMost) rows.remove(rows.begin()->first);
  };
  on("GetMyCombatReport", [=](Player& me, const Value&) {
    auto& news = me.of<GoldNews>();
    forget(news.mine);
    return answerWith("reports", news.mine.list());
  });
  on("GetGuildCombatReport", [=](Player& me, const Value&) {
    auto& news = me.of<GoldNews>();
    // Membership is looked up afresh by userId instead of being read from the report, whose sides
    // keep the guild of that time.
    const auto mates = [&](const Value& side) { return isMate(me, GoldField::person(me, side["userId"].num())); };
    const auto ofGuild = [&] {
      Value found = Value::list();
      for (auto& [id, report] : news.guild)
        if (mates(report["atk"]) || mates(report["def"])) found.push(report);
      return found;
    };
    forget(news.guild);
    // A past is made up only if no report concerns his guild and he hasn't founded it himself. The
    // list is then gathered again for the answer.
    if (!ofGuild().size() && !me.of<Guild>().founded) news.addPast(me, false);
    return answerWith("reports", ofGuild());
  });
  on("GetCombatReportById", [](Player& me, const Value& ask) {
    auto& news = me.of<GoldNews>();
    Value found = Value::list();
    for (auto& id : ask["ids"].items()) {
      const Value& report = news.mine.get(id.num());
      // Each id asked for gets an entry: his own report, else the guild's, else a mark that it is
      // gone.
      found.push(!report.isNothing() ? report : !news.guild.get(id.num()).isNothing() ? news.guild.get(id.num()) : Value{{"id", id}, {"del", 1}});
    }
    return Value{{"report", found}};
  });
  on("GoldInvoteGuild", [](Player& me, const Value& ask) {
    if (!me.user["guildId"].num()) throw Refusal("您还没有加入公会！");
    // The clamp keeps the index in call() valid: 0 becomes an attack, 9 a call to dig.
    const int64_t kind = std::clamp<int64_t>(ask["inviteType"].num(), kAttack, kDig), area = ask["goldMineId"].num();
    // Area 0 is refused first, because it would equal the goldId of somebody who is in no mine.
    if (!area || me.user["goldId"].num() != area) throw Refusal("您未在金矿进行采集");
    const Value& whom = me.of<GoldField>().users.get(ask["targetId"].num());
    if (kind != kDig && whom.isNothing()) throw Refusal("目标已离开！");
    Value own = call(kind, area, personOf(me), whom["userName"].text());
    if (ask.has("targetId")) own.set("targetId", ask["targetId"]);
    // This must come before his own call is stored: that one carries his guildId too, and
    // callToday() would take it for the guild's and add nothing.
    callToday(me);
    me.of<GoldNews>().calls.push_back(own);
    if (kind != kDig) me.of<GoldField>().answerCall(me, own["targetId"].num());
  });
  on("GetGoldInvotes", [](Player& me, const Value& ask) {
    callToday(me);
    Value found = Value::list();
    // Each call is copied, because the guildId removed for the answer is still needed in the kept
    // one by isMate().
    for (Value call : me.of<GoldNews>().calls)
      for (auto& type : ask["inviteTypes"].items())
        if (isMate(me, call) && call["inviteType"] == type) call.remove("guildId"), found.push(call);
    return answerWith("invotes", found);
  });
});
}  // namespace

GoldNews::GoldNews(Player& me) {
  if (me.hasPast()) addPast(me, true);
}

void GoldNews::addPast(Player& me, bool his) {
  for (int64_t i = 0; i < 13; i++) {
    // As `win` is the attacker's, his side has won where both flags agree. For i = 3 he attacked
    // and won; for i = 4 he was attacked and the attacker lost; for i = 1 the attacker beat him.
    const bool attacked = i % 3 != 1, win = i % 2;
    const int64_t area = areaOf(me, i % 4 == 3 ? gold::kSmall : gold::kLarge);
    const auto mates = his ? Value::List{personOf(me)} : diggersIn(me, area, true), foes = diggersIn(me, area, false);
    if (mates.empty() || foes.empty()) continue;
    const Value foe = side(foes[size_t(i) % foes.size()], 1 + i % 3), we = side(mates[size_t(i) % mates.size()], 1 + i % 3);
    // His reports get the odd ids 101 to 125, the guild's the even ones 100 to 124, so the two
    // lists never clash. Start times go from 154 minutes ago for i = 0 to 22 minutes ago for i =
    // 12, in the order of the ids.
    Value report{{"id", 100 + i * 2 + his},    {"goldMineId", area},        {"startTime", deviceTime() - (14 - i) * 11 * kMinute}, {"win", win},
                 {"atk", attacked ? we : foe}, {"def", attacked ? foe : we}};
    // Every fourth can be watched, its fight made to end as the report says. The others carry
    // spoils if his side won.
    if (i % 4 == 0) addReplay(report, keepReported(me.world, decidedFight(me, kFoe, win == attacked), kGoldMineFight));
    else if (win == attacked) setAll(report, spoils());
    if (i == 8) report.set("killNum", 5);
    (his ? mine : guild).add(report);
  }
}

Value GoldNews::side(const Value& person, int64_t armyType) {
  Value side{{"armyType", armyType}};
  for (auto name : {"userId", "userName", "icon", "countryId", "power"}) side.set(name, person[name]);
  if (person["guildId"].num()) side.set("guildId", person["guildId"]), side.set("guildName", person["guildName"]);
  return side;
}

Value& GoldNews::add(Player& me, Value report) {
  const bool his = report["atk"]["userId"] == me.user["userId"] || report["def"]["userId"] == me.user["userId"];
  const auto last = [](const Rows& rows) { return rows.size() ? std::prev(rows.end())->first : 200; };
  // Both lists share one sequence, since reports are asked for, and replays kept, by id alone. An
  // empty list counts as 200: with his own ending at 125 and none of the guild's, the next is 201.
  report.set("id", std::max(last(mine), last(guild)) + 1);
  Value& added = (his ? mine : guild).add(report);
  me.push("CReportMsg", {{"userId", his ? me.user["userId"] : report["atk"]["userId"]}, {"id", Value::list({report["id"]})}});
  return added;
}

// The outcome is settled at once, but the report has an endTime half a minute ahead; isOver() then
// hands out the spoils and attaches the replay.
void GoldNews::battle(Player& me, int64_t area, const Value& atk, const Value& def, const Value& fought, const Value& prize) {
  constexpr int64_t kTime = 30 * kSecond;
  // Also true if he has no part in the battle; the prize then goes with a victory of the attacker.
  const bool win = fought["winType"].num() == 1, attacked = !(def["userId"] == me.user["userId"]);
  Value report{{"goldMineId", area}, {"startTime", deviceTime()}, {"endTime", deviceTime() + kTime}, {"win", win}, {"atk", atk}, {"def", def}};
  if (win == attacked) setAll(report, prize);
  const Value id = add(me, report)["id"];
  const bool helped = def.has("isXieFang");  // no base has suffered, so that there is only the battle to be shown
  // Fights under odd ids are kept, and those of helpers whatever their id. The replay waits here,
  // outside the report, until the battle is over.
  if (id.num() % 2 || helped) replays[id.num()] = keepReported(me.world, fought, kGoldMineFight);
}
