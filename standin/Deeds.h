#pragma once
#include <map>

#include "Player.h"

/// What a player has done, in all and today: `me.of<Deeds>()`. A request that was answered counts by its name; what only an area knows
/// it counts itself, such as "GoldAttack".
class Deeds {
 public:
  explicit Deeds(const Player& me);
  KEPT(all, ofToday)
  void count(const std::string& deed, int64_t times = 1);
  /// An answered request, as often as it asks for the same thing. Looking is no deed.
  void countRequest(const std::string& request, const Value& ask);
  int64_t inAll(const std::string& deed) const;
  int64_t today(const std::string& deed) const;
  void renew() { ofToday.clear(); }

 private:
  std::map<std::string, int64_t> all, ofToday;
};

/// How far he is with a goal: one of the kinds of "MissionLimit", "Fief" for the best grade, or else a deed. `of` is the building or
/// stage that some name.
int64_t howFar(Player& me, const std::string& goal, int64_t of = 0);
/// Whether he has reached it. Of ranks and grades the smaller is the better one.
bool hasReached(Player& me, const std::string& goal, int64_t num, int64_t of = 0);

/// Told by the areas that keep it: his best rank in the arena, and how many friends he has.
int64_t bestRankOf(Player& me);
int64_t friendsOf(Player& me);
