/*
 * Keeps one info panel for each configured city and repaints them all from the world's records.
 * The constructor decides which cities exist; the other methods go through cities_ or look a city
 * up there. Effects of running battles are remembered by city, so that refresh() can be called at
 * any time without starting them twice.
 */
#include "game/Ui/WorldMap/CityView.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/TextTools.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/SpotButton.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
CityView::CityView(Nodes& nodes, std::function<void(int64_t)> onCity) : ui(nodes) {
  for (int64_t id = 1; id <= world::kSlots; id++) {
    // Slots without a city in the config get neither an entry in cities_ nor a button.
    if (!world::city(id)) continue;
    cities_[id].bind(bound::child(*ui.cityInfo_Panel, world::slot(id).c_str()));
    cities_[id].namebkg.name->setText(world::cityName(id));
    const auto button =
        bound::child(*ui.pic_Panel, world::slot(id).c_str())
            .add(::make<SpotButton>("WorldWar_4/city_" + std::to_string(id) + ".png", [onCity, id] { onCity(id); }), -1, "cityBtn_" + std::to_string(id));
    button->setPositionFraction({0.5f, 0.5f});
  }
}

void CityView::refresh() {
  constexpr double kFullDefense = 250;
  for (auto& [id, city] : cities_) {
    const auto& state = world::state(id);
    city.namebkg.country->setPicture(resHelper->getWorldWarAllCountryIcon(state.countryId));
    // A defence of 125 fills half the bar.
    city.namebkg.HPbar_bkg.LoadingBar_1->setPercent(percentOf(double(state.defense), kFullDefense));
    // A city that belongs to no country is left white.
    bound::child(bound::child(*ui.color_Panel, world::slot(id).c_str()), "city_pic")
        .setColor(state.countryId ? TextTools::getCountryBkgColor(int(state.countryId)) : Color{255, 255, 255});
    if (Node* cloud = ui.cloudPanel->child("cloud_" + std::to_string(id))) cloud->setVisible(world::daysLeft(id) > 0);
    refreshBattle(id, state.isWar);
  }
  refreshArrows();
  placeMarker(KingData->BaseInfoData->cityId);
}

void CityView::refreshBattle(int64_t cityId, bool on) {
  // The index would create an unbound entry for an unknown id; refresh() passes only ids that it
  // finds in cities_.
  const auto& frame = cities_[cityId].frame_bkg;
  frame->setVisible(on);
  const auto running = battles_.find(cityId);
  if (on && running == battles_.end())
    battles_[cityId] = effectLoader->createEffect({.file = "res/effect_plist/jiaozhantexiao", .ani = "jiaozhantexiao", .loop = true}, frame.get()).start();
  // Reached with war over and an effect still running. The entry is erased as well, or the next
  // war would find it and show nothing.
  if (on || running == battles_.end()) return;
  running->second.remove();
  battles_.erase(running);
}

/// Tells of each city whether it can be attacked, with an arrow to those that can: open ones that border on ours.
void CityView::refreshArrows() {
  for (Node* arrow : ui.arrowPanel->childList()) arrow->setVisible(false);
  // One neighbour is enough: emplace keeps the first found, so a target gets a single arrow even
  // if several of our cities border on it.
  std::map<int64_t, int64_t> from;  // by the city to attack
  // Each border is tried both ways round. If 3 is ours and 7 is not, a row of 7 and 3 still gives
  // from[7] = 3 and the arrow "arrow_3_7".
  for (const Row border : Tools->requireConfig("config/Data/battle/WarCityRela"))
    for (auto [ours, other] : {std::pair(border.num("cityId1"), border.num("cityId2")), {border.num("cityId2"), border.num("cityId1")}})
      if (world::isOurs(ours) && !world::isOurs(other)) from.emplace(other, ours);
  // The order matters: our own cities never enter the map and would otherwise read as not
  // bordering. A bordering city that is still closed gets no text.
  for (auto& [id, city] : cities_)
    city.namebkg.state->setText(world::isOurs(id) ? "已占据" : !from.contains(id) ? "未接壤" : world::daysLeft(id) ? "" : "可进攻");
  for (auto& [other, ours] : from)
    if (Node* arrow = ui.arrowPanel->child("arrow_" + std::to_string(ours) + "_" + std::to_string(other))) arrow->setVisible(!world::daysLeft(other));
}

void CityView::placeMarker(int64_t cityId) {
  auto& marker = ui.location_Panel;
  marker->setVisible(cities_.contains(cityId));
  if (!marker->visible()) return;
  constexpr float kUp = 10, kTime = 0.3f;
  marker->setPosition(place(cityId));
  marker.bkg.pic->setKeepSize(true);
  marker.bkg.pic->setPicture(resHelper->getMyHeadPic());
  // Runs once only; each refresh comes through here, and a second bobbing would add its moves to
  // the first.
  if (!marker.bkg->actionCount()) marker.bkg->run(act::forever(act::sequence({act::moveBy(kTime, {0, kUp}), act::moveBy(kTime, {0, -kUp})})));
}

void CityView::single(int64_t cityId) {
  for (auto& [id, city] : cities_) city->setVisible(id == cityId);
  ui.arrowPanel->setVisible(false);
  ui.location_Panel->setVisible(false);
}

void CityView::all() {
  for (auto& [id, city] : cities_) city->setVisible(true);
  ui.arrowPanel->setVisible(true);
  // The marker was hidden by single(), and this decides anew whether it has a city to stand on.
  placeMarker(KingData->BaseInfoData->cityId);
}

// Throws for an id without an entry in cities_.
Vec2 CityView::place(int64_t cityId) const { return cities_.at(cityId)->position(); }

void CityView::setRedPoint(int64_t cityId) {
  // An id that no city has, such as 0, clears the mark everywhere.
  for (auto& [id, city] : cities_) city.namebkg.red_point->setVisible(id == cityId);
}
}  // namespace qel::ui
