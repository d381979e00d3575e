#pragma once
#include <functional>

#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/UiBase/Rows.h"

class Skeleton;
namespace data {
struct CHeroInfo;
}

namespace qel::ui {
/// The player's heroes down the side of a screen, the chosen one in a running light.
class HeroHeads {
 public:
  HeroHeads(const Ref<ListView>& list, const HeroCell& cell) : list_(list), cells_(list, cell) {}
  /// Shows them all; `redPoint` says who has a red point.
  void show(int64_t chosen, const std::function<bool(const data::CHeroInfo&)>& redPoint);
  /// The list goes to where he stands, unless he is in sight.
  void choose(int64_t heroId);
  /// The hero whose cell that is, or 0.
  int64_t heroOf(const Button& sender);

 private:
  Ref<ListView> list_;
  Rows<HeroCell> cells_;
  std::pair<int64_t, size_t> chosen_;  // who, and his place
  Ref<Skeleton> light_;
};
}  // namespace qel::ui
