#pragma once
#include "game/Tools/ItemTips.h"
#include "game/Tools/Table.h"
#include "game/Ui/Comm/Tooltip.h"
#include "layouts/ui/GodEquip/godEquip_ItemInfo.h"

namespace qel::ui {
/// The tooltip of a piece of god equipment: in the simple form its name and suits, else also stars and attributes.
class CGoeItemInfoTips : public Screen<Tooltip, config::ui::GodEquip::godEquip_ItemInfo> {
 public:
  /// While that widget is pressed, the tooltip tells about the piece.
  static void createNode(Node* parent, Node& widget, int64_t pieceId, tips::Count count, bool simple);
  /// Opens it at a point of the screen; nothing for an unknown piece.
  static Ref<CGoeItemInfoTips> createByEnt(Node* parent, Vec2 at, int64_t pieceId, tips::Count count, bool simple);
  CGoeItemInfoTips(const Row& piece, bool simple);

 private:
  void showDetails(const Row& piece);
};
}  // namespace qel::ui
