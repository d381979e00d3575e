/*
 * Keeps the city's mission box and its counter in step with the player's missions. Each refresh
 * asks missionsInOrder() anew and shows the front entry, so completed missions come before open
 * ones. The three registered messages redraw the whole box, the finish event just the counter. A
 * press reads the list again and claims the front mission or leads to its place.
 */
#include "game/Ui/MainCity/Missions/MissionPanel.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/Missions/Missions.h"

namespace qel::ui {
MissionPanel::MissionPanel(Layer& hud, CMainCityLayer& city, const config::layers::MainCityUI& nodes)
    : hud_(hud), city_(city), panel_(nodes.base_panel.taskPanel) {
  taskText_ = ColorText::create(*panel_.openPanel.task_info);
  for (const char* message : {"MissionFinishEvent", "SubmitMissionRes", "GetMissionViewRes"}) hud_.registerCmd(message, [this] { refreshTaskPanel(); });
  hud_.listen("MissonFinish", [this] { refreshMissionEntry(); });
}

void MissionPanel::enter() {
  refreshTaskPanel();
  // The minutes are drawn once for each call, so the hand then returns at a steady interval: 5
  // minutes are 300 seconds, times the frames a second, since the updater counts in frames.
  const int minutes = Tools->random(5, 10);
  hud_.continue_([this] { point(); }, 60.0 * minutes * CUpdater::framePerSec());
}

void MissionPanel::refreshTaskPanel() {
  refreshMissionEntry();
  const auto missions = missionsInOrder();
  auto& open = panel_.openPanel;
  open->setVisible(!missions.empty());
  if (missions.empty()) return;
  const Mission& first = missions.front();
  open.task_title->setText(first.row.text("missionName"));
  taskText_->setString(first.row.text("missionCompleteDesc1") + (first.finished() ? "[~(完成)]" : ""));
  open.btn.title->setText(first.finished() ? "领取" : "前往");
  open.btn->setVisible(first.finished() || first.row.num("jumpID"));

  // The light is found by its name, so a refresh neither stacks a second one on a completed
  // mission nor restarts the one that runs. It goes when the front mission is still open.
  Node* light = open->child("light");
  if (light && !first.finished()) light->remove();
  if (light || !first.finished()) return;
  const auto lights = open->add(make<Node>(), 0, "light");
  for (const bool upper : {false, true}) {  // one runs along each edge
    const auto edge = lights->add(Tools->getAnimationWeatherLoop("effect_plist/UI_RenWuLiuGuang.json", "", "fire", true));
    edge->setPosition({open->size().w / 2, upper ? open->size().h : 0});
    edge->setScale(upper ? -1.f : 1.f, 1);
  }
}

void MissionPanel::refreshMissionEntry() {
  const auto missions = missionsInOrder();
  const auto finished = std::count_if(missions.begin(), missions.end(), [](auto& mission) { return mission.finished(); });
  panel_.task_btn.num->setVisible(finished > 0);
  panel_.task_btn.num.info->setText(std::to_string(finished));
}

bool MissionPanel::onButton(Button& sender) {
  if (panel_.task_btn == &sender) return city_.show("Mission"), true;
  if (!(panel_.openPanel.btn == &sender)) return false;
  // The list may have changed since the box was drawn, so the press acts on the mission that is
  // first now. With none left the press still counts as handled.
  const auto missions = missionsInOrder();
  if (missions.empty()) return true;
  const Mission& first = missions.front();
  if (first.finished()) {
    hud_.pay(sender, "SubmitMission", {{"id", int64_t(first.info->id)}}, [this] { refreshTaskPanel(); });
  } else if (!city_.shown("Mission")) {
    Director::get().touches().rest(sender, 60);  // a second tap would go there twice
    goThere(first.row.num("jumpID"));
  }
  return true;
}

void MissionPanel::point() {
  constexpr float kSeconds = 3;
  // No hand appears during the guide, on a hidden box, or while the last one is still there for
  // its 3 seconds.
  if (BFreshGuide || !panel_.openPanel->visible() || panel_.openPanel->child("hand")) return;
  const auto hand = panel_.openPanel->add(Tools->getAnimationWeatherLoop("effect_plist/UI_XinShouYinDao.json", "", "animation", true), 1, "hand");
  hand->setScale(0.5f);
  hand->setPositionFraction({0.5f, 0.5f});
  hand->run(act::sequence({act::delay(kSeconds), act::removeSelf()}));
}
}  // namespace qel::ui
