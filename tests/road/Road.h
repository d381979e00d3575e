#pragma once
#include <gtest/gtest.h>

#include <thread>

#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/Faults.h"
#include "engine/MainThread.h"
#include "engine/Storage.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CHealthTipsLayer.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CRegisterSuccessLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/Services.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "standin/GameServer.h"
#include "standin/WebServer.h"
#include "support/Named.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::isShown;
using walk::shown;

/// The program's own screens and services with the stand-in server at the other end; the test's clock drives both.
struct Road : testing::Test {
  int64_t now = 1700000000000;
  GameServer game;
  WebServer web;

  Road() {
    holdClock(now);
    Protocol::onUnknownField = onFault = [](const std::string& what) { ADD_FAILURE() << what; };
    ::APP_CHANNEL = qel::APP_CHANNEL::ONLINE;
    HTTP_URLS[::APP_CHANNEL] = HTTP_FILE_URL_UPDATE = web.url();
    NOTICE_URI = web.url() + "/infoGameNotice.htm?pType=%s";
    web.gamePort = game.port();
    web.answer("infoGameNotice", Value::list());
    storage().set(LOCAL_PLAY_CG, "Y");
    game.begin({{"quiet", 1}});
  }
  ~Road() override {
    Director::get().reset();
    dropServices();
    releaseClock();
    Protocol::onUnknownField = cclog;
    onFault = nullptr;
  }
  /// Starts the program.
  void start() {
    clear();
    Director::get().push(sceneOf<CHealthTipsLayer>());
  }
  /// Begins on that screen, with all services there.
  template <class Screen, class... Args> Screen& startOn(Args&&... args) {
    clear();
    makeServices();
    Director::get().push(sceneOf<Screen>(std::forward<Args>(args)...));
    frame();
    return *shown<Screen>();
  }
  void frame() {
    holdClock(now += 22);
    game.step();
    web.step();
    MainThread::run();
    Director::get().frame(1 / 45.f);
  }
  /// Plays on until it holds; false if it doesn't within two minutes of the game's time.
  bool until(const std::function<bool()>& holds) {
    for (int i = 0; i < 120 * 45 && !holds(); i++) {
      frame();
      std::this_thread::sleep_for(std::chrono::microseconds(200));  // the web answers in real time
    }
    return holds();
  }
  /// The same while time flies.
  bool later(const std::function<bool()>& holds) {
    return until([&] { return now += 150, holds(); });
  }
  template <class Screen> testing::AssertionResult reach(const char* thenTap = nullptr) {
    if (!until(isShown<Screen>)) return testing::AssertionFailure() << "out of reach; toast: " << toast();
    for (int i = 0; i < 15; i++) frame();  // it opens
    if (thenTap && !walk::tap<Screen>(thenTap)) return testing::AssertionFailure() << thenTap << " can't be tapped";
    return testing::AssertionSuccess();
  }
  bool serverKnown() {
    return until([] { return isShown<CSelectServerLayer>() && !shown<CSelectServerLayer>()->dataServer().isNothing(); });
  }
  /// From the start to the choice of a server, with a new account.
  void comeToServerChoice() {
    start();
    ASSERT_TRUE(until([] { return isShown<CLoginLayer>() || isShown<CSelectServerLayer>(); }));
    if (isShown<CSelectServerLayer>()) shown<CSelectServerLayer>()->gotoLogin();  // a test before has left an account
    ASSERT_TRUE(reach<CLoginLayer>());
    if (isShown<CRegisterLayer>()) ASSERT_TRUE(reach<CRegisterLayer>("close_btn"));
    ASSERT_TRUE(reach<CLoginLayer>("fast_btn"));
    ASSERT_TRUE(reach<CRegisterSuccessLayer>("login_btn"));
    ASSERT_TRUE(serverKnown());
  }
  /// Taps what a player would tap who wants to play, until the city shows.
  bool playerGetsThrough() {
    int frames = 0;
    return until([&] {
      if (++frames % 45) return isShown<CMainCityLayer>();
      if (isShown<CConfirmDialog>()) walk::tap<CConfirmDialog>("YESbtn");
      else if (isShown<CRegisterLayer>()) walk::tap<CRegisterLayer>("login_btn");
      else if (isShown<CLoginLayer>()) walk::tap<CLoginLayer>("LOG_btn");
      else if (isShown<CCreateUser>()) walk::tap<CCreateUser>(frames % 2 ? "OK_btn" : "selectName_btn");  // a name may be taken
      else if (isShown<CSelectServerLayer>()) walk::tap<CSelectServerLayer>("start_btn");
      return isShown<CMainCityLayer>();
    });
  }
  static std::string toast() { return CSystemTips::inst() ? CSystemTips::inst()->text() : ""; }

 private:
  void clear() {
    Director::get().reset();
    dropServices();
    makeFirstServices();
  }
};
}  // namespace qel::ui
