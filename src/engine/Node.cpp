/*
 * Keeps the tree of nodes and carries events, actions, layout marks and drawing through it. A
 * child added to a running parent hears "enter" at once; a removed one hears "exit" and "cleanup"
 * and is then handed to the Director, so it outlives the callback that removed it. Handlers may
 * change the tree on the way, so walks that send events go over a copied list and check each
 * node's parent again. Sorting by z waits until someone asks for the children.
 */
#include "engine/Node.h"

#include <algorithm>
#include <cmath>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/LayoutBox.h"
#include "engine/Log.h"

namespace {
auto placeOf(const Node& node, std::vector<std::unique_ptr<Node>>& siblings) {
  return std::find_if(siblings.begin(), siblings.end(), [&](auto& other) { return other.get() == &node; });
}
}  // namespace

Node::Node() = default;

Node::~Node() {
  // A node that was never shown, or whose parent ends without ceremony, still tells its handles.
  mark_->cleaned = mark_->gone = true;
}

void Node::adopt(std::unique_ptr<Node> child, int z) {
  Node* node = child.get();
  node->parent_ = this;
  node->z_ = z;
  // Appending keeps the order unless the last child has a higher z: after 0 and 5, another 5 fits,
  // a 3 raises the flag.
  unsorted_ = unsorted_ || (!children_.empty() && children_.back()->z_ > z);
  children_.push_back(std::move(child));
  node->placeByShare();
  // A new node starts out marked, and markLayout stops at the first marked node. Without this
  // reset the parent would never learn of its new child.
  node->needsLayout = false;
  node->markLayout();
  if (running_) {
    node->send(NodeEvent::Enter);
    // The "enter" handler may have taken the node out again, so `running_` is asked once more.
    if (node->running_ && settled_) node->send(NodeEvent::EnterTransitionFinish);
  }
}

void Node::remove() {
  if (!parent_ || leaving_) return;
  // Handlers of the events below may call remove again; this makes that call return at once.
  leaving_ = true;
  Director::get().touches().cancel(*this);
  if (running_) send(NodeEvent::Exit);
  send(NodeEvent::Cleanup);
  // The node isn't running any more after "exit", so detach doesn't send that event a second time.
  Director::get().bury(detach());
}

void Node::removeChildren() {
  for (Node* node : childList())
    if (node->parent_ == this) node->remove();
}

std::unique_ptr<Node> Node::detach() {
  if (!parent_) return nullptr;
  if (running_) {
    Director::get().touches().cancel(*this);
    send(NodeEvent::Exit);
  }
  if (!parent_) return nullptr;  // a handler has ended it
  parent_->markLayout();
  auto& siblings = parent_->children_;
  const auto place = placeOf(*this, siblings);
  // Taken out of its slot first, as erasing a filled slot would delete the node.
  auto self = std::move(*place);
  siblings.erase(place);
  parent_ = nullptr;
  return self;
}

std::vector<Node*> Node::childList() const {
  std::vector<Node*> list;
  for (auto& node : children()) list.push_back(node.get());
  return list;
}

const std::vector<std::unique_ptr<Node>>& Node::children() const {
  if (unsorted_) {
    // Has to be stable: equals keep the order of the list, which setZ and setIndex rely on.
    std::stable_sort(children_.begin(), children_.end(), [](auto& a, auto& b) { return a->z_ < b->z_; });
    unsorted_ = false;
  }
  return children_;
}

Node* Node::child(std::string_view name) const {
  for (auto& node : children())
    if (node->name_ == name) return node.get();
  // Only after all direct children have been compared, so a direct child wins over one inside a
  // nameless group.
  for (auto& node : children())
    if (node->name_.empty())
      if (Node* found = node->child(name)) return found;
  return nullptr;
}

Node* Node::find(std::string_view name) const {
  for (auto& node : children()) {
    if (node->name_ == name) return node.get();
    if (Node* found = node->find(name)) return found;
  }
  return nullptr;
}

void Node::setZ(int z) {
  z_ = z;
  if (!parent_) return;
  // To the end of the list first: among equals the last one set stands in front.
  auto& siblings = parent_->children_;
  const auto place = placeOf(*this, siblings);
  // Turns a b c into a c b when b is set; the stable sort then leaves b behind its equals in the
  // list.
  std::rotate(place, place + 1, siblings.end());
  parent_->unsorted_ = true;
}

void Node::setIndex(size_t index) {
  if (!parent_) return;
  auto& siblings = parent_->children_;
  // Brings siblings of the same z together, so that `first` and `last` enclose the whole group.
  parent_->children();  // sorts
  const auto self = placeOf(*this, siblings);
  const auto same = [this](auto& node) { return node->z_ == z_; };
  const auto first = std::find_if(siblings.begin(), siblings.end(), same), last = std::find_if_not(first, siblings.end(), same);
  // An index past the group means its last place: 9 among three becomes 2.
  const auto to = first + std::min(long(index), long(last - first) - 1);
  // The nodes between move up by one. In a b c, moving a to 2 gives b c a, and moving c to 0 gives
  // c a b.
  self < to ? std::rotate(self, self + 1, to + 1) : std::rotate(to, self, self + 1);
  parent_->markLayout();
}

void Node::setPosition(Vec2 p) {
  position_ = p;
  // A fixed position ends the share, or the parent's next change of size would overwrite it.
  if (box_) box_->share.reset();
}

void Node::setPositionFraction(Vec2 share) {
  // Without a parent the share is only kept; adopt applies it later.
  box().share = share;
  placeByShare();
}

void Node::placeByShare() {
  if (parent_ && box_ && box_->share) position_ = {parent_->size_.w * box_->share->x, parent_->size_.h * box_->share->y};
}

void Node::setSize(Size size) {
  if (size == size_) return;
  size_ = size;
  for (auto& node : children_) node->placeByShare();
  markLayout();
}

void Node::setVisible(bool visible) {
  if (visible == visible_) return;
  visible_ = visible;
  if (!visible) Director::get().touches().cancel(*this);
  markLayout();
}

bool Node::shown() const {
  for (auto node = this; node; node = node->parent_)
    if (!node->visible_) return false;
  return true;
}

Affine Node::toParent() const {
  const Vec2 origin{anchor_.x * size_.w, anchor_.y * size_.h};
  Affine turned{scale_.x, 0, 0, scale_.y, 0, 0};
  if (rotation_ != 0) {
    // Sine and cosine count against the clock, rotation_ with it, hence the minus: 90 degrees
    // become about -1.57.
    const float angle = -rotation_ * float(M_PI) / 180, c = std::cos(angle), s = std::sin(angle);
    turned = Affine{c, s, -s, c, 0, 0} * turned;
  }
  // Finds where the lower left corner must go for the anchor to land on position_. Size 100 x 40,
  // anchor in the middle, scale 2 and position 300, 200 give a corner offset of -100, -40, so the
  // translation is 200, 160.
  const Vec2 corner = turned * (origin * -1);
  turned.tx = position_.x + corner.x;
  turned.ty = position_.y + corner.y;
  return turned;
}

Affine Node::toWorld() const { return parent_ ? parent_->toWorld() * toParent() : toParent(); }

void Node::setTouchHandler(std::function<bool(TouchPhase, const Touch&)> handler) {
  touchHandler_ = std::move(handler);
  touch_.on = bool(touchHandler_);
}

void Node::setFingersHandler(std::function<void(TouchPhase, const std::vector<Touch>&)> handler) { fingersHandler_ = std::move(handler); }

bool Node::hit(Vec2 p) const { return Rect{0, 0, size_.w, size_.h}.contains(p); }

bool Node::onTouch(TouchPhase phase, const Touch& touch) {
  const auto handler = touchHandler_;  // it may replace itself
  return handler ? handler(phase, touch) : true;
}

void Node::run(Action action, int tag) {
  auto& acting = Director::get().acting_;  // still has it if its last action has only just ended
  if (actions_.empty() && std::find(acting.begin(), acting.end(), this) == acting.end()) acting.push_back(this);
  actions_.push_back({tag, action.plan().start()});
}

void Node::stopActions() {
  // The list is emptied before any stop is called, so an action started by a stop lands in the new
  // list and keeps running.
  const auto stopped = std::move(actions_);
  actions_.clear();
  for (auto& action : stopped) action.run->stop(*this);
}

void Node::stopAction(int tag) {
  auto place = std::find_if(actions_.begin(), actions_.end(), [tag](auto& action) { return action.tag == tag; });
  if (place == actions_.end()) return;
  // Holds the run beyond the erase, since stop is called only when the list no longer has it.
  const auto run = place->run;
  actions_.erase(place);
  run->stop(*this);
}

void Node::stepActions(float seconds) {
  const auto now = actions_;  // what is started meanwhile waits for the next frame
  for (auto& action : now) {
    const auto same = [&](auto& other) { return other.run == action.run; };
    // An earlier action of this frame may have stopped this one; then it must not step again.
    if (std::none_of(actions_.begin(), actions_.end(), same)) continue;
    bool ended = true;  // an action that fails ends
    guarded("action", [&] { ended = action.run->step(*this, seconds) >= 0; });
    // Searched by its run and not by place, because the step may have changed the list. A step
    // below 0 means it goes on.
    if (ended) std::erase_if(actions_, same);
  }
}

void Node::onNodeEvent(NodeEvent) {}

/// Parents hear an event before their children.
void Node::send(NodeEvent event) {
  // The flags change before the handler is called, so it sees the new state, and children it adds
  // are treated accordingly.
  if (event == NodeEvent::Enter) running_ = true;
  if (event == NodeEvent::EnterTransitionFinish) settled_ = true;
  if (event == NodeEvent::Exit) running_ = settled_ = false;
  guarded("node event", [&] { onNodeEvent(event); });
  // Children added or removed by the handlers on the way heard it already.
  const auto heard = [event](Node& node) {
    // "Cleanup" has no flag and gives false here, so it goes to each child still attached.
    return event == NodeEvent::Enter ? node.running_ : event == NodeEvent::Exit ? !node.running_ : event == NodeEvent::EnterTransitionFinish && node.settled_;
  };
  for (Node* node : childList())
    if (node->parent_ == this && !heard(*node)) node->send(event);
  if (event == NodeEvent::Cleanup) {
    // Children have been cleaned up by now. The mark and the life end before the actions stop, so
    // whatever a stop calls finds this node already ended.
    mark_->cleaned = true;
    life_.end();
    stopActions();
  }
}

void Node::setTicking(bool on) {
  auto& list = Director::get().ticking_;
  // `ticking_` tells whether the node is in the list, which keeps it from being entered twice.
  if (on && !ticking_) list.push_back(this);
  if (!on && ticking_) std::erase_if(list, [this](auto& node) { return node == this; });
  ticking_ = on;
}

void Node::tick(float) {}
void Node::draw(Canvas&) {}

void Node::drawAll(Canvas& canvas) {
  // Leaves out the whole branch, children included.
  if (!visible_ || !drawn_ || outOfView_ || color_.a == 0) return;
  canvas.enter(toParent(), color_);
  if (clipping_) canvas.clip({0, 0, size_.w, size_.h});
  auto& all = children();
  size_t i = 0;
  // The list is sorted, so this stops at the first z of 0 or more. With -1, 0 and 2, the -1 is
  // drawn, then the own picture, then the others.
  for (; i < all.size() && all[i]->z_ < 0; i++) all[i]->drawAll(canvas);
  if (!program_.empty()) canvas.program(program_);
  guarded("drawing", [&] { draw(canvas); });
  // Set back before the children in front are drawn: the program is for the own picture alone.
  if (!program_.empty()) canvas.program("");
  for (; i < all.size(); i++) all[i]->drawAll(canvas);
  if (clipping_) canvas.unclip();
  canvas.leave();
}

LayoutBox& Node::box() {
  if (!box_) box_ = std::make_unique<LayoutBox>();
  return *box_;
}

void Node::markLayout() {
  // Stops at a node already marked, relying on those above it being marked too.
  for (auto node = this; node && !node->needsLayout; node = node->parent_) node->needsLayout = true;
}

std::unique_ptr<Node> Node::blank() const { return make<Node>(); }

void Node::copyLooks(const Node& from) {
  name_ = from.name_;
  program_ = from.program_;
  tag = from.tag;
  position_ = from.position_;
  anchor_ = from.anchor_;
  scale_ = from.scale_;
  size_ = from.size_;
  rotation_ = from.rotation_;
  color_ = from.color_;
  visible_ = from.visible_;
  clipping_ = from.clipping_;
  touch_ = from.touch_;
  if (from.box_) box_ = std::make_unique<LayoutBox>(*from.box_);
}

std::unique_ptr<Node> Node::copy() const {
  auto twin = blank();
  twin->copyLooks(*this);
  // copyLooks leaves z out, so it is handed on here; the topmost copy keeps 0.
  for (auto& node : children()) twin->adopt(node->copy(), node->z_);
  return twin;
}
