// Whoever is in no guild: to find one, to join it, to found one.
#include "engine/Clock.h"
#include "game/Tools/TextTools.h"
#include "standin/GuildWork.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace guilds {
namespace {
/// What a player who is in no guild has before him.
struct Search {
  std::map<int64_t, int64_t> types;  // by guild: 0 applied, 1 invited; all others may be applied to
  int64_t from = 0;                  // the first guild of the batch
  int64_t answered = 0, by = 0;      // when the last one applied to takes him
  KEPT(types, from, answered, by)
  Search() { types = {{104, 1}, {105, 1}, {106, 1}}; }  // one of each country
};

Value cardOf(Player& me, Value card) {
  const auto& types = me.of<Search>().types;
  const int64_t id = card["guildId"].num();
  for (auto field : {"countryId", "construction"}) card.remove(field);
  card.set("type", types.count(id) ? types.at(id) : 2);
  if (id % 2) card.set("permit", {{"isOpen", 1}, {"userLv", id * 7 % 40}, {"towerLv", id * 11 % 60}});
  return card;
}

/// The guilds that he may join.
Value::List choice(Player& me) { return guildsIn(me, me.user["countryId"].num()); }

/// Guilds from that one on, for one who looks for a guild.
Value recommended(Player& me, int64_t from) {
  Value list;
  const auto cards = choice(me);
  for (size_t i = 0; i < 4 && i < cards.size(); i++) list.push(cardOf(me, cards[(size_t(from) + i) % cards.size()]));
  return answerWith("guildList", list);
}

/// The guilds that have invited him.
Value invitations(Player& me) {
  Value list = Value::list();
  for (auto& card : choice(me))
    if (const Value told = cardOf(me, card); told["type"].num() == 1) list.push(told);
  return list;
}

void join(Player& me, const Value& guildId, const Value& guildName, int64_t post) {
  me.user.set("guildId", guildId);
  me.user.set("guildName", guildName);
  me.user.set("guildPost", post);
  me.of<Guild>() = Guild(me);
  me.of<GuildStore>() = {};
  me.of<Search>() = {};
  log(me, me.user["userName"].text() + "加入了公会");
  awaitApplicants(me);
}

/// One of those that he may join.
Value chosen(Player& me, const Value& guildId) {
  for (auto& card : choice(me))
    if (card["guildId"] == guildId) return card;
  const auto all = guildCards(me);
  throw Refusal(std::ranges::any_of(all, [&](auto& card) { return card["guildId"] == guildId; }) ? "只能加入本国公会" : "该公会已解散");
}
void joinById(Player& me, const Value& guildId, int64_t post) { join(me, guildId, chosen(me, guildId)["guildName"], post); }

/// Refuses who is in a guild or has just left one.
void requireFree(Player& me) {
  constexpr int64_t kHour = 3600000;
  if (me.user["guildId"].num()) throw Refusal("您已加入公会");
  if (const int64_t wait = me.of<Left>().free - deviceTime(); wait > 0)
    throw Refusal("您刚退出公会，" + std::to_string((wait + kHour - 1) / kHour) + "小时后才可加入公会");
}

/// 0 for a good name, else what is wrong with it.
int64_t checkName(Player& me, const std::string& name) {
  const int length = TextTools::utf8len(name);
  if (length < 1 || length > 6) return 1;
  if (name.find_first_of(" \t<>\"'\\/|[]{}*") != name.npos) return 2;
  for (auto& card : guildCards(me))
    if (card["guildName"].text() == name) return 3;
  return me.of<WarDay>().isEnemy(name) ? 3 : 0;
}

const Area searching([] {
  atTime(&Search::answered, [](Player& me) {
    try {
      joinById(me, me.of<Search>().by, Guild::kRecruit);
    } catch (const Refusal&) { return; }  // it is gone, or he is of another country now
    me.tell();
    notify(me, "GuildApplyPass");
  });
  on("GetRecommendGuild", [](Player& me, const Value&) { return recommended(me, me.of<Search>().from = 0); });
  on("ChangeGuildInvite", [](Player& me, const Value&) { return recommended(me, me.of<Search>().from += 3); });
  on("FindGuildByName", [](Player& me, const Value& ask) {
    for (auto& card : choice(me))
      if (card["guildName"] == ask["guildName"]) return Value{{"guild", cardOf(me, card)}};
    return Value::table();
  });
  on("GetApplyMeGuild", [](Player& me, const Value& ask) { return answerWith("inviteGuildList", page(invitations(me), ask["pageNo"])); });
  atLogin([](Player& me) {
    me.later(1000, [](Player& me) {
      if (!me.user["guildId"].num() && invitations(me).size()) notify(me, "NewGuildInvite");
    }, "invitations");
  });
  on("ApplyJoinGuild", [](Player& me, const Value& ask) {
    requireFree(me);
    const Value permit = cardOf(me, chosen(me, ask["guildId"]))["permit"];
    if (permit["isOpen"].truthy() && me.user["usrLv"].num() >= permit["userLv"].num() && me.user["towerStageId"].num() >= permit["towerLv"].num()) {
      joinById(me, ask["guildId"], Guild::kRecruit);
      return Value{{"result", 2}};
    }
    me.of<Search>().types[ask["guildId"].num()] = 0;
    me.of<Search>().answered = deviceTime() + 20000;
    me.of<Search>().by = ask["guildId"].num();
    return Value{{"result", 1}};
  });
  on("AgreeGuildInvite", [](Player& me, const Value& ask) {
    requireFree(me);
    joinById(me, ask["guildId"], Guild::kOfficer);
  });
  on("RefuseGuildInvite", [](Player& me, const Value& ask) { me.of<Search>().types.erase(ask["guildId"].num()); });
  on("CheckGuildName", [](Player& me, const Value& ask) { return Value{{"result", checkName(me, ask["guildName"].text())}}; });
  on("CreateGuild", [](Player& me, const Value& ask) {
    if (me.user["guildId"].num()) throw Refusal("您已加入公会");
    requireName(me, ask["guildName"]);
    requireFlag(ask["guildFlag"]);
    me.pay(ent::yuanbao, parameter("SYS_GUILD_CREATE_CASH"));
    int64_t id = kOwnId + me.user["userId"].num();
    while (!me.of<Left>().guilds.get(id).isNothing()) id += 100000;  // he has founded one before
    join(me, id, ask["guildName"], Guild::kLeader);
    auto& guild = me.of<Guild>();  // with nobody and nothing yet but himself
    guild.founded = true;
    for (auto field : {"huFu", "construction"}) guild.about.set(field, 0);
    guild.about.set(
        "onlineTips", {{"guildTips", "公会初立，诚邀各路豪杰！"}, {"tipPost", Guild::kLeader}, {"tipOperator", me.user["userId"]}, {"tipDttm", deviceTime()}});
    for (auto& [id, tech] : guild.techs) tech.set("level", 1), tech.remove("cd"), setPoints(tech, 0);
    guild.events.clear();
    log(me, me.user["userName"].text() + "创建了公会");
    guild.about.set("guildLv", 1);
    guild.about.set("maxNum", tables.takeConfig("config/Data/guildlvnum", 1)["maxUserNum"]);
    guild.about.set("flagTypeId", ask["flagTypeId"]);
    guild.about.set("guildFlag", ask["guildFlag"]);
    guild.setting.set("guildIntroduction", ask["introduction"]);
  });
});
}  // namespace

void requireName(Player& me, const Value& name) {
  constexpr const char* kWrong[] = {"", "名称长度1-6字符", "名称中有非法字符", "该名称已被占用"};
  if (const auto wrong = checkName(me, name.text())) throw Refusal(kWrong[wrong]);
}
void requireFlag(const Value& text) {
  if (const int length = TextTools::utf8len(text.text()); length < 1 || length > 2) throw Refusal("公会旗号最多2个字符");
}
}  // namespace guilds
