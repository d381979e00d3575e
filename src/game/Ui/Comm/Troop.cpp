/*
 * Edits a formation's line-up as a plain list of hero ids. The formation's table row tells which
 * cells are places, and the n-th place belongs to the n-th id, so cell numbers are translated
 * through `places()` on each access. Level locks come from the same row and the king's level.
 * Joining ignores them; `leaveLocked` enforces them afterwards.
 */
#include "game/Ui/Comm/Troop.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTroopInfoData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
Row formation(int64_t id) { return Tools->takeConfig("config/Data/battle/Formation", id); }
}  // namespace

Troop Troop::saved() {
  const auto& record = *WarData->TroopInfoData->troop;
  Troop troop{record.formationId, record.heroIds};
  // One id per place, filled up with 0; heroes the player doesn't have become 0 as well.
  troop.heroIds.resize(troop.places().size());
  for (auto& id : troop.heroIds)
    if (!KingData->heroSets->getHeroDataByHeroId(id)) id = 0;
  return troop;
}

Value Troop::body() const {
  return {{"troop", {{"formationId", formationId}, {"heroIds", Value::list({heroIds.begin(), heroIds.end()})}, {"adviserIds", Value::list({0, 0, 0})}}}};
}

// Codes {1, 0, 1, 2} give cells 1 and 3 for code 1, and cell 4 for code 2.
std::vector<int> Troop::cellsOf(int64_t code) const {
  const auto codes = formation(formationId).ids("positionConf");
  std::vector<int> cells;
  for (size_t i = 0; i < codes.size(); i++)
    if (codes[i] == code) cells.push_back(int(i) + 1);
  return cells;
}

int Troop::npcCell() const {
  const auto cells = cellsOf(2);
  return cells.empty() ? 0 : cells[0];
}

// Takes cells from 1 up. At king's level 20, a cell that asks for 25 returns 25, and one that asks
// for 20 is open and returns 0.
int64_t Troop::lockLevel(int cell) const {
  const auto levels = formation(formationId).ids("positionC");
  const int64_t level = size_t(cell) <= levels.size() ? levels[size_t(cell - 1)] : 0;
  return level > KingData->BaseInfoData->usrLv ? level : 0;
}

int64_t Troop::nextUnLock() const {
  int64_t next = 0;
  for (int cell = 1; cell <= 9; cell++)
    if (const int64_t level = lockLevel(cell); level && (!next || level < next)) next = level;
  return std::max<int64_t>(1, next);
}

// Null for a cell that is no place of the formation. The pointer leads into `heroIds` and is
// invalid once that is resized.
int64_t* Troop::place(int cell) {
  const auto cells = places();
  const auto found = std::find(cells.begin(), cells.end(), cell);
  const size_t index = size_t(found - cells.begin());
  return index < std::min(cells.size(), heroIds.size()) ? &heroIds[index] : nullptr;
}

int64_t Troop::at(int cell) const {
  const auto* hero = const_cast<Troop*>(this)->place(cell);
  return hero ? *hero : 0;
}

int Troop::cellOf(int64_t heroId) const {
  const auto cells = places();
  for (size_t i = 0; heroId && i < std::min(cells.size(), heroIds.size()); i++)
    if (heroIds[i] == heroId) return cells[i];
  return 0;
}

int Troop::count() const {
  return int(std::count_if(heroIds.begin(), heroIds.end(), [](int64_t id) { return id > 0; }));
}

bool Troop::join(int64_t heroId) {
  const auto free = std::find(heroIds.begin(), heroIds.end(), 0);
  if (free == heroIds.end()) return false;
  *free = heroId;
  const auto fightsInFront = [](int64_t id) {
    const auto hero = KingData->heroSets->getHeroDataByHeroId(id);
    return hero && hero->bFront;
  };
  // If the newcomer landed on cell 4 and cell 1 holds a hero not meant for the front, the two
  // swap. Empty front cells are passed over.
  for (int cell = 1; fightsInFront(heroId) && cell <= 3; cell++)
    if (const int64_t other = at(cell); other && !fightsInFront(other)) {
      move(heroId, cell);
      break;
    }
  return true;
}

// Leaves a 0 behind, so the others keep their places.
void Troop::leave(int64_t heroId) { std::replace(heroIds.begin(), heroIds.end(), heroId, int64_t(0)); }

void Troop::move(int64_t heroId, int cell) {
  // A hero who isn't in the troop has cell 0, which gives null, and nothing moves.
  auto *from = place(cellOf(heroId)), *to = place(cell);
  if (from && to) std::swap(*from, *to);
}

void Troop::leaveLocked() {
  for (int cell : places()) {
    const int64_t hero = at(cell);
    if (!hero || !lockLevel(cell)) continue;
    const auto cells = places();
    // Looked up anew for each hero, since an earlier move may have taken the free cell.
    const auto free = std::find_if(cells.begin(), cells.end(), [this](int other) { return !lockLevel(other) && !at(other); });
    if (free == cells.end()) leave(hero);
    else move(hero, *free);
  }
}
}  // namespace qel::ui
