/*
 * Keeps one table of the screens that the city can open, and opens, places and replaces them by
 * name. The rows stand here, while the files of the screens add their makers through addScreen at
 * program start. Opening runs from the lookup to the maker and on to placeCityScreen, which marks
 * the layer with its row's name; goOnTo later relies on that mark. A row's mode isn't applied
 * here, so callers have to heed it themselves.
 */
#include "game/Ui/MainCity/Screens.h"

#include <algorithm>
#include <stdexcept>

#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
/// What the city, its display, the header bar and the sources of things can lead to, built or not.
std::vector<CityScreen>& table() {
  using S = CityScreen;
  using Board = ParameterBoard;
  // Built at the first call, so an addScreen that runs during static initialization finds it
  // ready, whichever file comes first.
  static std::vector<CityScreen> screens{
      // Buildings
      {"BuildingUpgradeLayer", "buildingUpgradeLayer"},
      {"CityWall"},
      {"SmithyLayer", "simthyLayer", S::Many},  // spelt so
      {"School", "schoolLayer"},
      {"Market"},
      {"OfficialBuilding"},
      {"MysteryShop", "mysteryShop"},
      {"Arena", "ArenaLayer"},
      {"TowerLayer", "towerLayer"},
      {"Risk", "riskLayer"},
      {"Pub", "pubLayer", S::One, &Board::setPubParameterObject},
      {"Builder", "builderLayer"},
      {"TipsManLayer", "tipsManLayer"},
      {"LimitSaleLayer"},
      {"InstanceZones"},
      // Heroes, things and friends
      {"HeroInfo", "heroInfoLayer"},
      {"SkillUp"},   // {heroId}
      {"SkillTip"},  // {skillId}
      {"Formation", "FormationLayer"},
      {"Bag"},
      {"DivineTroops"},
      {"HpAdd"},
      {"Friend"},
      {"MailSysLayer"},
      // The head-up display
      {"KingLayer"},
      {"NobleSysLayer", "NobleSysLayer"},
      {"FriendsCircle"},
      {"Chat"},
      {"MonthCard"},
      {"FirstBuy"},
      {"Recharge"},
      {"RankingListLayer"},
      {"sevenDayGuideActivities", "sevenDayLayer", S::Renewed, &Board::setSevenDayParameterObject},
      {"ChallengeActivities", "ActiveLayer", S::Renewed, &Board::setActiveParameterObject},
      {"ActivityLayer", "Acitive", S::Renewed, &Board::setActiveParameterObject},
      {"PresentGiftActivities", "Present", S::Renewed, &Board::setPresentParameterObject},
      {"MainSceneShopLayer"},
      {"GovPost"},
      {"SetLayer", "setLayer", S::Renewed},
      {"GuildLayer"},
      {"DailyActivity", "", S::One, &Board::setDailyActParameterObject},
      {"GvGShortCut"},
      {"GoldenPKnewsLayer"},
      // The world map
      {"CityWar"},
      {"WarInvite"},
      {"SeasonRank"},
      {"GoldInvite"},
      {"TempWarEntry"},
      {"ActivityAward"},
      {"Mission"},
  };
  return screens;
}
}  // namespace

const std::vector<CityScreen>& cityScreens() { return table(); }

// The row keeps only a view of the name, so the name must outlive the table, as a literal does. A
// new row may move the others in memory, so no reference from cityScreen may be held across this
// call.
void addScreen(std::string_view name, std::function<Created<Layer>(const Value& args)> make) {
  auto& all = table();
  auto row = std::find_if(all.begin(), all.end(), [&](auto& screen) { return screen.name == name; });
  if (row == all.end()) row = all.insert(all.end(), {name});
  row->make = std::move(make);
}

// An unknown name is a mistake in the code and throws, unlike a known row without a maker, which
// only leads to a toast.
const CityScreen& cityScreen(std::string_view name) {
  const auto& all = cityScreens();
  const auto found = std::find_if(all.begin(), all.end(), [&](auto& screen) { return screen.name == name; });
  if (found == all.end()) throw std::invalid_argument("no screen " + std::string(name));
  return *found;
}

Created<Layer> makeCityScreen(const CityScreen& screen, const Value& args) {
  if (screen.make) return screen.make(args);
  CSystemTips::create("暂未开放,敬请期待");
  return nullptr;
}

Ref<Layer> showCityScreen(std::string_view name, const Value& args) {
  auto made = makeCityScreen(cityScreen(name), args);
  return made ? placeCityScreen(cityScreen(name), sceneOfAsker(nullptr), Level::Window, made.take()) : nullptr;
}

// The mark is set before the layer is added, so it is there as soon as the layer is on its parent.
// The board is told only if the row names a setter and Logic exists.
Ref<Layer> placeCityScreen(const CityScreen& screen, Node& parent, int level, std::unique_ptr<Layer> made) {
  made->screen = screen.name;
  const Ref<Layer> opened = parent.add(std::move(made), level, screen.child);
  if (screen.keep && Logic) (*Logic.*screen.keep)(opened);
  return opened;
}

// The new screen is made first, and a failure returns while the old one is still untouched. The
// old one goes last because its parent and level are still needed for the new one.
Ref<Layer> goOnTo(Layer& from, std::string_view name, const Value& args) {
  const CityScreen& screen = cityScreen(name);
  auto made = makeCityScreen(screen, args);
  if (!made) return nullptr;
  const auto opened = placeCityScreen(screen, *from.parent(), from.z(), made.take());
  from.remove();
  return opened;
}

// A layer that didn't come from the table has no mark, so its successor just takes over its level
// and name. With a mark the successor is placed by the same row and so is marked and kept like the
// first.
Ref<Layer> goOnTo(Layer& from, std::unique_ptr<Layer> next) {
  const Ref<Layer> opened = from.screen.empty() ? from.parent()->add(std::move(next), from.z(), from.name())
                                                : placeCityScreen(cityScreen(from.screen), *from.parent(), from.z(), std::move(next));
  from.remove();
  return opened;
}
}  // namespace qel::ui
