#pragma once
#include <string>

#include "game/Ui/UiBase/Rows.h"
#include "layouts/parts/goods.h"

namespace qel::ui {
using GoodsCell = config::parts::goods;

/// Goods as a shop shows them.
struct GoodsView {
  int64_t entId = 0, count = 1;
  std::string currency, price;  // the currency's picture, and how many
  bool payable = true;          // the player has enough
  bool sold = false;            // no longer to be had
  int64_t discount = 10;        // in tenths of the full price
  bool inTeam = false;          // of a hero who stands in the troop
};
void showGoods(const GoodsCell& cell, const GoodsView& goods);

/// Fills a list that has two goods a column: `fill(cell, i)` is called for each in order.
template <class Column, class Fill> void fillPairs(Rows<Column>& columns, size_t count, Fill fill) {
  columns.fill((count + 1) / 2, [&](Column& column, size_t i) {
    fill(column.goods1, 2 * i);
    column.goods2->setVisible(2 * i + 1 < count);
    if (2 * i + 1 < count) fill(column.goods2, 2 * i + 1);
  });
}

/// Greys a button of that look while it is of no use; it then takes no touches. `pay` greys and frees it besides.
inline void setUsable(Button& button, bool on, const std::string& look) {
  button.setTouchEnabled(on);
  button.setLook(on ? look : look + ":disabled");
}

/// Has two arrows say on which side of a list there is more to see. Called again when its goods change.
void showMore(ListView& list, Node& toTheRight, Node& toTheLeft);
}  // namespace qel::ui
