/*
 * Lays a landscape that fills the screen behind the main city, shows the player's name and level
 * on entering and starts the music.
 */
#include "game/Ui/MainCity/CMainCity.h"

#include "engine/widgets/Panel.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Load/SoundService.h"

namespace qel::ui {
CMainCity::CMainCity() {
  const auto ground = add(make<Panel>("landscape"), -1);
  ground->box().full = true;
}

void CMainCity::enter() {
  const auto show = [this] {
    const auto& king = *KingData->BaseInfoData;
    ui.base_panel.kingHead.name->setText(king.userName);
    ui.base_panel.kingHead.lvbkg.levelinfo->setText(std::to_string(king.usrLv));
  };
  // Called directly as well, because the message brings just later changes.
  show();
  listen("BaseInfoUpdate", show);
  soundLoader->playByKey("bg_mainCity", true);
}
}  // namespace qel::ui
