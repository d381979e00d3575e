/*
 * Asks the server for the test wars and either goes straight on to a room or lists them to choose
 * from. A war the player has made comes first, then the one the reply names as his, then the list.
 * Every way into a room ends in joinWar, which replaces this window.
 */
#include "game/Ui/War/CityWarList.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/TimeTexts.h"
#include "game/Ui/War/CityWarInfo.h"

namespace qel::ui {
CityWarList::CityWarList() {
  ui.infoPanel->setVisible(false);
  // The second handler closes the window, which would otherwise stay with its panel hidden.
  sendProtocol("TestGetAllCityWar", {}, MessageHandler([this](const CSockMessage& reply) { show(reply.body); }, [this] { remove(); }));
}

void CityWarList::show(const Value& reply) {
  const auto& wars = reply["warList"].items();
  for (auto& war : wars)
    if (dataCenter->isThisMe(0, war["userName"].text())) return joinWar(war["cityId"].num(), {}, true);
  if (reply.has("myCityId")) return joinWar(reply["myCityId"].num());

  ui.infoPanel->setVisible(true);
  auto& panel = ui.infoPanel.listbkg;
  panel.ListView->clear();
  for (auto& war : wars) {
    auto row = panel.ListView->append(panel.ListViewcell);
    row.titlebkg.info->setText(war["citiName"].text());
    CityWarInfo::showState(*row.titlebkg.state, war);
    row.builder.info->setText(war["userName"].text());
    row.time.info->setText(TimeTexts::toDateStringMs(war["createTime"]));
    row->onClick([this, city = war["cityId"].num()] { joinWar(city); });
  }
}

void CityWarList::OnBtnClick(Button& sender) {
  if (!(ui.infoPanel.btnPanel.build_btn == &sender)) return;
  // The reply is wrapped as {`status`, `res`} with status 0, a waiting war, so the room can draw
  // it without asking first.
  sendProtocol("TestCreateCityWar", {}, [this](const CSockMessage& reply) { joinWar(reply.body["cityId"].num(), {{"status", 0}, {"res", reply.body}}, true); });
}

void CityWarList::joinWar(int64_t cityId, const Value& warInfo, bool isHost) {
  // The room takes this window's parent and z, so it is added before the list is removed.
  parent()->add(make<CityWarInfo>(cityId, warInfo, isHost), z());
  remove();
}
}  // namespace qel::ui
