#pragma once
#include <algorithm>
#include <random>
#include <vector>

/// Searches, joins and random picks over lists. Positions count from 1; 0 stands for "not there".
class ListTools {
 public:
  /// The values of the first list, then those of the second.
  template <class T> static std::vector<T> mergeTable(std::vector<T> first, const std::vector<T>& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
  }
  /// The position of an element equal to the value.
  template <class T, class V> static size_t elementInTable(const std::vector<T>& list, const V& value) {
    const auto found = std::find(list.begin(), list.end(), value);
    return found == list.end() ? 0 : size_t(found - list.begin()) + 1;
  }
  /// Removes the first element equal to the value and tells where it was.
  template <class T, class V> static size_t tbRemoveValue(std::vector<T>& list, const V& value) {
    const size_t position = elementInTable(list, value);
    if (position > 0) list.erase(list.begin() + std::ptrdiff_t(position) - 1);
    return position;
  }

  /// That many different entries in random order; all of them if n is negative or too great.
  template <class T> static std::vector<T> getRadomValuesFromTable(std::vector<T> list, int n) {
    std::shuffle(list.begin(), list.end(), generator());
    if (n >= 0 && size_t(n) < list.size()) list.erase(list.begin() + n, list.end());
    return list;
  }
  /// A random whole number from `least` to `most`.
  static int random(int least, int most) { return std::uniform_int_distribution(least, std::max(least, most))(generator()); }

 private:
  static std::mt19937& generator() {
    static std::mt19937 numbers{std::random_device{}()};  // seeded once: by the time, two draws in one tick would be equal
    return numbers;
  }
};
