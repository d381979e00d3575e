#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Geometry.h"
#include "engine/Life.h"
#include "engine/Ref.h"
#include "engine/Touch.h"

class Canvas;
struct LayoutBox;

enum class NodeEvent { Enter, EnterTransitionFinish, Exit, Cleanup };

/// Makes a node that is not in the tree yet: `parent->add(make<Text>("你好"))`.
template <class T, class... Args> std::unique_ptr<T> make(Args&&... args) { return std::make_unique<T>(std::forward<Args>(args)...); }

/// A thing on the screen. A parent owns its children; everybody else holds them by Ref.
/// Removal is safe inside any callback of any node: the memory lives until the frame ends.
class Node {
 public:
  Node();
  virtual ~Node();
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;

  // The tree
  /// Adds a child in front of those with the same or a lower z; below 0 it is drawn behind the parent's own picture.
  template <class T> Ref<T> add(std::unique_ptr<T> child, int z = 0, std::string_view name = {}) {
    T* node = child.get();
    if (!name.empty()) node->setName(std::string(name));
    adopt(std::move(child), z);
    return Ref<T>(node);
  }
  /// Ends this node: "exit" and "cleanup" while still attached, then it is gone for its parent.
  void remove();
  void removeChildren();
  /// Takes the node out without ending it, to be added elsewhere.
  std::unique_ptr<Node> detach();
  Node* parent() const { return parent_; }
  /// The children in drawing order. Hold what you need by Ref before calling out: the list may change.
  const std::vector<std::unique_ptr<Node>>& children() const;
  /// The children as they are now, for walks that call out: those that left meanwhile have another parent.
  std::vector<Node*> childList() const;
  /// The child of that name; children without a name are looked through.
  Node* child(std::string_view name) const;
  /// The first node of that name anywhere below.
  Node* find(std::string_view name) const;
  void setZ(int z);
  int z() const { return z_; }
  /// Moves it to that place among its siblings of the same z, counted from 0.
  void setIndex(size_t index);

  // What it is called
  const std::string& name() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }
  int64_t tag = 0;  // room for a server's id

  // Where it is
  Vec2 position() const { return position_; }
  void setPosition(Vec2 p);
  /// The position as a share of the parent's size; holds when the parent changes its size.
  void setPositionFraction(Vec2 share);
  Size size() const { return size_; }
  virtual void setSize(Size size);
  Vec2 anchor() const { return anchor_; }
  void setAnchor(Vec2 anchor) { anchor_ = anchor; }
  float scaleX() const { return scale_.x; }
  float scaleY() const { return scale_.y; }
  void setScale(float both) { scale_ = {both, both}; }
  void setScale(float x, float y) { scale_ = {x, y}; }
  float rotation() const { return rotation_; }
  /// Degrees, clockwise.
  void setRotation(float degrees) { rotation_ = degrees; }

  // How it looks
  bool visible() const { return visible_; }
  virtual void setVisible(bool visible);
  /// True if it and all above it are visible.
  bool shown() const;
  uint8_t opacity() const { return color_.a; }
  void setOpacity(uint8_t opacity) { color_.a = opacity; }
  Color color() const { return color_; }
  void setColor(Color tint) { color_ = {tint.r, tint.g, tint.b, color_.a}; }
  /// Leaves the node undrawn without hiding it, as blinking does; touches still reach it.
  void setDrawn(bool drawn) { drawn_ = drawn; }
  bool drawn() const { return drawn_; }
  /// Says that no part of it can be seen, so that drawing skips it; set by what scrolls it.
  void setOutOfView(bool out) { outOfView_ = out; }
  /// Cuts off what its children draw outside of its size, and their touches.
  void setClipping(bool clip) { clipping_ = clip; }
  bool clipping() const { return clipping_; }
  /// The GPU program that draws this node's own picture, by name; "" is the ordinary one.
  void setProgram(std::string name) { program_ = std::move(name); }
  const std::string& program() const { return program_; }

  // Coordinates
  /// From this node's space (0, 0 is its lower left corner) to its parent's.
  Affine toParent() const;
  Affine toWorld() const;
  Vec2 worldFromNode(Vec2 p) const { return toWorld() * p; }
  Vec2 nodeFromWorld(Vec2 p) const { return toWorld().inverted() * p; }
  /// The upright box around it in its parent's space.
  Rect boundingBox() const { return toParent().around({0, 0, size_.w, size_.h}); }
  Rect worldBox() const { return toWorld().around({0, 0, size_.w, size_.h}); }

  // Touch
  /// Says whether and how touches reach this node.
  void setTouch(TouchRule rule) { touch_ = rule; }
  void setTouchEnabled(bool on) { touch_.on = on; }
  const TouchRule& touch() const { return touch_; }
  /// Is asked with "began" and claims the touch by true; gets the rest of a claimed touch. In place of overriding `onTouch`.
  void setTouchHandler(std::function<bool(TouchPhase, const Touch&)> handler);
  /// Gets every free finger on the screen: all that are down, and what happened to them.
  void setFingersHandler(std::function<void(TouchPhase, const std::vector<Touch>& down)> handler);
  /// True if a touch at that place of this node's space is on it; a shape may be finer than the box.
  virtual bool hit(Vec2 p) const;
  /// What a touch does here; without a handler it is claimed and nothing happens.
  virtual bool onTouch(TouchPhase phase, const Touch& touch);

  /// The mouse wheel was turned over it by so many notches, up counts above 0; true if it has done something with them.
  virtual bool onWheel(float /*notches*/) { return false; }

  // Actions
  /// Starts an action; it waits while the node isn't on the running scene.
  void run(Action action, int tag = 0);
  void stopActions();
  void stopAction(int tag);
  size_t actionCount() const { return actions_.size(); }

  // Life
  /// True between "enter" and "exit".
  bool running() const { return running_; }
  const std::shared_ptr<NodeMark>& mark() const { return mark_; }
  /// Guards callbacks that hold `this`; ends at clean-up.
  const Life& life() const { return life_; }
  /// Called with every event of the node's life; an override calls the base's first.
  virtual void onNodeEvent(NodeEvent event);
  /// Asks for `tick` once a frame while running.
  void setTicking(bool on);
  /// One frame of `seconds`, game speed included; only after setTicking(true).
  virtual void tick(float seconds);
  /// Draws this node's own picture; the canvas stands in this node's space, colour and opacity.
  virtual void draw(Canvas& canvas);
  /// A node with the same looks, names, sizes and children, without handlers.
  std::unique_ptr<Node> copy() const;

  // Layout
  /// How rows, columns and screens place this node; made on first use.
  LayoutBox& box();
  const LayoutBox* boxIfAny() const { return box_.get(); }
  /// Asks for a new layout of this node and of those above it before the next drawing.
  void markLayout();
  /// True while this node or one below waits for a new layout; `arrange` clears it.
  bool needsLayout = true;
  /// Says how wide the place of a node is that finds its own height, such as a text that wraps.
  virtual void setRoom(float) {}
  /// Called when what lies at and below this node has been laid out anew.
  virtual void onLayout() {}

 protected:
  /// A new node of the same class, for `copy`; every class that can stand in a layout file overrides it.
  virtual std::unique_ptr<Node> blank() const;
  /// Takes over the looks of another node of the same class; an override calls the base's first.
  virtual void copyLooks(const Node& from);

 private:
  friend class Director;
  friend class Touches;
  void adopt(std::unique_ptr<Node> child, int z);
  void send(NodeEvent event);
  void stepActions(float seconds);
  void drawAll(Canvas& canvas);
  void placeByShare();

  struct Running {
    int tag;
    std::shared_ptr<ActionRun> run;
  };

  Node* parent_ = nullptr;
  mutable std::vector<std::unique_ptr<Node>> children_;
  mutable bool unsorted_ = false;
  std::string name_, program_;
  int z_ = 0;
  Vec2 position_, anchor_{0.5f, 0.5f}, scale_{1, 1};
  Size size_;
  float rotation_ = 0;
  Color color_;
  bool visible_ = true, drawn_ = true, outOfView_ = false, clipping_ = false, running_ = false, settled_ = false, ticking_ = false, leaving_ = false;
  TouchRule touch_;
  std::function<bool(TouchPhase, const Touch&)> touchHandler_;
  std::function<void(TouchPhase, const std::vector<Touch>&)> fingersHandler_;
  std::vector<Running> actions_;
  std::unique_ptr<LayoutBox> box_;
  std::shared_ptr<NodeMark> mark_ = std::make_shared<NodeMark>();
  Life life_;
};
