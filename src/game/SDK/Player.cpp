/*
 * Copies the player's current figures out of the game's data so that reports and orders hold a
 * fixed picture of him; later changes don't reach an existing Player.
 */
#include "game/SDK/Player.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/Roots.h"

namespace qel::sdk {
Player::Player() {
  // Dereferenced unchecked, so known() should be asked first wherever the data may be missing.
  const auto& info = *KingData->BaseInfoData;
  userId = info.userId, usrLv = info.usrLv, cash = info.cash, vipLv = info.vipLv;
  guildId = info.guildId, guildPost = info.guildPost, sex = info.sex;
  // Milliseconds become whole seconds: 5999 gives 5.
  created = info.createDttm / 1000;
  userName = info.userName, guildName = info.guildName;
  server = dataCenter->cache().select("my_gameserver");
}

bool Player::known() { return KingData && KingData->BaseInfoData->parsed; }

std::string Player::postOr(const std::string& fallback) const {
  // Post 0 means none and skips the lookup.
  const Row post = guildPost ? dataCenter->takeGuildRoleConfig(guildPost) : Row();
  return post ? post.text("name") : fallback;
}

int64_t Player::fightPower() { return KingData->heroSets->getTotalFightPower(); }
}  // namespace qel::sdk
