// Offices of the countries: who holds them, the election, what they have to give, and their vote on the guilds that hold cities.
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
constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond;
enum Office { General = 1, Chancellor, Commandant, Governor, Adviser };
constexpr int64_t kElected[] = {Chancellor, Commandant};

Value holderOf(int64_t officeId, const Value& who) {
  return {{"officeId", officeId}, {"userId", who["userId"]}, {"userName", who["userName"]}, {"guildName", who["guildName"]}, {"icon", who["icon"]}};
}

/// Somebody by his id, the player himself too.
Value personBy(Player& me, const Value& userId) { return userId == me.user["userId"] ? personOf(me) : me.world.of<Crowd>().people.get(userId.num()); }

/// The election for an office.
struct Ballot {
  int64_t left = 10;                 // votes that the player may give
  std::map<int64_t, int64_t> votes;  // by guild
  KEPT(left, votes)
};

/// The government of the player's country as he finds it.
struct Government {
  explicit Government(Player& me) {
    const auto& people = me.world.of<Crowd>().people;
    for (auto [id, holder] : {std::pair(General, 2007), {Chancellor, 2001}, {Governor, 2010}, {Adviser, 2013}}) offices.add(holderOf(id, people.get(holder)));
    follow(me);
    if (const auto own = me.choice("office").num()) hold(own, personOf(me));
    call(me, deviceTime() + 6 * 60 * kMinute);
    constexpr const char* kNames[] = {"青州兵", "丹阳兵", "虎豹骑", "白毦兵", "无当飞军"};
    for (int64_t i = 0; i < 25; i++) {
      Value& army = armies.add({{"npcId", 90001 + i}, {"name", kNames[i % 5] + std::to_string(i / 5 + 1) + "营"}, {"num", 3000 + i * 150}, {"level", 30 + i}});
      if (i < 12) give(me, army, guild && !isNew(me) ? guild : 102);
    }
  }
  /// Whether he has founded his guild himself: it begins with nothing.
  static bool isNew(Player& me) { return !me.hasPast() && me.user["guildId"].num() && me.of<Guild>().founded; }
  /// Names and faces may have changed, and he may have come to another guild. One that the starter leads has won the chancellor's office;
  /// others have yet to be elected. In another country he has no office yet.
  void follow(Player& me) {
    if (const int64_t now = me.user["countryId"].num(); std::exchange(country, now) != now)
      for (const int64_t id : officesOf(me)) offices.remove(id);
    for (auto& [id, office] : offices) office = holderOf(id, personBy(me, office["userId"]));
    for (auto& [id, army] : armies)
      if (army["guildId"].num() && army["guildId"] == me.user["guildId"]) army.set("guildName", me.user["guildName"]);
    if (guild == me.user["guildId"].num()) return;
    guild = me.user["guildId"].num();
    guildSilver = isNew(me) ? 0 : kGuildSilver;
    rates = kRates;
    if (me.hasPast() && me.user["guildPost"].num() == Guild::kLeader) hold(Chancellor, personOf(me));
  }

  void hold(int64_t officeId, const Value& who) { offices.add(holderOf(officeId, who)); }
  /// The guild of who holds an office, or 0.
  int64_t guildIn(Player& me, int64_t officeId) const { return personBy(me, offices.get(officeId)["userId"])["guildId"].num(); }
  /// Has the guilds vote for the offices that nobody holds. Their members have done so; the player's own votes may turn it.
  void call(Player& me, int64_t end) {
    constexpr int64_t kWavering = 12;
    voteEnd = end;
    for (const int64_t office : kElected) {
      if (!offices.get(office).isNothing()) continue;
      ballots[office] = {};
      for (auto& card : guildCards(me)) ballots[office].votes[card["guildId"].num()] = card["memberNum"].num() + me.world.chance(0, kWavering);
    }
  }
  /// The terms end each Monday at ten; until six the guilds vote on two offices. The others are for who has done most in the season's wars.
  void renew(Player& me) {
    offices = Rows("officeId");
    for (int64_t type = 1; const int64_t office : {General, Governor, Adviser})
      for (const Value ranks = seasonRanks(me, type++); auto& who : ranks.items())
        if (who["countryId"] == me.user["countryId"] && !offices.find("userId", who["userId"])) {
          hold(office, personBy(me, who["userId"]));
          break;
        }
    call(me, deviceTime() + 8 * 60 * kMinute);
    termEnd = nextMonday();
  }
  static int64_t nextMonday() {
    constexpr int64_t kWeek = 7 * 24 * 60 * kMinute, kFirst = (4 * 24 + 10 - 8) * 60 * kMinute;  // 1970 began on a Thursday
    return deviceTime() + kWeek - (deviceTime() - kFirst) % kWeek;
  }
  static void give(Player& me, Value& army, int64_t guildId) {
    army.remove("guildId");
    army.remove("guildName");
    for (auto& card : guildCards(me))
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

  static constexpr int64_t kGuildSilver = 125000;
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

Value officesIn(Player& me, int64_t country) {
  auto& state = governmentOf(me);
  const int64_t own = me.user["countryId"].num();
  if (country != own) {
    Value reply{{"countryId", country}, {"silver", 420000}, {"food", 510000}};
    if (country != own % 3 + 1) return reply;  // the other one has nobody in office
    const auto& people = me.world.of<Crowd>().people;
    Value holders = Value::list({holderOf(General, people.get(2016)), holderOf(Commandant, people.get(2020)), holderOf(Adviser, people.get(2024))});
    if (state.voteEnd) reply.set("voteEndTime", state.voteEnd);
    else holders.push(holderOf(Chancellor, people.get(2028)));
    return reply.set("userOfficeList", holders), reply;
  }
  Value reply{{"countryId", own}, {"silver", state.silver}, {"food", state.food}, {"userOfficeList", state.offices.list()}};
  if (const auto held = state.officesOf(me); !held.empty()) reply.set("myOfficeId", held[0]);
  if (state.voteEnd) reply.set("voteEndTime", state.voteEnd);
  for (auto [office, field] : {std::pair(Chancellor, "chengXiangGuildId"), {Commandant, "taiWeiGuildId"}})
    if (const int64_t guild = state.guildIn(me, office)) reply.set(field, guild);
  return reply;
}

Value candidates(Player& me, const Value& ask) {
  auto& ballot = governmentOf(me).ballots[ask["officeId"].num()];
  Value votes;
  for (auto& card : guildCards(me))
    votes.push({{"guildIdl", card["guildId"]}, {"guildName", card["guildName"]}, {"vote", ballot.votes[card["guildId"].num()]}});
  return {{"votes", votes}, {"myVote", ballot.left}};
}

/// The votes are counted: offices go to the leaders of the guilds that have most.
void count(Player& me) {
  auto& state = governmentOf(me);
  for (const int64_t office : kElected) {
    if (!state.offices.get(office).isNothing()) continue;
    const auto& votes = state.ballots[office].votes;
    const auto winner = std::max_element(votes.begin(), votes.end(), [](auto& a, auto& b) { return a.second < b.second; });
    for (auto& card : guildCards(me)) {
      if (winner == votes.end() || card["guildId"].num() != winner->first) continue;
      if (card["leaderName"] == me.user["userName"]) state.hold(office, personOf(me));
      else state.hold(office, me.world.of<Crowd>().find({}, card["leaderName"]));
      me.of<Paper>().tell(office == Chancellor ? Paper::NewChancellor : Paper::NewCommandant,
                          {{"guild", card["guildName"]}, {"username", card["leaderName"]}, {"country", countryName(me.user["countryId"].num())}});
    }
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
  const std::string income = tables.takeConfig("config/Data/battle/WarCity", cityId).text("des3");
  return std::atoll(income.c_str()) * (income.ends_with("万") ? 10000 : 1);
}

/// The cities fill the treasuries, a tenth is for the guilds that hold them. His own guild then pays its members, if it has enough for all.
void payDay(Player& me) {
  constexpr int64_t kFood = 20000, kEngines = 12;  // with less it couldn't attack again
  const bool member = me.user["guildId"].num();
  int64_t country = 0, guild = 0, pay = 0;
  for (auto& [id, city] : me.of<Realm>().cities) {
    if (!(city["countryId"] == me.user["countryId"])) continue;
    country += incomeOf(id);
    if (member && city["guildName"] == me.user["guildName"]) guild += incomeOf(id) / 10;
  }
  fillTreasuries(me, country, guild);
  if (!member) return;
  for (const Value all = posts(me); auto& post : all.items()) pay += post["num"].num() * post["rate"].num();
  if (auto& silver = governmentOf(me).guildSilver; pay <= silver) silver -= pay, me.gain("silver", guildPay(me));
  auto& store = me.of<GuildStore>();
  store.food = std::max(store.food, kFood), store.engines = std::max(store.engines, kEngines);
}

const Area government([] {
  atMidnight(payDay);
  atTime(&Government::voteEnd, count);
  atTime(&Government::termEnd, [](Player& me) { governmentOf(me).renew(me); });
  on("GetCountryOffice", [](Player& me, const Value& ask) { return officesIn(me, ask["countryId"].num()); });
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
    for (auto& card : guildCards(me))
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
    for (auto& part : ask["guildPosts"].items()) governmentOf(me).rates[part["postId"].num()] = part["rate"].num();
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

/// The vote on opening cities to other guilds. Times tell how far it is: it moves on whenever somebody looks.
struct CityVote {
  static constexpr int64_t kAgreed = 1, kRefused = 2;

  /// Who has no say in it finds its outcome: two cities are open for a day.
  explicit CityVote(Player& me) {
    looksOn = !mayVote(me);
    if (!looksOn) return;
    begin(me, 0, deviceTime() - kMinute, 0);
    for (auto& [id, city] : me.of<Realm>().cities)
      if (city["countryId"] == me.user["countryId"]) cities.push(id);
    voteEnd = 0;
    openEnd = deviceTime() + 24 * 60 * kMinute;
    passed = true;
  }
  static std::vector<int64_t> rightsOf(Player& me) {
    auto offices = governmentOf(me).officesOf(me);
    std::erase_if(offices, [](int64_t id) { return id > Commandant; });
    return offices;
  }
  static bool mayVote(Player& me) { return !rightsOf(me).empty(); }

  /// One of three officials begins it; the others who are no players agree after 5 and 10 seconds.
  void begin(Player& me, int64_t creator, int64_t time, int64_t lasts) {
    auto& government = governmentOf(me);
    const auto& people = me.world.of<Crowd>().people;
    officials = Rows("officeId");
    bool there = false;
    for (const int64_t office : {General, Chancellor, Commandant}) {
      const Value& holder = government.offices.get(office)["userId"];
      const bool mine = holder == me.user["userId"];
      Value who = mine && there ? Value() : personBy(me, holder);
      if (who.isNothing()) who = people.get(2006 + office);  // somebody votes where nobody else holds it
      officials.add({{"officeId", office}, {"userId", who["userId"]}, {"userName", who["userName"]}, {"icon", who["icon"]}, {"sts", 0}});
      there |= mine;
    }
    for (auto& [id, one] : officials)
      if (!creator && !(one["userId"] == me.user["userId"])) creator = one["userId"].num();
    if (auto* one = officials.find("userId", creator)) one->set("sts", kAgreed);
    createdBy = creator;
    started = time;
    voteEnd = time + lasts;
    openEnd = coldEnd = 0;
  }
  /// The guilds that want a city, and how far each has come.
  static Value contest(Player& me, int64_t cityId) {
    Value standings;
    for (auto& card : guildCards(me))
      standings.push({{"guildId", card["guildId"]}, {"guildName", card["guildName"]}, {"num", card["guildId"].num() * cityId % 90}});
    return standings;
  }
  /// Each of the chosen cities goes to the guild that leads there. Where he only looks on nobody has chosen any.
  void settle(Player& me) {
    if (looksOn) return;
    for (auto& id : cities.items()) {
      const Value standings = contest(me, id.num());
      const auto& all = standings.items();
      const auto first = std::max_element(all.begin(), all.end(), [](auto& a, auto& b) { return a["num"].num() < b["num"].num(); });
      if (Value& city = me.of<Realm>().cities[id]; first != all.end() && city["countryId"] == me.user["countryId"])
        city.set("guildName", (*first)["guildName"]);
    }
  }
  /// When something comes of it, though nobody looks; or 0.
  int64_t next() const { return voteEnd ? voteEnd : openEnd; }
  void moveOn(Player& me) {
    if (looksOn && mayVote(me)) *this = CityVote(me);  // he has come into office
    if (auto* own = officials.find("userId", me.user["userId"]))
      for (auto field : {"userName", "icon"}) own->set(field, me.user[field]);
    const int64_t now = deviceTime();
    int64_t patience = 5 * kSecond;
    for (auto& [id, one] : officials)
      if (!one["sts"].num() && !(one["userId"] == me.user["userId"])) {
        if (now >= started + patience) one.set("sts", kAgreed);
        patience = 10 * kSecond;
      }
    if (voteEnd && now >= voteEnd) {
      passed = true;
      for (auto& [id, one] : officials) passed &= one["sts"].num() == kAgreed;
      (passed ? openEnd : coldEnd) = voteEnd + kMinute;
      voteEnd = 0;
    }
    if (openEnd && now >= openEnd) coldEnd = std::exchange(openEnd, 0) + kMinute, settle(me);
    if (!coldEnd || now < coldEnd) return;
    coldEnd = 0;
    if (createdBy == me.user["userId"].num() && mayVote(me)) begin(me, 0, now, kMinute / 2);  // now another one wants it, and asks the player
  }
  Value told(Player& me) {
    moveOn(me);
    Value citys, offices;
    for (auto& [id, city] : me.of<Realm>().cities) {
      if (!(city["countryId"] == me.user["countryId"])) continue;
      Value one{{"cityId", id}, {"defense", city["defense"]}, {"maxDefense", 250}, {"gds", contest(me, id)}};
      if (city.has("guildName")) one.set("guildName", city["guildName"]);
      citys.push(one);
    }
    for (const auto id : rightsOf(me)) offices.push(id);
    Value view{{"citys", citys}, {"suc", passed}, {"createUserId", createdBy}};
    if (offices.size()) view.set("officeIds", offices);
    if (cities.size()) view.set("openCityIds", cities);
    if (officials.size()) view.set("ofiUsers", officials.list());
    for (auto [name, time] : {std::pair("voteEndTime", voteEnd), {"endTime", openEnd}, {"coldTime", coldEnd}})
      if (time) view.set(name, time);
    return view;
  }
  Value answer(Player& me, int64_t status) {
    auto* own = officials.find("userId", me.user["userId"]);
    if (!own || (*own)["sts"].num() || deviceTime() >= voteEnd) throw Refusal("投票已结束");
    own->set("sts", status);
    if (status == kRefused) voteEnd = deviceTime();
    return {{"ofiUsers", officials.list()}};
  }

  Rows officials{"officeId"};
  Value cities;  // the chosen ones
  int64_t started = 0, createdBy = 0, voteEnd = 0, openEnd = 0, coldEnd = 0;
  bool passed = false, looksOn = false;
  KEPT(officials, cities, started, createdBy, voteEnd, openEnd, coldEnd, passed, looksOn)
};

const Area cityVote([] {
  atTime([](Player& me) { return me.find<CityVote>() ? me.find<CityVote>()->next() : 0; }, [](Player& me) { me.of<CityVote>().moveOn(me); });
  on("GetWarOpenAct", [](Player& me, const Value&) { return me.of<CityVote>().told(me); });
  on("StartWarOpenAct", [](Player& me, const Value& ask) {
    auto& vote = me.of<CityVote>();
    vote.moveOn(me);
    if (!CityVote::mayVote(me) || vote.voteEnd || vote.openEnd || vote.coldEnd || !ask["voteCityIds"].size()) throw Refusal("现在不能发起投票");
    vote.cities = ask["voteCityIds"];
    vote.begin(me, me.user["userId"].num(), deviceTime(), 15 * kSecond);
  });
  on("VoteWarOpen", [](Player& me, const Value&) { return me.of<CityVote>().answer(me, CityVote::kAgreed); });
  on("RefuseWarOpen", [](Player& me, const Value&) { return me.of<CityVote>().answer(me, CityVote::kRefused); });
});
}  // namespace

std::vector<int64_t> officesOf(Player& me) { return governmentOf(me).officesOf(me); }
Value officialOf(Player& me, int64_t countryId, int64_t officeId) {
  const Value offices = officesIn(me, countryId);
  for (auto& official : offices["userOfficeList"].items())
    if (official["officeId"].num() == officeId) return official;
  return {};
}
void fillTreasuries(Player& me, int64_t country, int64_t guild) {
  if (!guild && !me.find<Government>()) return;  // he has never looked at it
  auto& state = governmentOf(me);
  state.silver += country, state.guildSilver += guild;
}
int64_t guildSilver(Player& me) { return governmentOf(me).guildSilver; }
int64_t guildPay(Player& me) {
  const auto& rates = governmentOf(me).rates;
  const auto own = rates.find(paidAs(me.user["guildPost"]));
  return own == rates.end() ? 0 : own->second;
}
