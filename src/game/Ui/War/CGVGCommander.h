#pragma once
#include <optional>

#include "game/Data/CWarData.h"
#include "game/Tools/Signal.h"
#include "game/Ui/War/CGVGCamp.h"
#include "game/Ui/War/CGVGFortress.h"

namespace qel::ui {
class CGVGCombat;

/// A running battle for a city: two camps of soldiers and the fortresses between them. The server decides everything; each of its pushes
/// changes those whom it names. The war's scene owns it, all others reach it through `qel::GVGCommander`, which is empty at other times.
class CGVGCommander {
 public:
  CGVGCommander(std::shared_ptr<data::CCityWarData> war, CGVGCombatMap& map, CGVGCombat& combat);
  /// What it put on the map goes with it.
  ~CGVGCommander();
  CGVGCommander(const CGVGCommander&) = delete;

  /// Draws the whole battle, once `qel::GVGCommander` is set.
  void refresh();
  /// One frame: marches, and what pushes have changed.
  void step(int64_t now);
  /// Takes a push; its number is "MSGID".
  void DoMsg(const Value& body);

  const std::shared_ptr<data::CCityWarData> data;
  CGVGCombat& combat() const { return combatUIController_; }
  CGVGCombatMap& map() const { return mapNode_; }

  // Who and where
  CGVGSoldier* getSoldierByUserid(int64_t userId) const;
  /// The player's own; nothing once he has left the war.
  CGVGSoldier* getSoldierMe() const;
  CGVGFortress* getFortressById(int64_t id) const;
  /// Where the player stands; nothing while he marches.
  CGVGFortress* getMeCurFortress() const;
  int64_t getMyGroup() const { return myGroup_; }
  bool isMyGroup(int64_t group) const { return group == myGroup_; }
  bool isCaptain(int64_t userId) const { return attCamp_.data->leaderList.has(userId) || defCamp_.data->leaderList.has(userId); }
  /// The country of a side, 0 for neither.
  int64_t getCountryId(int64_t group) const;
  /// How many fortresses a side holds.
  int countFortresses(int64_t group) const;
  std::pair<std::string, int64_t> getCityNameAndEndTime() const;
  /// What so many wins are called.
  static std::string getSkillName(int64_t winCount);

  // Roads
  bool isMyGroupFortress(int64_t id) const;
  /// Whether one next to it is his side's.
  bool nearMyFortress(int64_t id) const;
  bool getIfCanResumeArmy(int64_t id) const;
  bool getIfCanTransFood(int64_t id) const;
  static int64_t getDistanceBetweenFortress(int64_t from, int64_t to);
  /// 0 flat, 1 uphill, -1 downhill.
  static int getTerrianBetweenFortress(int64_t from, int64_t to);
  /// How fast the player's own soldier is there.
  double getSpeedBetweenFortress(int64_t from, int64_t to) const;
  struct Move {
    std::string slope;
    double seconds;
  };
  Move getMove(int64_t from, int64_t to) const;
  /// Shows where the player can go.
  void refreshMoveLinesAndTips();
  void askToMove(int64_t to);

  void showChatBubble(const Value& line) const;
  void updateFortressMenu();
  void setLayerVisible(bool visible);

 private:
  void thinOutNames();
  void updateSpeedBuff(int64_t percent);
  void deleteSoldier(int64_t userId);
  bool updateSoldiersData(const Value& units);
  void showBanner(int type, const Value& body);
  void showSkillCD(const Value& body);
  std::string caster(const Value& body) const;

  // Pushes
  void doComeInWarUnit(const Value& body);
  void doMove(const Value& body);
  void doMoveArrive(const Value& body);
  void doArriveException(const Value& body);
  void doFortressLostHp(const Value& body);
  void doFortressChange(const Value& body);
  void doTransFood(const Value& body);
  void doAddArmy(const Value& body);
  void doFortressFood(const Value& body);
  void doSpringFire(const Value& body);
  void doSpringEffect(const Value& body);
  void doTowerAutoAttack(const Value& body);
  void doWarCombat(const Value& body);
  void doOneCombat(const Value& fortressId, const Value& attacker, const Value& defender, const Value& record);
  void doContinueWinCombats(const Value& body, size_t count);
  void loserMoves(const Value& unit);
  void loserEnds(int64_t loserId, int64_t winnerId, const Value& record);
  void doMeDead(int type, int64_t winUserId = 0, const Value& record = {});
  void doContinueWin(const Value& body);
  void doContinueWinMany(const Value& body);
  void doWinTotal(const Value& body);
  void doWinAvenge(const Value& body);
  void doFinalWin(const Value& body);
  void doCallArmy(const Value& body);
  void doArmyArrive(const Value& body);
  void doWarBuffMsg(const Value& body);
  void doDefenseSkill(const Value& body);
  void doInspiredSkill(const Value& body);
  void doCallSoulSkill(const Value& body);
  void doMeetPoint(const Value& body);

  CGVGCombatMap& mapNode_;
  CGVGCombat& combatUIController_;
  CGVGCamp attCamp_, defCamp_;
  std::map<int64_t, std::unique_ptr<CGVGFortress>> fortresses_;
  int64_t myGroup_ = 0;
  int64_t speedEnd_ = 0;  // of the buff that counts for the player's marches
  int frames_ = 0;
  SigPairs sigPairs_;
};
}  // namespace qel::ui

namespace qel {
inline ui::CGVGCommander* GVGCommander = nullptr;
/// The war is played by a script that teaches it.
inline bool isGVGGuide = false;
}  // namespace qel
