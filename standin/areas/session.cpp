// Logins, new roles and the player's own card.
#include "engine/Clock.h"
#include "game/Tools/TextTools.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/Profile.h"
#include "standin/Requests.h"

namespace {
/// The card that other players see.
Value cardOf(Player& player) {
  // Other players' cards are built from their own Profile, troop and heroes, so the asking
  // player's state plays no part here.
  const auto& profile = player.of<Profile>();
  Value card{{"power", 0}, {"sign", profile.sign}, {"flag", profile.flag}, {"time", profile.time}, {"topStageId", player.user["maxSceneId_1"]}};
  for (auto name : {"userId", "userName", "icon", "usrLv", "countryId", "vipLv", "guildId", "guildName", "fiefId"}) card.set(name, player.user[name]);
  card.set("goldMineId", player.user["goldId"]);
  card.set("guildPostId", player.user["guildPost"]);
  Value heroes = Value::list();
  // The troop holds only hero ids. An id that finds no hero is skipped, so it adds neither a row
  // nor power.
  for (auto& id : player.troop["heroIds"].items())
    if (const auto& hero = player.heroes.get(id.num()); !hero.isNothing()) {
      heroes.push({{"heroId", id}, {"sysHeroId", hero["sysHeroId"]}, {"heroLv", hero["level"]}, {"relifeNum", hero["star"]}});
      // Power starts at 0 above and grows by each listed hero's fightPower: two heroes of 300 and
      // 450 give 750.
      raise(card, "power", hero["fightPower"].num());
    }
  card.set("heroList", heroes);
  return card;
}

/// What a country gives to whoever begins there.
void openGift(Player& me) {
  // The parameter reads as country,pack pairs split by semicolons. With 1,500;2,501 a player of
  // country 2 opens pack 501.
  for (auto& gift : TextTools::split(tables.getSysParaValue("COUNTRY_AND_GIFT").text(), ";"))
    if (const auto parts = TextTools::split(gift, ","); std::stoll(parts.at(0)) == me.user["countryId"].num()) me.open(std::stoll(parts.at(1)));
}

const Area session([] {
  on("Login", [](Player& me, const Value& ask) {
    me.user.set("aid", ask["aid"]);
    // Before a role exists userId is 0 and the login calls are skipped; CreateUser makes them once
    // the id is set.
    if (me.user["userId"].num() > 0) callAtLogin(me);
    return Value{{"curT", deviceTime()},         {"userId", me.user["userId"]}, {"aid", ask["aid"]},
                 {"httpPort", me.world.webPort}, {"minCountryId", 3},           {"guideStepOpen", me.choice("guideStepOpen").num()}};
  });
  on("CreateUser", [](Player& me, const Value& ask) {
    requireFreeName(me.world, ask["userName"]);
    // Ids of new roles begin at 1001 and go one above the highest in the world: with 1001 and 1004
    // present the next is 1005.
    int64_t last = 1000;
    for (auto& other : me.world.players()) last = std::max(last, other.user["userId"].num());
    for (auto name : {"userName", "countryId", "sex", "icon"}) me.user.set(name, ask[name]);
    me.user.set("userId", last + 1);
    // Reads countryId from me.user, so it has to follow the loop that stores it.
    openGift(me);
    callAtLogin(me);
    return Value{{"userinfo", {{"userInfo", me.user}}}};
  });
  on("GetUser", [](Player& me, const Value&) { return Value{{"userInfo", me.user}}; });
  on("GetCommonUser", [](Player& me, const Value& ask) {
    // Players of this world are looked up first; only when none matches is GoldField asked, by id
    // and then by name.
    for (auto& other : me.world.players())
      if (other.user["userId"] == ask["userId"] || other.user["userName"] == ask["userName"]) return cardOf(other);
    Value card = GoldField::person(me, ask["userId"].num());
    if (card.isNothing()) card = GoldField::named(me, ask["userName"]);
    if (card.isNothing()) throw Refusal("没有找到该玩家");
    // The id comes from the card, because the request may have matched by name alone.
    card.set("goldMineId", GoldField::mineOf(me, card["userId"].num()));
    // cardOf has none of these four fields, so they are dropped here as well.
    for (auto field : {"sex", "towerNum", "fiefCityId", "lastLoginTime"}) card.remove(field);
    card.set("friend", isFriend(me, card["userId"]));
    return card;
  });
  on("GetTime", [](Player&, const Value&) { return Value{{"curTime", deviceTime()}}; });
});
}  // namespace
