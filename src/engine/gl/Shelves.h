#pragma once
#include <algorithm>

/// Finds room for shapes on a square texture, row by row.
class Shelves {
 public:
  explicit Shelves(int size) : size_(size) {}
  /// Moves on to a free place of that size, at `x` and `y`; false if there is none.
  bool place(int width, int height) {
    if (right_ + width > size_) {
      right_ = 0;
      top_ += rowHeight_;
      rowHeight_ = 0;
    }
    if (right_ + width > size_ || top_ + height > size_) return false;
    x = right_;
    y = top_;
    right_ += width;
    rowHeight_ = std::max(rowHeight_, height);
    return true;
  }
  void clear() { right_ = top_ = rowHeight_ = 0; }

  int x = 0, y = 0;

 private:
  int size_, right_ = 0, top_ = 0, rowHeight_ = 0;
};
