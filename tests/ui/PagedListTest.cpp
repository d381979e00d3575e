/*
 * Drives a `PagedList` through a small layer that makes its rows and notes the ends it reports.
 * Opening the list or scrolling to an end sends a request for a page; the reply's new entries
 * become rows through `add`, and `onReply` says whether more can follow. The cases play the server
 * themselves and so decide when an answer comes, is refused or is lost.
 */
#include "game/Ui/UiBase/PagedList.h"

#include "support/Stage.h"

using namespace qel;
using testing::ElementsAre;

namespace {
struct Feed : Layer {
  // Must stay above `pages`: members are built in this order, and `pages` takes the list in its
  // constructor.
  Ref<ListView> list = add(make<ListView>());
  std::vector<ScrollEvent> ends;
  PagedList pages{*this, list, {.request = "GetFriendEventList", .add = [this](size_t at, const Value& entry) {
    addRow(at, entry["title"].text());
  }, .onReply = [this](const Value& reply) { pages.more = reply["eventList"].size() > 0; }, .onEnd = [this](ScrollEvent end) { ends.push_back(end); }}};
  // Rows are 20 high, so one leaves the list of 30 unfilled and two overflow it.
  Feed() { list->setSize({100, 30}); }
  void addRow(size_t at, const std::string& title) {
    const auto row = list->insert(at, make<Node>());
    row->setName(title);
    row->setSize({100, 20});
  }
};

struct PagedListTest : Stage {
  Ref<Feed> feed = open(make<Feed>());
  PagedList& pages = feed->pages;

  static Value posts(int from, int to) {
    Value reply;
    for (int id = from; id <= to; id++) reply.set("eventList", reply["eventList"]).push(Value{{"id", id}, {"title", std::to_string(id)}});
    return reply;
  }
  void scroll(float percent) {
    feed->list->jumpTo(percent);
    tick();
  }
  std::string shown() {
    std::string all;
    for (auto& row : feed->list->rows()) all += row->name() + " ";
    return all;
  }
};
}  // namespace

TEST_F(PagedListTest, AsksOnAtItsEndAndShowsEachEntryOnce) {
  pages.open();
  pages.open();  // one is on its way
  EXPECT_EQ(sent("GetFriendEventList"), (Value{{"pageNo", 1}, {"pageSize", 10}}));
  EXPECT_FALSE(hasSent("GetFriendEventList"));
  reply("GetFriendEventList", posts(1, 3));
  scroll(100);
  refuse("GetFriendEventList", 1000);
  // Leaves the end first, so that the next scroll arrives there anew and asks again.
  scroll(0);
  scroll(100);  // a refusal leaves it free
  // Entry 3 comes a second time and is skipped; only 4 and 5 become rows.
  reply("GetFriendEventList", posts(3, 5));
  EXPECT_EQ(shown(), "1 2 3 4 5 ");
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 2);
  scroll(100);
  reply("GetFriendEventList");  // no list: no rows
  scroll(0);
  scroll(100);
  // The list was also scrolled to the top twice, but having started at page 1 it reports no `Top`.
  EXPECT_THAT(feed->ends, ElementsAre(ScrollEvent::Bottom));
}

TEST_F(PagedListTest, EmptyingForgetsTheRequestUnderWay) {
  pages.open();
  pages.clear();
  pages.open();
  reply("GetFriendEventList", posts(1, 2));
  EXPECT_EQ(shown(), "") << "the first request's answer comes too late";
  reply("GetFriendEventList", posts(3, 4));
  EXPECT_EQ(shown(), "3 4 ");
  pages.clear();
  pages.open();
  // A timeout frees the list as a refusal does; without it the `open` below would be ignored
  // because a request is still under way.
  qel::eventManager->sendEvent("NET_MSG_TIMEOUT");
  pages.open();
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 1);
}

TEST_F(PagedListTest, GoesOnToBothEndsFromWhatASearchFound) {
  pages.show(2, posts(11, 13));
  tick();
  scroll(100);
  reply("GetFriendEventList", posts(21, 22));
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 3);
  scroll(0);
  // Page 1 goes in above the rows already there. Nothing comes before it, so the next arrival at
  // the top is reported as an end.
  reply("GetFriendEventList", posts(1, 2));
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 1);
  EXPECT_EQ(shown(), "1 2 11 12 13 21 22 ");
  scroll(0);
  EXPECT_THAT(feed->ends, ElementsAre(ScrollEvent::Top));
}

TEST_F(PagedListTest, AFoundPageThatFillsNoListBringsTheOneBefore) {
  // One row can't be scrolled, so no scrolling could ever ask for more; the page before is
  // requested at once.
  pages.show(2, posts(11, 11));
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 1);
  reply("GetFriendEventList", posts(1, 10));
  EXPECT_EQ(shown(), "1 2 3 4 5 6 7 8 9 10 11 ");
}

TEST_F(PagedListTest, MissesNobodyWhoHasMovedUpAPage) {
  pages.show(1, posts(1, 10));
  tick();
  // Seven of ten entries remain, so those that followed have moved up into page 1. That page is
  // asked for again, and of 4 to 12 only 11 and 12 are new.
  for (int i = 0; i < 3; i++) pages.remove(*feed->list->row(0));
  scroll(100);
  reply("GetFriendEventList", posts(4, 12));
  EXPECT_EQ(sent("GetFriendEventList")["pageNo"].num(), 1);
  EXPECT_EQ(shown(), "4 5 6 7 8 9 10 11 12 ");
}

TEST_F(PagedListTest, FindsEntriesByTheirRowsAndDrawsThemAnew) {
  pages.show(1, posts(1, 3));
  feed->addRow(0, "heading");  // not an entry's
  const Ref<Node> row = feed->list->row(2);
  Value entry = pages.entryOf(*row);
  EXPECT_EQ(entry["id"].num(), 2);
  entry.set("title", "liked");
  pages.change(*row, entry);
  EXPECT_EQ(shown(), "heading 1 liked 3 ");
  pages.remove(*feed->list->row(1));
  EXPECT_TRUE(pages.entryOf(*feed->list->row(0)).isNothing());
  // Id 1 may return because its row was removed, while 3 is still listed and is turned down.
  // Position 0 counts entries, not rows: the new one lands below the heading.
  EXPECT_TRUE(pages.insert(0, {{"id", 1}, {"title", "again"}}));
  EXPECT_FALSE(pages.insert(0, {{"id", 3}}));
  EXPECT_EQ(shown(), "heading again liked 3 ");
}
