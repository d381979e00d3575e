#pragma once
#include <algorithm>
#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/Value.h"
#include "game/Tools/Signal.h"

namespace data {
class CData;

/// The fields of one record class by name; written down while the first object of the class is made.
struct Schema {
  struct Field {
    std::ptrdiff_t offset;
    /// Fills the field; false if a nested message belongs to the record itself.
    bool (*fill)(void* field, const Value& value, int msgId);
    /// Makes the field what it is in a new record.
    void (*reset)(void* field);
  };
  const Schema* base = nullptr;
  std::unordered_map<std::string_view, Field> fields;
  bool done = false;
  const Field* find(std::string_view name) const;
};

/// Base of every record: mirrors one part of the player's state on the server. Filled from a message, it runs its hook
/// and then fires the signal of that message's number. Derive by `class CBag : public Record<CBag>`.
class CData {
 public:
  CData() = default;
  CData(const CData& other) : parsed(other.parsed), schema_(other.schema_) {}  // a copy has the data, nobody is connected to it
  CData& operator=(const CData&) = delete;
  virtual ~CData() = default;

  /// True once a message has filled the record in this session.
  bool parsed = false;

  /// Fills the record and fires the signal of `msgId` with the body, in which "MSGID" is the number; 0: no signal.
  void parse(const Value& body, int msgId = 0);
  /// Calls the slot after each message of that number; the owner's list ends it.
  void connect(int msgId, const Slot& slot, SigPairs* owner = nullptr);
  void connect(int msgId, const Slot& slot, SigPairs& owner) { connect(msgId, slot, &owner); }
  /// Fires the signal of a change that didn't come by `parse`.
  void trigger(int msgId, Value body = {});
  /// Forgets that it was filled; the data stays.
  virtual void clear() { parsed = false; }

  /// Resets what must not survive a refill; runs before each one.
  virtual void init() {}
  /// Runs after each fill, and once more for each nested message that was merged into the record.
  virtual void onParsed(int /*msgId*/) {}

  /// Fills without `init` and signal, as collections do with their entries.
  void fill(const Value& body, int msgId);

 protected:
  /// Names the messages that this record announces.
  void announces(std::initializer_list<int> msgIds);
  /// Makes every field what it is in a new record, except the ones pointed to: `forget({&status})`.
  void forget(std::initializer_list<const void*> except = {});

 private:
  template <class, class> friend class Record;
  friend struct Named;
  Schema* schema_ = nullptr;
  std::map<int, CSignal> signals_;
};

/// Gives a record class its schema; `Base` is another record class or CData.
template <class Self, class Base = CData> class Record : public Base {
 protected:
  Record() {
    static Schema schema;
    schema.base = this->CData::schema_;
    this->CData::schema_ = &schema;
  }
};

/// What all kinds of fields share: the constructor that enters them into the schema.
struct Named {
  template <class F> static void enter(CData* record, std::string_view name, F* field) {
    auto& schema = *record->schema_;
    if (schema.done) return;
    schema.fields[name] = {reinterpret_cast<char*>(field) - reinterpret_cast<char*>(record), [](void* f, const Value& value, int msgId) {
      return static_cast<F*>(f)->fill(value, msgId);
    }, [](void* f) {
      if constexpr (requires(F& field) { field.reset(); }) static_cast<F*>(f)->reset();
      else static_cast<F*>(f)->clear();
    }};
  }
};

/// A whole number that may be absent; absent reads as 0.
class Int {
 public:
  Int() = default;
  Int(CData* record, std::string_view name) { Named::enter(record, name, this); }
  Int(int64_t n) : value_(n), given_(true) {}
  operator int64_t() const { return value_; }
  /// True if a message or the program gave it a value, 0 included.
  bool given() const { return given_; }
  /// The number, or nothing if absent.
  Value value() const { return given_ ? Value(value_) : Value(); }
  void reset() { *this = {}; }
  Int& operator+=(int64_t n) { return *this = value_ + n; }
  Int& operator-=(int64_t n) { return *this = value_ - n; }
  bool fill(const Value& value, int);

 private:
  int64_t value_ = 0;
  bool given_ = false;
};

/// A real number that may be absent.
class Real {
 public:
  Real() = default;
  Real(CData* record, std::string_view name) { Named::enter(record, name, this); }
  Real(double n) : value_(n), given_(true) {}
  operator double() const { return value_; }
  bool given() const { return given_; }
  void reset() { *this = {}; }
  bool fill(const Value& value, int);

 private:
  double value_ = 0;
  bool given_ = false;
};

/// A text that may be absent; absent reads as "".
class Str {
 public:
  Str() = default;
  Str(CData* record, std::string_view name) { Named::enter(record, name, this); }
  Str(std::string s) : value_(std::move(s)), given_(true) {}
  Str(const char* s) : Str(std::string(s)) {}
  operator const std::string&() const { return value_; }
  const std::string& text() const { return value_; }
  bool empty() const { return value_.empty(); }
  bool given() const { return given_; }
  void reset() { *this = {}; }
  bool operator==(std::string_view other) const { return value_ == other; }
  bool fill(const Value& value, int);

 private:
  std::string value_;
  bool given_ = false;
};

/// A list of whole numbers as the last message gave it.
class Ids : public std::vector<int64_t> {
 public:
  Ids() = default;
  Ids(CData* record, std::string_view name) { Named::enter(record, name, this); }
  bool has(int64_t id) const { return std::find(begin(), end(), id) != end(); }
  /// Appends the id that a message carries, if it does.
  void add(const Value& id) {
    if (!id.isNothing()) push_back(id.num());
  }
  bool fill(const Value& value, int);
};

/// A plain value or list of plain values, kept as the last message gave it.
class Plain {
 public:
  Plain() = default;
  Plain(CData* record, std::string_view name) { Named::enter(record, name, this); }
  const Value& operator*() const { return value_; }
  const Value* operator->() const { return &value_; }
  void set(Value value) { value_ = std::move(value); }
  void reset() { value_ = {}; }
  bool fill(const Value& value, int);

 private:
  Value value_;
};

/// The key of an element: its number or its text.
template <class Key> Key keyOf(const Value& value) {
  if constexpr (std::is_same_v<Key, std::string>) return value.toText();
  else return Key(value.num());
}

/// Records by a field of theirs, in order of the key. Entries keep their identity: a later message refills them and
/// leaves alone those it doesn't name, unless the collection is made with `kClear`.
template <class T, class Key = int64_t> class Keyed : public std::map<Key, std::shared_ptr<T>> {
 public:
  enum Rule { kKeep, kClear };
  Keyed(CData* record, std::string_view name, std::string_view key, Rule rule = kKeep) : key_(key), rule_(rule) { Named::enter(record, name, this); }
  /// The entry, or nothing.
  std::shared_ptr<T> get(const Key& key) const {
    auto place = this->find(key);
    return place == this->end() ? nullptr : place->second;
  }
  /// The same; asking never makes an entry.
  const std::shared_ptr<T> operator[](const Key& key) const { return get(key); }
  /// The entry, made if it is missing.
  std::shared_ptr<T> make(const Key& key) {
    auto& held = std::map<Key, std::shared_ptr<T>>::operator[](key);
    if (!held) held = std::make_shared<T>();
    return held;
  }
  /// The entries alone, in order of their keys.
  std::vector<std::shared_ptr<T>> list() const {
    std::vector<std::shared_ptr<T>> all;
    for (auto& [key, entry] : *this) all.push_back(entry);
    return all;
  }
  bool fill(const Value& list, int msgId) {
    if (rule_ == kClear) this->clear();
    for (auto& element : list.items()) {
      if (!element.has(key_)) continue;
      const auto entry = make(keyOf<Key>(element[key_]));  // its hook may change this collection
      entry->init();
      entry->fill(element, msgId);
    }
    return true;
  }

 private:
  std::string_view key_;
  Rule rule_;
};

/// Records in the order of the last message, made anew by each.
template <class T> class ListOf : public std::vector<std::shared_ptr<T>> {
 public:
  /// Makes the record for an element; nothing skips it.
  using Maker = std::shared_ptr<T> (*)(const Value& element);
  ListOf(CData* record, std::string_view name, Maker maker = [](const Value&) { return std::make_shared<T>(); }) : maker_(maker) {
    Named::enter(record, name, this);
  }
  bool fill(const Value& list, int msgId) {
    std::vector<std::shared_ptr<T>> made;
    for (auto& element : list.items())
      if (auto entry = maker_(element)) {
        entry->fill(element, msgId);
        made.push_back(std::move(entry));
      }
    this->swap(made);
    return true;
  }

 private:
  Maker maker_;
};

/// One nested record, there from the start and refilled in place.
template <class T> class One {
 public:
  One(CData* record, std::string_view name) { Named::enter(record, name, this); }
  T* operator->() const { return value_.get(); }
  T& operator*() const { return *value_; }
  const std::shared_ptr<T>& ptr() const { return value_; }
  void reset() { value_ = std::make_shared<T>(); }
  bool fill(const Value& body, int msgId) {
    const auto held = value_;
    held->init();
    held->fill(body, msgId);
    return true;
  }

 private:
  std::shared_ptr<T> value_ = std::make_shared<T>();
};
}  // namespace data

// The plain fields of a record, each named once: `INTS(usrLv, vipLv)`.
#define DATA_FIELD(type, name) type name{this, #name};
#define DATA_PARENS ()
#define DATA_EXPAND(...) DATA_EXPAND1(DATA_EXPAND1(DATA_EXPAND1(DATA_EXPAND1(__VA_ARGS__))))
#define DATA_EXPAND1(...) DATA_EXPAND2(DATA_EXPAND2(DATA_EXPAND2(DATA_EXPAND2(__VA_ARGS__))))
#define DATA_EXPAND2(...) DATA_EXPAND3(DATA_EXPAND3(DATA_EXPAND3(DATA_EXPAND3(__VA_ARGS__))))
#define DATA_EXPAND3(...) __VA_ARGS__
#define DATA_EACH(type, first, ...) DATA_FIELD(type, first) __VA_OPT__(DATA_AGAIN DATA_PARENS(type, __VA_ARGS__))
#define DATA_AGAIN() DATA_EACH
#define INTS(...) DATA_EXPAND(DATA_EACH(::data::Int, __VA_ARGS__))
#define REALS(...) DATA_EXPAND(DATA_EACH(::data::Real, __VA_ARGS__))
#define TEXTS(...) DATA_EXPAND(DATA_EACH(::data::Str, __VA_ARGS__))
#define IDS(...) DATA_EXPAND(DATA_EACH(::data::Ids, __VA_ARGS__))
#define PLAINS(...) DATA_EXPAND(DATA_EACH(::data::Plain, __VA_ARGS__))
