/*
 * Opens three kinds of small window one after another and checks them from outside, through the
 * names of their nodes, as a player would meet them. Each test makes a window, types or taps where
 * there is something to do, and then compares labels, toasts and requests. Where a request is
 * expected, the test plays the server itself with reply. The fixture adds nothing to Stage.
 */
#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "game/Ui/Comm/CGuildTips.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Comm/CShowQQGroup.h"
#include "support/Stage.h"

namespace qel::ui {
struct PopUpsTest : Stage {};

TEST_F(PopUpsTest, WhoMayEditsTheGuildsGroup) {
  const auto window = open(CShowQQGroup::createLayer("123456", "https://example.org", "", true));
  auto& field = dynamic_cast<Input&>(named(*window, "TextField"));
  const auto save = [&](const char* number) {
    field.setText(number);
    tap(*window, "btn");
  };
  // Empty, a leading zero, a letter and a blank inside: all four end in the same toast, and no
  // request goes out.
  for (const char* wrong : {"", "0123", "12a", "1 2"}) {
    save(wrong);
    EXPECT_EQ(toast(), "请输入正确的群号") << wrong;
    EXPECT_FALSE(hasSent("ChangeGuildQQGroup"));
  }
  save("7654321");
  EXPECT_EQ(toast(), "正在保存...");
  EXPECT_EQ(sent("ChangeGuildQQGroup")["guildGroup"].text(), "7654321");
  reply("ChangeGuildQQGroup", {{"guildGroup", "7654321"}});
  EXPECT_EQ(toast(), "修改群号成功");
  EXPECT_EQ(textOf(*window, "Panel_2", "info"), "7654321");
  EXPECT_FALSE(field.visible());

  // The saved number has hidden the field, so this tap only brings it back for editing; the tap
  // after it saves.
  tap(*window, "btn");
  EXPECT_TRUE(field.visible());
  tap(*window, "btn");  // saving the same number asks nobody
  EXPECT_FALSE(hasSent("ChangeGuildQQGroup"));
  EXPECT_FALSE(field.visible());
}

TEST_F(PopUpsTest, MembersOnlySeeTheGuildsGroup) {
  const auto none = open(CShowQQGroup::createLayer("123456", "", "", false));
  EXPECT_EQ(textOf(*none, "Panel_2", "info"), "暂无");
  EXPECT_FALSE(named(*none, "btn").visible());
  const auto one = open(CShowQQGroup::createLayer("123456", "", "888", false));
  EXPECT_EQ(textOf(*one, "btn", "info"), "复制群号");
}

TEST_F(PopUpsTest, ASourceLeadsToItsScreen) {
  constexpr int64_t kItem = 30010001;
  addScreen("Risk", nullptr);  // the campaign itself needs more services than there are here
  const auto ids = Tools->getItemConfig(kItem).ids("origin2");
  ASSERT_FALSE(ids.empty());
  /// Taps the first line; true if it led somewhere, be it to a screen that isn't open yet.
  const auto leads = [&](const std::string& from) {
    const auto dialog = CItemFromDialog::create({.entId = kItem, .from = from});
    settle();
    EXPECT_EQ(textOf(*dialog, "infoPanel", "title"), "小体力药");
    auto& list = dynamic_cast<ListView&>(named(*dialog, "infoListView"));
    EXPECT_EQ(list.count(), ids.size());
    tap(*list.row(0));
    // The reference turns false once the window is gone, so this shows that the tap has closed it.
    EXPECT_FALSE(dialog);
    return !scene().children().empty();
  };
  // With the first source's own name as from, its row closes the dialog but opens nothing; with an
  // empty from the same row opens a screen.
  EXPECT_FALSE(leads(Tools->takeConfig("config/Data/goods/Resfrom", ids[0]).text("cname")));  // the player comes from there
  EXPECT_TRUE(leads(""));

  const auto unknown = CItemFromDialog::create({.entId = 1, .title = "粮草"});
  EXPECT_EQ(textOf(*unknown, "infoPanel", "title"), "粮草");
}

TEST_F(PopUpsTest, TheGuildsNotice) {
  const auto window = CGuildTips::createLayer("今晚攻城", "会长[刘玄德]修改");
  EXPECT_EQ(textOf(*window, "infoPanel", "info") + textOf(*window, "infoPanel", "address"), "今晚攻城会长[刘玄德]修改");
}
}  // namespace qel::ui
