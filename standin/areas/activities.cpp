// Gifts and activities.
#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
/// The next reward for time online, and when it is due if he stays.
struct OnlineGift {
  int64_t level = 0, due = 0;
  KEPT(level, due)
  OnlineGift() { goOn(deviceTime()); }
  void renew(Player& me) { level = 0, goOn(me.seen); }
  Row award(int64_t id) const { return tables.takeConfig("config/Data/goods/OnlineAward", id); }
  void goOn(int64_t from) {
    const auto next = award(level + 1);
    due = next ? from + 1000 * (next.num("needSecond") - award(level).num("needSecond")) : 0;
    level = next ? level + 1 : -1;
  }
  Value told() const { return {{"level", level}, {"nextAwdTime", due}}; }
};

const Area activities([] {
  atMidnight(&OnlineGift::renew);
  atLogin([](Player& me) {  // while he was away the time stood still
    if (auto* gift = me.find<OnlineGift>(); gift && gift->due) gift->due += deviceTime() - me.seen;
  });
  on("GetOnlineGift", [](Player& me, const Value&) { return me.of<OnlineGift>().told(); });
  on("RewardOnlineGift", [](Player& me, const Value&) {
    auto& gift = me.of<OnlineGift>();
    if (gift.level < 0 || deviceTime() < gift.due) throw Refusal(1000);
    me.open(gift.award(gift.level).num("dropPackId"));
    gift.goOn(gift.due);  // he has been online since
    return gift.told();
  });
});
}  // namespace
