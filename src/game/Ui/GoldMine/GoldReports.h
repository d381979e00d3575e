#pragma once
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// The battle reports that an open area keeps, the player's and his guild's. The newest stand at the end.
class GoldReports {
 public:
  struct Reports {
    std::vector<Value> list;
    std::vector<int64_t> told;  // ids that the server has named since, and of fights that went on; the newest first
  };
  Reports me, guild;

  explicit GoldReports(Layer& scene) : scene_(scene) {}
  /// Asks for all of them.
  void load();
  /// A push named new ones; true if they are the player's own.
  bool announce(const Value& body);
  /// Fetches what was told and what still went on when it was last seen, then calls; also if nothing is to be fetched or had.
  void refresh(Reports& reports, Layer& window, std::function<void()> then);

 private:
  Layer& scene_;
};
}  // namespace qel::ui
