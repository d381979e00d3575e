/*
 * Stores values under string keys and tells a key's listeners when one is selected, inserted,
 * updated or deleted. A change goes into the map before notify runs, so a handler that reads back
 * sees the new state. Handlers run at once, in the order of registration. While notifying is
 * paused, values still change, but the announcements are dropped and not made up for later.
 */
#include "game/Data/DataCache.h"

#include <algorithm>

DataCache::Listener DataCache::listen(const std::string& key, const Listener& listener) {
  unlisten(key, listener);
  lists_[key].listeners.push_back(listener);
  return listener;
}

void DataCache::unlisten(const std::string& key, const Listener& listener) { std::erase(lists_[key].listeners, listener); }

void DataCache::notify(const std::string& key, Listener::Function Listener::* handler, const Index& index, const Value& value) {
  if (paused_) return;
  // Walks a copy, because a handler may add or remove listeners and so invalidate the vector. The
  // live list is looked up anew each round, and a listener added meanwhile waits for the next
  // event.
  for (auto& listener : std::vector(lists_[key].listeners)) {
    auto& now = lists_[key].listeners;
    const bool gone = std::find(now.begin(), now.end(), listener) == now.end();  // taken off by one before it
    if (!gone && listener.*handler) (listener.*handler)(index, value);
  }
}

Value DataCache::select(const std::string& key, const Index& index) {
  auto& entries = lists_[key].entries;
  const auto place = entries.find(index);
  const auto value = place == entries.end() ? Value() : place->second;
  notify(key, &Listener::onSelect, index, value);
  return value;
}

void DataCache::update(const std::string& key, const Value& value, const Index& index) {
  lists_[key].entries[index] = value;
  notify(key, &Listener::onUpdate, index, value);
}

int64_t DataCache::add(const std::string& key, const Value& value, int64_t List::* end, int step) {
  auto& list = lists_[key];
  int64_t index = list.*end;
  // Skips indexes that update has already filled: with last at 2 and an entry at 3, the new one
  // gets 4. Deleting doesn't move the counter back, so a freed index isn't handed out again.
  do index += step;
  while (list.entries.count(index));
  list.*end = index;
  list.entries[index] = value;
  notify(key, &Listener::onInsert, index, value);
  return index;
}

int64_t DataCache::insert(const std::string& key, const Value& value) { return add(key, value, &List::last, 1); }
int64_t DataCache::insertPrev(const std::string& key, const Value& value) { return add(key, value, &List::first, -1); }

void DataCache::delete_(const std::string& key, const Index& index) {
  // Extracting keeps the removed value alive for onDelete; an index without an entry is announced
  // too, with an empty value.
  const auto removed = lists_[key].entries.extract(index);
  notify(key, &Listener::onDelete, index, removed ? removed.mapped() : Value());
}

std::vector<DataCache::Index> DataCache::order(const std::string& key, const std::function<bool(const Index&, const Index&)>& compare) {
  std::vector<Index> indexes;
  for (auto& [index, value] : lists_[key].entries)
    if (index != Index(0)) indexes.push_back(index);
  std::stable_sort(indexes.begin(), indexes.end(), compare);
  return indexes;
}

void DataCache::clearData() {
  // The counters start again at 0, so the next insert gets 1. Listeners aren't told.
  for (auto& [key, list] : lists_) list = {.listeners = list.listeners};
}
