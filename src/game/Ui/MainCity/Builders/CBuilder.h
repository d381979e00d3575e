#pragma once
#include "game/Data/BuilderQueries.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/MainBuilding_worker_Layer.h"

namespace qel::ui {
/// The builders' hall: who builds what and for how long, builders for hire and on trial, and the buildings that rise by themselves.
class CBuilder : public Screen<PopWnd, config::layers::MainBuilding_worker_Layer> {
 public:
  CBuilder();
  void OnBtnClick(Button& sender) override;
  void popActionCallBack() override;

 private:
  using Place = config::parts::builderPlace;
  using Face = config::parts::builderFace;
  using Status = BuilderQueries::BuilderStatus;

  Place place(int slot);
  void refreshUI();
  void refreshSlot(int slot);
  /// Shows a builder in his place, or nobody.
  Face showBuilder(int slot, const Status& builder, bool there);
  /// Counts down how long he stays; an idle one goes at the end.
  void countStay(const Face& face, const Status& builder, int slot);

  void btnCancelBuild(int slot);
  void btnTryVipBuilder();
  void btnRest();
  Ref<Node> tell(const std::string& text, const char* name);

  bool drawn_ = false;
};
}  // namespace qel::ui
