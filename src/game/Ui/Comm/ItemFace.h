#pragma once
#include "engine/widgets/Text.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Paper.h"

/// What an item is and gives, as the windows about it show it.
namespace qel::ui {
/// Its picture and its name, both by its quality.
template <class Cell> void showItem(const Cell& cell, Text& name, const Row& item) {
  cell.frame->setPicture(resHelper->getItemColorPic(item.num("color")));
  cell.icon->setPicture(resHelper->getItemByEntityId(item.num("entId")));
  name.setText(item.text("itemName"));
  name.setTextColor(onPaper(item.num("color")));
}

/// Names the n-th value that it gives in a row, for the caller to write the number. A row for which there is none is hidden.
template <class Line, class Values> bool showAttribute(const Line& line, const Values& values, size_t n) {
  line->setVisible(n < values.size());
  if (n < values.size()) line.title->setText(Tools->getAtrrNameByType(values[n].type));
  return n < values.size();
}
}  // namespace qel::ui
