#pragma once
#include "Player.h"

/// The other people of this server, to be met in lists, chats, guilds and wars: `me.world.of<Crowd>()`. The same in each run.
class Crowd : public MayBeLost {
 public:
  Crowd();
  /// {userId, userName, icon, sex, countryId, vipLv, usrLv, power, towerNum, guildId, guildName, guildPostId, fiefId, fiefCityId,
  /// goldMineId, sign, lastLoginTime, heroList}, the highest levels first, from 80 down to 5. Ids begin with 2001.
  Rows people{"userId"};
  /// One of them by id or by name, or nothing.
  Value find(const Value& userId, const Value& userName = {}) const;
  /// Fills up the guild that a player belongs to: sixty of his country with him, all posts taken.
  void fillGuild(const Player& me);
};

/// A name as players have them, for those who are met only once; the same number gives the same one.
std::string playerName(int64_t number);
/// A portrait to go with it. The six of men share one figure, as do those of women, so many wear a hero's.
std::string playerIcon(int64_t number);
/// Whether others come up to him by themselves: not to a newcomer, nor where "quiet" was chosen.
bool isSought(Player& me);
/// A player as one of them.
Value personOf(const Player& player);
/// Whether that player is among his friends.
bool isFriend(Player& me, const Value& userId);
