#pragma once
#include "game/Net/SockMessage.h"

/// Logs a message with its body and the time, without secrets; those that come all the time are left out.
void logMessage(const CSockMessage& message);
