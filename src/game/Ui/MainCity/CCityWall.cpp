/*
 * Fills the city wall window once, in its constructor, with the present level, the one after it
 * and the progress between them as a bar and as figures, and registers the window by name at
 * start-up.
 */
#include "game/Ui/MainCity/CCityWall.h"

#include "game/Data/CDataCenter.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("CityWall", plain<CCityWall>); });

CCityWall::CCityWall() {
  const auto wall = dataCenter->takeCityWall();
  auto& info = ui.infoPanel;
  info.city_lv.before->setText(std::to_string(wall.level));
  info.city_lv.after->setText(std::to_string(wall.level + 1));
  info.EXPbar.LoadingBar_1->setPercent(percentOf(double(wall.curRange), double(wall.nextLevelRange)));
  info.EXPbar.num->setText(std::to_string(wall.curRange) + "/" + std::to_string(wall.nextLevelRange));
}
}  // namespace qel::ui
