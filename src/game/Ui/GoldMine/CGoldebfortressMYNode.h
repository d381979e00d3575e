#pragma once
#include <variant>

#include "game/Ui/GoldMine/CGoldMap.h"
#include "layouts/ui/goldMine/Golden_fortress_CountryArmy_Node.h"
#include "layouts/ui/goldMine/Golden_fortress_MY_Node.h"
#include "layouts/ui/goldMine/Golden_fortress_ThiefArmy_Node.h"

namespace qel::ui {
class CGoldPlayer;

/// The plate above a base: whose it is and how much of its defence is left. There is one kind each for players, brigands and
/// countries' armies.
class CGoldebfortressMYNode {
 public:
  /// Puts it up at the base of that user.
  explicit CGoldebfortressMYNode(const CGoldPlayer& player);
  ~CGoldebfortressMYNode();
  CGoldebfortressMYNode(const CGoldebfortressMYNode&) = delete;
  /// Writes what the user's record says now.
  void refreshUI(const CGoldPlayer& player);

 private:
  using Player = config::ui::goldMine::Golden_fortress_MY_Node;
  using Thief = config::ui::goldMine::Golden_fortress_ThiefArmy_Node;
  using CountryArmy = config::ui::goldMine::Golden_fortress_CountryArmy_Node;
  template <class Layout> void make(int64_t pointId);
  void show(Player& ui, const CGoldPlayer& player);
  void show(Thief& ui, const CGoldPlayer& player);
  void show(CountryArmy& ui, const CGoldPlayer& player);
  Ref<Node> plate_, shield_;
  int64_t shieldEnd_ = 0;
  std::variant<Player, Thief, CountryArmy> ui_;
};
}  // namespace qel::ui
