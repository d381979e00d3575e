#pragma once
#include "layouts/parts/bubble.h"

namespace qel::ui {
class CMainCityLayer;

/// The bubble over a building that yields something: there while its store holds any, another one when it is full. A tap collects.
class CBuildGainRes {
 public:
  CBuildGainRes(CMainCityLayer& layer, int64_t entId, const config::parts::bubble& panel);
  void checkState();
  void doGain();

 private:
  enum State { Unset, Empty, Some, Full };
  State state() const;
  void updateView();

  CMainCityLayer& layer_;
  const int64_t build_entId_;
  config::parts::bubble panel_;
  State state_ = Unset;
  int64_t resType_ = 0;
};
}  // namespace qel::ui
