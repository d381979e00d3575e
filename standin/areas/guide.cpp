// How far the new-player guide has led somebody.
#include "standin/Requests.h"

namespace {
const Area guide([] {
  on("SetGuideStep", [](Player& me, const Value& ask) { me.user.set("stepId", ask["guideStepId"]); });
  on("UserGuideSmallSetp", [](Player&, const Value&) {});
  on("GainGuideItem", [](Player& me, const Value&) { me.gain(ent::jingyanshu1, 5); });
});
}  // namespace
