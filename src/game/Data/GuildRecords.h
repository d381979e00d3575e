#pragma once
#include "game/Data/CData.h"

/// The rows of guild lists. No record keeps them: a screen reads each from the entry of its list.
namespace data {
/// How a guild takes in members by itself: from a level of the king and a floor of the tower on.
struct GuildPermit : Record<GuildPermit> {
  INTS(isOpen, userLv, towerLv)
};

/// A guild that the player may join. `type` is his relation to it: 0 he has applied, 1 it has invited him, 2 he may apply.
struct GuildApplyInfo : Record<GuildApplyInfo> {
  INTS(guildId, guildLv, leaderUserId, memberNum, maxNum, type, flagTypeId)
  TEXTS(guildName, leaderName, guildIntroduction, guildFlag)
  One<GuildPermit> permit{this, "permit"};
  explicit GuildApplyInfo(const Value& entry) { fill(entry, 0); }
};

/// A member of the player's guild.
struct GuildUserInfo : Record<GuildUserInfo> {
  INTS(userId, groupId, guildPost, powerNum, loginTime, userLv, guildConstruction, towerLv, mineId)
  TEXTS(userName)
  explicit GuildUserInfo(const Value& entry) { fill(entry, 0); }
};

/// Who wants to join, or was invited to.
struct UserApplyInfo : Record<UserApplyInfo> {
  INTS(userId, powerNum, applyTime, userLv, inviteId)
  TEXTS(userName)
  explicit UserApplyInfo(const Value& entry) { fill(entry, 0); }
};

/// How far a technology of the guild is. One that the server doesn't name stands at the first step of level 0.
struct GuildTechInfo : Record<GuildTechInfo> {
  INTS(entId, level, techPoint, curProgress, cd)
  explicit GuildTechInfo(const Value& entry) {
    fill(entry, 0);
    if (!curProgress) curProgress = 1;
  }
};

/// What a member has donated.
struct GuildUserDonateRank : Record<GuildUserDonateRank> {
  INTS(userId, todayDonate, donateSum)
  TEXTS(userName)
  explicit GuildUserDonateRank(const Value& entry) { fill(entry, 0); }
};

/// Something that can be donated to a technology. `donateType`: 0 nothing, 1 copper, 2 wood, 3 ingots.
struct DonateData : Record<DonateData> {
  INTS(dataId, pos, donateType, cost, userCons, guildCons, techPoint)
  explicit DonateData(const Value& entry) { fill(entry, 0); }
};
}  // namespace data
