#pragma once
#include <map>
#include <vector>

#include "Player.h"

/// The battle for a city as the server plays it around one player: two sides of simple players march over the roads, fight whom they meet
/// and besiege what they reach. What their play doesn't bring by itself comes at set times (BattlePlan.cpp).
class Battle {
 public:
  enum Side { None, Attack, Defence };
  static constexpr int kSeconds = 180, kStep = 250;  // milliseconds

  struct Part {
    int64_t cityId;
    Side side;
    int64_t troop = 1;
    bool watches = false;
  };
  Battle(Player& me, const Part& part, int64_t end);

  /// He comes again, perhaps to fight where he has watched, or with other troops.
  void comesAs(const Part& part);
  /// The body of "CityWar", for one who enters.
  Value told();
  /// He is told nothing more until he enters again.
  void leave() { present_ = false; }
  /// Goes on; false once it is over.
  bool step();
  /// It is over now: whoever holds more fortresses has won. Those that nobody holds go to the stronger side.
  void end();

  // What the player asks
  void move(int64_t from, int64_t to);
  void transFood();
  void resumeArmy();
  void callArmy();
  void useSkill(int64_t id);
  void meet(int64_t fortressId);
  /// One of his side answers him.
  void answer() { chat(1, 5); }

 private:
  struct Unit {
    Value who;  // userId, userName, guildName, icon, countryId, power, officeIds, cityOfficeId, yesterdayRankId, isWatch
    Side side;
    int64_t troop;
    int64_t at = 0, from = 0, to = 0, started = 0, arrives = 0;  // `at` is 0 on the march
    int64_t alive = 0, rested = 0, resumes = 0, itemCd = 0, skillCd = 0;
    int64_t army = 100, food = 0, wins = 0, row = 0, totalFood = 0, totalOccupy = 0;
    int64_t deaths = 0, moves = 0, taken = 0;  // fortresses
    int64_t ended = 0, avenged = 0;            // rows of others, and his own defeats
    int64_t beatenBy = 0;                      // who is to be avenged
    std::map<int64_t, int64_t> skills;         // until when they hold for him
    int64_t id() const { return who["userId"].num(); }
  };
  struct Fortress {
    int64_t id, hp, maxHp, food, maxFood;
    Side side;
    std::vector<int64_t> users;
    Value records = Value::list();
    bool fed = false, his = false;  // he has taken it himself
  };
  struct Planned {
    int second;
    void (Battle::*act)(int64_t a, int64_t b);
    int64_t a = 0, b = 0;
  };
  static const std::vector<Planned> kPlan;
  static constexpr int64_t kSecond = 1000;

  // What happens at set times; the sides are his and the other
  void take(int64_t fortress, int64_t who);
  void besiege(int64_t fortress, int64_t count);
  void joins(int64_t side, int64_t nth);
  void drop(int64_t fortress, int64_t nth);
  void kills(int64_t kind, int64_t num);
  void cast(int64_t skill, int64_t office);
  static constexpr int64_t kOfCountry = 5, kGovernor = 7;  // offices: the last one of a country, and that of a city
  bool governs(const Value& userName);
  Unit* official(int64_t office);
  void calls(int64_t side, int64_t after);
  void refills(int64_t fortress, int64_t nth);
  void rally(int64_t side, int64_t fortress);
  void chat(int64_t side, int64_t line);

  void tell(const char* name, const Value& body);
  Value unitOf(const Unit& unit) const;
  Unit* himself();
  Unit& own();
  Unit& somebody(Side side, int64_t nth);
  void add(const Value& person, Side side, int64_t troop, int64_t at);
  void addHim();
  void stand(Unit& unit, int64_t fortress);
  static int64_t aid(const Unit& unit, std::initializer_list<int64_t> skills);
  void setOut(Unit& unit, int64_t to);
  bool dares(const Unit& unit);
  void comesTo(Unit& unit);
  bool fights(Unit& unit, Fortress& fortress);
  std::vector<int64_t> ready(Side side);
  std::vector<int64_t> guards(const Fortress& fortress);
  Value duel(Unit& atk, Unit& def);
  void announce(const char* feat, const Unit& winner, Value more);
  void falls(Unit& unit, bool leaves);
  void driveOut(Fortress& fortress, Side side);
  void turnsUp(Unit& unit, int64_t fortress, int64_t rest = 0);
  void fillUp(Unit& unit, Fortress& fortress);
  void unload(Unit& unit, Fortress& fortress, int64_t food);
  Value armies(Side side) const;
  void send(Side side, int64_t after);
  void armyArrives(Side side);
  void wander();
  void sieges();
  void towerShoots();
  void heals();
  void holds(Fortress& fortress, Side side);
  int64_t held(Side side) const;
  void finish(Side winner);
  Side hisSide() const { return part_.side; }
  static Side other(Side side) { return side == Attack ? Defence : Attack; }
  /// 1 is his, 2 the other one.
  Side sideOf(int64_t number) const { return number == 1 ? hisSide() : other(hisSide()); }
  static int64_t camp(Side side) { return side == Attack ? 14 : 2; }
  static int64_t altar(Side side) { return side == Attack ? 15 : 1; }

  Player& me_;
  Part part_;
  int64_t begin_, end_, second_ = -1;
  std::map<int64_t, Unit> units_;
  std::map<int64_t, Fortress> fortresses_;
  std::map<int, Value> meets_;  // the last rally of a side
  int64_t armyDue_[3] = {}, kills_[3] = {}, meetCd_ = 0, countries_[3] = {}, powers_[3] = {};
  size_t planned_ = 0;
  bool present_ = true, over_ = false, hasLeft_ = false, armyHere_[3] = {};
};
