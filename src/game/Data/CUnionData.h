#pragma once
#include "game/Data/CGovData.h"

namespace data {
/// How many members hold a guild post and what each is paid.
struct CGuildPost : Record<CGuildPost> {
  INTS(postId, num, rate)
};

struct CGuildUser : Record<CGuildUser> {
  INTS(userId, post, toewrLv)
  TEXTS(userName, icon)
};

/// The government seen from the player's guild: its share of the stocks, its armies, its members.
struct CUnionData : Record<CUnionData> {
  INTS(guildId, countryId, food, silver, ore, qiXieNum, myOfficeId, occupyNum)
  Keyed<CCountryArmy> countryArmys{this, "countryArmys", "npcId"};
  Keyed<CUserOffice> userOfficeList{this, "userOfficeList", "officeId"};
  Keyed<CGuildPost> guildPosts{this, "guildPosts", "postId"};
  Keyed<CGuildUser> users{this, "users", "userId"};
  Keyed<CGuildInfo> guilds{this, "guilds", "guildIdl"};

  CUnionData() { announces({10534, 10536, 10538, 10540, 10542, 10552}); }
  /// Takes over the whole view (10534), the members (10552) or a change of one office (10540).
  void myparse(const Value& body, int msgId);

  auto armys() const { return countryArmys.list(); }
  auto guildsRaw() const { return guilds.list(); }
  auto usersRaw() const { return users.list(); }
};
}  // namespace data
