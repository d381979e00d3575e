#pragma once
#include "game/Data/CData.h"

namespace data {
struct CCommonHeroInfo : Record<CCommonHeroInfo> {
  INTS(heroId, sysHeroId, heroLv, relifeNum)
};

/// The card of a king: the one asked for last. The profile screen also keeps what the player changes on it.
struct CCommonUserData : Record<CCommonUserData> {
  TEXTS(icon, userName, guildName, leaderName, sign)
  INTS(usrLv, countryId, vipLv, rankId, guildId, power, topStageId)
  INTS(flag, time)  // whether changing the country costs a token, and until when it can't be done again
  PLAINS(heroList)
  Keyed<CCommonHeroInfo> heroinfo{this, "heroinfo", "heroId"};

  CCommonUserData() { announces({10008, 10010}); }
};
}  // namespace data
