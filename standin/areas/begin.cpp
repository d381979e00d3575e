// What lies behind a player for whom single values were chosen.
#include "standin/Crowd.h"
#include "standin/Requests.h"

namespace {
const Area begin([] {
  atBegin([](Player& me) {
    if (const auto level = me.choice("vipLv"); level.num()) me.user.set("payPoint", tables.takeConfig("config/Data/main/VipLv", level)["needCash"]);
    if (const auto post = me.choice("guildPost").num()) {
      const Value& mate = me.world.of<Crowd>().people.get(post == 1 ? 2001 : 2004);  // the guild that he leads holds cities
      for (auto name : {"guildId", "guildName"}) me.user.set(name, mate[name]);
    }
  });
});
}  // namespace
