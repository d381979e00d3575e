// The battles of the country war: who enters on which side, and what he asks there.
#include "engine/Clock.h"
#include "standin/Battle.h"
#include "standin/WarDay.h"

namespace {
// Several battles can run at once, but requests go to the one that cityId names. enter creates or
// rejoins a battle, goOn steps them all on one timer, and a finished one is erased from the map.
struct Battles : MayBeLost {
  std::map<int64_t, Battle> running;  // by city: one goes on while he is at another
  int64_t cityId = 0;                 // the one where he is
};

Battle* found(Player& me) {
  auto& battles = me.of<Battles>();
  // cityId may still name a battle that has been erased; the lookup then gives null instead of
  // making a new one.
  const auto his = battles.running.find(battles.cityId);
  return his == battles.running.end() ? nullptr : &his->second;
}
Battle& battle(Player& me) {
  if (Battle* const his = found(me)) return *his;
  throw Refusal("战斗已经结束");
}

// He leaves every battle, but none is erased: they go on without him.
void leave(Player& me) {
  for (auto& [cityId, battle] : me.of<Battles>().running) battle.leave();
}

/// Who has signed up fights on his side, others watch; in a war that developers set up the city decides.
Battle::Part partOf(Player& me, const Value& ask) {
  const int64_t cityId = ask["cityId"].num();
  auto& day = me.of<WarDay>();
  const auto& place = cityId == WarDay::kPass ? day.atPass : day.signedUp;
  // City 0 is excluded because it would equal an empty place. For a match, the side and troop come
  // from his sign-up.
  if (cityId && place.cityId == cityId) {
    const Value user = day.camp(cityId, place.group)->users.get(me.user["userId"].num());
    return {cityId, Battle::Side(place.group), user["troopType"].num()};
  }
  // With a country in the request he watches from its side: as attacker if the attackers are of
  // that country, otherwise as defender.
  if (ask["countryId"].truthy()) {
    const WarCamp* attackers = day.camp(cityId, Battle::Attack);
    return {cityId, attackers && attackers->side["countryId"] == ask["countryId"] ? Battle::Attack : Battle::Defence, 1, true};
  }
  const auto* war = day.byHand(cityId);
  if (!war) {  // he came for the preview
    const WarCamp* defenders = day.camp(cityId, Battle::Defence);
    return {cityId, defenders && defenders->side["countryId"] == me.user["countryId"] ? Battle::Defence : Battle::Attack, 1, true};
  }
  // A group chosen in a room goes first; 0 means that none was chosen, and the city decides below.
  if (war->group) return {cityId, Battle::Side(war->group), war->troopType};
  constexpr int64_t kJianye = 3, kRunan = 21;
  if (cityId == kJianye) return {cityId, Battle::Defence, 3};
  return {cityId, Battle::Attack, 1, cityId == kRunan};
}

void goOn(Player& me) {
  auto& running = me.of<Battles>().running;
  // step gives false once a battle is finished. erase returns the next entry, so the loop stays
  // valid while it removes.
  for (auto one = running.begin(); one != running.end();) one = one->second.step() ? std::next(one) : running.erase(one);
  // The timer renews itself only while something runs; after that, enter starts it again with a
  // new battle.
  if (!running.empty()) me.later(Battle::kStep, goOn, "battle");
}

Answer enter(Player& me, const Value& ask) {
  auto& battles = me.of<Battles>();
  auto& day = me.of<WarDay>();
  const int64_t cityId = ask["cityId"].num(), periodEnd = cityId == WarDay::kPass ? day.passEnd : day.end;
  const int64_t whole = deviceTime() + Battle::kSeconds * 1000;
  const auto part = partOf(me, ask);
  // He leaves all battles first, so that he is present in no more than the one entered now.
  leave(me);
  // A battle already running there is kept. A new one lasts at most kSeconds and ends earlier with
  // its period, while one set up by hand always gets the whole time.
  const auto [his, begins] = battles.running.try_emplace(cityId, me, part, day.byHand(cityId) ? whole : std::min(periodEnd, whole));
  if (begins) me.later(Battle::kStep, goOn, "battle");
  else if (!day.byHand(cityId)) his->second.comesAs(part);
  battles.cityId = cityId;
  return Answer("CityWar", his->second.told());
}

const Area war([] {
  atMidnight(&WarDay::renew);
  // signup.cpp reaches the battles through this hook, so WarEnter works without knowing them.
  enterBattle = enter;
  answerInBattle = [](Player& me) {
    // Uses found rather than battle, because here having no battle is no reason to refuse.
    if (Battle* const his = found(me)) his->answer();
  };
  endBattle = [](Player& me, bool atPass) {
    auto& running = me.of<Battles>().running;
    for (auto one = running.begin(); one != running.end();) {
      // Ends either the battle at the pass or those at the cities, as atPass says. Battles set up
      // by hand belong to no period and go on.
      const bool ends = !me.of<WarDay>().byHand(one->first) && (one->first == WarDay::kPass) == atPass;
      if (ends) one->second.end();
      one = ends ? running.erase(one) : std::next(one);
    }
  };
  atLogin(leave);  // his link may have broken there
  // The comma runs the order first and then answers with none. Without a battle the call to battle
  // refuses before that.
  on("Move", [](Player& me, const Value& ask) { return battle(me).move(ask["fromId"].num(), ask["to"].num()), Answer::none(); });
  on("TransFood", [](Player& me, const Value&) { return battle(me).transFood(), Answer::none(); });
  on("ResumeArmy", [](Player& me, const Value&) { return battle(me).resumeArmy(), Answer::none(); });
  on("CallArmy", [](Player& me, const Value&) { return battle(me).callArmy(), Answer::none(); });
  on("FireWarSkill", [](Player& me, const Value& ask) { return battle(me).useSkill(ask["id"].num()), Answer::none(); });
  on("MeetPoint", [](Player& me, const Value& ask) { battle(me).meet(ask["fortressId"].num()); });
  on("LeaveWar", [](Player& me, const Value&) { leave(me); });
});
}  // namespace
