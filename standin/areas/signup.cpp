// The country war before the battle: bids of guilds, sign-ups, the member list of a side, lists of wars, invitations.
#include <algorithm>

#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/Realm.h"
#include "standin/WarDay.h"

namespace {
WarDay& day(Player& me) { return me.of<WarDay>(); }

/// The side on which he stands in a city's war.
WarCamp& own(Player& me, const Value& ask) {
  // ownCamp gives null when he has no side in that city, which ends the request here, so callers
  // get a real camp.
  if (WarCamp* camp = day(me).ownCamp(ask["cityId"].num())) return *camp;
  throw Refusal("您未报名参战！");
}
/// The same for those who give orders there.
WarCamp& led(Player& me, const Value& ask) {
  WarCamp& camp = own(me, ask);
  // At the pass a side belongs to a country, elsewhere to a guild. A helper from another guild
  // therefore has a camp through own but can't give orders in it.
  const bool his = ask["cityId"].num() == WarDay::kPass ? camp.side["countryId"] == me.user["countryId"] : camp.side["guildId"] == me.user["guildId"];
  if (!his || !isOfficer(me)) throw Refusal("您没有操作权限");
  return camp;
}
bool isHimself(const Player& me, const Value& ask) { return ask["userId"] == me.user["userId"]; }

/// What WarCity says of his side in that war.
int64_t limit(Player& me, const Value& cityId, ColumnName attack, ColumnName defence) {
  // The pass and the cities keep separate sign-ups, so the group has to come from the matching
  // one.
  const auto& place = cityId.num() == WarDay::kPass ? day(me).atPass : day(me).signedUp;
  // Group 1 attacks and reads the attack column; any other group reads the defence column.
  return cityRow(cityId.num()).num(place.group == 1 ? attack : defence);
}

/// Refuses one more of that troop than his side takes. Helpers have places of their own.
void requirePlace(Player& me, const WarCamp& camp, const Value& cityId, int64_t troop) {
  enum { Vanguard = 1, Engines = 2 };
  // Troop 3 takes the middle branch. For engines the number brought by SetQiXie counts once the
  // side has that field; until then the default from the city's row does.
  int64_t places = troop == Vanguard              ? limit(me, cityId, "atkxianzhenNum", "xianzhenNum")
                   : troop != Engines             ? limit(me, cityId, "atkzizhongNum", "zizhongNum")
                   : camp.side.has("qiXieCurNum") ? camp.side["qiXieCurNum"].num()
                                                  : limit(me, cityId, "atkDefualtQiXieNum", "defualtQiXieNum");
  // Each own member of that troop takes away one place, since the condition counts as 1 or 0. With
  // 10 places and 10 such members 0 are left and the next is refused.
  for (auto& [id, user] : camp.users) places -= user["troopType"].num() == troop && !user.has("isForeign");
  if (places <= 0) throw Refusal("该部队人数已满！");
}

/// The same for a helper.
void requireHelpersPlace(Player& me, const WarCamp& camp, const Value& cityId) {
  int64_t places = limit(me, cityId, "atkmaxAssistNum", "maxAssistNum");
  // Helpers are counted together whatever their troop, against one limit of their own.
  for (auto& [id, user] : camp.users) places -= user.has("isForeign");
  if (places <= 0) throw Refusal("外援人数已满！");
}

/// The first wars of the day where he may fight.
struct Invitations {
  // Kept together with the rows, so that a restored list still knows for which day it was made.
  int64_t of = 0;  // the day
  Rows rows{"id"};
  KEPT(of, rows)

  void refresh(Player& me) {
    constexpr size_t kMost = 3;
    // Stores today's number and compares the former one in a single step. If the list was already
    // made today it stays, so an invitation that he deleted doesn't return before the day changes.
    if (std::exchange(of, day(me).days) == day(me).days) return;
    rows = Rows("id");
    // Takes the wars in the order in which open gives them and stops after kMost, so a fourth one
    // isn't listed.
    for (auto [cityId, group] : day(me).open()) {
      if (rows.size() == kMost) break;
      const Value sides = day(me).sides(cityId);
      rows.add({{"cityId", cityId},
                {"cityName", cityRow(cityId)["cityName"]},
                {"groupId", group},
                {"atkGuildName", sides["atk"]["guildName"]},
                {"atkCountryId", sides["atk"]["countryId"]},
                {"defGuildName", sides["def"]["guildName"]},
                {"defCountryId", sides["def"]["countryId"]}});
    }
  }
};

// A running battle is entered, a finished war shows its result, and anything in between is
// refused. The battle itself is reached through the enterBattle hook that war.cpp fills in.
Answer enterWar(Player& me, const Value& ask) {
  auto& today = day(me);
  const int64_t cityId = ask["cityId"].num();
  // The hook is tested as well, because calling it while it is empty would fail.
  if (today.runs(cityId) && enterBattle) return enterBattle(me, ask);
  // The pass is over when its status reaches Awards. A city is over from the Battle period on if
  // no battle runs there; earlier than that only isOver can still allow the result.
  const bool over = cityId == WarDay::kPass ? today.passStatus == WarDay::Awards : today.period >= WarDay::Battle && !today.runs(cityId);
  if (!over && !today.isOver(cityId)) throw Refusal(1266);
  return today.result(cityId);
}

// Nearly all requests work on the WarDay of the asking player. Those that change a side first get
// it through own or led, so a refusal comes before the first change.
const Area signup([] {
  // Cities and the pass each have their own end time and their own step, and the one can move on
  // without the other.
  atTime(&WarDay::end, [](Player& me) { me.of<WarDay>().goOn(); });
  atTime(&WarDay::passEnd, [](Player& me) { me.of<WarDay>().goOnAtPass(); });
  // comesBack is put off through later instead of running within the login call itself.
  atLogin([](Player& me) { me.later(1, [](Player& me) { day(me).comesBack(me.choice("warPeriod").num()); }, "war login"); });
  on("TestWarPeriod", [](Player& me, const Value& ask) {
    if (ask.has("period")) day(me).begin(ask["period"].num());
    // Set before beginPass, so that a request with both fields begins the pass with the new turn
    // already in place.
    if (ask.has("turn")) day(me).passTurn = int(ask["turn"].num());
    if (ask.has("pass")) day(me).beginPass(ask["pass"].num());
  });

  on("GetCityList", [](Player& me, const Value& ask) {
    Value cities = Value::list();
    for (auto& id : ask["cityIds"].items()) cities.push(day(me).city(id.num()));
    return Value{{"citys", cities}};
  });
  on("DoGuildApply", [](Player& me, const Value& ask) {
    if (!isOfficer(me)) throw Refusal("只有公会会长、副会长、官员可以申请城池进攻权！");
    // Made in a statement of its own: the fields of the answer are evaluated from left to right,
    // and remainFood would otherwise be read before the bid.
    const Value bid = day(me).bid(ask["cityId"].num(), ask["food"].num());
    return Value{{"cityId", ask["cityId"]}, {"remainFood", me.of<GuildStore>().food}, {"atk", bid}};
  });
  on("DoUserApply", [](Player& me, const Value& ask) {
    const int64_t cityId = ask["cityId"].num();
    // Signing up comes first, so the sides in the answer are read after it.
    day(me).signUp(cityId, int(ask["group"].num()), ask["troopType"].num());
    return Value{{"cityId", cityId}, {"userApply", day(me).sides(cityId)}};
  });
  on("GetUserWarState", [](Player& me, const Value&) {  // the client opens a window for a 3
    const int64_t cityId = day(me).signedUp.cityId;
    // The period is told only while calls holds and his city isn't over; otherwise the state is 0.
    return Value{{"warState", day(me).calls() && !day(me).isOver(cityId) ? day(me).period : 0}, {"cityId", cityId}};
  });
  on("WarEnter", enterWar);

  on("ReadyWar", [](Player& me, const Value& ask) {
    const WarCamp& camp = own(me, ask);
    const auto& place = ask["cityId"].num() == WarDay::kPass ? day(me).atPass : day(me).signedUp;
    return Value{
        {"users", camp.users.list()},      {"groupId", place.group},     {"guildId", camp.side["guildId"]},          {"assist", camp.assist},
        {"guildAssist", camp.guildAssist}, {"armys", camp.armys.list()}, {"countryArmys", camp.countryArmys.list()}, {"qiXieNum", me.of<GuildStore>().engines}};
  });
  on("UpdateAssist", [](Player& me, const Value& ask) {
    WarCamp& camp = led(me, ask);
    // Only a switch that the request names is changed; the other keeps its value.
    if (ask.has("assist")) camp.assist = ask["assist"].truthy();
    if (ask.has("guildAssist")) camp.guildAssist = ask["guildAssist"].truthy();
    // Helpers may stay as long as either switch is on. When both are off, the loop below sends
    // them away.
    if (camp.assist || camp.guildAssist) return;
    // Walks over a list made beforehand, because remove changes camp.users during the loop.
    for (const Value all = camp.users.list(); auto& user : all.items())
      if (user.has("isForeign")) camp.users.remove(user["userId"]);
  });
  on("InvoteWar", [](Player& me, const Value& ask) {
    WarCamp& camp = led(me, ask);
    const Value person = me.world.of<Crowd>().find({}, ask["userName"]);
    if (person.isNothing()) throw Refusal("没有找到该玩家");
    // Both sides are checked: nobody may be signed up twice, on whichever side. If he comes from
    // country 2 and the side opposite the inviting one is of country 2, he is refused too.
    for (const int group : {1, 2}) {
      WarCamp* const side = day(me).camp(ask["cityId"].num(), group);
      if (side && side->users.find("userId", person["userId"])) throw Refusal("该玩家已报名");
      if (side && side != &camp && side->side["countryId"] == person["countryId"]) throw Refusal("该玩家无法参加该城战斗！");  // against his own country
    }
    // Stands after the checks on the person and before the add, so a refusal leaves the list as it
    // was.
    requireHelpersPlace(me, camp, ask["cityId"]);
    // The isForeign mark decides where he counts: requireHelpersPlace counts him, requirePlace
    // passes over him, and UpdateAssist removes by it.
    camp.users.add({{"userId", person["userId"]},
                    {"userName", person["userName"]},
                    {"power", person["power"]},
                    {"troopType", 1},
                    {"countryId", person["countryId"]},
                    {"guildName", person["guildName"]},
                    {"isForeign", 1}});
  });
  on("UserTrans", [](Player& me, const Value& ask) {
    // Anyone may change his own troop; changing another's needs the right to give orders.
    WarCamp& camp = isHimself(me, ask) ? own(me, ask) : led(me, ask);
    Value& user = camp.users[ask["userId"]];
    // Values outside the three troops are drawn in: 0 becomes 1 and 7 becomes 3.
    const int64_t troop = std::clamp<int64_t>(ask["troopType"].num(), 1, 3);
    // Helpers don't use up troop places. An unchanged troop isn't checked either, since he would
    // count against himself and be refused in a full one.
    if (!user.has("isForeign") && user["troopType"].num() != troop) requirePlace(me, camp, ask["cityId"], troop);
    user.set("troopType", troop);
  });
  on("UserKick", [](Player& me, const Value& ask) {
    // Leaving by himself goes through WarDay and needs no officer; an officer removes others
    // straight from the side's list.
    if (isHimself(me, ask)) return day(me).leave(ask["cityId"].num());
    led(me, ask).users.remove(ask["userId"]);
  });
  on("SetCountryArmy", [](Player& me, const Value& ask) {
    WarCamp& camp = led(me, ask);
    for (auto& wanted : ask["armys"].items()) {
      Value& free = camp.countryArmys[wanted["npcId"]];
      // The sum of free and placed soldiers stays the same. With 4 free and 6 placed there are 10:
      // a wish for 8 leaves 2 free, and a wish for 15 is cut to 10.
      const int64_t there = free["num"].num() + camp.armys.get(wanted["npcId"].num())["num"].num(), num = std::clamp<int64_t>(wanted["num"].num(), 0, there);
      free.set("num", there - num);
      // Copied so that the placed army has the other fields of the row while its num differs from
      // the free one.
      Value army = free;
      army.set("num", num);
      // An army of 0 isn't kept as an empty row but taken off the list.
      if (num) camp.armys.add(army);
      else camp.armys.remove(wanted["npcId"]);
    }
  });
  on("DelCountryArmy", [](Player& me, const Value& ask) {
    WarCamp& camp = led(me, ask);
    for (auto& id : ask["npcIds"].items()) {
      // Gives the soldiers back before the row is removed, as their number is known only from that
      // row.
      raise(camp.countryArmys[id], "num", camp.armys[id]["num"].num());
      camp.armys.remove(id);
    }
  });
  on("SetQiXie", [](Player& me, const Value& ask) {
    WarCamp& camp = led(me, ask);
    const int64_t num = ask["num"].num(), most = limit(me, ask["cityId"], "atkqixieNum", "qixieNum");
    auto& store = me.of<GuildStore>();
    // The number must be positive: a negative one would pass the limit below and add engines to
    // the store.
    if (num <= 0 || num > store.engines) throw Refusal("可用器械不足");
    // The limit holds for the total on the side. If 3 are there and 5 are allowed, 3 more make 6
    // and are refused.
    if (camp.side["qiXieCurNum"].num() + num > most) throw Refusal("器械不能超过上限:" + std::to_string(most));
    // Taken from the guild's store only after both checks. The new total on the side then sets the
    // engine places in requirePlace.
    store.engines -= num;
    return Value{{"cityId", ask["cityId"]}, {"qiXieCurNum", raise(camp.side, "qiXieCurNum", num)}};
  });
  on("UpdateNotice", [](Player& me, const Value& ask) {
    led(me, ask).side.set("notice", ask["notice"]);
    return Value{{"notice", ask["notice"]}};
  });

  on("GetCountryWarInfo", [](Player& me, const Value&) { return day(me).info(); });
  on("GetCountryWarList", [](Player& me, const Value&) { return day(me).list(); });
  on("GetRealTimeWar", [](Player& me, const Value&) { return day(me).pass(); });
  on("GetWarRealTimeRank", [](Player& me, const Value&) {
    Value::List ranks;
    const auto add = [&](const Value& who, int64_t score) {
      // Who has no score isn't ranked, so the player appears only after earning something at the
      // pass today.
      if (score) ranks.push_back({{"userName", who["userName"]}, {"activeSorce", score}, {"countryId", who["countryId"]}});
    };
    // The 25 people 2001 to 2025 get base scores falling by 27, from 980 to 332, which byNow turns
    // into the present ones.
    for (int64_t i = 0; i < 25; i++) add(me.world.of<Crowd>().people.get(2001 + i), byNow(980 - i * 27));
    add(me.user, me.of<Deeds>().today("AtPass"));
    // A stable sort keeps equal scores in the order of adding, so the player, added last, stands
    // behind others with the same score.
    std::stable_sort(ranks.begin(), ranks.end(), [](auto& a, auto& b) { return a["activeSorce"].num() > b["activeSorce"].num(); });
    return answerWith("ranks", Value::list(ranks));
  });
  on("ExitCountryWarShortcut", [](Player&, const Value&) {});

  on("GetWarInvote", [](Player& me, const Value&) {
    // The day's list is made on asking, so this has to come before the rows are read.
    me.of<Invitations>().refresh(me);
    const auto& rows = me.of<Invitations>().rows;
    return answerWith("msgs", rows.list());
  });
  on("DelInvote", [](Player& me, const Value& ask) {
    auto& rows = me.of<Invitations>().rows;
    // Without an id the whole list is emptied. The stored day stays as it is, so refresh doesn't
    // fill it again today.
    if (ask.has("id")) rows.remove(ask["id"]);
    else rows = Rows("id");
  });
});
}  // namespace
