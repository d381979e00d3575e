#pragma once
#include <algorithm>

#include "Crowd.h"
#include "engine/Words.h"
#include "game/Tools/TextTools.h"

/// What a king says of himself, his own face, and when he may move to another country again.
struct Profile {
  std::string sign = "逐鹿中原";
  std::string face;  // his own, while he wears another
  int64_t flag = 0, time = 0;  // 1: moving takes a token
  KEPT(sign, face, flag, time)
};

/// Refuses a king's name of blanks, also of wide ones, or one that somebody else has.
inline void requireFreeName(World& world, const Value& userName) {
  if (std::ranges::all_of(TextTools::split(userName.text(), "　"), [](auto& part) { return trimmed(part).empty(); })) throw Refusal("君主姓名不能为空！");
  const bool taken = std::ranges::any_of(world.players(), [&](auto& player) { return player.user["userName"] == userName; });
  if (taken || !world.of<Crowd>().find({}, userName).isNothing()) throw Refusal("该名字已被使用！");
}
