// The guild that a player is in: its members, and what its leaders decide.
#include "standin/GuildWork.h"

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/Government.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace guilds {
namespace {
constexpr int64_t kDay = 24 * 3600000;

// The person himself stays in the crowd. Only what ties him to a guild is removed, so he can be
// sent away while the crowd is being walked through, and his name can still be read afterwards.
void sendAway(Value& who) {
  for (auto field : {"guildId", "guildName", "guildPostId", "joined"}) who.remove(field);
}

// The order matters: the cards, the comparisons with the crowd and the handing over of cities all
// read the player's guildId and guildName, so these are cleared only near the end. A leader who
// leaves dissolves the guild; anybody else just goes.
void leave(Player& me) {
  const auto cards = guildCards(me);
  // The guild's card is kept as it stood. cardsOfOthers() lays its level, construction, flag and
  // introduction over the derived ones, so the guild doesn't fall back to them once he is outside.
  for (auto& card : cards)
    if (card["guildId"] == me.user["guildId"]) me.of<Left>().guilds.add(card);
  if (me.user["guildPost"].num() == Guild::kLeader) {
    for (auto& [id, who] : me.world.of<Crowd>().people)
      if (who["guildId"] == me.user["guildId"]) sendAway(who);
    me.world.of<Crowd>().full.erase(me.user["guildId"].num());
    // The cards come sorted by level and then construction, so the first match is the
    // highest-ranked other guild of his country. If there is none, handOver() gets an empty value.
    const auto next =  // of the country's guilds: it gets the cities
        std::ranges::find_if(cards, [&](auto& card) { return card["countryId"] == me.user["countryId"] && !(card["guildId"] == me.user["guildId"]); });
    me.of<Realm>().handOver(me.user["guildName"], next == cards.end() ? Value() : (*next)["guildName"]);
  }
  me.user.set("guildId", 0);
  me.user.set("guildName", "");
  me.user.set("guildPost", 0);
  // A wait still running would otherwise come due for a player who no longer has this guild.
  for (auto wait : {"dismissCD", "changeLeaderCD"}) me.of<Guild>().setting.remove(wait);
}

// Translates a person's field names into those of a member entry. It serves people of the crowd
// and the player alike, since personOf() gives him the same shape; the contribution is passed in
// because the two get it from different places.
Value memberOf(Player& me, const Value& who, int64_t contribution) {
  const int64_t id = who["userId"].num();
  Value member{
      {"userId", id},
      {"userName", who["userName"]},
      {"userLv", who["usrLv"]},
      {"powerNum", who["power"]},
      {"guildConstruction", contribution},
      {"loginTime", who["lastLoginTime"]},
      {"guildPost", who["guildPostId"]},
      {"towerLv", who["towerNum"]}};
  if (who["groupId"].num()) member.set("groupId", who["groupId"]);
  if (const int64_t mine = GoldField::mineOf(me, id)) member.set("mineId", mine);
  return member;
}

/// From the leader down, the player himself where he belongs.
Value members(Player& me) {
  const auto& guild = me.of<Guild>();
  Value::List list;
  for (auto& [id, who] : me.world.of<Crowd>().people) {
    if (!(who["guildId"] == me.user["guildId"])) continue;
    // In a founded guild the last event is the oldest and gives the lower bound, so such a guild
    // must have at least one event. Otherwise a person without a joining time yields 0.
    const int64_t joined =  // not before the guild was founded
        std::max(who["joined"].num(), guild.founded ? guild.events.back()["time"].num() : 0);
    // Whole days since joining count: after three and a half days the division gives 3, times the
    // daily gifts and their worth. Without a joining time the figure comes from the id, so it is
    // the same on every call: 1001 * 137 = 137137, which leaves 2137.
    Value member = memberOf(me, who, joined ? (deviceTime() - joined) / kDay * kGiftsADay * kContribution : (id * 137) % 5000);
    // Nobody may seem to have been online last before he joined.
    member.set("loginTime", std::max(member["loginTime"].num(), joined));
    list.push_back(member);
  }
  Value own = personOf(me);
  // The player is online while he asks, so his entry carries the present moment. His group is kept
  // in Guild, not with his person, and has to be added here.
  own.set("lastLoginTime", deviceTime());
  own.set("groupId", guild.groupId);
  list.push_back(memberOf(me, own, guild.contribution));
  const auto order = [](const Value& member) { return tables.takeConfig("config/Data/guildrole", member["guildPost"]).num("postOrder"); };
  // Being stable, the sort keeps the crowd's order within a post, and the player, who was appended
  // last, comes after others of the same post.
  std::stable_sort(list.begin(), list.end(), [&](auto& a, auto& b) { return order(a) < order(b); });
  return Value::list(list);
}

// Returns the crowd's own entry, so what callers set on it lasts. It throws for somebody of
// another guild or of none, which makes it the membership check for requests that name a person.
Value& mate(Player& me, const Value& userId) {
  Value& who = me.world.of<Crowd>().people[userId];
  if (!(who["guildId"] == me.user["guildId"])) throw Refusal("该玩家已不在公会中");
  return who;
}

/// The notice that greets members. Of his own only his id is kept: he may take another name.
Value noticeOf(Player& me) {
  Value notice = me.of<Guild>().about["onlineTips"];
  if (notice["tipOperator"] == me.user["userId"]) notice.set("tipOperator", me.user["userName"]);
  return notice;
}

/// His guild as it is now.
Value mine(Player& me) {
  // Leader and member count are worked out anew on each call instead of being stored in `about`,
  // so they follow changes in the crowd. If no leader is found there, the player is taken to be
  // it.
  const auto& people = me.world.of<Crowd>().people;
  const auto leader =
      std::ranges::find_if(people, [&](auto& one) { return one.second["guildId"] == me.user["guildId"] && one.second["guildPostId"].num() == Guild::kLeader; });
  Value about = me.of<Guild>().about;
  about.set("memberNum", membersOf(me, me.user["guildId"].num()));
  about.set("leaderName", leader == people.end() ? me.user["userName"] : leader->second["userName"]);
  about.set("onlineTips", noticeOf(me));
  return about;
}

const Area membership([] {
  atChange([](Player& me) { me.reckon(); });  // what its technologies yield
  on("GetMyGuildData", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    Value about = mine(me);
    about.set("honour", guildSilver(me));
    return Value{{"guildPost", me.user["guildPost"]},
                 {"guildConstruction", guild.contribution},
                 {"guildHonor", guildPay(me)},
                 {"huFuNum", guild.tallies},
                 {"guild", about}};
  });
  on("GetGuildTips", [](Player& me, const Value&) {  // every new city asks; he is told once, when he comes online
    // The exchange clears the flag in the same step as it reads it, so later calls get an empty
    // table until a login sets it again.
    return std::exchange(me.of<Guild>().greets, false) ? noticeOf(me) : Value::table();
  });
  on("GetGuildMember", [](Player& me, const Value& ask) { return answerWith("guildMemberList", page(members(me), ask["pageNo"])); });
  on("QuitGuild", [](Player& me, const Value&) {
    if (!me.user["guildId"].num()) return;
    leave(me);
    // The parameter is in seconds, deviceTime() in milliseconds.
    me.of<Left>().free = deviceTime() + 1000 * parameter("GUILD_EXIT_TIME");
  });
  on("GetGuildQQGroup", [](Player& me, const Value&) {
    Value groups{{"systemGroup", "123456789"}, {"systemQQUrl", "https://example.invalid/group"}};
    if (me.of<Guild>().about.has("group")) groups.set("guildGroup", me.of<Guild>().about["group"]);
    return groups;
  });
  on("ChangeGuildQQGroup", [](Player& me, const Value& ask) {
    if (me.user["guildPost"].num() != Guild::kLeader) throw Refusal("您没有权限");
    return Value{{"guildGroup", me.of<Guild>().about.set("group", ask["guildGroup"])}};
  });

  on("GetGuildEvent", [](Player& me, const Value& ask) { return answerWith("eventList", page(Value::list(me.of<Guild>().events), ask["pageNo"])); });
  atLogin([](Player& me) {
    if (!me.user["guildId"].num()) return;
    for (auto& [id, who] : me.world.of<Crowd>().people)  // in older games he could join one of another country, or take his abroad
      if (who["guildId"] == me.user["guildId"] && who["countryId"] != me.user["countryId"]) enlist(who, me);
    me.of<Guild>().greets = isSought(me);
    awaitApplicants(me);
  });
});

// Each request passes ruled() before it changes anything. Dismissal and change of leader only
// write a due time into the guild's setting; the two timers here carry them out, and removing the
// field calls them off.
const Area leading([] {
  atTime(&Guild::setting, "dismissCD", [](Player& me, Value&) {
    leave(me);
    me.tell();
    notify(me, "GuildDismiss");
  });
  atTime(&Guild::setting, "changeLeaderCD", [](Player& me, Value& setting) {
    Value& who = me.world.of<Crowd>().people[me.of<Guild>().heir];
    // The heir was a member when he was chosen, but may have gone during the wait. Then the player
    // stays leader.
    if (!(who["guildId"] == me.user["guildId"])) return;  // he has been sent away
    who.set("guildPostId", Guild::kLeader);
    me.user.set("guildPost", Guild::kRecruit);
    // A dismissal begun by the old leader must not outlive his office: its timer calls leave(),
    // which would then take the former leader out as a plain member.
    setting.remove("dismissCD");
    me.tell();
    notify(me, "GuildPosChange");
  });
  on("KickGuildMember", [](Player& me, const Value& ask) {
    ruled(me, User);
    // The whole list is checked before anybody is removed, so a stranger among the ids refuses the
    // request while the guild is still untouched.
    for (auto& id : ask["targetUserId"].items()) mate(me, id);
    for (auto& id : ask["targetUserId"].items()) {
      Value& who = mate(me, id);
      sendAway(who);
      log(me, who["userName"].text() + "被请出了公会");
    }
    return answerWith("targetUserId", ask["targetUserId"]);
  });
  on("SetGuildPost", [](Player& me, const Value& ask) {
    ruled(me, Appoint);
    Value& who = mate(me, ask["userId"]);
    const int64_t post = ask["postId"].num();
    // This comes before the count of places: he already fills one himself, so naming him again to
    // a full post would be refused.
    if (who["guildPostId"].num() == post) return;
    if (!isFree(me, post)) throw Refusal("该职位人数已满");
    who.set("guildPostId", post);
    logPost(me, who["userName"], post);
  });
  on("SetGuildGroup", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Info);
    // The player's group is kept in Guild, that of others in their crowd entries. members() brings
    // both together.
    if (ask["userId"] == me.user["userId"]) guild.groupId = ask["groupId"].num();
    else mate(me, ask["userId"]).set("groupId", ask["groupId"]);
  });

  on("GetGuildSetting", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    Value told = guild.setting, permit = told["setting"];
    // Whether the guild is open is held in `admits`; the isOpen inside the stored setting is
    // overwritten in the answer.
    permit.set("isOpen", guild.admits);
    told.set("setting", permit);
    return told;
  });
  on("ChangeGuildIntroduction", [](Player& me, const Value& ask) { ruled(me, AutoPermit).setting.set("guildIntroduction", ask["guildIntroduction"]); });
  on("ChangeGuildNote", [](Player& me, const Value& ask) {
    const Value tips{{"guildTips", ask["guildNote"]}, {"tipPost", me.user["guildPost"]}, {"tipOperator", me.user["userId"]}, {"tipDttm", deviceTime()}};
    ruled(me, Info).about.set("onlineTips", tips);
    return Value{{"onlineTips", noticeOf(me)}};
  });
  on("ChangeGuildName", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Name);
    requireName(me, ask["guildName"]);
    me.pay(ent::yuanbao, parameter("GUILD_CHANGENAME_COST"));
    // The realm is told by name, so this needs the old one and must run before the player's
    // guildName changes below.
    me.of<Realm>().handOver(me.user["guildName"], ask["guildName"]);
    guild.about.set("guildName", ask["guildName"]);
    me.user.set("guildName", ask["guildName"]);
    // The name is also kept with each member, and cardsOfOthers() takes a guild's name from its
    // leader's entry, so leaving these out would let old and new names stand side by side.
    for (auto& [id, who] : me.world.of<Crowd>().people)
      if (who["guildId"] == me.user["guildId"]) who.set("guildName", ask["guildName"]);
  });
  on("ChangeGuildFlag", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Name);
    requireFlag(ask["flagName"]);
    // Changing either the type or the sign is enough. The check stands before the payment, so an
    // unchanged flag costs nothing.
    if (ask["flagTypeId"] == guild.about["flagTypeId"] && ask["flagName"] == guild.about["guildFlag"]) throw Refusal("公会旗号没有改变");
    me.pay(ent::yuanbao, parameter("GUILD_CHANGEFLAG_COST"));
    guild.about.set("flagTypeId", ask["flagTypeId"]);
    guild.about.set("guildFlag", ask["flagName"]);
  });

  // Both take their time, in which they can be stopped.
  on("DismissGuild", [](Player& me, const Value&) {
    auto& guild = ruled(me, Disband);
    guild.setting.set("dismissCD", deviceTime() + 1000 * tables.takeConfig("config/Data/guildlvnum", guild.about["guildLv"]).num("dismissSecond"));
  });
  on("StopDismissGuild", [](Player& me, const Value&) { ruled(me, Disband).setting.remove("dismissCD"); });
  on("ChangeLeader", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Transfer);
    // Only the id is kept. The person is looked up again when the time comes, because his
    // membership may have changed by then.
    guild.heir = mate(me, ask["targetUserId"])["userId"].num();
    guild.setting.set("changeLeaderCD", deviceTime() + 1000 * parameter("GUILD_LEAD_TRANS_TIME"));
  });
  on("StopChangeLeader", [](Player& me, const Value&) { ruled(me, Transfer).setting.remove("changeLeaderCD"); });
});

/// All guilds by their id, as they were before he joined one.
std::map<int64_t, Value> cardsOfOthers(Player& me) {
  std::map<int64_t, Value> cards;
  const auto add = [&](const Value& who) {
    const int64_t id = who["guildId"].num();
    if (!id || who["guildPostId"].num() != Guild::kLeader) return;
    // The figures follow from the id: 101 gives level 10 and rank 1, hence construction 830000;
    // 105 gives level 6 and rank 5; from 110 on the level stays at 1 and the rank at 10.
    const int64_t level = std::clamp<int64_t>(111 - id, 1, 10), rank = 11 - level;
    // Members are counted in the crowd once `full` holds the guild, or if its id is above kOwnId.
    // Otherwise the number is derived: guild 105 has 62 - 15 = 47, or 48 when the player is in it.
    // The flag's sign is the name's first three bytes, one common Chinese character in UTF-8.
    Value& card = cards[id] = {
        {"guildId", id},
        {"guildName", who["guildName"]},
        {"leaderName", who["userName"]},
        {"guildLv", level},
        {"countryId", who["countryId"]},
        {"memberNum", me.world.of<Crowd>().full.contains(id) || id > kOwnId ? membersOf(me, id) : 62 - rank * 3 + (who["guildId"] == me.user["guildId"])},
        {"maxNum", tables.takeConfig("config/Data/guildlvnum", level)["maxUserNum"]},
        {"construction", 900000 - rank * 70000},
        {"guildIntroduction", "上报国家，下安黎庶。"},
        {"flagTypeId", 1 + rank % 4},
        {"guildFlag", who["guildName"].text().substr(0, 3)}};
    const Value& left = me.of<Left>().guilds.get(id);
    for (auto field : {"guildLv", "maxNum", "construction", "guildIntroduction", "flagTypeId", "guildFlag"})
      if (left.has(field)) card.set(field, left[field]);
  };
  for (auto& [id, who] : me.world.of<Crowd>().people) add(who);
  // The player isn't among the crowd's people, so a guild he leads would be missing without this.
  add(personOf(me));
  return cards;
}
}  // namespace

// Rights are bits: the post's permission is a mask, and any bit shared with `right` grants it.
bool may(const Player& me, int64_t right) { return tables.takeConfig("config/Data/guildrole", me.user["guildPost"]).num("permission") & right; }
// Check and access in one, so that a handler can change the guild directly on the result: without
// the right the exception comes first.
Guild& ruled(Player& me, int64_t right) {
  if (!may(me, right)) throw Refusal("您没有权限");
  return me.of<Guild>();
}
void log(Player& me, const std::string& words) {
  auto& events = me.of<Guild>().events;
  // New events go to the front. Paging shows them in this order, and members() relies on the
  // oldest being last.
  events.insert(events.begin(), Value{{"time", deviceTime()}, {"eventDes", words}});
  // With 201 events the one at index 199 goes and the one at 200 stays.
  if (constexpr size_t kMost = 200; events.size() > kMost) events.erase(events.end() - 2);  // the last one tells since when there are any
}
void notify(Player& me, const char* type) { me.push("NotifyEvent", {{"notifyType", type}}); }
int64_t membersOf(Player& me, int64_t guildId) {
  const auto& people = me.world.of<Crowd>().people;
  // The player is counted apart from the crowd, which doesn't hold him.
  return (me.user["guildId"].num() == guildId) + std::count_if(people.begin(), people.end(), [&](auto& one) { return one.second["guildId"].num() == guildId; });
}
bool isFull(Player& me) { return membersOf(me, me.user["guildId"].num()) >= me.of<Guild>().about["maxNum"].num(); }
void requireRoom(Player& me) {
  if (isFull(me)) throw Refusal("公会人数已满");
}
bool isFree(Player& me, int64_t post) {
  const auto most = tables.takeConfig("config/Data/guildrole", post).ids("roleNum");  // by the guild's level
  const auto& people = me.world.of<Crowd>().people;
  const int64_t have = (me.user["guildPost"].num() == post) + std::ranges::count_if(people, [&](auto& one) {
    return one.second["guildId"] == me.user["guildId"] && one.second["guildPostId"].num() == post;
  });
  // The list has one limit per guild level, and levels outside it use the nearest end: with limits
  // 1, 2, 4 a guild of level 2 may have two, one of level 9 four. An empty list means no place,
  // and must be tested first because the clamp needs an upper bound of at least 1.
  return !most.empty() && have < most[size_t(std::clamp<int64_t>(me.of<Guild>().about["guildLv"].num(), 1, int64_t(most.size()))) - 1];
}
void logPost(Player& me, const Value& userName, int64_t post) {
  log(me, userName.text() + "被任命为" + tables.takeConfig("config/Data/guildrole", post).text("name"));
}
int64_t parameter(const char* name) { return tables.getSysParaValue(name).num(); }
}  // namespace guilds

Guild::Guild(Player& me) {
  if (!me.user["guildId"].num()) return;
  // guildCards() can't be used here: for the player's own guild it asks for the very Guild that is
  // being built.
  const Value card = guilds::cardsOfOthers(me)[me.user["guildId"].num()];
  // One less than the card's number, because the player is a member too. This has to precede the
  // events below, which take their names from the crowd.
  if (me.user["guildId"].num() < guilds::kOwnId) me.world.of<Crowd>().fillGuild(me, size_t(card["memberNum"].num() - 1));
  if (!me.hasPast()) contribution = 0;
  about = {{"guildId", me.user["guildId"]},
           {"guildName", me.user["guildName"]},
           {"guildLv", card["guildLv"]},
           {"maxNum", card["maxNum"]},
           {"huFu", 260},
           {"construction", card["construction"]},
           {"flagTypeId", 2},
           {"guildFlag", "义"}};
  for (auto field : {"flagTypeId", "guildFlag"})
    if (card.has(field)) about.set(field, card[field]);
  about.set("onlineTips", {{"guildTips", "国战在即，请各位成员提前集合，带满兵力。"},
                           {"tipPost", kLeader},
                           {"tipOperator", me.user["guildPost"].num() == kLeader ? me.user["userId"] : card["leaderName"]},
                           {"tipDttm", deviceTime() - 5 * 3600000}});
  setting = {{"setting", {{"isOpen", 1}, {"userLv", 20}, {"towerLv", 10}}}, {"guildIntroduction", "上报国家，下安黎庶。"}};
  guilds::addTechs(*this);
  constexpr size_t kEvents = 25;
  constexpr const char* kNews[] = {"捐献了20000铜币", "加入了公会", "捐献了10枚虎符", "将木材增产升至2级", "捐献了20000木材"};
  std::vector<std::string> members;
  for (auto& [id, who] : me.world.of<Crowd>().people)
    if (who["guildId"] == me.user["guildId"]) members.push_back(who["userName"].text());
  // The events run backwards from now in steps of five hours, so the 25th lies 120 hours back and
  // the newest is first, as log() expects. With ten members, event 7 takes member 14 % 10 = 4 and
  // news 7 % 5 = 2. Without other members there are none.
  for (size_t i = 0; i < kEvents && !members.empty(); i++)
    events.push_back({{"time", deviceTime() - int64_t(i) * 5 * 3600000}, {"eventDes", members[i * 2 % members.size()] + kNews[i % std::size(kNews)]}});
}

Value::List guildCards(Player& me) {
  auto cards = guilds::cardsOfOthers(me);
  // Only the player's own guild has a living state, so its card takes the present values over the
  // derived ones. Without a guild the search for id 0 finds nothing.
  if (const auto own = cards.find(me.user["guildId"].num()); own != cards.end()) {
    const Value now = guilds::mine(me);
    for (auto field : {"leaderName", "guildLv", "memberNum", "maxNum", "construction", "flagTypeId", "guildFlag"}) own->second.set(field, now[field]);
    own->second.set("countryId", me.user["countryId"]);
    own->second.set("guildIntroduction", me.of<Guild>().setting["guildIntroduction"]);
  }
  Value::List list;
  for (auto& [id, card] : cards) list.push_back(card);
  // Highest level first, then most construction. Equal guilds stay in the order of their ids,
  // which the map gave.
  std::stable_sort(list.begin(), list.end(), [](auto& a, auto& b) {
    return std::pair(a["guildLv"].num(), a["construction"].num()) > std::pair(b["guildLv"].num(), b["construction"].num());
  });
  return list;
}

// Removing the other countries' cards leaves the ranking of the rest as it was.
Value::List guildsIn(Player& me, int64_t countryId) {
  auto cards = guildCards(me);
  std::erase_if(cards, [&](auto& card) { return card["countryId"].num() != countryId; });
  return cards;
}
