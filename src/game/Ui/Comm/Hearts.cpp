/*
 * Turns a defence value into the state of three hearts.
 */
#include "game/Ui/Comm/Hearts.h"

namespace qel::ui {
void showHearts(const config::parts::hearts& hearts, int64_t defense, int64_t maxDefense) {
  // 125 of 250 gives about 1.5: the first heart is red, the second half, the third grey. A maximum
  // of 0 gives none.
  const double lit = maxDefense > 0 && defense > 0 ? 100.0 * double(defense) / double(maxDefense) / 33.33 : 0;  // three at 100 %
  const auto show = [lit](auto& heart, int i) {
    heart.heart_red->setVisible(lit >= i);
    heart.heart_half->setVisible(lit < i && lit > i - 1);
    heart.heart_hui->setVisible(lit < i);
  };
  show(hearts.heart_1, 1);
  show(hearts.heart_2, 2);
  show(hearts.heart_3, 3);
}
}  // namespace qel::ui
