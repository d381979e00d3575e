#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_readyFor_QiXie_CaptainLayer.h"

namespace qel::ui {
/// An official raises how many siege engines his side may bring; each place costs one of the guild's.
class CQiXieUp : public Screen<PopWnd, config::ui::gvgCombat::WorldWar_readyFor_QiXie_CaptainLayer> {
 public:
  /// `ready` is the answer to "ReadyWar".
  CQiXieUp(int64_t cityId, const Value& ready);
  void OnBtnClick(Button& sender) override;

 private:
  void refreshUI();

  const int64_t cityId_;
  const int group_;
  int64_t qixieOwingNum_, qixieCurMaxNum_, qixieMaxNum_, settingQieXie_;
};
}  // namespace qel::ui
