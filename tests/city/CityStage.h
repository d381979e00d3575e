/*
 * Sets up the world in which the tests of the city's screens run and takes it down afterwards. The
 * constructor makes the shared services and then parses a king and one building into the global
 * data, which the screens read. Tests change that data through king() and setBag(), and their
 * expected numbers rest on the values given here.
 */
#pragma once
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/Roots.h"
#include "game/Logic/Logic.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/SceneManager.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

namespace qel::ui {
namespace ent = config::EntityName;

/// A king of level 30 with copper and ingots, a market of level 10 and a builder; screens open over an empty scene.
struct CityStage : Stage {
  CityStage() {
    Logic = std::make_shared<CLogic>();
    effectLoader = std::make_shared<EffectLoader>();
    SceneManager = std::make_shared<CSceneManager>();
    king().parse(Value{
        {"usrLv", 30},
        {"maxSceneId_1", 401},
        {"countryId", 2},
        {"userName", "赵云"},
        {"icon", "1"},
        {"moneyNum", 20000},
        {"moneyCapacity", 100000},
        {"moneyBuyNum", 2},
        {"cash", 1000},
        {"hpPoint", 100}});
    KingData->BuildingsData->parse(Value{{"buiList", Value::list({Value{{"casBuiId", 2}, {"buiEntId", ent::shichang}, {"level", 10}}})}});
  }
  ~CityStage() override {
    // The director is reset first, so that screens it still holds go while the services they may
    // use exist. These are then released in the reverse of the order they were made in.
    Director::get().reset();
    SceneManager = nullptr;
    effectLoader = nullptr;
    Logic = nullptr;
  }
  data::CBaseInfoData& king() { return *KingData->BaseInfoData; }
  void setBag(const Value::List& stacks) { KingData->BagData->parse(Value{{"treasuryList", Value::list(stacks)}}, 10068); }
  /// Answers the question that is open.
  void answer(bool yes) {
    // The question has to be on the scene before its button can be found, so what is under way is
    // finished first.
    settle();
    tap(*scene().find(yes ? "YESbtn" : "NObtn"));
  }
};
}  // namespace qel::ui
