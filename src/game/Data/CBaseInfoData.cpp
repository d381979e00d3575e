/*
 * Reports what has changed in the player's base values after a parse. Each watched value has a
 * saved twin that `moved` compares and renews, so an unchanged value isn't reported twice.
 */
#include "game/Data/CBaseInfoData.h"

#include <optional>

#include "game/Data/Hooks.h"
#include "game/Tools/UserEventManager.h"

namespace data {
namespace {
/// What was seen before, if there is a new value; remembers that.
std::optional<Int> moved(const Int& now, Int& seen) {
  // A first value counts as moved too; the old one returned is then not `given`, which lets
  // callers tell it from a real change.
  if (!now.given() || (seen.given() && seen == now)) return {};
  return std::exchange(seen, now);
}

std::optional<Int> showChange(const char* type, const Int& now, Int& seen) {
  auto before = moved(now, seen);
  if (before) qel::eventManager->sendEvent("ResChanged", {{"type", type}, {"num0", before->value()}, {"num1", now.value()}});
  return before;
}
}  // namespace

void CBaseInfoData::onParsed(int) {
  qel::eventManager->sendEvent("BaseInfoUpdate");

  if (auto before = moved(usrLv, savedUsrLv)) {
    if (before->given()) hooks::levelUp();
    hooks::levelSeen(usrLv);
  }
  if (auto before = showChange("cash", cash, savedCash); before && before->given()) hooks::cashChanged(cash - *before);
  showChange("coin", moneyNum, savedCoin);
  showChange("wood", bronzeNum, savedMucai);
  showChange("yinbi", junGong, savedYinbi);
  showChange("gold", userGoldNum, savedGold);

  // Both are called before the test, as joining the calls with || would skip saving the limit
  // whenever the points had moved.
  const bool point = bool(moved(hpPoint, saved_hpPoint)), limit = bool(moved(hpPointLimit, saved_hpPointLimit));
  if (point || limit) qel::eventManager->sendEvent("ResChanged", {{"type", "hp"}});
}
}  // namespace data
