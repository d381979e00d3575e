#pragma once
#include <gmock/gmock.h>

#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

/// Fresh services and records for each test, and an ear for events.
struct World : testing::Test {
  using Events = std::vector<std::pair<std::string, Value>>;
  Events events;

  World() {
    qel::Tools = std::make_shared<CTools>();
    qel::eventManager = std::make_shared<UserEventManager>();
    qel::KingData = std::make_shared<data::CKingData>();
    qel::WarData = std::make_shared<data::CWarData>();
  }
  void hear(std::initializer_list<const char*> names) {
    for (auto name : names) qel::eventManager->listen(name, [this](const std::string& event, const Value& data) { events.push_back({event, data}); });
  }
  /// The events since the last call.
  Events heard() { return std::exchange(events, {}); }
};
