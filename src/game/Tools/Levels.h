#pragma once

/// What lies over what. Within a level, what came last is on top.
namespace qel::Level {
enum {
  // On a screen
  Bar = 1,
  // On the main city
  Display = 1,
  Screen = 2,
  // On a scene, over the screen that fills it
  Window = 10,    // screens, dialogs, purchases and keypads that others opened
  Notice = 20,    // broadcasts, comments, risen power: seen and never pressed
  Guide = 30,     // leads a new player over all screens
  Busy = 40,      // takes all touches while the game waits
  Question = 50,  // must be answered
  Shield = 60,
  Toast = 70,
  Tip = 80,       // beside the finger, and what was gained
  Finger = 90,    // sparks
};
}  // namespace qel::Level
