#pragma once
#include "game/Data/CTreasure.h"
#include "game/Ui/Comm/Paper.h"
#include "layouts/parts/smithyItem.h"

namespace qel::ui {
/// Shows a stack of the bag on a cell of the smithy's lists, with that on its corner.
inline void showItem(config::parts::smithyItem& cell, const data::CTreasure& item, const std::string& corner) {
  const auto color = item.config->item.num("color");
  cell.frame->setPicture(resHelper->getItemColorPic72(color));
  cell.frame.icon->setPicture(resHelper->getItemByEntityId(item.entId));
  cell.frame.num->setText(corner);
  cell.name->setText(item.config->item.text("itemName"));
  cell.name->setTextColor(onPaper(color));
}
}  // namespace qel::ui
