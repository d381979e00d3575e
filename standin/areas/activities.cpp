// Gifts and activities.
#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
const Area activities([] {
  on("GetOnlineGift", [](Player&, const Value&) { return Value{{"level", 1}, {"nextAwdTime", deviceTime() + 120000}}; });
});
}  // namespace
