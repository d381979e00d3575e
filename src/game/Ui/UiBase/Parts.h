#pragma once
#include <algorithm>
#include <functional>
#include <string>

#include "engine/widgets/Button.h"
#include "engine/widgets/Text.h"

/// What nearly every screen does with its nodes.
namespace qel {
/// A share of a whole in percent, 0 to 100; nothing of nothing is full.
inline float percentOf(double part, double whole) { return whole > 0 ? float(std::clamp(100 * part / whole, 0.0, 100.0)) : 100; }

/// Writes "have/need", in red when it isn't enough, else in the other colour. True if it is.
inline bool showNeed(Text& text, int64_t have, int64_t need, Color enough = {255, 255, 255}) {
  text.setText(std::to_string(have) + "/" + std::to_string(need));
  text.setTextColor(have >= need ? enough : Color{235, 36, 21});
  return have >= need;
}

/// Shows as much of a text as fits, with dots for the rest.
void showBeginning(Text& label, std::string_view text, const std::function<bool()>& fits);

/// How full a store is, as the colour of its number.
inline Color fullness(double have, double capacity) {
  if (have < 0.3 * capacity || capacity <= 0) return {255, 255, 255};
  return have < 0.8 * capacity ? Color{17, 255, 32} : have < capacity ? Color{226, 218, 17} : Color{255, 34, 17};
}

/// Lets a chosen tab be pressed again once a request was refused or lost: the view that stayed empty asks anew.
void freeAfterFailure(Button& tab);

/// Highlights the chosen one of several buttons, which can't be pressed again unless something failed.
template <class Tabs> void chooseTab(const Tabs& tabs, size_t chosen) {
  for (size_t i = 0; i < std::size(tabs); i++) {
    tabs[i]->setHighlighted(i == chosen);
    tabs[i]->setTouchEnabled(i != chosen);
  }
  if (chosen < std::size(tabs)) freeAfterFailure(*tabs[chosen]);
}
}  // namespace qel
