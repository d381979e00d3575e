#pragma once
#include "game/Ui/Comm/GiftList.h"

namespace qel::ui {
/// What a chapter's star chest holds, and its claim. A first chest without things in it asks friends for stamina.
class CStarAward : public GiftList {
 public:
  enum State { TooFewStars, Ready, Taken };
  CStarAward(const Row& chapter, int number, State state);
  void popActionCallBack() override;

 private:
  void showState();
  void gain(Button& button);

  Row chapter;
  int number;
  State state_;
  bool asksFriends_;
};
}  // namespace qel::ui
