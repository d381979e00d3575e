/*
 * Loads a list page by page and keeps each row together with its entry. Reaching an end leads from
 * scrolled to ask, and the reply goes through take to insert, which skips entries with a known
 * key. first_ and last_ bound the pages shown, and asked_ bars a second request until an answer, a
 * time-out or clear resets it. The list may have rows of its own besides these, so an index in
 * rows_ isn't a place in the list.
 */
#include "game/Ui/UiBase/PagedList.h"

#include "game/Net/MessageManager.h"

namespace qel {
namespace {
/// The field at a path like "info.rankList"; nothing where there is no path.
Value at(Value from, std::string_view path) {
  if (path.empty()) return {};
  // For "info.rankList" the loop steps into "info" and leaves "rankList" for the last lookup. The
  // part is copied before it replaces the value it may belong to.
  for (size_t dot; (dot = path.find('.')) != path.npos; path.remove_prefix(dot + 1)) from = Value(from[path.substr(0, dot)]);
  return from[path];
}
}  // namespace

PagedList::PagedList(Layer& owner, const Ref<ListView>& list, How how) : owner_(owner), list_(list), how_(std::move(how)) {
  list_->setScrollHandler(life_.guard([this](ScrollEvent event) { scrolled(event); }));
  owner_.listen("NET_MSG_TIMEOUT", life_.guard([this] { forget(); }));
}

void PagedList::open() {
  if (rows_.empty()) ask(1);
}

void PagedList::clear() {
  forget();
  rows_.clear();
  keys_.clear();
  if (list_) list_->clear();
  // An empty range: last_ + 1 makes page 1 the next to be asked for.
  first_ = 1;
  last_ = 0;
  found_ = false;
  more = true;
  showArrows();
}

void PagedList::show(int page, const Value& reply) {
  clear();
  found_ = true;
  first_ = page;
  // One less than the page, so that take adds it at the bottom. For page 7 the range starts as 7
  // to 6 and becomes 7 to 7 if it has entries.
  last_ = page - 1;
  take(page, reply);
  if (page > 1 && list_->reach().y <= 0) ask(page - 1);  // nobody could scroll there
}

void PagedList::ask(int page) {
  if (asked_) return;
  const Value body = how_.body ? how_.body(page) : Value{{"pageNo", page}, {"pageSize", kPageSize}};
  const auto answered = [this, page](const CSockMessage& reply) {
    // Cleared before take, whose onReply could ask for another page at once.
    asked_ = 0;
    take(page, reply.body);
  };
  asked_ = owner_.sendProtocol(how_.request, body, MessageHandler(life_.guard(answered), life_.guard([this] { asked_ = 0; })));
}

void PagedList::take(int page, const Value& reply) {
  const auto entries = at(reply, how_.rows);
  const bool above = page < first_;
  // An empty page doesn't move the range: if page 4 comes back empty after page 3, page 4 is asked
  // for again next time.
  if (!entries.items().empty()) (above ? first_ : last_) = page;
  if (how_.onReply) how_.onReply(reply);
  size_t index = above ? 0 : rows_.size();
  // Moves on only for rows that were added. If the second of three entries for the top is known
  // already, the others go to 0 and 1.
  for (auto& entry : entries.items()) index += insert(index, entry);
  showArrows();
}

bool PagedList::insert(size_t index, const Value& entry) {
  const auto key = at(entry, how_.key);
  if (!key.isNothing() && !keys_.insert(key.toText()).second) return false;
  // Rows that aren't from pages shift the place, so it is taken from the row now at that index.
  // The add function must put its row exactly there, as it is read back below.
  const size_t place = index < rows_.size() ? size_t(list_->indexOf(*rows_[index].node)) : list_->count();
  how_.add(place, entry);
  rows_.insert(rows_.begin() + long(index), {list_->row(place), entry});
  return true;
}

size_t PagedList::indexOf(const Node& node) const {
  // Gives rows_.size() for a node that stands in none of these rows; callers compare with that.
  const auto row = list_->row(size_t(list_->indexOf(node)));
  return size_t(std::find_if(rows_.begin(), rows_.end(), [&](auto& known) { return row && known.node == row; }) - rows_.begin());
}

const Value& PagedList::entryOf(const Node& node) const {
  static const Value kNone;
  const size_t index = indexOf(node);
  return index < rows_.size() ? rows_[index].entry : kNone;
}

Ref<Node> PagedList::rowOf(const std::string& field, const Value& value) const {
  const auto row = std::find_if(rows_.begin(), rows_.end(), [&](auto& known) { return at(known.entry, field) == value; });
  return row == rows_.end() ? nullptr : row->node;
}

void PagedList::select(const Node& node) {
  if (selected_) selected_->child("select_frame")->setVisible(false);
  selected_ = list_->row(size_t(list_->indexOf(node)));
  if (selected_) selected_->child("select_frame")->setVisible(true);
}

void PagedList::showSelected() const {
  if (!selected_) return;
  // Takes all rows to be as high as the selected one. Row 4 at height 90 and margin 10 lies at
  // 400: that is 40 percent of a reach of 1000, while a reach of 300 would give 133 and is held at
  // 100.
  const float reach = list_->reach().y, place = float(list_->indexOf(*selected_)) * (selected_->size().h + list_->margin());
  if (reach > 0) list_->scrollTo(std::min(100.f, place * 100 / reach), 0.8f);
}

void PagedList::remove(const Node& node) {
  const size_t index = indexOf(node);
  if (index == rows_.size()) return;
  keys_.erase(at(rows_[index].entry, how_.key).toText());
  rows_[index].node->remove();
  rows_.erase(rows_.begin() + long(index));
  // With pages 1 to 3 and 30 rows, removing one leaves 29 and sets last_ to 2. Page 3 is then
  // asked for again, and its known entries are skipped by their keys.
  last_ = std::min(last_, first_ - 1 + int(rows_.size()) / kPageSize);  // the server's pages have moved up, too
}

void PagedList::change(const Node& node, const Value& entry) {
  const size_t index = indexOf(node);
  // An entry drawn anew doesn't shift the server's pages, so the lowering done by remove is taken
  // back.
  const int last = last_;
  remove(node);
  insert(index, entry);
  last_ = last;
}

void PagedList::showArrows() {
  if (!list_ || !how_.upArrow || !how_.downArrow) return;
  constexpr float kThere = 0.5f;  // a list this close to its end has arrived
  const float reach = list_->reach().y, offset = list_->offset().y;
  how_.upArrow->setVisible(reach > 0 && (offset > kThere || first_ > 1));
  how_.downArrow->setVisible(reach > 0 && (offset < reach - kThere || more));
}

void PagedList::scrolled(ScrollEvent event) {
  showArrows();
  if (how_.onScroll) how_.onScroll(event);
  const bool bottom = event == ScrollEvent::Bottom;
  // The top counts only after show; a list begun with open has nothing above page 1.
  if (!bottom && !(event == ScrollEvent::Top && found_)) return;
  if (bottom ? more : first_ > 1) ask(bottom ? last_ + 1 : first_ - 1);
  else if (how_.onEnd) how_.onEnd(event);
}

void PagedList::forget() {
  // The destructor comes here too, perhaps when the message manager has gone.
  if (asked_ && messageManager) messageManager->cancelHandler(asked_);
  asked_ = 0;
}
}  // namespace qel
