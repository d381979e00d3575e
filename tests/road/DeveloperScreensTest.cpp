/*
 * Drives the screens behind the start layer's buttons, plus a message test window and a flip card,
 * through real touches and hand-made server messages. Messages go in through push, which packs
 * them with the manager's own protocol so that they take the same way as received ones. Time
 * passes only as frames are run, so whatever is read after a step depends on the frames run before
 * it. The test is one long walk: each part starts from the screen where the part before it ended.
 */
#include <gmock/gmock.h>

#include "game/Tools/SceneManager.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/Start/CFlip.h"
#include "game/Ui/Start/CPopWndTestLayer.h"
#include "game/Ui/Start/CStartLayer.h"
#include "game/Ui/Start/CTestSceneLayer.h"
#include "game/Ui/War/CCombatResultLose.h"
#include "road/Road.h"

namespace qel::ui {
struct DeveloperScreensTest : Road {
  // Without a body an empty table is sent. The update hands the message on, and the frame lets the
  // screens draw what changed before the caller reads them.
  void push(int number, const Value& body = Value::table()) {
    messageManager->onData(*CSockMessage(number, body).pack(messageManager->protocol()));
    messageManager->update();
    frame();
  }
  // Counts 45 frames to a second and rounds up: 0.9 seconds is 40.5, so 41 frames run.
  void wait(float seconds) {
    for (int i = 0; i < seconds * 45; i++) frame();
  }
  /// What the count button of a card counts while it is held that long.
  int hold(const CFlip& card, float seconds, bool canceled = false) {
    // The three seconds after the release let the card come to rest. The count is static, so it is
    // taken and set to zero here; otherwise the next hold would start from the old sum.
    auto& touches = Director::get().touches();
    const Vec2 button = card.layerB->worldFromNode({30, 30});
    touches.began(1, button);
    wait(seconds);
    canceled ? touches.canceled(1) : touches.ended(1, button);
    wait(3);
    return std::exchange(CFlip::count, 0);
  }
};

TEST_F(DeveloperScreensTest, EachDoesWhatItIsFor) {
  startOn<CStartLayer>();
  ASSERT_TRUE(reach<CStartLayer>("btn3"));
  ASSERT_TRUE(reach<CTestSceneLayer>("closeBtn"));
  ASSERT_TRUE(reach<CStartLayer>());
  std::vector<std::string> sent;
  eventManager->listen("SendMessage", [&](const Value& message) { sent.push_back(message["name"].text()); });
  push(10006);  // heard again after the scene that covered the screen
  EXPECT_THAT(sent, testing::ElementsAre("FreshCastleData", "GetBuildings", "GetCastleBuilders"));
  // With the maker of the combat scene taken out, both buttons must answer with the toast. The
  // extracted node is put back below, since btn4 is then expected to lead into a fight.
  auto combat = CSceneManager::makers.extract(SceneId::Combat);
  for (const char* button : {"btn2", "btn4"}) {
    // An old toast would satisfy the comparison for the second button, so it goes first.
    if (CSystemTips::inst()) CSystemTips::inst()->remove();
    ASSERT_TRUE(reach<CStartLayer>(button));
    frame();
    EXPECT_EQ(toast(), "暂未开放,敬请期待") << button;
  }
  CSceneManager::makers.insert(std::move(combat));
  ASSERT_TRUE(reach<CStartLayer>("btn4"));
  ASSERT_TRUE(reach<CCombatResultLose>("next_btn")) << "a fight of nobody";
  ASSERT_TRUE(reach<CStartLayer>());

  const auto messages = Director::get().running()->add(make<CPopWndTestLayer>());
  // Looks for the last child of the background at each call, so a text added later is the one
  // read.
  const auto written = [&] { return dynamic_cast<Text&>(*named(*messages, "bkg").children().back()).text(); };
  push(10030);
  EXPECT_EQ(written(), "我叫 1");
  push(10030, {{"buiList", Value::list({Value{{"casBuiId", 7}}, Value{{"casBuiId", 12}}})}});
  push(10068);
  EXPECT_EQ(written(), "我叫 12");
  push(10068, {{"treasuryList", Value::list({Value{{"id", 1000009}, {"level", 4}}})}});
  EXPECT_EQ(written(), "My level is  4");
  ASSERT_TRUE(reach<CPopWndTestLayer>("closeBtn"));

  const auto card = Director::get().running()->add(make<CFlip>());
  card->setPosition({480, 320});
  frame();
  EXPECT_EQ(hold(*card, 0.9f), 0);
  // The expected sum grows by the number of the second: nothing before the first is full, 1 after
  // it, then 2 and 3 more, 6 in all.
  EXPECT_EQ(hold(*card, 3.1f), 1 + 2 + 3);
  EXPECT_EQ(hold(*card, 1.1f, true), 1);
  Director::get().touches().tap(*card->layerB);
  EXPECT_FALSE(card->layerF->visible());
  // The card turns back by itself; 1.7 seconds make 77 frames.
  wait(1.7f);
  EXPECT_TRUE(card->layerF->visible());
  EXPECT_FALSE(card->layerB->visible());
  card->remove();

  ASSERT_TRUE(reach<CStartLayer>("btn5"));
  EXPECT_TRUE(reach<CMainCityLayer>());
}
}  // namespace qel::ui
