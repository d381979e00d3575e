/*
 * Shows what the next level of a city building costs and asks the server for it. Everything is
 * read afresh from the city's record in CCityBuilding at each refresh, so the window keeps nothing
 * but the two ids. After a successful request it redraws itself first and then sends
 * "LevelUpSuccess".
 */
#include "game/Ui/WorldMap/CFortressUplevel.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/WorldMap/CCityBuilding.h"

namespace qel::ui {
CFortressUplevel::CFortressUplevel(int64_t cityId, int64_t buildId) : cityId_(cityId), buildId_(buildId) {
  ui.infoPanel.titlePanel.title->setText(Tools->takeConfig("config/Data/main/Building", buildId).text("buiName"));
  refresh();
}

// One building with an end time is enough to block the whole city; an unknown city counts as idle.
bool CFortressUplevel::isBuilding() const {
  const auto state = CCityBuilding::city(cityId_);
  if (!state) return false;
  const auto all = state->buildings();
  return std::any_of(all.begin(), all.end(), [](auto& building) { return building->endTime.given(); });
}

void CFortressUplevel::refresh() {
  const auto state = CCityBuilding::city(cityId_);
  const auto building = state ? state->builds.get(buildId_) : nullptr;
  // Without a record the window stays as it was drawn last.
  if (!building) return;
  const std::string level = std::to_string(building->lv);
  // The cost comes from the level to reach, the effect below from the present one: building 3 at
  // level 4 reads "3_5" here and "3,4,ADD_WAR_MAX_HP" there.
  const Row next = Tools->takeConfig("config/Data/battle/CityBuildingLv", std::to_string(buildId_) + "_" + std::to_string(building->lv + 1));
  const Row effect = Tools->takeConfig("config/Data/main/EntityEffect", std::to_string(buildId_) + "," + level + ",ADD_WAR_MAX_HP");
  auto& info = ui.infoPanel;
  info.lvPanel.before->setText(level + "级");
  info.lvPanel.after->setText(std::to_string(building->lv + 1) + "级");
  // At the top level there is no next row, so the costs are hidden.
  for (const Ref<Node>& part : {Ref<Node>(info.lvPanel), Ref<Node>(info.orePanel), Ref<Node>(info.cityLvPanel), Ref<Node>(info.timePanel)})
    part->setVisible(bool(next));
  info.tip_1->setVisible(bool(effect));
  if (const Row what = Tools->takeConfig("config/Data/main/EffectDefine", effect.num("effId")))
    info.tip_1->setText(what.text("effDesc") + what["para1"].toText());
  const bool ore = state->ore >= next.num("needOre"), high = state->cityLv >= next.num("cityLv");
  info.orePanel.num->setText(next["needOre"].toText());
  info.orePanel.enough_frame->setVisible(ore);
  info.cityLvPanel.num->setText(next["cityLv"].toText());
  info.cityLvPanel.enough_frame->setVisible(high);
  info.timePanel.num->setText(timeLeft::hms(next.real("costTime")));
  info.up_btn->setEnabled(next && ore && high && !isBuilding());
}

void CFortressUplevel::OnBtnClick(Button& sender) {
  if (ui.infoPanel.up_btn != &sender) return;
  // Asked again because the button shows the state of the last refresh, and another building may
  // have been started since.
  if (isBuilding()) return void(CSystemTips::create("不能同时升级多个建筑"));
  pay(sender, "LvCityBuild", {{"cityId", cityId_}, {"buildId", buildId_}}, [this] {
    refresh();
    eventManager->sendEvent("LevelUpSuccess");
  });
}
}  // namespace qel::ui
