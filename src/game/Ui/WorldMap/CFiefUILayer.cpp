/*
 * Lies over the fief map with the phase, the counts of challenges and yesterday's share of silver.
 * ShowFiefs brings the full set, at the start and again each day, and "updateCityOrFief" later
 * changes just two of its counts. Both go through DoData(), which keeps the result in data_ for
 * painting.
 */
#include "game/Ui/WorldMap/CFiefUILayer.h"

#include "game/Data/CWorldMapData.h"
#include "game/Tools/TextTools.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/WorldMap/CFiefPKNews.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
namespace {
/// The lord of a country; two of them have no row in the table.
std::string getCountryName(int64_t countryId) {
  if (countryId == 4) return "吕布";
  if (countryId == 5) return "袁绍";
  // Ids above kPlayerCountry, apart from the two before, give an empty name.
  return countryId <= world::kPlayerCountry ? Tools->takeConfig("config/Data/main/Country", countryId).text("king") : "";
}
}  // namespace

CFiefUILayer::CFiefUILayer(int64_t cityId, Layer& map)
    : map_(map), phase_(*this, ui.infoPanel.titlePanel, [] {
        const auto& state = *WorldMapData->GlobalCityData;
        // Until the status is given the title stays empty.
        return PhaseClock::Phase{state.fiefStatus.given() ? TextTools::getGVGFiefTips(state.fiefStatus != 0) : "", state.fiefaArriveTime};
      }) {
  registerCmd("GetGlobalCityRes", [this] { phase_.refresh(); });
  ui.infoPanel.cityPanel.name->setText(world::cityName(cityId));
  // Captures the city's id by value because the daily call runs long after the constructor's
  // parameter is gone.
  const auto ask = [this, cityId] { sendProtocol("ShowFiefs", {{"cityId", cityId}}, [this](const CSockMessage& reply) { DoData(reply.body); }); };
  ask();
  eachDay(ask);
  listen("updateCityOrFief", [this](const Value& change) { DoData(change); });
  listen("NotifyEventMessage", [](const Value& type) {
    // CBigMapFief listens for "refreshLocation" and asks for the holders again.
    if (type.text() == "FiefAtk") eventManager->sendEvent("refreshLocation");
  });
}

void CFiefUILayer::DoData(const Value& data) {
  // "totalNum" tells a full answer from a change: the first replaces data_ and paints everything,
  // the second touches the counts alone.
  if (data.has("totalNum")) {
    data_ = data;
    return refreshUI();
  }
  // Both counts are taken over without a check, so a change has to carry the two of them. The
  // totals stay from the last full answer.
  for (const char* count : {"num", "freeNum"}) data_.set(count, data[count]);
  setChallengeNum();
}

void CFiefUILayer::setChallengeNum() {
  auto& counts = ui.infoPanel.countPanel;
  counts.free_count->setText(data_["freeNum"].toText() + "/" + data_["totalFreeNum"].toText());
  counts.cost_count->setText(data_["num"].toText() + "/" + data_["totalNum"].toText());
}

void CFiefUILayer::refreshUI() {
  ui.infoPanel.countPanel->setVisible(true);
  ui.infoPanel.sharePanel->setVisible(true);
  setChallengeNum();
  auto& share = ui.infoPanel.sharePanel;
  // The presence of the country's id decides between the share and tip_0; the other fields of
  // yesterday are read only if it is there.
  const bool shared = data_.has("yesterdayCountryId");
  share.tip_0->setVisible(!shared);
  share.yesterdayPanel->setVisible(shared);
  if (!shared) return;
  share.yesterdayPanel.yesterday->setText(data_["yesterdaySilver"].toText() + "银币");
  share.yesterdayPanel.tip->setText(data_["yesterdayGuildname"].text() + " 获得30%，" + getCountryName(data_["yesterdayCountryId"].num()) + "势力获得10%");
}

void CFiefUILayer::OnBtnClick(Button& sender) {
  // map_ is the layer this one was added to, so removing it takes this one along; nothing here may
  // use members after that.
  if (ui.infoPanel.backPanel.back_btn == &sender) map_.remove();
  else if (ui.infoPanel.help_btn == &sender) add(::make<CHelp>("rule_fief2"), Level::Window);
  else if (ui.infoPanel.leftPanel.PKnews_btn == &sender && !opened<CFiefPKNews>(*this)) add(::make<CFiefPKNews>(), Level::Window);
}
}  // namespace qel::ui
