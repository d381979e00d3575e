#pragma once
#include "game/Data/SignUpRules.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WW_ALL_apply_help_Layer.h"

namespace qel::ui {
/// A player who belongs to neither country picks a side of a war: he signs up for it, or goes on to what his opener names.
class CWWHelper : public Screen<PopWnd, config::ui::worldMap::WW_ALL_apply_help_Layer> {
 public:
  struct Then {
    std::function<void(int64_t cityId)> signedUp = {};  // after he has signed up here
    int64_t signUpEnd = 0;                              // when he can no longer
    std::function<void(int group)> go = {};             // in place of signing up here
    bool asks = false;                                  // before that
  };
  CWWHelper(const signup::War& war, Then then);
  void OnBtnClick(Button& sender) override;

 private:
  void DoUserApply(Button& button, int group);

  const int64_t cityId_;
  const Then then_;
};
}  // namespace qel::ui
