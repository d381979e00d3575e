// The vote of a country's officials on the guilds that hold its cities, and the contest of all guilds for those that it opens.
#include <algorithm>
#include <random>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/Government.h"
#include "standin/Guild.h"
#include "standin/Realm.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kDay = 24 * 60 * kMinute;

/// The vote on opening cities to other guilds. Times tell how far it is: it moves on whenever somebody looks.
struct CityVote {
  static constexpr int64_t kAgreed = 1, kRefused = 2;
  static constexpr int64_t kOffices = 3;  // general, chancellor and commandant vote
  static constexpr const char* kGift = "DonateResource";

  /// Who has no say in it finds some that are open; the starter's guilds have contended for a while.
  explicit CityVote(Player& me) { openByOthers(me, me.hasPast() ? kDay / 4 : 0); }
  static std::vector<int64_t> rightsOf(Player& me) {
    auto offices = officesOf(me);
    std::erase_if(offices, [](int64_t id) { return id > kOffices; });
    return offices;
  }
  static bool mayVote(Player& me) { return !rightsOf(me).empty(); }
  bool isOn() const { return voteEnd || openEnd || coldEnd; }

  /// Officials have agreed without him on cities, none of his guild: for a day all guilds of the country contend for them.
  void openByOthers(Player& me, int64_t ago = 0) {
    moveOn(me);
    if (isOn() || mayVote(me)) return;
    cities = Value();
    for (auto& [id, city] : me.of<Realm>().cities)
      if (city["countryId"] == me.user["countryId"] && !(city["guildName"] == me.user["guildName"])) cities.push(id);
    if (!cities.size()) return;
    begin(me, 0, deviceTime() - kMinute, 0);
    voteEnd = 0;
    looksOn = true;
    open(me, deviceTime() - ago, kDay);
  }
  void open(Player& me, int64_t time, int64_t span) {
    passed = true, seen = false;
    opened = time, lasts = span, openEnd = time + span;
    gifts = me.of<Deeds>().inAll(kGift);
  }

  /// One of three officials begins it; the others who are no players agree after 5 and 10 seconds.
  void begin(Player& me, int64_t creator, int64_t time, int64_t lasts) {
    const Value &country = me.user["countryId"], &own = me.user["userId"];
    officials = Rows("officeId");
    const auto add = [this](int64_t office, const Value& who) {
      officials.add({{"officeId", office}, {"userId", who["userId"]}, {"userName", who["userName"]}, {"icon", who["icon"]}, {"sts", 0}});
    };
    for (int64_t office = 1; office <= kOffices; office++)
      if (const Value who = officialOf(me, country.num(), office); !who.isNothing() && !(who["userId"] == own && officials.find("userId", own)))
        add(office, who);
    for (int64_t office = 1; office <= kOffices; office++)
      for (auto& [id, who] : me.world.of<Crowd>().people)  // somebody votes where nobody else holds it
        if (officials.get(office).isNothing() && who["countryId"] == country && !officials.find("userId", id)) add(office, who);
    for (auto& [id, one] : officials)
      if (!creator && !(one["userId"] == me.user["userId"])) creator = one["userId"].num();
    if (auto* one = officials.find("userId", creator)) one->set("sts", kAgreed);
    createdBy = creator;
    started = time;
    voteEnd = time + lasts;
    openEnd = coldEnd = 0;
  }
  /// The guilds that want a city, and how far each has come by what its members have given since it was opened.
  Value contest(Player& me, int64_t cityId) const {
    constexpr int64_t kForAGift = 10;
    Value standings;
    for (auto& guild : guildsIn(me, me.user["countryId"].num())) {
      const bool his = guild["guildId"] == me.user["guildId"];
      std::mt19937 zeal(unsigned(guild["guildId"].num() * cityId + dayOf(opened)));  // for this city
      const int64_t each = std::uniform_int_distribution(2, 6)(zeal);
      int64_t given = lasts ? (guild["memberNum"].num() - his) * each * std::min(deviceTime() - opened, lasts) / lasts : 0;
      if (his) given += me.of<Deeds>().inAll(kGift) - gifts;
      standings.push({{"guildId", guild["guildId"]}, {"guildName", guild["guildName"]}, {"num", given * kForAGift}});
    }
    return standings;
  }
  /// Each of the chosen cities goes to the guild that leads there.
  void settle(Player& me) {
    for (auto& id : cities.items()) {
      const Value standings = contest(me, id.num());
      const auto first = std::ranges::max_element(standings.items(), {}, [](auto& guild) { return guild["num"].num(); });
      if (Value& city = me.of<Realm>().cities[id]; first != standings.items().end() && (*first)["num"].num() && city["countryId"] == me.user["countryId"])
        city.set("guildName", (*first)["guildName"]);
    }
  }
  /// When something comes of it, though nobody looks; or 0.
  int64_t next() const { return voteEnd ? voteEnd : openEnd; }
  void moveOn(Player& me) {
    if (looksOn && mayVote(me)) looksOn = false, openEnd = coldEnd = 0;  // he has come into office: now it's up to him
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
      if (passed) open(me, voteEnd, kMinute);
      else coldEnd = voteEnd + kMinute;
      voteEnd = 0;
    }
    if (openEnd && now >= openEnd) settle(me), coldEnd = std::exchange(openEnd, 0) + kMinute;
    if (!coldEnd || now < coldEnd) return;
    coldEnd = 0;
    if (createdBy == me.user["userId"].num() && mayVote(me)) begin(me, 0, now, kMinute / 2);  // now another one wants it, and asks the player
  }
  Value told(Player& me) {
    moveOn(me);
    seen = true;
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
    if (cities.size() && isOn()) view.set("openCityIds", cities);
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
  int64_t opened = 0, lasts = 0, gifts = 0;  // since when all contend, how long, and what he had given before
  bool passed = false, looksOn = false, seen = false;
  KEPT(officials, cities, started, createdBy, voteEnd, openEnd, coldEnd, opened, lasts, gifts, passed, looksOn, seen)
};

const Area cityVote([] {
  atTime([](Player& me) { return me.find<CityVote>() ? me.find<CityVote>()->next() : 0; }, [](Player& me) { me.of<CityVote>().moveOn(me); });
  atMidnight([](Player& me) {
    constexpr int64_t kThursday = 4, kSunday = 7;
    if (weekday() == kThursday || weekday() == kSunday) me.of<CityVote>().openByOthers(me);
  });
  activityStatus("warOpenStatus", [](Player& me) {
    constexpr int64_t kNew = 1, kSeen = 2;
    const auto* vote = me.find<CityVote>();
    return vote && vote->openEnd && !vote->seen ? kNew : kSeen;
  });
  on("GetWarOpenAct", [](Player& me, const Value&) { return me.of<CityVote>().told(me); });
  on("StartWarOpenAct", [](Player& me, const Value& ask) {
    auto& vote = me.of<CityVote>();
    vote.moveOn(me);
    if (!CityVote::mayVote(me) || vote.isOn() || !ask["voteCityIds"].size()) throw Refusal("现在不能发起投票");
    for (auto& id : ask["voteCityIds"].items())
      if (!(me.of<Realm>().cities[id]["countryId"] == me.user["countryId"])) throw Refusal(1000);
    vote.cities = ask["voteCityIds"];
    vote.begin(me, me.user["userId"].num(), deviceTime(), 15 * kSecond);
  });
  on("VoteWarOpen", [](Player& me, const Value&) { return me.of<CityVote>().answer(me, CityVote::kAgreed); });
  on("RefuseWarOpen", [](Player& me, const Value&) { return me.of<CityVote>().answer(me, CityVote::kRefused); });
});
}  // namespace
