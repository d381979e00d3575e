#pragma once
#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "engine/Log.h"

/// Keeps the static tables used last and has the others unloaded.
class CGConfig {
 public:
  static constexpr int FRAME_COUNT = 45;
  static constexpr size_t QUEUE_MAX_LENGTH = 20;

  /// Frees a table until its next use. Rows are good until the program ends, so nothing does yet.
  std::function<void(const std::string& name)> unload = [](auto&) {};

  /// A table is used now.
  void use(const std::string& name) {
    std::erase(names_, name);
    names_.push_back(name);
  }
  /// Every 45th frame: unloads what is beyond the 20 tables used last.
  void check(int frame) {
    if (frame % FRAME_COUNT != 0) return;
    while (names_.size() > QUEUE_MAX_LENGTH) {
      const std::string name = names_.front();
      names_.erase(names_.begin());
      cclog("********CCGConfig:check delete config file : " + name);
      unload(name);
    }
  }

 private:
  std::vector<std::string> names_;  // the one used longest ago first
};
