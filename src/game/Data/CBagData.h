#pragma once
#include <unordered_map>

#include "game/Data/CHeroInfo.h"
#include "game/Data/CTreasure.h"

namespace data {
/// The player's bag, and what can be made of it for a hero. A change sends "BagDataUpdate" after the signal.
struct CBagData : Record<CBagData> {
  using Item = std::shared_ptr<CTreasure>;
  using Items = std::vector<Item>;

  Keyed<CTreasure> treasuryList{this, "treasuryList", "id"};
  // The stacks as screens list them, made anew after each change.
  Items allItems;  // consumes, gemstones, equips and fragments
  Items consumes, gemstones;
  Items equips;  // the equipment, then the equipment fragments
  Items equipFragments;
  Items fragments, heroFragments;  // both are the hero fragments

  /// While false, hero fragments are gained silently, as the recruitment shows them itself.
  bool showFragmentTips = true;

  CBagData() { announces({10068, 10094, 10142}); }
  /// Sorts the stacks into the lists; also due when the heroes have changed, since fragments of a hero who is there don't make one.
  void onParsed(int msgId = 0) override;
  /// Applies a change of one stack (10094) or of several (10142) and tells the player what is new.
  void updateParse(const Value& body, int msgId);
  bool ifShowTips(int64_t entId) const;

  /// How many of that item there are in all.
  int64_t getItemNumByEntId(int64_t entId) const;
  /// A copy of the item's first stack with the count of them all, or nothing.
  Item getItemByEntId(int64_t entId) const;
  /// The id of the item's first stack, 0 if there is none.
  int64_t getTreasureIdByEntId(int64_t entId) const;

  // Equipment; `pos` is a slot from 1 to 6.

  /// What the hero may wear there.
  Items getEquipListByPos(int64_t pos, const CHeroInfo& hero) const;
  bool checkEquipByPos(int64_t pos, const CHeroInfo& hero) const;
  /// The first slot for which there is something, or 0.
  int getFirstCanPutOnEquipPos(const CHeroInfo& hero) const;
  /// The first slot that is filled, or 0.
  int getFirstHeroEquipIndex(const WornItems& heroEquips) const { return heroEquips.empty() ? 0 : int(heroEquips.begin()->first); }
  /// True if there is something stronger than the piece he wears.
  bool checkBetterEquipByPos(int64_t pos, const CTreasure& equip, const CHeroInfo& hero) const;
  /// True if the piece worn there can be strengthened now; tells the player why not if asked to.
  bool checkEquipUpLevel(int64_t pos, const WornItems& heroEquips, bool showTips = false) const;

  // Gems; slots 1 to 6 take ordinary gems, 7 to 9 badges.

  Items getGemListByPos(int64_t pos) const;
  /// True if one of the gems is of a type that isn't worn.
  bool checkGemsCanPutOn(const Items& gemList, const WornItems& heroGems) const;
  /// The first slot that a hero without gems could fill, or 0.
  int getFirstCanPutOnGemPos() const;
  int getFirstHeroGemIndex(const WornItems& heroGems) const { return heroGems.empty() ? 0 : int(heroGems.begin()->first); }
  bool isSameTypeGem(const Item& a, const Item& b) const { return a && b && a->config->isBadge() == b->config->isBadge(); }
  /// True if there is a gem of another type for the slot that holds this one.
  bool checkChangeableGemByPos(int64_t pos, const Item& gem, const WornItems& heroGems) const;
  /// True if there is a stronger gem for that slot whose type isn't worn in another.
  bool checkBetterGemByPos(int64_t pos, const Item& gem, const WornItems& heroGems) const;
  /// True if a gem can be fed; tells the player why not if asked to.
  bool checkGemUpLevel(const Item& gem, const WornItems& heroGems, int64_t pos, bool showTips = false) const;
  /// True if the bag's gems are enough for the next level and none of them is better itself.
  bool checkGemUpLevelRedPoint(const Item& gem, const WornItems& heroGems, int64_t pos) const;
  /// True if something can be done about the hero's gems.
  bool checkHeroGemRedPoint(int64_t heroId) const;
  /// How many gem and badge slots are open at the hero's level.
  std::pair<int, int> getGemHoleCount(const CHeroInfo& hero) const;
  /// True if there is a gem for the slot that the hero doesn't wear.
  bool checkGemByPosToAdd(int64_t pos, const WornItems& heroGems) const;
  bool gemInHeroGemList(int64_t entId, const WornItems& heroGems) const;
  /// True if there is a stronger gem for the slot than this one, which isn't worn itself.
  bool checkBetterGem(int64_t pos, const CTreasure& gem, const WornItems& heroGems) const;
  bool noSameGemOnHero(int64_t gemType, const WornItems& heroGems) const;

 private:
  struct Total {
    Item first;
    int64_t count = 0;
  };
  std::unordered_map<int64_t, Total> totals_;  // by entity
  bool canFeed(const CTreasure& gem) const;
};
}  // namespace data
