/*
 * Fills the window straight from the body of the reply to "GetArmyView", without going through
 * ModelData. When either countdown runs out it asks again, and the reply rebuilds the list as well
 * as the figures.
 */
#include "game/Ui/MainCity/Gov/CTongShuai.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui {
CTongShuai::CTongShuai() {
  ui.bkgPanel.infoPanel->setVisible(false);
  ask();
}

void CTongShuai::ask() {
  sendProtocol("GetArmyView", {}, [this](const CSockMessage& reply) { refresh(reply.body); });
}

void CTongShuai::refresh(const Value& view) {
  auto& panel = ui.bkgPanel.infoPanel;
  panel->setVisible(true);
  panel.attrPanel.power->setText(std::to_string(view["power"].num()));
  panel.attrPanel.hp->setText(std::to_string(view["hp"].num()));
  panel.qiXieNum->setText(std::to_string(view["qiXieNum"].num()));
  // refresh() runs once per reply and only appends below, so the old rows must go first.
  panel.ListView->clear();
  panel.none_tip->setVisible(view["countryArmys"].size() == 0);
  for (auto& army : view["countryArmys"].items()) {
    const auto row = panel.ListView->append(panel.ListViewcell);
    row.name->setText(army["name"].text());
    row.num->setText(std::to_string(army["num"].num()));
  }
  showCountDown(*panel.attrPanel.CD, view["entTime"].num(), [this] { ask(); });
  showCountDown(*panel.qiXieCD, view["qiXieEndTime"].num(), [this] { ask(); });
}
}  // namespace qel::ui
