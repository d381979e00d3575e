#pragma once
#include "engine/widgets/ListView.h"

/// Pages side by side, each as large as the view, of which it shows one.
class PageView : public ListView {
 public:
  explicit PageView(Direction direction = Direction::Horizontal) : ListView(direction) {}
  /// The page that is shown, or to which it is turning.
  int page() const { return page_; }
  /// Turns to a page, or shows it at once.
  void turnTo(int page, bool atOnce = false);
  void setSize(Size size) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<PageView>(direction()); }
  Vec2 restingPlace(Vec2 offset) override;
  Node& insertNode(size_t index, std::unique_ptr<Node> page) override;

 private:
  void sizePages();
  Vec2 placeOf(int page) const;
  int page_ = 0;
};
