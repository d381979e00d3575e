#pragma once
#include <functional>
#include <set>

#include "Requests.h"
#include "game/Data/SignUpRules.h"

/// What the player's guild has in store for wars.
struct GuildStore {
  int64_t food = 60000, engines = 12;
  KEPT(food, engines)
};

/// One side of a war as it gets ready: who leads it, who has signed up, its orders.
struct WarCamp {
  Value side;                                            // countryId, guildId, guildName, notice, qiXieCurNum, applyFood
  Rows users{"userId"};                                  // as "ReadyWar" has them; helpers have `isForeign`
  Rows armys{"npcId"}, countryArmys{"npcId"};            // of the country: allocated, and still free
  bool assist = false, guildAssist = false;
  KEPT(side, users, armys, countryArmys, assist, guildAssist)
  /// The side as lists of wars have it.
  Value told() const;
};

/// The country war around a player, who has a war of each kind before him: its periods, the sides of each city, where he has signed up.
class WarDay {
 public:
  static constexpr int64_t kPass = qel::signup::kPass;
  using enum qel::signup::Period;
  enum Pass { Waiting = -1, Ready = 0, Fighting = 1, Awards = 2 };
  struct SignedUp {
    int64_t cityId = 0;  // 0: nowhere
    int group = 0;       // 1 attack, 2 defence
    KEPT(cityId, group)
  };

  explicit WarDay(Player& me);
  KEPT(period, end, passStatus, passEnd, signedUp, atPass, passTurn, bids_, results_, camps_, notes_, closed_, byHand_, passWins_)
  /// Goes on with a period and tells the player; the next ones follow by themselves.
  void begin(int64_t period);
  /// Tells the player how the day stands; `anew` if he knows nothing of it.
  void tell(bool anew);
  /// Whether he, or his guild by him, has a part in it.
  bool isHis() const { return signedUp.cityId || atPass.cityId || !bids_.empty(); }
  /// The same for the war at the pass.
  void beginPass(int64_t status);
  /// What follows when a period, or a part of the war at the pass, has ended. Nobody fights the days that were missed: the next one begins now.
  void goOn();
  void goOnAtPass();

  int64_t period = 0, end = 0;    // server time
  int64_t passStatus = 0, passEnd = 0;
  SignedUp signedUp, atPass;
  int passTurn = 0;  // wars at the pass so far; his country fights in every other one, the first too

  /// The side of a war; nothing if nobody holds it. `cityId` may be the pass.
  WarCamp* camp(int64_t cityId, int group);
  /// Where he stands there himself, or nothing.
  WarCamp* ownCamp(int64_t cityId);
  /// Takes the player's name off the list of a city.
  void leave(int64_t cityId);
  /// Whether there is a war for a city now.
  bool runs(int64_t cityId);
  /// A war that developers set up: it begins at that time, whatever the day. The side is 0 where the city decides.
  struct ByHand {
    int64_t time;
    int group;
    int64_t troopType;
    KEPT(time, group, troopType)
  };
  void beginByHand(int64_t cityId, const ByHand& war);
  /// The one for that city, or nothing.
  const ByHand* byHand(int64_t cityId) const;
  /// The time of the next one of these, or 0.
  int64_t nextByHand() const;
  /// Whether that war has a result already.
  bool isOver(int64_t cityId) const { return results_.contains(cityId); }
  /// Ends one with its result, a body of "WarEnterRes"; by the end of the period all have ended.
  void close(int64_t cityId, const Value& result = {});
  /// The result of a finished war.
  Value result(int64_t cityId);

  // The answers of lists and screens
  Value city(int64_t cityId);  // as "GetCityList" has it
  Value sides(int64_t cityId);
  Value list();
  Value info();
  Value pass();
  /// His guild bids for the right to attack; returns the bid as it stands.
  Value bid(int64_t cityId, int64_t food);
  void signUp(int64_t cityId, int group, int64_t troopType);

  /// The war cities that the player's country holds.
  std::vector<int64_t> ownCities();
  /// A line in a city's log.
  void note(int64_t cityId, const std::string& text);

 private:
  struct Leader {
    int64_t countryId = 0, guildId = 0;
    std::string guildName;
  };
  Leader leader(int64_t cityId, int group);
  WarCamp makeCamp(int64_t cityId, int group, std::set<int64_t>& taken);
  Value standing(int64_t cityId) const;
  void noteBid(int64_t cityId);

  Player& me_;
  std::map<int64_t, Value> bids_, results_;
  std::map<std::pair<int64_t, int>, WarCamp> camps_;
  std::map<int64_t, Value> notes_;
  std::set<int64_t> closed_;
  std::map<int64_t, ByHand> byHand_;
  std::map<int64_t, int64_t> passWins_;
};

/// What "WarEnter" answers while the war runs; the area that plays battles sets it. {cityId, countryId?}
inline std::function<Answer(Player& me, const Value& ask)> enterBattle;
