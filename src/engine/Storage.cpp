/*
 * Holds the values in a map that is filled from one JSON file at construction and written back
 * whole. A change marks the map as changed and posts one write to the main thread, so many changes
 * in a row share it; `flush` writes without waiting for that.
 */
#include "engine/Storage.h"

#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/MainThread.h"

Storage::Storage(std::string file) : file_(std::move(file)) {
  if (const auto content = Files::read(file_))
    for (auto& field : fromJson(*content, file_).fields()) values_[field.name] = field.value;
}

std::string Storage::text(const std::string& key, const std::string& fallback) const {
  const auto found = values_.find(key);
  return found == values_.end() ? fallback : found->second.toText();
}

int64_t Storage::num(const std::string& key, int64_t fallback) const {
  const auto found = values_.find(key);
  return found == values_.end() ? fallback : found->second.num();
}

void Storage::set(const std::string& key, const Value& value) {
  if (const auto found = values_.find(key); found != values_.end() && found->second == value) return;
  values_[key] = value;
  changed();
}

void Storage::remove(const std::string& key) {
  if (values_.erase(key)) changed();
}

void Storage::changed() {
  changed_ = true;
  if (std::exchange(posted_, true)) return;
  MainThread::post(life_.guard([this] {
    // Cleared before writing, so a later change can post again.
    posted_ = false;
    flush();
  }));
}

bool Storage::flush() {
  if (!changed_) return true;
  Value::Table fields;
  for (auto& [key, value] : values_) fields.push_back({key, value});
  // After a failed write `changed_` stays true, so the next flush tries again, though nothing
  // posts one until another value changes.
  changed_ = !Files::write(file_, toJson(Value::table(std::move(fields))));
  if (changed_) cclog(file_ + " can't be written");
  return !changed_;
}

Storage& storage() {
  static Storage device(Files::writableDir() + "storage.json");
  return device;
}
