#pragma once
#include "Guild.h"

/// What the areas of guilds share: guild.cpp for those who are in one, guildsearch.cpp, guildapplicants.cpp and guildgifts.cpp.
namespace guilds {
constexpr int64_t kOwnId = 501;                        // ids of guilds that players have founded begin there
constexpr int64_t kContribution = 20, kGiftsADay = 3;  // what a gift adds to its member's; and how many each of the others brings

/// What stays with a player of the guilds that he has left.
struct Left {
  Rows guilds{"guildId"};  // their cards as they were then
  int64_t free = 0;        // when he may join another one
  KEPT(guilds, free)
};

enum Right { User = 1, Tech = 8, Info = 16, Upgrade = 32, AutoPermit = 64, Broadcast = 128, Disband = 256, Appoint = 512, Transfer = 1024, Name = 2048 };
bool may(const Player& me, int64_t right);
/// The guild of a player who may do that; refuses anybody else.
Guild& ruled(Player& me, int64_t right);

/// Writes something into the guild's diary.
void log(Player& me, const std::string& words);
void notify(Player& me, const char* type);
int64_t membersOf(Player& me, int64_t guildId);
bool isFull(Player& me);
void requireRoom(Player& me);
/// Whether one more may have a post.
bool isFree(Player& me, int64_t post);
/// The diary's words for somebody's new post.
void logPost(Player& me, const Value& userName, int64_t post);
int64_t parameter(const char* name);

/// Refuses a name or a flag that a guild can't have.
void requireName(Player& me, const Value& name);
void requireFlag(const Value& text);

/// Players who want to join a guild come a while after he has got a say in it, more of them when he has called for some. As long as they
/// wait he is told so at each login.
void awaitApplicants(Player& me, bool called = false);

/// Has a new guild's technologies on their way.
void addTechs(Guild& guild);
void setPoints(Value& tech, int64_t points);
}  // namespace guilds
