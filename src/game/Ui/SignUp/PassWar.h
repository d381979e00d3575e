#pragma once
#include "game/Ui/SignUp/CMember.h"
#include "game/Ui/SignUp/JoinWar.h"
#include "layouts/ui/worldMap/WW_OnAirList_Layer.h"

namespace qel::ui {
/// The war at the pass, which comes again every twenty minutes: its two countries, its clock, and the way in for everybody.
class PassWar {
 public:
  using Nodes = config::ui::worldMap::WW_OnAirList_Layer::bkgPanel_t::HLG_Panel_t;
  /// `told` is called with each answer.
  PassWar(Layer& owner, const Nodes& nodes, std::function<void()> told);
  void GetRealTimeWar();

 private:
  enum Status { Waiting = -1, Ready = 0, Fighting = 1, Awards = 2 };
  int64_t currSts() const { return data_["currSts"].num(); }
  int groupId() const { return int(data_["groupId"].num()); }
  signup::War war() const;
  void refreshUI();
  void movePoint();
  void openMembers();
  void onResult(Button& button);
  void onJoin();
  void onWatch();

  Layer& owner_;
  Nodes ui;
  const std::function<void()> told_;
  JoinWar join_;
  Ref<CMember> wwentrance;
  Value data_;
  int canBeGroup = 0;  // the side of the player's country; 0 if it has none
};
}  // namespace qel::ui
