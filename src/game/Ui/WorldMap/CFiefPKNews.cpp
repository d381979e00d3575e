/*
 * Asks once for the reports of fief battles and lists up to ten of them, each with a button that
 * enters its combat again. An empty answer shows both a passing tip and the lasting note in the
 * window.
 */
#include "game/Ui/WorldMap/CFiefPKNews.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/TimeTexts.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
CFiefPKNews::CFiefPKNews() {
  sendProtocol("GetFiefPkReports", {}, [this](const CSockMessage& reply) { refreshUI(reply.body["reports"]); });
}

void CFiefPKNews::refreshUI(const Value& reports) {
  constexpr size_t kShown = 10;
  if (!reports.size()) CSystemTips::create("暂无战报~");
  ui.infoPanel.none_tip->setVisible(reports.size() == 0);
  ui.infoPanel.ListView->clear();
  // The first ten are taken. As createItem() inserts at the top, the tenth of them ends up first
  // in the list.
  for (size_t i = 0; i < std::min(reports.size(), kShown); i++) createItem(reports.items()[i]);
  ui.infoPanel->setVisible(true);
}

/// Each report comes on top of those before.
void CFiefPKNews::createItem(const Value& report) {
  const auto fief = [](const Value& id) { return Tools->takeConfig("config/Data/battle/Fief", id.num()).text("name"); };
  auto row = ui.infoPanel.ListView->insert(0, ui.infoPanel.ListViewcell);
  row.atk->setPicture(report["isAtk"].truthy() ? "formation_flag_red.png" : "formation_flag_blue.png");
  row.result->setPicture(resHelper->getGVGWarIcon(report["isWin"].truthy()));
  row.before->setText(fief(report["fromFiefId"]));
  row.after->setText(fief(report["toFiefId"]));
  row.headPanel.head->setPicture(resHelper->getHeadRectPic(report["icon"].text()));
  // A level of 0 hides the badge.
  row.headPanel.lvbkg->setVisible(report["lv"].num() != 0);
  row.headPanel.lvbkg.lv->setText(report["lv"].toText());
  const int64_t country = report["countryId"].num();
  // A report with country 0 gets the flag of the player's own country.
  row.country->setPicture(resHelper->getCountryIconById(country ? country : int64_t(KingData->BaseInfoData->countryId)));
  row.userName->setText(report["userName"].text());
  row.combatPower->setText(report["combatPower"].toText());
  // The time comes in milliseconds and is cut to whole seconds: 1999 becomes 1.
  row.time->setText(TimeTexts::date("%Y-%m-%d %H:%M:%S", double(report["time"].num() / 1000)));
  // The id is copied as text, since the report doesn't last until the touch.
  row.back_btn->onClick([id = report["combatId"].toText()] { Logic->tryEnterCombat(id); });
}
}  // namespace qel::ui
