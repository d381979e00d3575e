#pragma once
#include "Player.h"

/// The offices of his country that he holds.
std::vector<int64_t> officesOf(Player& me);
/// Who holds an office in a country: {userId, userName, guildName, icon}, or nothing.
Value officialOf(Player& me, int64_t countryId, int64_t officeId);
/// The country's armies that a guild of his country has been given: {npcId, name, num, power}, one of each.
Value armiesOf(Player& me, int64_t guildId);
/// Adds silver to what officials of his country and of his guild have to give out.
void fillTreasuries(Player& me, int64_t country, int64_t guild);
/// What those of his guild have.
int64_t guildSilver(Player& me);
/// What the next midnight brings him out of that: nothing if it isn't enough for all.
int64_t guildPay(Player& me);
