#pragma once
#include <string>

#include "engine/widgets/Image.h"

namespace qel::ui {
/// The versions of program and resources as players see them, such as "v1.01.012".
std::string versionText();
/// Shows the game's name, except on iPhones and iPads, whose store asks for screens without it.
void showLogo(Image& logo);
}  // namespace qel::ui
