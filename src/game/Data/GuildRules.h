#pragma once
#include <optional>

#include "game/Tools/Tools.h"

/// Posts, rights, technologies and notices of guilds.
class GuildRules {
 public:
  Row takeGuildRoleConfig(int64_t post) const { return qel::Tools->takeConfig("config/Data/guildrole", post); }
  Row takeGuildLvUpConfig(int64_t level) const { return qel::Tools->takeConfig("config/Data/guildlvnum", level); }
  /// The name of an army group, "" for one that isn't listed.
  std::string takeGuildGroupName(int64_t groupId) const;
  std::vector<Row> takeGuildTechList() const { return qel::Tools->takeConfigByProperty("config/Data/main/Technology", "target", 1); }
  /// The row of one of the steps (1 to 5) by which a technology rises from that level.
  Row takeGuildTechConfig(int64_t entId, int64_t level, int step) const;

  /// Whether the player may do that in his guild ("user", "group", "mail", "tech", "info", "upgrade", "autopermit",
  /// "broadcast", "disband", "appoint", "transfer", "guildname"), by his post or by the rights given.
  bool checkGuildPermission(std::string_view name, std::optional<int64_t> permission = {}) const;
  /// The text of a guild's notice, and the line that tells who changed it and when.
  std::pair<std::string, std::string> parseGuildTips(const Value& tips) const;
};
