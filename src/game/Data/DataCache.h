#pragma once
#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "engine/Value.h"
#include "game/Tools/Callback.h"

/// Values that several screens share and no record holds: the chosen server, chat lines, chat partners. Each key has a
/// list of its own: 0 is its single value, appended entries count up from 1, those put before them down from -1, and an
/// entry may have a text as its index.
class DataCache {
 public:
  using Index = std::variant<int64_t, std::string>;
  using Entries = std::map<Index, Value>;

  /// What hears of a key; any function may be missing, or leave the index out. Copies stand for the same listener.
  struct Listener {
    using Function = Callback<const Index&, const Value&>;
    Function onInsert, onUpdate, onDelete, onSelect;
    bool operator==(const Listener&) const = default;
  };

  /// Adds the listener at the end; one that is there already moves there. Gives it back.
  Listener listen(const std::string& key, const Listener& listener);
  void unlisten(const std::string& key, const Listener& listener);
  /// Until `resumeNotify` nobody hears of anything.
  void pauseNotify() { paused_ = true; }
  void resumeNotify() { paused_ = false; }

  /// The value, or nothing.
  Value select(const std::string& key, const Index& index = 0);
  const Entries& selectAll(const std::string& key) { return lists_[key].entries; }
  void update(const std::string& key, const Value& value, const Index& index = 0);
  /// Appends the value and returns its index, which no other entry had before.
  int64_t insert(const std::string& key, const Value& value);
  /// The same in front of all others.
  int64_t insertPrev(const std::string& key, const Value& value);
  void delete_(const std::string& key, const Index& index = 0);

  /// The indexes of the entries, without the single value.
  std::vector<Index> order(const std::string& key, const std::function<bool(const Index&, const Index&)>& compare = std::less<Index>());
  size_t count(const std::string& key) { return order(key).size(); }

  /// Forgets all values; the listeners stay.
  void clearData();
  void clear() { lists_.clear(); }

 private:
  struct List {
    Entries entries;
    int64_t last = 0, first = 0;
    std::vector<Listener> listeners;
  };
  int64_t add(const std::string& key, const Value& value, int64_t List::* end, int step);
  void notify(const std::string& key, Listener::Function Listener::* handler, const Index& index, const Value& value);

  std::map<std::string, List> lists_;
  bool paused_ = false;
};
