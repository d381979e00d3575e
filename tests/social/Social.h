#pragma once
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "support/Stage.h"

namespace qel::ui {
/// A player of level 50 who is in no guild.
struct Social : Stage {
  Social() {
    Logic = std::make_shared<CLogic>();
    KingData->BaseInfoData->parse(Value{{"userId", 7}, {"userName", "刘玄德"}, {"usrLv", 50}, {"countryId", 3}, {"maxSceneId_1", 1010}, {"hpPoint", 5}});
  }
  ~Social() override {
    Director::get().reset();
    Logic = nullptr;
  }
};
}  // namespace qel::ui
