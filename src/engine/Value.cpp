/*
 * Implements a value that is nothing, a whole number, a real, a text, a list or a table, at
 * variant indexes 1 to 5 after nothing. Texts, lists and tables sit behind shared pointers, so
 * copies share their content, and the methods that change a list or table go through `own`, which
 * splits off a copy first. Reading the wrong kind doesn't fail but gives 0 or something empty.
 */
#include "engine/Value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <mutex>
#include <unordered_set>

namespace {
// Returned by reference where a value lacks what was asked for, so they have to outlive every
// call.
const Value kNothing;
const std::string kNoText;
const Value::List kNoItems;
const Value::Table kNoFields;

int64_t whole(double r) {
  // Casting NaN or a number out of range is undefined in C++, so NaN becomes 0 and 1e30 becomes
  // INT64_MAX.
  if (std::isnan(r)) return 0;
  if (r >= 9.2233720368547748e18) return INT64_MAX;
  if (r <= -9.2233720368547758e18) return INT64_MIN;
  return int64_t(r);
}

/// Ends a table, and knows who hears of fields that it lacks.
struct Watched {
  // Travels as the deleter of the shared pointer, from which `operator[]` fetches it. A copy made
  // by `own` has a plain deleter and reports nothing.
  std::function<void(std::string_view)> missed;
  void operator()(const Value::Table* table) const { delete table; }
};

double parsed(const std::string& s) {
  double r = 0;
  auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), r);
  // The whole text must be a number: "12px" gives 0, not 12.
  return error == std::errc() && end == s.data() + s.size() ? r : 0;
}
}  // namespace

Value::Name::Name(std::string_view text) {
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  // Each distinct name is stored once and kept for good. Elements of an unordered_set don't move
  // when it grows, so the pointers in `text_` stay valid, even while other statics are being
  // destroyed.
  static auto& names = *new std::unordered_set<std::string, Hash, std::equal_to<>>;
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  auto known = names.find(text);
  text_ = &*(known != names.end() ? known : names.emplace(text).first);
}

Value::Value(std::string s) : v_(std::make_shared<std::string>(std::move(s))) {}
Value::Value(std::initializer_list<Field> fields) : v_(std::make_shared<Table>(fields)) {}

Value Value::list(List items) {
  Value v;
  v.v_ = std::make_shared<List>(std::move(items));
  return v;
}

Value Value::table() { return table(Table()); }

Value Value::table(Table fields) {
  Value v;
  v.v_ = std::make_shared<Table>(std::move(fields));
  return v;
}

Value Value::table(Table fields, std::function<void(std::string_view)> missed) {
  Value v;
  v.v_ = std::shared_ptr<Table>(new Table(std::move(fields)), Watched{std::move(missed)});
  return v;
}

int64_t Value::num() const {
  if (auto n = std::get_if<1>(&v_)) return *n;
  if (auto r = std::get_if<2>(&v_)) return whole(*r);
  if (auto s = std::get_if<3>(&v_)) {
    int64_t n = 0;
    auto end = (*s)->data() + (*s)->size();
    auto result = std::from_chars((*s)->data(), end, n);
    // Whole numbers are read exactly, without passing through a double. Other texts are read as
    // reals and cut: "1e3" gives 1000 and "2.7" gives 2.
    return result.ec == std::errc() && result.ptr == end ? n : whole(parsed(**s));
  }
  return 0;
}

double Value::real() const {
  if (auto n = std::get_if<1>(&v_)) return double(*n);
  if (auto r = std::get_if<2>(&v_)) return *r;
  if (auto s = std::get_if<3>(&v_)) return parsed(**s);
  return 0;
}

const std::string& Value::text() const& {
  auto s = std::get_if<3>(&v_);
  return s ? **s : kNoText;
}

std::string Value::toText() const {
  if (auto n = std::get_if<1>(&v_)) return std::to_string(*n);
  if (auto r = std::get_if<2>(&v_)) {
    char buffer[32];
    // Without a precision `to_chars` writes the shortest text that reads back as the same double,
    // which fits in 32 characters.
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, *r).ptr};
  }
  return text();
}

bool Value::truthy() const {
  if (isNumber()) return real() != 0;
  if (isText()) return !text().empty();
  // An empty list or table still counts as true, unlike 0 or an empty text.
  return !isNothing();
}

const Value::List& Value::items() const& {
  auto l = std::get_if<4>(&v_);
  return l ? **l : kNoItems;
}

const Value::Table& Value::fields() const& {
  auto t = std::get_if<5>(&v_);
  return t ? **t : kNoFields;
}

/// Moved out if nobody else holds it.
Value::Table Value::fields() && {
  auto t = std::get_if<5>(&v_);
  if (t && t->use_count() == 1) return std::move(**t);
  return std::as_const(*this).fields();
}

size_t Value::size() const { return items().size() + fields().size(); }

const Value& Value::operator[](std::string_view name) const& {
  for (auto& field : fields())
    if (field.name == name) return field.value;
  if (auto t = std::get_if<5>(&v_))
    if (auto watched = std::get_deleter<Watched>(*t)) watched->missed(name);
  return kNothing;
}

const Value& Value::at(size_t index) const& { return index < items().size() ? items()[index] : kNothing; }

bool Value::has(std::string_view name) const {
  return std::any_of(fields().begin(), fields().end(), [&](auto& field) { return field.name == name; });
}

/// The list or table of this value, made or copied first when it isn't ours alone.
template <class T> T& Value::own() {
  auto held = std::get_if<std::shared_ptr<T>>(&v_);
  // A value of another kind is replaced by an empty list or table, so what it held is dropped.
  if (!held) return *v_.emplace<std::shared_ptr<T>>(std::make_shared<T>());
  // Other values share this content and must not see the change.
  if (held->use_count() > 1) *held = std::make_shared<T>(**held);
  return **held;
}

Value& Value::set(std::string_view name, Value value) {
  auto& table = own<Table>();
  for (auto& field : table)
    if (field.name == name) return field.value = std::move(value);
  return table.emplace_back(Field{name, std::move(value)}).value;
}

void Value::remove(std::string_view name) {
  // Without the check `own` would turn a value that is no table into an empty one, or copy a
  // shared table for nothing.
  if (has(name)) std::erase_if(own<Table>(), [&](auto& field) { return field.name == name; });
}

Value& Value::push(Value value) { return own<List>().emplace_back(std::move(value)); }

bool Value::operator==(const Value& other) const {
  if (v_ == other.v_) return true;  // a copy shares its content
  // Compared as integers, since large neighbours such as 2^53 and 2^53 + 1 would be equal as
  // doubles. A whole number and a real do compare as doubles, so 1 equals 1.0.
  if (isWhole() && other.isWhole()) return num() == other.num();
  if (isNumber() && other.isNumber()) return real() == other.real();
  if (v_.index() != other.v_.index()) return false;
  if (isText()) return text() == other.text();
  if (isList()) return items() == other.items();
  if (!isTable()) return true;
  // The order of fields doesn't matter. `has` comes first, so a watched table isn't told of a
  // missing name just because it was compared.
  return fields().size() == other.fields().size() &&
         std::all_of(fields().begin(), fields().end(), [&](auto& f) { return other.has(f.name.text()) && other[f.name.text()] == f.value; });
}
