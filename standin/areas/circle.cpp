// The friends circle: news of the country, of friends and of the guild.
#include <algorithm>
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/GuildHelp.h"
#include "standin/Paper.h"
#include "standin/WarDay.h"

namespace {
// Keeps three lists of news (country, friends' posts, guild requests for help) and tells the
// player when one has something new. Events enter through tellCountry, postOf and askForHelp;
// light then notes a notice in `unseen` and pushes it, and opening the list erases it again. Daily
// and timed calls fill the lists, and after each change lookForNews compares his deeds with a
// table to offer him a post. Lists are changed through their rows' ids, since later calls must
// find a row again by itself.
constexpr int64_t kHour = 3600000, kDay = 24 * kHour;

/// Some rows of a table in turn.
Row some(const char* path, size_t n) {
  // The number wraps around, so a caller may pass one beyond the end: 12 in a table of 10 rows
  // gives row 2. The table must not be empty, as its size is the divisor.
  const auto& table = tables.takeConfig(std::string_view(path));
  return table.at(n % table.size());
}

struct Circle {
  explicit Circle(Player& me) {
    // Whoever starts anew has empty lists and a `guildId` of 0, by which requests later sees that
    // he has joined a guild.
    if (!me.hasPast()) return;
    guildId = me.user["guildId"].num();
    const auto& people = me.world.of<Crowd>().people;
    const int64_t now = deviceTime(), packs[] = {0, 30010001, 40080001};
    // Ids fall as the times go back, 112 for now and 101 for the oldest, so that the order by id
    // is also the order by time.
    for (int i = 0; i < 12; i++) {
      country.add(Value{
          {"id", 112 - i},
          {"eventId", 10001 + i % 4},
          {"title", i % 2 ? "建邺大捷" : "国泰民安"},
          {"content", "将士用命，百姓归心。此番功业，与诸君共勉！"},
          {"eventTime", now - i * 5 * kHour},
          {"awardEntId", packs[i % 3]},
          {"awardEntNum", i % 3 ? 2 : 0},
          {"isGainAward", i > 7}});
      const Value who = i == 2 ? me.user : people.get(2001 + i * 3);
      const Row kind = some("config/Data/main/friendeventtmp", size_t(i) * 3);
      Value post{
          {"id", 212 - i},
          {"eventId", kind["Id"]},
          {"title", i % 2 ? "终于登顶！" : "再接再厉"},
          {"content", withNames(kind.text("content"), {{"username", who["userName"]}})},
          {"publisher", who["userName"]},
          {"publisherIcon", who["icon"]},
          {"eventTime", now - i * 7 * kHour},
          {"isOverTime", i > 8},
          {"isLiked", 0},
          {"likeNum", i % 4}};
      Value names, comments;
      // As many names as `likeNum` says, so that the number and the list agree.
      for (int n = 0; n < i % 4; n++) names.push(people.get(2002 + i + n)["userName"]);
      if (names.size()) post.set("likeUserNameList", names);
      // The second comment answers the first: its `toUserName` is found by 2003 + i, the same
      // number that named the writer when n was 0.
      for (int n = 0; n < i % 3; n++)
        comments.push(Value{{"id", n + 1},
                            {"userName", people.get(2003 + i + n)["userName"]},
                            {"toUserId", n ? 2003 : 0},
                            {"toUserName", n ? people.get(2003 + i)["userName"] : Value("")},
                            {"context", n ? "同贺同贺！" : "恭喜恭喜，佩服！"}});
      if (comments.size()) post.set("infoList", comments);
      posts.add(post);
      const auto& member = people.get(2001 + i * 7);
      help.add(Value{{"id", 312 - i},
                     {"eventId", 30001 + i % 3},
                     {"publisher", member["userName"]},
                     {"publisherIcon", member["icon"]},
                     {"eventTime", now - i * kHour},
                     {"helpNum", i % 8}});
    }
  }
  Rows country{"id"}, posts{"id"}, help{"id"};
  int64_t guildId = 0;           // whose members ask for help
  std::set<std::string> unseen;  // the notices of what he hasn't looked at
  KEPT(country, posts, help, guildId, unseen)
};

/// Has a tab shine until he looks at it.
void light(Player& me, const std::string& notice) {
  // Kept besides being pushed, so that the login can show it again if he left without looking.
  me.of<Circle>().unseen.insert(notice);
  me.push("NotifyEvent", {{"notifyType", notice}});
}

/// The newest first, so many on a page.
Value newest(const Rows& rows, const Value& ask) {
  Value::List all = rows.list().items();
  // The rows stand with the oldest first, and are turned round before the page is cut; otherwise
  // the first page would show the oldest.
  std::reverse(all.begin(), all.end());
  return answerWith("eventList", page(Value::list(all), ask["pageNo"]));
}

void give(Player& me, Value& event) {
  // Events without a gift and gifts already taken are passed over silently, which lets the batch
  // request run over the whole list.
  if (event["isGainAward"].num() || !event["awardEntId"].num()) return;
  const int64_t what = event["awardEntId"].num();
  const int64_t count = event["awardEntNum"].num();
  if (tables.takeEntityType(what) != "DROPPACK") me.gain(what, count);
  else
    for (int64_t i = 0; i < count; i++) me.open(what);
  // Marked last, once everything is handed out. A pack with a number of 2 has been opened twice by
  // then, while other things came in one gain.
  event.set("isGainAward", 1);
}

/// What somebody tells his friends.
Value postOf(const Value& who, const Row& kind, const Value& title) {
  // Has no id yet; adding it to the posts gives it one, which PublishFriendEvent reads from the
  // row that comes back.
  return {{"eventId", kind["Id"]},
          {"title", title},
          {"content", withNames(kind.text("content"), {{"username", who["userName"]}})},
          {"publisher", who["userName"]},
          {"publisherIcon", who["icon"]},
          {"eventTime", deviceTime()},
          {"isOverTime", 0},
          {"isLiked", 0},
          {"likeNum", 0}};
}

/// Somebody writes below his post, who is told of it.
void congratulate(Player& me, const Value& id) {
  const Value who = me.world.of<Crowd>().oneHere(me.world);
  // The post is looked up only now, by id, because this runs many seconds after it was published.
  Value& post = me.of<Circle>().posts[id];
  // The list is taken out, lengthened and set back, which also serves a post that has no comments
  // yet. Its size plus one is the next number.
  Value comments = post["infoList"];
  comments.push({{"id", comments.size() + 1}, {"userName", who["userName"]}, {"toUserId", 0}, {"context", "恭喜恭喜，佩服！"}});
  post.set("infoList", comments);
  const Value& name = tables.takeConfig("config/Data/main/friendeventtmp", post["eventId"])["title"];
  me.push("SendNewFriendComment", {{"tipList", Value::list({Value{{"id", id}, {"type", 2}, {"userName", who["userName"]}, {"num", 1}, {"eventName", name}}})}});
}

bool isAtWar(Player& me) { return me.of<WarDay>().period == WarDay::Battle || me.of<WarDay>().passStatus == WarDay::Fighting; }

/// Whether he has done what a row of friendeventtmp tells of.
bool hasDone(Player& me, const Row& row) {
  enum { Floor = 1, Hero, Level, ArenaRank, KillsInARow };
  const int64_t value = row.num("triggerValue");
  switch (row.num("triggerType")) {
    case Floor: return me.user["towerStageId"].num() >= value;
    case Hero:
      // The value must match exactly here, so a better hero doesn't count for the row of a lesser
      // one.
      return std::any_of(me.heroes.begin(), me.heroes.end(),
                         [&](auto& hero) { return tables.takeConfig("config/Data/hero/SysHero", hero.second["sysHeroId"]).num("evaluate") == value; });
    case Level: return me.user["usrLv"].num() >= value;
    // A rank of 0 means that he has none and must not pass as the best. Otherwise lower is better:
    // rank 3 fulfils a value of 10.
    case ArenaRank: return bestRankOf(me) && bestRankOf(me) <= value;
    // A row of kills is news only once the fighting is over, so that he isn't interrupted in
    // battle.
    case KillsInARow: return me.of<WarDay>().killsInARow >= value && !isAtWar(me);
    default: return false;
  }
}

/// What he has told his friends, or had done before. He is asked whether he wants to tell the rest.
struct Told {
  std::set<int64_t> events;
  KEPT(events)
  explicit Told(Player& me) {
    // Whatever he has already done when this is first made is entered without a word, so old deeds
    // don't all come up as news at once.
    for (const Row row : tables.requireConfig("config/Data/main/friendeventtmp"))
      if (hasDone(me, row)) events.insert(row.num("Id"));
  }
};

/// What a fight has brought is offered at its end, if he is told before; anything else when he has seen it come.
void lookForNews(Player& me) {
  constexpr int64_t kSeen = 3000;
  auto& told = me.of<Told>().events;
  for (const Row row : tables.requireConfig("config/Data/main/friendeventtmp")) {
    if (told.contains(row.num("Id")) || !hasDone(me, row)) continue;
    // Entered before it is offered, so the next change doesn't offer it again, whether he
    // publishes it or not.
    told.insert(row.num("Id"));
    const Value event{{"id", row["Id"]}, {"eventId", row["Id"]}, {"content", withNames(row.text("content"), {{"username", me.user["userName"]}})}};
    // A row with a `value` is offered at once, others after three seconds. The event goes into the
    // call by value, since the row it came from is gone by then.
    me.later(row.num("value") ? 0 : kSeen, [event](Player& me) { me.push("SendNewFriendEvent", event); });
  }
}

/// On Wednesdays and Saturdays the king has something for his troops.
void reward(Player& me) {
  constexpr int64_t kReward = 10015, kWednesday = 3, kSaturday = 6;
  if (weekday() == kWednesday || weekday() == kSaturday) tellCountry(me, kReward);
}

/// Each day one of his friends who hasn't yet tells how high he has come in the tower.
void hearFromFriends(Player& me) {
  constexpr int64_t kFloor = 1;
  auto& posts = me.of<Circle>().posts;
  for (auto& [id, who] : me.world.of<Crowd>().people) {
    // Somebody whose name already stands on a post is skipped, so each friend has his turn before
    // the list runs out.
    if (!isFriend(me, id) || posts.find("publisher", who["userName"])) continue;
    // Floors are rounded down to tens: 87 looks for rows with 80. Heroes or levels may use the
    // same number, hence the test of the type below. The first match ends the search for the day;
    // a friend without one leaves the turn to the next.
    for (const Row kind : tables.takeConfigByProperty("config/Data/main/friendeventtmp", "triggerValue", who["towerNum"].num() / 10 * 10))
      if (kind.num("triggerType") == kFloor) return posts.add(postOf(who, kind, "再接再厉")), light(me, "NewFriendEvent");
  }
}

/// Somebody of his guild asks for stamina.
void askForHelp(Player& me) {
  const Value who = me.world.of<Crowd>().oneHere(me.world, "guildId", me.user["guildId"]);
  auto& help = me.of<Circle>().help;
  // One request for each member at a time; without a guild or without anybody here nothing
  // happens.
  if (!me.user["guildId"].num() || who.isNothing() || help.find("publisher", who["userName"])) return;
  const Row kind = some("config/Data/main/guildhelptemplate", size_t(me.world.chance(0, 9)));
  // The help so far stays below what is needed: with a `needLikeNum` of 10 it is at most 9, so no
  // request arrives already fulfilled.
  help.add({{"eventId", kind["Id"]},
            {"publisher", who["userName"]},
            {"publisherIcon", who["icon"]},
            {"eventTime", deviceTime()},
            {"helpNum", me.world.chance(0, kind.num("needLikeNum") - 1)}});
  light(me, "NewGuildHelp");
}

/// Who asks for help in his guild. After a day others have helped; in another guild others ask, but the starter is to see some in any.
Rows& requests(Player& me) {
  constexpr int kAtFirst = 3;
  auto& mine = me.of<Circle>();
  // The exchange runs in any case and stores the present guild, so a move is noticed only once.
  // For a player with a past it never counts as a move.
  const bool moved = std::exchange(mine.guildId, me.user["guildId"].num()) != me.user["guildId"].num() && !me.hasPast();
  // Walks over a list taken beforehand, since removing from the rows while going through them
  // would upset the loop. After a move all go, otherwise those that are 24 hours old or more.
  for (const Value all = mine.help.list(); auto& one : all.items())
    if (moved || deviceTime() - one["eventTime"].num() >= kDay) mine.help.remove(one["id"]);
  // If he has left his guild and joined none, askForHelp adds nothing and the list stays empty.
  for (int i = 0; moved && i < kAtFirst; i++) askForHelp(me);
  return mine.help;
}

const Area circle([] {
  atMidnight(reward);
  atMidnight(hearFromFriends);
  atMidnight([](Player& me) {
    constexpr int kADay = 3;
    requests(me);  // forgets those of a day ago, who may ask again
    for (int i = 0; i < kADay; i++) askForHelp(me);
  });
  on("GetCountryEventList", [](Player& me, const Value& ask) {
    me.of<Circle>().unseen.erase("NewCountryEvent");
    return newest(me.of<Circle>().country, ask);
  });
  on("GainCountryEventAward", [](Player& me, const Value& ask) { give(me, me.of<Circle>().country[ask["id"]]); });
  on("GainCountryEventAwardBatch", [](Player& me, const Value&) {
    for (auto& [id, event] : me.of<Circle>().country) give(me, event);
  });

  on("GetFriendEventList", [](Player& me, const Value& ask) {
    me.of<Circle>().unseen.erase("NewFriendEvent");
    return newest(me.of<Circle>().posts, ask);
  });
  on("GetFriendEvent", [](Player& me, const Value& ask) { return Value{{"info", me.of<Circle>().posts[ask["fId"]]}}; });
  on("LikeFriendEvent", [](Player& me, const Value& ask) {
    Value& post = me.of<Circle>().posts[ask["id"]];
    Value names = post["likeUserNameList"];
    names.push(me.user["userName"]);
    post.set("likeUserNameList", names);
    post.set("isLiked", 1);
    return Value{{"likeNum", raise(post, "likeNum", 1)}, {"isLiked", 1}, {"likeUserNameList", names}};
  });
  on("CommentFriendEvent", [](Player& me, const Value& ask) {
    Value& post = me.of<Circle>().posts[ask["id"]];
    // The number is taken before the comment itself is added, so with two there already this one
    // is 3.
    Value comments = post["infoList"], said{{"id", comments.size() + 1}, {"userName", me.user["userName"]}, {"toUserId", 0}, {"context", ask["content"]}};
    // An answer gets the name of whoever wrote the comment; if `commentId` matches none, it stays
    // a comment to nobody.
    for (auto& other : comments.items())
      if (other["id"] == ask["commentId"]) {
        said.set("toUserId", 2001);
        said.set("toUserName", other["userName"]);
      }
    comments.push(said);
    post.set("infoList", comments);
    return Value{{"info", said}};
  });
  on("PublishFriendEvent", [](Player& me, const Value& ask) {
    const Row kind = tables.takeConfig("config/Data/main/friendeventtmp", ask["id"]);
    if (!kind) throw Refusal(1000);
    const Value id = me.of<Circle>().posts.add(postOf(me.user, kind, ask["title"]))["id"];
    // Only the id is kept for the 20 to 90 seconds until somebody answers; a reference to the row
    // might not last that long.
    me.later(me.world.chance(20, 90) * 1000, [id](Player& me) { congratulate(me, id); });
  });

  atTime(&GuildHelp::next, [](Player& me) {
    me.of<GuildHelp>().come();
    light(me, "NewGuildHelp");
  });
  on("GetGuildHelpList", [](Player& me, const Value& ask) {
    Value some;
    // The request names the last id that he has, and gets up to ten rows above it; 0 starts from
    // the beginning. Asking through requests first drops what is too old.
    if (me.user["guildId"].num())
      for (auto& [id, row] : requests(me))
        if (id > ask["id"].num() && some.size() < 10) some.push(row);
    Value answer{{"canGainHp", me.user["guildId"].num() ? me.of<GuildHelp>().ready : 0}};
    if (some.size()) answer.set("eventList", some);
    me.of<Circle>().unseen.erase("NewGuildHelp");
    return answer;
  });
  on("HelpGiveHp", [](Player& me, const Value& ask) { me.of<Circle>().help.remove(ask["id"]); });
  on("HelpGiveHpBatch", [](Player& me, const Value&) {
    // Again over a list of its own, because each step removes a row.
    for (const Value all = me.of<Circle>().help.list(); auto& one : all.items()) me.of<Circle>().help.remove(one["id"]);
  });
  // Taking the amount and setting it to 0 is one step, so a second request gains 0.
  on("GainGuildHelpHp", [](Player& me, const Value&) { me.gain("hpPoint", std::exchange(me.of<GuildHelp>().ready, 0)); });

  atChange(lookForNews);
  atLogin([](Player& me) {
    me.later(1000, [](Player& me) {
      const bool helps = me.user["guildId"].num() && (requests(me).size() || me.of<GuildHelp>().ready);
      // The notice would lead to an empty tab if the requests have run out since, or if he has no
      // guild now, so it is dropped before the rest are shown again.
      if (!helps) me.of<Circle>().unseen.erase("NewGuildHelp");
      for (auto& notice : me.of<Circle>().unseen) me.push("NotifyEvent", {{"notifyType", notice}});
    }, "circle");
    nowAndThen(me, "needs stamina", askForHelp);
  });
});
}  // namespace

void tellCountry(Player& me, int64_t eventId, const Value& of) {
  // The first row with that id serves as the pattern, and `of` fills the place named rep in its
  // text. The finished event then goes to the other tellCountry, which stores it.
  const Row event = tables.takeConfigByProperty("config/Data/main/CountryEventText", "eventId", eventId).at(0);
  tellCountry(me, {{"eventId", eventId},
                   {"title", event["title"]},
                   {"content", withNames(event.text("content"), {{"rep", of}})},
                   {"awardEntId", event["entId"]},
                   {"awardEntNum", event["entNum"]}});
}

/// Of each kind the last twenty stay: gifts wait for whoever was away. What brings none stands there once, as of the last time.
void tellCountry(Player& me, Value event) {
  constexpr int64_t kMost = 20;
  auto& country = me.of<Circle>().country;
  // Takes its own copy of the id, because `event` is moved into the list before this is used.
  const auto isLike = [id = event["eventId"]](auto& row) { return row.second["eventId"] == id; };
  // Only news without a gift replaces its equal. With a gift the older one stays, as he may not
  // have taken it yet.
  if (const Value* before = country.find("content", event["content"]); before && !event["awardEntId"].num()) country.remove((*before)["id"]);
  event.set("eventTime", deviceTime()), event.set("isGainAward", 0);
  country.add(std::move(event));
  // One event is added at a time, so removing one is enough: the twenty-first of a kind pushes out
  // the first found, which is the oldest.
  if (std::ranges::count_if(country, isLike) > kMost) country.remove(std::ranges::find_if(country, isLike)->first);
  light(me, "NewCountryEvent");
}
