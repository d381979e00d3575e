#pragma once
#include "engine/widgets/Text.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/popWndTest.h"

namespace qel::ui {
/// Shows developers what the messages of buildings and bag bring. Nothing in the game opens it.
class CPopWndTestLayer : public Screen<Layer, config::layers::popWndTest> {
 public:
  CPopWndTestLayer();
  void OnBtnClick(Button& sender) override;

 private:
  /// Writes a line at that share of the height, in place of what the last message wrote there.
  void write(Ref<Text>& line, const std::string& text, float height);

  Ref<Text> building_, level_;
};
}  // namespace qel::ui
