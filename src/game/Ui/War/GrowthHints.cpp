/*
 * Finds out which ways to grow stronger are open to the player and returns four hints, those that
 * are due first. Each row of kHints has a test that reads the player's data and may name the hero
 * it holds for. When a hint is chosen, that hero and the place to go are handed to Logic.
 */
#include "game/Ui/War/GrowthHints.h"

#include <algorithm>

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CUserTechList.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"

namespace qel::ui {
namespace {
using namespace AutoSwithType;
constexpr int64_t kCopper = 10401001, kWood = 10401004, kMansion = 10201001, kDrillGround = 10201009;
constexpr size_t kShown = 4, kFormation = 7;

/// The first hero of the troop of whom it holds.
template <class F> bool ofTroop(int64_t& heroId, F holds) {
  // `heroId` is written only when a hero is found, the first in the order of `heros`; otherwise it
  // keeps its value.
  for (auto& hero : KingData->heroSets->heros)
    if (hero->bInFormation && holds(*hero)) return heroId = hero->heroId, true;
  return false;
}

bool canLevel(int64_t&) {
  // The id goes to a local, so the hint's own heroId stays 0 and names no hero. A hero of level 29
  // counts while the player is at 30; one of level 30 doesn't.
  int64_t anybody = 0;
  return ofTroop(anybody, [](auto& hero) { return hero.level < KingData->BaseInfoData->usrLv; });
}
bool canTrain(int64_t& heroId) {
  const auto& heroes = *KingData->heroSets;
  return ofTroop(heroId, [&](auto& hero) { return heroes.heroDevAble(hero) || heroes.heroStarAble(hero); });
}
bool canRecruit(int64_t&) {
  const auto& ids = WarData->TroopInfoData->troop->heroIds;
  const auto places = Tools->takeConfig("config/Data/main/LvParaLimit", KingData->BaseInfoData->usrLv).num("troopHero");
  // An id of 0 is an empty place. With three heroes and four places at the player's level, one
  // more can be recruited.
  return std::count_if(ids.begin(), ids.end(), [](int64_t id) { return id != 0; }) < places;
}
bool canForge(int64_t&) {
  int64_t anybody = 0;
  return ofTroop(anybody, [](auto& hero) {
    return std::any_of(
        hero.heroEquips.begin(), hero.heroEquips.end(), [&](auto& worn) { return KingData->BagData->checkEquipUpLevel(worn.first, hero.heroEquips); });
  });
}
bool canFeedGem(int64_t& heroId) {
  return ofTroop(heroId, [](auto& hero) {
    return std::any_of(
        hero.heroGems.begin(), hero.heroGems.end(), [&](auto& worn) { return KingData->BagData->checkGemUpLevel(worn.second, hero.heroGems, worn.first); });
  });
}

/// Whether the next level costs so much of that kind, and no more than the player has.
bool affords(int64_t entId, int64_t level, int64_t kind, int64_t has) {
  // Looks at the costs of `level` + 1: from level 3, those of level 4. Having exactly the amount
  // is enough. A level without a cost of this kind gives false, and costs of other kinds aren't
  // looked at.
  const auto costs = dataCenter->takeEntityConsumeConfig(entId, level + 1);
  return std::any_of(costs.begin(), costs.end(), [&](auto& cost) { return cost.num("needEntId") == kind && cost.num("needEntNum") <= has; });
}
bool canResearch(int64_t&) {
  for (Row tech : Tools->requireConfig("config/Data/main/Technology")) {
    if (tech.num("target")) continue;  // these make the city richer, not the troop stronger
    const auto id = tech.num("entId");
    const auto known = KingData->TechList->utList.get(id);
    // A technology the player doesn't have yet counts as level 0, so its first level is what gets
    // checked.
    const int64_t level = known ? int64_t(known->level) : 0;
    // Besides the copper, the level must be below the highest, the limits of the next level must
    // be met, and a known technology must have no finish time still ahead.
    if (affords(id, level, kCopper, KingData->BaseInfoData->moneyNum) && level < dataCenter->takeEntityConfig(id).first.num("maxLevel") &&
        dataCenter->checkEntityLimitCanDo(dataCenter->takeEntityLimitConfig(id, level + 1)) && (!known || known->finishTime <= Tools->getTime()))
      return true;
  }
  return false;
}
bool canDrill(int64_t&) {
  // Both buildings must exist before their levels are read. The ground has to be below the
  // mansion, and its finishTime must be 0.
  const auto ground = dataCenter->takeBuildingByEnt(kDrillGround), mansion = dataCenter->takeBuildingByEnt(kMansion);
  return ground && mansion && affords(kDrillGround, ground->level, kWood, KingData->BaseInfoData->bronzeNum) && ground->level < mansion->level &&
         !ground->finishTime;
}

// The order here is the order in which hints are shown within the due and the others. kFormation
// is the index of the last row, so it has to change when rows are added before it. That row's test
// never holds; it serves to fill up.
const GrowthHint kHints[] = {
    {"zyjs_wujiangshengji", "武将升级", canLevel, "", BATTLE_2_HERO, TOWER_2_HERO},
    {"zyjs_wujiangpeiyang", "武将培养", canTrain, "up", BATTLE_2_HERO, TOWER_2_HERO},
    {"zyjs_zhaomuwujiang", "招募武将", canRecruit, "", BATTLE_2_PUB, TOWER_2_PUB},
    {"zyjs_zhuangbeiduanzao", "装备锻造", canForge, "", BATTLE_2_SMITH, TOWER_2_SMITH},
    {"zyjs_kejishengji", "科技升级", canResearch, "", BATTLE_2_SCHOOL, TOWER_2_SCHOOL},
    {"zyjs_baoshixiangqian", "宝石镶嵌", canFeedGem, "diamond", BATTLE_2_HERO, TOWER_2_HERO},
    {"zyjs_jiaochangshengji", "校场升级", canDrill, "", BATTLE_2_DRILL, TOWER_2_DRILL},
    {"zyjs_zhenxingtiaozheng", "调整阵型", [](int64_t&) { return false; }, "", BATTLE_2_FORMATION, TOWER_2_FORMATION},
};
}  // namespace

void ShownHint::choose(bool fromTower) const {
  // A hero is passed on only if the hint has a tab and its test found one; the hints with "" just
  // lead to their place.
  if (*hint->tab && heroId) Logic->setHeroInfoParameter(heroId, hint->tab);
  Logic->setAutoSwith(fromTower ? hint->afterTower : hint->afterBattle);
}

std::vector<ShownHint> growthHints() {
  // The formation hint is put in front of the others, so it comes right after the due ones.
  std::vector<ShownHint> due, others{{&kHints[kFormation], false, 0}};
  for (auto& hint : kHints) {
    int64_t heroId = 0;
    const bool now = hint.due(heroId);
    // Leaves out the formation hint, which is already in `others` and would appear twice.
    if (now || &hint != &kHints[kFormation]) (now ? due : others).push_back({&hint, now, heroId});
  }
  due.insert(due.end(), others.begin(), others.end());
  // All eight hints are in the list by now, so this only cuts it. With two due, the result is
  // those two, the formation, and the first row of the table that isn't due; with four or more
  // due, the formation drops out.
  due.resize(kShown);
  return due;
}
}  // namespace qel::ui
