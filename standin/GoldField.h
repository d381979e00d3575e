#pragma once
#include <set>

#include "Player.h"

/// A mining area with everybody in it.
class GoldArea {
 public:
  /// When something is due there: an army comes to where it is going or has recovered, or the time of a brigand's or a camp's state is up;
  /// or 0.
  int64_t nextDue() const;

  KEPT(area, users, armies, points_, protected_, buffs_, attacked_, home_, moves_, steps_)
  int64_t area = 0;
  Rows users{"userId"};  // everybody on the map, without his armies
  Rows armies{"id"};     // each has its owner's id and a last digit

 protected:
  std::map<int64_t, int64_t> points_;     // where one can build: the mine that is dug there, 0 for open ground
  std::map<int64_t, int64_t> protected_;  // points by the end of their protection
  Rows buffs_{"pointId"};
  std::set<int64_t> attacked_;  // brigands whom he has attacked
  int64_t home_ = 0, moves_ = 0, steps_ = 0;
};

/// The mining area around a player: others who build, march, fight and leave; brigands, camps and charms; and how his own armies fare.
/// `me.of<GoldField>()`; areas/goldfield.cpp has its requests and the map, goldarmies.cpp the armies, goldlife.cpp the others.
class GoldField : public GoldArea {
 public:
  /// How many others he finds in an area.
  static int64_t peopleIn(Player& me, int64_t area);
  /// One of the crowd, or of those who dig in mines and are met nowhere else; nothing for anybody else's id.
  static Value person(Player& me, int64_t userId);
  /// The same by his name.
  static Value named(Player& me, const Value& userName);
  /// Those of the crowd who dig in an area, the highest levels first.
  static Value::List crowdIn(Player& me, int64_t area);
  /// The area where somebody's base stands, or 0.
  static int64_t mineOf(Player& me, int64_t userId);
  /// His armies in the base get so much of their men back.
  void levy(Player& me, int64_t percent);

  // What he does
  Value enter(Player& me, int64_t area);
  void leave(Player& me);
  void build(Player& me, int64_t point);
  void march(Player& me, int64_t pos, int64_t target);
  void hurry(Player& me, int64_t pos);
  void comeHome(Player& me, int64_t pos, bool atOnce);
  void recall(Player& me, int64_t pos);
  void report(Player& me, int64_t pos) { tell(me, "GoldArmyInfo", armyAt(me, pos)); }
  void order(Player& me, const Value& armyIds);
  void answerCall(Player& me, int64_t userId);
  void endCoolDown(Player& me);
  void dig(Player& me);
  /// A new day counts his moves anew and finds his base repaired.
  void renew(Player& me);

  /// While it lives, the area with his base is the one at hand, though he looks at another one; what happens there isn't told.
  class AtBase {
   public:
    AtBase(GoldField& field, const Player& me) : field_(field), away_(field.aside.area && !field.hasBase(me)) { turn(); }
    ~AtBase() { turn(); }
    AtBase(const AtBase&) = delete;

   private:
    void turn() {
      if (away_) std::swap<GoldArea>(field_, field_.aside), std::swap(field_.inside_, inside_);
    }
    GoldField& field_;
    bool away_, inside_ = false;
  };
  /// Does what is due now.
  void goOn(Player& me);
  /// Has somebody attack his base after so long, and now and then from then on.
  void attackIn(Player& me, int64_t ms = 40000);

  KEPT(area, users, armies, points_, protected_, buffs_, attacked_, home_, moves_, steps_, aside, dug_, yieldLeft_)
  GoldArea aside;  // the one with his base, while he looks at another

 private:
  bool hasBase(const Player& me) const { return !users.get(me.user["userId"].num()).isNothing(); }
  void turnTo(Player& me, int64_t asked);
  void fill(Player& me);
  Value newcomer(Player& me) const;
  void recognize(Player& me);
  void showHim(Player& me);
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
  bool wins(Player& me, const Value& army, const Value& base, const Value* guard);
  void change(Player& me, Value& user);
  bool isInHisWalls(const Player& me, int64_t point) const;
  bool clashes(const Value& own, const Value& other) const;
  Value spoils(const Value& own, const Value& other) const;
  void loot(Player& me, const std::string& deed, const std::vector<int64_t>& packs);
  bool recruit(int64_t userId, int64_t percent, bool all);
  void goBack(Player& me, int64_t army);
  void relieve(Player& me, Value& guard);
  void endGuards(Player& me);
  void returned(Player& me, int64_t army);
  void heal(Player& me, Value& army);
  void attackOn(Player& me);
  void attackOnCamp(Player& me);
  void brigand(Player& me, int64_t id, int64_t near);
  int64_t freePoint(Player& me, int64_t near = 0) const;
  int64_t holder(int64_t point) const;
  Value& armyAt(Player& me, int64_t pos);
  int64_t marchCost(Player& me, int64_t target) const;
  bool wide() const;

  int64_t dug_ = 0, yieldLeft_ = 0;  // until when his base has brought its gold; sixtieths
  bool inside_ = false;
};
