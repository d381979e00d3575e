#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/smithy.h"

namespace qel::ui {
class CSmithyLayer;

/// A tab of the smithy: fills its panel and takes the presses in it. It lives as long as the screen.
class SmithyTab {
 public:
  explicit SmithyTab(CSmithyLayer& smithy) : smithy(smithy) {}
  virtual ~SmithyTab() = default;
  /// Draws all anew; what was chosen is gone where it may not be there any more.
  virtual void refresh() = 0;
  virtual void OnBtnClick(Button& sender) = 0;

 protected:
  CSmithyLayer& smithy;
};

/// The smithy: strengthens what heroes wear, makes equipment of fragments, takes it apart and melts it back.
class CSmithyLayer : public Screen<HideMainUIPopWnd, config::layers::smithy> {
 public:
  /// Says what is missing while the smithy is shut.
  static Created<Layer> createLayer();
  CSmithyLayer();

  void enter() override;
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;
  /// The bag has changed: the tab that shows is drawn anew in this frame, the others when they are next shown.
  void refreshSoon();

 private:
  struct Tab {
    Ref<Button> button;
    Ref<Node> panel;
    std::unique_ptr<SmithyTab> content;
    bool due = true;
  };
  void show(size_t tab);
  std::vector<Tab> tabs_;
  size_t tab_ = 0;
};
}  // namespace qel::ui
