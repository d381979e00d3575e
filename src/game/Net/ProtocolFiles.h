#pragma once
#include "engine/Protocol.h"

/// Teaches a protocol the game server's messages: the numbers of "protodefine.csv" and the descriptor files that its first
/// line names.
void registerProtocols(Protocol& protocol);
