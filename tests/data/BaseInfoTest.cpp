/*
 * Fills the player's base info with messages and compares the events and hook calls that follow.
 * The fixture's hooks write into one list, so the order between different hooks is tested too.
 * What is told depends on the fill before, so the parse calls of a test can't be reordered.
 */
#include "game/Data/CBaseInfoData.h"

#include "game/Data/Hooks.h"
#include "World.h"

using testing::ElementsAre;

namespace data {
namespace {
struct BaseInfo : World {
  std::shared_ptr<CBaseInfoData> info = qel::KingData->BaseInfoData;
  std::vector<std::string> told;

  BaseInfo() {
    hear({"BaseInfoUpdate", "ResChanged"});
    hooks::levelSeen = [this](int64_t level) { told.push_back("seen " + std::to_string(level)); };
    hooks::levelUp = [this] { told.push_back("up"); };
    hooks::cashChanged = [this](int64_t change) { told.push_back("cash " + std::to_string(change)); };
  }
  // The hooks outlive the fixture and hold its address; left in place, a later fill would write
  // into a list that is gone.
  ~BaseInfo() {
    hooks::levelSeen = hooks::cashChanged = [](auto) {};
    hooks::levelUp = [] {};
  }
  static std::pair<std::string, Value> changed(const char* type, Value before, Value now) {
    return {"ResChanged", Value{{"type", type}, {"num0", before}, {"num1", now}}};
  }
};
const std::pair<std::string, Value> kUpdate{"BaseInfoUpdate", {}}, kStamina{"ResChanged", Value{{"type", "hp"}}};
}  // namespace

TEST_F(BaseInfo, TellsWhatChangedSinceTheLastFill) {
  info->parse({{"usrLv", 5}, {"cash", 100}, {"moneyNum", 0}, {"hpPoint", 20}});
  EXPECT_THAT(heard(), ElementsAre(kUpdate, changed("cash", {}, 100), changed("coin", {}, 0), kStamina));
  EXPECT_THAT(told, ElementsAre("seen 5")) << "nothing to report of a first fill";

  // The new limit alone is enough for the stamina event, while the missing coins raise none. Up
  // comes before seen, and the cash hook gets 80 - 100 = -20.
  info->parse({{"usrLv", 6}, {"cash", 80}, {"hpPointLimit", 100}});
  EXPECT_THAT(heard(), ElementsAre(kUpdate, changed("cash", 100, 80), kStamina));
  EXPECT_THAT(told, ElementsAre("seen 5", "up", "seen 6", "cash -20"));

  info->parse({{"usrLv", 6}, {"cash", 80}});
  EXPECT_THAT(heard(), ElementsAre(kUpdate));
  EXPECT_EQ(told.size(), 4u);
}

TEST_F(BaseInfo, BuildersAreReplacedAndFriendsGathered) {
  // The second round brings id 2: builder 1 is dropped, friend 1 stays, and the queue goes from 1,
  // 7 to 2, 7.
  for (int id : {1, 2})
    info->parse({{"casBList", Value::list({{{"casBuilderId", id}}})},
                 {"friends", Value::list({{{"userId", id}}})},
                 {"autoEvent", {{"casBuiList", Value::list({id, 7})}}}});
  EXPECT_THAT(info->casBList, ElementsAre(testing::Key(2)));
  EXPECT_THAT(info->friends, ElementsAre(testing::Key(1), testing::Key(2)));
  EXPECT_THAT(info->autoEvent->casBuiList, ElementsAre(2, 7));
  info->autoEvent->parse(Value::table());
  EXPECT_THAT(info->autoEvent->casBuiList, ElementsAre()) << "an empty queue isn't sent";
}
}  // namespace data
