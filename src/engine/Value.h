#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// One value of message bodies, JSON, event data and scene data: nothing, whole number, real, text, list or table.
/// Reading never fails: what is missing or of an odd type reads as 0, "" or empty; `has` tells absence apart.
/// Copies are cheap: texts, lists and tables are shared until one of the copies is changed.
class Value {
 public:
  class Name;
  struct Field;
  using List = std::vector<Value>;
  using Table = std::vector<Field>;  // in order of insertion; tables are small, so a name is found by a walk

  Value() = default;
  Value(bool b) : v_(int64_t{b}) {}
  Value(int n) : v_(int64_t{n}) {}
  Value(unsigned n) : v_(int64_t{n}) {}
  Value(long n) : v_(int64_t{n}) {}
  Value(unsigned long n) : v_(int64_t(n)) {}
  Value(long long n) : v_(int64_t{n}) {}
  Value(unsigned long long n) : v_(int64_t(n)) {}
  Value(double r) : v_(r) {}
  Value(const char* s) : Value(std::string(s)) {}
  Value(std::string_view s) : Value(std::string(s)) {}
  Value(std::string s);
  /// A table written out: `Value{{"id", 5}, {"name", "x"}}`.
  Value(std::initializer_list<Field> fields);
  /// A list written out: `Value::list({1, 2, 3})`.
  static Value list(List items = {});
  /// An empty table, which is not the same as nothing.
  static Value table();
  /// A table of these fields, no name twice.
  static Value table(Table fields);
  /// The same, and `missed` hears of each field that is read but wasn't given; `has` asks without it.
  static Value table(Table fields, std::function<void(std::string_view name)> missed);

  bool isNothing() const { return v_.index() == 0; }
  bool isNumber() const { return v_.index() == 1 || v_.index() == 2; }
  bool isWhole() const { return v_.index() == 1; }
  bool isText() const { return v_.index() == 3; }
  bool isList() const { return v_.index() == 4; }
  bool isTable() const { return v_.index() == 5; }

  /// The whole number; a real is cut, a text that is a number counts as that number.
  int64_t num() const;
  double real() const;
  /// The text; empty unless this is a text.
  const std::string& text() const&;
  std::string text() && { return std::as_const(*this).text(); }  // of a value that is about to go; so below
  /// The text, or a number written out.
  std::string toText() const;
  /// False for nothing, 0 and "", true otherwise.
  bool truthy() const;

  /// The items of a list, or none.
  const List& items() const&;
  List items() && { return std::as_const(*this).items(); }
  /// The fields of a table in order, or none.
  const Table& fields() const&;
  Table fields() &&;
  /// Number of items or fields.
  size_t size() const;
  /// The field of that name, or nothing.
  const Value& operator[](std::string_view name) const&;
  const Value& operator[](const char* name) const& { return (*this)[std::string_view(name)]; }
  Value operator[](std::string_view name) && { return std::as_const(*this)[name]; }
  Value operator[](const char* name) && { return std::as_const(*this)[name]; }
  /// The item at that place counted from 0, or nothing.
  const Value& at(size_t index) const&;
  Value at(size_t index) && { return std::as_const(*this).at(index); }
  /// True if the field was given, whatever its value.
  bool has(std::string_view name) const;

  /// Sets a field; anything but a table becomes one first. Returns the field.
  Value& set(std::string_view name, Value value);
  void remove(std::string_view name);
  /// Adds an item; anything but a list becomes one first. Returns the item.
  Value& push(Value value);

  /// Deep equality; 1 and 1.0 are equal, the order of fields does not count.
  bool operator==(const Value& other) const;

 private:
  template <class T> T& own();
  std::variant<std::monostate, int64_t, double, std::shared_ptr<std::string>, std::shared_ptr<List>, std::shared_ptr<Table>> v_;
};

/// The name of a field: one word, shared by all fields of that name and kept until the program ends.
class Value::Name {
 public:
  Name(std::string_view text);
  Name(const std::string& text) : Name(std::string_view(text)) {}
  Name(const char* text) : Name(std::string_view(text)) {}
  operator const std::string&() const { return *text_; }
  const std::string& text() const { return *text_; }
  bool operator==(const Name&) const = default;
  template <std::convertible_to<std::string_view> T> bool operator==(const T& text) const { return *text_ == std::string_view(text); }

 private:
  const std::string* text_;
};

struct Value::Field {
  Name name;
  Value value;
};
