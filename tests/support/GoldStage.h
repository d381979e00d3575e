#pragma once
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CGoldWarData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "support/Stage.h"

/// The player 7 of country 1 and guild 9, on his way to a gold mine.
class GoldStage : public Stage {
 protected:
  GoldStage() {
    qel::Logic = std::make_shared<CLogic>();
    qel::KingData->BaseInfoData->parse(Value{{"userId", 7}, {"userName", "u7"}, {"usrLv", 40}, {"countryId", 1}, {"guildId", 9}, {"icon", "1"}});
    qel::eventManager->listen("jumpToBase", [this](const Value& point) { jumpedTo = point.num(); });
  }
  ~GoldStage() override {
    Director::get().reset();
    qel::Logic = nullptr;
  }

  /// He is in area 2, without a base.
  void enter(int64_t sts = -1) {
    qel::GoldMineWarData->parse(Value{{"goldMineId", 2}, {"sts", sts}}, 10688);
    qel::GoldMineWarData->oreType = 1;
  }
  /// He has a base there with his three armies at rest, numbered 1 to 3.
  void build(const Value& more = Value::table()) {
    Value user{{"userId", 7},  {"userName", "u7"}, {"userLv", 40},     {"countryId", 1},
               {"guildId", 9}, {"power", 1000},    {"pointId", 10505}, {"armyList", Value::list({army(1, 7, 1), army(2, 7, 2), army(3, 7, 3)})}};
    for (auto& field : more.fields()) user.set(field.name.text(), field.value);
    addUser(user);
    qel::GoldMineWarData->enter = 1;
  }
  static Value army(int64_t id, int64_t userId, int64_t type, int64_t status = 1) {
    return {{"id", id}, {"userId", userId}, {"pos", id}, {"armyType", type}, {"status", status}, {"flag", 0}, {"armyPercent", 100}};
  }
  void addUser(const Value& user) { qel::GoldMineWarData->goldUsers.make(user["userId"].num())->fill(user, 0); }
  /// Leads a list to its end from the start, so that it tells of its end each time.
  void toBottom(Node& list) {
    for (const float place : {0.f, 100.f}) {
      dynamic_cast<ListView&>(list).jumpTo(place);
      tick(2);
    }
  }
  int64_t jumpedTo = 0;
};
