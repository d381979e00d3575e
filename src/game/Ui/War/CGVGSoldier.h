#pragma once
#include <optional>

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CCityWarData.h"
#include "layouts/parts/warPlate.h"

namespace qel::ui {
class CGVGCombatMap;
class CGVGFortress;

/// A participant of the war on its map: a figure that marches and strikes, with a plate over it. He ends with his nodes.
class CGVGSoldier {
 public:
  CGVGSoldier(std::shared_ptr<data::CGVGWarUnitData> unit, CGVGCombatMap& map);
  ~CGVGSoldier();
  CGVGSoldier(const CGVGSoldier&) = delete;

  const std::shared_ptr<data::CGVGWarUnitData> data;

  /// Makes figure and plate and puts them where his record says.
  void initRefresh();
  void refresh();
  /// Shows or hides him, by who holds the fortresses around him.
  void refreshShow();
  void refreshHpBar();
  /// Fills a plate with his troop and his name.
  void refreshCaptainPanelInfo(const config::parts::warPlate& panel) const;
  /// Takes what a push tells of him; the rest stays.
  void fill(const Value& unit);

  // Pushes
  void doMove(const Value& body);
  void doMoveArrive(const Value& body);
  void doTransFoodMsg(const Value& body);

  /// Goes on with a march; called once a frame.
  void step(int64_t now);
  void attack(int direction);
  /// Stands there, in front of what has a lower z.
  void placeAt(Vec2 place, int z);
  void show(bool visible);
  void showName(bool visible);
  bool isVisible() const { return figure_ && figure_->visible(); }
  Vec2 getMyPosition() const { return figure_->position(); }
  /// Blinks after a while, then calls; an end that he doesn't live to see is never called.
  void blink(float after, float seconds, int times, std::function<void()> ended);
  void showChatBubble(const Value& line);
  /// Puts a picture behind his plate, in place of the last one.
  void setMarker(const std::string& picture);
  /// His head falls where he was beaten as a defender.
  void deadAtFortress(CGVGFortress& fortress) const;
  /// A large picture of a head.
  static std::unique_ptr<Node> getMeHeadNode();

  bool isMe() const;
  bool isMyGroup() const;
  bool isCaptain() const;
  bool isWatching() const { return data->isWatch != 0; }
  bool isMoving() const { return data->fortressId == 0; }
  bool isMoveCDing() const;
  bool bAlive() const;
  void reliveRightNow() { data->reliveCd = 0; }

  /// Percent by which he is faster; 0 for none. The last one counts.
  int64_t speedBuff = 0;

 private:
  void doMyMove(bool resume);
  void place(Vec2 at);

  CGVGCombatMap& map_;
  Ref<Skeleton> figure_;
  Ref<Node> plate_;  // over all figures
  std::optional<config::parts::warPlate> info_;
  struct March {
    Vec2 from, to;
    int64_t end;
    double span;
  };
  std::optional<March> march_;
};
}  // namespace qel::ui
