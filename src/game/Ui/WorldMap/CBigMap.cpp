/*
 * Runs the world map scene, which switches between cities, fiefs and gold mines and opens the war
 * or the fiefs of a city. switchTag chooses the view and refreshUI fills it, also after answers
 * from the server. A chosen city goes through show, which zooms in and places the CityPad, and the
 * pad's callbacks return through scaleBack before they open anything. near_ keeps the zoomed city
 * and the way back, and ismoving_ blocks a new zoom in either direction while the map moves.
 */
#include "game/Ui/WorldMap/CBigMap.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/WorldMap/CBigMapFief.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
static const AtStart built([] { CSceneManager::makers[SceneId::World_Map] = CBigMap::createScene; });

namespace {
constexpr float kNear = 1.5f, kZoomTime = 0.1f;
}  // namespace

std::unique_ptr<Scene> CBigMap::createScene() { return sceneWithMusic<CBigMap>("bg_worldmap"); }

CBigMap::CBigMap()
    : map_(*this, ui.bkgPanel.mapbkg), cities_(ui.bkgPanel.mapbkg.WW_Panel, [this](int64_t id) { show(id); }),
      tag_(Logic->getBigMapType() == 3 ? "gold" : "WW") {
  cityBtnPad = add(::make<CityPad>(), Level::Bar);
  cityBtnPad->onAway = [this] { scaleBack(); };
  cityBtnPad->onWar = [this] {
    // Copied first, because scaleBack resets near_.
    const int64_t id = near_->cityId;
    scaleBack();
    openWar(id);
  };
  cityBtnPad->onFief = [this] {
    const int64_t id = near_->cityId;
    scaleBack();
    openFiefs(id);
  };
  bigMapUILayer = add(::make<CBigMapUI>(), Level::Bar);

  listen("switchTag", [this](const Value& tag) {
    scaleBack();
    switchTag(tag.text());
  });
  registerCmd("GetGlobalCityRes", [this] { refreshUI(); });
  listen("changeCity", [this](const Value& cityId) { cities_.placeMarker(cityId.num()); });
  listen("refreshRepoint", [this] { checkRedPoint(); });
  counter([this, days = world::daysOpen()]() mutable {
    const int64_t before = std::exchange(days, world::daysOpen());
    if (days != before) refreshUI();  // a new day opens cities
  }, CUpdater::framePerSec());
  map_.reset();
  center(KingData->BaseInfoData->cityId);
}

void CBigMap::enter() {
  switchTag(tag_);
  guide::check(*this);
  checkRedPoint();
  if (!BFreshGuide && KingData->fiefRedPoint == data::CKingData::kOpen)
    doLater(3, [] {  // why a way elsewhere has ended here is told first
      if (const auto& tips = CSystemTips::inst(); !tips || !tips->running()) CSystemTips::create("采集竞赛已开启，请主公前往边境金矿中参加!");
    });
  if (const int64_t id = Logic->getOpenCityId()) {
    // Reset before the war opens, so that the next enter does not open it again.
    Logic->setOpenCityId();
    openWar(id);
  }
}

void CBigMap::exit() { Logic->setBigMapType(); }

void CBigMap::switchTag(const std::string& tag) {
  tag_ = tag;
  auto& map = ui.bkgPanel.mapbkg;
  // Fiefs and mines are made when their tag is first chosen. refreshUI uses them without a test,
  // so a tag has to pass through here before it is refreshed.
  if (tag == "fief" && !fiefs_) fiefs_.emplace(*map, [this](int64_t id) { openFiefs(id); });
  if (tag == "gold" && !mines_) mines_.emplace(*map);
  map.WW_Panel->setVisible(tag == "WW");
  if (fiefs_) fiefs_->setVisible(tag == "fief");
  if (mines_) mines_->setVisible(tag == "gold");
  refreshUI();
}

void CBigMap::refreshUI() {
  if (tag_ == "WW") cities_.refresh();
  if (tag_ == "fief") fiefs_->refresh();
  if (tag_ == "gold") mines_->refresh();
  // Repeated during a zoom, as the refresh may have brought the other cities back.
  if (near_) cities_.single(near_->cityId);
  bigMapUILayer->DoData();
}

void CBigMap::openWar(int64_t cityId) {
  const int64_t days = world::daysLeft(cityId);
  if (days)
    return void(CSystemTips::create("本国国力尚不足以进攻" + world::cityName(cityId) + "，请主公继续厉兵秣马！（" + std::to_string(days) + "天后开放）"));
  if (auto screen = makeCityScreen(cityScreen("CityWar"), cityId)) placeCityScreen(cityScreen("CityWar"), *this, Level::Window, screen.take());
}

void CBigMap::openFiefs(int64_t cityId) {
  if (world::mayEnterFiefs(cityId) && !opened<CBigMapFief>(*this)) add(::make<CBigMapFief>(cityId), Level::Window);
}

void CBigMap::center(int64_t cityId) {
  if (!world::city(cityId)) return;
  const auto& map = ui.bkgPanel.mapbkg;
  const Size screen = Director::get().visibleSize();
  // The map is placed by its middle. On a screen 600 wide, a map 1000 wide with the city at 800
  // goes to 300 + 500 - 800 = 0, which puts the city at 300, the middle of the screen;
  // keepInBounds then corrects the edges.
  map->setPosition(Vec2{screen.w / 2, screen.h / 2} + Vec2{map->size().w / 2, map->size().h / 2} - cities_.place(cityId));
  map_.keepInBounds();
}

void CBigMap::show(int64_t cityId) {
  if (near_ || ismoving_) return;
  const auto& map = ui.bkgPanel.mapbkg;
  const Size screen = Director::get().visibleSize(), size = map->size();
  near_ = {cityId, map->position(), map->scaleX()};
  const Vec2 fromMiddle = (cities_.place(cityId) - Vec2{size.w / 2, size.h / 2}) * kNear;
  // Lets the enlarged map shift only as far as it still covers the screen. A map 1000 wide is 1500
  // at kNear, so on a screen 600 wide the spare is 450 and the position stays from -150 to 750. A
  // map smaller than the screen has no spare and stays in the middle.
  const auto within = [](float at, float middle, float spare) { return std::clamp(at, middle - std::max(spare, 0.f), middle + std::max(spare, 0.f)); };
  const Vec2 to{within(screen.w / 2 - fromMiddle.x, screen.w / 2, (size.w * kNear - screen.w) / 2),
                within(screen.h / 2 - fromMiddle.y, screen.h / 2, (size.h * kNear - screen.h) / 2)};
  cities_.single(cityId);
  // The pad goes where the city will be after the zoom, as the map has not moved yet.
  cityBtnPad->show(to + fromMiddle, fiefWaits() && world::isMine(cityId));
  ismoving_ = true;
  map->run(act::sequence({act::together({act::scaleTo(kZoomTime, kNear), act::moveTo(kZoomTime, to)}), act::call([this] { ismoving_ = false; })}));
}

void CBigMap::scaleBack() {
  if (!near_ || ismoving_) return;
  ismoving_ = true;
  // The callback takes its own copy of home, because near_ is reset below while the map is still
  // moving.
  ui.bkgPanel.mapbkg->run(
      act::sequence({act::together({act::scaleTo(kZoomTime, near_->scale), act::moveTo(kZoomTime, near_->home)}), act::call([this, home = near_->home] {
    ismoving_ = false;
    ui.bkgPanel.mapbkg->setPosition(home);
    map_.keepInBounds();  // the window may have changed its size meanwhile
  })}));
  near_.reset();
  cityBtnPad->setVisible(false);
  cities_.all();
}

bool CBigMap::fiefWaits() const { return KingData->redPointBigMap.fengdi; }

void CBigMap::checkRedPoint() {
  // In wartime the dot stays away even if a fief waits; 0 then stands for no city.
  const bool waits = fiefWaits() && !world::isWartime();
  cities_.setRedPoint(waits ? int64_t(KingData->BaseInfoData->cityId) : 0);
  cityBtnPad->setFiefRedPoint(waits);
  bigMapUILayer->refreshRedPoints();
}
}  // namespace qel::ui
