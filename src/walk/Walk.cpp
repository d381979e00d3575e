#include "walk/Walk.h"

#include <cstdio>
#include <filesystem>
#include <functional>
#include <vector>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Window.h"

namespace {
constexpr double kPatience = 20;  // seconds until a stop counts as out of reach

struct Stop {
  const char* picture;
  std::function<bool()> reached;  // asked each frame
  std::function<void()> leave;    // sets out for the next one
};

/// The road, screen by screen. Whoever builds a screen adds its stop.
const std::vector<Stop>& road() {
  static const std::vector<Stop> stops{
      {"looks", [] { return Director::get().running() != nullptr; }, [] {}},
  };
  return stops;
}
}  // namespace

bool Walk::ended(Window& window) {
  if (folder_.empty()) return false;
  if (stop_ == road().size()) return true;
  if (since_ < 0) since_ = steadySeconds();
  const Stop& stop = road()[stop_];
  if (!stop.reached()) {
    failed_ = steadySeconds() - since_ > kPatience;
    if (failed_) std::printf("%s: not reached within %g seconds\n", stop.picture, kPatience);
    return failed_;
  }
  std::filesystem::create_directories(folder_);
  char number[8];
  std::snprintf(number, sizeof number, "%02zu-", ++stop_);
  const std::string file = folder_ + "/" + number + stop.picture + ".png";
  failed_ = !window.picture().writePng(file);
  std::printf("%s%s\n", file.c_str(), failed_ ? " can't be written" : "");
  stop.leave();
  since_ = steadySeconds();
  return failed_;
}
