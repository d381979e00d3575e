#pragma once
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/GoldHud.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_UI_Layer.h"

namespace qel::ui {
/// The gold-mine scene: the map of a mining area to drag and to zoom, under its head-up display. All windows of the contest are its
/// children, found by `opened<T>`.
class CGoldMineLayer : public Screen<Layer, config::ui::goldMine::Golden_UI_Layer> {
 public:
  CGoldMineLayer();
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override { hud.OnBtnClick(sender); }
  /// The small map turns yellow while it is pressed.
  void onPress(Button& sender, TouchPhase phase) override;

  /// Brings a point, or a place of the map, to the middle of the screen.
  void jumpToBase(int64_t pointId) { jumpToPos(map->getTileCenterPosById(pointId)); }
  void jumpToPos(Vec2 pos);
  /// Moves the map by a drag, unless that leads out of its bounds.
  void checkBoundary(Vec2 delta);
  /// Colours the mines on the head-up display's map by who collects there.
  void refreshMinimapColor();

  // The guide's script, played in the newcomers' area
  /// Three lords of the computer settle around the player.
  void buildFresh();
  /// Plays a step: the one whose turn it is, or the given one. `advance` makes it the turn of the next.
  void testFresh(std::optional<int> step = {}, bool advance = true);
  /// An army's countdown has run out, which may be what the script waits for.
  void onArmyArrived(int64_t armyType);

  Ref<CGoldMap> map;

 private:
  void onFingers(TouchPhase phase, const std::vector<Touch>& down);
  void refreshMinimap(Vec2 pos);
  int64_t firstPoint() const;
  Node& smallMap();
  GoldHud hud{*this, ui};
  std::optional<int> countStep_;  // of the guide's script, once it plays
};
}  // namespace qel::ui
