/*
 * Shows how far a war city is developed. The constructor asks with EnterCountryCity, and refresh()
 * then paints from the record in WorldMapData, the city's own figures first and its buildings
 * after. Countdowns that run out ask again, while LevelUpSuccess only repaints what the record
 * already holds. CCityUplevel reads the same record through city().
 */
#include "game/Ui/WorldMap/CCityBuilding.h"

#include "game/Data/CWorldMapData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/WorldMap/CCityUplevel.h"
#include "game/Ui/WorldMap/CFortressUplevel.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
// May give nothing, so callers check the result before using it.
std::shared_ptr<data::CCountryCityData> CCityBuilding::city(int64_t cityId) { return WorldMapData->citys.get(cityId); }

CCityBuilding::CCityBuilding(int64_t cityId) : cityId_(cityId) {
  ui.UIPanel.titlebkg.title->setText(world::cityName(cityId));
  listen("LevelUpSuccess", [this] { refresh(); });
  DoData();
}

void CCityBuilding::DoData() {
  sendProtocol("EnterCountryCity", {{"cityId", cityId_}}, [this] { refresh(); });
}

void CCityBuilding::refresh() {
  const auto state = city(cityId_);
  if (!state) return;
  auto& panel = ui.UIPanel;
  panel.titlebkg.lv->setText(state->cityLv.value().toText() + "级");
  panel.titlebkg.defense->setText("城防值:" + std::to_string(state->defense));
  panel.titlebkg.resource_btn.grade->setText("建设 " + std::to_string(state->buildGrade));
  panel.titlebkg.resource_btn.ore->setText("矿石 " + std::to_string(state->ore));
  panel.titlebkg.resource_btn->setVisible(true);
  panel.titlebkg.range_btn->setVisible(true);
  panel.titlebkg.range_btn.info->setText(std::to_string(state->rangeValue) + "/" + std::to_string(state->maxRangeVal));
  // A country id without a row in the table hides the owner's panel.
  panel.owner_UnionPanel->setVisible(bool(Tools->takeConfig("config/Data/main/Country", state->countryId)));
  panel.owner_UnionPanel.country->setPicture(resHelper->getCountryIconById(state->countryId));
  panel.owner_UnionPanel.name->setText(state->guildName.empty() ? "暂无归属" : state->guildName.text());
  panel.up_lv_ing->setVisible(state->endTime.given());
  // refresh() may run while an earlier countdown still writes to this label, so that one is
  // stopped first, also when no upgrade is running any more.
  stopCountDown(*panel.up_lv_ing.time);
  if (state->endTime.given())
    countDown(*panel.up_lv_ing.time, state->endTime, [this] { DoData(); }, [](double seconds) { return "升级中:" + timeLeft::hms(seconds); });
  refreshBuilding();
}

// Uses the record unchecked; refresh() calls this only after finding it there.
void CCityBuilding::refreshBuilding() {
  for (auto& building : city(cityId_)->buildings()) {
    const Row row = Tools->takeConfig("config/Data/main/Building", building->buildId);
    // The key is the building and its next level: building 3 at level 4 looks up "3_5". Without
    // such a row the bar stays hidden, even if an end time is given.
    const Row next = Tools->takeConfig("config/Data/battle/CityBuildingLv", std::to_string(building->buildId) + "_" + std::to_string(building->lv + 1));
    // The place on the screen comes from the table's "autobuild", not from the order of the
    // buildings.
    auto& place = ui.UIPanel.fortress_(int(row.num("autobuild")));
    place->setVisible(true);
    place.lv->setText(std::to_string(building->lv) + "级");
    place.btn.name->setText(row.text("buiName"));
    // The id is copied because the handler outlives the loop variable.
    place.btn->onClick([this, id = int64_t(building->buildId)] { add(::make<CFortressUplevel>(cityId_, id), Level::Window); });
    place.bar->setVisible(building->endTime.given() && next);
    stopCountDown(*place.bar.time);
    if (!place.bar->visible()) continue;
    // The bar and the whole time are captured by value, as this row is gone when the countdown
    // ticks. With 600 seconds in all and 150 left, the bar stands at 450 of 600.
    countDown(*place.bar.time, building->endTime, [this] { DoData(); }, [bar = place.bar.LoadingBar, whole = next.real("costTime")](double seconds) {
      bar->setPercent(percentOf(whole - seconds, whole));
      return timeLeft::hms(seconds);
    });
  }
}

void CCityBuilding::OnBtnClick(Button& sender) {
  // The resource button opens CCityUplevel only if the city's record is there.
  if (ui.UIPanel.back_btn == &sender) remove();
  else if (ui.UIPanel.titlebkg.resource_btn == &sender && city(cityId_)) add(::make<CCityUplevel>(cityId_), Level::Window);
}
}  // namespace qel::ui
