/*
 * Shows the country's icon, silver and food as GovData has them when the window is built. Nothing
 * here asks the server for them or updates them later, so they must be loaded before.
 */
#include "game/Ui/MainCity/Gov/commRes.h"

#include "game/Data/CGovData.h"
#include "game/Data/CModelData.h"
#include "game/Tools/ResHelper.h"

namespace qel::ui {
commRes::commRes() {
  const auto& government = *ModelData->GovData;
  ui.bkgPanel.country->setPicture(resHelper->getCountryIconById(government.countryId));
  ui.bkgPanel.silver.pic->setPicture("comm_resource_yinbi.png");
  ui.bkgPanel.silver.num->setText(std::to_string(government.silver));
  ui.bkgPanel.food.pic->setPicture("comm_resource_liangshi.png");
  ui.bkgPanel.food.title->setText("粮食");
  ui.bkgPanel.food.num->setText(std::to_string(government.food));
}
}  // namespace qel::ui
