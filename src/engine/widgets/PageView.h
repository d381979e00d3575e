#pragma once
#include "engine/widgets/ScrollView.h"

/// Pages side by side, each as large as the view, of which it shows one.
class PageView : public ScrollView {
 public:
  explicit PageView(Direction direction = Direction::Horizontal) : ScrollView(direction) { setBounce(true); }
  /// Adds a page at the end.
  template <class T> Ref<T> append(std::unique_ptr<T> page) {
    const Ref<T> added = inner().add(std::move(page));
    sizePages();
    return added;
  }
  size_t count() { return inner().children().size(); }
  /// The page that is shown, or to which it is turning.
  int page() const { return page_; }
  /// Turns to a page, or shows it at once.
  void turnTo(int page, bool atOnce = false);
  /// Called when another page has come to be shown, by a finger or by `turnTo`.
  void setTurnHandler(std::function<void(int page)> handler) { turned_ = std::move(handler); }
  void setSize(Size size) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<PageView>(direction()); }
  Vec2 restingPlace(Vec2 offset) override;

 private:
  void sizePages();
  void show(int page);
  Vec2 placeOf(int page) const;
  int page_ = 0;
  std::function<void(int)> turned_;
};
