#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Value.h"
#include "game/Tools/TableName.h"

class Table;

/// What a row is found by: a number, or a text such as "10201001_1".
struct Key {
  template <std::convertible_to<int64_t> N> requires(!std::floating_point<N>) Key(const N& n) : num(n) {}
  Key(std::string_view t) : text(t), isText(true) {}
  Key(const std::string& t) : Key(std::string_view(t)) {}
  Key(const char* t) : Key(std::string_view(t)) {}
  Key(const Value& v) : num(v.num()), text(v.text()), isText(v.isText()) {}

  int64_t num = 0;
  std::string_view text;
  bool isText = false;
};

/// One row of a static table: two words, copied freely, good until the program ends. Empty when the key has no row;
/// reading an empty row gives 0, "" and no ids. A column that the table lacks is a mistake of the caller unless he asks `has`.
class Row {
 public:
  Row() = default;
  Row(const Table* table, const Value* cells) : table_(table), cells_(cells) {}

  explicit operator bool() const { return cells_; }
  bool operator==(const Row&) const = default;

  /// The cell as it stands in the table.
  const Value& operator[](ColumnName column) const;
  int64_t num(ColumnName column) const { return (*this)[column].num(); }
  double real(ColumnName column) const { return (*this)[column].real(); }
  /// The text, or a number written out.
  const std::string& text(ColumnName column) const;
  /// The numbers of a comma list; a single number is a list of one.
  std::vector<int64_t> ids(ColumnName column) const;
  /// The groups of a list of lists: "HERO_POWER,20,A;HERO_LEAD,10,A" has two of three texts each.
  std::vector<Value::List> groups(ColumnName column) const;
  /// True if the row is there and its table has that column.
  bool has(ColumnName column) const;

 private:
  const Table* table_ = nullptr;
  const Value* cells_ = nullptr;
};

/// A static table: rows in file order, found by key. Never changes once read.
class Table {
 public:
  class Iterator;

  /// Reads the text of a table file (its form: src/game/config/README.md). Lines that don't fit are reported and left out.
  Table(std::string name, std::string_view text);
  Table(const Table&) = delete;

  const std::string& name() const { return name_; }
  /// False if not even the first line made sense; such a table is empty.
  bool readable() const { return !places_.empty(); }
  /// The row of that key, or an empty one. An id may also come as a text, "30010006".
  Row operator[](const Key& key) const;
  size_t size() const { return rows_; }
  Row at(size_t place) const { return {this, &cells_[place * columns_.size()]}; }
  Iterator begin() const;
  Iterator end() const;

  /// The columns in file order; the key's is `key()`.
  const std::vector<std::string>& columns() const { return columns_; }
  const std::string& key() const { return columns_[key_]; }
  /// The place of a column, or -1.
  int column(std::string_view name) const;

  /// Told of every column asked for that a table lacks; tests fail by it.
  static void (*onUnknownColumn)(const std::string& table, std::string_view column);

 private:
  enum class Type { Int, Real, Text, Any };
  bool readHeader(std::string_view line);
  /// Adds a row, or tells what is wrong with it.
  const char* readRow(std::string_view line);

  std::string name_;
  std::vector<std::string> columns_;
  std::vector<Type> types_;
  std::unordered_map<std::string_view, int> places_;
  size_t key_ = 0, rows_ = 0;
  std::vector<Value> cells_;
  std::unordered_map<int64_t, uint32_t> byNumber_;
  std::unordered_map<std::string_view, uint32_t> byText_;
};

class Table::Iterator {
 public:
  Iterator(const Table* table, size_t place) : table_(table), place_(place) {}
  Row operator*() const { return table_->at(place_); }
  Iterator& operator++() { return ++place_, *this; }
  bool operator==(const Iterator&) const = default;

 private:
  const Table* table_;
  size_t place_;
};

inline Table::Iterator Table::begin() const { return {this, 0}; }
inline Table::Iterator Table::end() const { return {this, rows_}; }
