#pragma once
#include "game/Tools/EffectLoader.h"
#include "game/Ui/GoldMine/GoldWindows.h"

namespace qel::ui {
/// A place where a charm may lie that an army can fetch.
class CGoldBuff {
 public:
  explicit CGoldBuff(std::shared_ptr<data::CGoldMineBuffData> record) : data(std::move(record)) {}
  void updateData(const Value& point);
  /// An army has taken the charm.
  void clear();
  /// Shows the charm that the record tells of.
  void refresh();
  void onClick(Vec2 touch, const CTileData& tile) const { goldWindows::tile(touch, tile); }

  const std::shared_ptr<data::CGoldMineBuffData> data;

 private:
  Ref<Node> buffNode, infoPanel;
};
}  // namespace qel::ui
