/*
 * Keeps the stack of scenes and drives the top one frame by frame. Changes of scene are only
 * queued when asked for and made late in `frame`, after actions, ticks and the updater, so no
 * scene goes while these loops run. Ended scenes and buried nodes wait in the graveyard until
 * after that, and the layout comes last, ready for `draw`.
 */
#include "engine/Director.h"

#include "engine/LayoutBox.h"
#include "engine/Log.h"

Scene::Scene() { setAnchor({0, 0}); }

Director& Director::get() {
  static Director director;
  return director;
}

void Director::reset() {
  changes_.clear();
  while (!stack_.empty()) {
    auto scene = std::move(stack_.back());
    stack_.pop_back();
    end(std::move(scene));
  }
  while (!graveyard_.empty()) const auto gone = std::exchange(graveyard_, {});  // their ends may bring more
  ticking_.clear();
  acting_.clear();
  touches_ = {};
  onTick = nullptr;
  speed = 1;
  setWindow(int(kDesign.w), int(kDesign.h));
}

void Director::push(std::unique_ptr<Scene> scene) { changes_.push_back({Change::Push, std::move(scene)}); }
void Director::pop() { changes_.push_back({Change::Pop, nullptr}); }
void Director::popToRoot() { changes_.push_back({Change::PopToRoot, nullptr}); }
void Director::replace(std::unique_ptr<Scene> scene) { changes_.push_back({Change::Replace, std::move(scene)}); }

void Director::end(std::unique_ptr<Scene> scene) {
  touches_.cancel(*scene);
  if (scene->running_) scene->send(NodeEvent::Exit);
  scene->send(NodeEvent::Cleanup);
  bury(std::move(scene));
}

/// Makes all changes asked for in their order; only what lies on top after the last one enters.
void Director::changeScene() {
  // Taken out first, so that changes asked for by the events below wait for the next frame.
  auto changes = std::exchange(changes_, {});
  std::vector<std::unique_ptr<Scene>> dropped;
  const auto drop = [&](size_t keep) {
    for (; stack_.size() > keep; stack_.pop_back()) dropped.push_back(std::move(stack_.back()));
  };
  Scene* const old = running();
  // With A, B and C on the stack, PopToRoot and then Replace by D drops C, B and A; D alone
  // enters.
  for (auto& [change, scene] : changes) {
    if (change == Change::PopToRoot) drop(1);
    if ((change == Change::Pop || change == Change::Replace) && !stack_.empty()) drop(stack_.size() - 1);
    if (scene) stack_.push_back(std::move(scene));
  }
  // The old top leaves before the new one enters. If it is merely covered, it gets Exit but no
  // Cleanup.
  if (old && old != running() && old->running_) {
    touches_.cancel(*old);
    old->send(NodeEvent::Exit);
  }
  for (auto& scene : dropped) end(std::move(scene));
  if (!running() || running()->running_) return;
  Scene& top = *running();
  top.setSize(visible_);
  top.send(NodeEvent::Enter);
  top.send(NodeEvent::EnterTransitionFinish);
}

void Director::frame(float seconds) {
  seconds *= speed;
  touches_.frame();
  // A copy, since an action may start others and so change the list; those begin with the next
  // frame.
  const auto acting = acting_;
  for (auto& node : acting)
    if (node && node->running()) node->stepActions(seconds);
  std::erase_if(acting_, [](auto& node) { return !node || node->actionCount() == 0; });
  const auto ticking = ticking_;
  for (auto& node : ticking)
    if (node && node->running() && node->ticking_) guarded("tick", [&] { node->tick(seconds); });
  std::erase_if(ticking_, [](auto& node) { return !node; });
  if (onTick) guarded("updater", onTick);
  changeScene();
  while (!graveyard_.empty()) const auto gone = std::exchange(graveyard_, {});
  if (running()) arrange(*running());
}

void Director::draw(Canvas& canvas) {
  if (running()) running()->drawAll(canvas);
}

void Director::bury(std::unique_ptr<Node> node) { graveyard_.push_back(std::move(node)); }

void Director::setWindow(int width, int height) {
  pixelWidth_ = std::max(width, 1);
  pixelHeight_ = std::max(height, 1);
  const float ratio = float(pixelHeight_) / float(pixelWidth_);
  // The view never gets smaller than the design's shorter fit: a window of 1000 by 1000 keeps the
  // design's width and takes the same for its height, one of 2000 by 1000 keeps the design's
  // height and is twice as wide.
  visible_ = ratio > 0.6667f ? Size{kDesign.w, kDesign.w * ratio} : Size{kDesign.h / ratio, kDesign.h};
  for (auto& scene : stack_) scene->setSize(visible_), arrange(*scene);
}

// Pixels count down from the top, the world up from the bottom: pixel row 0 is at `visible_.h`.
Vec2 Director::worldFromPixel(float x, float y) const { return {x * visible_.w / float(pixelWidth_), visible_.h - y * visible_.h / float(pixelHeight_)}; }
