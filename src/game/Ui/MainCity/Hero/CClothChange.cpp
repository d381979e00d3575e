/*
 * Lists the bag's pieces for one slot of a hero and puts on the one tapped. Hero, slot and whether
 * a piece is being replaced come from `windows()`, so `DoData` reads them anew each time. It
 * returns false without a hero or without pieces. The rows follow the order of `list_`, and
 * `OnBtnClick` relies on this to turn a row back into a piece.
 */
#include "game/Ui/MainCity/Hero/CClothChange.h"

#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
CClothChange::CClothChange() : rows_(ui.infoPanel.clothList, ui.infoPanel.clothListcell) {}

bool CClothChange::DoData() {
  const auto hero = windows().hero();
  const int pos = windows().pos();
  if (!hero) return false;
  list_ = KingData->BagData->getEquipListByPos(pos, *hero);
  // Null when the slot is merely being filled; then no row is compared and no arrows appear.
  const auto worn = windows().replaces() ? data::wornAt(hero->heroEquips, pos) : nullptr;
  ui.infoPanel.title->setText(windows().replaces() ? "请选择要更换的" : "请选择要穿戴的");
  ui.infoPanel.type->setText(Tools->getEquipTypeByPos(pos));
  ui.infoPanel.backbtn->setVisible(windows().replaces());

  rows_.fill(list_.size(), [&](auto& row, size_t i) {
    const auto& piece = *list_[i];
    showItem(row.item, *row.name, piece.config->item);
    row.item.level->setText(std::to_string(piece.level));
    for (size_t k = 0; k < 2; k++) {
      auto& line = row.Attr(int(k) + 1);
      const auto& values = piece.config->equip.values;
      if (!showAttribute(line, values, k)) continue;
      const double value = values[k].at(piece.level);
      line.info->setText(values[k].text(value));
      // Values are compared only if the worn piece has one of the same type in the same place.
      // Each is taken at its own piece's level: 120 here against 100 worn is a gain of 20 and an
      // upward arrow. With no counterpart, or an equal value, the gain is 0 and the arrow is
      // hidden.
      const bool compares = worn && k < worn->config->equip.values.size() && worn->config->equip.values[k].type == values[k].type;
      const double gain = compares ? value - worn->config->equip.values[k].at(worn->level) : 0;
      line.arrow->setVisible(gain != 0);
      line.arrow->setPicture(gain > 0 ? "comm_jiantoushuxing_shang.png" : "comm_jiantoushuxing_xia.png");
    }
  });
  return !list_.empty();
}

void CClothChange::OnBtnClick(Button& sender) {
  if (ui.infoPanel.backbtn == &sender) return windows().go(SideWindows::Info);
  const int row = ui.infoPanel.clothList->indexOf(sender);
  // A sender outside the list has a negative index and is ignored, which also guards the cast to
  // `size_t` below.
  if (row < 0) return;
  pay(sender, "PutOnEquip", {{"heroId", windows().heroId()}, {"treasuryId", int64_t(list_[size_t(row)]->id)}}, [this] {
    eventManager->sendEvent("GemPutOn");
    windows().chosen();
    guide::done();
  });
}
}  // namespace qel::ui
