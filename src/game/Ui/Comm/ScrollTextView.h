#pragma once
#include "engine/widgets/ScrollView.h"
#include "game/Ui/Comm/Simply.h"

namespace qel::ui {
/// A long text to scroll through: the text "info" in a scroll view, which grows with it and keeps its margins.
class ScrollTextView {
 public:
  explicit ScrollTextView(ScrollView& scrollTextPanel) : simplyText_(Ref<Node>(scrollTextPanel.find("info")).as<Text>()) {}
  void setString(const std::string& text) { simplyText_.setString(text); }

 private:
  Simply simplyText_;
};
}  // namespace qel::ui
