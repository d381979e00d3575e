#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/Node.h"

class Canvas;

/// What fills the screen: the root of all that is shown. Dialogs and toasts are added to the running one.
class Scene : public Node {
 public:
  Scene();
};

/// Keeps the scenes and leads through each frame.
class Director {
 public:
  /// The one director of the program; tests begin with `reset`.
  static Director& get();
  /// Ends all scenes and forgets everything, as at the start.
  void reset();

  // Scenes. A change happens at the end of the frame, never inside the call.
  void push(std::unique_ptr<Scene> scene);
  void pop();
  void popToRoot();
  void replace(std::unique_ptr<Scene> scene);
  /// The scene on top, or nothing before the first.
  Scene* running() const { return stack_.empty() ? nullptr : stack_.back().get(); }
  /// The scenes from the root to the running one.
  const std::vector<std::unique_ptr<Scene>>& scenes() const { return stack_; }

  // The frame
  /// One frame: actions, ticking nodes, `onTick`, the pending scene change, removals, layout. Input came before, drawing follows.
  void frame(float seconds);
  /// Draws the running scene.
  void draw(Canvas& canvas);
  /// Called once in each frame; the updater hangs here.
  std::function<void()> onTick;
  /// The speed of actions, timelines, skeletons and scrolling, 1 to 3; updater ticks and sound don't follow it.
  float speed = 1;

  // The screen
  static constexpr Size kDesign{960, 640};
  /// Follows a window of that many pixels: the design size, with the wider or taller axis grown.
  void setWindow(int width, int height);
  Size visibleSize() const { return visible_; }
  /// World coordinates of a pixel counted from the window's upper left corner.
  Vec2 worldFromPixel(float x, float y) const;
  Touches& touches() { return touches_; }

 private:
  friend class Node;
  enum class Change { Push, Pop, PopToRoot, Replace };
  void changeScene();
  void end(std::unique_ptr<Scene> scene);
  /// Keeps a removed node until the frame ends.
  void bury(std::unique_ptr<Node> node);

  std::vector<std::unique_ptr<Scene>> stack_;
  std::vector<std::pair<Change, std::unique_ptr<Scene>>> changes_;
  std::vector<std::unique_ptr<Node>> graveyard_;
  std::vector<Ref<Node>> ticking_, acting_;
  Touches touches_;
  Size visible_ = kDesign;
  int pixelWidth_ = 960, pixelHeight_ = 640;
};
