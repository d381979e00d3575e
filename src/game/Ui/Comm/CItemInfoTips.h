#pragma once
#include "game/Tools/ItemTips.h"
#include "game/Ui/Comm/Tooltip.h"
#include "layouts/ui/common/comm_ItemInfo.h"

namespace qel::ui {
/// The tooltip of an item: picture, name in the colour of its quality, count and description.
class CItemInfoTips : public Screen<Tooltip, config::ui::common::comm_ItemInfo> {
 public:
  /// While that widget is pressed, the tooltip tells about an entity, or what the caller says.
  static void createNode(Node* parent, Node& widget, int64_t entityId, tips::Count count);
  static void createNode2(Node* parent, Node& widget, const tips::Item& item);
  /// Opens it at a point of the screen; nothing for an unknown entity.
  static Ref<CItemInfoTips> createByEnt(Node* parent, Vec2 at, int64_t entityId, tips::Count count);
  static Ref<CItemInfoTips> create(Node* parent, Vec2 at, const tips::Item& item);
  explicit CItemInfoTips(const tips::Item& item);
};
}  // namespace qel::ui
