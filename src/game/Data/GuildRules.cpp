/*
 * Looks up guild tables, decides rights from the player's post and puts together the notice's
 * text.
 */
#include "game/Data/GuildRules.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"

std::string GuildRules::takeGuildGroupName(int64_t groupId) const {
  // Each group holds an id and then a name; shorter ones are skipped.
  for (auto& group : qel::Tools->takeConfig("config/Data/main/SysPara", "GUILD_JUNTUAN_GROUP").groups("paraValue"))
    if (group.size() > 1 && group[0].num() == groupId) return group[1].text();
  return "";
}

Row GuildRules::takeGuildTechConfig(int64_t entId, int64_t level, int step) const {
  // The step comes first: step 2 of entity 7 at level 3 is "2_7_3".
  const auto key = std::to_string(step) + "_" + std::to_string(entId) + "_" + std::to_string(level);
  const auto rows = qel::Tools->takeIndexed("config/Data/main/GuildTechExpProgress", key);
  return rows.empty() ? Row() : rows[0];
}

bool GuildRules::checkGuildPermission(std::string_view name, std::optional<int64_t> permission) const {
  // A name's place here is its bit in the rights, so the order must stay: rights 9 (1 + 8) allow
  // "user" and "tech".
  constexpr std::string_view kNames[] = {
      "user", "group", "mail", "tech", "info", "upgrade", "autopermit", "broadcast", "disband", "appoint", "transfer", "guildname"};
  auto& post = qel::KingData->BaseInfoData->guildPost;
  // Without a post the answer is no, even if rights were passed in.
  if (!post.given()) return false;
  const auto rights = permission ? *permission : takeGuildRoleConfig(post).num("permission");
  const auto place = std::find(std::begin(kNames), std::end(kNames), name) - std::begin(kNames);
  // An unknown name gets place 12, the size of the list, and is refused before the shift.
  return place < std::ssize(kNames) && (rights >> place & 1);
}

std::pair<std::string, std::string> GuildRules::parseGuildTips(const Value& tips) const {
  std::string changed;
  // Each part is added only if the server sent it, so the line may be partial or empty.
  if (tips.has("tipPost")) changed += takeGuildRoleConfig(tips["tipPost"].num()).text("name");
  if (tips.has("tipOperator")) changed += "[" + tips["tipOperator"].toText() + "]修改";
  if (tips.has("tipDttm")) changed += "于" + qel::Tools->date("%m月%d日%H:%M", tips["tipDttm"].real() / 1000);
  return {tips["guildTips"].text(), changed};
}
