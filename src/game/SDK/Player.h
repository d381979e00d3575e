#pragma once
#include <string>

#include "engine/Value.h"

namespace qel::sdk {
/// The player as role reports and orders tell of him, read at this moment.
struct Player {
  Player();
  /// True once the server has told of him.
  static bool known();

  int64_t userId, usrLv, cash, vipLv, guildId, guildPost, sex;
  int64_t created;  // seconds
  std::string userName, guildName;
  Value server;  // {`id`, `name`} of the game server, or nothing

  std::string guildOr(const std::string& fallback) const { return guildName.empty() ? fallback : guildName; }
  std::string serverIdOr(const std::string& fallback) const { return server["id"].isNothing() ? fallback : server["id"].toText(); }
  std::string serverNameOr(const std::string& fallback) const { return server["name"].text().empty() ? fallback : server["name"].text(); }
  /// The name of his post in the guild.
  std::string postOr(const std::string& fallback) const;
  static int64_t fightPower();
};
}  // namespace qel::sdk
