#pragma once
#include <memory>

#include "game/Tools/ListTools.h"
#include "game/Tools/MapGeometry.h"
#include "game/Tools/NodeTools.h"
#include "game/Tools/Platform.h"
#include "game/Tools/RedPoints.h"
#include "game/Tools/ServerClock.h"
#include "game/Tools/Tables.h"
#include "game/Tools/TextTools.h"
#include "game/Tools/TimeTexts.h"
#include "game/Tools/Updater.h"

/// The tools every screen uses, each group of them a base class with a file of its own.
class CTools
    : public Tables,
      public ServerClock,
      public TimeTexts,
      public TextTools,
      public ListTools,
      public Platform,
      public MapGeometry,
      public RedPoints,
      public NodeTools {
 public:
  /// Calls it once, in the n-th pass of the updater from now (n below 1 counts as 1). The ticker cancels it.
  Ticker doLater(double n, const Ticker& callback);
  /// Shows a toast in the third pass from now.
  void delayTips(const std::string& text);
  /// Shows what using that many of a resource item brought; nothing for other items.
  void showGainTips(int64_t itemId, int64_t count);
  /// One of the tips that the loading scene shows.
  std::string getLoadingTip();
};

namespace qel {
inline std::shared_ptr<CTools> Tools;
}
