/*
 * Opens the social screens, has their requests refused and checks that the buttons can be used
 * again afterwards. The user card is tapped by hand, because its two buttons are checked by name
 * after each refusal.
 */
#include "game/Tools/SoundManager.h"
#include "game/Ui/Social/CChatLayer.h"
#include "game/Ui/Social/CFriend.h"
#include "game/Ui/Social/CFriendsCircleLayer.h"
#include "game/Ui/Social/CMailSysLayer.h"
#include "game/Ui/Social/CRankingListLayer.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/SendMails.h"
#include "social/Social.h"
#include "support/Refusals.h"

namespace qel::ui {
using RefusedTest = Refusals<Social>;

TEST_F(RefusedTest, NothingStaysStuck) {
  soundLoader = CSoundManager::instance();
  press(::make<CFriend>());
  press(::make<CMailSysLayer>());
  press(::make<CFriendsCircleLayer>());
  press(::make<CRankingListLayer>());
  press(::make<CChatLayer>());
  press(::make<SendMails>());
  const auto card = CUserPanel::createLayer({{"userId", 9}, {"userName", "关云长"}, {"goldMineId", 3}});
  settle();
  for (const char* name : {"ing_position_btn", "AddFriend_btn"}) {
    tap(*card, name);
    refuseAll();
    EXPECT_TRUE(dynamic_cast<Button&>(named(*card, name)).enabled());
  }
  // Without this count the test would also pass if no button had sent anything.
  EXPECT_GT(refused.size(), 15u) << "the buttons were pressed";
  soundLoader = nullptr;
}
}  // namespace qel::ui
