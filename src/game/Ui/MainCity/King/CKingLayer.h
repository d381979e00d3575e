#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/kingLayer.h"

namespace qel::ui {
/// The player's own profile: who he is, where he belongs, what he has and earns; from here he changes name, face, words and country.
class CKingLayer : public Screen<PopWndTouchRemove, config::layers::kingLayer> {
 public:
  /// Takes [isCommonUser, userName, userId]. For another player it asks for his card, and shows nothing of him.
  explicit CKingLayer(const Value& whom);
  void OnBtnClick(Button& sender) override;
  /// Shows everything anew.
  void refreshUI();

 private:
  void refreshPill();
  const bool isCommonUser_;
};
}  // namespace qel::ui
