#pragma once
#include "Player.h"
#include "engine/Clock.h"

/// The stamina for which he has asked his guild: every few hours somebody has some to spare.
struct GuildHelp {
  int64_t ready, asked = 0, next = 0;
  KEPT(ready, asked, next)
  explicit GuildHelp(const Player& me) : ready(me.hasPast() ? 6 : 0) {}
  /// For a campaign chapter whose first chest is empty.
  void ask(const Player& me, int64_t chapter) {
    constexpr int64_t kElite = 1000, kFirst = 29999, kFirstElite = 30018;
    if (!me.user["guildId"].num()) throw Refusal("请先加入公会");
    const Row help = tables.takeConfig("config/Data/main/guildhelptemplate", chapter % kElite + (chapter > kElite ? kFirstElite : kFirst));
    asked += help.num("needLikeNum") * help.num("perHp");
    wait();
  }
  void come() {
    constexpr int64_t kHelp = 2;
    ready += kHelp, asked -= kHelp;
    wait();
  }

 private:
  void wait() {
    constexpr int64_t kHours = 3 * 3600000;
    if (asked > 0 && !next) next = deviceTime() + kHours;
  }
};
