#pragma once
#include <map>
#include <string>

#include "engine/Life.h"
#include "engine/Value.h"

/// Small values kept on the device under text keys. What is set is in the file by the next frame, at once after `flush`.
class Storage {
 public:
  /// The storage of that file at a full path; a file that can't be read counts as empty.
  explicit Storage(std::string file);

  std::string text(const std::string& key, const std::string& fallback = "") const;
  int64_t num(const std::string& key, int64_t fallback = 0) const;
  bool flag(const std::string& key, bool fallback = false) const { return num(key, fallback) != 0; }
  /// Stores a text, a whole number or a flag.
  void set(const std::string& key, const Value& value);
  void remove(const std::string& key);
  /// Writes what has changed; false if it can't be written.
  bool flush();

 private:
  void changed();
  std::string file_;
  std::map<std::string, Value> values_;
  bool changed_ = false, posted_ = false;
  Life life_;
};

/// The storage of this device, in the writable directory.
Storage& storage();
