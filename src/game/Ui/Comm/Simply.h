#pragma once
#include "engine/LayoutBox.h"
#include "engine/Words.h"
#include "engine/widgets/Text.h"

namespace qel::ui {
/// Plain words over several lines in a text of a layout; "\n" written out breaks a line, too.
class Simply {
 public:
  explicit Simply(const Ref<Text>& uitext) : uitext_(uitext) {
    if (!uitext->wrap() && !(uitext->boxIfAny() && uitext->box().wraps)) uitext->setWrap(uitext->size().w);
  }
  void setString(const std::string& text) { uitext_->setText(replaced(text, "\\n", "\n")); }
  Size getContentSize() const { return uitext_->size(); }
  void setContentSize(Size size) { uitext_->setSize(size); }

 private:
  Ref<Text> uitext_;
};
}  // namespace qel::ui
