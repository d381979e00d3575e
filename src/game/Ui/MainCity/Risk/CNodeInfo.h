#pragma once
#include "game/Data/CRiskData.h"
#include "game/Tools/Table.h"
#include "game/Ui/Comm/Fights.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/risk/PVERisk_NodeInfo_Layer.h"

namespace qel::ui {
/// The last screen before a fight of the campaign: the enemy, what can be won, and the ways to win it: fight or sweep.
class CNodeInfo : public Screen<LayerWithTopPanel, config::ui::risk::PVERisk_NodeInfo_Layer> {
 public:
  /// `place` is the stage's place in its chapter, 1 to 10.
  CNodeInfo(int64_t chapterid, const Row& stage, int place);

  void enter() override;
  void OnBtnClick(Button& sender) override;
  /// Asks for the chapter's stages again, once a sweep has been looked at.
  void GetGuanQiaView();

 private:
  /// How often the stage can be swept now, by each of the things that limit it.
  struct Runs {
    int64_t stamina, tokens, attempts;
    int64_t most() const;
  };
  Runs runs() const;
  /// What the server said of the stage, if it has.
  std::shared_ptr<data::UserRiskGuanQiaInfo> record() const;
  bool won() const;
  void showMap();
  void refreshUI();
  void refreshDrops();
  void refreshEnemies();
  void refreshSweeps();
  void showSkipSwitch();
  void sweep(bool single);
  void sendSweep(int64_t count);
  void fight();
  void refill();
  StageFight stageFight() const;

  int64_t chapterid;
  Row stage;
  int64_t usrLv;  // as the window opened
  bool ended_ = false;  // the fight was fought
};
}  // namespace qel::ui
