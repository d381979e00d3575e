// What the player can do for his heroes now; red points stand for it.
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/config/EntityName.h"

namespace data {
namespace {
const CBagData& bag() { return *qel::KingData->BagData; }
int64_t held(int64_t entId) { return bag().getItemNumByEntId(entId); }
}  // namespace

bool CHeroSets::heroUpAble(const CHeroInfo& hero) const {
  using namespace qel::config::EntityName;
  // The lower of the table's size and the player's level is the cap: with 100 rows and a player at
  // 35, a hero at 34 can rise and one at 35 can't. One item of any of the four kinds is enough.
  const auto highest = int64_t(qel::Tools->requireConfig("config/Data/hero/HeroExp").size());
  if (hero.level >= std::min<int64_t>(highest, qel::KingData->BaseInfoData->usrLv)) return false;
  return held(jingyanshu1) || held(jingyanshu2) || held(jingyanshu3) || held(jingyanshu4);
}

double CHeroSets::getSoulConsume(const CHeroInfo& hero) const {
  // Price grows with the training beyond the kind's starting value: 20 above it, an increment of 5
  // and a base of 10 give 20 * 5 / 10 + 10 = 20.
  const auto grown = double(hero.growing - hero.config.sysHero.num("growing"));
  return grown * qel::Tools->getSysParaValue("HERO_GROWING_CONSUME_INCR").real() / 10 + qel::Tools->getSysParaValue("HERO_GROWING_CONSUME_BASE").real();
}

Row CHeroSets::growingLimit(const CHeroInfo& hero) const {
  // The key joins the star as shown and the grade: a stored star of 2 and grade 4 look up "3_4".
  return qel::Tools->takeConfig("config/Data/battle/RelifeGrowingLimit", std::to_string(hero.star + 1) + "_" + hero.config.sysHero.text("evaluate"));
}

bool CHeroSets::heroDevAble(const CHeroInfo& hero) const {
  const auto limit = growingLimit(hero);
  // Cuts off the fraction, so a price of 12.7 needs 12 items.
  const auto price = int64_t(getSoulConsume(hero));  // as it is shown and paid
  return limit && hero.growing < limit.num("growing") && price <= held(qel::Tools->getSysParaValue("HERO_GROWING_CONSUME_ITEM").num());
}

bool CHeroSets::heroStarAble(const CHeroInfo& hero) const {
  const auto limit = growingLimit(hero);
  // Stars need training at its limit, where heroDevAble turns false; the two are never true
  // together.
  if (!limit || hero.growing < limit.num("growing")) return false;
  const auto cost = qel::Tools->takeConfig("config/Data/battle/RelifeLimit", hero.config.sysHero.text("entId") + "_" + std::to_string(hero.star + 1));
  // Both costs must be held: the item, and the soul items of the hero kind that the row names.
  return cost && held(cost.num("entId")) >= cost.num("entNum") &&
         held(qel::dataCenter->takeHeroConfig(cost.num("sysHeroId")).num("soulEntId")) >= cost.num("heroCardNum");
}

bool CHeroSets::heroEquipAble(const CHeroInfo& hero) const {
  for (int64_t pos = 1; pos <= 6; pos++) {
    const auto worn = hero.heroEquips.find(pos);
    // An empty slot needs just a fitting piece; a filled one needs a better piece or the means to
    // level up the worn one.
    if (worn == hero.heroEquips.end() ? bag().checkEquipByPos(pos, hero)
                                      : bag().checkBetterEquipByPos(pos, *worn->second, hero) || bag().checkEquipUpLevel(pos, hero.heroEquips))
      return true;
  }
  return false;
}

bool CHeroSets::heroSkillAble(const CHeroInfo& hero) const {
  if (hero.skills.empty()) return false;
  const auto skill = hero.skills[0];
  // Only the first skill counts. The last two digits of its id must stay below star + 2: at star
  // 2, 03 passes and 04 doesn't.
  return skill.num("entId") % 100 < hero.star + 2 && skill.num("switchItemNum") <= held(qel::config::EntityName::duanyu);
}

bool CHeroSets::heroRedPoint(const CHeroInfo& hero) const {
  constexpr int kEquipment = 10003, kGems = 10017, kStars = 10018;
  const auto open = [](int feature) { return bool(qel::dataCenter->checkFeatureUnlock(feature)); };
  // Levels and skills count without an unlocked feature; training shares the lock of the stars.
  return heroUpAble(hero) || (open(kStars) && (heroDevAble(hero) || heroStarAble(hero))) || (open(kEquipment) && heroEquipAble(hero)) ||
         (open(kGems) && bag().checkHeroGemRedPoint(hero.heroId)) || heroSkillAble(hero);
}

bool CHeroSets::heroRedPointVisible() const {
  return std::any_of(heros.begin(), heros.end(), [&](auto& hero) { return heroRedPoint(*hero); });
}

bool CHeroSets::goeHeroRedPoint(const CHeroInfo& hero) const {
  // One empty slot that the bag can fill is enough.
  for (int pos = 1; pos <= 8; pos++)
    if (!hero.heroGodEquips.count(pos) && qel::KingData->GodEquipBagData->checkGodEquipByPos(pos)) return true;
  return false;
}
}  // namespace data
