#pragma once
#include "engine/widgets/ListView.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "support/Stage.h"
#include "support/Texts.h"

namespace qel::ui {
/// A king of level 15 in the third day of his server, with no activity running but those that always do.
struct ActivitiesTest : Stage {
  ActivitiesTest() {
    Logic = std::make_shared<CLogic>();
    KingData->BaseInfoData->parse({{"usrLv", 15}, {"vipLv", 1}, {"countryId", 3}, {"createDttm", now - 2 * kDay}, {"serverStartTime", now - 2 * kDay}});
    Value none;
    for (auto& [name, value] : Logic->getActiviStatus().fields()) none.set(name.text(), 0);
    none.set("growAwardStatus", -1);
    none.set("hpAwardTime", now);
    none.set("sevenDaySignStatus", Value());
    none.set("ActiviEntryStatus", Value());
    status(none);
  }
  ~ActivitiesTest() override {
    Director::get().reset();
    Logic = nullptr;
  }
  static constexpr int64_t kDay = 86400000;

  /// The server tells a status, and what the session controller asks for after that.
  void status(const Value& some) {
    push("GetActivityStatusRes", some);
    for (auto view : {"GetSevenDayGiftView", "GetLevelAwardView", "GetHalfBuyView", "GetTowerStageAwardView", "GetSignData"}) reply(view);
  }
  /// The row of a list in which a text stands.
  static Node& rowWith(Node& list, const std::string& text) {
    for (auto& row : dynamic_cast<ListView&>(list).rows())
      for (auto& shown : texts(*row, "title"))
        if (shown == text) return *row;
    throw std::invalid_argument("no row has " + text);
  }
  void chooseTab(Node& window, const std::string& title) {
    tap(rowWith(named(window, "tagListView"), title));
    settle();
  }
  static bool lit(Node& node) { return named(node, "redPoint").shown(); }
  static Value items(int64_t id, int64_t num) { return Value::list({Value{{"itemId", id}, {"itemNum", num}}}); }
};
}  // namespace qel::ui
