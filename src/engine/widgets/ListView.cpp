/*
 * Keeps rows as children of the scroll view's inner node and leaves placing them to its layout
 * box. After each layout it notes where the visible rows stand; the next layout compares a row
 * that was in view with its noted place and shifts the scrolling by the difference.
 */
#include "engine/widgets/ListView.h"

#include <algorithm>

#include "engine/LayoutBox.h"

Node& ListView::insertNode(size_t index, std::unique_ptr<Node> row) {
  const Ref<Node> added = inner().add(std::move(row));
  // The new row is already counted: put at 1 among three, 2 < 4 moves it there. An index at or
  // past the end leaves it last.
  if (index + 1 < count()) added->setIndex(index);
  return *added;
}

void ListView::remove(size_t index) {
  if (const auto gone = row(index)) gone->remove();
}

void ListView::clear() {
  inner().removeChildren();
  // Without this the next layout could shift the view away from the start to follow an old row.
  known_.clear();
  stop({0, 0});
}

bool ListView::looksEmpty() {
  return std::none_of(rows().begin(), rows().end(), [](auto& row) { return row->visible(); });
}

Ref<Node> ListView::row(size_t index) { return index < count() ? rows()[index].get() : nullptr; }

int ListView::indexOf(const Node& node) {
  const Node* row = &node;
  while (row && row->parent() != &inner()) row = row->parent();
  for (size_t i = 0; i < count(); i++)
    if (rows()[i].get() == row) return int(i);
  return -1;
}

float ListView::margin() { return inner().box().gap.y; }

void ListView::setColumns(int columns) {
  columns_ = columns;
  // Runs the override, which sets the grid; with 0 columns the base's plain column or row comes
  // back.
  setDirection(direction());
}

void ListView::setDirection(Direction direction) {
  ScrollView::setDirection(direction);
  if (columns_ == 0) return;
  inner().box().flow = LayoutBox::Flow::Grid;
  inner().box().columns = columns_;
}

void ListView::onLayout() {
  const float height = inner().size().h;
  const Rect view{offset().x, offset().y, size().w, size().h};
  const auto placeOf = [&](const Node& row) {
    const auto [w, h] = row.size();  // however large it is drawn: it may just pop up
    const Vec2 corner = row.position() - Vec2{row.anchor().x * w, row.anchor().y * h};
    return Rect{corner.x, height - corner.y - h, w, h};
  };
  // A row noted at 200 that now stands at 250, because 50 came in above it, moves the offset from
  // 180 to 230. The first row still usable decides.
  for (auto& [row, place] : known_) {
    const Rect seen = place.cut(view);
    if (!row || row->parent() != &inner() || !row->visible() || seen.w <= 0 || seen.h <= 0) continue;
    const Rect now = placeOf(*row);
    shift({now.x - place.x, now.y - place.y});
    break;
  }
  // Follows the shift, so that the offset is limited by the new size only after it has moved with
  // the rows.
  ScrollView::onLayout();
  known_.clear();
  for (auto& row : rows())
    if (row->visible()) known_.push_back({row.get(), placeOf(*row)});
}

void ListView::copyLooks(const Node& from) {
  ScrollView::copyLooks(from);
  columns_ = static_cast<const ListView&>(from).columns_;
}
