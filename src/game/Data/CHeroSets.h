#pragma once
#include "game/Data/CHeroInfo.h"

namespace data {
/// The player's heroes. Every change sends "HeroInfoUpdate" without data.
struct CHeroSets : Record<CHeroSets> {
  using Hero = std::shared_ptr<CHeroInfo>;

  Keyed<CHeroInfo> heroList{this, "heroList", "heroId"};
  std::vector<Hero> heros;  // as screens list them: the troop first, then the best
  std::vector<Hero> cavalrys, halberdiers, pikeman, archers, advisers, counsellors;  // the same by army

  CHeroSets() { announces({10070, 10092}); }
  void onParsed(int msgId = 0) override;
  void remove(const std::vector<int64_t>& heroIds);
  /// Orders `heros` anew.
  void heroSetSort();
  /// The troop has changed.
  void updateFormationInfo();

  /// The hero, or nothing.
  Hero getHeroDataByHeroId(int64_t heroId) const { return heroList.get(heroId); }
  Hero getHeroDataBySysHeroId(int64_t sysHeroId) const;
  /// The fight power of the troop.
  int64_t getTotalFightPower() const;
  /// True if a hero with that soul item, or of that kind, stands in the troop.
  bool checkChipInTroopByEntId(int64_t soulEntId) const;
  bool checkSoulInTroopByEntId(int64_t sysHeroId) const;

  /// Whether the player can raise a hero's level, train him or raise his stars now.
  bool heroUpAble(const CHeroInfo& hero) const;
  bool heroDevAble(const CHeroInfo& hero) const;
  bool heroStarAble(const CHeroInfo& hero) const;
  /// Whether the player can improve what a hero wears, or his skill, now.
  bool heroEquipAble(const CHeroInfo& hero) const;
  bool heroSkillAble(const CHeroInfo& hero) const;
  /// How far a hero can be trained with his stars; nothing for one who has them all.
  Row growingLimit(const CHeroInfo& hero) const;
  /// What his next training costs.
  double getSoulConsume(const CHeroInfo& hero) const;
  /// Whether anything at all can be done for him, and for any of them.
  bool heroRedPoint(const CHeroInfo& hero) const;
  bool heroRedPointVisible() const;
  /// Whether the bag has god equipment for an empty slot of his.
  bool goeHeroRedPoint(const CHeroInfo& hero) const;

 private:
  void markTroop();
};
}  // namespace data
