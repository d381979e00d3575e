/*
 * Places the two buttons near a touched city and passes touches on to the three callbacks, which
 * must be set before the pad is shown.
 */
#include "game/Ui/WorldMap/CityPad.h"

#include "engine/Director.h"

namespace qel::ui {
CityPad::CityPad() {
  setVisible(false);
  ui.maskPanel->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended) onAway();
    return true;
  });
}

void CityPad::show(Vec2 place, bool fiefWaits) {
  constexpr float kEdge = 12;
  const Size screen = Director::get().visibleSize(), pad = ui.cityListBtn_Panel->size();
  const Vec2 half{pad.w / 2 + kEdge, pad.h / 2 + kEdge};
  // With a half width of 112 on a screen 960 wide, x = 30 becomes 112 and x = 900 becomes 848.
  ui.cityListBtn_Panel->setPosition({std::clamp(place.x, half.x, screen.w - half.x), std::clamp(place.y, half.y, screen.h - half.y)});
  setFiefRedPoint(fiefWaits);
  setVisible(true);
}

void CityPad::OnBtnClick(Button& sender) {
  if (ui.cityListBtn_Panel.apply_btn == &sender) onWar();
  if (ui.cityListBtn_Panel.fief_btn == &sender) onFief();
}
}  // namespace qel::ui
