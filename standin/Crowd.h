#pragma once
#include <set>

#include "Player.h"

/// The other people of this server, to be met in lists, chats, guilds and wars: `me.world.of<Crowd>()`. The same in each run, but for the
/// guilds that they have joined and left.
class Crowd {
 public:
  Crowd();
  KEPT(people, full)
  /// A new run begins: they are here by its clock.
  void comeBack();
  /// {userId, userName, icon, sex, countryId, vipLv, usrLv, power, towerNum, guildId, guildName, guildPostId, fiefId, fiefCityId,
  /// sign, lastLoginTime, heroList, joined (when a player took him into his guild)}, the highest levels first, from 80 down to 5. Ids begin
  /// with 2001.
  Rows people{"userId"};
  /// One of them by id or by name, or nothing.
  Value find(const Value& userId, const Value& userName = {}) const;
  /// One of those who are here now. People come and go.
  Value oneHere(World& world);
  /// The same for one with that value in a field, as his `guildId`; nothing if there is none.
  Value oneHere(World& world, std::string_view field, const Value& value);
  /// Has so many others of his country in the guild that a player belongs to, all posts taken. Later it is as its members make it.
  void fillGuild(const Player& me, size_t others);
  std::set<int64_t> full;  // guilds for which that was done
};

/// What people's troops are worth for each of their levels, and the armies of countries.
constexpr int64_t kPowerOfLevel = 750;
/// A name as players have them, for those who are met only once; the same number gives the same one.
std::string playerName(int64_t number);
/// A portrait to go with it. The six of men share one figure, as do those of women, so many wear a hero's.
std::string playerIcon(int64_t number);
/// Whether others come up to him by themselves: not to a newcomer, nor where "quiet" was chosen.
bool isSought(Player& me);
/// Has somebody do something to him now and then, beginning some minutes after his login, as long as others come up to him. The king must
/// have a level by which he knows his way.
void nowAndThen(Player& me, const std::string& name, std::function<void(Player& me)> step);
/// Somebody who is met nowhere else, as one of them. The same number gives the same one; so it does his level if none is given.
const Value& stranger(int64_t userId, int64_t level = 0);
/// A player as one of them.
Value personOf(const Player& player);
/// Has one of them belong to a player's guild, and with it to his country.
void enlist(Value& who, const Player& me);
/// Whether that player is among his friends, or among those whom he has blocked: they don't come up to him.
bool isFriend(Player& me, const Value& userId);
bool isBlocked(Player& me, const Value& userId);
