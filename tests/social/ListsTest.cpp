/*
 * Checks the screens made of lists: friends and applicants, the ranking, and the circle of events
 * and posts. Each test opens a screen, answers its first request with rows built here and then
 * scrolls or taps, comparing the rows, red points and requests that follow. Pages are fetched on
 * reaching an end of a list, so tests leave that end and return to it to ask for more. Answers
 * often don't say which row they belong to, so the tests also check that the right row changes and
 * its neighbour doesn't.
 */
#include "game/Data/CFriendData.h"
#include "game/Data/CModelData.h"
#include "game/Ui/Social/CFriend.h"
#include "game/Ui/Social/CFriendsAffairNotifyLayer.h"
#include "game/Ui/Social/CFriendsCircleLayer.h"
#include "game/Ui/Social/CRankingListLayer.h"
#include "game/Data/CDataCenter.h"
#include "social/Social.h"

namespace qel::ui {
struct ListsTest : Social {
  // Row 0 is the player himself, with id 7 and his bottle in isGift; the others get 101, 102 and
  // so on. Hence friendNum is one less than count.
  static Value friendsOf(int count, int bottle) {
    Value all;
    for (int i = 0; i < count; i++) all.push(Value{{"userId", i ? 100 + i : 7}, {"userName", "u" + std::to_string(i)}, {"isGift", i ? 0 : bottle}});
    return {{"friendNum", count - 1}, {"maxFriendNum", 50}, {"friendList", all}};
  }
  Ref<ListView> list(Node& screen, const char* name = "ListView") { return Ref<ListView>(dynamic_cast<ListView*>(screen.find(name))); }
};

TEST_F(ListsTest, TheBottleOfStaminaIsDrunkFullAndByTheExhausted) {
  struct Case {
    int bottle, stamina;
    const char* says;
  };
  // The bottle must hold 30 and stamina be no more than 10: 29 is too little, and 11 with a full
  // bottle is too much. A bottle of -1 has been drunk already. The case without words is the one
  // that may drink.
  for (const Case& c : {Case{-1, 0, "您已领取体力"}, {29, 0, "体力瓶未满，不可使用"}, {30, 11, "备用体力只有在体力耗尽时才可使用哦"}, {30, 10, nullptr}}) {
    KingData->BaseInfoData->hpPoint = c.stamina;
    const auto screen = open(::make<CFriend>());
    reply("GetFriendList", friendsOf(3, c.bottle));
    EXPECT_EQ(named(*screen, "friendsList_btn", "redpoint").visible(), !c.says);
    // The bar may be hidden, as it can be for a drunk bottle, and is then not tapped. That is why
    // the words for -1 aren't checked below.
    if (Node& bottle = named(*list(*screen)->row(0), "giftBarbkg"); bottle.visible()) tap(bottle);
    if (c.says && c.bottle >= 0) EXPECT_EQ(toast(), c.says);
    EXPECT_EQ(hasSent("GainHp"), !c.says);
    screen->remove();
    // The removed screen gets a tick to go before the next case opens its own.
    tick();
  }
}

TEST_F(ListsTest, WhoHasNoFriendsHearsSoWhenHeGivesToAll) {
  const auto screen = open(::make<CFriend>());
  reply("GetFriendList", friendsOf(1, 0));  // only himself
  tap(*screen, "All_btn");
  EXPECT_EQ(toast(), "您还没有好友。");
  EXPECT_FALSE(hasSent("GiftAll"));
}

TEST_F(ListsTest, FriendsComeInPagesAndAnApplicantGoesWhenAnswered) {
  const auto screen = open(::make<CFriend>());
  reply("GetFriendList", friendsOf(25, 0));
  // The count is checked before scrolling, so the third round finds all 25 and then reaches the
  // end once more, which brings the words below.
  for (const size_t count : {10u, 20u, 25u}) {
    EXPECT_EQ(list(*screen)->count(), count);
    list(*screen)->jumpTo(50);
    list(*screen)->jumpTo(100);
    tick();
  }
  EXPECT_EQ(toast(), "没有更多的好友了~");
  tap(*screen, "applyFriend_btn");
  reply("GetApplyList");  // the one for its red point
  reply("GetApplyList", {{"applerList", Value::list({Value{{"userId", 40}, {"userName", "a"}}, Value{{"userId", 41}, {"userName", "b"}}})}});
  ASSERT_EQ(list(*screen)->count(), 2u);
  tap(*list(*screen)->row(0), "OK_btn");
  EXPECT_EQ(sent("AcceptApply"), (Value{{"targetUserId", 40}}));
  // A refused answer leaves the applicant in his row, so the second tap finds him there and can
  // ask again.
  refuse("AcceptApply", 1000);
  tap(*list(*screen)->row(0), "OK_btn");
  reply("AcceptApply", {{"targetUserId", 40}});
  EXPECT_EQ(list(*screen)->count(), 1u);
  tap(*screen, "OKAll_btn");
  tap(*screen, "friendsList_btn");
  // The button called OKAll_btn is answered here as RefuseAll. The answer comes after he has
  // changed to another tab, and must still put out the red point.
  reply("RefuseAll");
  EXPECT_FALSE(named(*screen, "applyFriend_btn", "redpoint").visible()) << "though he looks at his friends again";
}

TEST_F(ListsTest, EachListOfPlayersBeginsAtItsTop) {
  const auto screen = open(::make<CFriend>());
  reply("GetFriendList", friendsOf(25, 0));
  list(*screen)->jumpTo(100);
  tick();
  // A refresh keeps the 20 rows loaded so far; changing tabs, below, goes back to the first 10.
  eventManager->sendEvent("RefreshFriendUI");
  EXPECT_EQ(list(*screen)->count(), 20u);
  for (const char* tab : {"addFriend_btn", "friendsList_btn"}) {
    tap(*screen, tab);
    EXPECT_EQ(list(*screen)->offset().y, 0);
  }
  EXPECT_EQ(list(*screen)->count(), 10u);
}

TEST_F(ListsTest, ASearchLandsInTheMiddleOfTheRankingAndGoesOnToBothEnds) {
  // Builds the ranks from one number to another as one page of three, with the player himself at
  // 17.
  const auto page = [](int from, int to, int number) {
    Value rows;
    for (int rank = from; rank <= to; rank++) rows.push(Value{{"userInfo", {{"userId", rank}, {"userName", "u"}, {"rankId", rank}}}, {"towerNum", 1}});
    return Value{{"infoList", rows}, {"pageNo", number}, {"sumPage", 3}, {"myRank", 17}};
  };
  const auto screen = open(::make<CRankingListLayer>());
  EXPECT_EQ(sent("GetTowerRank"), (Value{{"type", 1}, {"pageNo", 1}, {"countryId", 0}}));
  reply("GetTowerRank", page(1, 10, 1));
  const auto arrows = [&] { return std::pair(named(*screen, "up_arrow").visible(), named(*screen, "down_arrow").visible()); };
  EXPECT_EQ(arrows(), std::pair(false, true));
  tap(*screen, "MYself_btn");
  EXPECT_EQ(sent("GetTowerRankByName"), (Value{{"type", 1}}));
  Value found = page(11, 20, 2);
  // The page found begins at rank 11, so 17 is row 17 - 11 = 6, the one that must be framed.
  found.set("targetRankId", 17);
  reply("GetTowerRankByName", found);
  tick(60);
  const auto rows = list(*screen);
  EXPECT_TRUE(named(*rows->row(6), "select_frame").visible());
  // Pages 1 and 3 are both still to come, so both arrows show.
  EXPECT_EQ(arrows(), std::pair(true, true));
  rows->jumpTo(100);
  reply("GetTowerRank", page(21, 27, 3));
  EXPECT_EQ(sent("GetTowerRank")["pageNo"].num(), 3);
  // The earlier page goes in front of the rows already there: 10 + 10 + 7 = 27.
  rows->jumpTo(0);
  reply("GetTowerRank", page(1, 10, 1));
  EXPECT_EQ(rows->count(), 27u);
  // Leaves the lower end so that the next jump reaches it again. Page 3 of 3 is loaded, so words
  // come in place of a request.
  rows->jumpTo(50);
  rows->jumpTo(100);
  EXPECT_EQ(toast(), "已到达排行榜的最下页！");
  EXPECT_EQ(arrows(), std::pair(true, false));

  dynamic_cast<Input&>(named(*screen, "TextField_1")).setText("nobody");
  tap(*screen, "search_btn");
  // An answer without infoList means nobody was found. It empties the list and hides both arrows,
  // and the next pull asks for page 1.
  reply("GetTowerRankByName", {{"myRank", 17}});
  EXPECT_EQ(rows->count(), 0u);
  EXPECT_EQ(arrows(), std::pair(false, false));
  auto& touches = Director::get().touches();
  const Vec2 middle = rows->worldBox().middle();
  touches.began(0, middle);
  // Drags the empty list by 60, since without rows there is no end to jump to.
  touches.moved(0, middle + Vec2{0, 60});
  touches.ended(0, middle + Vec2{0, 60});
  EXPECT_EQ(sent("GetTowerRank")["pageNo"].num(), 1);
}

TEST_F(ListsTest, AnAwardIsClaimedAndAPostLikedAndAnsweredInItsPlace) {
  const auto screen = open(::make<CFriendsCircleLayer>());
  // Both events share all but their id, so a claim booked by eventId would mark the wrong row or
  // both.
  const Value award{{"eventId", 10001}, {"awardEntId", 30010001}, {"awardEntNum", 2}, {"isGainAward", 0}};
  Value first = award, second = award;
  first.set("id", 2);
  second.set("id", 1);
  reply("GetCountryEventList", {{"eventList", Value::list({first, second})}});
  const auto events = list(named(*screen, "country_Panel"), "newsListView");
  tap(*events->row(0), "get_btn");
  EXPECT_EQ(sent("GainCountryEventAward"), (Value{{"id", 2}}));
  reply("GainCountryEventAward");
  EXPECT_TRUE(named(*events->row(0), "got_frame").visible());
  EXPECT_TRUE(named(*events->row(1), "get_btn").visible());
  tap(*screen, "country_Panel", "ALL_btn");
  // The batch answer names no events, so what was still open has to be marked without its help.
  reply("GainCountryEventAwardBatch");
  EXPECT_TRUE(named(*events->row(1), "got_frame").visible());

  tap(*screen, "friend_btn");
  reply("GetFriendEventList", {{"eventList", Value::list({Value{{"id", 5}, {"eventId", 20001}}, Value{{"id", 4}, {"eventId", 20002}}})}});
  const auto posts = list(named(*screen, "friend_Panel"), "newsListView");
  tap(*posts->row(0), "good_btn");
  // The answer doesn't say which post was liked; the screen has to remember the row that was
  // tapped.
  reply("LikeFriendEvent", {{"likeNum", 1}, {"isLiked", 1}, {"likeUserNameList", Value::list({"刘玄德"})}});
  EXPECT_EQ(dynamic_cast<Text&>(named(*posts->row(0), "name1")).text(), "刘玄德 觉得很赞!");
  tap(*posts->row(0), "reply_btn");
  settle();
  tap(scene(), "btn_ok");
  // The post is named by id 5, and commentId 0 goes with an answer to the post itself. Nothing was
  // typed, so content is empty.
  EXPECT_EQ(sent("CommentFriendEvent"), (Value{{"id", 5}, {"commentId", 0}, {"content", ""}}));
  reply("CommentFriendEvent", {{"info", {{"id", 1}, {"userName", "刘玄德"}, {"toUserId", 0}, {"context", "好"}}}});
  // The new answer is looked for as the last child of the panel, behind any that stood there
  // before.
  EXPECT_EQ(dynamic_cast<Text*>(named(*posts->row(0), "replyPanel").childList().back()->find("info"))->text(), "好");
}

TEST_F(ListsTest, ANoticeGoesOnceItsPostIsThere) {
  // Must be in the cache before the screen opens, so that the notice gets its row: one notice and
  // two posts make the 3 below.
  dataCenter->cache().insert(CFriendsAffairNotifyLayer::kNotices, Value{{"id", 5}, {"type", 2}, {"userName", "关羽"}, {"num", 1}});
  const auto screen = open(::make<CFriendsCircleLayer>());
  tap(*screen, "friend_btn");
  reply("GetFriendEventList", {{"eventList", Value::list({Value{{"id", 5}, {"eventId", 20001}}, Value{{"id", 4}, {"eventId", 20002}}})}});
  const auto rows = list(named(*screen, "friend_Panel"), "newsListView");
  EXPECT_EQ(rows->count(), 3u);
  // Refused first: the notice must stay at 3 rows and be open to another try. Only when the post
  // arrives does the count fall to 2.
  for (const bool refused : {true, false}) {
    tap(*screen, "new_btn");
    settle();
    // The notices open in a list of their own, which is looked up in the scene and not in the
    // screen.
    tap(*dynamic_cast<ListView&>(named(scene(), "membersListView")).row(0));
    if (refused) refuse("GetFriendEvent", 1000);
    else reply("GetFriendEvent", {{"info", {{"id", 5}, {"eventId", 20001}}}});
    EXPECT_EQ(rows->count(), refused ? 3u : 2u);
  }
  tap(*screen, "back_btn");
  // Going back asks for the posts from the first page again.
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 1);
}
}  // namespace qel::ui
