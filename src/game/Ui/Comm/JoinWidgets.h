#pragma once

namespace qel::ui {
/// Puts the common widgets where tools, records and the session wait for them. Whoever builds such a widget adds its line.
void joinWidgets();
}  // namespace qel::ui
