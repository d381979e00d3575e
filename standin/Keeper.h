#pragma once
#include <functional>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <tuple>
#include <unordered_map>

#include "Rows.h"

/// Names the fields of a struct that is kept, once for writing and reading: `KEPT(rank, best, reports)`. A field that an older record
/// lacks begins as for a newcomer.
#define KEPT(...)                                                   \
  static constexpr const char* keptNames() { return #__VA_ARGS__; } \
  auto kept() { return std::tie(__VA_ARGS__); }

/// What needn't outlive the program says so: `struct Battles : MayBeLost`.
struct MayBeLost {};

namespace keeping {
template <class T>
concept NamesFields = requires(T& thing) { thing.kept(); };
template <class T>
concept Pair = requires(T& thing) { thing.first, thing.second; };
template <class T>
concept Plain = std::is_arithmetic_v<T> || std::is_enum_v<T>;

template <class T, class F> void eachField(T& thing, F f) {
  std::istringstream names(thing.keptNames());
  std::string name;
  const auto next = [&] { return std::getline(names >> std::ws, name, ','), name; };
  std::apply([&](auto&... field) { (f(next(), field), ...); }, thing.kept());
}

/// A thing as it is written down.
template <class T> Value write(const T& thing) {
  if constexpr (std::is_same_v<T, Value> || std::is_same_v<T, std::string>) {
    return thing;
  } else if constexpr (std::is_same_v<T, Rows>) {
    return {{thing.key(), thing.list()}};
  } else if constexpr (std::is_floating_point_v<T>) {
    return double(thing);
  } else if constexpr (Plain<T>) {
    return int64_t(thing);
  } else if constexpr (NamesFields<T>) {
    Value::Table fields;
    eachField(const_cast<T&>(thing), [&](const std::string& name, auto& field) { fields.push_back({name, write(field)}); });
    return Value::table(std::move(fields));
  } else if constexpr (Pair<T>) {
    return Value::list({write(thing.first), write(thing.second)});
  } else {
    static_assert(requires { std::begin(thing); }, "a struct that is kept names its fields: KEPT(...)");
    Value::List items;
    for (auto& item : thing) items.push_back(write(item));
    return Value::list(std::move(items));
  }
}

/// The same thing again.
template <class T> void read(const Value& from, T& thing) {
  if constexpr (std::is_same_v<T, Value>) {
    thing = from;
  } else if constexpr (std::is_same_v<T, std::string>) {
    thing = from.text();
  } else if constexpr (std::is_same_v<T, Rows>) {
    for (auto& [key, list] : from.fields()) thing = Rows(key, list);
  } else if constexpr (std::is_floating_point_v<T>) {
    thing = T(from.real());
  } else if constexpr (Plain<T>) {
    thing = T(from.num());
  } else if constexpr (NamesFields<T>) {
    eachField(thing, [&](const std::string& name, auto& field) {
      if (from.has(name)) read(from[name], field);
    });
  } else if constexpr (Pair<T>) {
    read(from.at(0), thing.first), read(from.at(1), thing.second);
  } else {
    thing.clear();
    for (auto& item : from.items()) {
      if constexpr (requires { typename T::mapped_type; }) {
        typename T::key_type key{};
        read(item.at(0), key), read(item.at(1), thing[key]);
      } else {
        typename T::value_type one{};
        read(item, one);
        thing.insert(thing.end(), std::move(one));
      }
    }
  }
}

/// A struct is kept under its name, wherever it stands.
template <class T> const std::string& nameOf() {
  static const std::string name = [](std::string all) {  // "... [T = (anonymous namespace)::Arena]"
    all.erase(0, all.find("T = ") + 4);
    all.erase(all.find_first_of("];"));
    return all.substr(all.find_last_of(": ") + 1);
  }(__PRETTY_FUNCTION__);
  return name;
}
}  // namespace keeping

/// What areas keep for a player or for all of them: structs of their own, each made when it is first asked for.
class Keeper {
 public:
  /// The struct, made from the player or the world if it takes one, and then read if it was written down.
  template <class T, class From> T& keep(From& from) {
    static_assert(keeping::NamesFields<T> || std::is_base_of_v<MayBeLost, T>, "a struct that is kept names its fields with KEPT, or is MayBeLost");
    auto& kept = kept_[keeping::nameOf<T>()];
    if (!kept.thing) {
      std::shared_ptr<T> made;
      if constexpr (std::is_constructible_v<T, From&>) made = std::make_shared<T>(from);
      else made = std::make_shared<T>();
      if constexpr (keeping::NamesFields<T>) keeping::read(kept.record, *made);
      kept.thing = made, kept.write = write<T>;
    }
    if (kept.write != write<T>) throw std::logic_error("two areas keep a struct of the name " + keeping::nameOf<T>());
    T& thing = *static_cast<T*>(kept.thing.get());
    if constexpr (keeping::NamesFields<T>)
      if (!kept.putBack)
        kept.putBack = [&thing, old = std::apply([](auto&... field) { return std::make_tuple(field...); }, thing.kept())] { thing.kept() = old; };
    return thing;
  }
  /// Whether it was made before, by this program or an earlier one.
  template <class T> bool has() const { return kept_.contains(keeping::nameOf<T>()); }

  /// From now on what is changed in a struct that is kept can be put back.
  void remember() {
    for (auto& [name, kept] : kept_) kept.putBack = nullptr;
  }
  void putBack() {
    for (auto& [name, kept] : kept_)
      if (kept.putBack) kept.putBack();
  }

  /// All as it is written down, and read again.
  Value written() const {
    Value all = Value::table();
    for (auto& [name, kept] : kept_)
      if (Value record = kept.thing ? kept.write(kept.thing.get()) : kept.record; !record.isNothing()) all.set(name, std::move(record));
    return all;
  }
  void read(const Value& all) {
    for (auto& [name, record] : all.fields()) kept_[name].record = record;
  }

 private:
  struct Kept {
    std::shared_ptr<void> thing;
    Value (*write)(const void*) = nullptr;
    Value record;  // as it was written down, until it is asked for
    std::function<void()> putBack;  // has it as it was when it was first asked for since
  };
  template <class T> static Value write(const void* thing) {
    if constexpr (keeping::NamesFields<T>) return keeping::write(*static_cast<const T*>(thing));
    else return {};
  }

  std::unordered_map<std::string, Kept> kept_;
};
