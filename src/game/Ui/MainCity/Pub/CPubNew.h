#pragma once
#include "game/Ui/MainCity/Pub/CPub.h"
#include "layouts/layers/pub_newcard.h"

namespace qel::ui {
/// What a hire brought: a hero, pieces of one, or ten results revealed one after another. From here the player hires again, or
/// looks at his new hero.
class CPubNew : public Screen<PopWnd, config::layers::pub_newcard> {
 public:
  CPubNew(CPub& hall, CPub::Kind kind, bool ten);
  /// Shows the results of a further hire.
  void show(bool ten);
  void popActionCallBack() override;
  void onCleanup() override;
  void OnBtnClick(Button& sender) override;

 private:
  using Results = std::vector<data::CWineHouseData::Shown>;
  static const Results& results();
  void refreshTen();
  void ShowExtractResult();
  void reveal(size_t k);
  void showPrice();
  /// Says that a hero who was there already came as pieces.
  void tellOwned(size_t k);
  void check();

  Ref<CPub> hall_;
  const CPub::Kind kind_;
  bool opened_ = false;
  bool over_ = false;  // everything is revealed: a touch beside closes it
  size_t shown_ = 0;
  Ticker reveal_;
};
}  // namespace qel::ui
