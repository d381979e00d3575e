/*
 * Draws the lesson's map of 21 cities with their holders and the roads between them. The
 * constructor binds the cities, lays the roads and marks the target before the first refresh,
 * which derives flags, names and visible roads from each countryId. Tapping a city leaves the map
 * for the next part of the lesson, and the CityChangeOwnner event plays the target's change of
 * hands.
 */
#include "game/Ui/War/CWorldMapGVGGuide.h"

#include <cmath>

#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGServer.h"

namespace qel::ui {
namespace {
// Pairs of city ids, counted from 1 and each road listed once. An id above 21 would reach past the
// end of citys_.
constexpr std::pair<int, int> kRoads[] = {
    {1, 6},  {1, 13}, {2, 7},  {2, 12}, {2, 16}, {3, 8},  {3, 9},  {3, 20}, {3, 21},  {4, 9},   {4, 10},  {4, 15},  {4, 19},  {5, 10},  {5, 14},
    {5, 16}, {5, 17}, {5, 18}, {7, 16}, {7, 17}, {8, 21}, {9, 19}, {9, 20}, {10, 19}, {16, 17}, {18, 19}, {18, 20}, {18, 21}, {19, 20}, {20, 21}};
constexpr int64_t kHolders[] = {5, 4, 1, 3, 2};  // of the first cities
constexpr int64_t kOthers = 10;                  // no country of players
}  // namespace

CWorldMapGVGGuide::CWorldMapGVGGuide() {
  auto& map = ui.bkgPanel.mapbkg;
  for (int id = 1; id <= int(citys_.size()); id++) {
    auto& one = city(id);
    one.ui = bound::as<config::parts::guideCity>(*map->child("Panel_" + std::to_string(id)));
    // Cities 1 to 5 take their holder from the table, so city 1 goes to 5 and city 2 to 4. The
    // others stay at 0 unless one is the target.
    if (id <= int(std::size(kHolders))) one.countryId = kHolders[id - 1];
    one.ui.cityBtn->setHandler([this, id](Button&, TouchPhase phase) {
      // A touch that began lights up the holder's cities, and its end or cancelling sets them back
      // to white. Moving is left out so that the light stays on under the finger.
      if (phase != TouchPhase::Moved) tint(city(id).countryId, phase == TouchPhase::Began ? Color{255, 230, 120} : Color{255, 255, 255});
      if (phase != TouchPhase::Ended) return;
      eventManager->sendEvent("GVGGuideCloseWorldMap");
      tellWarGuide();
    });
  }
  // A road is a thin panel centred between its cities, as long as their distance and turned to
  // their direction. From (0, 0) to (30, 40) it is 50 long, lies at (15, 20) and is rotated by
  // about -53 degrees. Its z of -1 puts it under the cities.
  for (auto [from, to] : kRoads) {
    const Vec2 a = city(from).ui->position(), b = city(to).ui->position(), way = b - a;
    const auto line = map->add(::make<Panel>("line"), -1);
    line->setSize({std::hypot(way.x, way.y), 4});
    line->setPosition((a + b) * 0.5f);
    line->setRotation(-std::atan2(way.y, way.x) * 180 / float(M_PI));
    lines_.push_back({{from, to}, line});
  }
  // Without a server target_ stays 0, which city() can't take; the checks here and in changeOwner
  // keep it from being looked up.
  if (GVGServer) target_ = GVGServer->getGuideConfig()["attackCityId"].num();
  if (target_) city(target_).countryId = kOthers;
  refresh();
  listen("CityChangeOwnner", [this] { changeOwner(); });
}

void CWorldMapGVGGuide::refresh() {
  for (auto& one : citys_) {
    one.ui.countrybkg->setVisible(one.countryId != 0);
    one.ui.countrybkg->setPicture(resHelper->getCountryFlagBkg(one.countryId));
    one.ui.countrybkg.info->setText(one.countryId == 4 ? "吕布势力" : one.countryId == 5 ? "袁绍势力" : resHelper->getCountryNameById(one.countryId));
  }
  // Roads show where two holders meet. Between two cities of one holder, or two that nobody holds,
  // the line is hidden.
  for (auto& [ends, line] : lines_) line->setVisible(city(ends.first).countryId != city(ends.second).countryId);
}

/// All cities of one holder shine together.
void CWorldMapGVGGuide::tint(int64_t countryId, Color color) {
  for (auto& one : citys_)
    if (one.countryId == countryId) one.ui.cityBtn->setColor(color);
}

void CWorldMapGVGGuide::changeOwner() {
  if (!target_) return;
  const auto beat = act::sequence({act::scaleTo(0.4f, 1.5f), act::scaleTo(0.4f, 1)});
  // One beat lasts 0.8 seconds. The flag changes after two of them, at 1.6 seconds, and the lesson
  // goes on at 4.4, after a third beat and a pause of 2 seconds.
  city(target_).ui.countrybkg->run(act::sequence({beat, beat, act::call([this] {
    city(target_).countryId = GVGServer->getGuideConfig()["attackCountryId"].num();
    refresh();
  }),
                                                  beat, act::delay(2), act::call([] { eventManager->sendEvent("guideNextStep"); })}));
}

void CWorldMapGVGGuide::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.back_btn == &sender) SceneManager->popSceneWithLoading();
  else if (ui.bkgPanel.getItem_btn == &sender) eventManager->sendEvent("GVGGuideComplete");
}
}  // namespace qel::ui
