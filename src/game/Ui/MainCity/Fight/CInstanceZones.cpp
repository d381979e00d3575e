/*
 * Lists the daily instances as the server reports them and opens CDailyInfo for the one pressed.
 * Entering, a new day and the PKActRiskSuc event all send the same request, whose reply empties
 * the list and rebuilds it.
 */
#include "game/Ui/MainCity/Fight/CInstanceZones.h"

#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Fight/CDailyInfo.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("InstanceZones", plain<CInstanceZones>); });

CInstanceZones::CInstanceZones() {
  ui.infoPanel.btn_L->setVisible(false);
  ui.infoPanel.listView->setScrollHandler([this](ScrollEvent) { showArrows(); });
  listen("PKActRiskSuc", [this] { request(); });
  eachDay([this] { request(); });
}

void CInstanceZones::enter() { request(); }

void CInstanceZones::request() {
  sendProtocol("GetActRiskView", {}, [this](const CSockMessage& reply) {
    auto& panel = ui.infoPanel;
    panel.listView->clear();
    for (auto& entry : reply.body["typeRisks"].items()) {
      const Row type = Tools->takeConfig("config/Data/battle/ActTypeRisk", entry["actTypeRiskId"]);
      if (!type) continue;
      auto cell = panel.listView->append(panel.listViewcell);
      cell.name->setText(type.text("name"));
      cell.icon->setPicture(resHelper->getItemByEntityId(type.num("icon")));
      // num is what has been used of maxPkNum: 2 of 5 leaves 3, and 6 of 5 shows 0 rather than -1.
      cell.num->setText(std::to_string(std::max<int64_t>(0, entry["maxPkNum"].num() - entry["num"].num())));
      // The entry is captured by value, since the press comes after the reply has been handled.
      cell.btn->onClick([this, entry] { add(make<CDailyInfo>(entry), Level::Window); });
    }
    showArrows();
  });
}

void CInstanceZones::showArrows() {
  constexpr float kThere = 0.5f;
  const auto& list = ui.infoPanel.listView;
  // Half a unit of slack keeps a rounding remainder at either end from bringing up an arrow.
  ui.infoPanel.btn_L->setVisible(list->offset().x > kThere);
  ui.infoPanel.btn_R->setVisible(list->offset().x < list->reach().x - kThere);
}

void CInstanceZones::OnBtnClick(Button& sender) {
  if (ui.infoPanel.btn_L == &sender) ui.infoPanel.listView->jumpTo(0);
  if (ui.infoPanel.btn_R == &sender) ui.infoPanel.listView->jumpTo(100);
}
}  // namespace qel::ui
