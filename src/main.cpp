#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>
#include <thread>
#include <utility>

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/MainThread.h"
#include "engine/Skin.h"
#include "engine/Storage.h"
#include "engine/Window.h"
#include "game/Ui/Start/CHealthTipsLayer.h"
#include "game/Ui/Start/Services.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "walk/Walk.h"

namespace {
/// Frames of equal length, whatever the display's own rate; a late one isn't caught up with.
class Pace {
 public:
  /// Waits for the next frame and gives the seconds since the last one. A longer halt counts as one second: else what waits for an
  /// answer gives up before it is read, and a film falls ever further behind.
  float wait() {
    constexpr double kFrame = 1.0 / CC_ANIMATION_INTERVAL, kLongest = 1;
    due_ = std::max(due_ + kFrame, steadySeconds());
    std::this_thread::sleep_for(std::chrono::duration<double>(due_ - steadySeconds()));
    const double now = steadySeconds();
    return float(std::min(now - std::exchange(last_, now), kLongest));
  }

 private:
  double due_ = steadySeconds(), last_ = due_;
};

/// The options by their names; nothing if one is unknown or lacks its value.
std::map<std::string, std::string> options(int count, char** arguments) {
  std::map<std::string, std::string> given{{"--settings", "settings.sample"}, {"--pictures", ""}, {"--only", ""}, {"--window", ""}, {"--home", "client"}};
  for (int i = 1; i < count; i += 2) {
    const auto option = given.find(arguments[i]);
    if (option == given.end() || i + 1 == count) return {};
    option->second = arguments[i + 1];
  }
  return given;
}
}  // namespace

int main(int count, char** arguments) try {
  auto given = options(count, arguments);
  if (given.empty()) return std::fputs("client [--settings FILE] [--home NAME] [--window WIDTHxHEIGHT] [--pictures DIR [--only AREA]]\n", stderr), 2;

  Files::setHome(given["--home"]);
  Walk walk(given["--pictures"], given["--only"]);
  Files::writableDir();  // without one there is no game
  Size size = Director::kDesign;
  std::sscanf(given["--window"].c_str(), "%fx%f", &size.w, &size.h);
  std::unique_ptr<Window> window;
  const auto openWindow = [&] {
    window = std::make_unique<Window>("vorlund", size, walk.on());
    return window->size();
  };
  startUp(given["--settings"], openWindow, [] {
    skin::load("config/game.skin");
    qel::makeFirstServices();
    Director::get().replace(qel::sceneOf<qel::ui::CHealthTipsLayer>());
  });
  if (!window) return 1;

  Pace pace;
  while (window->input() && !walk.ended(*window)) {
    MainThread::run();
    Director::get().frame(walk.on() ? 1.f / CC_ANIMATION_INTERVAL : pace.wait());
    if (!walk.on()) window->draw();
  }
  Director::get().reset();
  qel::dropServices();
  storage().flush();  // what the disk had no room for
  return walk.failed();
} catch (const std::exception& error) { return std::fprintf(stderr, "%s\n", error.what()), 1; }
