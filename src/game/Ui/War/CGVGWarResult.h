#pragma once
#include "game/Data/CGVGWarRecordResData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_Win_Layer.h"

namespace qel::ui {
/// How the war over a city ended, for those who fought in it and for all others.
class CGVGWarResult : public Screen<Layer, config::ui::gvgCombat::WorldWar_Win_Layer> {
 public:
  CGVGWarResult(const data::CGVGWarRecordResData& result, int64_t cityId);
  void OnBtnClick(Button& sender) override;

 private:
  /// The fields of one side, whichever of them won.
  struct Side {
    bool attacks, won;
    const data::Int &country, &kills, &award, &silver, &food;
    const data::CGVGWarRankData &killer, &besieger, &carrier;
  };
  void showTitle(const data::CGVGWarRecordResData& result, const Side& attack, const Side& defence);
  void showOwn(const data::CGVGWarRecordResData& result);
  void showSide(const config::parts::warSide& list, const Side& side, bool own);

  const int64_t cityId_;
};
}  // namespace qel::ui
