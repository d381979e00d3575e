#pragma once
#include "Keeper.h"

/// What a king says of himself, and when he may move to another country again.
struct Profile {
  std::string sign = "逐鹿中原";
  int64_t flag = 0, time = 0;  // 1: moving takes a token
  KEPT(sign, flag, time)
};
