#pragma once
#include <ctime>
#include <optional>

#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/MainThread.h"
#include "game/Logic/Login.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Load/CLoading.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/Services.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "standin/GameServer.h"
#include "standin/WebServer.h"
#include "walk/Shown.h"

/// Seconds of processor time that this thread has taken.
inline double processorSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

/// The way from the choice of a server to the city, with a stand-in and an account of its own.
class ToCity {
 public:
  /// `choices` tell the server with what the player begins (docs/standin.md).
  explicit ToCity(Value choices = {{"quiet", 1}}) {
    game_.begin(std::move(choices));
    ::APP_CHANNEL = qel::APP_CHANNEL::ONLINE;
    HTTP_URLS[::APP_CHANNEL] = web_.url();
    NOTICE_URI = web_.url() + "/infoGameNotice.htm?pType=%s";
    web_.answer("infoGameNotice", Value::list());
    web_.gamePort = game_.port();
    qel::makeFirstServices();
    Director::get().push(make<Scene>());  // shows that an answer is awaited
    Director::get().frame(0);
    Login::inst().fastRegister([&](bool, const Value& made) {
      Login::inst().loginWithAccount(made["accName"].text(), made["passwd"].text(), [&](bool, const Value& token) { account_ = token; });
    });
    until([&] { return account_.has_value(); });
  }
  ~ToCity() { end(); }

  static void end() {
    Director::get().reset();
    qel::dropServices();
  }
  /// Starts anew on the choice of a server.
  void chooseServer() {
    end();
    qel::makeFirstServices();
    qel::makeServices();
    Director::get().push(qel::sceneOf<qel::ui::CSelectServerLayer>(*account_));
    until([] { return walk::isShown<qel::ui::CSelectServerLayer>() && !walk::shown<qel::ui::CSelectServerLayer>()->dataServer().isNothing(); });
    frames = 0;
  }
  /// Taps "start" and goes on until the city shows.
  void enter() {
    using namespace qel;
    walk::tap<ui::CSelectServerLayer>("start_btn");
    until([] {
      if (walk::isShown<ui::CCreateUser>()) walk::tap<ui::CCreateUser>("OK_btn");
      return SceneManager->getCurRunningSceneId() == SceneId::Main_City && !walk::isShown<ui::CLoading>();
    });
  }
  void frame() {
    game_.step();
    web_.step();
    const double from = processorSeconds();
    MainThread::run();
    Director::get().frame(1 / 45.f);
    lastMs = (processorSeconds() - from) * 1000;
    frames++;
  }
  int frames = 0;
  double lastMs = 0;  // of processor time that the client took for the last frame
  GameServer& game() { return game_; }

 private:
  template <class F> void until(F holds) {
    while (!holds()) frame();
  }
  GameServer game_;
  WebServer web_;
  std::optional<Value> account_;
};
