/*
 * Has the player choose one of three troops and signs him up with it. A press on a troop only
 * moves the selection; any other button sends it. After that the window closes, the opener is
 * told, and he enters the battle if it runs already.
 */
#include "game/Ui/SignUp/CSelectArmy.h"

#include "game/Logic/Logic.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui {
namespace {
struct Troop {
  const char *picture, *des;
};
// Indexed by troop type less one, so the order has to be that of types 1 to 3.
constexpr Troop kTroops[] = {{"WW_mark_xianzhen_1.png", "冲锋陷阵，行军最快，正面交锋的主力"},
                             {"WW_mark_qixie_1.png", "攻城器械，破坏据点城防最为迅猛"},
                             {"WW_mark_zizhong_1.png", "运送粮草，为据点补给，助大军久战"}};
}  // namespace

CSelectArmy::CSelectArmy(int64_t cityId, int group, bool beApply, std::function<void(int64_t)> done)
    : cityId_(cityId), group_(group), beApply_(beApply), done_(std::move(done)) {
  for (int type = 1; type <= 3; type++) {
    auto& army = ui.bkgPanel.Army(type);
    army.pic->setPicture(kTroops[type - 1].picture);
    army.title->setText(troopName(type));
    army.des->setText(kTroops[type - 1].des);
  }
  ui.bkgPanel.OK_btn.info->setText(beApply ? "报名" : "准备好了，开战");
  refreshSelectStatus();
}

void CSelectArmy::refreshSelectStatus() {
  for (int type = 1; type <= 3; type++) ui.bkgPanel.Army(type).select_frame->setVisible(type == selectType_);
}

void CSelectArmy::OnBtnClick(Button& sender) {
  for (int type = 1; type <= 3; type++)
    if (ui.bkgPanel.Army(type) == &sender) {
      selectType_ = type;
      return refreshSelectStatus();
    }
  sendSignUp(*this, sender, {{"cityId", cityId_}, {"group", group_}, {"troopType", selectType_}}, [this](int64_t) {
    // Copied out first, because the window's own fields shouldn't be needed once remove() has run.
    const auto done = done_;
    const bool enters = !beApply_;
    const int64_t cityId = cityId_;
    remove();
    done(cityId);
    if (enters) Logic->enterGVGBattle(cityId);
  });
}
}  // namespace qel::ui
