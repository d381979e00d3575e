// What lies behind a player for whom single values were chosen.
#include "standin/Crowd.h"
#include "standin/Requests.h"

namespace {
/// He has won the normal campaign up to that stage, with all that its tables give.
void winUntil(Player& me, int64_t last) {
  const auto stamina = me.user["hpPoint"];
  for (auto stage : tables.requireConfig("config/Data/main/riskscene")) {
    const auto id = stage.num("Id");
    const auto chapter = tables.takeConfig("config/Data/main/riskparentscene", stage["parentId"]);
    if (chapter.num("type") != 1 || id > last) continue;
    me.gain("honor", tables.takeConfig("config/Data/main/risksceneexp", me.user["usrLv"].toText() + "_" + stage.text("expType")).num("userExp"));
    me.open(stage.num("dropPackId"));
    if (id % 100 != 10) continue;
    for (auto award : {chapter["award1"], chapter["award2"], chapter["award3"], chapter["passDropEntId"]}) me.open(award.num());
  }
  me.user.set("hpPoint", stamina);
}

const Area begin([] {
  atBegin([](Player& me) {
    if (me.choice("as").text() == "newcomer") winUntil(me, me.choice("maxSceneId_1").num());
    if (const auto level = me.choice("vipLv"); level.num()) me.user.set("payPoint", tables.takeConfig("config/Data/main/VipLv", level)["needCash"]);
    if (const auto post = me.choice("guildPost").num()) {
      const Value& mate = me.world.of<Crowd>().people.get(post == 1 ? 2001 : 2004);  // the guild that he leads holds cities
      for (auto name : {"guildId", "guildName"}) me.user.set(name, mate[name]);
    }
  });
});
}  // namespace
