#pragma once
#include "engine/LayoutBox.h"
#include "engine/widgets/Text.h"

namespace qel::ui {
/// Plain words over several lines in a text of a layout; "\n" written out breaks a line, too.
class Simply {
 public:
  explicit Simply(const Ref<Text>& uitext) : uitext_(uitext) {
    if (!uitext->wrap() && !(uitext->boxIfAny() && uitext->box().wraps)) uitext->setWrap(uitext->size().w);
  }
  void setString(std::string text) {
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos;) text.replace(at, 2, "\n");
    uitext_->setText(std::move(text));
  }
  Size getContentSize() const { return uitext_->size(); }
  void setContentSize(Size size) { uitext_->setSize(size); }

 private:
  Ref<Text> uitext_;
};
}  // namespace qel::ui
