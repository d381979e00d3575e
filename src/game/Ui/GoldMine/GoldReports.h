#pragma once
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// The battle reports that an open area keeps, the player's and his guild's. The newest stand at the end.
class GoldReports {
 public:
  struct Reports {
    std::vector<Value> list;
    std::vector<int64_t> told;  // ids that the server has named since, the newest first
  };
  Reports me, guild;

  explicit GoldReports(Layer& scene) : scene_(scene) {}
  /// Asks for all of them.
  void load();
  /// A push named new ones; true if they are the player's own.
  bool announce(const Value& body);
  /// Calls at once with what is known, and again when what was told and what still went on has been fetched.
  void refresh(Reports& reports, Layer& window, std::function<void()> show);

 private:
  Layer& scene_;
};
}  // namespace qel::ui
