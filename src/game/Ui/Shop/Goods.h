#pragma once
#include <string>
#include <vector>

#include "engine/widgets/ListView.h"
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

/// Gives a list that has two goods a column room for so many, keeps what is there, and hands over the cells in order.
template <class Column> std::vector<GoodsCell> fitGoods(ListView& list, const Column& model, size_t count) {
  while (list.count() > (count + 1) / 2) list.remove(list.count() - 1);
  while (list.count() < (count + 1) / 2) list.append(model);
  std::vector<GoodsCell> cells;
  for (size_t i = 0; i < list.count(); i++) {
    const auto column = bound::as<Column>(*list.row(i));
    column.goods2->setVisible(cells.size() + 1 < count);
    cells.push_back(column.goods1);
    if (cells.size() < count) cells.push_back(column.goods2);
  }
  return cells;
}

/// Greys a button of that look while it is of no use; it then takes no touches. `pay` greys and frees it besides.
inline void setUsable(Button& button, bool on, const std::string& look) {
  button.setTouchEnabled(on);
  button.setLook(on ? look : look + ":disabled");
}

/// Has two arrows say on which side of a list there is more to see. Called again when its goods change.
void showMore(ListView& list, Node& toTheRight, Node& toTheLeft);
}  // namespace qel::ui
