#pragma once
#include <functional>
#include <string>

#include "engine/Log.h"

/// Shows a toast. The toasts put themselves here; before they do, the text goes to the log.
inline std::function<void(const std::string& text)> showTips = [](const std::string& text) { cclog(text); };
