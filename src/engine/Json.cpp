/*
 * Turns JSON text into a Value and back. Reading goes through the parser's events: a stack holds
 * the lists and tables still open, and a value that is complete goes into the innermost one, or
 * becomes the result when none is open. Writing walks the Value recursively into a JSON tree and
 * dumps that as one line.
 */
#include "engine/Json.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"

using nlohmann::ordered_json;

namespace {
// 100 levels may be open at once; the 101st bracket stops the parse.
constexpr size_t kDeepest = 100;

/// Builds the value as the text is read.
class Reader {
 public:
  explicit Reader(const std::string& name) : name_(name) {}
  Value result;

  bool null() { return add({}); }
  bool boolean(bool b) { return add(b); }
  bool number_integer(int64_t n) { return add(n); }
  // Larger than a signed 64-bit number can hold, as 9223372036854775808, it becomes a double and
  // may lose its last digits.
  bool number_unsigned(uint64_t n) { return add(n <= INT64_MAX ? Value(n) : Value(double(n))); }
  bool number_float(double r, const std::string&) { return add(r); }
  bool string(std::string& s) { return add(std::move(s)); }
  bool binary(std::vector<uint8_t>&) { return false; }
  bool start_object(size_t) { return start(); }
  bool start_array(size_t) { return start(); }
  bool key(std::string& name) {
    // The field waits with an empty value, which the next finished value fills.
    open_.back().fields.push_back({std::move(name), {}});
    return true;
  }
  bool end_object() {
    auto fields = std::move(open_.back().fields);
    // Popped before `add`, so that the table goes into what encloses it and not into itself.
    open_.pop_back();
    return add(Value::table(std::move(fields)));
  }
  bool end_array() {
    auto items = std::move(open_.back().items);
    open_.pop_back();
    return add(Value::list(std::move(items)));
  }
  bool parse_error(size_t, const std::string&, const std::exception& error) {
    cclog(name_ + ": " + error.what());
    return false;
  }

 private:
  struct Open {
    Value::List items;
    Value::Table fields;
  };
  bool start() {
    if (open_.size() < kDeepest) return open_.emplace_back(), true;
    cclog(name_ + ": nested too deeply");
    return false;
  }
  // Fields on the top of the stack mean an object, since a key comes before its value; a list has
  // none and takes the value as an item.
  bool add(Value value) {
    if (open_.empty()) result = std::move(value);
    else if (!open_.back().fields.empty()) open_.back().fields.back().value = std::move(value);
    else open_.back().items.push_back(std::move(value));
    return true;
  }
  const std::string& name_;
  std::vector<Open> open_;
};

ordered_json converted(const Value& value) {
  // Asked before `isNumber`, so that whole numbers are written without a decimal point.
  if (value.isWhole()) return value.num();
  if (value.isNumber()) return value.real();
  if (value.isText()) return value.text();
  if (value.isNothing()) return nullptr;
  auto json = value.isList() ? ordered_json::array() : ordered_json::object();
  for (auto& item : value.items()) json.push_back(converted(item));
  // Of fields with the same name the last value stands, at the place of the first.
  for (auto& field : value.fields()) json[field.name] = converted(field.value);
  return json;
}
}  // namespace

Value fromJson(std::string_view text, const std::string& name) {
  Reader reader(name);
  // A text like "1 2" has set a result before its error shows, so the result counts only if the
  // whole parse succeeded.
  return ordered_json::sax_parse(text, &reader) ? std::move(reader.result) : Value();
}

// Broken UTF-8 is replaced by U+FFFD; by default the dump would throw.
std::string toJson(const Value& value) { return converted(value).dump(-1, ' ', false, ordered_json::error_handler_t::replace); }
