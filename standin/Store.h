#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/Value.h"

struct sqlite3;

/// The file of a kept game. One stand-in at a time has it.
class Store {
 public:
  /// What is kept, in small parts: "account guest1", "player guest1@28 Tower", "world Wheel".
  using Records = std::map<std::string, Value>;

  /// Opens the file, or begins it. Where another stand-in has it, the next one beside it is taken; one that can't be read is put aside.
  explicit Store(const std::string& path);

  const std::string& path() const { return path_; }
  /// All that is written down.
  const Records& records() const { return records_; }
  /// Writes what is new or changed in one piece. What fails is logged, and tried again with the next call; false then.
  bool write(const Records& now);
  /// Whether there was a game that can't be read.
  bool hasPutAside() const { return putAside_; }

 private:
  void open(const std::string& path);
  void run(const char* sql);

  struct Close {
    void operator()(sqlite3* file) const;
  };
  std::string path_;
  std::unique_ptr<sqlite3, Close> file_;
  Records records_;
  bool putAside_ = false;
};
