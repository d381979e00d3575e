#pragma once
#include <algorithm>
#include <map>

#include "Refusal.h"
#include "engine/Value.h"

/// Records of one kind by their id, as the protocol's lists have them: the heroes of a player, what a hero wears.
class Rows {
 public:
  /// `key` is the field with the id.
  explicit Rows(std::string key = "id", const Value& list = {}) : key_(std::move(key)) {
    for (auto& row : list.items()) add(row);
  }

  /// The record of that id, to be read or changed. The request is refused if there is none.
  Value& operator[](const Value& id) {
    if (const auto row = rows_.find(id.num()); row != rows_.end()) return row->second;
    throw Refusal(1000);
  }
  /// The first record with that value in that field, or null.
  Value* find(std::string_view field, const Value& value) {
    for (auto& [id, row] : rows_)
      if (row[field] == value) return &row;
    return nullptr;
  }
  /// The one with the lowest number in a field, or null if none has it: what ends first.
  Value* first(std::string_view field) {
    Value* first = nullptr;
    for (auto& [id, row] : rows_)
      if (const auto number = row[field].num(); number && (!first || number < (*first)[field].num())) first = &row;
    return first;
  }
  /// Adds a record, or puts it in the place of the one with its id. Without an id it gets one that none had before: a client would take it
  /// for what has gone.
  Value& add(Value row) {
    if (!row.has(key_)) row.set(key_, last_ + 1);
    const auto id = row[key_].num();
    last_ = std::max(last_, id);
    return rows_[id] = std::move(row);
  }
  void remove(const Value& id) { rows_.erase(id.num()); }

  /// All as a message has them.
  Value list() const {
    Value::List all;
    for (auto& [id, row] : rows_) all.push_back(row);
    return Value::list(std::move(all));
  }
  const std::string& key() const { return key_; }
  size_t size() const { return rows_.size(); }
  /// Pairs of id and record.
  auto begin() { return rows_.begin(); }
  auto end() { return rows_.end(); }
  auto begin() const { return rows_.begin(); }
  auto end() const { return rows_.end(); }
  const Value& get(int64_t id) const {
    static const Value nothing;
    const auto row = rows_.find(id);
    return row == rows_.end() ? nothing : row->second;
  }

 private:
  std::string key_;
  std::map<int64_t, Value> rows_;
  int64_t last_ = 0;
};

/// Adds to a number in a record and returns the sum.
inline int64_t raise(Value& record, std::string_view field, int64_t by) { return record.set(field, record[field].num() + by).num(); }
/// Sets all fields in a record that another one has.
inline void setAll(Value& record, const Value& fields) {
  for (auto& [name, value] : fields.fields()) record.set(name.text(), value);
}
