#pragma once
#include <memory>
#include <optional>
#include <set>

#include "Rows.h"
#include "World.h"
#include "game/config/EntityName.h"

namespace ent = qel::config::EntityName;

/// One player as the server knows him. Answers change his records as they like: what changed goes out to his client before the
/// reply, and a refused request has changed nothing.
class Player {
 public:
  /// `choices` tell who begins and with what, as {as: "newcomer", vipLv: 3} (docs/standin.md).
  Player(World& world, Value choices);
  Player(const Player&) = delete;

  World& world;
  Value user;  // the fields of "UserInfo"
  Rows bag{"id"}, heroes{"heroId"}, pieces{"id"}, buildings{"casBuiId"}, builders{"casBuilderId"}, techs{"entId"};
  Value troop;

  /// What an area keeps for him: `me.of<Tower>()`. It is made with the player if it takes one.
  template <class T> T& of() { return keeper_.keep<T>(*this); }
  /// The same if he has it already, else null.
  template <class T> T* find() {
    if constexpr (std::is_same_v<T, Player>) return this;
    else return keeper_.has<T>() ? &of<T>() : nullptr;
  }
  /// What a file of that name in standin/begin says that he begins with.
  Value begins(const std::string& file) const;
  /// A value that was chosen for him beside that, or nothing.
  const Value& choice(const std::string& name) const { return choices_[name]; }
  /// Whether he has done much before he was first seen. Everybody else begins with nothing.
  bool hasPast() const { return choice("as").text() == "starter"; }

  /// How much he has of a thing: of a resource, gold, an item, or of a number in `user` by its name.
  int64_t count(const Key& what) const;
  /// Takes it from him. Refuses with 65536 and a text if he has less, or with the given code.
  void pay(const Key& what, int64_t num, int64_t code = Refusal::kShortage);
  /// Takes what a table's rows of {needEntId, needEntNum} name, all but the time; `tables.takeIndexed` finds them.
  void pay(const std::vector<Row>& costs, int64_t code = Refusal::kShortage);
  /// Refuses while the buildings aren't there that a level of an entity needs.
  void require(int64_t entId, int64_t level);
  /// Takes what a level of a building or a technology costs, once what it requires is there, and tells the seconds that it takes, if
  /// the table names any. Refuses past the last level.
  std::optional<int64_t> payLevel(int64_t entId, int64_t level);
  /// Gives back a third of that, when such a work is given up.
  void refundLevel(int64_t entId, int64_t level);
  /// Takes some of a stack in the bag; returns what was taken. Refuses if there are fewer.
  Value take(const Value& id, const Value& num = 1);
  /// Gives him something: a resource, gold, experience, an item, a piece of god equipment, a number in `user`, or a hero, who comes as
  /// fragments if he is there already.
  void gain(const Key& what, int64_t num = 1);
  /// Gives him what a drop pack holds; returns that as a list of {entId, num}.
  Value open(int64_t packId);

  /// Has what follows from his level and his buildings in `user`: limits, what is needed for the next level, what the city yields.
  void reckon();
  /// Has his heroes' values follow from what has changed since he was last told. `tell` does so, too: this is for what comes to an end while
  /// more may be due.
  void reckonHeroes();

  /// Sends him a message.
  void push(const std::string& name, const Value& body = {}) { world.send(*this, name, body); }
  /// What changed until now needn't go out: the reply tells it.
  void quiet() { told_ = records(); }
  /// Does something with him after so many milliseconds; names as in `World::later`. It is lost with the program: what must come stands
  /// in his records with its time (`atTime`).
  void later(int64_t ms, std::function<void(Player& me)> step, const std::string& name = "");
  void stop(const std::string& name) { world.stop(named(name)); }

  /// What the disguise pill that he has taken adds to something, in percent.
  int64_t disguise(const std::string& effect) const;
  /// Gives the king experience, with what his pill adds, and tells how much that was.
  int64_t gainExperience(int64_t num);

  /// For the server: sends what changed since it was last called, or puts that back, with what areas have changed since `remember`.
  void tell();
  void remember() { keeper_.remember(); }
  void forget();
  /// All that is kept of him, in parts by their names, and the same again in a later run.
  Value written();
  void read(Value parts);

  int64_t seen = 0;  // when he was last here; at his login still the time before
  std::set<int64_t> collected;  // the kinds of heroes and things that he has ever had, for the atlas
  KEPT(choices_, user, troop, bag, heroes, pieces, buildings, builders, techs, seen, collected)

 private:
  struct Records {
    Value user, troop;
    Rows bag, heroes, pieces, builders, buildings, techs;
  };
  /// Notes what he has; true if some of it is new to him.
  bool collect();
  Records records() const { return {user, troop, bag, heroes, pieces, builders, buildings, techs}; }
  std::string named(const std::string& step) const;

  Value choices_;
  Records told_;
  Keeper keeper_;
};
