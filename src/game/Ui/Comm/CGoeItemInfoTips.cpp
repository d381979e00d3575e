/*
 * Builds the tooltip of a piece from its row in the table armpiece. createNode ties it to a widget
 * and createByEnt looks up the row and opens the window. The constructor shows one of two panels
 * and fills what both have in common; the detailed one then gets stars and attributes from
 * showDetails.
 */
#include "game/Ui/Comm/CGoeItemInfoTips.h"

#include "engine/Log.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
/// What the first three suits of a piece do, a line each.
std::string suitText(const Row& piece) {
  auto suits = piece.ids("suitId");
  // Cuts a longer list to three but never lengthens a shorter one, which would add empty ids.
  suits.resize(std::min<size_t>(suits.size(), 3));
  std::string text;
  for (auto& suit : Tools->takeConfig("config/Data/main/armpiecesuit", suits)) text += (text.empty() ? "" : "\n") + suit.text("desc1");
  return text;
}
}  // namespace

void CGoeItemInfoTips::createNode(Node* parent, Node& widget, int64_t pieceId, tips::Count count, bool simple) {
  // Captures by value, as the function runs long after createNode has returned; parent is a bare
  // pointer and must still exist then.
  attach(widget, [=](Vec2 at) { return createByEnt(parent, at, pieceId, count, simple); });
}

Ref<CGoeItemInfoTips> CGoeItemInfoTips::createByEnt(Node* parent, Vec2 at, int64_t pieceId, tips::Count, bool simple) {
  const Row piece = Tools->takeConfig("config/Data/main/armpiece", pieceId);
  if (piece) return open(make<CGoeItemInfoTips>(piece, simple), parent, at);
  cclog("no tooltip for the unknown piece " + std::to_string(pieceId));
  return nullptr;
}

CGoeItemInfoTips::CGoeItemInfoTips(const Row& piece, bool simple) {
  ui.bkgPanel->setVisible(simple);
  ui.bkgPanel_detail->setVisible(!simple);
  // Generic because the two panels have different layout types. It also sets panel_ to the panel
  // in use.
  const auto fill = [&](auto& panel, const char* name) {
    panel_ = panel;
    panel.item.icon->setPicture(resHelper->getGoeItemByEntityId(piece.num("entId")));
    panel.itemname->setText(piece.text(name));
    panel.itemname->setTextColor(resHelper->getGoeRgbByStar(piece.num("star")));
    panel.equip_info->setText(suitText(piece));
  };
  if (simple) {
    fill(ui.bkgPanel, "name2");
  } else {
    fill(ui.bkgPanel_detail, "name");
    showDetails(piece);
  }
}

void CGoeItemInfoTips::showDetails(const Row& piece) {
  auto& panel = ui.bkgPanel_detail;
  panel.item.node->setPicture(resHelper->getGoeBtnBkgByPos(piece.num("pos")));
  panel.item.lv->setVisible(false);
  auto& stars = panel.starPanel;
  int star = 0;
  // Shows just the text that matches the grade: with 3 stars star_3 alone, and none for a grade
  // outside 1 to 6.
  for (auto* text : {&stars.star_1, &stars.star_2, &stars.star_3, &stars.star_4, &stars.star_5, &stars.star_6})
    (*text)->setVisible(++star == piece.num("star"));

  // The key joins growId and level 0: a growId of 12 reads the row 12_0. Each group holds the
  // attribute's type first and its value second.
  const auto attributes = Tools->takeConfig("config/Data/main/armpiecelevel", piece.text("growId") + "_0").groups("addValue");
  const auto random = piece.ids("random");
  const auto name = [&](size_t i) { return Tools->getAtrrNameByType(attributes[i].at(0).text()); };
  for (size_t i = 0; i < 2; i++) {
    auto& line = panel.Attr_(int(i) + 1);
    line->setVisible(i < attributes.size());
    if (i >= attributes.size()) continue;
    // The list random runs parallel to the attributes; an entry above 0 marks that attribute,
    // which turns green and shows its tip. A shorter list leaves the rest white.
    const bool isRandom = i < random.size() && random[i] > 0;
    line.node->setText(name(i));
    line.info.node->setText(attributes[i].at(1).toText());
    line.info.tip->setVisible(isRandom);
    for (auto* text : {&line.node, &line.info.node, &line.info.tip}) (*text)->setTextColor(isRandom ? config::Color::green : config::Color::white);
  }
  // The third line gets neither mark nor colour. The return below keeps attributes[2] from being
  // read when there are fewer than three.
  panel.Attr_3->setVisible(attributes.size() > 2);
  if (attributes.size() <= 2) return;
  panel.Attr_3.node->setText(name(2));
  panel.Attr_3.info->setText(attributes[2].at(1).toText());
}
}  // namespace qel::ui
