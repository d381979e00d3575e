#include "game/Ui/MainCity/Screens.h"

#include <algorithm>
#include <stdexcept>

#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"
#include "game/Ui/MainCity/CCityWall.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/War/TempWarEntry.h"

namespace qel::ui {
namespace {
/// For a screen that needs nothing to be told.
template <class T> Created<Layer> plain(const Value&) { return Created<Layer>(std::unique_ptr<Layer>(::make<T>())); }
}  // namespace

/// Whoever builds a screen puts its maker in its row.
const std::vector<CityScreen>& cityScreens() {
  using S = CityScreen;
  using Board = ParameterBoard;
  static const std::vector<CityScreen> screens{
      // Buildings
      {"BuildingUpgradeLayer", CBuildingUpgradeLayer::create, "buildingUpgradeLayer"},
      {"CityWall", plain<CCityWall>},
      {"SmithyLayer", {}, "simthyLayer", S::Many},  // spelt so
      {"School", {}, "schoolLayer"},
      {"Market", {}},
      {"OfficialBuilding", {}},
      {"MysteryShop", {}, "mysteryShop"},
      {"Arena", {}, "ArenaLayer"},
      {"TowerLayer", {}},
      {"Risk", {}, "riskLayer"},
      {"Pub", {}, "pubLayer", S::One, &Board::setPubParameterObject},
      {"Builder", {}, "builderLayer"},
      {"TipsManLayer", {}, "tipsManLayer"},
      {"LimitSaleLayer", {}},
      {"InstanceZones", {}},
      // Heroes, things and friends
      {"HeroInfo", CHeroInfo::create, "heroInfoLayer"},
      {"SkillUp", {}},
      {"SkillTip", {}},
      {"Formation", {}, "FormationLayer"},
      {"Bag", {}},
      {"DivineTroops", {}},
      {"HpAdd", {}},
      {"Friend", {}},
      {"MailSysLayer", {}},
      // The head-up display
      {"KingLayer", {}},
      {"NobleSysLayer", {}, "NobleSysLayer"},
      {"FriendsCircle", {}},
      {"Chat", {}},
      {"MonthCard", {}},
      {"FirstBuy", {}},
      {"Recharge", {}},
      {"RankingListLayer", {}},
      {"sevenDayGuideActivities", {}, "sevenDayLayer", S::Renewed, &Board::setSevenDayParameterObject},
      {"ChallengeActivities", {}, "ActiveLayer", S::Renewed, &Board::setActiveParameterObject},
      {"ActivityLayer", {}, "Acitive", S::Renewed, &Board::setActiveParameterObject},
      {"PresentGiftActivities", {}, "Present", S::Renewed, &Board::setPresentParameterObject},
      {"MainSceneShopLayer", {}},
      {"GovPost", {}},
      {"SetLayer", {}, "setLayer", S::Renewed},
      {"GuildLayer", {}},
      {"DailyActivity", {}, "", S::One, &Board::setDailyActParameterObject},
      {"GvGShortCut", {}},
      {"GoldenPKnewsLayer", {}},
      {"TempWarEntry", plain<TempWarEntry>},
      {"ActivityAward", {}},
      {"Mission", {}},
  };
  return screens;
}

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
}  // namespace qel::ui
