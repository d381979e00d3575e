/*
 * Dresses a hero card from his table row, his troops and his stars, and frees the card picture
 * sheets again. Both ways of showing a card end in the first function; the one for the player's
 * own hero only picks the values out of his record.
 */
#include "game/Ui/Comm/HeroCard.h"

#include "engine/Files.h"
#include "engine/Frames.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
void showHeroCard(config::parts::heroCard& card, const Row& sysHero, int64_t armyEntId, int64_t star) {
  if (!frames::loaded("hero_card_frames")) frames::load("hero_card_frames");
  card.pattern->setPicture("hero_card_pattern.png");
  // Keeps the number in the names of background and frame between 2 and 7: quality 1 is drawn as
  // 2.
  const int64_t quality = std::clamp<int64_t>(sysHero.num("evaluate"), 2, 7);
  card.bkg->setPicture(resHelper->getHeroKaPaiBkgIconByEvaluate(quality));
  card.frame->setPicture("hero_card_frame_" + std::to_string(quality) + ".png");
  card.hero_pic->setPicture(resHelper->getHeroCardIcon(sysHero.num("entId")));
  card.soldier->setPicture(resHelper->getArmyTypeIconByArmyEntId(armyEntId));
  Tools->refreshStar(star, int(star + 1), *card.starPanel);
}

void dropHeroCards() {
  // Stops at the first number without a file, so the sheets have to be numbered from 1 without a
  // gap.
  for (int sheet = 1; Files::exists("hero_card_pvr_" + std::to_string(sheet) + ".frames"); sheet++) frames::unload("hero_card_pvr_" + std::to_string(sheet));
}

void showHeroCard(config::parts::heroCard& card, const data::CHeroInfo& hero) { showHeroCard(card, hero.config.sysHero, hero.armyEntId, hero.star); }
}  // namespace qel::ui
