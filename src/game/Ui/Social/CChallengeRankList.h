#pragma once
#include "game/Ui/Social/CBaseList.h"

namespace qel::ui {
/// The floors of the tower with their three best players each, or only those where the player himself is one.
class CChallengeRankList : public CRanking {
 public:
  CChallengeRankList(Layer& window, const Panel& panel);
  void onClick(Button& sender) override;

 private:
  void add(size_t at, const Value& floor);
  void CheckSelf(Button& button);
  void showAll();

  Layer& window_;
  const Panel ui;
  bool canCheckSelf_ = true;
  PagedList pages_;
  Life life_;
};
}  // namespace qel::ui
