// Builders for hire and on trial, and buildings that rise by themselves.
#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
enum : int64_t { kTrialOffered = 2, kTimed, kTrialOver };  // `status`
enum : int64_t { kHired = 2, kVip = 3 };                   // `builderType`
constexpr int64_t kMinute = 60000;

Value staff(Player& me) { return {{"builderinfo", {{"casBList", me.builders.list()}}}}; }

const Area builders([] {
  atTime(&Player::builders, "expire", [](Player&, Value& builder) {  // he goes, or later with the building he is at
    if (builder.has("buiId")) builder.set("expire", builder["finishTime"].num() + 1);
    else if (builder["builderType"].num() == kVip) builder.set("status", kTrialOver);
  });
  on("GetFriendBuilders", [](Player&, const Value&) {
    return Value{{"friends", Value::list({Value{{"userId", 2001}, {"userName", "关云长"}, {"icon", "2"}, {"speed", 24}, {"userLv", 40}, {"employ", 0}},
                                          Value{{"userId", 2002}, {"userName", "张翼德"}, {"icon", "3"}, {"speed", 28}, {"userLv", 52}, {"employ", 1}},
                                          Value{{"userId", 2003}, {"userName", "孙尚香"}, {"icon", "8"}, {"speed", 18}, {"userLv", 33}, {"employ", 0}}})}};
  });
  on("HireFriendBuilder", [](Player& me, const Value& ask) {
    if (const auto* old = me.builders.find("builderType", kHired); old && (old->has("buiId") || (*old)["expire"].num() > deviceTime())) throw Refusal(1000);
    const Row own = tables.takeConfig("config/Data/SysBuilder", ask["userId"]);
    me.builders.add({{"casBuilderId", 4}, {"builderId", ask["userId"]}, {"builderType", kHired}, {"status", kTimed}, {"expire", deviceTime() + kMinute},
                     {"speed", own ? own.num("speed") : 24}, {"level", own ? own.num("level") : 40}, {"name", own ? own.text("builderName") : "关云长"}, {"icon", "2"}});
    return staff(me);
  });
  on("FreeUseBuilder", [](Player& me, const Value&) {
    auto* builder = me.builders.find("builderType", kVip);
    if (!builder || (*builder)["status"].num() != kTrialOffered) throw Refusal(1000);
    builder->set("status", kTimed);
    builder->set("expire", deviceTime() + kMinute);
  });
});
}  // namespace
