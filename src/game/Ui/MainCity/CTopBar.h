#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/top_information.h"

namespace qel::ui {
/// The header bar of the city and of full-screen windows: what the player has, the way back, and a menu.
class CTopBar : public Screen<TopBar, config::layers::top_information> {
 public:
  explicit CTopBar(Layer& owner);

  void showAni() override { showAni(false); }
  /// Slides in, with its menu open or closed.
  void showAni(bool menuOpen);
  /// Slides out and sends "HideTopEnd", unless it is called back before.
  void hideAni();
  /// Takes the menu away for good.
  void hideMenu() override;
  /// Leaves its numbers as they are, so that they don't tell what an animation is about to show; then shows them anew.
  void hold(bool on);
  /// Chooses the menu that fits the king's level.
  void updateTopBar();

  void enter() override;
  void OnBtnClick(Button& sender) override;
  /// Opens the screen behind a button, such as "bag_btn", in place of the one that a header bar opened before.
  void addToTopBar(std::string_view button);

  config::layers::top_information& nodes() { return ui; }
  config::parts::quickMenu top_rightPanel;  // the menu in use

 private:
  struct Counter;
  std::vector<Counter> counters();
  void refresh();
  void refreshPhysical();
  void onResChanged(const Value& change);
  void openMenu(bool open);

  Ref<Layer> parent;
  bool held_ = false;
};
}  // namespace qel::ui
