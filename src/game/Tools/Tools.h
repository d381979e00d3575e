#pragma once
#include <memory>

#include "game/Tools/ServerClock.h"
#include "game/Tools/Tables.h"

/// The tools every screen uses, each group of them a base class with a file of its own.
class CTools : public Tables, public ServerClock {};

namespace qel {
inline std::shared_ptr<CTools> Tools;
}
