/*
 * Gives a test a king whose base already stands in a gold mine. begin starts the server, creates
 * him, lets settle build the base and holds the other armies back. Some helpers send requests as
 * the client would, while field, army, at and thief look straight into the server's GoldField.
 */
#pragma once
#include "Wire.h"
#include "standin/Deeds.h"
#include "standin/GoldField.h"
#include "standin/GoldNews.h"
#include "standin/Requests.h"

/// Whose base stands in the gold mine.
struct GoldWire : Wire {
  static constexpr int64_t kArea = 3, kHome = 11515, kRival = 11514, kCamp = 10909, kMinute = 60000;

  void begin(const Value& choices = {{"as", "starter"}, {"quiet", 1}, {"actionPoint", 1000}, {"honor", 0}}, int64_t country = 3, int64_t area = kArea,
             int64_t point = kHome) {
    server.begin(choices);
    createKing(country);
    settle(area, point);
    for (auto& [number, army] : field().armies)
      if (army["userId"].num() != id()) army.set("status", 3);  // nobody marches on him
  }
  void settle(int64_t area, int64_t point) {
    enter(area);
    ask("BuildBase", {{"goldMineId", area}, {"pointId", point}});
    ASSERT_TRUE(at(point));
  }
  Player& me() { return server.players().front(); }
  int64_t id() { return me().user["userId"].num(); }
  GoldField& field() { return me().of<GoldField>(); }
  // The key is the owner's id times ten plus the type, so the main army of king 7 is number 71.
  Value& army(int type = 1) { return field().armies[id() * 10 + type]; }
  Value enter(int64_t area = kArea) { return ask("EnterGoldMine", {{"goldMineId", area}}); }
  void pass(int64_t ms) { now += ms, step(); }
  bool send(int64_t point, int type = 1) { return ask("ArmyOut", {{"pos", type}, {"targetPointId", point}, {"goldMineId", kArea}}).isTable(); }
  /// Sends his fresh main army somewhere and waits until it is back.
  void march(int64_t point) {
    // Strength and status are written into the record, so losses from an earlier march don't
    // hinder this one.
    army().set("armyPercent", 100), army().set("status", 1);
    ASSERT_TRUE(send(point));
    while (army()["status"].num() == 2) pass(10000);
  }
  Value* at(int64_t point) { return field().users.find("pointId", point); }
  // Gives 0 if nobody of type 1 has this status.
  int64_t thief(int64_t status) {
    for (auto& [id, user] : field().users)
      if (user["userType"].num() == 1 && user["sts"].num() == status) return user["pointId"].num();
    return 0;
  }
};
