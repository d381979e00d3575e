#pragma once
#include "engine/Ref.h"
#include "game/Tools/Updater.h"

class Node;

namespace qel::ui {
class CGoldPlayer;

/// The plate above a base: whose it is and how much of its defence is left. There is one kind each for players, brigands and
/// countries' armies.
class CGoldebfortressMYNode {
 public:
  /// Puts it on the building of that user.
  CGoldebfortressMYNode(Node& building, const CGoldPlayer& player);
  /// Writes what the user's record says now.
  void refreshUI(const CGoldPlayer& player);

 private:
  void showPlayer(const CGoldPlayer& player);
  void showThief(const CGoldPlayer& player);
  void showCountryArmy(const CGoldPlayer& player);
  Ref<Node> plate_, shield_;
};
}  // namespace qel::ui
