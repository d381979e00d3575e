/*
 * Plays through the player card, the letter form and the sparring request by tapping their buttons
 * and answering for the server. A typical test opens a card, lets it settle, taps, compares the
 * request taken with sent(), then calls reply() or refuse() and looks at what is left. The own
 * guild post is read from the shared KingData, so it is set before a card is created. A Ref to a
 * card turns false once the card is gone, which is how closing is checked.
 */
#include "game/Ui/Social/CFightApply.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/SendMails.h"
#include "social/Social.h"
#include "support/StillScenes.h"

namespace qel::ui {
struct CardTest : Social {
  static Value user() { return {{"userId", 9}, {"userName", "关云长"}, {"usrLv", 60}, {"heroList", Value::list({Value{{"sysHeroId", 80001001}}})}}; }
};

TEST_F(CardTest, OfficersActOnLowerRanksOnly) {
  struct Case {
    int64_t mine, his;
    bool officer;
  };
  // Posts don't rank by their number: 6 stands above 5, while 1 and 2 stand above both 2 and 6
  // respectively. A player with post 0 or 3 gets no officer's buttons over a 5, and equals get
  // none over each other.
  for (const Case& c : {Case{0, 5, false}, {3, 5, false}, {6, 5, true}, {6, 6, false}, {2, 6, true}, {1, 2, true}}) {
    KingData->BaseInfoData->guildPost = c.mine;
    const auto card = CUserPanel::createLayer(user(), {{"userId", 9}, {"guildPost", c.his}});
    EXPECT_EQ(named(*card, "btnPanel_captain").visible(), c.officer) << c.mine << " looks at " << c.his;
    EXPECT_NE(named(*card, "btnPanel_comm").visible(), c.officer);
    card->remove();
  }
}

TEST_F(CardTest, ThePostThatWasGivenStandsInTheCard) {
  KingData->BaseInfoData->guildPost = 1;
  const auto card = CUserPanel::createLayer(user(), {{"userId", 9}, {"userName", "关云长"}, {"guildPost", 5}});
  // The first round finds the post the card was made with, 5, highlighted as XinBing. It then
  // gives YuanLao, number 3, so the second round must find that one highlighted in the same card.
  for (const char* chosen : {"XinBing", "YuanLao"}) {
    settle();
    tap(*card, "SetJob_btn");
    settle();
    EXPECT_TRUE(dynamic_cast<Button&>(named(scene(), "JobPanel", chosen)).highlighted());
    tap(scene(), "YuanLao");
    tap(scene(), "OK_btn");
    EXPECT_EQ(sent("SetGuildPost"), (Value{{"userId", 9}, {"postId", 3}}));
    // The answer carries no values, so the card has to take the new post from what was chosen.
    reply("SetGuildPost");
  }
}

TEST_F(CardTest, WhoIsSentAwayIsNamedAndHisCardGoes) {
  KingData->BaseInfoData->guildPost = 1;
  const auto card = CUserPanel::createLayer(user(), {{"userId", 9}, {"userName", "关云长"}, {"guildPost", 5}});
  settle();
  tap(*card, "GoAway_btn");
  settle();
  tap(scene(), "YESbtn");
  // The id travels in a list even for a single member.
  EXPECT_EQ(sent("KickGuildMember"), (Value{{"targetUserId", Value::list({9})}}));
  reply("KickGuildMember");
  EXPECT_EQ(toast(), "关云长已离开公会");
  EXPECT_FALSE(card);
}

TEST_F(CardTest, ItMovesAsideForItsChannelsOnceAndBack) {
  const auto card = CUserPanel::createLayer(user());
  settle();
  const Node& body = named(*card, "bkgPanel");
  const float place = body.position().x;
  tap(*card, "share_btn");
  settle();
  EXPECT_LT(body.position().x, place);
  // With the first tap these make four, an even number, so the body must stand exactly where it
  // began. An offset that added up from tap to tap would show here.
  for (int taps = 0; taps < 3; taps++) Director::get().touches().tap(named(*card, "share_btn")), tick(60);
  EXPECT_EQ(body.position().x, place);
}

TEST_F(CardTest, APlayerWhoCantBeHadLeavesNoMask) {
  // A text is looked up as userName. The card is handed out before the answer comes, so a refusal
  // has to take it away again.
  auto card = CUserPanel::asyncCreateByUserId("nobody");
  EXPECT_EQ(sent("GetCommonUser"), (Value{{"userName", "nobody"}}));
  refuse("GetCommonUser", 1000);
  EXPECT_FALSE(card);
  card = CUserPanel::asyncCreateByUserId(9);
  // A timeout has to end the waiting card just as a refusal does; it is looked at one tick later.
  qel::eventManager->sendEvent("NET_MSG_TIMEOUT");
  tick();
  EXPECT_FALSE(card);
  EXPECT_FALSE(CUserPanel::asyncCreateByUserId({}));
}

TEST_F(CardTest, AFriendIsRemovedOnceAndTheCardShowsIt) {
  Value friendly = user();
  friendly.set("friend", 1);
  const auto card = CUserPanel::createLayer(friendly);
  settle();
  Node& buttons = named(*card, "btnPanel_comm");
  tap(buttons, "CancelFriend_btn");
  Director::get().touches().tap(named(buttons, "CancelFriend_btn"));  // in a hurry
  EXPECT_EQ(sent("RemoveFriend"), (Value{{"targetUserId", 9}}));
  // sent() has already taken the first request out, so anything found here would come from the
  // second tap.
  EXPECT_FALSE(hasSent("RemoveFriend"));
  reply("RemoveFriend", {{"targetUserId", 9}});
  EXPECT_EQ(toast(), "移除成功");
  EXPECT_TRUE(named(buttons, "AddFriend_btn").visible());
}

TEST_F(CardTest, ALetterNeedsAReceiverAndSomeWords) {
  const auto mail = SendMails::doWriteMail();
  settle();
  // Several fields are called TextField_2, so the panel around the field has to be named as well.
  const auto type = [&](const char* panel, const std::string& text) { dynamic_cast<Input&>(named(*mail, panel, "TextField_2")).setText(text); };
  Button& send = dynamic_cast<Button&>(named(*mail, "send_btn"));
  tap(send);
  EXPECT_EQ(toast(), "请填写收件人！");
  // The second "a" isn't added again, so a, b, c and d fill the four places and "e" is turned
  // away. Deleting receiver2 then takes out b, which leaves a, c and d for the letter.
  for (const char* name : {"a", "a", "b", "c", "d", "e"}) {
    type("receiverPanel", name);
    tap(*mail, "add_btn");
    if (std::string(name) == "e") EXPECT_EQ(toast(), "收件人已满！无法继续添加！");
  }
  tap(*mail, "receiver2", "delete_btn");
  tap(send);
  EXPECT_EQ(toast(), "请填写标题或内容！");
  type("inputTextbkg", "今晚国战");
  tap(send);
  // No title was typed, so one is made from the sender's name.
  EXPECT_EQ(sent("SendMail"), (Value{{"title", "来自刘玄德的邮件"}, {"content", "今晚国战"}, {"userNames", Value::list({"a", "c", "d"})}}));
  reply("SendMail");
  EXPECT_FALSE(mail);
}

TEST_F(CardTest, AnAnswerGoesToTheReceiversShown) {
  const auto mail = SendMails::doWriteMail();
  mail->setForward({{"title", "回复:军情:急"}, {"content", "..."}, {"senderName", "关云长"}}, "reply");
  settle();
  tap(*mail, "receiver1", "delete_btn");
  dynamic_cast<Input&>(named(*mail, "receiverPanel", "TextField_2")).setText("张翼德");
  tap(*mail, "add_btn");
  tap(*mail, "send_btn");
  const Value letter = sent("SendMail");
  // The reply mark isn't put in front a second time, and what follows the next colon is dropped.
  EXPECT_EQ(letter["title"].text(), "回复:军情");
  EXPECT_EQ(letter["userNames"], Value::list({"张翼德"}));
}

TEST_F(CardTest, ASparringRequestEndsByItself) {
  auto request = CFightApply::create(9, "关云长", CFightApply::Request);
  settle();
  // The request must outlast 1125 ticks and be gone 360 later.
  tick(45 * 25);
  EXPECT_TRUE(request);
  tick(45 * 8);
  EXPECT_FALSE(request);
  request = CFightApply::create(9, "关云长", CFightApply::Request);
  settle();
  tap(*request, "yesbtn");
  // The button names are the reverse of what they do: yesbtn refuses the fight, and NObtn, tapped
  // in the test further down, accepts it.
  reply("RefuseFight");
  EXPECT_FALSE(request);
}

/// Counts the fights that are entered.
struct Fights : StillScenes {
  std::vector<std::string> entered;
  void pushSceneWithLoading(int, const Value& data) override { entered.push_back(data["combatId"].text()); }
};

TEST_F(CardTest, TheServersPushesOpenAndEndARequestAndItsFightIsEnteredOnce) {
  Fights fights;
  scenes = &fights;
  const Value who{{"targetUserId", 9}, {"userName", "关云长"}};
  push("FightMsg", who);
  ASSERT_TRUE(scene().find("NObtn"));
  push("FightCancelMsg", who);
  EXPECT_FALSE(scene().find("NObtn"));
  EXPECT_EQ(toast(), "对方取消了切磋请求。");
  push("FightMsg", who);
  settle();
  tap(scene(), "NObtn");
  // The server tells of the fight twice, by push and in the answer to AcceptFight. Both name C1,
  // and only one of them may enter it.
  push("FightCombatMsg", {{"combatId", "C1"}});
  reply("AcceptFight", {{"combatId", "C1"}});
  EXPECT_EQ(fights.entered, std::vector<std::string>{"C1"});
  // scenes points at a local object and must let go of it before the test returns.
  scenes = nullptr;
}
}  // namespace qel::ui
