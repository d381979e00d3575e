// Stamina and army orders grow back, one at a time.
#include "engine/Clock.h"
#include "standin/Requests.h"

namespace {
/// The next one's time, by the rates of the king's level: so many points in so many minutes, never more than one a minute.
int64_t next(const Player& me, ColumnName points, ColumnName minutes) {
  constexpr int64_t kMinute = 60000;
  const Row level = tables.takeConfig("config/Data/main/LvParaLimit", me.user["usrLv"]);
  return deviceTime() + std::max(kMinute, level.num(minutes) * kMinute / std::max<int64_t>(1, level.num(points)));
}
int64_t nextStamina(const Player& me) { return next(me, "perHpPoint", "timeHpPoint"); }

struct Growth {
  int64_t stamina;  // when the next one comes; that of the orders is in `user`
  KEPT(stamina)
  explicit Growth(const Player& me) : stamina(nextStamina(me)) {}
};

void grow(Player& me, const char* number, const char* limit) {
  if (me.user[number].num() < me.user[limit].num()) raise(me.user, number, 1);
}

const Area growth([] {
  atLogin([](Player& me) { me.of<Growth>(); });
  atTime(&Growth::stamina, [](Player& me) {
    grow(me, "hpPoint", "hpPointLimit");
    me.of<Growth>().stamina = nextStamina(me);
  });
  atTime(&Player::user, "actionPointTime", [](Player& me, Value& user) {
    grow(me, "actionPoint", "actionLimit");
    user.set("actionPointTime", next(me, "perActPoint", "timeActPoint"));
  });
});
}  // namespace
