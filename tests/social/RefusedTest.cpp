#include <set>

#include "game/Ui/Social/CChatLayer.h"
#include "game/Ui/Social/CFriend.h"
#include "game/Ui/Social/CFriendsCircleLayer.h"
#include "game/Ui/Social/CMailSysLayer.h"
#include "game/Ui/Social/CRankingListLayer.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/SendMails.h"
#include "social/Social.h"

namespace qel::ui {
/// Each request is refused; after that everything can be pressed again.
struct RefusedTest : Social {
  std::vector<std::string> asked;
  std::set<std::string> refused;
  RefusedTest() {
    eventManager->listen("SendMessage", [this](const Value& message) { asked.push_back(message["name"].text()); });
  }
  ~RefusedTest() override { Director::get().reset(); }

  static void collect(Node& below, std::vector<Ref<Button>>& buttons) {
    for (auto& child : below.children()) {
      if (!child->visible()) continue;
      if (auto* button = dynamic_cast<Button*>(child.get()); button && button->touch().on) buttons.push_back(button);
      collect(*child, buttons);
    }
  }
  void refuseAll() {
    for (auto& name : std::exchange(asked, {})) {
      refused.insert(name);
      refuse(name, 1000);
    }
    settle();
  }
  template <class T> void press(std::unique_ptr<T> made) {
    const auto screen = open(std::move(made));
    refuseAll();
    std::vector<Ref<Button>> buttons;
    collect(*screen, buttons);
    for (auto& button : buttons) {
      if (!screen) return;
      if (!button || button->name().starts_with("back") || !button->shown()) continue;
      const std::string name = button->name();
      Director::get().touches().tap(*button);
      tick();
      refuseAll();
      if (button) EXPECT_TRUE(button->enabled()) << name << " is stuck";
      while (scene().childList().size() > 1 && !(scene().childList().back() == screen.get())) scene().childList().back()->remove();
    }
    screen->remove();
    tick();
  }
};

TEST_F(RefusedTest, NothingStaysStuck) {
  press(::make<CFriend>());
  press(::make<CMailSysLayer>());
  press(::make<CFriendsCircleLayer>());
  press(::make<CRankingListLayer>());
  press(::make<CChatLayer>());
  press(::make<SendMails>());
  const auto card = CUserPanel::createLayer({{"userId", 9}, {"userName", "关云长"}, {"goldMineId", 3}});
  settle();
  for (const char* name : {"ing_position_btn", "AddFriend_btn"}) {
    tap(*card->find(name));
    refuseAll();
    EXPECT_TRUE(dynamic_cast<Button*>(card->find(name))->enabled());
  }
  EXPECT_GT(refused.size(), 15u) << "the buttons were pressed";
}
}  // namespace qel::ui
