#pragma once
#include <array>
#include <map>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/gvgCombatMap.h"

namespace qel::ui {
class CGVGCombat;
class CGVGFortressInfoCheck;
class CGVGFortressInfoRecord;
class CGVGFortressMenu;
class GVGFortressInfoIntroduction;

/// The battlefield under the war's head-up display: fortresses, soldiers and the ways open to the player. A tap on a fortress opens its
/// menu, or before the battle its description.
class CGVGCombatMap : public Screen<Layer, config::ui::gvgCombat::gvgCombatMap> {
 public:
  explicit CGVGCombatMap(CGVGCombat& combat);
  void enter() override { jumpScrollMap(); }
  /// Shows where the player's side begins.
  void jumpScrollMap();
  void OnBtnClick(Button& sender) override;

  // For the battle
  bool has(int64_t fortressId) const { return fortresses_.contains(fortressId); }
  const config::parts::warFortress& fortress(int64_t id) const { return fortresses_.at(id).ui; }
  /// The twelve places around a fortress.
  const std::array<Vec2, 12>& standPoints(int64_t id) const { return fortresses_.at(id).stands; }
  /// Where figures stand, among the buildings.
  Node& modelPanel() { return *ui.bkgPanel.worldMapScrollView.mapbkg.modelPanel; }
  /// New plates, over all figures unless put elsewhere: of others, and of the player.
  config::parts::warPlate getModelInfoPanel() { return getModelInfoPanel(*plates()); }
  config::parts::warPlate getModelInfoPanel(Node& parent) { return bound::add(parent, plates().elsePanel); }
  auto getMeModelInfoPanel(Node& parent) { return bound::add(parent, plates().MEPanel); }
  auto getMeModelInfoPanel() { return getMeModelInfoPanel(*plates()); }
  /// What a soldier says in the chat, for a while.
  void addChatBubble(Node& speaker, Vec2 at, const Value& line);

  void refreshBeAdvanceEntryUi(bool beforeStart);
  /// Shows a way that the player can go, with its slope and time.
  void drawLines(int64_t from, int64_t to, const std::string& label);
  void clearLines();

  void jumpTo(Vec2 point);
  /// Scrolls to that share of the map's height.
  void scrollTo(float percent);
  void showFortressInfoCheck(int64_t id);
  void showFortressInfoRecord(int64_t id);
  void showFortressInfoIntroduction(int64_t id);
  void updateFortressMenu();

 private:
  struct Fortress {
    config::parts::warFortress ui;
    Ref<Button> button;
    std::array<Vec2, 12> stands;
  };
  struct Bubble {
    Ref<Node> node, speaker;
    Vec2 at;  // in the speaker
  };
  void openMenu(int64_t id);
  void placeBubbles();
  decltype(ui.bkgPanel.worldMapScrollView.mapbkg.playerPanel)& plates() { return ui.bkgPanel.worldMapScrollView.mapbkg.playerPanel; }

  CGVGCombat& combat_;
  std::map<int64_t, Fortress> fortresses_;
  std::vector<Ref<Node>> lines_;
  std::vector<Bubble> bubbles_;
  Ref<CGVGFortressMenu> fortressMenu_;
  Ref<CGVGFortressInfoCheck> fortressInfoCheck_;
  Ref<CGVGFortressInfoRecord> fortressInfoRecord_;
  Ref<GVGFortressInfoIntroduction> fortressInfoIntroduction_;
};
}  // namespace qel::ui
