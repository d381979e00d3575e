// What members give to their guild, and what comes of it: its technologies, its level and its shop.
#include <algorithm>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/GuildWork.h"
#include "standin/Paper.h"
#include "standin/Requests.h"

namespace guilds {
namespace {
// Turns gifts into technology points, contribution and construction, and spends these on
// technologies, guild levels and shop goods. Donations fill a technology through setPoints; once
// it is full and its cooldown has passed, levelUp pays for the next level from the guild's
// construction and empties it again. The guild's own level is paid from the same store and sets
// how much the shop sells a day. At midnight passDay adds what the others give and, where the
// player may not upgrade, tries the raises in his place.
constexpr int64_t kMinute = 60000;
constexpr int64_t kDiligence = 10910001, kWood = 10910002, kBuilders = 10910003;  // the technologies
constexpr int64_t kConstruction = 50;                                              // what a gift adds to the guild's

// The table is indexed by step, technology and level, so the fourth step of kDiligence at level 1
// is "4_10910001_1". A row must exist for each step asked for, as the first one is taken
// unchecked.
Row stepOf(const Value& tech, int64_t step) {
  return tables
      .takeIndexed("config/Data/main/GuildTechExpProgress", std::to_string(step) + "_" + tech["entId"].toText() + "_" + std::to_string(tech["level"].num()))
      .at(0);
}
// Points from the start of step 1 to the end of step 5. They belong to the current level, so the
// span changes as soon as the level does.
int64_t spanOf(const Value& tech) { return stepOf(tech, 5).num("maxExp") - stepOf(tech, 1).num("minExp"); }

constexpr int64_t kCopper = 1, kLumber = 2, kIngots = 3;
/// What can be donated: after the first time there are ingots, too.
Value offers(bool more) {
  Value list;
  list.push({{"pos", 1}, {"donateType", kCopper}, {"cost", 20000}, {"techPoint", 300}});
  list.push({{"pos", 2}, {"donateType", kLumber}, {"cost", 15000}, {"techPoint", 300}});
  // The third place stays in the list even while closed, with zeros, so that there are three
  // offers either way.
  list.push(more ? Value{{"pos", 3}, {"donateType", kIngots}, {"cost", 50}, {"techPoint", 1500}}
                 : Value{{"pos", 3}, {"donateType", 0}, {"cost", 0}, {"techPoint", 0}});
  return list;
}

Value donate(Player& me, const Value& ask) {
  auto& guild = me.of<Guild>();
  Value& tech = guild.techs[ask["entId"]];
  // Refused before paying, so that nothing is spent on a full technology. One that is nearly full
  // still takes the whole price: with 100 points missing, a gift of 300 adds 100.
  if (tech["techPoint"].num() >= spanOf(tech)) throw Refusal("该科技进度已满");
  // A position out of range is drawn to the nearest offer: 0 gives the first, 9 the third.
  const Value list = offers(true), offer = list.at(size_t(std::clamp<int64_t>(ask["pos"].num(), 1, 3)) - 1);
  const int64_t kind = offer["donateType"].num();
  switch (kind) {
    case kCopper: me.pay(ent::tongbi, offer["cost"].num(), 1261); break;
    case kLumber: me.pay(ent::mucai, offer["cost"].num(), 1262); break;
    default: me.pay(ent::yuanbao, offer["cost"].num());
  }
  setPoints(tech, tech["techPoint"].num() + offer["techPoint"].num());
  // contribution is the player's own and buys shop goods; construction is the guild's and pays for
  // levels.
  guild.contribution += kContribution;
  raise(guild.about, "construction", kConstruction);
  log(me, me.user["userName"].text() + "捐献了" + offer["cost"].toText() + (kind == kCopper ? "铜币" : kind == kLumber ? "木材" : "元宝"));
  return {{"entId", tech["entId"]}, {"progressId", tech["curProgress"]}, {"techPoint", tech["techPoint"]}};
}

/// Raises a technology to its next level.
void levelUp(Player& me, Value& tech) {
  auto& guild = me.of<Guild>();
  if (tech["techPoint"].num() < spanOf(tech) || tech["cd"].num() > deviceTime()) throw Refusal("该科技还不能升级");
  // Costs are listed under the level to be reached, so level 2 looks up 3. No costs means that
  // there is no higher level.
  const auto costs = tables.takeCosts(tech["entId"].num(), tech["level"].num() + 1);
  if (costs.empty()) throw Refusal(1093);
  if (guild.about["construction"].num() < costs[0].num("needEntNum")) throw Refusal("公会建设度不足");
  raise(guild.about, "construction", -costs[0].num("needEntNum"));
  raise(tech, "level", 1);
  // Must follow the raise of the level, because setPoints finds the step in the table of the
  // current level.
  setPoints(tech, 0);
  tech.set("cd", deviceTime() + kMinute);
  log(me, tables.takeConfig("config/Data/main/Technology", tech["entId"]).text("techName") + "升至" + tech["level"].toText() + "级");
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
  // next was read before the raise and so describes the level just reached.
  about.set("maxNum", next["maxUserNum"]);
  about.set("cd", deviceTime() + kMinute);
  log(me, "公会升至" + about["guildLv"].toText() + "级");
  me.of<Paper>().tell(Paper::GuildRaised, {{"guild", me.user["guildName"]}});
}

/// Who has given much gets a higher post, if one is free.
void honour(Player& me, const Guild& guild) {
  // A lower number is a higher post, so whoever holds this post or a better one is skipped. What
  // he spent in the shop still counts: 500 left and 1600 spent make 2100, enough for kElder. If no
  // such post is free, the loop goes on to kElite.
  for (auto [post, least] : {std::pair(Guild::kElder, 2000), {Guild::kElite, 400}}) {
    if (me.user["guildPost"].num() <= post || guild.contribution + guild.spent < least || !isFree(me, post)) continue;
    me.user.set("guildPost", post);
    logPost(me, me.user["userName"], post);
    me.tell();
    return notify(me, "GuildPosChange");
  }
}

/// The others give, too. What he has no right to raise the leader does, who also sees what he has given.
void passDay(Player& me, Guild& guild) {
  // Done before the guild is checked, so that the daily count starts anew even for a player
  // without one.
  guild.bought = 0;
  if (!me.user["guildId"].num()) return;
  // One is taken off for the player, whose gifts donate counts itself. With 20 members, each round
  // of gifts brings 19 * 50 = 950.
  raise(guild.about, "construction", kGiftsADay * kConstruction * (membersOf(me, me.user["guildId"].num()) - 1));
  if (const Value who = me.world.of<Crowd>().oneHere(me.world, "guildId", me.user["guildId"]); !who.isNothing())
    log(me, who["userName"].text() + "捐献了20000铜币");
  // Whoever may upgrade decides for himself, and for him neither honour nor the raises below run.
  if (may(me, Upgrade)) return;
  honour(me, guild);
  for (auto& [id, tech] : guild.techs) {
    // Each technology has its own try, so one refusal doesn't stop the others. All draw on the
    // same construction: earlier ones take first, and the guild's level gets what remains.
    try {
      levelUp(me, tech);
    } catch (const Refusal&) {}  // another day
  }
  try {
    levelUp(me);
  } catch (const Refusal&) {}
}

const Area gifts([] {
  atMidnight([](Player& me) {
    if (auto* guild = me.find<Guild>()) passDay(me, *guild);
  });
  on("LevelUpGuild", [](Player& me, const Value&) {
    ruled(me, Upgrade);
    levelUp(me);
  });
  on("DonateHuFu", [](Player& me, const Value& ask) {
    auto& guild = me.of<Guild>();
    // The lower bound matters as well: a negative number would add tallies and take contribution
    // away.
    if (ask["huFuNum"].num() < 1 || ask["huFuNum"].num() > guild.tallies) throw Refusal("您的虎符数量不足");
    guild.tallies -= ask["huFuNum"].num();
    guild.contribution += ask["huFuNum"].num();
    raise(guild.about, "huFu", ask["huFuNum"].num());
    log(me, me.user["userName"].text() + "捐献了" + ask["huFuNum"].toText() + "枚虎符");
  });
  on("GetGuildTechList", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    return Value{{"techList", guild.techs.list()}, {"myConstruction", guild.contribution}, {"construction", guild.about["construction"]}};
  });
  on("GetDonateData", [](Player&, const Value& ask) { return Value{{"donateList", offers(ask["refresh"].truthy())}}; });
  on("DonateResource", donate);
  on("LevelUpTech", [](Player& me, const Value& ask) {
    auto& guild = ruled(me, Tech);
    levelUp(me, guild.techs[ask["entId"]]);
  });

  on("GetGuildShop", [](Player& me, const Value&) {
    const auto& guild = me.of<Guild>();
    const int64_t most = tables.takeConfig("config/Data/guildlvnum", guild.about["guildLv"]).num("maxShopNum");
    // buyNum is what he may still buy today: with a limit of 10 and 3 bought, 7.
    return Value{{"myConstruction", guild.contribution}, {"buyNum", most - guild.bought}};
  });
  on("BuyGuildShopItem", [](Player& me, const Value& ask) {
    auto& guild = me.of<Guild>();
    const auto good = tables.takeConfig("config/Data/guilddailyshopitem", ask["id"]);
    if (!good) throw Refusal(1000);
    if (guild.bought >= tables.takeConfig("config/Data/guildlvnum", guild.about["guildLv"]).num("maxShopNum")) throw Refusal("今日购买次数已用完");
    if (guild.contribution < good.num("price")) throw Refusal("贡献度不足");
    guild.contribution -= good.num("price");
    guild.spent += good.num("price");
    guild.bought++;
    me.gain(good["entId"]);
  });
});
}  // namespace

void setPoints(Value& tech, int64_t points) {
  tech.set("techPoint", std::min(points, spanOf(tech)));
  // A step is done once the points reach its maxExp, so exactly that many already count as the
  // next step. A full technology stays at step 5.
  int64_t step = 1;
  while (step < 5 && stepOf(tech, step).num("maxExp") <= tech["techPoint"].num()) step++;
  tech.set("curProgress", step);
}

void addTechs(Guild& guild) {
  // One at its fourth step, one full, one full and cooling down.
  for (auto [id, level] : {std::pair(kDiligence, 1), {kWood, 2}, {kBuilders, 1}}) {
    Value& tech = guild.techs.add({{"entId", id}, {"level", level}});
    setPoints(tech, id == kDiligence ? stepOf(tech, 4).num("minExp") + 900 : spanOf(tech));
  }
  guild.techs[kBuilders].set("cd", deviceTime() + 2 * kMinute);
}
}  // namespace guilds

// Gives the value of the step that a technology has now reached, taken from the first one whose
// step has this effect. Without a guild or a match it is 0. BUILD_SPEED alone is read from para2.
int64_t guildEffect(Player& me, const std::string& type) {
  if (!me.user["guildId"].num()) return 0;
  for (auto& [id, tech] : me.of<Guild>().techs)
    if (const Row now = guilds::stepOf(tech, tech["curProgress"].num()); now.text("effTypeId") == type)
      return type == "BUILD_SPEED" ? now.num("para2") : now.num("para1");
  return 0;
}
