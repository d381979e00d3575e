#pragma once
#include <map>

#include "Player.h"

/// What the gold mine tells a player beside its map: reports of battles, calls of guild mates, the contest of two countries with its
/// tasks. `me.of<GoldNews>()`; its requests stand in areas/goldnews.cpp.
class GoldNews {
 public:
  explicit GoldNews(Player& me);

  /// He has entered an area: he hears of news, and of the contest, which runs in its hours or begins after a while.
  void enter(int64_t goldMineId);
  /// He has left it.
  void leave() { goldMineId = 0; }
  int64_t contest = -1;  // the area's `sts`: -1 not begun, 0 under way, 1 over
  int64_t goldMineId = 0;
  /// What the mine is told to do next, as a `goldStatus`, and when.
  struct Phase {
    int64_t status, end;
  };
  Phase phase() const;
  /// A new day has its own contest and its own calls.
  void renew();
  /// The contest begins or goes on: both countries dig, and the player with them.
  void contestStep(Player& me);
  /// It is over: a letter brings what its lists name for him.
  void endContest(Player& me);

  /// A person as a side of a battle, with his main, second or reserve army.
  static Value side(const Value& person, int64_t armyType = 1);
  /// What a victory usually brings: `goldNum`, `usrExp` and `heroExp`.
  static Value spoils() { return {{"goldNum", 350}, {"usrExp", 24}, {"heroExp", 120}}; }
  /// A battle of his or of a guild mate, who attacks, begins in an area. How it ended, as `fight` tells it, is known half a minute later,
  /// and then he has his spoils; every other one can be watched again.
  void battle(Player& me, int64_t area, const Value& atk, const Value& def, const Value& fought, const Value& prize = spoils());
  /// Battles before he came: his own, or those of his guild.
  void addPast(Player& me, bool his);
  /// Counts for the tasks of a kind: 1 gold, 2 helps, 3 attacks, 4 charms, 5 victories, 6 moves, 7 bases brought down.
  void count(Player& me, int64_t kind, int64_t by = 1);
  /// The deed that counts for a kind.
  static std::string deedOf(int64_t kind);

  Rows mine{"id"}, guild{"id"};
  Value::List calls;
  std::map<int64_t, std::string> replays;  // of battles under way
  std::vector<int64_t> gold{48200, 51300};  // of both countries
  int64_t endTime = 0;
  int64_t nextStep = 0;  // of the contest: its beginning, too
  int64_t nextCall = 0;  // of a guild mate
  KEPT(contest, mine, guild, calls, replays, gold, endTime, nextStep, nextCall)

 private:
  void beginContest(int64_t since);
  Value& add(Player& me, Value report);
};
