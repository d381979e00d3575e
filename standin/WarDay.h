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
  bool assist = true, guildAssist = true;                // whether helpers may come
  KEPT(side, users, armys, countryArmys, assist, guildAssist)
  /// The side as lists of wars have it.
  Value told() const;
};

/// How a battle went, whoever played it. What there is of both sides stands under `qel::signup::kAttack` and `kDefence`.
struct WarOutcome {
  int winner;
  Value::List fighters;  // {userId, userName, countryId, group, troopType, win, hp, food, deaths, moves, taken, ended, avenged}
  int64_t seconds;
  int64_t fortresses[3] = {}, kills[3] = {}, silver[3] = {}, food[3] = {};
  bool campTaken = false;
};

/// The country war around a player, who has a war of each kind before him: its periods, the sides of each city, where he has signed up.
class WarDay {
 public:
  static constexpr int64_t kPass = qel::signup::kPass;
  static constexpr int64_t kSilver = 300;  // in the treasury of each war, for both sides to share
  using enum qel::signup::Period;
  enum Pass { Waiting = -1, Ready = 0, Fighting = 1, Awards = 2 };
  struct SignedUp {
    int64_t cityId = 0;  // 0: nowhere
    int group = 0;       // 1 attack, 2 defence
    KEPT(cityId, group)
  };

  explicit WarDay(Player& me);
  KEPT(period, end, passStatus, passEnd, signedUp, atPass, passTurn, days, killsInARow, season, countries, wars_, bids_, results_, fighters_, yesterday_,
       unsettled_, silverWon_, camps_, notes_, closed_, byHand_, passWins_, guilds)
  /// For who has logged in: the day in which he has a part goes on, else a new one begins, the very first one with that period.
  void comesBack(int64_t first);
  /// Goes on with a period and tells the player; the next ones follow by themselves.
  void begin(int64_t period);
  /// Tells the player how the day stands; `anew` if he knows nothing of it.
  void tell(bool anew);
  /// Whether he is called there by others: who can't go there yet isn't.
  bool calls() const;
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
  int passTurn = 0;  // wars at the pass so far; his country attacks in the first of three and defends in the last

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
  /// Ends one; by the end of the period all have ended. What it brings him comes when the awards begin, at the pass at once.
  void close(int64_t cityId, const WarOutcome& outcome);
  /// The result of a finished war, a body of "WarEnterRes", and who did what there.
  Value result(int64_t cityId) const;
  const Value::List& fighters(int64_t cityId) const;
  /// He can win silver at the pass again.
  void renew() { silverWon_ = 0; }

  // The answers of lists and screens
  Value city(int64_t cityId);  // as "GetCityList" has it
  Value sides(int64_t cityId);
  Value list();
  Value info();
  Value pass();
  /// His guild bids for the right to attack; returns the bid as it stands.
  Value bid(int64_t cityId, int64_t food);
  void signUp(int64_t cityId, int group, int64_t troopType);
  /// The wars of the day where he may fight, with his side.
  std::vector<std::pair<int64_t, int>> open();

  /// Whether a guild of that name fights for another country.
  bool isEnemy(const std::string& guildName) const;

  /// Whether fiefs are open, as they are but during battles, and until when it is so.
  struct Phase {
    bool open;
    int64_t end;
  };
  Phase fiefs() const;

  /// The war cities that the player's country holds.
  std::vector<int64_t> ownCities();
  /// A line in a city's log.
  void note(int64_t cityId, const std::string& text);
  int64_t days = 0;                // war days so far
  int64_t killsInARow = 0;         // at the most
  Value season = Value::table();  // what he has done in its wars: win, hp, food, activeSorce
  std::map<int64_t, Value> countries;  // what each has done in them for cities: win, fail, occupyNum
  std::map<int64_t, Value> guilds;     // how often each has led there: win, fail; his own counts for itself

 private:
  struct Leader {
    int64_t countryId = 0, guildId = 0;
    std::string guildName;
    KEPT(countryId, guildId, guildName)
  };
  /// A war of the day, and how many sign up on each side. Nobody may hold the city, or want it.
  struct War {
    int64_t cityId = 0;
    Leader def, atk;
    int64_t defenders = 0, attackers = 0;
    KEPT(cityId, def, atk, defenders, attackers)
  };
  const War* war(int64_t cityId) const;
  void plan();
  qel::signup::Place placeIn(int64_t cityId);
  void remember(int64_t cityId, int64_t winner, bool atkWon, bool taken = true);
  void closeAll();
  void award();
  void spoils(int64_t cityId);
  WarOutcome decided(int64_t cityId);
  static void addActivity(Value& fighter);
  /// His country, or the first or second of the others.
  int64_t country(int further) const { return (std::max<int64_t>(1, me_.user["countryId"].num()) - 1 + further) % 3 + 1; }
  Leader his() const;
  Leader mates() const;
  Leader champion(int64_t country, int64_t but = 0) const;
  Leader leader(int64_t cityId, int group) const;
  WarCamp makeCamp(int64_t cityId, int group);
  void arm(WarCamp& camp);
  Value standing(int64_t cityId) const;
  void noteBid(int64_t cityId);

  Player& me_;
  std::vector<War> wars_;
  std::map<int64_t, Value> bids_, results_;
  std::map<int64_t, Value::List> fighters_;  // of wars that are over
  Value yesterday_ = Value::list();          // how the last day's wars ended, as "GetCountryWarInfo" has them
  std::set<int64_t> unsettled_;              // cities whose battle is over and that wait for the awards
  int64_t silverWon_ = 0;                    // battles at the pass that have paid him today
  std::map<std::pair<int64_t, int>, WarCamp> camps_;
  std::map<int64_t, Value> notes_;
  std::set<int64_t> closed_;
  std::map<int64_t, ByHand> byHand_;
  std::map<int64_t, int64_t> passWins_;
};

/// Whether he may act for his guild in wars.
bool isOfficer(const Player& me);

/// Who has done most in this season's country wars, as "GetSeasonRank" has it: by kills (1), sieges (2) or food (3).
Value seasonRanks(Player& me, int64_t type);

/// What "WarEnter" answers while the war runs; the area that plays battles sets it. {cityId, countryId?}
inline std::function<Answer(Player& me, const Value& ask)> enterBattle;
/// One of his side there answers what he has said.
inline std::function<void(Player& me)> answerInBattle;
/// Ends the battle that he plays, for a city or at the pass, as it stands.
inline std::function<void(Player& me, bool atPass)> endBattle;
