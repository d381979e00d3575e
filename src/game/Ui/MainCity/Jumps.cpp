/*
 * Turns a jump id, or the id of a calendar activity, into an opened screen. A few ids are dealt
 * with in code; the others are rows of a table that names the screen, a feature to ask for first,
 * a step that leaves the wished tab with Logic, and the screen's arguments. Both ways that stay in
 * the city end in open(), while the world map is pushed as a scene of its own. The window the
 * player came from is removed after the target has opened, so a failed jump leaves it standing.
 */
#include "game/Ui/MainCity/Jumps.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
constexpr int kHeroes = 10001, kConquest = 10007, kInstances = 10019;  // features
enum MapTab { War = 1, Mine = 3 };

// One row of the jump table. A feature of 0 skips the check and a null `before` leaves the tab as
// it is.
struct Jump {
  int id;
  const char* screen;
  int feature = 0;             // asked before anything else; most screens ask for their own
  void (*before)() = nullptr;  // says on which tab it opens
  Value args = {};
};

template <int Tab> void guildTab() { Logic->setGuildType(Tab); }
template <int Tab> void riskTab() { Logic->setRiskType(Tab); }
/// The first hero, on that tab.
void heroTab(const char* tab) {
  // Without heroes nothing is set, and the screen is still opened.
  if (const auto& heroes = KingData->heroSets->heros; !heroes.empty()) Logic->setHeroInfoParameter(heroes.front()->heroId, tab);
}

const Jump kJumps[] = {
    {1001, "HeroInfo"},
    {1002, "HeroInfo", kHeroes, [] { heroTab("equip"); }},
    {1003, "HeroInfo", kHeroes, [] { heroTab("diamond"); }},
    {1004, "HeroInfo", kHeroes, [] { heroTab("up"); }},
    {1005, "HeroInfo", kHeroes, [] { heroTab("group"); }},
    {2001, "TowerLayer"},
    {3001, "SmithyLayer"},
    {4001, "School"},
    {5001, "Pub"},
    {6001, "Arena"},
    {7001, "Friend"},
    {8001, "GuildLayer"},
    {8002, "GuildLayer", 0, guildTab<2>},
    {9001, "Risk"},
    {9002, "Risk", 0, riskTab<2>},
    {10001, "Bag"},
    {12001, "Recharge"},
    {13001, "MysteryShop", 0, nullptr, true},  // with the player's currencies
    {14001, "OfficialBuilding"},
    {17001, "GvGShortCut", kConquest, nullptr, "HLG"},
    {18001, "Builder"},
};

bool open(const char* screen, const Value& args, Layer* from) {
  const auto city = Logic->getMainCityParameterObject().as<CMainCityLayer>();
  if (!city) return false;
  if (from && from->parent() != city.get()) return bool(goOnTo(*from, screen, args));  // it lies over the city's own screens
  // A show() that yields nothing still counts as success if the screen is already up.
  if (!city->show(screen, args) && !city->shown(screen)) return false;
  if (from) from->remove();
  return true;
}

bool openBuilding(int64_t entId, Layer* from) { return dataCenter->isBuildingOpen(entId) && open("BuildingUpgradeLayer", entId, from); }

bool openWorld(MapTab tab, Layer* from) {
  if (!dataCenter->isOpen(kConquest)) return false;
  Logic->setBigMapType(tab);
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  if (from) from->remove();
  return true;
}
}  // namespace

bool goThere(int64_t jumpId, Layer* from) {
  if (jumpId == 11001) return openWorld(Mine, from);
  if (jumpId == 15001) return openBuilding(config::EntityName::guanfu, from);
  if (jumpId == 16001) return openBuilding(config::EntityName::shuyuan, from);
  for (auto& jump : kJumps) {
    if (jump.id != jumpId) continue;
    if (jump.feature && !dataCenter->isOpen(jump.feature)) return false;
    // Comes after the feature check, so a refused jump doesn't change the tab, and before open(),
    // so the tab is set when the screen is built.
    if (jump.before) jump.before();
    return open(jump.screen, jump.args, from);
  }
  return false;
}

bool goToActivity(int64_t id, Layer* from) {
  switch (id) {
    case 1: return goThere(2001, from);
    case 2: return goThere(9001, from);
    case 3:
    case 1000: return dataCenter->isOpen(kInstances) && open("InstanceZones", {}, from);
    case 4:
    case 1002: return openWorld(War, from);
    case 1001:
    case 1003:
    case 1004:
    case 1005: return openWorld(Mine, from);
    default: return false;
  }
}
}  // namespace qel::ui
