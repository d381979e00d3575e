/*
 * Keeps the picture and label of a charm in step with its record: both ways of changing the record
 * end in refresh(), which rebuilds the nodes from it.
 */
#include "game/Ui/GoldMine/CGoldBuff.h"

#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "layouts/ui/goldMine/Golden_buffUI_Node.h"

namespace qel::ui {
void CGoldBuff::updateData(const Value& point) {
  data->parse(point);
  refresh();
}

void CGoldBuff::clear() {
  data->resId = 0;
  refresh();
}

void CGoldBuff::refresh() {
  const Row charm = Tools->takeConfig("config/Data/main/GoldBuff", int64_t(data->resId));
  const auto tile = goldMap ? goldMap->getTileByIdAndLayer(data->pointId, GOLD::MAP_LAYER::BUILDING) : nullptr;
  // A charm without a tile, or without a map, leaves the old nodes standing; past this line a
  // charm implies that goldMap exists.
  if (charm && !tile) return;
  for (auto* shown : {&buffNode, &infoPanel})
    if (*shown) (*shown)->remove();
  if (!charm) return;
  buffNode = goldMap->effect(*tile, charm.text("model"), "play0" + std::to_string(data->resId), goldMap->tileMiddle());
  const auto label = goldMap->growing<config::ui::goldMine::Golden_buffUI_Node>(goldMap->getTileCenterPosById(data->pointId) - Vec2{0, 30});
  label.ui.fortress_buffUIPanel.bkg.title->setText(charm.text("name1"));
  infoPanel = label.node;
}
}  // namespace qel::ui
