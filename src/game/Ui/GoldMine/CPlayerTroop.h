#pragma once
#include <memory>
#include <optional>

#include "engine/widgets/Bar.h"
#include "engine/widgets/Text.h"
#include "game/Data/CGoldWarData.h"
#include "game/Ui/GoldMine/GoldConstants.h"

namespace qel::ui {
class CGoldPlayer;

/// An army on the contest's map. On the march it is a walking figure with a title and a line to where it goes; the server's times
/// say where it is. Figure and title are made when they first come into view.
class CPlayerTroop {
 public:
  explicit CPlayerTroop(std::shared_ptr<data::CGoldMineUserArmyData> record) : data(std::move(record)) {}
  ~CPlayerTroop() { clear(); }
  /// Shows the march that the record tells of, or nothing.
  void refresh();
  /// The server tells something new of it.
  void updateData(const Value& army);
  /// Some minutes of its march were bought.
  void doArmyFaster();
  /// Takes it off the map.
  void clear();
  /// A step of the march; `seen` is the part of the map in view, nothing while armies aren't drawn.
  void march(int64_t nowMs, const std::optional<Rect>& seen);

  bool isMarching() const { return data->status == GOLD::ARMY_STATUS::MARCH && data->startTime.given(); }
  /// Where it is on the map; nothing unless it marches.
  std::optional<Vec2> getPos() const;
  std::shared_ptr<CGoldPlayer> getOwnerUser() const;
  /// Milliseconds gained by speeding up.
  int64_t getFastTime() const { return data->fastTime; }
  /// A value of `TroopMoveToType`.
  int getMoveType() const;
  /// Opens the panel that speeds it up or calls it back.
  void clickPanel();

  const std::shared_ptr<data::CGoldMineUserArmyData> data;

 private:
  int64_t leftMs(int64_t nowMs) const;
  void makePanel();
  void stackPlates();
  Vec2 from_, to_;
  int line_ = 0;
  float lower_ = 0;  // how much its plate hangs below the usual place
  Ref<Node> panel_, titlePanel_;
  Ref<Text> time_;
  Ref<Bar> loadingBar_;
  int64_t shownSeconds_ = -1;
  Life life_;
};
}  // namespace qel::ui
