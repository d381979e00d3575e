#pragma once
#include <memory>

#include "game/Logic/ChatIntake.h"
#include "game/Logic/PostIntake.h"
#include "game/Logic/RequestWatch.h"

/// What every screen relies on without knowing it. Made as the last service at the start.
struct BootHooks {
  ChatIntake chat;
  PostIntake posts;
  RequestWatch requests;
};

namespace qel {
inline std::shared_ptr<BootHooks> bootHooks;
}
