#pragma once
#include <gmock/gmock.h>

#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CWarData.h"
#include "game/Data/Hooks.h"
#include "game/Data/Roots.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

/// Fresh services and records for each test, and an ear for what they say.
struct World : testing::Test {
  using Events = std::vector<std::pair<std::string, Value>>;
  Events events;
  std::vector<std::string> toasts;
  const decltype(showTips) shown = showTips;
  std::vector<Value> tips;  // what the player gained, each list under its type

  World() {
    qel::Tools = std::make_shared<CTools>();
    qel::eventManager = std::make_shared<UserEventManager>();
    qel::dataCenter = std::make_shared<CDataCenter>();
    data::makeRoots();
    showTips = [this](const std::string& text) { toasts.push_back(text); };
    data::hooks::itemsGained = [this](const std::string& type, const Value& list) { tips.push_back({{type, list}}); };
  }
  ~World() {
    showTips = shown;
    data::hooks::itemsGained = [](auto&, auto&) {};
  }
  void hear(std::initializer_list<const char*> names) {
    for (auto name : names) qel::eventManager->listen(name, [this](const std::string& event, const Value& data) { events.push_back({event, data}); });
  }
  /// The events since the last call.
  Events heard() { return std::exchange(events, {}); }
};
