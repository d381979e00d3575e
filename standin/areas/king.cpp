// The king's name, face, words and country.
#include "engine/Clock.h"
#include "standin/Guild.h"
#include "standin/Profile.h"
#include "standin/Requests.h"

namespace {
/// The pill that a face belongs to; none for his own ones.
Row pillOf(const Value& icon) { return tables.takeConfig("config/Data/main/UserIconTemp", std::atoll(icon.toText().c_str())); }

/// A famous general's face stays on for as long as his pill works.
void endDisguise(Player& me) {
  const Row pill = pillOf(me.user["icon"]);
  if (!pill || pill["entId"] == me.user["iconItemId"]) return;
  const auto& face = me.of<Profile>().face;
  me.user.set("icon", face.empty() ? tables.takeConfigByProperty("config/Data/main/icontemplate", "sex", me.user["sex"]).at(0)["id"].toText() : face);
}

const Area king([] {
  atChange(endDisguise);
  on("ChangeUserName", [](Player& me, const Value& ask) {
    requireFreeName(me.world, ask["userName"]);
    me.pay(ent::gaimingka, 1);
    me.user.set("userName", ask["userName"]);
    return Value{{"userName", ask["userName"]}};
  });
  on("ChangeUserIcon", [](Player& me, const Value& ask) {
    const Row pill = pillOf(ask["id"]);
    if (pill && !(pill["entId"] == me.user["iconItemId"])) throw Refusal("无法使用该易容丹头像");
    if (!pillOf(me.user["icon"])) me.of<Profile>().face = me.user["icon"].text();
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
    if (me.user["guildId"].num()) throw Refusal("请先退出公会！");  // it stays with its country
    if (profile.flag == 1) me.pay(ent::zhuanguoling, 1);
    profile.flag = 1, profile.time = deviceTime() + kRest;
    me.user.set("countryId", ask["countryId"]);
    return Value{{"countryId", ask["countryId"]}, {"time", profile.time}};
  });
});
}  // namespace
