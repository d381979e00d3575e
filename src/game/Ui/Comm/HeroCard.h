#pragma once
#include "game/Data/CHeroInfo.h"
#include "layouts/parts/heroCard.h"

namespace qel::ui {
/// Fills a card of the part `heroCard` with a hero of the table SysHero, or with one of the player's own.
void showHeroCard(config::parts::heroCard& card, const Row& sysHero, int64_t armyEntId, int64_t star);
void showHeroCard(config::parts::heroCard& card, const data::CHeroInfo& hero);
/// Frees the pictures of cards that nobody shows; screens with many of them do so when they go.
void dropHeroCards();
}  // namespace qel::ui
