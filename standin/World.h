#pragma once
#include <functional>
#include <list>
#include <random>

#include "Keeper.h"
#include "game/Tools/Tables.h"

class Player;

/// The game's own tables, for costs, times, awards and limits.
inline Tables tables;

/// What all players share.
class World {
 public:
  virtual ~World() = default;

  /// What an area keeps for all players, such as the mines: `world.of<Mines>()`. It is made with the world if it takes one.
  template <class T> T& of() { return keeper_.keep<T>(*this); }
  /// The web server's port, which the login tells.
  int webPort = 0;
  /// Everybody who has played since the server began.
  virtual std::list<Player>& players() = 0;
  /// Sends a message to everybody who is there.
  virtual void push(const std::string& name, const Value& body = {}) = 0;
  /// Sends a message to one of them; nothing happens while he is away.
  virtual void send(const Player& to, const std::string& name, const Value& body) = 0;

  /// Does something after so many milliseconds. A named step takes the place of the last one of that name.
  virtual void later(int64_t ms, std::function<void()> step, const std::string& name = "") = 0;
  /// Forgets the step of that name.
  virtual void stop(const std::string& name) = 0;
  /// Does it again and again, with so many milliseconds between.
  void every(int64_t ms, std::function<void()> step, const std::string& name = "") {
    later(ms, [=, this] { every(ms, step, name), step(); }, name);
  }

  /// A number by chance, from the one to the other; the same row of numbers in each run unless it was mixed.
  int64_t chance(int64_t from, int64_t to) { return std::uniform_int_distribution(from, std::max(from, to))(chance_); }

  void mixChance() { chance_.seed(std::random_device{}()); }

 protected:
  Keeper keeper_;

 private:
  std::mt19937_64 chance_;
};
