#pragma once
#include <cstddef>
#include <vector>

/// A stack with a fixed number of places: what is pushed onto a full one is lost. T() stands for "nothing" and isn't kept.
template <class T> class CStack {
 public:
  explicit CStack(size_t maxLen = 10) : maxLen_(maxLen) {}

  void push(T value) {
    if (getLen() < maxLen_ && !(value == T())) data_.push_back(std::move(value));
  }
  /// Takes the top out.
  T pop() {
    T value = getTop();
    if (!data_.empty()) data_.pop_back();
    return value;
  }
  T getTop() const { return data_.empty() ? T() : data_.back(); }
  void replaceTop(T value) {
    pop();
    push(std::move(value));
  }
  /// Leaves the bottom element alone.
  void popToRoot() {
    if (getLen() > 1) data_.resize(1);
  }
  void clear() { data_.clear(); }
  size_t getLen() const { return data_.size(); }

 private:
  size_t maxLen_;
  std::vector<T> data_;  // bottom first
};
