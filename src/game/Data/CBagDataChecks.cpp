// What the bag offers a hero: better equipment, gems, and the means to improve what he wears.
#include "engine/Log.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace data {
namespace {
template <class List, class Test> bool any(const List& list, Test test) { return std::any_of(list.begin(), list.end(), test); }

// An `armylimit` of 0 lets a hero of any army wear the piece.
bool wearable(const CTreasure& item, int64_t pos, const CHeroInfo& hero) {
  if (item.config->slot != pos) return false;
  const auto army = item.config->equip.num("armylimit");
  return !army || army == hero.config.sysHero.num("armyEntId");
}

// Adds up the attributes without weighing them, each at the piece's level: base 100 and 10 a level
// give 150 at level 5. A piece with a better base can thus lose to one that has been strengthened.
double score(const CTreasure& equip) {
  double sum = 0;
  for (auto& value : equip.config->equip.values) sum += value.base + value.add * double(equip.level);
  return sum;
}

bool fitsGemSlot(const CTreasure& gem, int64_t pos) { return gem.config->isBadge() == (pos > 6); }

// Only the first attribute counts when gems are compared; a gem without any ranks lowest, at 0.
double gemValue(const CTreasure& gem) { return gem.config->gem.values.empty() ? 0 : gem.config->gem.values[0].base; }

int64_t needToRise(const CTreasure& gem) { return gem.config->gem.num("lvNeedExp"); }
}  // namespace

CBagData::Items CBagData::getEquipListByPos(int64_t pos, const CHeroInfo& hero) const {
  Items list;
  std::copy_if(equips.begin(), equips.end(), std::back_inserter(list), [&](auto& item) { return wearable(*item, pos, hero); });
  return list;
}

bool CBagData::checkEquipByPos(int64_t pos, const CHeroInfo& hero) const {
  return any(equips, [&](auto& item) { return wearable(*item, pos, hero); });
}

int CBagData::getFirstCanPutOnEquipPos(const CHeroInfo& hero) const {
  for (int pos = 1; pos <= 6; pos++)
    if (checkEquipByPos(pos, hero)) return pos;
  return 0;
}

bool CBagData::checkBetterEquipByPos(int64_t pos, const CTreasure& equip, const CHeroInfo& hero) const {
  const auto worn = score(equip);
  return any(equips, [&](auto& item) { return wearable(*item, pos, hero) && score(*item) > worn; });
}

// Checks run from the level caps to the money and then the material, and the first that fails
// gives the message. An empty slot, a missing smithy or a missing effect is refused silently, even
// with `showTips`.
bool CBagData::checkEquipUpLevel(int64_t pos, const WornItems& heroEquips, bool showTips) const {
  const auto refuse = [&](const std::string& why) {
    if (showTips) ::showTips(why);
    return false;
  };
  const auto place = heroEquips.find(pos);
  const auto smithy = qel::dataCenter->takeBuildingByEnt(qel::config::EntityName::tiejiangpu);
  if (place == heroEquips.end() || !smithy) return false;
  const auto effect = qel::dataCenter->takeEffect(smithy->buiEntId, smithy->level, "EQUIP_LVUP_MAX");
  if (!effect) return false;

  const auto& piece = *place->second;
  const auto& equip = piece.config->equip;
  // A piece without an equipment row has no cap of its own, so the smithy's stands in for it.
  const auto smithyCap = effect.num("para2"), ownCap = equip ? equip.num("maxStrengLv") : smithyCap;
  // The message names the lower cap. At level 40 with a smithy cap of 40 and an own cap of 60, the
  // player is sent to upgrade the smithy; if both are 40, the piece counts as finished.
  if (piece.level >= std::min(smithyCap, ownCap)) return refuse(ownCap <= smithyCap ? "装备已达等级上限！" : "请您升级铁匠铺！");

  // The price is in the row of the level to be reached, hence the + 1; no such row means there is
  // no higher level.
  const auto cost = qel::Tools->takeConfig("config/Data/goods/EquipLevelUp", qel::dataCenter->takeEquipComposeId(piece.entId, piece.level + 1));
  if (!cost) return refuse("装备已达等级上限！");
  if (qel::KingData->BaseInfoData->moneyNum < cost.num("lvUpMoneyNum")) return refuse("铜币不足！");
  const auto material = cost.num("entId");
  if (getItemNumByEntId(material) < cost.num("entNum")) return refuse(ItemConfig::of(material).item.text("itemName") + "不足！");
  return true;
}

CBagData::Items CBagData::getGemListByPos(int64_t pos) const {
  Items list;
  std::copy_if(gemstones.begin(), gemstones.end(), std::back_inserter(list), [&](auto& gem) { return fitsGemSlot(*gem, pos); });
  return list;
}

bool CBagData::noSameGemOnHero(int64_t gemType, const WornItems& heroGems) const {
  return !any(heroGems, [&](auto& worn) { return worn.second->config->gemType == gemType; });
}

bool CBagData::gemInHeroGemList(int64_t entId, const WornItems& heroGems) const {
  return any(heroGems, [&](auto& worn) { return worn.second->entId == entId; });
}

bool CBagData::checkGemsCanPutOn(const Items& gemList, const WornItems& heroGems) const {
  return any(gemList, [&](auto& gem) { return noSameGemOnHero(gem->config->gemType, heroGems); });
}

int CBagData::getFirstCanPutOnGemPos() const {
  // One slot of each kind is enough to ask for, since fitsGemSlot only tells slots up to 6 from
  // those above.
  for (int pos : {1, 7})
    if (any(gemstones, [&](auto& gem) { return fitsGemSlot(*gem, pos); })) return pos;
  return 0;
}

// The type of this gem counts as worn too, so another gem of the same type isn't a change.
bool CBagData::checkChangeableGemByPos(int64_t pos, const Item& gem, const WornItems& heroGems) const {
  return gem && fitsGemSlot(*gem, pos) && checkGemsCanPutOn(getGemListByPos(pos), heroGems);
}

bool CBagData::checkBetterGemByPos(int64_t pos, const Item& gem, const WornItems& heroGems) const {
  if (!gem || !fitsGemSlot(*gem, pos)) return false;
  // The gem to be replaced mustn't block its own type. With type 2 in slot 1, a stronger gem of
  // type 2 will do for slot 1, unless slot 3 holds type 2 as well.
  auto others = heroGems;
  others.erase(pos);
  return any(
      gemstones, [&](auto& other) { return fitsGemSlot(*other, pos) && gemValue(*other) > gemValue(*gem) && noSameGemOnHero(other->config->gemType, others); });
}

bool CBagData::checkGemByPosToAdd(int64_t pos, const WornItems& heroGems) const {
  return any(gemstones, [&](auto& gem) { return fitsGemSlot(*gem, pos) && !gemInHeroGemList(gem->entId, heroGems); });
}

// Unlike checkBetterGemByPos, this doesn't ask whether the stronger gem's type is already worn.
bool CBagData::checkBetterGem(int64_t pos, const CTreasure& gem, const WornItems& heroGems) const {
  return !gemInHeroGemList(gem.entId, heroGems) && any(gemstones, [&](auto& other) { return fitsGemSlot(*other, pos) && gemValue(*other) > gemValue(gem); });
}

// One gem of the same kind in the bag is enough here, even if it won't fill the level; canFeed is
// the stricter test.
bool CBagData::checkGemUpLevel(const Item& gem, const WornItems& heroGems, int64_t pos, bool showTips) const {
  if (gem && needToRise(*gem) > 0 && any(gemstones, [&](auto& other) { return isSameTypeGem(gem, other); })) return true;
  if (!showTips) return false;
  const auto worn = heroGems.find(pos);
  if (gemstones.empty()) ::showTips("背包中没有可升级的材料");
  else if (worn == heroGems.end()) ::showTips("当前无可用的资源");
  else ::showTips(worn->second->config->isBadge() ? "当前无可用的徽章" : "当前无可用的宝石");
  return false;
}

bool CBagData::canFeed(const CTreasure& gem) const {
  if (needToRise(gem) <= 0) return false;
  int64_t material = 0;
  for (auto& other : gemstones)
    if (other->config->isBadge() == gem.config->isBadge()) material += other->gemExp * other->itemCount;
  // What the gem has gathered beyond its row's `exp` is taken off the need. With a need of 100,
  // `gemExp` 250 and `exp` 200, 50 are left, and a stack of three gems worth 20 each covers that
  // with 60.
  return needToRise(gem) - (gem.gemExp - gem.config->gem.num("exp")) <= material;
}

bool CBagData::checkGemUpLevelRedPoint(const Item& gem, const WornItems& heroGems, int64_t pos) const {
  return gem && canFeed(*gem) && !checkBetterGemByPos(pos, gem, heroGems);
}

std::pair<int, int> CBagData::getGemHoleCount(const CHeroInfo& hero) const {
  Row reached;
  // Takes the highest row that the hero has reached, whatever the order of the table: with rows
  // for 1, 20 and 40, level 35 gets that of 20.
  for (auto row : qel::Tools->requireConfig("config/Data/hero/HeroGemLimit"))
    if (row.num("heroLvId") <= hero.level && (!reached || row.num("heroLvId") > reached.num("heroLvId"))) reached = row;
  return {int(reached.num("aHoleCount")), int(reached.num("bHoleCount"))};
}

// Looks for a stronger gem first, then for an open empty slot that can be filled, and last for a
// worn gem that can be fed. An unknown hero has nothing to show.
bool CBagData::checkHeroGemRedPoint(int64_t heroId) const {
  const auto hero = qel::KingData->heroSets->getHeroDataByHeroId(heroId);
  if (!hero) return false;
  const auto& worn = hero->heroGems;
  if (any(worn, [&](auto& gem) { return checkBetterGemByPos(gem.first, gem.second, worn); })) {
    cclog("有更好的宝石可以换");
    return true;
  }
  const auto [gems, badges] = getGemHoleCount(*hero);
  for (int pos = 1; pos <= 9; pos++) {
    // Badge slots are counted from 7, so two open badge slots are 7 and 8.
    const bool open = pos <= 6 ? pos <= gems : pos <= badges + 6;
    if (!open || worn.count(pos) || !checkGemsCanPutOn(getGemListByPos(pos), worn)) continue;
    cclog("有宝石可以镶嵌");
    return true;
  }
  return any(worn, [&](auto& gem) { return canFeed(*gem.second); });
}
}  // namespace data
