#pragma once
#include <vector>

#include "engine/Director.h"
#include "engine/widgets/ListView.h"

namespace qel {
/// The rows of a list made from one template. Those that are there are filled anew, not made anew:
/// `rows.fill(heros.size(), [&](auto& row, size_t i) { row.name->setText(heros[i]->name); });`
template <class Cell> class Rows {
 public:
  Rows(const Ref<ListView>& list, const Cell& cell) : list_(list), cell_(cell) {}

  template <class Fill> void fill(size_t count, Fill fill) {
    if (count != rows_.size()) Director::get().touches().renew(*list_);  // rows have moved up or down
    for (; rows_.size() > count; rows_.pop_back()) rows_.back()->remove();
    while (rows_.size() < count) rows_.push_back(list_->append(cell_));
    for (size_t i = 0; i < count; i++) fill(rows_[i], i);
  }
  size_t size() const { return rows_.size(); }
  Cell& operator[](size_t i) { return rows_[i]; }
  auto begin() { return rows_.begin(); }
  auto end() { return rows_.end(); }

 private:
  Ref<ListView> list_;
  Cell cell_;
  std::vector<Cell> rows_;
};
}  // namespace qel
