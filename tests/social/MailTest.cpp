/*
 * Plays the server to the mail box layer and checks which tab it opens on, what its list shows,
 * what it asks for and what it announces when it closes. openWith() answers the three opening page
 * requests in turn; after that a test pushes an event, swipes or taps, reads the request with
 * sent() and answers it with reply(). What was sent is taken off by sent(), so a request seen once
 * does not count again. The numbers announced on closing gather in points across all the boxes of
 * one test.
 */
#include "game/Ui/Social/CMailSysLayer.h"
#include "social/Social.h"

namespace qel::ui {
struct MailTest : Social {
  std::vector<int64_t> points;
  Ref<CMailSysLayer> box;
  MailTest() {
    eventManager->listen("CloseMailRedPoint", [this](const Value& waits) { points.push_back(waits.num()); });
  }
  // The reset has to happen here, while points and box still exist: the listener writes to points,
  // and the base destructor runs only after these members are gone.
  ~MailTest() override { Director::get().reset(); }
  // A type of 1 is mail of the server, 0 that of players and 2 a saved copy; a status of 0 is
  // unread. A negative attachment leaves out "items", and an attachment of 1 is one still to be
  // taken.
  Value mail(int id, int type, int status, int attachment = -1) {
    Value mail{{"msgId", id}, {"type", type}, {"status", status}, {"title", "m" + std::to_string(id)}, {"content", "..."}, {"sendDttm", now}};
    if (attachment >= 0) mail.set("items", Value::list({Value{{"itemId", 30010001}, {"num", 1}, {"status", attachment}, {"pos", 0}}}));
    return mail;
  }
  // The total equals the number of mails given, so the page passes for the whole lot unless a test
  // raises the total.
  static Value mails(std::initializer_list<Value> some) { return {{"mails", Value::list(some)}, {"total", some.size()}}; }
  /// Opens the box with these first pages of the server's and of players' mail.
  void openWith(const Value& system, const Value& players) {
    box = open(::make<CMailSysLayer>());
    reply("GetMessages", system);
    reply("GetMessages", players);
    // The third page is that of the saved copies, which stays empty here.
    reply("GetMessages");
    settle();
  }
  Ref<ListView> list() { return Ref<ListView>(dynamic_cast<ListView*>(box->find("ListView"))); }
};

TEST_F(MailTest, OpensOnNewMailOfTheServerUnlessPlayersHaveWritten) {
  struct Case {
    Value system, players;
    const char* tab;
  };
  const Case cases[] = {{mails({mail(1, 1, 0)}), mails({mail(2, 0, 1)}), "system_btn"},
                        {mails({mail(1, 1, 0)}), mails({mail(2, 0, 0)}), "player_btn"},
                        {Value::table(), Value::table(), "player_btn"}};
  for (auto& c : cases) {
    openWith(c.system, c.players);
    EXPECT_TRUE(dynamic_cast<Button*>(box->find(c.tab))->highlighted());
    box->remove();
    tick();
  }
  // The second case has one unread mail on either side and still yields 1, not 2: the event tells
  // whether something waits, not how much.
  EXPECT_EQ(points, (std::vector<int64_t>{1, 1, 0}));
}

TEST_F(MailTest, ATabWithoutItsFirstPageAsksAgainAndTheCityHearsNothing) {
  box = open(::make<CMailSysLayer>());
  for (int i = 0; i < 3; i++) refuse("GetMessages", 1000);
  settle();
  // A refusal is not an empty page, so the box must not claim that there is no mail.
  EXPECT_FALSE(named(*box, "none_tip").visible()) << "nobody knows";
  while (hasSent("GetMessages")) sent("GetMessages");
  for (const char* tab : {"system_btn", "player_btn"}) {
    tap(*box, tab);
    EXPECT_TRUE(hasSent("GetMessages"));
  }
  reply("GetMessages", mails({mail(1, 1, 0)}));
  box->remove();
  tick();
  // One page that did arrive is not enough to know what waits, so closing must not put out the
  // city's red point.
  EXPECT_TRUE(points.empty());
}

TEST_F(MailTest, NewMailComesInAtItsPlaceAndOnce) {
  openWith(mails({mail(9, 1, 0), mail(5, 1, 1)}), Value::table());
  push("NewMailEvent", {{"type", 1}});
  EXPECT_EQ(sent("GetMessages")["startId"].num(), 9);
  // Mail 9 comes a second time, since the request starts at the newest known one. Three rows, 12,
  // 9 and 5, show that it was merged and not added again.
  reply("GetMessages", mails({mail(12, 1, 0), mail(9, 1, 0)}));
  ASSERT_EQ(list()->count(), 3u);
  EXPECT_EQ(dynamic_cast<Text*>(list()->row(0)->find("name"))->text(), "m12");
}

TEST_F(MailTest, ManyNewMailsComePageByPage) {
  openWith(mails({mail(5, 1, 1)}), Value::table());
  push("NewMailEvent", {{"type", 1}});
  Value first = mails({mail(9, 1, 0), mail(8, 1, 0)});
  // Two of four mails arrive, so a gap remains between the known 5 and the 8 just received, and
  // the next request must span it.
  first.set("total", 4);
  reply("GetMessages", first);
  const Value next = sent("GetMessages");
  EXPECT_EQ(next["startId"].num(), 5) << "down to what was known before";
  EXPECT_EQ(next["endId"].num(), 8);
}

TEST_F(MailTest, ASwipeUncoversTheDeleteButtonWhichKeepsWhatIsNotTaken) {
  openWith(mails({mail(9, 1, 1, 1), mail(5, 1, 0)}), Value::table());
  const auto swipe = [&](size_t row, float way) {
    auto& touches = Director::get().touches();
    const Vec2 from = list()->row(row)->worldBox().middle();
    touches.began(0, from);
    // Moves left in quarters of the way: for 90 that is 0, 22.5, 45, 67.5 and 90. A way of 40 is
    // too short to uncover the button.
    for (float x = 0; x <= way; x += way / 4) touches.moved(0, from - Vec2{x, 0});
    touches.ended(0, from - Vec2{way, 0});
    tick();
  };
  swipe(0, 40);
  EXPECT_FALSE(named(*list()->row(0), "delete_btn").visible());
  swipe(0, 90);
  tap(*list()->row(0), "delete_btn");
  // The attachment of mail 9 is still waiting, so a toast refuses the deletion. Mail 5 is unread
  // but carries nothing, so it may go.
  EXPECT_EQ(toast(), "提取附件方能删除！");
  swipe(1, 90);
  tap(*list()->row(1), "delete_btn");
  EXPECT_EQ(sent("DelMail")["msgIds"], Value::list({5}));
  reply("DelMail", {{"msgIds", Value::list({5})}});
  settle();
  EXPECT_EQ(list()->count(), 1u);
}

TEST_F(MailTest, WhatIsTakenShowsInTheBoxThoughTheLetterIsClosedMeanwhile) {
  openWith(mails({mail(9, 1, 0, 1)}), Value::table());
  Director::get().touches().tap(named(*list()->row(0), "bkg"));
  settle();
  tap(scene(), "getGift_btn");
  // Removes the open letter by way of its arrow's grandparent while GetMailItem is unanswered. The
  // reply must then reach the row in the box without touching the closed letter.
  named(scene(), "arrow_R").parent()->parent()->remove();
  tick();
  EXPECT_FALSE(scene().find("getGift_btn"));
  reply("GetMailItem");
  EXPECT_FALSE(named(*list()->row(0), "gift_frame").visible());
}

TEST_F(MailTest, AttachmentsAreTakenInTheLetter) {
  openWith(mails({mail(9, 1, 0, 1)}), Value::table());
  Director::get().touches().tap(named(*list()->row(0), "bkg"));
  settle();
  reply("SetMailRead");
  tap(scene(), "getGift_btn");
  EXPECT_EQ(sent("GetMailItem"), (Value{{"msgId", 9}}));
  reply("GetMailItem");
  EXPECT_FALSE(dynamic_cast<Button&>(named(scene(), "getGift_btn")).enabled());
  EXPECT_FALSE(named(*list()->row(0), "gift_frame").visible());
  EXPECT_FALSE(named(*box, "redpoint").visible());
}

TEST_F(MailTest, ASavedCopyThatIsDeletedFreesItsLetter) {
  Value letter = mail(9, 1, 1), copy = letter;
  letter.set("save", 1);
  // The copy differs from its letter in number and type only; the letter itself is marked as
  // saved.
  copy.set("msgId", 20), copy.set("type", 2);
  box = open(::make<CMailSysLayer>());
  for (const Value& page : {mails({letter}), Value::table(), mails({copy})}) reply("GetMessages", page);
  settle();
  tap(*box, "ctrlD_btn");
  Director::get().touches().tap(named(*list()->row(0), "bkg"));
  settle();
  tap(scene(), "btnPanel", "delete_btn");
  // The request names the letter, 9, and not the copy, 20, although the copy is what was opened
  // and deleted.
  EXPECT_EQ(sent("CancelSaveMail")["msgId"].num(), 9);
  reply("CancelSaveMail");
  settle();
  EXPECT_EQ(list()->count(), 0u);
}
}  // namespace qel::ui
