#pragma once
#include <cstddef>
#include <deque>

/// A queue with a bound: when it is full, the oldest element makes room. T() stands for "nothing".
template <class T> class CQueue {
 public:
  explicit CQueue(size_t maxLen = 50) : maxLen_(maxLen) {}

  /// Adds at the back; a full queue drops its front first.
  void push(T value) {
    if (getLen() == maxLen_) pop();
    data_.push_back(std::move(value));
  }
  /// Takes the front out.
  T pop() {
    T value = front();
    if (!isEmpty()) data_.pop_front();
    return value;
  }
  T front() const { return index(1); }
  /// The element at that position counted from 1.
  T index(size_t position) const { return position >= 1 && position <= getLen() ? data_[position - 1] : T(); }
  size_t getLen() const { return data_.size(); }
  bool isEmpty() const { return data_.empty(); }
  void clear() { data_.clear(); }

 private:
  size_t maxLen_;
  std::deque<T> data_;
};
