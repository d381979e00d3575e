/*
 * Checks the cache's indexes and its listeners. Entries under a key are numbered upwards by insert
 * and downwards by insertPrev, and listeners are called in the order they were added.
 */
#include "game/Data/DataCache.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
using Index = DataCache::Index;
}  // namespace

TEST(DataCache, CountsUpAndDown) {
  DataCache cache;
  EXPECT_EQ(cache.insert("chat", "a"), 1);
  EXPECT_EQ(cache.insert("chat", "b"), 2);
  EXPECT_EQ(cache.insertPrev("chat", "c"), -1);
  EXPECT_EQ(cache.insertPrev("chat", "d"), -2);
  // Without an index the value is kept apart from the entries: select finds it, but order and
  // count leave it out.
  cache.update("chat", "single");
  cache.update("chat", "named", "0");
  EXPECT_THAT(cache.order("chat"), ElementsAre(Index(-2), Index(-1), Index(1), Index(2), Index("0")));
  EXPECT_EQ(cache.select("chat"), "single") << "the text 0 is an index of its own";
  cache.delete_("chat", 2);
  EXPECT_EQ(cache.insert("chat", "e"), 3) << "no index comes again";
  cache.update("chat", "*", "*");
  cache.delete_("chat", "*");
  EXPECT_EQ(cache.count("chat"), 5u) << "a partner may be called *";
}

TEST(DataCache, ListenersHearOfTheirKey) {
  DataCache cache;
  std::vector<std::string> heard;
  const auto ear = [&](std::string name) {
    return DataCache::Listener{.onInsert = [&heard, name](const Value& value) {
      heard.push_back(name + value.text());
    }, .onDelete = [&heard, name](const Value& value) { heard.push_back(name + "-" + value.text()); }};
  };
  const auto first = cache.listen("chat", ear("1"));
  DataCache::Listener second = ear("2");
  cache.listen("chat", {.onInsert = [&] { cache.unlisten("chat", second); }});
  cache.listen("chat", second);
  // The order is now the remover, the second, the first. The remover takes the second off while
  // the notice is under way, and the first is still reached.
  cache.listen("chat", first);  // moves to the end
  cache.insert("chat", "a");
  EXPECT_THAT(heard, ElementsAre("1a")) << "the second was taken off before its turn";
  // What is inserted during the pause is not told afterwards, so b is missing. The mail entry has
  // another key, and clearing reports no deletions.
  cache.pauseNotify();
  cache.insert("chat", "b");
  cache.resumeNotify();
  cache.insert("mail", "c");
  cache.delete_("chat", 1);
  cache.clearData();
  cache.insert("chat", "d");
  EXPECT_THAT(heard, ElementsAre("1a", "1-a", "1d")) << "clearing keeps the listeners";
}
