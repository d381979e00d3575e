#pragma once
#include <string>

#include "engine/Node.h"

namespace qel::ui {
/// Plays an effect in the middle of a node over and over, or takes it off.
void setEffect(Node& place, bool on, const std::string& effect, const std::string& animation, float scale = 1);
/// Has lights run round the edge of a button that calls to be pressed, or takes them off.
void setButtonGlow(Node& button, bool on, const std::string& effect = "effect_plist/UI_ChongJiNaHaoLi");
/// Plays an effect behind a button for good.
void addEffectBehind(Node& button, const std::string& effect, const std::string& animation);
/// Has rays of light grow behind somebody or something won, and turn.
void shine(Node& light, float size = 1);
/// Puts a ring of light around a cell that waits to be taken, or takes it off.
void setGlow(Node& cell, bool on, float scale = 1);
}  // namespace qel::ui
