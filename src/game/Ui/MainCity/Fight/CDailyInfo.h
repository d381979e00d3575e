#pragma once
#include "game/Ui/Comm/Enemies.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/daily/DailyInfo_Layer.h"

namespace qel::ui {
/// One daily instance: its next stages, who waits there, which of them is weakened, and what may drop.
class CDailyInfo : public Screen<LayerWithTopPanel, config::ui::daily::DailyInfo_Layer> {
 public:
  /// `entry` is that of the list: {actTypeRiskId, num, maxPkNum, curActRiskId}.
  explicit CDailyInfo(const Value& entry);
  void OnBtnClick(Button& sender) override;

 private:
  int64_t stage(int button) const;
  bool cleared() const { return entry_["curActRiskId"].num() > 0; }
  /// Chooses a stage by its button and shows it.
  void choose(int button);
  void refresh();
  void refreshCount();
  void refreshWeakened();
  void refreshEnemies();
  void pressStage(int button);
  void fight(Button& button);
  void sweep(Button& button);
  void arrange();
  void ended(const Value& result);

  Value entry_;
  int chosen_ = 1;
  int64_t stageId_ = 0, weakened_ = 0;  // the NPC hero that is hit by the stage's conditions
  Ref<Node> formation_;
  std::vector<Ref<Node>> figures_;
};

/// Lets the player choose which hero of a stage is weakened.
std::unique_ptr<Layer> chooseWeakened(int64_t stageId, int64_t present, std::function<void(int64_t npcHeroId)> chosen);
}  // namespace qel::ui
