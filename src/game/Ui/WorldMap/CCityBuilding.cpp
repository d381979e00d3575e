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
  panel.titlebkg.range_btn.info->setText(std::to_string(state->rangeValue) + "/" + std::to_string(state->maxRangeVal));
  panel.owner_UnionPanel->setVisible(bool(Tools->takeConfig("config/Data/main/Country", state->countryId)));
  panel.owner_UnionPanel.country->setPicture(resHelper->getCountryIconById(state->countryId));
  panel.owner_UnionPanel.name->setText(state->guildName.empty() ? "暂无归属" : state->guildName.text());
  panel.up_lv_ing->setVisible(state->endTime.given());
  stopCountDown(*panel.up_lv_ing.time);
  if (state->endTime.given())
    countDown(*panel.up_lv_ing.time, state->endTime, [this] { DoData(); }, [](double seconds) { return "升级中:" + timeLeft::hms(seconds); });
  refreshBuilding();
}

void CCityBuilding::refreshBuilding() {
  for (auto& building : city(cityId_)->buildings()) {
    const Row row = Tools->takeConfig("config/Data/main/Building", building->buildId);
    const int slot = int(row.num("autobuild"));
    if (slot < 1 || slot > 8) continue;
    buildings_[slot] = building->buildId;
    const auto panel = bound::child(*ui.UIPanel, ("fortress_" + std::to_string(slot)).c_str()).find("lv");
    dynamic_cast<Text&>(*panel).setText(building->lv.value().toText() + "级");
    auto& place = bound::child(*ui.UIPanel, ("fortress_" + std::to_string(slot)).c_str());
    auto& button = dynamic_cast<Button&>(bound::child(place, ("btn_" + std::to_string(slot)).c_str()));
    dynamic_cast<Text&>(bound::child(button, "name")).setText(row.text("buiName"));
    button.onClick([this, id = building->buildId.value().num()] {
      if (!opened<CFortressUplevel>(*this)) add(::make<CFortressUplevel>(cityId_, id), Level::Window);
    });
    const Row next = Tools->takeConfig("config/Data/battle/CityBuildingLv", std::to_string(building->buildId) + "_" + std::to_string(building->lv + 1));
    Node& bar = bound::child(place, "bar");
    bar.setVisible(building->endTime.given() && next);
    auto& time = dynamic_cast<Text&>(bound::child(bar, "time"));
    stopCountDown(time);
    if (!bar.visible()) continue;
    auto& filled = dynamic_cast<Bar&>(bound::child(bar, "LoadingBar"));
    countDown(time, building->endTime, [this] { DoData(); }, [&filled, whole = next.real("costTime")](double seconds) {
      filled.setPercent(percentOf(whole - seconds, whole));
      return timeLeft::hms(seconds);
    });
  }
}

void CCityBuilding::OnBtnClick(Button& sender) {
  if (ui.UIPanel.back_btn == &sender) remove();
  else if (ui.UIPanel.titlebkg.resource_btn == &sender && city(cityId_)) add(::make<CCityUplevel>(cityId_), Level::Window);
}
}  // namespace qel::ui
