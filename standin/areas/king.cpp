// The king's name, face, words and country.
#include "engine/Clock.h"
#include "standin/Guild.h"
#include "standin/Profile.h"
#include "standin/Requests.h"

namespace {
const Area king([] {
  on("ChangeUserName", [](Player& me, const Value& ask) {
    requireFreeName(me.world, ask["userName"]);
    me.pay(ent::gaimingka, 1);
    me.user.set("userName", ask["userName"]);
    return Value{{"userName", ask["userName"]}};
  });
  on("ChangeUserIcon", [](Player& me, const Value& ask) {
    me.user.set("icon", ask["id"].toText());
    return Value{{"icon", me.user["icon"]}};
  });
  on("ChangeSignature", [](Player& me, const Value& ask) {
    me.of<Profile>().sign = ask["signature"].text();
    return Value{{"signature", ask["signature"]}};
  });
  on("ChangeCountry", [](Player& me, const Value& ask) {
    constexpr int64_t kRest = 7 * 86400000;
    auto& profile = me.of<Profile>();
    if (profile.time > deviceTime() || ask["countryId"] == me.user["countryId"]) throw Refusal(1000);
    if (me.user["guildPost"].num() == Guild::kLeader) throw Refusal("会长不可转国，请先禅让或解散公会！");  // its cities stay where they are
    if (profile.flag == 1) me.pay(ent::zhuanguoling, 1);
    profile = {profile.sign, 1, deviceTime() + kRest};
    me.user.set("countryId", ask["countryId"]);
    return Value{{"countryId", ask["countryId"]}, {"time", profile.time}};
  });
});
}  // namespace
