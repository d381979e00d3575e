/*
 * Two tab buttons that send a request whenever they are chosen show that a press on the chosen tab
 * gets through only after its request was refused, not while the answer is out or after it has
 * come.
 */
#include "game/Ui/UiBase/Parts.h"
#include "support/Stage.h"

using namespace qel;

struct TabsTest : Stage {
  std::vector<Ref<Button>> tabs;
  int asked = 0;
  TabsTest() {
    for (int i = 0; i < 2; i++) {
      tabs.push_back(scene().add(make<Button>()));
      tabs[size_t(i)]->setSize({100, 50});
      tabs[size_t(i)]->setPosition({200.f + 200 * float(i), 300});
      tabs[size_t(i)]->onClick([this, i] { choose(size_t(i)); });
    }
    choose(0);
  }
  void choose(size_t tab) {
    asked++;
    chooseTab(tabs, tab);
    messageManager->sendProtocol("GetTechList", {}, [] {});
    tick(20);  // no double tap
  }
  void press(size_t tab) {
    Director::get().touches().tap(*tabs[tab]);
    tick();
  }
};

TEST_F(TabsTest, TheChosenOneAsksAgainOnlyAfterAFailure) {
  press(0);
  EXPECT_EQ(asked, 1);
  refuse("GetTechList", 1094);
  press(0);
  EXPECT_EQ(asked, 2);
  reply("GetTechList");
  press(0);
  EXPECT_EQ(asked, 2);
  // No request is open, so this may not count as a failure of the next choice: tab 1 asks once.
  eventManager->sendEvent("NET_MSG_TIMEOUT");
  press(1);
  EXPECT_EQ(asked, 3);
  press(1);
  EXPECT_EQ(asked, 3);
  press(0);
  EXPECT_EQ(asked, 4);
}
