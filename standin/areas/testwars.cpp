// The wars that developers set up by hand: rooms to join, from which a battle begins at any time.
#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/Realm.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace {
constexpr int64_t kJianye = 3, kLuoyang = 19, kXiangyang = 20;
constexpr int64_t kSoon = 20000;  // the battle for 襄阳 keeps those waiting who enter at once

// One room for each city. The fights flag is set by start and isn't reset; only a newly made room
// begins without it.
struct Room {
  std::string host;
  int64_t made;
  bool fights = false;
  Rows members{"userId"};
};

// The constructor fills two rooms from the crowd. A request may then join one, which starts it
// after a delay, or start a city at once; both ways end in start, which hands the battle to
// WarDay.
struct Rooms : MayBeLost {
  std::map<int64_t, Room> all;  // by city
  explicit Rooms(Player& me) {
    const auto& people = me.world.of<Crowd>().people;
    for (const int64_t city : {kLuoyang, kXiangyang}) {
      // The city also picks the host and the age: for 19 it is person 2020 and a room made 19
      // minutes ago.
      Room& room = all[city] = {people.get(2001 + city)["userName"].text(), deviceTime() - city * 60000};
      // Six people with consecutive ids, beginning with the host. Sides alternate between 1 and 2
      // while troops run 1, 2, 3, so the fourth gets side 2 and troop 1.
      for (int64_t n = 0; n < 6; n++) join(room, people.get(2001 + city + n), int(n % 2) + 1, n % 3 + 1);
    }
  }
  static void join(Room& room, const Value& person, int group, int64_t troop) {
    room.members.add({{"userId", person["userId"]}, {"userName", person["userName"]}, {"groupId", group}, {"troopType", troop}, {"power", person["power"]}});
  }
};

// A city without a name gives an empty text, by which TestStartCityWar refuses it.
std::string nameOf(int64_t cityId) { return cityRow(cityId).text("cityName"); }

Room& roomOf(Player& me, const Value& ask) {
  // Looked up with find, since the index operator would make an empty room for a closed one.
  const auto room = me.of<Rooms>().all.find(ask["cityId"].num());
  if (room == me.of<Rooms>().all.end()) throw Refusal("房间已关闭");
  return room->second;
}

Value told(Player& me, int64_t cityId) {
  // The room has to exist, as at throws otherwise; the handlers come here after roomOf or after
  // making it.
  const Room& room = me.of<Rooms>().all.at(cityId);
  return {{"status", room.fights}, {"res", {{"cityId", cityId}, {"citiName", nameOf(cityId)}, {"warList", room.members.list()}}}};
}

void start(Player& me, int64_t cityId) {
  Room& room = me.of<Rooms>().all.at(cityId);
  room.fights = true;
  // He needn't be a member: TestStartCityWar can begin a room that he never joined. His group is
  // then 0, and partOf in war.cpp chooses by the city.
  const Value& himself = room.members.get(me.user["userId"].num());
  // Only the battle for kXiangyang begins 20 seconds later; all others have the present moment as
  // their start.
  me.of<WarDay>().beginByHand(cityId, {deviceTime() + (cityId == kXiangyang ? kSoon : 0), int(himself["groupId"].num()), himself["troopType"].num()});
  me.push("TestStartCityWarMsg", {{"cityId", cityId}});
}

const Area testWars([] {
  on("TestGetAllCityWar", [](Player& me, const Value&) {
    Value wars = Value::list();
    for (auto& [city, room] : me.of<Rooms>().all)
      wars.push({{"cityId", city}, {"citiName", nameOf(city)}, {"status", room.fights}, {"userName", room.host}, {"createTime", room.made}});
    return Value{{"warList", wars}};
  });
  on("TestGetCityWarInfo", [](Player& me, const Value& ask) {
    // Called for its refusal alone, so that told doesn't meet a missing room.
    roomOf(me, ask);
    me.push("TestGetCityWarInfoMsg", {{"res", told(me, ask["cityId"].num())}});
  });
  on("TestCreateCityWar", [](Player& me, const Value&) {
    // Replaces a room that is already there, with its members and its fights flag. The maker joins
    // side 2 with troop 3.
    Room& room = me.of<Rooms>().all[kJianye] = {me.user["userName"].text(), deviceTime()};
    Rooms::join(room, personOf(me), 2, 3);
    return told(me, kJianye)["res"];
  });
  on("TestJoinCityWar", [](Player& me, const Value& ask) {
    Room& room = roomOf(me, ask);
    Rooms::join(room, personOf(me), int(ask["gourpId"].num()), 1);
    const int64_t city = ask["cityId"].num();
    // The battle begins five seconds after he joins, unless it already runs. The city is captured
    // by value because the request is gone by then, and the name lets TestQuitCityWar stop the
    // wait.
    if (!room.fights) me.later(5000, [city](Player& me) { start(me, city); }, "room");
    return told(me, city);
  });
  on("TestQuitCityWar", [](Player& me, const Value& ask) {
    roomOf(me, ask).members.remove(me.user["userId"]);
    // Without this the wait begun by joining would still start the battle after he has left.
    me.stop("room");
  });
  on("TestChangeTroop", [](Player& me, const Value& ask) {
    roomOf(me, ask).members[me.user["userId"]].set("troopType", std::clamp<int64_t>(ask["troopType"].num(), 1, 3));
    me.push("TestGetCityWarInfoMsg", {{"res", told(me, ask["cityId"].num())}});
  });
  on("TestStartCityWar", [](Player& me, const Value& ask) {
    const int64_t city = ask["cityId"].num();
    if (nameOf(city).empty()) throw Refusal(1000);
    // An existing room keeps its host and members. For another city an empty one is made, which
    // start needs because it looks it up with at.
    me.of<Rooms>().all.try_emplace(city, Room{me.user["userName"].text(), deviceTime()});  // the walk starts any of them
    start(me, city);
  });
  on("TestColseCityWar", [](Player& me, const Value& ask) {
    me.of<Rooms>().all.erase(ask["cityId"].num());
    return Value{{"cityId", ask["cityId"]}};
  });
});
}  // namespace
