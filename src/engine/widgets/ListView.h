#pragma once
#include "engine/layout/Bound.h"
#include "engine/widgets/ScrollView.h"

/// Rows below each other, or side by side when it scrolls horizontally. Hidden rows take no room, and
/// rows in view stay where they are when others are added or removed.
class ListView : public ScrollView {
 public:
  explicit ListView(Direction direction = Direction::Vertical) : ScrollView(direction) {}

  /// Adds a row at the end, or before the one at that place: a node, or a copy of a row template of the layout.
  /// A copy comes back bound like its template: `auto row = list->append(cell); row.title->setText("...")`.
  template <class Row> auto append(Row&& row) { return insert(count(), std::forward<Row>(row)); }
  template <class T> Ref<T> insert(size_t index, std::unique_ptr<T> row) {
    const Ref<T> added = row.get();
    insertNode(index, std::move(row));
    return added;
  }
  template <class Cell> Cell insert(size_t index, const Cell& cell) { return bound::as<Cell>(insertNode(index, bound::copy(*cell))); }
  void remove(size_t index);
  /// Ends all rows and goes back to the start.
  void clear();

  size_t count() { return rows().size(); }
  const std::vector<std::unique_ptr<Node>>& rows() { return inner().children(); }
  /// Whether all of its rows are hidden, or there are none.
  bool looksEmpty();
  /// The row at that place counted from 0, or nothing.
  Ref<Node> row(size_t index);
  /// The place of a row, or of the row in which this node stands; -1 if it's in none.
  int indexOf(const Node& node);

  /// The room between rows.
  float margin();
  /// Puts that many rows side by side.
  void setColumns(int columns);
  void setDirection(Direction direction) override;
  void onLayout() override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<ListView>(direction()); }
  void copyLooks(const Node& from) override;
  virtual Node& insertNode(size_t index, std::unique_ptr<Node> row);

 private:
  struct Known {
    Ref<Node> row;
    Rect place;
  };
  std::vector<Known> known_;  // where the rows stood after the last layout, counted from the upper left corner
  int columns_ = 0;
};
