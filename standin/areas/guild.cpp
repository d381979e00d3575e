// Guilds: to be found, joined, founded, led and left.
#include "standin/Guild.h"

#include "engine/Clock.h"
#include "game/Tools/TextTools.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/Government.h"
#include "standin/Paper.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace {
constexpr int64_t kMinute = 60000, kDay = 24 * 60 * kMinute, kOwnId = 501;  // ids of guilds that players have founded begin there
constexpr int64_t kDiligence = 10910001, kWood = 10910002, kBuilders = 10910003;  // the technologies
constexpr int64_t kContribution = 20, kConstruction = 50;  // what a gift adds to the member's and to the guild's
constexpr int64_t kGiftsADay = 3;                          // of each other member

/// What a player who is in no guild has before him.
struct Search {
  std::map<int64_t, int64_t> types;  // by guild: 0 applied, 1 invited; all others may be applied to
  int64_t from = 0;                  // the first guild of the batch
  int64_t answered = 0, by = 0;      // when the last one applied to takes him
  KEPT(types, from, answered, by)
  Search() { types = {{104, 1}, {105, 1}, {106, 1}}; }  // one of each country
};

/// What stays with a player of the guilds that he has left.
struct Left {
  Rows guilds{"guildId"};  // their cards as they were then
  int64_t free = 0;        // when he may join another one
  KEPT(guilds, free)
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

void log(Player& me, const std::string& words) {
  auto& events = me.of<Guild>().events;
  events.insert(events.begin(), Value{{"time", deviceTime()}, {"eventDes", words}});
}

void notify(Player& me, const char* type) { me.push("NotifyEvent", {{"notifyType", type}}); }

int64_t membersOf(Player& me, int64_t guildId) {
  const auto& people = me.world.of<Crowd>().people;
  return (me.user["guildId"].num() == guildId) + std::count_if(people.begin(), people.end(), [&](auto& one) { return one.second["guildId"].num() == guildId; });
}
bool isFull(Player& me) { return membersOf(me, me.user["guildId"].num()) >= me.of<Guild>().about["maxNum"].num(); }
void requireRoom(Player& me) {
  if (isFull(me)) throw Refusal("公会人数已满");
}

/// Has somebody who applied or was invited join the player's guild.
void takeIn(Player& me, int64_t id) {
  requireRoom(me);
  auto& guild = me.of<Guild>();
  for (auto* list : {&guild.applicants, &guild.invited}) list->remove(id);
  Value& who = me.world.of<Crowd>().people[id];
  for (auto field : {"guildId", "guildName", "countryId"}) who.set(field, me.user[field]);
  who.set("guildPostId", Guild::kRecruit);
  who.set("joined", deviceTime());
  log(me, who["userName"].text() + "加入了公会");
}
/// Does so with the applicants within the limits for which he has chosen that.
void admit(Player& me) {
  auto& guild = me.of<Guild>();
  const Value waiting = guild.applicants.list(), limits = guild.setting["setting"];
  for (auto& one : waiting.items()) {
    const Value& who = me.world.of<Crowd>().people[one["inviteId"]];
    if (guild.admits && !isFull(me) && who["usrLv"].num() >= limits["userLv"].num() && who["towerNum"].num() >= limits["towerLv"].num())
      takeIn(me, one["inviteId"].num());
  }
}

/// Players who want to join a guild come a while after he has got a say in it.
void awaitApplicants(Player& me) {
  const int64_t post = me.user["guildPost"].num();
  if (post != Guild::kLeader && post != Guild::kVice && post != Guild::kOfficer) return;
  me.later(15000, [](Player& me) {
    auto& guild = me.of<Guild>();
    if (!me.user["guildId"].num() || guild.applicants.size()) return;
    const int64_t first = guild.events.back()["time"].num();  // a new guild's is its founding
    for (auto& [id, who] : me.world.of<Crowd>().people) {
      if (who["guildId"] == me.user["guildId"] || who["guildPostId"].num() == Guild::kLeader) continue;
      const int64_t hours = int64_t(guild.applicants.size()) * 7;
      guild.applicants.add({{"inviteId", id},
                            {"userName", who["userName"]},
                            {"userLv", who["usrLv"]},
                            {"powerNum", who["power"]},
                            {"applyTime", std::max(first, deviceTime() - hours * 3600000)}});
      if (guild.applicants.size() == 12) break;
    }
    admit(me);
    if (guild.applicants.size()) notify(me, "NewGuildApply");
  }, "applicants");
}

void join(Player& me, const Value& guildId, const Value& guildName, int64_t post) {
  me.user.set("guildId", guildId);
  me.user.set("guildName", guildName);
  me.user.set("guildPost", post);
  me.of<Guild>() = Guild(me);
  me.of<GuildStore>() = {};
  me.of<Search>() = {};
  awaitApplicants(me);
}

/// One of those that he may join.
Value chosen(Player& me, const Value& guildId) {
  for (auto& card : choice(me))
    if (card["guildId"] == guildId) return card;
  throw Refusal("该公会已解散");
}
void joinById(Player& me, const Value& guildId, int64_t post) { join(me, guildId, chosen(me, guildId)["guildName"], post); }

/// Refuses who is in a guild or has just left one.
void requireFree(Player& me) {
  constexpr int64_t kHour = 3600000;
  if (me.user["guildId"].num()) throw Refusal("您已加入公会");
  if (const int64_t wait = me.of<Left>().free - deviceTime(); wait > 0)
    throw Refusal("您刚退出公会，" + std::to_string((wait + kHour - 1) / kHour) + "小时后才可加入公会");
}

void sendAway(Value& who) {
  for (auto field : {"guildId", "guildName", "guildPostId", "joined"}) who.remove(field);
}

void leave(Player& me) {
  const auto cards = guildCards(me);
  for (auto& card : cards)
    if (card["guildId"] == me.user["guildId"]) me.of<Left>().guilds.add(card);
  if (me.user["guildPost"].num() == Guild::kLeader) {
    for (auto& [id, who] : me.world.of<Crowd>().people)
      if (who["guildId"] == me.user["guildId"]) sendAway(who);
    me.world.of<Crowd>().full.erase(me.user["guildId"].num());
    const auto next =  // of the country's guilds: it gets the cities
        std::ranges::find_if(cards, [&](auto& card) { return card["countryId"] == me.user["countryId"] && !(card["guildId"] == me.user["guildId"]); });
    me.of<Realm>().handOver(me.user["guildName"], next == cards.end() ? Value() : (*next)["guildName"]);
  }
  me.user.set("guildId", 0);
  me.user.set("guildName", "");
  me.user.set("guildPost", 0);
  for (auto wait : {"dismissCD", "changeLeaderCD"}) me.of<Guild>().setting.remove(wait);
  me.stop("applicants");
}

bool may(const Player& me, int64_t right) { return tables.takeConfig("config/Data/guildrole", me.user["guildPost"]).num("permission") & right; }
/// The guild of a player who may do that; refuses anybody else.
Guild& ruled(Player& me, int64_t right) {
  if (!may(me, right)) throw Refusal("您没有权限");
  return me.of<Guild>();
}
enum Right { User = 1, Tech = 8, Info = 16, Upgrade = 32, AutoPermit = 64, Broadcast = 128, Disband = 256, Appoint = 512, Transfer = 1024, Name = 2048 };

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
    const int64_t joined =  // not before the guild was founded
        std::max(who["joined"].num(), guild.founded ? guild.events.back()["time"].num() : 0);
    Value member = memberOf(me, who, joined ? (deviceTime() - joined) / kDay * kGiftsADay * kContribution : (id * 137) % 5000);
    member.set("loginTime", std::max(member["loginTime"].num(), joined));
    list.push_back(member);
  }
  Value own = personOf(me);
  own.set("lastLoginTime", deviceTime());
  list.push_back(memberOf(me, own, guild.contribution));
  const auto order = [](const Value& member) { return tables.takeConfig("config/Data/guildrole", member["guildPost"]).num("postOrder"); };
  std::stable_sort(list.begin(), list.end(), [&](auto& a, auto& b) { return order(a) < order(b); });
  return Value::list(list);
}

Value& mate(Player& me, const Value& userId) {
  Value& who = me.world.of<Crowd>().people[userId];
  if (!(who["guildId"] == me.user["guildId"])) throw Refusal("该玩家已不在公会中");
  return who;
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
void requireName(Player& me, const Value& name) {
  constexpr const char* kWrong[] = {"", "名称长度1-6字符", "名称中有非法字符", "该名称已被占用"};
  if (const auto wrong = checkName(me, name.text())) throw Refusal(kWrong[wrong]);
}
void requireFlag(const Value& text) {
  if (const int length = TextTools::utf8len(text.text()); length < 1 || length > 2) throw Refusal("公会旗号最多2个字符");
}
int64_t parameter(const char* name) { return tables.getSysParaValue(name).num(); }

Row stepOf(const Value& tech, int64_t step) {
  return tables
      .takeIndexed("config/Data/main/GuildTechExpProgress", std::to_string(step) + "_" + tech["entId"].toText() + "_" + std::to_string(tech["level"].num()))
      .at(0);
}
int64_t spanOf(const Value& tech) { return stepOf(tech, 5).num("maxExp") - stepOf(tech, 1).num("minExp"); }
void setPoints(Value& tech, int64_t points) {
  tech.set("techPoint", std::min(points, spanOf(tech)));
  int64_t step = 1;
  while (step < 5 && stepOf(tech, step).num("maxExp") <= tech["techPoint"].num()) step++;
  tech.set("curProgress", step);
}

constexpr int64_t kCopper = 1, kLumber = 2, kIngots = 3;
/// What can be donated: after the first time there are ingots, too.
Value offers(bool more) {
  Value list;
  list.push({{"pos", 1}, {"donateType", kCopper}, {"cost", 20000}, {"techPoint", 300}});
  list.push({{"pos", 2}, {"donateType", kLumber}, {"cost", 15000}, {"techPoint", 300}});
  list.push(more ? Value{{"pos", 3}, {"donateType", kIngots}, {"cost", 50}, {"techPoint", 1500}}
                 : Value{{"pos", 3}, {"donateType", 0}, {"cost", 0}, {"techPoint", 0}});
  return list;
}

Value donate(Player& me, const Value& ask) {
  auto& guild = me.of<Guild>();
  Value& tech = guild.techs[ask["entId"]];
  if (tech["techPoint"].num() >= spanOf(tech)) throw Refusal("该科技进度已满");
  const Value list = offers(true), offer = list.at(size_t(std::clamp<int64_t>(ask["pos"].num(), 1, 3)) - 1);
  switch (offer["donateType"].num()) {
    case kCopper: me.pay(ent::tongbi, offer["cost"].num(), 1261); break;
    case kLumber: me.pay(ent::mucai, offer["cost"].num(), 1262); break;
    default: me.pay(ent::yuanbao, offer["cost"].num());
  }
  setPoints(tech, tech["techPoint"].num() + offer["techPoint"].num());
  guild.contribution += kContribution;
  raise(guild.about, "construction", kConstruction);
  return {{"entId", tech["entId"]}, {"progressId", tech["curProgress"]}, {"techPoint", tech["techPoint"]}};
}

/// Raises a technology to its next level.
void levelUp(Guild& guild, Value& tech) {
  if (tech["techPoint"].num() < spanOf(tech) || tech["cd"].num() > deviceTime()) throw Refusal("该科技还不能升级");
  const auto costs = tables.takeCosts(tech["entId"].num(), tech["level"].num() + 1);
  if (costs.empty()) throw Refusal(1093);
  if (guild.about["construction"].num() < costs[0].num("needEntNum")) throw Refusal("公会建设度不足");
  raise(guild.about, "construction", -costs[0].num("needEntNum"));
  raise(tech, "level", 1);
  setPoints(tech, 0);
  tech.set("cd", deviceTime() + kMinute);
}

/// Raises the guild itself.
void levelUp(Player& me) {
  auto& about = me.of<Guild>().about;
  const auto next = tables.takeConfig("config/Data/guildlvnum", about["guildLv"].num() + 1);
  if (!next) throw Refusal(1093);
  if (about["cd"].num() > deviceTime()) throw Refusal("公会升级冷却中");
  if (about["construction"].num() < next.num("needConstruction")) throw Refusal("公会建设度不足");
  raise(about, "construction", -next.num("needConstruction"));
  raise(about, "guildLv", 1);
  about.set("maxNum", next["maxUserNum"]);
  about.set("cd", deviceTime() + kMinute);
  log(me, "公会升至" + about["guildLv"].toText() + "级");
  me.of<Paper>().tell(Paper::GuildRaised, {{"guild", me.user["guildName"]}});
}

/// The others give, too. What he has no right to raise the leader does.
void passDay(Player& me, Guild& guild) {
  guild.bought = 0;
  if (!me.user["guildId"].num()) return;
  raise(guild.about, "construction", kGiftsADay * kConstruction * (membersOf(me, me.user["guildId"].num()) - 1));
  if (may(me, Upgrade)) return;
  for (auto& [id, tech] : guild.techs) {
    try {
      levelUp(guild, tech);
    } catch (const Refusal&) {}  // another day
  }
  try {
    levelUp(me);
  } catch (const Refusal&) {}
}

/// The notice that greets members. Of his own only his id is kept: he may take another name.
Value noticeOf(Player& me) {
  Value notice = me.of<Guild>().about["onlineTips"];
  if (notice["tipOperator"] == me.user["userId"]) notice.set("tipOperator", me.user["userName"]);
  return notice;
}

/// His guild as it is now.
Value mine(Player& me) {
  const Value all = members(me);
  Value about = me.of<Guild>().about;
  about.set("memberNum", all.size());
  about.set("leaderName", all.at(0)["userName"]);
  about.set("onlineTips", noticeOf(me));
  return about;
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
  on("GetApplyMeGuild", [](Player& me, const Value& ask) {
    Value list;
    for (auto& card : choice(me))
      if (const Value told = cardOf(me, card); told["type"].num() == 1) list.push(told);
    return answerWith("inviteGuildList", page(list, ask["pageNo"]));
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
    return std::exchange(me.of<Guild>().greets, false) ? noticeOf(me) : Value::table();
  });
  on("GetGuildMember", [](Player& me, const Value& ask) { return answerWith("guildMemberList", page(members(me), ask["pageNo"])); });
  on("QuitGuild", [](Player& me, const Value&) {
    if (!me.user["guildId"].num()) return;
    leave(me);
    me.of<Left>().free = deviceTime() + 1000 * parameter("GUILD_EXIT_TIME");
  });
  on("LevelUpGuild", [](Player& me, const Value&) {
    ruled(me, Upgrade);
    levelUp(me);
  });
  on("DonateHuFu", [](Player& me, const Value& ask) {
    auto& guild = me.of<Guild>();
    if (ask["huFuNum"].num() < 1 || ask["huFuNum"].num() > guild.tallies) throw Refusal("您的虎符数量不足");
    guild.tallies -= ask["huFuNum"].num();
    guild.contribution += ask["huFuNum"].num();
    raise(guild.about, "huFu", ask["huFuNum"].num());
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

  on("GetGuildTechList", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    return Value{{"techList", guild.techs.list()}, {"myConstruction", guild.contribution}, {"construction", guild.about["construction"]}};
  });
  on("GetDonateData", [](Player&, const Value& ask) { return Value{{"donateList", offers(ask["refresh"].truthy())}}; });
  on("DonateResource", donate);
  on("LevelUpTech", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Tech);
    levelUp(guild, guild.techs[ask["entId"]]);
  });

  on("GetGuildShop", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    const int64_t most = tables.takeConfig("config/Data/guildlvnum", guild.about["guildLv"]).num("maxShopNum");
    return Value{{"myConstruction", guild.contribution}, {"buyNum", most - guild.bought}};
  });
  on("BuyGuildShopItem", [](Player& me, const Value& ask) {
    auto& guild = me.of<Guild>();
    const auto good = tables.takeConfig("config/Data/guilddailyshopitem", ask["id"]);
    if (!good) throw Refusal(1000);
    if (guild.bought >= tables.takeConfig("config/Data/guildlvnum", guild.about["guildLv"]).num("maxShopNum")) throw Refusal("今日购买次数已用完");
    if (guild.contribution < good.num("price")) throw Refusal("贡献度不足");
    guild.contribution -= good.num("price");
    guild.bought++;
    me.gain(good["entId"]);
  });
  on("GetGuildEvent", [](Player& me, const Value& ask) { return answerWith("eventList", page(Value::list(me.of<Guild>().events), ask["pageNo"])); });
  atLogin([](Player& me) {
    if (!me.user["guildId"].num()) return;
    me.of<Guild>().greets = isSought(me);
    awaitApplicants(me);
  });
});

const Area leading([] {
  atTime(&Guild::setting, "dismissCD", [](Player& me, Value&) {
    leave(me);
    me.tell();
    notify(me, "GuildDismiss");
  });
  atTime(&Guild::setting, "changeLeaderCD", [](Player& me, Value& setting) {
    Value& who = me.world.of<Crowd>().people[me.of<Guild>().heir];
    if (!(who["guildId"] == me.user["guildId"])) return;  // he has been sent away
    who.set("guildPostId", Guild::kLeader);
    me.user.set("guildPost", Guild::kRecruit);
    setting.remove("dismissCD");
    me.tell();
    notify(me, "GuildPosChange");
  });
  atMidnight([](Player& me) {
    if (auto* guild = me.find<Guild>()) passDay(me, *guild);
  });
  on("PermitUserApply", [](Player& me, const Value& ask) { takeIn(me, ruled(me, User).applicants[ask["id"]]["inviteId"].num()); });
  on("RefuseUserApply", [](Player& me, const Value& ask) { ruled(me, User).applicants.remove(ask["id"]); });
  on("PermitUserApplyAll", [](Player& me, const Value&) {  // as many as there is room for
    const Value all = ruled(me, User).applicants.list();
    if (all.size()) requireRoom(me);
    for (auto& who : all.items())
      if (!isFull(me)) takeIn(me, who["inviteId"].num());
  });
  on("RefuseUserApplyAll", [](Player& me, const Value&) { ruled(me, User).applicants = Rows("inviteId"); });
  on("GetUserApply", [](Player& me, const Value& ask) { return answerWith("userList", page(ruled(me, User).applicants.list(), ask["pageNo"])); });
  on("GetInviteUser", [](Player& me, const Value& ask) { return answerWith("userList", page(ruled(me, User).invited.list(), ask["pageNo"])); });
  on("InviteUserJoinGuild", [](Player& me, const Value& ask) {
    const Value who = me.world.of<Crowd>().find({}, ask["userName"]);
    if (who.isNothing()) throw Refusal("没有找到该玩家");
    if (who["guildId"] == me.user["guildId"]) throw Refusal("该玩家已在公会中");
    auto& guild = ruled(me, User);
    requireRoom(me);
    guild.invited.add({{"inviteId", who["userId"]},
                       {"userName", who["userName"]},
                       {"userLv", who["usrLv"]},
                       {"powerNum", who["power"]},
                       {"applyTime", deviceTime() + kMinute}});  // when he comes
  });
  atTime(&Guild::invited, "applyTime", [](Player& me, Value& invited) {
    const int64_t id = invited["inviteId"].num();
    const bool leads = me.world.of<Crowd>().people[id]["guildPostId"].num() == Guild::kLeader;
    if (me.user["guildId"].num() && !leads && !isFull(me)) takeIn(me, id);
  });
  on("CancelInvite", [](Player& me, const Value& ask) { ruled(me, User).invited.remove(ask["inviteId"]); });
  on("SendBroadCast", [](Player& me, const Value&) {
    ruled(me, Broadcast);
    me.push("ChatContextRes",
            {{"channelType", "world"},
             {"fromUserId", me.user["userId"]},
             {"fromUserName", me.user["userName"]},
             {"icon", me.user["icon"]},
             {"country", me.user["countryId"]},
             {"context", "公会[@" + me.user["guildName"].text() + "]诚招各路豪杰！[href=JoinGuild,title=点击加入,param=" + me.user["guildId"].toText() + "]"}});
  });
  on("KickGuildMember", [](Player& me, const Value& ask) {
    ruled(me, User);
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
    mate(me, ask["userId"]).set("guildPostId", ask["postId"]);
  });
  on("SetGuildGroup", [](Player& me, const Value& ask) {
    ruled(me, Info);
    mate(me, ask["userId"]).set("groupId", ask["groupId"]);
  });

  on("GetGuildSetting", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    Value told = guild.setting, permit = told["setting"];
    permit.set("isOpen", guild.admits);
    told.set("setting", permit);
    return told;
  });
  on("ChangeGuildAutoPermit", [](Player& me, const Value& ask) {
    Value permit = ask["permitInfo"];
    for (auto field : {"userLv", "towerLv"})
      if (!permit.has(field)) permit.set(field, ruled(me, AutoPermit).setting["setting"][field]);
    auto& guild = ruled(me, AutoPermit);
    guild.setting.set("setting", permit);
    guild.admits = permit["isOpen"].truthy();
    admit(me);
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
    me.of<Realm>().handOver(me.user["guildName"], ask["guildName"]);
    guild.about.set("guildName", ask["guildName"]);
    me.user.set("guildName", ask["guildName"]);
    for (auto& [id, who] : me.world.of<Crowd>().people)
      if (who["guildId"] == me.user["guildId"]) who.set("guildName", ask["guildName"]);
  });
  on("ChangeGuildFlag", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Name);
    requireFlag(ask["flagName"]);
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
    const int64_t level = std::clamp<int64_t>(111 - id, 1, 10), rank = 11 - level;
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
  add(personOf(me));
  return cards;
}
}  // namespace

Guild::Guild(Player& me) {
  if (!me.user["guildId"].num()) return;
  const Value card = cardsOfOthers(me)[me.user["guildId"].num()];
  if (me.user["guildId"].num() < kOwnId) me.world.of<Crowd>().fillGuild(me, size_t(card["memberNum"].num() - 1));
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
  // One at its fourth step, one full, one full and cooling down.
  for (auto [id, level] : {std::pair(kDiligence, 1), {kWood, 2}, {kBuilders, 1}}) {
    Value& tech = techs.add({{"entId", id}, {"level", level}});
    setPoints(tech, id == kDiligence ? stepOf(tech, 4).num("minExp") + 900 : spanOf(tech));
  }
  techs[kBuilders].set("cd", deviceTime() + 2 * kMinute);
  const auto& people = me.world.of<Crowd>().people;
  constexpr const char* kNews[] = {"捐献了20000铜币", "加入了公会", "捐献了10枚虎符", "将木材增产升至2级", "被任命为元老"};
  for (int64_t i = 0; i < 25; i++)
    events.push_back({{"time", deviceTime() - i * 5 * 3600000}, {"eventDes", people.get(2001 + i * 4)["userName"].text() + kNews[i % 5]}});
}

int64_t guildEffect(Player& me, const std::string& type) {
  if (!me.user["guildId"].num()) return 0;
  for (auto& [id, tech] : me.of<Guild>().techs)
    if (const Row now = stepOf(tech, tech["curProgress"].num()); now.text("effTypeId") == type)
      return type == "BUILD_SPEED" ? now.num("para2") : now.num("para1");
  return 0;
}

Value::List guildCards(Player& me) {
  auto cards = cardsOfOthers(me);
  if (const auto own = cards.find(me.user["guildId"].num()); own != cards.end()) {
    const Value now = mine(me);
    for (auto field : {"leaderName", "guildLv", "memberNum", "maxNum", "construction", "flagTypeId", "guildFlag"}) own->second.set(field, now[field]);
    own->second.set("countryId", me.user["countryId"]);
    own->second.set("guildIntroduction", me.of<Guild>().setting["guildIntroduction"]);
  }
  Value::List list;
  for (auto& [id, card] : cards) list.push_back(card);
  std::stable_sort(list.begin(), list.end(), [](auto& a, auto& b) {
    return std::pair(a["guildLv"].num(), a["construction"].num()) > std::pair(b["guildLv"].num(), b["construction"].num());
  });
  return list;
}

Value::List guildsIn(Player& me, int64_t countryId) {
  auto cards = guildCards(me);
  std::erase_if(cards, [&](auto& card) { return card["countryId"].num() != countryId; });
  return cards;
}
