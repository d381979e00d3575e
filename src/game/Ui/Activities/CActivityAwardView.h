#pragma once
#include "game/Ui/Comm/GiftList.h"

namespace qel::ui {
/// The first of the awards that wait for the player, such as one for a maintenance.
class CActivityAwardView : public GiftList {
 public:
  CActivityAwardView();

 private:
  void offerAward(const Value& award);
  /// How many still wait; the city's gift button follows.
  static void tellCity(int64_t status);
};
}  // namespace qel::ui
