#pragma once
#include <functional>
#include <map>
#include <string>

#include "game/Ui/UiBase/Windows.h"

/// Screens that common widgets lead to but don't know. Whoever builds such a screen adds it here.
namespace qel::ui::openers {
/// Shows the card of a player from the reply to "GetCommonUser".
inline std::function<void(const Value& user)> userPanel = [](auto&) {};
/// Makes a screen by the module name that tables give it, such as "MainCity.Risk".
inline std::map<std::string, std::function<Created<Layer>()>> byPath;
}  // namespace qel::ui::openers
