/*
 * Plays chat, friends, mail and guild help from inside the city and checks both what the screens
 * show and what the player owns. Each test enters with `play`, which may set fields of the player,
 * and opens a window with `show`. Taps and typed words then go to the server, whose people answer
 * later. `rest`, `skip` and `until` give them the time, so counts are taken before such a wait and
 * compared after it. The lists are held by reference while their rows are exchanged, so rows are
 * fetched anew for each check.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CScrollFloatBar.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/Social/CChatLayer.h"
#include "game/Ui/Social/CFriend.h"
#include "game/Ui/Social/CFriendsCircleLayer.h"
#include "game/Ui/Social/CMailSysLayer.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/CWriteBroadcast.h"
#include "game/Ui/Social/SendMails.h"
#include "game/config/EntityName.h"
#include "road/InCity.h"
#include "standin/Crowd.h"
#include "standin/Guild.h"

namespace qel::ui {
/// Chat, friends, mail and news with the stand-in server at the other end.
struct SocialRoadTest : InCity {
  static ListView& lines() { return list(named(shown<CChatLayer>(), "chatListView")); }
  // Counts from the end: 1 is the last line, so with five lines it reads row 4. Zero, or more than
  // there are lines, would ask for a row that doesn't exist.
  static std::string said(size_t fromEnd) { return textOf(named(*lines().row(lines().count() - fromEnd), "words", "info")); }
  // Writes into the field and presses the button, so the words take the same way as a player's.
  // The chat must be open.
  void say(const std::string& words) {
    write(in<CChatLayer>("input_btn_Panel", "TextField_1"), words);
    tap(shown<CChatLayer>(), "enter_btn");
  }
  /// The button of a link in the last line.
  static Node& link() { return named(*lines().row(lines().count() - 1), "Button"); }
  /// A player of the server who is here.
  std::string friendly() { return game.of<Crowd>().people.get(2002)["userName"].text(); }
  int64_t has(int64_t entId) { return dataCenter->takeTotalTreasure(entId); }
};

TEST_F(SocialRoadTest, WhatIsSaidIsHeardAndAnsweredOnEachChannel) {
  play({{"guildPost", 5}});
  show<CChatLayer>("Chat");
  const int64_t horns = has(config::EntityName::xiaolaba);
  // Three channels have a button; the private one is entered by naming the partner.
  for (const char* channel : {"btn_coutry", "btn_union", "btn_world", "private"}) {
    if (std::string(channel) == "private") shown<CChatLayer>()->chatWithPerson(friendly());
    else tap(shown<CChatLayer>(), channel);
    rest();
    // Counted after the rest, when the channel's lines have settled. The player's own line and one
    // answer then make two more: 3 become 5.
    const size_t before = lines().count();
    say(std::string("听令") + channel);
    // The line must be there at once, before the answer arrives and becomes the last one.
    EXPECT_EQ(said(1), std::string("听令") + channel) << toast();
    EXPECT_EQ(dynamic_cast<Input&>(in<CChatLayer>("input_btn_Panel", "TextField_1")).text(), "");
    EXPECT_TRUE(until([&] { return lines().count() == before + 2; })) << channel << " isn't answered";
  }
  // Of the four messages just one may cost a horn.
  EXPECT_EQ(has(config::EntityName::xiaolaba), horns - 1);
  tap(shown<CChatLayer>(), "btn_personal");
  auto& partners = list(named(shown<CChatLayer>(), "playerListView"));
  // The private talk above leaves exactly one partner, although several lines were exchanged.
  ASSERT_EQ(partners.count(), 1u);
  EXPECT_EQ(textOf(named(*partners.row(0), "name")), friendly());
}

TEST_F(SocialRoadTest, LinksInALineOpenACardAndJoinAGuild) {
  play();
  show<CChatLayer>("Chat");
  tap(shown<CChatLayer>(), "btn_coutry");
  // The link is sent as ordinary words; that it comes back as a button shows that the line was
  // read as a link.
  say(ColorText::formatUserHref(friendly()));
  tap(link());
  ASSERT_TRUE(reach<CUserPanel>());
  EXPECT_EQ(textOf(named(shown<CUserPanel>(), "heroname")), friendly());
  // The card is removed before the next line is written, so that the chat is free again.
  shown<CUserPanel>()->remove();
  // The guild is the first of those in the player's own country, taken from the server's record
  // and not from a screen.
  say(ColorText::formatJoinGuildHref(guildsIn(game.players().back(), KingData->BaseInfoData->countryId)[0]["guildId"].num()));
  tap(link());
  EXPECT_EQ(toast(), "已申请加入公会!");
}

TEST_F(SocialRoadTest, AHornIsHeardOverAll) {
  play();
  show<CChatLayer>("Chat");
  const int64_t horns = has(config::EntityName::qianlichuanyin);
  tap(shown<CChatLayer>(), "btn_broadcast");
  ASSERT_TRUE(reach<CWriteBroadcast>());
  write(in<CWriteBroadcast>("inputPanel", "TextField_1"), "诸位，今晚洛阳见！");
  tap(shown<CWriteBroadcast>(), "enter_btn");
  // The window closes with the sending, without waiting for the bar that carries the words over
  // the screen.
  EXPECT_FALSE(isShown<CWriteBroadcast>());
  EXPECT_TRUE(until(isShown<CScrollFloatBar>)) << toast();
  // The same words must also stand in the last line of the chat, which is still open below.
  EXPECT_EQ(textOf(named(*lines().row(lines().count() - 1), "infoPanel", "info")), "诸位，今晚洛阳见！");
  EXPECT_EQ(has(config::EntityName::qianlichuanyin), horns - 1);
}

TEST_F(SocialRoadTest, AFriendIsFoundAskedGivenStaminaAndRemoved) {
  play();
  show<CFriend>("Friend");
  auto& people = list(named(shown<CFriend>(), "ListView"));
  tap(*people.row(1), "gift_btn");
  EXPECT_EQ(toast(), "赠送体力成功");
  EXPECT_TRUE(named(*people.row(1), "done_mark").visible());
  tap(shown<CFriend>(), "All_btn");
  // This row wasn't tapped itself, so its mark comes from the button for all.
  EXPECT_TRUE(named(*people.row(2), "done_mark").visible());

  tap(shown<CFriend>(), "addFriend_btn");
  write(in<CFriend>("searchPanel", "TextField_1"), friendly());
  tap(shown<CFriend>(), "search_btn");
  // The search result fills the same list as the friends, so `people` now has the one person
  // found.
  ASSERT_EQ(people.count(), 1u) << toast();
  EXPECT_EQ(textOf(named(*people.row(0), "name")), friendly());
  tap(*people.row(0), "add_btn");
  EXPECT_EQ(toast(), "好友申请已发送");
  // The row goes as soon as the request is sent, and with it the chance to ask twice.
  EXPECT_EQ(people.count(), 0u);
  skip(11);  // he agrees
  tap(shown<CFriend>(), "friendsList_btn");
  // Whoever stands in this row is removed, and afterwards the row must show somebody else. The
  // list therefore needs at least one more friend to fill the place.
  const std::string name = textOf(named(*people.row(1), "name"));
  tap(*people.row(1));
  ASSERT_TRUE(reach<CUserPanel>());
  tap(in<CUserPanel>("btnPanel_comm", "CancelFriend_btn"));
  EXPECT_EQ(toast(), "移除成功");
  shown<CUserPanel>()->remove();
  rest();
  EXPECT_NE(textOf(named(*people.row(1), "name")), name);
}

TEST_F(SocialRoadTest, AttachmentsAreTakenAtOnceAndALetterIsAnswered) {
  play();
  show<CMailSysLayer>("MailSysLayer");
  auto& mails = list(named(shown<CMailSysLayer>(), "ListView"));
  EXPECT_TRUE(named(*mails.row(0), "gift_frame").visible());
  const int64_t horns = has(config::EntityName::qianlichuanyin);
  tap(shown<CMailSysLayer>(), "get_all_btn");
  EXPECT_GT(has(config::EntityName::qianlichuanyin), horns);
  for (auto& row : mails.rows()) EXPECT_FALSE(named(*row, "gift_frame").visible());
  // With nothing left to take, the button itself has to go.
  EXPECT_FALSE(named(shown<CMailSysLayer>(), "get_all_btn").shown());

  tap(shown<CMailSysLayer>(), "player_btn");
  const std::string sender = textOf(named(*mails.row(0), "player_name"));
  tap(*mails.row(0), "bkg");
  // The button is searched for in the whole scene, because the opened letter isn't part of the
  // list. For a player's letter it leads to the answer.
  tap(*Director::get().running(), "getGift_btn");
  ASSERT_TRUE(reach<SendMails>());
  // The list puts two dashes before the sender's name, the writing window doesn't.
  EXPECT_EQ("--" + textOf(in<SendMails>("receiver1", "name")), sender);
  write(in<SendMails>("inputTextbkg", "TextField_2"), "来信收悉。");
  tap(shown<SendMails>(), "send_btn");
  EXPECT_EQ(toast(), "邮件发送成功！");
  // Counted after sending, so the growth is the reply and not the player's own letter. The box
  // stays open throughout.
  const size_t before = mails.count();
  skip(16);
  EXPECT_TRUE(until([&] { return mails.count() > before; })) << "he answers while the box is open";
}

TEST_F(SocialRoadTest, MembersHelpEachOtherAndOpenTheirCards) {
  play({{"guildPost", 1}, {"hpPoint", 5}});
  show<CFriendsCircleLayer>("FriendsCircle");
  tap(shown<CFriendsCircleLayer>(), "union_btn");
  auto& panel = named(shown<CFriendsCircleLayer>(), "union_Panel");
  auto& requests = list(named(panel, "newsListView"));
  ASSERT_TRUE(until([&] { return requests.count() > 0; }));
  const size_t before = requests.count();
  tap(*requests.row(0), "get_btn");
  EXPECT_EQ(requests.count(), before - 1);
  // Read after the first request has been dealt with, so the six points come from the one button
  // below alone.
  const int64_t stamina = KingData->BaseInfoData->hpPoint;
  tap(panel, "ALLget_btn");
  EXPECT_EQ(KingData->BaseInfoData->hpPoint, stamina + 6);
  tap(panel, "ALL_btn");
  // The remaining requests of the others go with a single tap.
  EXPECT_EQ(requests.count(), 0u);
  shown<CFriendsCircleLayer>()->remove();

  show<CGuildInfoLayer>("GuildLayer");
  tap(shown<CGuildInfoLayer>(), "member_btn");
  auto& members = list(named(shown<CGuildInfoLayer>(), "membersListView"));
  tap(*members.row(3));
  ASSERT_TRUE(reach<CUserPanel>());
  // The fourth member is opened, and the names are compared so that a card of another row would be
  // noticed.
  EXPECT_EQ(textOf(named(shown<CUserPanel>(), "heroname")), textOf(named(*members.row(3), "name")));
  // The player entered with guild post 1, and for him the card must offer this panel.
  EXPECT_TRUE(named(shown<CUserPanel>(), "btnPanel_captain").visible());
}
}  // namespace qel::ui
