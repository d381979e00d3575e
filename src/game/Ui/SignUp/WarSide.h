#pragma once
#include <optional>

#include "game/Data/SignUpRules.h"
#include "layouts/parts/signupSide.h"

namespace qel::ui {
/// Fills the part `signupSide`; one that nobody holds says so. `most` is how many it takes, `food` what it has in store.
void showSide(const config::parts::signupSide& ui, const signup::Side& side, std::optional<int64_t> most = {}, std::optional<int64_t> food = {});
}  // namespace qel::ui
