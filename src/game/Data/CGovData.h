#pragma once
#include "game/Data/CData.h"

namespace data {
/// A national army and the guild it is given to. `index` is its place in the list of armies, from 1.
struct CCountryArmy : Record<CCountryArmy> {
  INTS(npcId, level, num, guildId)
  TEXTS(name, guildName)
  int index = 0;
};

/// An office; without `userId` it is vacant.
struct CUserOffice : Record<CUserOffice> {
  INTS(officeId, userId)
  TEXTS(userName, guildName, icon)
};

struct CGuildInfo : Record<CGuildInfo> {
  INTS(guildIdl, level)
  TEXTS(guildName, leader)
};

struct CGuildVote : Record<CGuildVote> {
  INTS(guildIdl, vote)
  TEXTS(guildName)
};

/// The government of the player's country.
struct CGovData : Record<CGovData> {
  INTS(countryId)
  INTS(food, silver, ore, qiXieNum)  // the stocks; the last are siege engines
  INTS(myOfficeId)                   // 1 to 3 manage the government
  INTS(power, hp)
  INTS(entTime, qiXieEndTime)  // when armies and siege engines can be given out again
  INTS(myVote)                 // votes the player may give
  INTS(voteEndTime, chengXiangGuildId, taiWeiGuildId)  // the running election, the guilds that hold offices 2 and 3
  Keyed<CCountryArmy> countryArmys{this, "countryArmys", "npcId"};
  Keyed<CUserOffice> userOfficeList{this, "userOfficeList", "officeId"};
  Keyed<CGuildInfo> guilds{this, "guilds", "guildIdl"};
  ListOf<CGuildVote> votes{this, "votes"};

  CGovData() { announces({10524, 10526, 10528, 10530, 10532}); }
  void onParsed(int msgId) override;
  /// Takes over what replaces the armies, the guilds, the votes or the whole view.
  void updateParse(const Value& body, int msgId);

  auto armys() const { return countryArmys.list(); }
  auto guildsRaw() const { return guilds.list(); }
  std::map<int64_t, std::shared_ptr<CGuildVote>> votes_KeyVal;  // the votes by guild
};
}  // namespace data
