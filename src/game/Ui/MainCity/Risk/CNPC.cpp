/*
 * Plays a helper's entrance: shows name and picture, then shrinks the panel towards the given
 * place.
 */
#include "game/Ui/MainCity/Risk/CNPC.h"

namespace qel::ui {
CNPC::CNPC(const std::string& name, const std::string& icon, Vec2 place, std::function<void()> arrived)
    : Screen([](auto& screen) { screen.setTouchRemove(false); }) {
  auto& panel = ui.infoPanel;
  panel.npc_name.info->setText(name + " 前来助阵");
  panel.npc_name.npcPicbkg.pic->setPicture(icon);
  // 1 second of rest, 1 of flight and 0.5 of pause make 2.5; the callback runs before the window
  // goes.
  panel->run(act::sequence({act::delay(1), act::call([this] {
    ui.infoPanel.bkg->setVisible(false);
    ui.infoPanel.npc_name.info->setVisible(false);
  }),
                            act::together({act::scaleTo(1, 0), act::moveTo(1, place)}), act::delay(0.5f), act::call([this, arrived = std::move(arrived)] {
    arrived();
    remove();
  })}));
}
}  // namespace qel::ui
