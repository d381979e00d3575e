// What the city shows of upgrades: a countdown on each building, the glow and the level of the wall.
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;

// The ticker has to leave the updater before the entry is erased, since its handle is read from
// that entry. A building without a counter is passed over.
void CMainCityLayer::stopCounting(int64_t entId) {
  const auto counter = timeCounter.find(entId);
  if (counter == timeCounter.end()) return;
  updater->remove(counter->second);
  timeCounter.erase(counter);
}

void CMainCityLayer::updateBuildUpgradeTime() {
  for (auto& [entId, spot] : buildingPanels) updateOneBuildUpgradeTime(entId);
}

// Brings one building's level, bar and counter in line with its data. Calling it again is harmless
// to the counter, as the old one is replaced.
void CMainCityLayer::updateOneBuildUpgradeTime(int64_t entId) {
  const auto panel = buildingPanels.find(entId);
  const auto building = dataCenter->takeBuildingByEnt(entId);
  if (!buildPad->support(entId) || panel == buildingPanels.end() || !building) return;
  const Spot& spot = panel->second;
  // Stopped before the finish is looked at, so a finished building keeps no counter and a running
  // one doesn't get two.
  stopCounting(entId);
  spot.namebkg.level.info->setText(std::to_string(building->level));
  const int64_t now = Tools->getTime(), finish = building->finishTime;
  spot.levelup_ing_Barbkg1->setVisible(finish > now);
  if (finish <= now) {
    // The pad is closed only if it is open for this very building; one open for another stays.
    if (buildPad->isShow() && buildPad->entId == entId) buildPad->hide();
    return;
  }
  // The whole time of the step to the next level with the builder at work on it, in seconds, as
  // showProgress() sets it against seconds.
  const int64_t total = dataCenter->takeBuildUpgradeTime(entId, building->level + 1, building->casBuilderId);
  // Drawn once now, so the bar is right before the first tick. The ticker keeps its own copies of
  // finish and total, so a changed finish time needs a new call of this method.
  showProgress(spot, finish, total, now);
  timeCounter[entId] = updater->continue_([this, spot, finish, total](int, int64_t nowMs) { showProgress(spot, finish, total, nowMs); }, 2);
}

void CMainCityLayer::showProgress(const Spot& spot, int64_t finishTime, int64_t total, int64_t nowMs) {
  // The times are in milliseconds, total is in seconds. With 150 seconds left of 600, 450 are
  // done: the bar stands at 75 percent and the glow at 0.75 of its length. Past the finish the
  // rest stays at 0.
  const double left = double(std::max<int64_t>(0, finishTime - nowMs)) / 1000;
  const float percent = percentOf(double(total) - left, double(total));
  const auto& bar = spot.levelup_ing_Barbkg1;
  bar.time->setText(Tools->toTimeHMS(left).text);
  bar.LoadingBar->setPercent(percent);
  bar.levelup_effect->setPositionFraction({percent / 100, 0.5f});
}

void CMainCityLayer::cancelBuilderWorking(int64_t casBuilderId) { dataCenter->resetBuilderStatus(casBuilderId); }

void CMainCityLayer::refreshCityWall() {
  // Until casLv is given there is no level to show.
  if (!KingData->BaseInfoData->casLv.given()) return;
  buildingPanels[ent::chengchi].namebkg.level.info->setText(std::to_string(dataCenter->takeCityWall().level));
  if (checkCityWallCanUpgrade()) cityWallEffect.start();
  else cityWallEffect.stop();
}

// Both values must be given and the present one must have reached the next. At kTop the answer is
// no, whatever the next value says.
bool CMainCityLayer::checkCityWallCanUpgrade() {
  constexpr int64_t kTop = 2000000;
  const auto& king = *KingData->BaseInfoData;
  return king.rangeValue.given() && king.nextLvRangeValue.given() && king.rangeValue >= king.nextLvRangeValue && king.rangeValue != kTop;
}

void CMainCityLayer::onClickCityWall() {
  // The cast to a reference throws if this child is not a Button.
  auto& wall = dynamic_cast<Button&>(*buildingPanels[ent::chengchi]->child("irrBtn"));
  // The same test lights the wall's glow, so a touch on a glowing wall upgrades it and otherwise
  // opens its window.
  if (checkCityWallCanUpgrade()) pay(wall, "UpgradeCastle", {}, [this] { animateOfCityWallUpgrade(); });
  else show("CityWall");
}

void CMainCityLayer::animateOfCityWallUpgrade() {
  auto effect = effectLoader->createEffect("CityWallUpgrade", uiLayer.get());
  const Size screen = Director::get().visibleSize();
  // Width and height are stretched separately, so the effect fills screens of other proportions
  // than the design.
  effect.node->setScale(screen.w / Director::kDesign.w, screen.h / Director::kDesign.h);
  effect.start(false, [this, effect](const SkeletonEvent& event) {
    // Removed a little later, not from within the effect's own event.
    if (event.type == SkeletonEvent::End) once([effect]() mutable { effect.remove(); }, 1);
  });
}
}  // namespace qel::ui
