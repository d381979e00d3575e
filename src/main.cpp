#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>
#include <utility>

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/MainThread.h"
#include "engine/Skin.h"
#include "engine/Window.h"
#include "game/Ui/Start/CHealthTipsLayer.h"
#include "game/Ui/Start/Services.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "walk/Walk.h"

namespace {
/// Frames of equal length, whatever the display's own rate; a late one isn't caught up with.
class Pace {
 public:
  /// Waits for the next frame and gives the seconds since the last one.
  float wait() {
    constexpr double kFrame = 1.0 / CC_ANIMATION_INTERVAL;
    due_ = std::max(due_ + kFrame, steadySeconds());
    std::this_thread::sleep_for(std::chrono::duration<double>(due_ - steadySeconds()));
    const double now = steadySeconds();
    return float(now - std::exchange(last_, now));
  }

 private:
  double due_ = steadySeconds(), last_ = due_;
};

int usage() {
  std::fputs("client [--settings FILE] [--pictures DIR]\n", stderr);
  return 2;
}
}  // namespace

int main(int count, char** arguments) {
  std::string settings = "settings.sample", pictures;
  for (int i = 1; i < count; i += 2) {
    const std::string option = arguments[i];
    if (i + 1 == count || (option != "--settings" && option != "--pictures")) return usage();
    (option == "--settings" ? settings : pictures) = arguments[i + 1];
  }

  Walk walk(pictures);
  std::unique_ptr<Window> window;
  const auto openWindow = [&] {
    window = std::make_unique<Window>("vorlund", Director::kDesign, !pictures.empty());
    return window->size();
  };
  startUp(settings, openWindow, [] {
    skin::load("config/game.skin");
    qel::makeFirstServices();
    Director::get().replace(qel::sceneOf<qel::ui::CHealthTipsLayer>());
  });
  if (!window) return 1;

  Pace pace;
  while (window->input() && !walk.ended(*window)) {
    MainThread::run();
    Director::get().frame(pace.wait());
    window->draw();
  }
  Director::get().reset();
  qel::dropServices();
  return walk.failed();
}
