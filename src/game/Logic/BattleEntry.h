#pragma once
#include <functional>
#include <string>

#include "engine/Life.h"
#include "engine/Value.h"
#include "game/Tools/UserEventManager.h"

/// The ways into combats, the country war and the gold mine. `context` is what the result screens want to know of the combat.
class BattleEntry {
 public:
  int64_t gvgBattleCityId = 0;  // the city of the country war entered last
  Value enterGoldMineData;      // the gold mine entered last, at least {`goldMineId`}
  bool needExitTower = false;

  /// Shows a combat; `stars` is how many were won.
  void enterCombat(const std::string& combatId, const Value& context = {}, const Value& stars = {});
  /// The same for a combat that the server may no longer have.
  void tryEnterCombat(const std::string& combatId, const Value& context = {}, const Value& stars = {});
  /// Shows only its result.
  void showCombatResult(const std::string& combatId, const Value& context = {}, const Value& stars = {});
  /// Shows a combat in place of the gold mine or the country war.
  void goldMineEnterCombat(const std::string& combatId, const Value& context = {});
  void gvgEnterCombat(const std::string& combatId, const Value& context = {}) { goldMineEnterCombat(combatId, context); }

  /// Opens the country war of a city, or of the last one; `replace` puts it in place of the running scene.
  void enterGVGBattle(int64_t cityId = 0, bool replace = false, int64_t countryId = 0);
  /// Opens a gold mine, or the last one.
  void enterGoldWar(const Value& data = {}, bool replace = false);
  /// Opens a gold mine from inside one.
  void enterGoldWarFromGold(const Value& data);

  // A player asks to spar; the four pushes by which the server tells how it goes on.
  void doFightEvent(const Value& body);
  void doFightRefuseEvent();
  void doFightCancelEvent();
  /// Enters the combat of a request that was accepted, once: reply and push both tell it.
  void doCombatEvent(const Value& body);

  void towerEscape();
  void CheckTowerExit();
  /// True in the first chapter of the guide.
  bool checkTutorial() const;

 protected:
  /// Nobody waits for the record of a combat any more: its session has ended.
  void forgetFetch() { fetched_ = nullptr; }

 private:
  std::string sparringId_;  // the combat entered last
  /// Asks for the record of a combat and tells whether it came. Until then the screen is covered: a tap would pay for another fight.
  void fetch(const std::string& combatId, std::function<void(bool came)> then);
  void endFetch(bool came);
  std::function<void(bool came)> fetched_;
  uint32_t fetching_ = 0;  // the request for it
  Listener timeout_;
  Life life_;
};
