// How far the new-player guide has led somebody.
#include "standin/Requests.h"

namespace {
/// What the first contest brings: books with which he learns how heroes are taught, and a rank that lets them learn.
void award(Player& me) {
  me.gain("honor", 172);
  me.gain(ent::jingyanshu1, 10);
  me.gain(ent::jingyanshu2, 4);
}

const Area guide([] {
  on("SetGuideStep", [](Player& me, const Value& ask) { me.user.set("stepId", ask["guideStepId"]); });
  on("UserGuideSmallSetp", [](Player&, const Value&) {});
  on("GainGuideItem", [](Player& me, const Value&) { award(me); });
  atBegin([](Player& me) {
    if (me.choice("as").text() != "newcomer" || !me.user["maxSceneId_1"].num()) return;
    const auto stamina = me.user["hpPoint"];
    award(me);  // he was led until there
    me.user.set("hpPoint", stamina);
  });
});
}  // namespace
