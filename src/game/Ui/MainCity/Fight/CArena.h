#pragma once
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/arena/PVP_Layer.h"

namespace qel::ui {
/// The ladder of all players: five opponents to challenge, and once a day a reward for the rank.
class CArena : public Screen<LayerWithTopPanel, config::ui::arena::PVP_Layer> {
 public:
  CArena();
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

  const Value& view() const { return view_; }
  /// Asks for the opponents, shows them and goes on.
  void request(std::function<void()> then = {});
  /// What a rank is rewarded with, by item.
  static Awards getGiftData(int64_t rank);

 private:
  void take(const CSockMessage& reply);
  void refresh();
  void refreshReward();
  void refreshPodium();
  void show(const config::parts::arenaSpot& spot, const Value& player, std::unique_ptr<Node> figure);
  void challenge(const Value& opponent);
  void coolDown();

  Value view_;
};
}  // namespace qel::ui
