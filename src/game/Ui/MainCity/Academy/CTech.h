#pragma once
#include "game/Tools/Table.h"
#include "layouts/parts/tech.h"

namespace qel::ui {
/// A technology on the academy's wheel.
class CTech {
 public:
  CTech(Row config, config::parts::tech item);
  /// Takes over what the server tells of it, {level, finishTime?}, and writes it on its item.
  void take(const Value& told);

  bool studied() const { return finishTime > 0; }
  bool atMaximum() const { return level >= config.num("maxLevel"); }
  /// What the next level needs isn't there.
  bool locked() const;
  /// What the next level costs of that entity, 0 if nothing.
  int64_t cost(int64_t entId) const;
  /// Open ones stand first, then those that need less.
  bool operator<(const CTech& other) const;

  Row config;
  int64_t entId, level = 0, finishTime = 0;
  config::parts::tech item;

 private:
  /// The first building that the next level needs, with the level that it must have.
  Row limit() const;
  std::string effect() const;
};
}  // namespace qel::ui
