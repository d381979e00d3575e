#pragma once
#include <set>

#include "Player.h"

/// A mining area around a player: others who build, march, fight and leave; brigands, camps and charms; and how his own armies fare.
/// `me.of<GoldField>()`; its requests stand in areas/goldfield.cpp.
class GoldField {
 public:
  /// How many others are in an area.
  static int64_t peopleIn(int64_t area);
  /// The n-th of the crowd in an area; neighbouring areas have other people.
  static int64_t whoIsIn(int64_t area, int64_t n) { return 20 + area % 2 * 60 + n; }
  /// That one of the crowd; beyond its 120 people the names come again.
  static Value person(Player& me, int64_t n);
  /// All his armies are at full strength again.
  void levy(Player& me);

  // What he does
  Value enter(Player& me, int64_t area);
  void leave();
  void build(Player& me, int64_t point);
  void march(Player& me, int64_t pos, int64_t target);
  void hurry(Player& me, int64_t pos);
  void comeHome(Player& me, int64_t pos, bool atOnce);
  void recall(Player& me, int64_t pos);
  void heal(Player& me, int64_t pos);
  void order(Player& me, const Value& armyIds);
  void endCoolDown(Player& me);
  void dig(Player& me);

  /// When the next army comes to where it is going, or 0; what happens then.
  int64_t nextArrival() const;
  void reach(Player& me);
  /// The time of somebody's state is up: that of a brigand or a camp.
  void change(Player& me, Value& user);

  KEPT(area, users, armies, points_, protected_, buffs_, base_, baseArea_, dug_, yieldLeft_, attacked_, home_, moves_, steps_, guild_)
  int64_t area = 0;
  Rows users{"userId"};  // everybody on the map, without his armies
  Rows armies{"id"};     // each has its owner's id and a last digit

 private:
  void fill(Player& me);
  void live(Player& me);
  void tell(Player& me, const std::string& name, const Value& body) const;
  void tellArmies(Player& me) const;
  /// Somebody with the armies at his base, as "GoldUser" tells him.
  Value told(int64_t userId) const;
  void add(Value user);
  void settle(Player& me, const Value& user);
  void drop(Player& me, int64_t userId);
  void send(Player& me, int64_t army, int64_t to, int64_t ms);
  void arrive(Player& me, int64_t army);
  void meet(Player& me, Value& army, int64_t userId);
  bool clashes(int64_t point, const Value& other) const;
  int64_t charmed(const Player& me, int64_t charm) const;
  void loot(Player& me, const std::string& deed, const std::vector<int64_t>& packs);
  void goBack(Player& me, int64_t army);
  void returned(Player& me, int64_t army);
  void attackOn(Player& me);
  void attackOnCamp(Player& me);
  void brigand(Player& me, int64_t id, int64_t near);
  int64_t freePoint(Player& me, int64_t near = 0) const;
  int64_t holder(int64_t point) const;
  Value& armyAt(Player& me, int64_t pos);
  int64_t marchCost(Player& me, int64_t target) const;
  bool wide() const;

  std::map<int64_t, int64_t> points_;     // where one can build: the mine that is dug there, 0 for open ground
  std::map<int64_t, int64_t> protected_;  // points by the end of their protection
  Rows buffs_{"pointId"};
  Value base_;  // his own, as it was when he last changed areas
  int64_t baseArea_ = 0, dug_ = 0, yieldLeft_ = 0;  // until when it has brought its gold; sixtieths
  std::set<int64_t> attacked_;                       // brigands whom he has attacked
  int64_t home_ = 0, moves_ = 0, steps_ = 0, guild_ = 0;
  bool inside_ = false;
};
