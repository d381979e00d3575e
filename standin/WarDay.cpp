/*
 * Runs the wars over cities through the periods of a day, and the war at the pass through a
 * shorter cycle of its own. Bids, camps and signups gather for each city until close() turns an
 * outcome into a result, a list of fighters and, for a planned city, an entry in unsettled_.
 * award() then hands over the cities and pays what those results promise, while the pass is paid
 * within close(). begin() and beginPass() are the only ways from one stretch to the next, and must
 * close and award before they wipe. The other methods build the answers for the client from this
 * state.
 */
#include "WarDay.h"

#include <algorithm>

#include "Crowd.h"
#include "Deeds.h"
#include "Government.h"
#include "Guild.h"
#include "Paper.h"
#include "Realm.h"
#include "engine/Clock.h"

namespace {
using qel::signup::kAttack, qel::signup::kDefence;

// `after` is the key of the stretch that follows, `seconds` the length of this one.
struct Stretch {
  int64_t after;
  int64_t seconds;
};
// The order is 1, 2, 3, 6, 4, 5 and then 1 again, 600 seconds in all. The keys are not in the
// order of time, so the next period has to be looked up here and not counted up.
const std::map<int64_t, Stretch> kPeriods{{1, {2, 120}}, {2, {3, 180}}, {3, {6, 180}}, {6, {4, 40}}, {4, {5, 40}}, {5, {1, 40}}};
// One turn at the pass takes 20 + 60 + 180 + 60 = 320 seconds, so it drifts against the day of the
// cities.
const std::map<int64_t, Stretch> kPassPhases{{-1, {0, 20}}, {0, {1, 60}}, {1, {2, 180}}, {2, {-1, 60}}};

const char* kMeasures[] = {"win", "hp", "food"};  // of the three kinds of troops
// A kind outside 1 to 3 is moved to the nearest one: 0 is measured by "win", 5 by "food".
const char* measureOf(const Value& fighter) { return kMeasures[std::clamp<int64_t>(fighter["troopType"].num(), 1, 3) - 1]; }

}  // namespace

Value WarCamp::told() const {
  Value told = side;
  told.remove("guildId");
  int64_t members = 0, power = 0;
  // Foreign users add to the power but not to the number: of three users with one foreign, curNum
  // is 2 and totalPower the sum of all three.
  for (auto& [id, user] : users) members += !user.has("isForeign"), power += user["power"].num();
  if (side.has("guildId"))  // at the pass national armies come by themselves
    for (auto& [id, army] : armys) power += army["power"].num() * army["num"].num();
  told.set("curNum", members);
  told.set("totalPower", power);
  return told;
}

bool isOfficer(const Player& me) {
  const int64_t post = me.user["guildPost"].num();
  return post == Guild::kLeader || post == Guild::kVice || post == Guild::kOfficer;
}

WarDay::WarDay(Player& me) : me_(me) {
  if (!me.hasPast()) return;
  // Only cities held by the countries 1 to 3 are told of; one whose holder differs from the
  // table's defender counts as conquered.
  for (auto& [id, city] : me.of<Realm>().cities)  // what was conquered before the starter came
    if (city["countryId"].num() && city["countryId"].num() <= 3)
      remember(id, city["countryId"].num(), city["countryId"].num() != cityRow(id).num("defCountryId"));
}

void WarDay::begin(int64_t next) {
  // A period of 0 means that no day has begun yet; then the day is planned whatever period comes
  // first.
  const bool first = !period;
  // Wars are also closed when a period after the battle is entered directly, so that award() finds
  // their results.
  if (period == Battle || (next != Bid && next != SignUp && next != Battle)) closeAll();
  // The first of these periods does the work. award() returns at once when nothing is unsettled,
  // so the later ones only catch what was left over.
  if (next == Settling || next == Truce || next == Bid) award();
  if (next == Bid || first) {
    signedUp = {};
    bids_.clear(), notes_.clear();
    // The pass keeps its results, fighters and camps here, because its own cycle in beginPass()
    // clears them. award() has to come before this, as it reads the results of the cities.
    const auto done = [](auto& war) { return war.first != kPass; };
    std::erase_if(results_, done), std::erase_if(fighters_, done);
    std::erase_if(closed_, [](int64_t cityId) { return cityId != kPass; });
    std::erase_if(camps_, [](auto& camp) { return camp.first.first != kPass; });
    days++;
    plan();
  }
  const Stretch& now = kPeriods.at(next);
  period = next;
  const int64_t own = his().guildId;
  for (auto& war : wars_) {  // how the bidding stands before he joins in, and how it has ended where his guild bid without him
    const bool begins = next == Bid || first;
    // The second case is a sign-up in which his guild attacks although no bid of his is kept: the
    // lead has changed since the bidding began, and is noted again.
    if (begins || (next == SignUp && war.atk.guildId == own && !bids_.contains(war.cityId))) noteBid(war.cityId);
    if (begins && me_.of<Realm>().isLast(war.cityId)) note(war.cityId, "守方仅余此城，若不另得一城，攻方得胜也无法占领");
  }
  end = deviceTime() + now.seconds * 1000;
  tell(first);
}

void WarDay::comesBack(int64_t first) {
  // If the war day is his and both clocks are already running, he is only told where they stand.
  // Otherwise both start anew, the cities at `first` if no period has run yet and one was given,
  // else at the bidding.
  if (isHis() && end && passEnd) return tell(true);
  begin(period || !first ? int64_t(Bid) : first);
  beginPass(Waiting);
}

void WarDay::closeAll() {
  // A battle being played is ended first; what is still open after that is decided by strength.
  if (endBattle) endBattle(me_, false);
  // Walks over a copy of the wars. Both camps are asked for because decided() reads them without a
  // check.
  for (auto& war : std::vector(wars_))
    if (!closed_.contains(war.cityId) && camp(war.cityId, kAttack) && camp(war.cityId, kDefence)) close(war.cityId, decided(war.cityId));
}

void WarDay::remember(int64_t cityId, int64_t winner, bool atkWon, bool taken) {
  // A country without a name of its own is called by its king.
  const Row country = tables.takeConfig("config/Data/main/Country", winner);
  const std::string& name = country.text("name").empty() ? country.text("king") : country.text("name");
  yesterday_.push({{"cityId", cityId}, {"desc", "[@" + name + "]" + (!atkWon ? "守城得胜" : taken ? "攻城得胜" : "攻城得胜，守方仅余此城，未能占领")}});
}

/// What a war has brought a side, or left it, is for the guild that led it; at the pass, for its country.
void WarDay::spoils(int64_t cityId) {
  const Value& result = results_.at(cityId);
  for (const int group : {kAttack, kDefence}) {
    // Holds for both outcomes: if the defence has won, isAtk is false and so is the comparison for
    // the defence, and false == false makes it "win".
    const std::string which = (group == kAttack) == result["isAtk"].truthy() ? "win" : "fail";
    const int64_t silver = result["record"][which + "Silver"].num();
    const Leader led = leader(cityId, group);
    if (cityId == kPass && led.countryId == country(0)) fillTreasuries(me_, silver, 0);
    if (!led.guildId) continue;
    // Other guilds only have their wins and losses counted; silver and food go to his own guild
    // alone.
    if (led.guildId != me_.user["guildId"].num()) {
      raise(guilds[led.guildId], which, 1);
      continue;
    }
    (which == "win" ? me_.of<Guild>().won : me_.of<Guild>().lost)++;
    fillTreasuries(me_, 0, silver);
    me_.of<GuildStore>().food += result["record"][which + "Food"].num();
  }
}

/// Cities go to whoever has won them, and he gets what the results have promised.
void WarDay::award() {
  constexpr int64_t kCityWon = 10009;  // in the country's news
  if (unsettled_.empty()) return;
  yesterday_ = Value::list();
  // The guild that led the winning side, which is not always the attacker's.
  const auto leads = [this](int64_t cityId) { return leader(cityId, results_.at(cityId)["isAtk"].truthy() ? kAttack : kDefence); };
  // His own conquest comes first. Who would lose his last city may get another one today, so all are tried until nothing changes.
  std::vector<int64_t> cities(unsettled_.begin(), unsettled_.end());
  std::stable_partition(cities.begin(), cities.end(), [this](int64_t cityId) { return results_.at(cityId).has("my"); });
  std::set<int64_t> conquered;
  // Each pass starts with `more` false and sets it again for every city that changes hands. The
  // loop ends only because take() refuses a city that was already taken.
  for (bool more = true; std::exchange(more, false);)
    for (const int64_t cityId : cities) {
      const Value& record = results_.at(cityId)["record"];
      if (me_.of<Realm>().take(cityId, record["winCountryId"].num(), leads(cityId).guildName, record["winKillRank"]["userName"], record["remainDefense"].num()))
        conquered.insert(cityId), more = true;
    }
  // The set is emptied before anything is paid, so a further award() on the same day finds nothing
  // to pay twice.
  for (const int64_t cityId : std::exchange(unsettled_, {})) {
    const Value &result = results_.at(cityId), &record = result["record"];
    const int64_t winner = record["winCountryId"].num();
    spoils(cityId);
    const Value& best = record["winKillRank"]["userName"];
    const bool taken = conquered.contains(cityId);
    auto& paper = me_.of<Paper>();
    // A win of the attackers that brought no city is left out of the paper, and so is a defence by
    // another country.
    if (taken || (winner == country(0) && !result["isAtk"].truthy()))
      paper.tell(taken ? Paper::Conquest : Paper::Defence,
                 {{"city", cityRow(cityId)["cityName"]}, {"country", countryName(winner)}, {"guild", leads(cityId).guildName}});
    if (taken && winner == country(0)) tellCountry(me_, kCityWon, cityRow(cityId)["cityName"]);
    if (result.has("my")) {
      paper.tell(Paper::BestFighter, {{"username", best}});
      // He gets the extra award of the best, if he has one, and the share of his side, also when
      // it has lost.
      me_.gain("cash", result["my"]["extraRwd"].num() + record[result["win"].truthy() ? "winAward" : "failAward"].num());
    }
    raise(countries[winner], "win", 1), raise(countries[record["failCountryId"].num()], "fail", 1);
    // `taken` adds 1 or 0, so a victory without the city doesn't count as an occupation.
    raise(countries[winner], "occupyNum", taken);
    remember(cityId, winner, result["isAtk"].truthy(), taken);
  }
}

void WarDay::goOn() {
  // The turn to a new day is left to later(), which finds the war day again through the player;
  // every other step is made at once.
  if (const auto after = kPeriods.at(period).after; after != Bid) begin(after);
  else me_.later(0, [](Player& me) { me.of<WarDay>().begin(Bid); }, "war day");
}
void WarDay::goOnAtPass() {
  if (const auto after = kPassPhases.at(passStatus).after; after != Waiting) beginPass(after);
  else me_.later(0, [](Player& me) { me.of<WarDay>().beginPass(Waiting); }, "war pass");
}

void WarDay::tell(bool anew) {
  const auto notify = [this](const char* type) { me_.push("NotifyEvent", {{"notifyType", type}}); };
  me_.push("WarShortcutEvent", {{"currPeriod", period}});
  // Truce comes first: who returns during it is told that the war is closed, not that it is open.
  if (period == Truce) notify("RealWarClose");
  else if (period == Bid || anew) notify("RealWarOpen");
  if (period == SignUp && calls()) notify("NewWarInvote");
  // Only when the battle really begins, and only to one who has signed up; a return in the midst
  // of it doesn't send this.
  if (period == Battle && !anew && signedUp.cityId && calls()) me_.push("GetUserWarStateRes", {{"warState", period}, {"cityId", signedUp.cityId}});
}

bool WarDay::calls() const {
  constexpr int64_t kLevel = 7;  // from then on his city shows the way to the war
  return isSought(me_) && me_.user["usrLv"].num() >= kLevel;
}

void WarDay::noteBid(int64_t cityId) {
  if (const Value bid = standing(cityId); bid.has("atkGuildName"))
    note(cityId, "[^" + bid["atkGuildName"].text() + "]投入" + bid["food"].toText() + "石粮草，取得" + cityRow(cityId).text("cityName") + "的进攻权");
}

void WarDay::beginPass(int64_t status) {
  // The fight is closed when it ends, and also when the awards are entered without it. isOver() is
  // asked after endBattle, so that a war which that has closed is not closed again.
  if (passStatus == Fighting || status == Awards) {
    if (endBattle) endBattle(me_, true);
    if (!isOver(kPass)) close(kPass, decided(kPass));
  }
  // Waiting opens a new turn. Results and camps of the last one stay until then, so they can be
  // looked at during the awards.
  if (status == Waiting) {
    passTurn++;
    atPass = {};
    results_.erase(kPass), fighters_.erase(kPass), closed_.erase(kPass);
    std::erase_if(camps_, [](auto& camp) { return camp.first.first == kPass; });
  }
  const Stretch& now = kPassPhases.at(status);
  passStatus = status;
  passEnd = deviceTime() + now.seconds * 1000;
}

void WarDay::beginByHand(int64_t cityId, const ByHand& war) {
  // The old result and the closed mark have to go, or a city fought over before would count as
  // finished.
  byHand_[cityId] = war;
  results_.erase(cityId);
  closed_.erase(cityId);
}

const WarDay::ByHand* WarDay::byHand(int64_t cityId) const {
  const auto war = byHand_.find(cityId);
  return war == byHand_.end() ? nullptr : &war->second;
}

int64_t WarDay::nextByHand() const {
  // 0 stands for none. Wars whose time has come are passed over: with times 5, 20 and 30 at a
  // clock of 10 the answer is 20.
  int64_t next = 0;
  for (auto& [cityId, war] : byHand_)
    if (war.time > deviceTime() && (!next || war.time < next)) next = war.time;
  return next;
}

bool WarDay::runs(int64_t cityId) {
  // A war by hand goes before the day's plan. It runs from its time until close() removes it,
  // whatever the period is.
  if (const auto* war = byHand(cityId)) return war->time <= deviceTime();
  if (cityId == kPass) return passStatus == Fighting && !closed_.contains(kPass);
  return period == Battle && !closed_.contains(cityId) && camp(cityId, kAttack) && camp(cityId, kDefence);
}

/// How a war ends that nobody plays: the stronger side wins it, and everybody has done what one of his troop does.
WarOutcome WarDay::decided(int64_t cityId) {
  // Slot 0 is empty so that the group itself is the index. Both camps must be there.
  const WarCamp* camps[] = {nullptr, camp(cityId, kAttack), camp(cityId, kDefence)};
  // With equal power the defence wins.
  const int winner = camps[kAttack]->told()["totalPower"].num() > camps[kDefence]->told()["totalPower"].num() ? kAttack : kDefence;
  WarOutcome outcome{winner, {}, kPeriods.at(Battle).seconds};
  for (const int group : {kAttack, kDefence}) {
    outcome.fortresses[group] = group == winner ? 8 : 7;
    // Two thirds for the winner and one for the loser, multiplied before dividing: of 1000 they
    // get 666 and 333.
    outcome.silver[group] = kSilver * (group == winner ? 2 : 1) / 3;
    for (int64_t n = 0; auto& [id, user] : camps[group]->users) {
      Value fighter{{"userId", id}, {"userName", user["userName"]}, {"countryId", user["countryId"]}, {"group", group}, {"troopType", user["troopType"]}};
      // The player himself is listed without deeds, since he hasn't fought.
      if (id != me_.user["userId"].num()) {
        // Depends only on user, city and side, so the same war always ends with the same figures.
        // User 10 in city 3 gives 73 % 9 = 1, and on the winning side 3 deeds; with the third kind
        // of troops these are 3 * 50 = 150 food.
        const int64_t deeds = 1 + (group == winner) + (id * 7 + cityId) % 9, each[] = {1, 35, 50};
        fighter.set(measureOf(fighter), deeds * each[std::clamp<int64_t>(user["troopType"].num(), 1, 3) - 1]);
        fighter.set("deaths", n++ % 5), fighter.set("moves", 4 + deeds);
      }
      outcome.food[group] += fighter["food"].num(), outcome.kills[group] += fighter["win"].num();
      outcome.fighters.push_back(fighter);
    }
  }
  return outcome;
}

/// Adds what a fighter has earned with his deeds, by the kinds of WarActive.
void WarDay::addActivity(Value& fighter) {
  constexpr int64_t kLoads = 8, kSupplies = 3;
  constexpr std::pair<int64_t, const char*> kinds[] = {{1, "win"}, {2, "ended"}, {3, "avenged"}, {5, "deaths"}, {7, "moves"}, {9, "taken"}};
  int64_t sum = 0;
  Value deeds = Value::list();
  for (auto [kind, deed] : kinds) {
    const int64_t num = fighter[deed].num();
    if (num <= 0) continue;
    deeds.push({{"id", kind}, {"num", num}});
    sum += num * tables.takeConfig("config/Data/battle/WarActive", kind).num("sorce");
  }
  // Only full loads count; what is left of the food earns nothing.
  const int64_t loads = fighter["food"].num() / tables.takeConfig("config/Data/battle/WarTroopConf", kSupplies).num("foodConvey");
  if (loads > 0) {
    deeds.push({{"id", kLoads}, {"num", loads}});
    const Row row = tables.takeConfig("config/Data/battle/WarActive", kLoads);
    int64_t left = loads;
    // Counts down from the highest threshold, so these must fall from para4 to para1. With
    // thresholds 10, 5, 2, 0 and worths 1, 2, 3, 4, twelve loads give 2 * 1 + 5 * 2 + 3 * 3 + 2 *
    // 4 = 29.
    for (auto [from, each] : {std::pair(row.num("para4"), row.num("sorce4")),  // the last ones count least
                              {row.num("para3"), row.num("sorce3")},
                              {row.num("para2"), row.num("sorce2")},
                              {row.num("para1"), row.num("sorce1")}}) {
      sum += std::max<int64_t>(0, left - from) * each;
      left = std::min(left, from);
    }
  }
  fighter.set("activeSorce", sum), fighter.set("actNums", deeds);
}

namespace {
Row passRules() { return tables.takeConfig("config/Data/battle/RealTimeWarConf", 1); }

/// What each of a side gets.
int64_t awardOf(int64_t cityId, bool won) {
  if (cityId == WarDay::kPass) return passRules().num(won ? ColumnName("winAwd") : ColumnName("failAwd"));
  // City types above 4 share the row of 4, and winType is 1 for the winner, 2 for the loser.
  // Without a fitting row there is no award.
  for (const Row row : tables.requireConfig("config/Data/battle/WarAward"))
    if (row.num("cityType") == std::min<int64_t>(4, cityRow(cityId).num("type")) && row.num("winType") == (won ? 1 : 2)) return row.num("award");
  return 0;
}

/// What the best of each side get beside that: the more, the earlier the war was over.
int64_t extraOf(int64_t cityId, int64_t seconds) {
  constexpr int64_t kMinute = 60;
  const bool pass = cityId == WarDay::kPass;
  int64_t extra = 0;
  // Every row whose minutes cover the war fits, and the highest award of them is taken. A war of
  // 130 seconds meets the rows from minute 3 on but not minute 2; one longer than all rows brings
  // 0.
  for (const Row row : tables.requireConfig("config/Data/battle/WarTimeAward"))
    if (row.num("warAreaType") == (pass ? 2 : 1) && row.num("cityType") == (pass || cityRow(cityId).num("type") == 1 ? 1 : 2) &&
        row.num("minute") * kMinute >= seconds)
      extra = std::max(extra, row.num("award"));
  return extra;
}

/// Gives the best of a side, one in each kind of deeds, their extra award, and names them in the record.
void honour(Value::List& fighters, int group, const std::string& which, int64_t extra, Value& record) {
  // In the same order as kMeasures, as both are read with one index.
  constexpr const char* kRanks[] = {"KillRank", "GongChengRank", "FoodRank"};
  // These point into `fighters`, so the list must not grow until they are used. Only a greater
  // figure replaces the best: with equal ones the first in the list stays, and nobody is honoured
  // for 0.
  Value* best[3] = {};
  for (Value& fighter : fighters)
    for (int i = 0; i < 3 && fighter["group"].num() == group; i++)
      if (fighter[kMeasures[i]].num() > (best[i] ? (*best[i])[kMeasures[i]].num() : 0)) best[i] = &fighter;
  for (int i = 0; i < 3; i++) {
    if (!best[i]) continue;
    Value& who = *best[i];
    // Set and not added, so one who is best in two kinds gets the extra award once, though he is
    // named in both ranks.
    who.set("extraRwd", extra);
    record.set(
        which + kRanks[i],
        {{"userId", who["userId"]}, {"countryId", who["countryId"]}, {"userName", who["userName"]}, {kMeasures[i], who[kMeasures[i]]}, {"extraRwd", extra}});
  }
}
}  // namespace

void WarDay::close(int64_t cityId, const WarOutcome& outcome) {
  constexpr int64_t kLost = 50, kWon = 16, kMost = 250;  // what a war does to a city's defence
  const bool pass = cityId == kPass, atkWon = outcome.winner == kAttack;
  const int64_t extra = extraOf(cityId, outcome.seconds);
  Value record{{"daBenYing", outcome.campTaken}, {"continueSeconds", outcome.seconds}};
  auto fighters = outcome.fighters;
  for (auto& fighter : fighters) addActivity(fighter);
  for (const int group : {kAttack, kDefence}) {
    const bool won = group == outcome.winner;
    // The names in the record are put together from this, such as "winKillRank" or "failAward";
    // award() and spoils() read them by the same names.
    const std::string which = won ? "win" : "fail";
    honour(fighters, group, which, extra, record);
    const std::pair<const char*, int64_t> sums[] = {
        {"CountryId", leader(cityId, group).countryId},
        {"FortressNum", outcome.fortresses[group]},
        {"KillNum", outcome.kills[group]},
        {"Food", outcome.food[group]},
        {"Silver", outcome.silver[group]},
        {"Award", awardOf(cityId, won)}};
    for (auto [name, value] : sums) record.set(which + name, value);
  }
  if (!pass) {
    // From 120 a conquest leaves 70, and from 30 it leaves 0 and reports 30 lost. A defence lifts
    // 240 to 250, the most there is, and reports 10.
    const int64_t before = me_.of<Realm>().cities[cityId]["defense"].num(),
                  after = atkWon ? std::max<int64_t>(0, before - kLost) : std::min(kMost, before + kWon);
    record.set("atkDefense", atkWon ? before - after : 0);
    record.set("defDefense", atkWon ? 0 : after - before);
    record.set("remainDefense", after);
  }

  const int64_t most = passRules().num("awdNum");
  // Without the player among the fighters "win" stays 0 and "my" is missing, by which award()
  // knows that he gets nothing.
  Value result{{"isAtk", atkWon}, {"win", 0}};
  for (auto& fighter : fighters) {
    if (fighter["userId"] != me_.user["userId"]) continue;
    const bool won = fighter["group"].num() == outcome.winner;
    const int64_t silver = record[won ? "winAward" : "failAward"].num();
    // The pass pays at once, but only for the first `most` wars. After that the extra is set to
    // the negative silver, so that the two add up to 0.
    if (pass && silverWon_ < most) silverWon_++, me_.gain("silver", silver + fighter["extraRwd"].num());
    else if (pass) fighter.set("extraRwd", -silver);  // the window names both as one sum
    for (auto deed : {"win", "hp", "food", "activeSorce"}) raise(season, deed, fighter[deed].num());
    if (pass) me_.of<Deeds>().count("AtPass", fighter["activeSorce"].num());
    for (auto [deed, measure] : {std::pair("WarKill", "win"), {"WarSiege", "hp"}, {"WarFood", "food"}}) me_.of<Deeds>().count(deed, fighter[measure].num());
    result.set("win", won);
    result.set("my", {{"userId", fighter["userId"]},
                      {"countryId", fighter["countryId"]},
                      {"userName", fighter["userName"]},
                      {"extraRwd", fighter["extraRwd"].num()},
                      {measureOf(fighter), fighter[measureOf(fighter)].num()}});
  }
  result.set("record", record);
  result.set("currJoinNum", silverWon_), result.set("maxAwdNum", most);
  // Cities wait here for award(). A war by hand is left out, so it never moves its city; this has
  // to be asked before byHand_ is cleared below.
  if (!pass && !byHand(cityId)) unsettled_.insert(cityId);
  results_[cityId] = result, fighters_[cityId] = std::move(fighters);
  // spoils() reads the result from results_, so it must be stored first.
  if (pass) passWins_[record["winCountryId"].num()]++, spoils(cityId);
  closed_.insert(cityId);
  byHand_.erase(cityId);
  me_.push("WarCloseMsg", {{"cityId", cityId}});
}

Value WarDay::result(int64_t cityId) const {
  if (const auto told = results_.find(cityId); told != results_.end()) return told->second;
  throw Refusal(1266);
}

const Value::List& WarDay::fighters(int64_t cityId) const {
  // Lives as long as the program, so that the reference returned for an unknown city stays good.
  static const Value::List none;
  const auto all = fighters_.find(cityId);
  return all == fighters_.end() ? none : all->second;
}

WarDay::Phase WarDay::fiefs() const {
  if (!period) return {true, 0};  // he has no king yet
  const bool open = period != Battle;
  Phase phase{open, end};
  // Outside the battle the lengths of the coming periods are added until the battle is next.
  // During it the next period is already open, so nothing is added and the end is that of the
  // battle.
  for (int64_t next = kPeriods.at(period).after; (next != Battle) == open; next = kPeriods.at(next).after) phase.end += kPeriods.at(next).seconds * 1000;
  return phase;
}

Value WarDay::standing(int64_t cityId) const {
  if (const auto own = bids_.find(cityId); own != bids_.end()) {
    // The guild's name is taken anew, not as it was when the bid was made.
    Value bid = own->second;
    return bid.set("atkGuildName", his().guildName), bid;
  }
  const War* today = war(cityId);
  if (!today || !today->atk.countryId) return {};
  const bool own = today->atk.guildId == his().guildId, leaves = own && period == Bid;  // somebody else leads until he bids, or until it ends
  // City 12 stands at 3000 + 1200 = 4200, and at 4400 once his guild leads after the bidding.
  Value bid{{"food", 3000 + cityId * 100 + (own && !leaves ? 200 : 0)}};
  const Leader leads = leaves ? champion(country(today->def.countryId == country(2) ? 1 : 2)) : today->atk;
  bid.set("atkGuildId", leads.guildId), bid.set("atkGuildName", leads.guildName), bid.set("atkCountryId", leads.countryId);
  return bid;
}

Value WarDay::bid(int64_t cityId, int64_t food) {
  auto& store = me_.of<GuildStore>();
  const auto held = leader(cityId, kDefence);
  if (period != Bid) throw Refusal("当前不是国战公会报名阶段");
  if (!held.countryId || held.countryId == me_.user["countryId"].num()) throw Refusal("该城池不可进攻");
  if (food <= standing(cityId)["food"].num()) throw Refusal("不能少于最低粮食数");
  if (food > store.food) throw Refusal("不能超过本公会拥有的粮食数");
  // The earlier bid is given back before the new one is taken: with 5000 in store, 4000 bid before
  // and 4500 now, 4500 remain.
  if (const auto last = bids_.find(cityId); last != bids_.end()) store.food += last->second["food"].num();
  store.food -= food;
  camps_.erase({cityId, kAttack});  // who has looked before saw another guild there
  bids_[cityId] = {
      {"food", food},
      {"atkGuildId", me_.user["guildId"]},
      {"atkGuildName", me_.user["guildName"]},
      {"atkCountryId", me_.user["countryId"]},
      {"defGuildId", held.guildId},
      {"defGuildName", held.guildName},
      {"defCountryId", held.countryId}};
  noteBid(cityId);
  return bids_[cityId];
}

void WarDay::note(int64_t cityId, const std::string& text) {
  Value& notes = notes_[cityId];
  notes.push({{"startTime", deviceTime()}, {"context", text}});
}

std::vector<int64_t> WarDay::ownCities() { return me_.of<Realm>().citiesOf(me_.user["countryId"].num()); }

Value WarDay::sides(int64_t cityId) {
  Value sides = Value::table();
  // A side without a camp is left out of the answer altogether.
  if (const WarCamp* def = camp(cityId, kDefence)) sides.set("def", def->told());
  if (const WarCamp* atk = camp(cityId, kAttack)) sides.set("atk", atk->told());
  return sides;
}

Value WarDay::city(int64_t cityId) {
  constexpr int64_t kStored = 12000;
  const auto held = leader(cityId, kDefence);
  const Value& state = me_.of<Realm>().cities[cityId];
  Value city{{"cityId", cityId},  {"countryId", state["countryId"]},         {"defense", state["defense"]},
             {"maxDefense", 250}, {"defFood", held.countryId ? kStored : 0}, {"endTime", end},
             {"cityLv", 3}};
  const bool own = state["countryId"] == me_.user["countryId"];
  // The guild in the city's state is named for his own country, or where the city has changed
  // hands since the day was planned; otherwise it is today's defender.
  if (own || held.countryId != state["countryId"].num()) city.set("guildName", state["guildName"]);  // today it may have gone to another one
  else if (!held.guildName.empty()) city.set("guildName", held.guildName);
  if (me_.user["guildId"].num()) city.set("food", me_.of<GuildStore>().food);
  if (!war(cityId)) return city;
  // The defender is shown even if nobody has bid yet. Bids appear only during the bidding, and the
  // camps take their place afterwards.
  if (Value bid = standing(cityId); !bid.isNothing() || held.countryId) {
    if (bid.isNothing()) bid = Value::table();
    bid.set("defGuildName", held.guildName);
    bid.set("defCountryId", held.countryId);
    if (period == Bid) city.set("guildApply", bid);
  }
  if (period != Bid) city.set("userApply", sides(cityId));
  if (const auto notes = notes_.find(cityId); notes != notes_.end()) city.set("cityEvents", notes->second);
  return city;
}

Value WarDay::list() {
  Value own = Value::list(), wars = Value::list();
  for (const int64_t id : ownCities()) own.push(id);
  for (auto& war : wars_)
    if (leader(war.cityId, kAttack).countryId)
      wars.push(
          {{"cityId", war.cityId}, {"userApply", sides(war.cityId)}, {"defense", me_.of<Realm>().cities[war.cityId]["defense"]}, {"warSts", runs(war.cityId)}});
  Value list{{"currPeriod", period}, {"endTime", end}, {"myCityIds", own}, {"cityApplys", wars}};
  if (signedUp.cityId) list.set("userApplyId", signedUp.cityId);
  return list;
}

Value WarDay::info() {
  Value citys = Value::list(), open = Value::list();
  for (auto& [id, city] : me_.of<Realm>().cities) {
    citys.push({{"cityId", id}, {"num", city["defense"]}});
    const auto held = leader(id, kDefence);
    if (!held.countryId) continue;
    const bool borders = me_.of<Realm>().borders(id, country(0));
    // He can choose a city only if he has a guild, the city belongs to another country, and it
    // borders on his own.
    if (!me_.user["guildId"].num() || held.countryId == me_.user["countryId"].num() || !borders) continue;
    Value choice{{"cityId", id}, {"countryId", held.countryId}, {"num", city["defense"]}};
    if (const Value bid = standing(id); bid["food"].num()) {
      choice.set("guildId", bid["atkGuildId"]);
      choice.set("applayFoodNum", bid["food"]);
    }
    open.push(choice);
  }
  Value info{{"wars", yesterday_}, {"citys", citys}, {"canAtks", open}};
  if (me_.user["guildId"].num()) info.set("myFoodNum", me_.of<GuildStore>().food);
  return info;
}

Value WarDay::pass() {
  const auto side = [this](int group) {
    // Both camps at the pass are read without a check, so they must exist in every phase.
    const Value told = camp(kPass, group)->told();
    // Counts all users, foreign ones too, unlike the curNum of told().
    return Value{{"countryId", told["countryId"]}, {"personNum", int64_t(camp(kPass, group)->users.size())}, {"totalPower", told["totalPower"]}};
  };
  Value ranks = Value::list();
  // With a past the countries 1, 2 and 3 start with 3, 2 and 1 wins, to which those of the turns
  // played here are added.
  for (int64_t id = 1; id <= 3; id++) ranks.push({{"countryId", id}, {"winNum", (me_.hasPast() ? 4 - id : 0) + passWins_[id]}});
  Value body{{"ranks", ranks}, {"nextTime", passEnd}, {"silver", kSilver}, {"atk", side(kAttack)}, {"def", side(kDefence)}, {"currSts", passStatus}};
  body.set("warSeconds", kPassPhases.at(Fighting).seconds);
  if (atPass.cityId) body.set("groupId", atPass.group);
  return body;
}
