#include <benchmark/benchmark.h>

#include <thread>

#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/MainThread.h"
#include "engine/Skin.h"
#include "engine/Window.h"
#include "engine/layout/Layouts.h"
#include "game/Logic/Login.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Load/CLoading.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CHealthTipsLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/Services.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "standin/GameServer.h"
#include "standin/WebServer.h"
#include "walk/Shown.h"

namespace {
using namespace qel;

void end() {
  Director::get().reset();
  dropServices();
}

/// From the program's first line to the first picture, the window's own opening left out.
void StartToFirstPicture(benchmark::State& state) {
  Window window("bench", Director::kDesign, true);
  for (auto _ : state) {
    layouts::clear();
    skin::load("config/game.skin");
    makeFirstServices();
    Director::get().push(sceneOf<ui::CHealthTipsLayer>());
    Director::get().frame(0);
    window.draw();
    state.PauseTiming();
    end();
    state.ResumeTiming();
  }
}
BENCHMARK(StartToFirstPicture)->Unit(benchmark::kMillisecond);

/// From the tap on "start" to the city, frames as fast as they come: what is left is the work of the frames. `frames` / 45 is
/// the least that a player waits.
void LoginToCity(benchmark::State& state) {
  GameServer game;
  WebServer web;
  ::APP_CHANNEL = qel::APP_CHANNEL::ONLINE;
  HTTP_URLS[::APP_CHANNEL] = web.url();
  NOTICE_URI = web.url() + "/infoGameNotice.htm?pType=%s";
  web.answer("infoGameNotice", Value::list());
  web.let("gamePort", game.port());
  int frames = 0;
  const auto until = [&](auto holds) {
    for (; !holds(); frames++) {
      game.step();
      web.step();
      MainThread::run();
      Director::get().frame(1 / 45.f);
    }
  };
  std::optional<Value> account;
  Login::inst().fastRegister([&](bool, const Value& made) {
    Login::inst().loginWithAccount(made["accName"].text(), made["passwd"].text(), [&](bool, const Value& token) { account = token; });
  });
  makeFirstServices();
  until([&] { return account.has_value(); });
  for (auto _ : state) {
    state.PauseTiming();
    end();
    makeFirstServices();
    makeServices();
    Director::get().push(sceneOf<ui::CSelectServerLayer>(*account));
    until([] { return walk::isShown<ui::CSelectServerLayer>() && !walk::shown<ui::CSelectServerLayer>()->dataServer().isNothing(); });
    frames = 0;
    state.ResumeTiming();
    walk::tap<ui::CSelectServerLayer>("start_btn");
    until([] {
      if (walk::isShown<ui::CCreateUser>()) walk::tap<ui::CCreateUser>("OK_btn");
      return SceneManager->getCurRunningSceneId() == SceneId::Main_City && !walk::isShown<ui::CLoading>();
    });
  }
  state.counters["frames"] = frames;
  end();
}
BENCHMARK(LoginToCity)->Unit(benchmark::kMillisecond)->Iterations(5);
}  // namespace
