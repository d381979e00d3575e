/*
 * Puts a CGVGServer behind the message manager and checks what it gives back to requests and
 * events. The first test enters a war, reads the resulting war data and makes one move; the second
 * fires an event and follows the fall of fortresses. Both use hear() to gather one field of one
 * message type over a number of frames.
 */
#include <gmock/gmock.h>

#include "city/CityStage.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGServer.h"

using testing::ElementsAre;

namespace qel::ui {
struct WarLessonTest : CityStage {
  WarLessonTest() {
    king().parse(Value{{"userId", 7}, {"userName", "赵云"}, {"countryId", 3}});
    GVGServer = std::make_shared<CGVGServer>();
  }
  ~WarLessonTest() override { GVGServer = nullptr; }
  /// What comes of that message, by one of its fields.
  std::vector<int64_t> hear(const char* name, const char* field, const std::function<void()>& when, int frames) {
    std::vector<int64_t> heard;
    // The handler writes into a local vector by reference, so it has to be unregistered before the
    // function returns.
    const auto handler = messageManager->registerCmd(name, [&](const CSockMessage& message) { heard.push_back(message.body[field].num()); });
    when();
    tick(frames);
    messageManager->unregisterCmd(name, handler);
    return heard;
  }
};

TEST_F(WarLessonTest, AnswersInTheServersPlace) {
  messageManager->sendProtocol("WarEnter", {{"cityId", 9}});
  tick(10);
  const auto& war = *WarData->GVGWarData.CityWar;
  EXPECT_EQ(war.cityId, 9);
  // 1800000 ms are 30 minutes. Both sides are cut to whole minutes, as some ticks have passed
  // since the war was entered.
  EXPECT_EQ(war.endTime / 60000, (Tools->getTime() + 1800000 - 1) / 60000);
  EXPECT_EQ(war.attCamp->units[7]->fortressId, 14);

  const auto move = [] { messageManager->sendProtocol("Move", {{"cityId", 9}, {"fromId", 14}, {"to", 12}}); };
  EXPECT_THAT(hear("ContinueWinMsg", "win", move, 60), ElementsAre());
  // Sends nothing and only listens on: the win must come in the second 60 frames after the move,
  // not in the first.
  EXPECT_THAT(hear("ContinueWinMsg", "win", [] {}, 60), ElementsAre(6));
}

TEST_F(WarLessonTest, AFortressFallsBlowByBlow) {
  const auto appear = [] { eventManager->sendEvent("GVGGuideAnemyAppear"); };
  EXPECT_EQ(hear("FortressHpMsg", "hp", appear, 400).size(), 12u + 8);
  EXPECT_THAT(hear("FortressChangeMsg", "fortressId", appear, 400), ElementsAre(15, 13));
  EXPECT_THAT(hear("WarUnit", "userId", appear, 10).size(), 12u);
}
}  // namespace qel::ui
