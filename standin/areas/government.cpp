// Offices of the countries: who holds them, the election, and what they have to give.
#include "standin/Government.h"

#include <algorithm>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/Guild.h"
#include "standin/Paper.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace {
constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kDay = 24 * 60 * kMinute;
enum Office { General = 1, Chancellor, Commandant, Governor, Adviser };
constexpr int64_t kElected[] = {Chancellor, Commandant};

Value holderOf(int64_t officeId, const Value& who) {
  return {{"officeId", officeId}, {"userId", who["userId"]}, {"userName", who["userName"]}, {"guildName", who["guildName"]}, {"icon", who["icon"]}};
}

/// Somebody by his id, the player himself too.
Value personBy(Player& me, const Value& userId) { return userId == me.user["userId"] ? personOf(me) : me.world.of<Crowd>().people.get(userId.num()); }

/// Who leads a guild.
Value leaderOf(Player& me, const Value& guild) {
  return guild["leaderName"] == me.user["userName"] ? personOf(me) : me.world.of<Crowd>().find({}, guild["leaderName"]);
}

/// Vacant offices that aren't elected go to who has done most in the season's wars; leaders of guilds stand for the others.
void appoint(Player& me, int64_t country, Rows& offices, bool himToo) {
  for (int64_t type = 1; const int64_t office : {General, Governor, Adviser})
    for (const Value ranks = seasonRanks(me, type++); auto& rank : ranks.items()) {
      const Value who = personBy(me, rank["userId"]);
      const bool may = who["userId"] == me.user["userId"] ? himToo : who["guildPostId"].num() != Guild::kLeader;
      if (may && offices.get(office).isNothing() && who["countryId"].num() == country && !offices.find("userId", who["userId"]))
        offices.add(holderOf(office, who));
    }
}

/// The officials of a country in whose elections he had no part: its greatest guilds have won them.
Rows officialsOf(Player& me, int64_t country) {
  Rows offices("officeId");
  for (size_t place = 0; auto& guild : guildsIn(me, country))
    if (place < std::size(kElected)) offices.add(holderOf(kElected[place++], leaderOf(me, guild)));
  appoint(me, country, offices, false);
  return offices;
}

/// The election for an office.
struct Ballot {
  int64_t left = 10;                 // votes that the player may give
  std::map<int64_t, int64_t> votes;  // by guild
  KEPT(left, votes)
};

/// The government of the player's country as he finds it.
struct Government {
  explicit Government(Player& me) {
    constexpr const char* kNames[] = {"青州兵", "丹阳兵", "虎豹骑", "白毦兵", "无当飞军"};
    for (int64_t i = 0; i < 25; i++)
      armies.add({{"npcId", 90001 + i}, {"name", kNames[i % 5] + std::to_string(i / 5 + 1) + "营"}, {"num", 3000 + i * 150}, {"level", 30 + i}});
    voteEnd = deviceTime() + 6 * 60 * kMinute;
    follow(me);
    if (const auto own = me.choice("office").num()) hold(own, personOf(me));
  }
  /// Whether he has founded his guild himself: it begins with nothing.
  static bool isNew(Player& me) { return !me.hasPast() && me.user["guildId"].num() && me.of<Guild>().founded; }
  /// Names and faces may have changed, and he may have come to another guild. One that the starter leads has won the chancellor's office;
  /// others have yet to be elected.
  void follow(Player& me) {
    if (const int64_t now = me.user["countryId"].num(); std::exchange(country, now) != now) enter(me);
    const size_t held = offices.size();
    for (const Value all = offices.list(); auto& office : all.items()) {
      const Value who = personBy(me, office["userId"]);
      if (who["countryId"].num() == country) hold(office["officeId"].num(), who);
      else offices.remove(office["officeId"]);  // older games had others' people, too
    }
    if (offices.size() < held) fill(me);
    for (auto& [id, army] : armies)
      if (army["guildId"].num() && army["guildId"] == me.user["guildId"]) army.set("guildName", me.user["guildName"]);
    for (auto& [post, rate] : rates) rate = std::min(rate, kMostPay);  // older games had no limit
    if (guild == me.user["guildId"].num()) return;
    guild = me.user["guildId"].num();
    for (auto& [id, army] : armies) give(me, army, army["guildId"].num());  // he may have dissolved the last one
    guildSilver = isNew(me) ? 0 : kGuildSilver;
    rates = kRates;
    if (me.hasPast() && me.user["guildPost"].num() == Guild::kLeader) hold(Chancellor, personOf(me));
  }

  /// A country has its own officials, but for a commandant while its guilds vote, and one of these has armies.
  void enter(Player& me) {
    constexpr int kGiven = 12;
    offices = officialsOf(me, country);
    if (voteEnd) offices.remove(Commandant), call(me, voteEnd);
    const auto guilds = guildsIn(me, country);
    const Value armed = me.user["guildId"].num() && !isNew(me) ? me.user["guildId"] : guilds.empty() ? Value() : guilds[0]["guildId"];
    for (int i = 0; auto& [id, army] : armies) give(me, army, i++ < kGiven ? armed.num() : 0);
  }

  void hold(int64_t officeId, const Value& who) { offices.add(holderOf(officeId, who)); }
  /// The guild of who holds an office, or 0.
  int64_t guildIn(Player& me, int64_t officeId) const { return personBy(me, offices.get(officeId)["userId"])["guildId"].num(); }
  /// Has the guilds vote for the offices that nobody holds. A third of their members have done so, fewer for whoever has the other office
  /// or leads there; the player's own votes may turn it.
  void call(Player& me, int64_t end) {
    constexpr int64_t kWavering = 6, kFewer = 7;
    voteEnd = end;
    int64_t served = std::max(guildIn(me, Chancellor), guildIn(me, Commandant));
    for (const int64_t office : kElected) {
      if (!offices.get(office).isNothing()) continue;
      ballots[office] = {};
      auto& votes = ballots[office].votes;
      for (auto& card : guildsIn(me, country)) {
        const int64_t guild = card["guildId"].num();
        votes[guild] = std::max<int64_t>(0, card["memberNum"].num() / 3 + me.world.chance(0, kWavering) - (guild == served ? kFewer : 0));
      }
      if (!votes.empty()) served = std::ranges::max_element(votes, {}, [](auto& guild) { return guild.second; })->first;
    }
  }
  /// For eight hours the guilds vote on two of the vacant offices. The others are for who has done most in the season's wars.
  void fill(Player& me) {
    appoint(me, country, offices, true);
    for (auto& [id, army] : armies) give(me, army, army["guildId"].num());  // its guild may be gone
    call(me, deviceTime() + 8 * 60 * kMinute);
  }
  /// The terms end each Monday at ten.
  void renew(Player& me) {
    offices = Rows("officeId");
    fill(me);
    termEnd = nextMonday();
  }
  static int64_t nextMonday() {
    constexpr int64_t kWeek = 7 * 24 * 60 * kMinute, kFirst = (4 * 24 + 10 - 8) * 60 * kMinute;  // 1970 began on a Thursday
    return deviceTime() + kWeek - (deviceTime() - kFirst) % kWeek;
  }
  /// What was given out comes back in a day: food until the stores of its cities are full, and engines.
  void supply(int64_t stores) {
    constexpr int64_t kDays = 4;  // to fill them
    const Row war = tables.takeConfig("config/Data/battle/WarConf", 1);
    food = std::max(food, std::min(food + stores / kDays, stores));
    engines = std::max(engines, std::min(engines + kDay / kSecond / war.num("perSeconds") * war.num("qiXieNum"), war.num("maxQiXieNum")));
  }
  static void give(Player& me, Value& army, int64_t guildId) {
    army.remove("guildId");
    army.remove("guildName");
    for (auto& card : guildsIn(me, me.user["countryId"].num()))
      if (card["guildId"].num() == guildId) army.set("guildId", guildId), army.set("guildName", card["guildName"]);
  }
  Value armyView() const {
    Value view{{"countryArmys", armies.list()}, {"power", 186000}, {"hp", 520000}, {"qiXieNum", engines}};
    if (armyTime) view.set("entTime", armyTime);
    if (engineTime) view.set("qiXieEndTime", engineTime);
    return view;
  }
  /// The player's offices; 0 is none.
  std::vector<int64_t> officesOf(const Player& me) const {
    std::vector<int64_t> own;
    for (auto& [id, office] : offices)
      if (office["userId"] == me.user["userId"]) own.push_back(id);
    return own;
  }

  static constexpr int64_t kGuildSilver = 125000, kMostPay = 2000;  // for each member
  static inline const std::map<int64_t, int64_t> kRates{{1, 200}, {2, 150}, {3, 100}, {4, 50}, {5, 20}};
  Rows offices{"officeId"}, armies{"npcId"};
  int64_t silver = 600000, food = 900000, engines = 40, armyTime = 0, engineTime = 0;
  int64_t guild = 0, country = 0;  // the player's
  int64_t voteEnd = 0, termEnd = nextMonday();
  std::map<int64_t, Ballot> ballots;  // by office
  int64_t guildSilver = kGuildSilver;  // what his guild has been given; food and engines are in its store
  std::map<int64_t, int64_t> rates = kRates;  // what each member gets, by post
  KEPT(offices, armies, silver, food, engines, armyTime, engineTime, guild, country, voteEnd, termEnd, ballots, guildSilver, rates)
};

Government& governmentOf(Player& me) {
  auto& state = me.of<Government>();
  state.follow(me);
  return state;
}

/// Who is in office in a country. All elect at the same time.
Rows officesIn(Player& me, int64_t country) {
  const auto& state = governmentOf(me);
  if (country == state.country) return state.offices;
  Rows offices = officialsOf(me, country);
  for (const int64_t office : kElected)
    if (state.voteEnd && state.offices.get(office).isNothing()) offices.remove(office);
  return offices;
}

Value countryOffice(Player& me, int64_t country) {
  auto& state = governmentOf(me);
  if (country != state.country) {
    Value reply{{"countryId", country}, {"silver", 420000}, {"food", 510000}, {"userOfficeList", officesIn(me, country).list()}};
    if (state.voteEnd) reply.set("voteEndTime", state.voteEnd);
    return reply;
  }
  Value reply{{"countryId", country}, {"silver", state.silver}, {"food", state.food}, {"userOfficeList", state.offices.list()}};
  if (const auto held = state.officesOf(me); !held.empty()) reply.set("myOfficeId", held[0]);
  if (state.voteEnd) reply.set("voteEndTime", state.voteEnd);
  for (auto [office, field] : {std::pair(Chancellor, "chengXiangGuildId"), {Commandant, "taiWeiGuildId"}})
    if (const int64_t guild = state.guildIn(me, office)) reply.set(field, guild);
  return reply;
}

Value candidates(Player& me, const Value& ask) {
  auto& ballot = governmentOf(me).ballots[ask["officeId"].num()];
  Value votes;
  for (auto& card : guildsIn(me, me.user["countryId"].num()))
    votes.push({{"guildIdl", card["guildId"]}, {"guildName", card["guildName"]}, {"vote", ballot.votes[card["guildId"].num()]}});
  return {{"votes", votes}, {"myVote", ballot.left}};
}

/// The votes are counted: offices go to the leaders of the guilds that have most.
void count(Player& me) {
  constexpr int64_t kNews = 10001;  // in the country's own
  auto& state = governmentOf(me);
  for (const int64_t office : kElected) {
    if (!state.offices.get(office).isNothing()) continue;
    const auto guilds = guildsIn(me, state.country);
    const auto first = std::ranges::max_element(guilds, {}, [&](auto& guild) { return state.ballots[office].votes[guild["guildId"].num()]; });
    if (first == guilds.end()) continue;
    const Value leader = leaderOf(me, *first),
                names{{"guild", (*first)["guildName"]}, {"username", leader["userName"]}, {"country", countryName(state.country)}};
    state.hold(office, leader);
    const auto event = office == Chancellor ? Paper::NewChancellor : Paper::NewCommandant;
    me.of<Paper>().tell(event, names);
    const Row words = tables.takeConfig("config/Data/main/worldeventtemplate", event);
    tellCountry(me, {{"eventId", kNews}, {"title", withNames(words.text("defaultTitle"), names)}, {"content", withNames(words.text("defaultContent"), names)}});
  }
}

Value allocate(Player& me, const Value& ask) {
  auto& state = governmentOf(me);
  int64_t silver = 0, food = 0;
  for (auto& part : ask["armyRes"].items()) silver += part["silver"].num(), food += part["food"].num();
  if (silver > state.silver || food > state.food) throw Refusal(Refusal::kShortage, "国家军资不足！");
  for (auto& part : ask["armyRes"].items())
    if (part["guildId"] == me.user["guildId"]) state.guildSilver += part["silver"].num(), me.of<GuildStore>().food += part["food"].num();
  state.silver -= silver;
  state.food -= food;
  return {{"res", {{"silver", state.silver}, {"food", state.food}}}};
}

/// The post by whose rate somebody is paid: officials have none of their own.
int64_t paidAs(const Value& post) { return post.num() == Guild::kOfficer ? Guild::kElder : post.num(); }

Value posts(Player& me) {
  std::map<int64_t, int64_t> members{{paidAs(me.user["guildPost"]), 1}};
  for (auto& [id, who] : me.world.of<Crowd>().people)
    if (who["guildId"] == me.user["guildId"]) members[paidAs(who["guildPostId"])]++;
  Value list;
  for (auto [post, rate] : governmentOf(me).rates) list.push({{"postId", post}, {"num", members[post]}, {"rate", rate}});
  return list;
}

/// What a city yields in a day: "60万".
int64_t incomeOf(int64_t cityId) {
  const std::string income = cityRow(cityId).text("des3");
  return std::atoll(income.c_str()) * (income.ends_with("万") ? 10000 : 1);
}

/// What his guild's cities bring it in a day, and what it gives its members.
int64_t guildIncome(Player& me) {
  int64_t income = 0;
  for (auto& [id, city] : me.of<Realm>().cities)
    if (city["countryId"] == me.user["countryId"] && city["guildName"] == me.user["guildName"]) income += incomeOf(id) / 10;
  return income;
}
int64_t payroll(Player& me) {
  int64_t pay = 0;
  for (const Value all = posts(me); auto& post : all.items()) pay += post["num"].num() * post["rate"].num();
  return pay;
}

/// The cities fill the treasuries, a tenth is for the guilds that hold them. His own guild then pays its members, if it has enough for all.
void payDay(Player& me) {
  constexpr int64_t kFood = 20000, kEngines = 12;  // with less it couldn't attack again
  const bool member = me.user["guildId"].num();
  int64_t country = 0, stores = 0;
  for (auto& [id, city] : me.of<Realm>().cities) {
    if (!(city["countryId"] == me.user["countryId"])) continue;
    country += incomeOf(id);
    stores += cityRow(id).num("foodMax");
  }
  fillTreasuries(me, country, member ? guildIncome(me) : 0);
  if (auto* state = me.find<Government>()) state->supply(stores);
  if (!member) return;
  if (const int64_t pay = payroll(me); pay <= guildSilver(me)) me.gain("silver", guildPay(me)), governmentOf(me).guildSilver -= pay;
  auto& store = me.of<GuildStore>();
  store.food = std::max(store.food, kFood), store.engines = std::max(store.engines, kEngines);
}

const Area government([] {
  atMidnight(payDay);
  atTime(&Government::voteEnd, count);
  atTime(&Government::termEnd, [](Player& me) { governmentOf(me).renew(me); });
  on("GetCountryOffice", [](Player& me, const Value& ask) { return countryOffice(me, ask["countryId"].num()); });
  on("GetVoteView", candidates);
  on("DoVote", [](Player& me, const Value& ask) {
    auto& state = governmentOf(me);
    const int64_t office = ask["officeId"].num();
    if (!state.voteEnd || !state.ballots.contains(office) || !state.offices.get(office).isNothing()) throw Refusal("投票已结束");
    auto& ballot = state.ballots[office];
    int64_t sum = 0;
    for (auto& part : ask["vote"].items()) {
      if (part["vote"].num() < 0 || !ballot.votes.contains(part["guildId"].num())) throw Refusal(1000);
      sum += part["vote"].num();
    }
    if (sum < 1 || sum > ballot.left) throw Refusal("您的选票不足");
    for (auto& part : ask["vote"].items()) ballot.votes[part["guildId"].num()] += part["vote"].num();
    ballot.left -= sum;
    return candidates(me, ask);
  });
  on("GetGuilds", [](Player& me, const Value&) {
    Value list;
    for (auto& card : guildsIn(me, me.user["countryId"].num()))
      list.push({{"guildIdl", card["guildId"]}, {"guildName", card["guildName"]}, {"leader", card["leaderName"]}, {"level", card["guildLv"]}});
    return answerWith("guilds", list);
  });
  on("AllocateArmyRessource", allocate);

  on("GetArmyView", [](Player& me, const Value&) { return governmentOf(me).armyView(); });
  on("ChangeCountryArmy", [](Player& me, const Value& ask) {
    auto& state = governmentOf(me);
    if (state.armyTime > deviceTime()) throw Refusal("调整冷却中，请稍后再试");
    for (auto& part : ask["countryArmys"].items()) Government::give(me, state.armies[part["npcId"]], part["guildId"].num());
    state.armyTime = deviceTime() + kMinute;
    return Value{{"view", state.armyView()}};
  });
  on("ChangeCountryQiXie", [](Player& me, const Value& ask) {
    auto& state = governmentOf(me);
    int64_t sum = 0;
    for (auto& part : ask["qiXies"].items()) sum += part["qiXie"].num();
    if (sum > state.engines) throw Refusal("攻城器械不足");
    for (auto& part : ask["qiXies"].items())
      if (part["guildId"] == me.user["guildId"]) me.of<GuildStore>().engines += part["qiXie"].num();
    state.engines -= sum;
    state.engineTime = deviceTime() + kMinute;
    return Value{{"qiXie", state.engines}};
  });

  on("GetAllocateGuildView", [](Player& me, const Value&) {
    auto& state = governmentOf(me);
    const auto& store = me.of<GuildStore>();
    Value view{{"silver", state.guildSilver}, {"food", store.food}, {"qieXie", store.engines}}, armies;
    for (auto& [id, army] : state.armies)
      if (army["guildId"].num() && army["guildId"] == me.user["guildId"]) armies.push(army);
    view.set("guildPosts", posts(me));
    if (armies.size()) view.set("armyInfo", {{"countryArmys", armies}});
    return view;
  });
  on("AllocateGuildResource", [](Player& me, const Value& ask) {
    for (auto& part : ask["guildPosts"].items()) {
      if (part["rate"].num() > Government::kMostPay) throw Refusal("军饷每人每日不得超过" + std::to_string(Government::kMostPay) + "银币！");
      governmentOf(me).rates[part["postId"].num()] = part["rate"].num();
    }
    return Value{{"guildPosts", posts(me)}};
  });

  on("GetGuildUsers", [](Player& me, const Value&) {
    Value list;
    const auto add = [&](const Value& who) {
      if (who["guildId"].num() && who["guildId"] == me.user["guildId"])
        list.push(
            {{"userId", who["userId"]}, {"userName", who["userName"]}, {"post", who["guildPostId"]}, {"icon", who["icon"]}, {"toewrLv", who["towerNum"]}});
    };
    add(personOf(me));
    for (auto& [id, who] : me.world.of<Crowd>().people) add(who);
    return answerWith("users", list);
  });
  on("AuthorizeOffice", [](Player& me, const Value& ask) {
    auto& state = governmentOf(me);
    const int64_t office = ask["officeId"].num();
    if (!ask["userId"].truthy()) {
      state.offices.remove(office);
      return Value{{"officeId", office}, {"userId", 0}};
    }
    const Value who = ask["userId"] == me.user["userId"] ? personOf(me) : me.world.of<Crowd>().people[ask["userId"]];
    state.offices.add(holderOf(office, who));
    return Value{{"officeId", office}, {"userId", who["userId"]}, {"userName", who["userName"]}, {"icon", who["icon"]}};
  });
});

}  // namespace

std::vector<int64_t> officesOf(Player& me) { return governmentOf(me).officesOf(me); }
Value officialOf(Player& me, int64_t countryId, int64_t officeId) { return officesIn(me, countryId).get(officeId); }
Value armiesOf(Player& me, int64_t guildId) {
  Value given = Value::list();
  for (auto& [id, army] : governmentOf(me).armies)
    if (army["guildId"].num() == guildId) given.push({{"npcId", id}, {"name", army["name"]}, {"num", 1}, {"power", army["level"].num() * kPowerOfLevel}});
  return given;
}
void fillTreasuries(Player& me, int64_t country, int64_t guild) {
  if (!guild && !me.find<Government>()) return;  // he has never looked at it
  auto& state = governmentOf(me);
  state.silver += country, state.guildSilver += guild;
}
int64_t guildSilver(Player& me) { return governmentOf(me).guildSilver; }
int64_t guildPay(Player& me) {
  const auto& state = governmentOf(me);
  const auto own = state.rates.find(paidAs(me.user["guildPost"]));
  return own == state.rates.end() || payroll(me) > state.guildSilver + guildIncome(me) ? 0 : own->second;
}
