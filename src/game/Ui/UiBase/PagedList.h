#pragma once
#include <set>

#include "engine/widgets/ListView.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel {
/// Fills a list with what the server serves in pages of ten: further pages come when the player reaches its end. It keeps one
/// request at a time, shows no entry twice, and is free again after a refusal or a time-out.
///
///   PagedList news{*this, ui.newsListView, {.request = "GetFriendEventList", .add = [this](size_t at, const Value& entry) {
///     ui.newsListView->insert(at, ui.newsListViewcell).title->setText(entry["title"].text());
///   }}};
class PagedList {
 public:
  static constexpr int kPageSize = 10;

  /// What a list says about itself; only the first two are needed.
  struct How {
    std::string request;
    std::function<void(size_t at, const Value& entry)> add;  // puts the entry's row into the list at that place
    std::string rows = "eventList";                          // the field of the reply that has the entries; "info.rankList" lies deeper
    std::string key = "id";                                  // the field that tells entries apart, or "" if none does
    std::function<Value(int page)> body = {};                // the request's fields in place of pageNo, from 1 on, and pageSize
    std::function<void(const Value& reply)> onReply = {};    // before the rows come; sets `more`, shows what else the reply says
    std::function<void(ScrollEvent)> onScroll = {};
    std::function<void(ScrollEvent)> onEnd = {};  // the player stands at the Bottom, or after `show` at the Top, and nothing follows
    Ref<Node> upArrow = {}, downArrow = {};       // shown while the list goes on there
  };

  PagedList(Layer& owner, const Ref<ListView>& list, How how);
  ~PagedList() { forget(); }

  /// Asks for the first page, unless there are rows or one is on its way.
  void open();
  /// Asks for what follows, though nobody has scrolled there.
  void next() { ask(last_ + 1); }
  /// Ends all rows and forgets the request under way.
  void clear();
  /// Shows a page that a search found, in place of all rows; the list goes on from it to both ends.
  void show(int page, const Value& reply);
  /// Whether something may follow at the bottom. Without a word from the screen it is asked for each time.
  bool more = true;

  /// The lowest page that it has.
  int lastPage() const { return last_; }
  size_t count() const { return rows_.size(); }
  /// The entries from the first to the last row.
  const Value& entry(size_t index) const { return rows_[index].entry; }
  /// The entry in whose row this node stands, or nothing.
  const Value& entryOf(const Node& node) const;
  /// The first row whose entry has that value in a field, or nothing; "user.id" lies deeper.
  Ref<Node> rowOf(const std::string& field, const Value& value) const;
  /// Lights the "select_frame" of the row in which this node stands, in place of the last one.
  void select(const Node& node);
  /// Scrolls until the selected row stands on top, or as far as the list goes.
  void showSelected() const;
  /// Draws the row in which this node stands anew for a changed entry.
  void change(const Node& node, const Value& entry);
  /// Puts an entry of the screen's own at that place; false if it is there already.
  bool insert(size_t index, const Value& entry);
  void remove(const Node& node);

 private:
  struct Row {
    Ref<Node> node;
    Value entry;
  };
  void ask(int page);
  void take(int page, const Value& reply);
  void scrolled(ScrollEvent event);
  void showArrows();
  void forget();
  size_t indexOf(const Node& node) const;

  Layer& owner_;
  const Ref<ListView> list_;
  const How how_;
  std::vector<Row> rows_;
  Ref<Node> selected_;
  std::set<std::string> keys_;
  int first_ = 1, last_ = 0;  // the pages shown
  bool found_ = false;        // it began in the middle
  uint32_t asked_ = 0;        // the request under way
  Life life_;
};
}  // namespace qel
