// The battles of the country war: who enters on which side, and what he asks there.
#include "engine/Clock.h"
#include "standin/Battle.h"
#include "standin/WarDay.h"

namespace {
struct Battles : MayBeLost {
  std::shared_ptr<Battle> now;
};

Battle& battle(Player& me) {
  if (!me.of<Battles>().now) throw Refusal("战斗已经结束");
  return *me.of<Battles>().now;
}

/// Who has signed up fights on his side, others watch; in a war that developers set up the city decides.
Battle::Part partOf(Player& me, const Value& ask) {
  const int64_t cityId = ask["cityId"].num();
  auto& day = me.of<WarDay>();
  const auto& place = cityId == WarDay::kPass ? day.atPass : day.signedUp;
  if (cityId && place.cityId == cityId) {
    const Value user = day.camp(cityId, place.group)->users.get(me.user["userId"].num());
    return {cityId, Battle::Side(place.group), user["troopType"].num()};
  }
  if (ask["countryId"].truthy()) {
    const WarCamp* attackers = day.camp(cityId, Battle::Attack);
    return {cityId, attackers && attackers->side["countryId"] == ask["countryId"] ? Battle::Attack : Battle::Defence, 1, true};
  }
  const auto* war = day.byHand(cityId);
  if (!war) {  // he came for the preview
    const WarCamp* defenders = day.camp(cityId, Battle::Defence);
    return {cityId, defenders && defenders->side["countryId"] == me.user["countryId"] ? Battle::Defence : Battle::Attack, 1, true};
  }
  if (war->group) return {cityId, Battle::Side(war->group), war->troopType};
  constexpr int64_t kJianye = 3, kRunan = 21;
  if (cityId == kJianye) return {cityId, Battle::Defence, 3};
  return {cityId, Battle::Attack, 1, cityId == kRunan};
}

void goOn(Player& me) {
  auto& battles = me.of<Battles>();
  if (battles.now && battles.now->step()) me.later(Battle::kStep, goOn, "battle");
  else battles.now.reset();
}

Answer enter(Player& me, const Value& ask) {
  auto& now = me.of<Battles>().now;
  auto& day = me.of<WarDay>();
  if (!now || now->cityId() != ask["cityId"].num()) {
    const int64_t periodEnd = ask["cityId"].num() == WarDay::kPass ? day.passEnd : day.end;
    const int64_t whole = deviceTime() + Battle::kSeconds * 1000;
    now = std::make_shared<Battle>(me, partOf(me, ask), day.byHand(ask["cityId"].num()) ? whole : std::min(periodEnd, whole));
    me.later(Battle::kStep, goOn, "battle");
  }
  return Answer("CityWar", now->told());
}

const Area war([] {
  atMidnight(&WarDay::renew);
  enterBattle = enter;
  endBattle = [](Player& me, bool atPass) {
    auto& now = me.of<Battles>().now;
    if (!now || me.of<WarDay>().byHand(now->cityId()) || (now->cityId() == WarDay::kPass) != atPass) return;
    std::exchange(now, nullptr)->end();
  };
  on("Move", [](Player& me, const Value& ask) { return battle(me).move(ask["fromId"].num(), ask["to"].num()), Answer::none(); });
  on("TransFood", [](Player& me, const Value&) { return battle(me).transFood(), Answer::none(); });
  on("ResumeArmy", [](Player& me, const Value&) { return battle(me).resumeArmy(), Answer::none(); });
  on("CallArmy", [](Player& me, const Value&) { return battle(me).callArmy(), Answer::none(); });
  on("FireWarSkill", [](Player& me, const Value& ask) { return battle(me).useSkill(ask["id"].num()), Answer::none(); });
  on("MeetPoint", [](Player& me, const Value& ask) { battle(me).meet(ask["fortressId"].num()); });
  on("LeaveWar", [](Player& me, const Value&) {
    if (me.of<Battles>().now) me.of<Battles>().now->leave();
  });
});
}  // namespace
