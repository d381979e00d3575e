// Builders for hire and on trial, and those who come with the king's level.
#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Guild.h"
#include "standin/Requests.h"

namespace {
// Keeps the rows of a king's builders in step with his level, his guild and the clock, and answers
// requests to hire or try one. The `status` of a row decides what happens to it: a hire or a trial
// sets kTimed with an `expire` one day ahead, and sendHome ends it. That runs after a change and
// at the time nextToGo names, and both rely on restsForATime to tell who may leave. Speeds in the
// rows already hold the guild's share, whose sum Masons remembers.
enum : int64_t { kActive = 0, kLocked, kTrialOffered, kTimed, kTrialOver };  // `status`
enum : int64_t { kHired = 2, kNoble = 3, kSecond = 4 };                      // `builderType`
constexpr int64_t kDay = 86400000, kSecondFrom = 15, kNobleFrom = 5;

Value staff(Player& me) { return {{"builderinfo", {{"casBList", me.builders.list()}}}}; }

/// What the guild's technology has added to every builder's speed.
struct Masons {
  // The share that is already in the rows, so that a change adds only the difference: with 5 given
  // and an effect of 8 now, each builder gets 3 more.
  int64_t speed = 0;
  KEPT(speed)
};

/// His friends, as builders. Each day others of them work elsewhere.
Value friends(Player& me) {
  Value all = Value::list();
  const Value known = handlers()["GetFriendList"](me, {}).body;
  // Id plus day decides who is away: a sum of 2024 divides by 4 and gives `employ` 1, while 2025
  // gives 0. Level 50 makes a speed of 10 + 16 = 26.
  for (auto& one : known["friendList"].items())
    if (const auto id = one["userId"].num(), level = one["userLevel"].num(); one["userId"] != me.user["userId"])
      all.push({{"userId", id},
                {"userName", one["userName"]},
                {"icon", one["icon"]},
                {"speed", 10 + level / 3},
                {"userLv", level},
                {"employ", (id + dayNow()) % 4 ? 0 : 1}});
  return all;
}

/// Who is asked: a friend, or a builder of the table.
Value candidate(Player& me, const Value& id) {
  // The table is asked first, so an id that it knows is never looked up among the friends.
  if (const Row own = tables.takeConfig("config/Data/SysBuilder", id))
    return {{"userName", own["builderName"]}, {"icon", own["iconPath"]}, {"speed", own["speed"]}, {"userLv", own["level"]}};
  for (auto& one : friends(me).items())
    if (one["userId"] == id && !one["employ"].truthy()) return one;
  throw Refusal(1000);
}

bool restsForATime(const Value& builder) { return builder["status"].num() == kTimed && !builder.has("buiId"); }
/// Who is there for a time goes when it is over, or with the building that he is at by then.
void sendHome(Player& me) {
  for (auto& [id, builder] : me.builders) {
    if (!restsForATime(builder) || builder["expire"].num() > deviceTime()) continue;
    builder.remove("expire");
    // kTrialOver is not kTrialOffered, so FreeUseBuilder refuses a second trial.
    builder.set("status", builder["builderType"].num() == kNoble ? kTrialOver : kLocked);
  }
}
// Gives 0 if nobody rests for a time. Builders at work are left out, since sendHome would pass
// them over at that moment anyway.
int64_t nextToGo(Player& me) {
  int64_t next = 0;
  for (auto& [id, builder] : me.builders)
    if (const auto time = builder["expire"].num(); time && restsForATime(builder)) next = next ? std::min(next, time) : time;
  return next;
}

const Area builders([] {
  atChange([](Player& me) {
    auto& given = me.of<Masons>().speed;
    const auto more = guildEffect(me, "BUILD_SPEED") - given;
    given += more;
    for (auto& [id, builder] : me.builders) {
      const auto type = builder["builderType"].num(), status = builder["status"].num();
      if (more) raise(builder, "speed", more);
      if (type == kSecond && status == kLocked && me.user["usrLv"].num() >= kSecondFrom) builder.set("status", kActive);
      // A trial still running becomes a stay for good. This comes before sendHome, which then no
      // longer finds him kTimed.
      if (type == kNoble && status != kActive && me.user["vipLv"].num() >= kNobleFrom) builder.set("status", kActive), builder.remove("expire");
    }
    sendHome(me);
  });
  atTime(nextToGo, sendHome);
  on("GetFriendBuilders", [](Player& me, const Value&) { return answerWith("friends", friends(me)); });
  on("HireFriendBuilder", [](Player& me, const Value& ask) {
    if (const auto* old = me.builders.find("builderType", kHired); old && (old->has("buiId") || (*old)["expire"].num() > deviceTime())) throw Refusal(1000);
    const Value who = candidate(me, ask["userId"]);
    // The guild's share goes in at once, because later changes bring only differences: a friend of
    // level 30 with a share of 5 starts at 20 + 5 = 25.
    me.builders.add(
        {{"casBuilderId", 4},
         {"builderId", ask["userId"]},
         {"builderType", kHired},
         {"status", kTimed},
         {"expire", deviceTime() + kDay},
         {"speed", who["speed"].num() + me.of<Masons>().speed},
         {"level", who["userLv"]},
         {"name", who["userName"]},
         {"icon", who["icon"]}});
    return staff(me);
  });
  on("FreeUseBuilder", [](Player& me, const Value&) {
    auto* builder = me.builders.find("builderType", kNoble);
    if (!builder || (*builder)["status"].num() != kTrialOffered) throw Refusal(1000);
    builder->set("status", kTimed);
    builder->set("expire", deviceTime() + kDay);
  });
});
}  // namespace
