#pragma once
#include "engine/widgets/Image.h"

namespace qel::ui {
/// Shows the mark of who was among the first 150 of the arena the day before. Gives its number, 1 for the best ten; 0 for no mark.
inline int showArenaMark(Image& mark, int64_t rank) {
  const int number = rank < 1 || rank > 150 ? 0 : rank <= 10 ? 1 : rank <= 50 ? 2 : 3;
  mark.setVisible(number);
  if (number) mark.setPicture("comm_PVPmark_" + std::to_string(number) + ".png");
  return number;
}
}  // namespace qel::ui
