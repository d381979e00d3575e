/*
 * Borrows the world map for the introduction: the constructor notes where the ground and one plate
 * stand, fits them to the window and paints the lands neutral. Each goOn then clears the old
 * pictures, counts one ruler more in shown_, repaints and fades him in; once all have come, it
 * shows the three together. The pictures hang on the map and not on this layer, so onCleanup has
 * to take them away itself.
 */
#include "game/Ui/Guide/MapIntroduction.h"

#include "engine/Director.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/TextTools.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
constexpr char kSheet[] = "createRole_1.png";
constexpr int kNobody = 6, kCities = 21;  // the country of lands without a ruler
constexpr int kJianye = 3;
constexpr Vec2 kBesideRuler{105, 50};        // where its plate can be seen, to his left where there is no room
constexpr float kPlates = 0.9f;              // their size on the screen
constexpr float kRuler = 0.5f;               // his
constexpr float kFade = 0.5f, kNear = 0.8f;  // seconds
}  // namespace

struct MapIntroduction::Ruler {
  const char* picture;
  Vec2 place;  // in shares of the map
  int country;
  int cities[2];
};
// They appear in this order, and onLayout relies on the last being the lowest.
const MapIntroduction::Ruler MapIntroduction::rulers[] = {
    {"NPC_wei.png", {0.5474f, 0.7254f}, 2, {5, 7}}, {"NPC_shu.png", {0.3731f, 0.3974f}, 3, {4, 10}}, {"NPC_wu.png", {0.7021f, 0.3327f}, 1, {3, 9}}};

MapIntroduction::MapIntroduction(CBigMap& map) : map_(&map) {
  CTools::loadTextureAndFrame(kSheet);
  // Both places are read before onLayout moves them, as onCleanup goes back to them.
  home_ = map.nodes().bkgPanel.mapbkg->position();
  plateHome_ = plate(kJianye)->position();
  onLayout();
  registerCmd("GetGlobalCityRes", [this] { paint(); });  // the map has drawn the cities as they are
  paint();
}

/// The realm fills the window, whatever its shape.
void MapIntroduction::onLayout() {
  if (!map_) return;
  const auto& ground = map_->nodes().bkgPanel.mapbkg;
  const Size screen = Director::get().visibleSize();
  constexpr float kAboveSpeech = 234;  // there the lowest ruler stands
  const float scale = std::max(screen.w / ground->size().w, screen.h / ground->size().h), height = ground->size().h * scale;
  ground->setScale(scale);
  // With a ground 1000 high in a window 600 high, the last ruler would stand at 332.7. The shift
  // of 234 - 332.7 = -98.7 lies between -400 and 0, so the ground sinks until he stands at 234.
  // The limits keep its edges from coming into the window.
  ground->setPosition({screen.w / 2, height / 2 + std::clamp(kAboveSpeech - rulers[2].place.y * height, screen.h - height, 0.f)});
  for (int city = 1; city <= kCities; city++) plate(city)->setScale(kPlates / scale);
  const Vec2 ruler = ground->worldFromNode({rulers[2].place.x * ground->size().w, rulers[2].place.y * ground->size().h});
  constexpr float kHalf = 55;  // of the plate
  const float x = screen.w / 2 + (rulers[2].place.x - 0.5f) * ground->size().w * scale;  // where he will stand
  // His plate needs 105 + 55 = 160 to his right: in a window 1000 wide it goes there when he
  // stands at 800, but to his left at 860.
  const float side = x + kBesideRuler.x + kHalf < screen.w ? kBesideRuler.x : -kBesideRuler.x;
  plate(kJianye)->setPosition(plate(kJianye)->parent()->nodeFromWorld(ruler + Vec2{side, kBesideRuler.y}));
  for (auto& picture : pictures_)
    if (picture) picture->setScale(kRuler / scale);
}

void MapIntroduction::onCleanup() {
  for (auto& picture : pictures_)
    if (picture) picture->remove();
  CTools::removeTextureAndFrame(kSheet);
  if (!map_ || !map_->running()) return;
  map_->bigMapUILayer->setVisible(true);
  map_->nodes().bkgPanel.mapbkg.WW_Panel.arrowPanel->setVisible(true);
  map_->refreshUI();
  for (int city = 1; city <= kCities; city++) plate(city)->setScale(1);
  plate(kJianye)->setPosition(plateHome_);
  // Holds the map, not this layer, which can be gone when the glide of 0.8 seconds ends.
  const auto fill = [map = map_] { map->onLayout(); };  // the window may have another shape now
  map_->nodes().bkgPanel.mapbkg->run(act::sequence({act::sineInOut(act::together({act::scaleTo(kNear, 1), act::moveTo(kNear, home_)})), act::call(fill)}));
}

/// A city's name, which can be read however small the map is.
Ref<Node> MapIntroduction::plate(int city) const {
  return bound::child(*map_->nodes().bkgPanel.mapbkg.WW_Panel.cityInfo_Panel, ("Panel_" + std::to_string(city)).c_str()).child("namebkg");
}

void MapIntroduction::paint() {
  auto& lands = map_->nodes().bkgPanel.mapbkg.WW_Panel;
  map_->bigMapUILayer->setVisible(false);
  lands.arrowPanel->setVisible(false);
  for (int city = 1; city <= kCities; city++) {
    int country = kNobody, flag = kNobody;
    // The flag shows from the start, the colour only once its ruler has come: with shown_ at 1,
    // cities 5 and 7 are coloured for country 2, while 3, 4, 9 and 10 have flags on neutral land.
    for (const Ruler& ruler : rulers)
      if (city == ruler.cities[0] || city == ruler.cities[1]) {
        flag = ruler.country;
        if (size_t(&ruler - rulers) < shown_) country = ruler.country;
      }
    const std::string name = "Panel_" + std::to_string(city);
    if (Node* land = lands.color_Panel->child(name)->child("city_pic")) {
      const Color color = TextTools::getCountryBkgColor(country);
      shown_ ? land->run(act::tintTo(kFade, color)) : land->setColor(color);
    }
    const auto info = bound::as<config::parts::mapCity>(*lands.cityInfo_Panel->child(name));
    info.namebkg.country->setPicture(resHelper->getWorldWarAllCountryIcon(flag));
    info.namebkg.red_point->setVisible(false);
    info.frame_bkg->setVisible(false);
  }
}

Ref<Image> MapIntroduction::appear(const Ruler& ruler, std::function<void()> then) {
  const auto& ground = map_->nodes().bkgPanel.mapbkg;
  const auto picture = ground->add(::make<Image>(ruler.picture), Level::Window);
  picture->setScale(kRuler / ground->scaleX());
  constexpr float kBelowEdge = 55;  // where the map reaches beyond the screen, the highest stands lower
  // The part of the ground below the window's top, measured from its lower edge. A ground 1000
  // high that sank by 98.7 in a window 600 high gives 698.7, so the first ruler stands at 0.6437
  // instead of 0.7254.
  const float height = ground->size().h * ground->scaleY(), seen = Director::get().visibleSize().h - ground->position().y + height / 2;
  picture->setPositionFraction({ruler.place.x, std::min(ruler.place.y, (seen - kBelowEdge) / height)});
  picture->setOpacity(0);
  picture->run(act::sequence({act::fadeIn(kFade), act::call(std::move(then))}));
  pictures_.push_back(picture);
  return picture;
}

void MapIntroduction::goOn(std::function<void()> then) {
  for (auto& picture : std::exchange(pictures_, {})) picture->remove();
  if (shown_ == std::size(rulers)) {
    // Only the first picture carries the callback, so it runs once and not three times.
    for (const Ruler& ruler : rulers) appear(ruler, &ruler == rulers ? then : [] {});
  } else {
    shown_++;
    paint();
    appear(rulers[shown_ - 1], std::move(then));
  }
}
}  // namespace qel::ui
