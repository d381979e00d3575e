/*
 * Runs the city map: ties entity ids to places, keeps their names, locks, bubbles and effects
 * current, and opens the screens behind them. The constructor builds the places and subscribes to
 * messages that refresh single parts, while enter brings the city up to date on arrival. A tap
 * reaches onSpot, which may open the building's pad, and then openSpot, which opens a screen for
 * places without one. Screens go through show, which applies each screen's rule for being opened
 * twice. padAtStart_ links the map's touch handling to the tap that follows it.
 */
#include "game/Ui/MainCity/CMainCityLayer.h"

#include "BuildConfig.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/SceneTextures.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/SpotButton.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CTopBar.h"
#include "game/Ui/MainCity/MonthCards.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { CSceneManager::makers[SceneId::Main_City] = CMainCityLayer::createScene; });

namespace {
const char* picture(int64_t entId) {
  switch (entId) {
    case ent::guanfu: return "buildings/official_building_1.png";
    case ent::shuyuan: return "buildings/school_1.png";
    case ent::jiuguan: return "buildings/new_pub_1.png";
    case ent::tiejiangpu: return "buildings/smithy_1.png";
    case ent::shichang: return "buildings/market_1.png";
    case ent::famuchang: return "buildings/sawmill_1.png";
    case ent::jiaochang: return "buildings/drill_ground_1.png";
    case ent::jianzhugong: return "buildings/bunkhouse_1.png";
    case ent::zhenwuge: return "buildings/tower_1.png";
    case ent::heishi: return "buildings/MysteryShop_1.png";
    case ent::chengchi: return "buildings/wall_1.png";
    case ent::xianshi: return "buildings/limit_shop_1.png";
    case CMainCityLayer::kCampaign: return "buildings/PVERisk_1.png";
    // Of the ids in buildingPanels, kAdvisor is the one that ends here.
    default: return "buildings/Tipman_1.png";
  }
}
}  // namespace

std::unique_ptr<Scene> CMainCityLayer::createScene() { return sceneWithMusic<CMainCityLayer>("bg_maincity"); }

// May be null, for instance before a scene runs, so callers have to check the result.
Ref<CMainCityLayer> CMainCityLayer::running() {
  const Scene* scene = Director::get().running();
  return scene ? opened<CMainCityLayer>(*scene) : nullptr;
}

// Sets the hooks through which other code reaches the city. cityHud looks the city up on each call
// instead of holding on to it, as the city comes and goes with its scene.
void CMainCityLayer::provide() {
  makeTopBar = [](Layer& owner) { return ::make<CTopBar>(owner); };
  cityHud = [] {
    const auto city = running();
    return city ? city->uiLayer->place() : Hud::None;
  };
  monthCards::provide();
}

// The order of the first steps matters: loadEffect reads nodes of uiLayer, and initIrregularBtn
// walks buildingPanels, which bindBuilding fills. bindBuilding also makes the pad that the touch
// handlers below use.
CMainCityLayer::CMainCityLayer() : map_(*this, ui.bkgPanel.mainMap) {
  uiLayer = add(::make<CMainCityUI>(*this), Level::Display, "uiLayer");
  bindBuilding();
  loadEffect();
  initIrregularBtn();
  initTechRedPoint();
  auto& map = ui.bkgPanel.mainMap;
  buildGain.try_emplace(ent::shichang, *this, ent::shichang, map.market_Panel.bubble_Panel);
  buildGain.try_emplace(ent::famuchang, *this, ent::famuchang, map.sawmill_Panel.bubble_Panel);
  buildGain.try_emplace(ent::jianzhugong, *this, ent::jianzhugong, map.bunkhouse_Panel.bubble_Panel);

  listen("BuildingRefresh", [this](const Value& entId) {
    if (entId.truthy()) updateOneBuildUpgradeTime(entId.num());
  });
  listen("REFRESH_AUTO_SWITCH", [this] { refreshAutoSwitch(); });
  listen("showLimitShop", [this] { showLimitShop(); });
  listen("HideTop", [this] {
    // A city that is not in the running scene must leave its bar alone.
    if (running() == this) uiLayer->hideAni();
  });
  listen("ShowTop", [this] {
    if (running() == this) uiLayer->showAni();
  });
  listen("BaseInfoUpdate", [this] {
    updateLock();
    refreshCityWall();
    updateCountryFlagEffect();
  });
  listen("refreshRedPoint", [this](const Value& point) { refreshRedPoint(point["name"].text(), point["flag"].truthy()); });
  listen("COMBAT_RISK_FINISH", [this] {
    pointAtCampaign();
    guide::check(*this);
  });
  for (const char* message : {"GetOnlineGiftRes", "RewardOnlineGiftRes"}) registerCmd(message, [this] { refreshUItipManPanel(); });
  registerCmd("GetAwardActivityStatusRes", [this] { checkActivityAward(); });
  registerCmd("CancelBuildingRes", [this](const CSockMessage& reply) { cancelBuilderWorking(reply.body["casBuilderId"].num()); });

  ui.bkgPanel->setTouch({.on = false, .swallow = false});  // whoever turns its touches on leaves the map movable
  // Remembers whose pad was open when the touch began, 0 for none. onEnded hides the pad before
  // onSpot runs, so onSpot could not learn this from the pad itself.
  map_.onBegan = [this] { padAtStart_ = buildPad->isShow() ? buildPad->entId : 0; };
  map_.onEnded = [this] {
    if (padAtStart_) buildPad->hide();
    once([this] { padAtStart_ = 0; }, 0);  // a place hears of the touch after the map
  };
  Logic->setPMainCityParameterObject(this);
  eachDay([this] { checkRedPoint(); });
}

void CMainCityLayer::enter() {
  if (DEVICE_MEMORY_IS_ENOUGH) frames::readAhead(sheetsOfScreens());
  updateBuildUpgradeTime();
  refreshAutoSwitch();
  refreshCityWall();
  updateCountryFlagEffect();
  updateLock();
  map_.reset();
  askHud();
  for (auto& [entId, bubble] : buildGain) bubble.checkState();
  checkRedPoint();
  checkActivityAward();
  pointAtCampaign();
  refreshUItipManPanel();
  // The wait is counted in frames: 60 to 120 seconds, which at 30 frames per second is 1800 to
  // 3600.
  continue_([this] { talk(); }, 60.0 * Tools->random(1, 2) * CUpdater::framePerSec());
}

void CMainCityLayer::enterTransitionFinish() { guide::check(*this); }

void CMainCityLayer::exit() {
  // exchange empties timeCounter first, so the loop walks a separate map and a second exit finds
  // nothing left to remove.
  for (auto& [entId, counter] : std::exchange(timeCounter, {})) updater->remove(counter);
}

void CMainCityLayer::bindBuilding() {
  auto& map = ui.bkgPanel.mainMap;
  // clang-format off
  buildingPanels = {{ent::guanfu, map.official_building_Panel}, {ent::shuyuan, map.school_Panel}, {ent::jiuguan, map.pub_Panel},
                    {ent::tiejiangpu, bound::as<Spot>(*map.smithy_Panel)}, {ent::shichang, map.market_Panel}, {ent::famuchang, map.sawmill_Panel},
                    {ent::jiaochang, map.drill_ground_Panel}, {ent::jianzhugong, map.bunkhouse_Panel}, {ent::zhenwuge, map.PVETower_Panel},
                    {ent::heishi, map.MysteryShop_Panel}, {ent::chengchi, bound::as<Spot>(*map.CityWall_Panel)}, {ent::xianshi, map.BBBuy_Panel},
                    {kCampaign, map.PVERisk_Panel}, {kAdvisor, map.tipManPanel}};
  // clang-format on
  buildPad = std::make_unique<CMainCityBuildPad>(*this);
  const std::map<int64_t, std::string> names{{ent::chengchi, "城池"}, {ent::xianshi, "限时商店"}, {kCampaign, "战役"}, {kAdvisor, "军师"}};
  // The four places in names have fixed texts, the others take theirs from the building table. A
  // level is shown for buildings with a pad and for chengchi.
  for (auto& [entId, spot] : buildingPanels) {
    const auto name = names.find(entId);
    spot.namebkg.name->setText(name == names.end() ? dataCenter->takeBuildConfig(entId).text("buiName") : name->second);
    spot.namebkg.level->setVisible(buildPad->support(entId) || entId == ent::chengchi);
  }
}

void CMainCityLayer::initIrregularBtn() {
  for (auto& [entId, spot] : buildingPanels) {
    // The layout's frame serves as a position mark: it is hidden and the SpotButton put in its
    // place. The button's handler copies entId, because it outlives this loop.
    spot.btn_frame->setVisible(false);
    const auto button = spot->add(::make<SpotButton>(picture(entId), [this, entId = entId] { onSpot(entId); }), -2, "irrBtn");
    button->setPosition(spot.btn_frame->position());
  }
}

void CMainCityLayer::loadEffect() {
  auto& map = ui.bkgPanel.mainMap;
  const auto play = [](const char* name, const Ref<Node>& parent) { effectLoader->createEffect(name, parent.get()).start(); };
  play("BirdFly", map.bigBird_NodePanel);
  play("HorseMan", map.horseMan_NodePanel);
  effectLoader->createEffect("BirdFlyNode", nullptr, map.bigBird_NodePanel.get()).start();
  effectLoader->createEffect("HorseManNode", nullptr, map.horseMan_NodePanel.get()).start();
  // Kept without being started, unlike the effects around it.
  cityWallEffect = effectLoader->createEffect("WW_CityWallUpgrade", map.CityWall_Panel.glow_panel.get());
  play("WW_RiskEntry", map.PVERisk_Panel);
  const auto& claim = uiLayer->nodes().base_panel.GodEquip_btn;
  // Decided once, while the city is built, by whether the button is visible at that moment.
  if (claim->visible()) play("MainCity_lingqushenbing", claim);
  for (auto& water : {map.water_panel_0, map.water_panel_1, map.water_panel_2}) play("MainCity_Wave", water);
}

void CMainCityLayer::updateCountryFlagEffect() {
  const int64_t country = KingData->BaseInfoData->countryId;
  // BaseInfoUpdate also arrives for changes that have nothing to do with the country; without this
  // check the flags would restart each time.
  if (country == oldCountry) return;
  countryFlagEffect1.remove();
  countryFlagEffect2.remove();
  oldCountry = country;
  const std::string name = "CountryFlag_" + std::to_string(country);
  // The old flags are gone and oldCountry is set by now, so a country without an effect shows no
  // flag and is not tried again until it changes.
  if (!effectLoader->effects.count(name)) return;
  countryFlagEffect1 = effectLoader->createEffect(name, ui.bkgPanel.mainMap.countryFlag_panel_1.get()).start();
  countryFlagEffect2 = effectLoader->createEffect(name, ui.bkgPanel.mainMap.countryFlag_panel_2.get()).start();
}

void CMainCityLayer::updateLock() {
  // Affects just the name tag. The button of a locked place can still be tapped, and onSpot does
  // its own check.
  for (auto& [entId, spot] : buildingPanels) spot.namebkg->setVisible(bool(dataCenter->checkBuildingUnlock(entId)));
}

/// The limited-time shop came or went while the player is here.
void CMainCityLayer::showLimitShop() {
  const int64_t status = Logic->discountShopStatus;
  // A status other than 0 or 1 leaves the panel as it is.
  if (status == 0 || status == 1) ui.bkgPanel.mainMap.BBBuy_Panel->setVisible(status == 1);
}

/// An open pad is closed by the map at the end of the same touch, so a tap opens one only when none was open.
void CMainCityLayer::onSpot(int64_t entId) {
  // With no pad open, a tap on guanfu shows its pad and openSpot adds nothing. With that pad open,
  // a tap on guanfu or shuyuan leaves just the closing done by the map, while a tap on jiuguan
  // still opens its screen. Tapping the pad's own building skips the check whether it is open.
  if (padAtStart_ != entId) {
    if (!dataCenter->isBuildingOpen(entId)) return;
    if (!padAtStart_) buildPad->show(entId);
  }
  openSpot(entId);
}

void CMainCityLayer::openSpot(int64_t entId) {
  switch (entId) {
    case ent::jiuguan: show("Pub"); break;
    case ent::jianzhugong: show("Builder"); break;
    case ent::zhenwuge: show("TowerLayer"); break;
    case ent::chengchi:
      onClickCityWall();
      guide::done();
      break;
    case ent::xianshi:
      // given() tells an unknown status from a real 0: until the status is known, a tap opens
      // nothing and shows no tip.
      if (Logic->discountShopStatus.given() && Logic->discountShopStatus == 1) show("LimitSaleLayer");
      else if (Logic->discountShopStatus.given() && Logic->discountShopStatus == 0) CSystemTips::create("限时商店未开启");
      break;
    case kCampaign: show("Risk"); break;
    case kAdvisor: show("TipsManLayer"); break;
    default: break;  // the pad is all
  }
}

void CMainCityLayer::OnBtnClick(Button& sender) {
  auto& map = ui.bkgPanel.mainMap;
  if (map.pub_Panel.freeCard_btn == &sender) show("Pub");
  else if (map.tipManPanel.box_btn == &sender || map.tipManPanel.bubble_btn == &sender) show("TipsManLayer");
  else buildPad->onButton(sender);
}

// Returns null if a screen of mode One is already open or if the new one cannot be made. The new
// screen is made before an open one is touched, so a failure, such as an upgrade window for a
// building the player lacks, leaves the open one alone. In mode Renewed the open screen goes on to
// the new one; otherwise the new one is placed over the city.
Ref<Layer> CMainCityLayer::show(std::string_view name, const Value& args) {
  const CityScreen& screen = cityScreen(name);
  const auto open = shown(name);
  if (open && screen.mode == CityScreen::One) return nullptr;
  auto made = makeCityScreen(screen, args);
  if (!made) return nullptr;
  if (open && screen.mode == CityScreen::Renewed) return goOnTo(*open, made.take());
  return placeCityScreen(screen, *this, Level::Screen, made.take());
}

Ref<Layer> CMainCityLayer::shown(std::string_view name) const {
  const auto nodes = childList();
  // Searched from the end, so of several layers with the same name the one added last is found.
  for (auto node = nodes.rbegin(); node != nodes.rend(); ++node)
    if (auto* layer = dynamic_cast<Layer*>(*node); layer && layer->screen == name) return layer;
  return nullptr;
}

// Looks in two places: among the city's own children, where one layer is removed, and among the
// layers beside the city, where all with that name are.
void CMainCityLayer::close(std::string_view screen) {
  if (const auto open = shown(screen)) open->remove();
  if (!parent()) return;
  for (Node* node : parent()->childList())  // opened from elsewhere, it lies over the city
    if (const auto layer = dynamic_cast<Layer*>(node); layer && layer->screen == screen) layer->remove();
}

void CMainCityLayer::refreshAutoSwitch() {
  using namespace AutoSwithType;
  struct Way {
    int type;
    const char *from, *to;
  };
  // clang-format off
  static constexpr Way ways[] = {
      {TOWER_2_HERO, "TowerLayer", "HeroInfo"},    {TOWER_2_SMITH, "TowerLayer", "SmithyLayer"}, {TOWER_2_SCHOOL, "TowerLayer", "School"},
      {TOWER_2_DRILL, "TowerLayer", "BuildingUpgradeLayer"}, {TOWER_2_PUB, "TowerLayer", "Pub"}, {TOWER_2_FORMATION, "TowerLayer", "Formation"},
      {BATTLE_2_HERO, "Risk", "HeroInfo"},         {BATTLE_2_SMITH, "Risk", "SmithyLayer"},      {BATTLE_2_SCHOOL, "Risk", "School"},
      {BATTLE_2_DRILL, "Risk", "BuildingUpgradeLayer"},      {BATTLE_2_PUB, "Risk", "Pub"},      {BATTLE_2_FORMATION, "Risk", "Formation"},
      {PUB_HERO, "Pub", "HeroInfo"},               {ACTIVE_HERO, "ActivityLayer", "HeroInfo"},   {MISSION_HERO, "Mission", "HeroInfo"}};
  // clang-format on
  for (auto& way : ways) {
    if (way.type != Logic->autoSwithType) continue;
    if (way.from == std::string_view("TowerLayer")) {
      Logic->CheckTowerExit();
      close("InstanceZones");  // instances end as tower floors do
    }
    // Cleared before the screens change, so the same request is not carried out again at the next
    // enter or REFRESH_AUTO_SWITCH.
    Logic->setAutoSwith(NONE);
    close(way.to);  // one that lay below all the while shows something else
    // The upgrade window needs to know its building, which for both DRILL rows is jiaochang; the
    // other screens open without an argument.
    show(way.to, way.to == std::string_view("BuildingUpgradeLayer") ? Value(ent::jiaochang) : Value());
    // The old screen goes last, when the new one has already been opened.
    return close(way.from);
  }
}
}  // namespace qel::ui
