#pragma once
#include "layouts/parts/hearts.h"

namespace qel::ui {
/// Shows a city's defence as three hearts, each of them whole, half or grey.
void showHearts(const config::parts::hearts& hearts, int64_t defense, int64_t maxDefense = 250);
}  // namespace qel::ui
