// The gold mine beside its map: reports and calls.
#include "standin/GoldNews.h"

#include <algorithm>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/DecidedFight.h"
#include "standin/GoldField.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kSecond = 1000, kMinute = 60000, kGoldMineFight = 98, kFoe = 80021;

/// One of the crowd as a member of the player's guild.
Value mate(Player& me, int64_t n) {
  Value one = GoldField::person(me, n);
  one.set("guildId", me.user["guildId"]);
  one.set("guildName", me.user["guildName"]);
  return one;
}

void addReplay(Value& report, const std::string& replay) {
  report.set("combatId", replay);
  report.set("combatExpireTime", deviceTime() + 30 * kMinute);
}

/// A battle is over: it can be watched, and its winner has his spoils, the heroes' experience in books.
void isOver(Player& me, Value& report) {
  constexpr int64_t kBook = 50;
  auto& replays = me.of<GoldNews>().replays;
  if (const std::string replay = replays[report["id"].num()]; !replay.empty()) addReplay(report, replay);
  replays.erase(report["id"].num());
  if (!(report[report["win"].truthy() ? "atk" : "def"]["userId"] == me.user["userId"])) return;
  me.gain("goldMine", report["goldNum"].num());
  me.gain(ent::jingyanshu1, (report["heroExp"].num() + kBook - 1) / kBook);
  if (report.has("usrExp")) report.set("usrExp", me.gainExperience(report["usrExp"].num()));
}

/// The large area that the player's country shares, or the next one.
int64_t areaOf(const Player& me, bool next) { return (me.user["countryId"].num() == 3) != next ? 3 : 2; }

/// Guild mates fight in the player's own area, and dig in the next one.
Value call(Player& me, int64_t kind, int64_t n) {
  const char* words[] = {"[^%s]发现[%3级贼寇]，速来讨伐！", "[^%s]的据点正遭到围攻，请各位盟友前来协防！", "[^%s]占据了[@5级金矿]，盟友快来一起采集！"};
  const int64_t area = areaOf(me, kind == 3);
  const Value who = GoldField::person(me, GoldField::whoIsIn(area, n));
  std::string text = words[kind - 1];
  text.replace(text.find("%s"), 2, who["userName"].text());
  return {{"inviteType", kind},
          {"id", area},
          {"targetId", who["userId"]},
          {"context", text},
          {"invoter", Value{{"userId", who["userId"]}, {"name", who["userName"]}, {"power", who["power"]}, {"icon", who["icon"]}}}};
}

const Area goldnews([] {
  for (auto reports : {&GoldNews::mine, &GoldNews::guild}) atTime(reports, "endTime", isOver);
  atTime(&GoldNews::nextCall, [](Player& me) {
    auto& news = me.of<GoldNews>();
    const Value he = mate(me, 14), foe = GoldField::person(me, 15);
    if (me.user["guildId"].num()) news.battle(me, areaOf(me, false), GoldNews::side(he), GoldNews::side(foe, 2), fight(lineUp(he), lineUp(foe), 1));
    news.calls.push_back(call(me, 3, 21));
    if (news.goldMineId) me.push("InvoteMsg", {{"inviteType", 3}});
  });
  const auto reports = [](Rows& rows) {
    constexpr size_t kMost = 200;  // older ones are forgotten
    while (rows.size() > kMost) rows.remove(rows.begin()->first);
    return answerWith("reports", rows.list());
  };
  on("GetMyCombatReport", [=](Player& me, const Value&) { return reports(me.of<GoldNews>().mine); });
  on("GetGuildCombatReport", [=](Player& me, const Value&) {
    auto& news = me.of<GoldNews>();
    if (!news.guild.size() && me.user["guildId"].num()) news.addPast(me, false);
    return reports(news.guild);
  });
  on("GetCombatReportById", [](Player& me, const Value& ask) {
    auto& news = me.of<GoldNews>();
    Value found = Value::list();
    for (auto& id : ask["ids"].items()) {
      const Value& report = news.mine.get(id.num());
      found.push(!report.isNothing() ? report : !news.guild.get(id.num()).isNothing() ? news.guild.get(id.num()) : Value{{"id", id}, {"del", 1}});
    }
    return Value{{"report", found}};
  });
  on("GoldInvoteGuild", [](Player& me, const Value& ask) {
    if (!me.user["guildId"].num()) throw Refusal("您还没有加入公会！");
    Value mine = call(me, std::clamp<int64_t>(ask["inviteType"].num(), 1, 3), 0);
    mine.set("id", ask["goldMineId"]);
    mine.set("targetId", ask.has("targetId") ? ask["targetId"] : me.user["userId"]);
    mine.set("invoter", Value{{"userId", me.user["userId"]}, {"name", me.user["userName"]}, {"power", personOf(me)["power"]}, {"icon", me.user["icon"]}});
    me.of<GoldNews>().calls.push_back(mine);
  });
  on("GetGoldInvotes", [](Player& me, const Value& ask) {
    Value found = Value::list();
    for (auto& call : me.of<GoldNews>().calls)
      for (auto& type : ask["inviteTypes"].items())
        if (call["inviteType"] == type) found.push(call);
    return answerWith("invotes", found);
  });
});
}  // namespace

GoldNews::GoldNews(Player& me) {
  if (!me.hasPast()) return;
  addPast(me, true);
  for (int64_t i = 0; i < 7; i++) calls.push_back(call(me, 1 + i % 3, i * 4));
}

void GoldNews::addPast(Player& me, bool his) {
  for (int64_t i = 0; i < 13; i++) {
    const bool attacked = i % 3 != 1, win = i % 2;
    const int64_t area = areaOf(me, i % 4 == 3);
    Value enemy = GoldField::person(me, GoldField::whoIsIn(area, i * 2));
    for (int64_t n = i * 2 + 1; !his && enemy["guildId"] == me.user["guildId"]; n++) enemy = GoldField::person(me, GoldField::whoIsIn(area, n));
    const Value foe = side(enemy, 1 + i % 3), we = side(his ? personOf(me) : mate(me, i * 7), 1 + i % 3);
    Value report{{"id", 100 + i * 2 + his},    {"goldMineId", area},        {"startTime", deviceTime() - (14 - i) * 11 * kMinute}, {"win", win},
                 {"atk", attacked ? we : foe}, {"def", attacked ? foe : we}};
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
  report.set("id", std::max(last(mine), last(guild)) + 1);
  Value& added = (his ? mine : guild).add(report);
  me.push("CReportMsg", {{"userId", his ? me.user["userId"] : report["atk"]["userId"]}, {"id", Value::list({report["id"]})}});
  return added;
}

void GoldNews::battle(Player& me, int64_t area, const Value& atk, const Value& def, const Value& fought, const Value& prize) {
  constexpr int64_t kTime = 30 * kSecond;
  const bool win = fought["winType"].num() == 1, attacked = !(def["userId"] == me.user["userId"]);
  Value report{{"goldMineId", area}, {"startTime", deviceTime()}, {"endTime", deviceTime() + kTime}, {"win", win}, {"atk", atk}, {"def", def}};
  if (win == attacked) setAll(report, prize);
  const Value id = add(me, report)["id"];
  if (id.num() % 2) replays[id.num()] = keepReported(me.world, fought, kGoldMineFight);
}
