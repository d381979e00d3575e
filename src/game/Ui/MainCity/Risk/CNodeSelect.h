#pragma once
#include "game/Data/CRiskData.h"
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/parts/riskStage.h"
#include "layouts/ui/risk/PVERisk_NodeSelect_Layer.h"

namespace qel::ui {
/// One chapter of the campaign: its ten stages along a road, its star chests and reward, and who helps there.
class CNodeSelect : public Screen<PopWndWithTopPanel, config::ui::risk::PVERisk_NodeSelect_Layer> {
 public:
  CNodeSelect(const Row& chapter, std::vector<int64_t> unlockedChapterIds);

  void enter() override;
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

 private:
  using Stage = config::parts::riskStage;
  int64_t id() const { return chapter.num("id"); }
  int64_t type() const { return chapter.num("type"); }
  std::shared_ptr<data::UserRiskParentInfo> record() const;

  void GetGuanQiaView(const Row& of);
  void onStages(const Row& of);
  void moveOn();
  void refreshUI();
  void loadMap();
  void refreshNodes();
  void showStage(Stage& node, const Row& stage, bool won, int64_t stars, bool open);
  void refreshArrow();
  void turn(int steps);
  void goTo(const Row& next);
  void openStage(int place);

  // Rewards
  void refreshGiftBoxPanel();
  void refreshPassAward();
  void openChest(int number);
  void onPassAward();
  void gainPassAward();

  // The helper
  void showHelper();
  void showNpc(const std::string& name, const std::string& icon);
  void runNpcAction(const std::string& name, const std::string& icon);

  Row chapter;
  std::vector<int64_t> unlockedChapterIds;
  Ref<Node> map_;
  std::string mapName_;
  std::vector<Stage> nodes_;  // the ten places of the map
  int64_t npcId = 0;
  bool told_ = false;
};
}  // namespace qel::ui
