#pragma once
#include "engine/Json.h"
#include "engine/MainThread.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/SDK/ScriptedNative.h"
#include "game/SDK/ServiceAdapter.h"
#include "support/Stage.h"
#include "support/StillScenes.h"

/// A channel's adapter between a scripted native side and a caller who notes what he hears.
struct Channel : Stage, StillScenes {
  Channel() {
    qel::scenes = this;
    qel::Logic = std::make_shared<CLogic>();
  }
  ~Channel() override {
    qel::Logic = nullptr;
    qel::scenes = nullptr;
  }

  void use(const std::string& channel) { adapter = std::make_unique<qel::sdk::ServiceAdapter>(*qel::sdk::serviceOf(channel)), said.clear(); }
  /// The native side calls a function of the game.
  void call(const std::string& callback, const std::string& text) {
    Native::notify(callback, {text});
    MainThread::run();
  }
  /// What the caller has heard since it was last asked for.
  std::string heard() { return std::exchange(said, ""); }
  /// Puts a player into the game.
  void play() {
    qel::KingData->BaseInfoData->parse(
        {{"userId", 7}, {"userName", "刘备"}, {"usrLv", 12}, {"vipLv", 2}, {"cash", 50}, {"sex", 1}, {"createDttm", 1600000000999}});
    qel::dataCenter->cache().update("my_gameserver", {{"id", 4}, {"name", "桃园"}});
  }

  void popToRootScene() override { said += "logged out"; }

  qel::sdk::ScriptedNative native{Device::Platform::Android};
  std::unique_ptr<qel::sdk::ServiceAdapter> adapter;
  std::string said;
  qel::sdk::ChannelSdkAdapter::Done done = [this](const std::string& status, const Value& result) { said += status + " " + toJson(result); };
};
