#include "game/Ui/Guide/GuideStep.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/widgets/ListView.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldWindows.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "game/Ui/Guide/FindControl.h"
#include "game/Ui/Guide/MapIntroduction.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
int64_t weakHero(int64_t besides) {
  for (auto& hero : KingData->heroSets->heros)
    if (hero->bInFormation && hero->level <= 3 && hero->heroId != besides) return hero->heroId;
  return 0;
}

namespace {
/// Whether a chest of the first chapter can be opened: it has the stars, and nobody has taken what is in it.
bool chestWaits(ColumnName stars, data::Int data::UserRiskParentInfo::* taken) {
  const auto chapter = WarData->RiskData->parentList.get(1);
  return chapter && chapter->totalStar >= Tools->takeConfig("config/Data/main/riskparentscene", 1).num(stars) && (*chapter).*taken == 0;
}

/// Whether the nobles' builder is there for good, who is tried first otherwise.
bool hasNobleBuilder() {
  const auto builder = dataCenter->takeBuilderInfo(4);
  return builder && builder->status == 0;
}

/// The hero screen that the header bar opened.
CHeroInfo* heroHub() { return dynamic_cast<CHeroInfo*>(Director::get().running()->find("TopBar_HeroInfo")); }

/// The first hero of the line-up's list who doesn't fight yet.
Ref<Node> freshHero(Node& scene) {
  Node* screen = scene.find("TopBar_Formation");
  const auto list = Ref<Node>(screen ? screen->find("cardListView") : nullptr).as<ListView>();
  for (size_t i = 0; list && i < list->count(); i++)
    if (!list->row(i)->find("isfighting")->visible()) return list->row(i)->find("comm_btn");
  return nullptr;
}

/// The gold mine to begin with: one of two that all countries share, when both are full the one of the player's own.
Ref<Node> freeMine(Node& scene) {
  const auto& king = *KingData->BaseInfoData;
  const int first = 2 + king.userId % 2, second = 5 - first, own = king.countryId == 1 ? 9 : king.countryId == 2 ? 10 : 8;
  const auto free = [](int area) { return !MineView::goldFull(area); };
  const int area = free(first) ? first : free(second) ? second : free(own) ? own : first;
  return findControl(scene, "Gold_Panel/Panel_" + std::to_string(area) + "/city_btn");
}

/// The gifts that wait for a new player, then the way back to the city.
void showGifts(CTutorialLayer& guide) {
  const auto status = Logic->getActiviStatus();
  for (auto [name, screen] : {std::pair{"sevenDaySignStatus", "sevenDayGiftView"}, {"signStatus", "signView"}})
    if (status[name].num() == 1) showCityScreen(screen);
  if (Node* hub = guide.scene().find("heroInfoLayer")) hub->remove();
  guide.quit();
}

constexpr std::string_view kCampaign = "PVERisk_Panel/irrBtn", kFirstChapter = "riskLayer/listPanel_1/panel1/comm_btn",
                           kFight = "nodeInfoLayer/startfighting_btn", kEnter = "mainMap/info_btn", kBook1 = "heroInfoLayer/item_Panel/item1",
                           kBook2 = "heroInfoLayer/item_Panel/item2", kMenu = "topBar/btn_close";

/// The step after one that unrolls the header bar's menu, where that is open.
template <int next> int afterMenu() { return findControl(*Director::get().running(), "topBar/btn_open") ? next : 0; }

/// The next ruler of the introduction, which begins with the first.
void introduce(CTutorialLayer& guide) {
  auto realm = opened<MapIntroduction>(guide);
  if (!realm) realm = guide.add(::make<MapIntroduction>(*opened<CBigMap>(guide.scene())), -2);
  realm->goOn(guide.life().guard([&guide] { guide.fadeOK = true; }));
}

// The gold mine
constexpr int64_t kGround = 20907, kCamp = 21007;  // where the player settles, and the brigands beside him

CGoldMineLayer& mine() { return dynamic_cast<CGoldMineLayer&>(*goldWindows::layer); }

/// A node over a tile of the mine's map, to be lit; it can reach higher, so that the name of what stands there is seen.
template <int64_t point, int height = 0> Ref<Node> tile(Node&) {
  const std::string name = "tile " + std::to_string(point) + " " + std::to_string(height);
  if (Node* known = goldMap->child(name)) return known;
  const auto place = goldMap->add(::make<Node>(), 0, name);
  const auto [w, h] = goldMap->tileSize();
  place->setSize({w, std::max(h, float(height))});
  place->setPosition(goldMap->getTileCenterPosById(point) + Vec2{0, (place->size().h - h) / 2});
  return place;
}

/// Touches the lit tile, which opens the window about what stands there.
void touchTile(CTutorialLayer& guide) {
  goldMap->doTouchEnded(guide.pressedAt());
  guide.showMessage();
}

void closeWindows() {
  for (Node* open : mine().childList())
    if (dynamic_cast<PopWnd*>(open)) open->remove();
}

/// Asks which army is to go to the brigands.
void chooseArmy(CTutorialLayer& guide) {
  closeWindows();
  goldWindows::selectArmy(goldMineWar->getTileManager().getTileData(kCamp));
  guide.showMessage();
}

void playOn(std::optional<int> step = {}) {
  closeWindows();
  mine().testFresh(step);
}

const GuideStep kSteps[] = {
    // The scripted country war
    {.id = 1, .begins = true},
    {.id = 10, .pressed = [](CTutorialLayer&) { scenes->pushSceneWithLoading(SceneId::World_Map); }},
    // 0: the realm and its rulers, on the world map
    {.id = 15, .begins = true, .shown = introduce},
    {.id = 16, .shown = introduce},
    {.id = 17, .shown = introduce},
    {.id = 18, .shown = introduce},
    {.id = 19, .shown = [](CTutorialLayer& guide) { opened<MapIntroduction>(guide)->remove(); }},
    {.id = 21, .lit = "rightDown_Panel/gold_btn", .resume = 22, .pressed = [](CTutorialLayer&) { Logic->enterGoldWar({{"goldMineId", 16}}); }},
    // the first contest, played by the mine's script: its windows open, and the script stands for what they would ask of the server
    {.id = 22, .lit = "the ground", .find = tile<kGround>, .shown = [](CTutorialLayer&) { mine().jumpToBase(kGround); }, .pressed = touchTile},
    {.id = 23,
     .lit = "btn1_Panel/btn",
     .pressed =
         [](CTutorialLayer&) {
  playOn();
  guide::ready();
}},
    {.id = 25, .shown = [](CTutorialLayer&) { playOn(); }},
    {.id = 26, .lit = "the camp", .find = tile<kCamp, 170>, .pressed = touchTile},
    {.id = 27, .lit = "PK_btn", .pressed = chooseArmy},
    {.id = 28,
     .lit = "Army1/btn",
     .pressed =
         [](CTutorialLayer& guide) {
  playOn();
  guide.showMessage();
}},
    {.id = 32, .lit = "the treasure", .find = tile<kCamp>, .pressed = touchTile},
    {.id = 33, .lit = "btn1_Panel/btn", .pressed = chooseArmy},
    {.id = 34, .lit = "Army3/btn", .pressed = [](CTutorialLayer&) { playOn(6); }},
    {.id = 36, .lit = "backPanel/back_btn", .resume = 37},
    {.id = 37, .lit = "rightDown_Panel/close_btn", .resume = 101},
    // 1: stores, an upgrade, builders, the first fight and the first stage
    {.id = 101, .begins = true},
    {.id = 102, .lit = "sawmill_Panel/bubble_Panel", .instead = [] { return KingData->BaseInfoData->casBronze > 0 ? 0 : 103; }},
    {.id = 103, .lit = "market_Panel/bubble_Panel", .instead = [] { return KingData->BaseInfoData->casMoney > 0 ? 0 : 104; }},
    {.id = 105, .lit = "official_building_Panel/irrBtn"},
    {.id = 106, .lit = "mainMap/levelup_btn"},
    {.id = 107, .lit = "buildingUpgradeLayer/lvup_btn"},
    {.id = 109, .lit = "bunkhouse_Panel/irrBtn"},
    {.id = 110, .lit = "builderLayer/Panel_worker4/try_btn", .instead = [] { return hasNobleBuilder() ? 112 : 0; }},
    {.id = 111, .lit = "getVIPLayer/ok_btn"},
    {.id = 112, .lit = "builderLayer/auto_btn"},
    {.id = 113, .lit = "autoWorkLayer/ALLselect_CheckBox"},
    {.id = 114, .lit = "autoWorkLayer/start_btn"},
    {.id = 119, .lit = kCampaign, .resume = 120, .pressed = [](CTutorialLayer&) { Logic->enterCombat("C_27c974f7-0175-4602-b190-a9180ff604ea"); }},
    {.id = 126, .lit = kCampaign},
    {.id = 127, .lit = kFirstChapter},
    {.id = 129, .lit = "nodeSelectLayer/node_1"},
    {.id = 130, .lit = kFight},
    // 2: a new hero, who learns and fights, and three more stages
    {.id = 201, .begins = true},
    {.id = 202, .lit = "pub_Panel/irrBtn", .closes = "riskLayer"},
    {.id = 203, .lit = "pubLayer/Panel1/btn"},
    {.id = 205, .lit = "pubNewLayer/btn_check"},
    {.id = 207, .lit = kBook2},
    {.id = 208, .lit = kBook1},
    {.id = 209, .lit = kBook1},
    {.id = 211, .lit = kMenu, .instead = afterMenu<212>},
    {.id = 212, .lit = "topBar/formation_btn"},
    {.id = 213, .lit = "TopBar_Formation/cardListView", .find = freshHero},
    {.id = 214, .lit = "TopBar_Formation/ok_btn"},
    {.id = 215, .closes = "heroInfoLayer"},
    {.id = 216, .lit = kCampaign},
    {.id = 217, .lit = kFirstChapter},
    {.id = 218, .lit = "nodeSelectLayer/node_2"},
    {.id = 219, .lit = kFight, .resume = 220},
    {.id = 220, .lit = "nodeSelectLayer/node_3"},
    {.id = 221, .lit = kFight, .resume = 222},
    {.id = 222, .lit = "nodeSelectLayer/node_4"},
    {.id = 223, .lit = kFight},
    // 3: the chests of the stars, and what to wear
    {.id = 301, .needs = "riskLayer", .begins = true},
    {.id = 302,
     .lit = "Panel_10star/btn_open",
     .needs = "nodeSelectLayer",
     .instead = [] { return chestWaits("star1", &data::UserRiskParentInfo::starAward1) ? 0 : 304; }},
    {.id = 303, .lit = "awardLayer/get_item"},
    {.id = 304,
     .lit = "Panel_20star/btn_open",
     .closes = "awardLayer",
     .needs = "nodeSelectLayer",
     .instead = [] { return chestWaits("star2", &data::UserRiskParentInfo::starAward2) ? 0 : 306; }},
    {.id = 305, .lit = "awardLayer/get_item"},
    {.id = 307, .lit = kMenu, .closes = "awardLayer", .instead = afterMenu<308>},
    {.id = 308, .lit = "topBar/hero_btn", .closes = "awardLayer"},
    {.id = 309, .lit = "TopBar_HeroInfo/btn_equip"},
    {.id = 310, .lit = "TopBar_HeroInfo/rightPanel_equip/btn_dress"},
    {.id = 312, .lit = "TopBar_HeroInfo/rightPanel_equip/btn_uplv"},
    {.id = 314, .lit = "topBar/backBtn"},
    // Heroes of the troop who have fallen behind
    {.id = 350, .needs = "riskLayer"},
    {.id = 351, .lit = kMenu, .instead = afterMenu<352>},
    {.id = 352, .lit = "topBar/hero_btn"},
    {.id = 353, .lit = "TopBar_HeroInfo/item_Panel/item2"},
    {.id = 354,
     .lit = "TopBar_HeroInfo/item_Panel/item2",
     .instead = [] { return heroHub() && weakHero(heroHub()->heroId()) ? 0 : 355; },
     .shown = [](CTutorialLayer&) { heroHub()->changeSelHeroIndex(weakHero(heroHub()->heroId())); }},
    {.id = 356, .lit = "topBar/backBtn"},
    // 4: a great hero, and the gifts of the first days
    {.id = 401, .begins = true},
    {.id = 402, .lit = "pub_Panel/irrBtn", .closes = "riskLayer", .clears = true},
    {.id = 403, .lit = "pubLayer/Panel3/btn_1"},
    {.id = 404, .lit = "pubNewLayer/btn_check"},
    {.id = 406, .lit = kBook2},
    {.id = 407, .lit = kBook1},
    {.id = 408, .lit = kBook1},
    {.id = 410, .lit = kMenu, .instead = afterMenu<411>},
    {.id = 411, .lit = "topBar/formation_btn"},
    {.id = 412, .pressed = showGifts},
    // 5: the academy, and the second chapter of the campaign
    {.id = 501, .begins = true},
    {.id = 502, .lit = "school_Panel/irrBtn", .closes = "riskLayer"},
    {.id = 503, .lit = kEnter},
    {.id = 504, .lit = "schoolLayer/study_cost_Panel/btn"},
    {.id = 505, .lit = "dialogLayer/YESbtn"},
    {.id = 506, .closes = "schoolLayer"},
    {.id = 507, .lit = kCampaign},
    {.id = 508, .lit = "riskLayer/listPanel_2/panel1/comm_btn"},
    // 6: the shops
    {.id = 550, .begins = true},
    {.id = 551, .lit = "MysteryShop_Panel/irrBtn", .closes = "riskLayer"},
    {.id = 552, .lit = kEnter},
    {.id = 555, .lit = "mysteryShop/btn_2_yinbi"},
    {.id = 557, .lit = "mysteryShop/btn_3_gold"},
    // 7: the smithy
    {.id = 580, .begins = true},
    {.id = 581, .lit = "smithy_Panel/irrBtn", .closes = "riskLayer"},
    {.id = 582, .lit = kEnter},
    {.id = 584, .lit = "simthyLayer/toptagPanel/btn_compose"},
    {.id = 585, .lit = "simthyLayer/clothPieceListView/btn1"},
    {.id = 586, .lit = "simthyLayer/composePanel/infoPanel/btn_compose"},
    {.id = 588, .lit = "simthyLayer/toptagPanel/btn_decompose"},
    {.id = 590, .lit = "simthyLayer/toptagPanel/btn_reduction"},
    // The drill ground
    {.id = 601, .begins = true},
    {.id = 602, .lit = "drill_ground_Panel/irrBtn", .closes = "riskLayer"},
    {.id = 603, .lit = kEnter},
    // 8: the elite campaign
    {.id = 701, .begins = true},
    {.id = 702, .lit = kCampaign, .closes = "riskLayer"},
    {.id = 703, .lit = "riskLayer/elite_btn"},
    {.id = 704, .lit = kFirstChapter},
    // 9: the war cities and the gold mines
    {.id = 801, .lit = "uiLayer/gvgbtn", .resume = 802, .closes = "riskLayer", .shown = [](CTutorialLayer&) { Logic->setBigMapType(1); }},
    {.id = 802, .begins = true},
    {.id = 803, .lit = "rightDown_Panel/gold_btn"},
    {.id = 804, .lit = "Gold_Panel", .resume = 805, .find = freeMine},
    // 10: the tower
    {.id = 901, .begins = true},
    {.id = 902, .lit = "PVETower_Panel/irrBtn", .closes = "riskLayer", .clears = true},
    {.id = 904, .lit = "towerLayer/start_btn"},
    {.id = 906, .lit = "towerLayer/chanllenge_btn"},
};
}  // namespace

Ref<Node> GuideStep::control(Node& scene) const { return find ? find(scene) : findControl(scene, lit); }

const GuideStep& GuideStep::of(int id) {
  const auto row = std::find_if(std::begin(kSteps), std::end(kSteps), [id](auto& step) { return step.id == id; });
  if (row != std::end(kSteps)) return *row;
  static std::map<int, GuideStep> ordinary;
  ordinary[id].id = id;
  return ordinary[id];
}

int GuideStep::sceneOf(int id) {
  if (id > 0 && id <= 12) return SceneId::GVG_War;
  const auto within = [id](int first, int last) { return first <= id && id <= last; };
  if (within(15, 21) || id == 37 || within(802, 804)) return SceneId::World_Map;
  if (within(22, 36) || within(805, 806)) return SceneId::GoldMine;
  return SceneId::Main_City;
}
}  // namespace qel::ui
