#pragma once
#include "game/Data/CArmPieceInfo.h"

namespace data {
struct CTreasure;

// What the server tells of a hero's slots; `entId` 0 is an empty one.
struct CHeroEquip : Record<CHeroEquip> {
  INTS(pos, entId, lv)
};
struct CHeroGem : Record<CHeroGem> {
  INTS(pos, entId, gemExp)
};
struct HeroArmPiece : Record<HeroArmPiece> {
  INTS(id, pos, userId, entId, exp, lv, count)
};

/// Items that a hero wears, by slot.
using WornItems = std::map<int64_t, std::shared_ptr<CTreasure>>;
/// What is in a slot, or nothing.
inline std::shared_ptr<CTreasure> wornAt(const WornItems& items, int64_t pos) {
  const auto found = items.find(pos);
  return found == items.end() ? nullptr : found->second;
}

/// One of the player's heroes. Each fill sends "HeroInfoUpdate" with his id.
struct CHeroInfo : Record<CHeroInfo> {
  INTS(heroId, userId, sysHeroId)  // `sysHeroId` is his kind
  INTS(level, exp, growing)
  INTS(star)  // counted from 0, shown from 1
  INTS(relifeNum)
  INTS(power, skill, intel, strategy)
  INTS(viewPower, viewSkill, viewIntel, viewStrategy, viewLead, fightPower)
  INTS(addCrit, addHit, addDodge, addSkill)
  INTS(armyEntId, armyNum)
  TEXTS(heroFate, equipFate)
  IDS(skillIds)
  // A slot that a message doesn't mention keeps what it has.
  Keyed<CHeroEquip> heroEquipList{this, "heroEquipList", "pos"};
  Keyed<CHeroGem> heroGemList{this, "heroGemList", "pos"};
  Keyed<HeroArmPiece> heroArmPieceList{this, "heroArmPieceList", "pos"};

  void init() override { forget({&sysHeroId, &relifeNum, &heroEquipList, &heroGemList, &heroArmPieceList}); }
  void onParsed(int msgId) override;

  struct {
    Row sysHero;  // his kind
  } config;
  WornItems heroEquips, heroGems;  // equipment 1 to 6; gems 1 to 6, badges 7 to 9
  WornPieces heroGodEquips;
  std::vector<Row> skills, AllFates;
  bool bInFormation = false;  // stands in the player's troop
  bool bFront = false;        // fights in the front rows
  /// The shown values before the last fill, while its "HeroInfoUpdate" is being sent.
  struct {
    Int viewPower, viewSkill, viewIntel, viewStrategy, viewLead;
  } lastAbility;
};
}  // namespace data
