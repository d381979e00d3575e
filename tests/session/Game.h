/*
 * Lets a test play a whole session over a local socket, from the choice of a server to the city
 * and back. Time moves by hand: a step ticks the client, then the server, and lets the lowest
 * scene do its work. Scenes are a plain list of ids, with the current one last. The controller's
 * events and calls change that list, and the predicates read it together with the state of the
 * connection.
 */
#pragma once
#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/Roots.h"
#include "game/Logic/BootHooks.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Logic/Scenes.h"
#include "standin/GameServer.h"
#include "support/Stage.h"

/// The real session controller and network on one side, the stand-in on the other. In place of the screens stands what the
/// choice of a server, the loading scene and the role creation do with the controller.
struct Game : Stage, qel::Scenes {
  // The globals are built from the data upwards: the controller comes after the data center and
  // the scenes. The destructor takes them down the other way round.
  Game() {
    storage().remove("SavedAccount");
    server.begin({{"quiet", 1}});
    data::makeRoots();
    qel::dataCenter = std::make_shared<CDataCenter>();
    qel::scenes = this;
    qel::Logic = std::make_shared<CLogic>();
    qel::bootHooks = std::make_shared<BootHooks>();
    Login::inst().setTokenForTest({{"uId", "liubei"}, {"token", "t"}, {"expire", "9"}, {"account", "刘备"}});
    qel::eventManager->listen("reStartSelect", [this] { chosen = false; });
    // Loading stays below the city, so popping to the root lands on it and starts a reconnect or a
    // return to the login.
    qel::eventManager->listen("LoginSuccess", [this] { ids = {qel::SceneId::Loading, qel::SceneId::Main_City}, qel::Logic->getCityData(); });
    // A player without a role is refused first. One is created for him, but only from the login
    // scene, and its reply continues as a successful login.
    qel::eventManager->listen("LoginFailed", [this] {
      if (ids.back() == qel::SceneId::Login)
        qel::messageManager->sendProtocol(
            "CreateUser", {{"userName", "刘备"}, {"countryId", 3}, {"sex", 0}, {"icon", "4"}}, [] { qel::Logic->onLoginSuccess(); });
    });
  }
  ~Game() override {
    qel::bootHooks = nullptr;
    qel::connection = nullptr;
    qel::Logic = nullptr;
    qel::scenes = nullptr;
    qel::dataCenter = nullptr;
  }

  /// What the choice of a server does when the player starts.
  void start() {
    chosen = true;
    // A start after an earlier session must not mix the old player's data with the new.
    if (qel::KingData->BaseInfoData->parsed) qel::Logic->clearCashData();
    qel::connection = std::make_shared<CSockConnection>("127.0.0.1", server.port());
    // The handler and the updates are in place before connecting, so that no early message goes
    // unheard.
    qel::connection->addHandler(*qel::messageManager);
    qel::updater->always(*qel::connection);
    qel::connection->connect();
    qel::Logic->reqLogin({{"id", 1}, {"name", "桃园"}, {"ip", "127.0.0.1"}});
  }
  void step() {
    tick();
    server.step();
    // A toast stays up for many ticks and is recorded once; the same text counts again only after
    // a different one.
    if (const auto text = toast(); !text.empty() && (texts.empty() || texts.back() != text)) texts.push_back(text);
    // Done here and not in enter, so that the controller's call that changed the scene has
    // returned first. The exchange makes it happen once for each entry.
    if (ids.size() == 1 && ids[0] == qel::SceneId::Loading && std::exchange(entered, false)) load();
  }
  // Gives up after 60 * 45 = 2700 steps by default. It takes no step if the condition already
  // holds.
  template <class F> bool until(F holds, int seconds = 60) {
    for (int i = 0; i < seconds * 45 && !holds(); ++i) step();
    return holds();
  }
  void pass(double seconds) {
    for (int i = 0; i < seconds * 45; ++i) step();
  }
  bool linked() const { return qel::connection && qel::connection->state() == CSockConnection::state_working; }
  // The scene id changes before the city's data arrives, so the parsed heroes are needed as well.
  bool inCity() const { return ids.back() == qel::SceneId::Main_City && linked() && qel::KingData->heroSets->parsed; }
  bool atLogin() const { return ids.back() == qel::SceneId::Login && !chosen; }
  void toCity() {
    start();
    ASSERT_TRUE(until([this] { return inCity(); }));
    texts.clear();
  }
  // Counts over the whole session, so a first login that was followed by a reconnect gives 2.
  size_t asked(const std::string& name) const {
    return size_t(std::count_if(server.requests().begin(), server.requests().end(), [&](auto& request) { return request["name"].text() == name; }));
  }

  int getCurRunningSceneId() const override { return ids.back(); }
  int getSceneNum() const override { return int(ids.size()); }
  std::string getCurLoadingId() const override { return "1to2"; }
  bool canGoTo(int) const override { return true; }
  // Only recorded: the list of scenes stays as it was, and a test reads the request from changes.
  void pushSceneWithLoading(int id, const Value& data) override { changes.push_back({{"push", id}, {"data", data}}); }
  void replaceSceneWithLoading(int id, const Value& data) override { changes.push_back({{"replace", id}, {"data", data}}); }
  void replaceScene(int id) override { ids.back() = id, enter(); }
  void popToRootScene() override { ids.resize(1), enter(); }

  GameServer server;
  std::vector<int> ids{qel::SceneId::Login};
  std::vector<Value> changes;      // of scenes, asked for through the loading scene
  std::vector<std::string> texts;  // the toasts since the city opened
  bool chosen = false;             // the start button is locked

 private:
  // A fresh scene drops the nodes of the old one, and the start button can be used again.
  void enter() {
    entered = true;
    chosen = false;
    Director::get().replace(make<Scene>());
  }
  /// What the loading scene does that lies under all others.
  void load() {
    if (qel::Logic->takeToLoadingType() != qel::ToLoadingType::RECONNECT) return replaceScene(qel::SceneId::Login);
    qel::connection->reconnect();
    qel::Logic->reqLogin();
  }
  bool entered = false;
};
