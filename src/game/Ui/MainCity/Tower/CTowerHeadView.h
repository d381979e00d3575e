#pragma once
#include <vector>

#include "engine/Node.h"
#include "engine/Value.h"
#include "layouts/ui/City/PVEtower_playerLIst_Layer.h"

namespace qel::ui {
/// A friend on a floor of the tower: his head, and beside it who he is.
class CTowerHeadItem : public Node {
 public:
  /// What is told of him comes out to the right (1) or to the left (-1).
  CTowerHeadItem(const Value& user, float side);
  void slide(bool out);
  const Ref<Button>& head() const { return ui.player_btn; }

 private:
  config::ui::City::PVEtower_playerLIst_Layer ui;
  Ref<Node> info_;
  float side_;
};

/// The friends on one floor: a stack of heads that a tap opens and closes. One stack is open at a time.
class CTowerHeadView : public Node {
 public:
  /// `way`: the side on which they are told of, and the way the heads spread, up (1) or down (-1).
  CTowerHeadView(const std::vector<Value>& friends, Vec2 way);
  /// Closes the open stack, if there is one.
  static void contractOpenedHeadView();

 private:
  enum State { Closed, Moving, Open };
  void toggle();
  void spread(bool open);

  std::vector<Ref<CTowerHeadItem>> items_;
  Vec2 way_;
  State state_ = Closed;
  static inline Ref<CTowerHeadView> opened_;
};
}  // namespace qel::ui
