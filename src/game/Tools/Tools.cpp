/*
 * Shows toasts and delays calls, using the updater for timing and the tables for amounts and tips.
 */
#include "game/Tools/Tools.h"

#include "game/Tools/Tips.h"

Ticker CTools::doLater(double n, const Ticker& callback) { return qel::updater->counter(callback, n, 1); }

void CTools::delayTips(const std::string& text) {
  // The text is captured by copy because the callback runs after this call has returned.
  qel::updater->once([text] { showTips(text); }, 2);
}

void CTools::showGainTips(int64_t itemId, int64_t count) {
  // These two have fixed yields and need no table: three of 30010002 show 150.
  if (itemId == 30010001) return showTips("获得" + std::to_string(count * 10) + "体力");
  if (itemId == 30010002) return showTips("获得" + std::to_string(count * 50) + "体力");
  const bool copper = itemId >= 30010016 && itemId <= 30010020, wood = itemId >= 30010021 && itemId <= 30010025;
  if (!copper && !wood) return;
  const Value gain = getResGain(itemId, count);
  if (!gain.isNothing()) showTips("获得" + gain.toText() + (copper ? "铜币" : "木材"));
}

std::string CTools::getLoadingTip() {
  const Table& tips = requireConfig("config/Data/tips");
  // `at` counts from 0 and doesn't check its place, hence the minus one and the test for an empty
  // table.
  return tips.size() == 0 ? "" : tips.at(size_t(random(1, int(tips.size()))) - 1).text("value");
}
