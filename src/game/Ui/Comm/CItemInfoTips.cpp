/*
 * Builds an item's tooltip from an entity id or from a ready description. The id route looks up
 * the entity's row, fills a tips::Item from it and passes that to the same create as the direct
 * route, so the constructor alone decides how the parts are shown. createNode and createNode2 open
 * nothing themselves: they attach a function to a widget, and the tooltip is made when it runs.
 */
#include "game/Ui/Comm/CItemInfoTips.h"

#include "engine/Log.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
/// The name in the colour of the item's quality.
std::string inColor(const tips::Item& item) {
  const Row row = Tools->takeEntityConfig(item.entityId).first;
  const int64_t quality = row.has("color") ? row.num("color") : 0;
  // Qualities 2 to 6 each pick one of the five signs: quality 4 takes index 2 and gives "[&name]".
  // Outside that range there is no sign, and a name with colour parts of its own keeps them.
  if (quality < 2 || quality > 6 || ColorText::hasColorParts(item.name)) return item.name;
  return std::string("[") + "~*&#%"[quality - 2] + item.name + "]";
}
}  // namespace

// The function keeps the bare parent pointer, so the parent must still exist whenever it runs.
void CItemInfoTips::createNode(Node* parent, Node& widget, int64_t entityId, tips::Count count) {
  attach(widget, [=](Vec2 at) { return createByEnt(parent, at, entityId, count); });
}

void CItemInfoTips::createNode2(Node* parent, Node& widget, const tips::Item& item) {
  attach(widget, [=](Vec2 at) { return create(parent, at, item); });
}

Ref<CItemInfoTips> CItemInfoTips::createByEnt(Node* parent, Vec2 at, int64_t entityId, tips::Count count) {
  const auto [row, kind] = Tools->takeEntityConfig(entityId);
  if (!row) {
    cclog("no tooltip for the unknown entity " + std::to_string(entityId));
    return nullptr;
  }
  using namespace config::EntityName;
  constexpr int kEquipFragment = 61;
  tips::Item item{.count = count, .entityId = entityId};
  const bool trigram = entityId == baguatu1 || entityId == baguatu2 || entityId == baguatu3;
  item.frame = trigram ? resHelper->getGoeBtnBkgByPos(0) : resHelper->getItemColorPicByEnt(entityId, true);
  item.icon = trigram ? Tools->takeConfig("config/Data/main/armpiecespecial", entityId).text("icon") + ".png" : resHelper->getItemByEntityId(entityId);
  if (row.has("itemName")) item.name = row.text("itemName");
  if (row.has("itemDesc")) item.desc = row.text("itemDesc");
  // The type is compared for kind ITEM alone, so an equal number in another kind's row doesn't set
  // the mark.
  item.piece = kind == "ITEM" && (row.num("type") == fragmentType || row.num("type") == kEquipFragment);
  return create(parent, at, item);
}

Ref<CItemInfoTips> CItemInfoTips::create(Node* parent, Vec2 at, const tips::Item& item) { return open(make<CItemInfoTips>(item), parent, at); }

CItemInfoTips::CItemInfoTips(const tips::Item& item) {
  auto& panel = ui.bkgPanel;
  panel_ = panel;
  if (!item.frame.empty()) panel.item.node->setPicture(item.frame);
  if (!item.icon.empty()) panel.item.icon->setPicture(item.icon);
  panel.item.piece_mark->setVisible(item.piece);
  ColorText::create(*panel.itemname)->setString(inColor(item));
  // A count of 0 is shown; an absent one hides the label.
  panel.num->setVisible(item.count.has_value());
  if (item.count) panel.num->setText("数量:" + std::to_string(*item.count));
  panel.instruction->setText(item.desc);
  panel.instruction->setVisible(!item.desc.empty());
}
}  // namespace qel::ui
