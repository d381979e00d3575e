#pragma once
#include <map>
#include <vector>

#include "engine/Node.h"
#include "game/Tools/Table.h"
#include "game/Tools/Updater.h"

/// A cell of the world laid out as a grid of 5 by 5 (GridConfig.tsv): it loads the city of its row and, a little later, the surface
/// over it. Whoever holds the cells places them and sets `cityView` and `fiefView`, which get the presses of the city's buttons.
class CBigMapMapCell {
 public:
  CBigMapMapCell();
  ~CBigMapMapCell() { onCleanup(); }

  /// Shows the city of that cell, at once or after so many frames. There is no cell 0.
  void reset(int64_t gridId, int delay = 0);
  int64_t getGridId() const { return gridId_; }
  const Row& getGridConfig() const { return config_; }
  /// The cells around it, clockwise from above; 0 beyond the edge.
  std::vector<int64_t> getPosNetsConfig() const { return config_.ids("posNet"); }
  /// Its nodes, which are free to be added anywhere as long as the cell lives.
  const Ref<Node>& getMapNode() const { return mapNode_; }
  std::unique_ptr<Node> takeMapNode() { return std::move(made_); }
  /// True while it lies in the middle of the screen.
  bool isWorkingMapNow() const;

  // Its neighbours by direction: "up", "up_right", ..., as they lie when they are filed
  void setMapAround(const std::string& direction, CBigMapMapCell* cell) { around_[direction] = cell; }
  CBigMapMapCell* getMapAround(const std::string& direction) const;
  void clearMapAround() { around_.clear(); }
  /// Files the neighbours anew after cells were moved.
  void refreshAround();

  /// Forgets what it still wanted to load.
  void onCleanup();

  std::function<void(Node& button)> cityView, fiefView;

 private:
  void resetMap();
  void addSurface();

  int64_t gridId_ = 0;
  Row config_;
  std::unique_ptr<Node> made_;
  Ref<Node> mapNode_, map_;
  std::map<std::string, CBigMapMapCell*> around_;
  std::vector<Ticker> pending_;
};
