#pragma once
#include <vector>

#include "engine/Value.h"

namespace qel::ui {
/// A troop as it is being put together: a plain value. Cells count from 1 to 9, three a row, the front row first.
struct Troop {
  int64_t formationId = 0;
  std::vector<int64_t> heroIds;  // for each place of the formation, in the order of the cells: a hero, or 0. Another formation keeps them.

  /// The troop that the server knows.
  static Troop saved();
  bool operator==(const Troop&) const = default;
  /// As "UpdatTroop" takes it.
  Value body() const;

  /// The cells of the formation's places, the one of its NPC unit, and the king's level that a cell still waits for, or 0.
  std::vector<int> places() const { return cellsOf(1); }
  int npcCell() const;
  int64_t lockLevel(int cell) const;
  /// The level that opens the next cell; 1 if all are open.
  int64_t nextUnLock() const;

  /// Who stands on a cell, or 0; the cell of a hero, or 0.
  int64_t at(int cell) const;
  int cellOf(int64_t heroId) const;
  bool has(int64_t heroId) const { return cellOf(heroId) > 0; }
  int count() const;

  /// Puts a hero on the first free place; one for the front takes a front cell from who fights better behind. False if none is free.
  bool join(int64_t heroId);
  void leave(int64_t heroId);
  /// Lets a hero stand on the cell of a place; who stood there takes his.
  void move(int64_t heroId, int cell);
  /// Nobody stays on a cell that isn't open yet.
  void leaveLocked();

 private:
  std::vector<int> cellsOf(int64_t code) const;
  int64_t* place(int cell);
};
}  // namespace qel::ui
