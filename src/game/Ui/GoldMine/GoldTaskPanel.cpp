/*
 * Shows the first entry of the sorted task list on a panel that slides in and out. The tasks are
 * loaded on entry and on each new day, a push marks finished ones, and both paths end in
 * refreshTaskPanel. The shop works on the same tasks_, and its "goldMissionInfo" brings the panel
 * up to date afterwards. shown_ changes only when a slide has ended, and sliding_ keeps a second
 * one from starting meanwhile.
 */
#include "game/Ui/GoldMine/GoldTaskPanel.h"

#include "game/Data/CKingData.h"
#include "game/Tools/NodeTools.h"
#include "game/Ui/GoldMine/GoldConstants.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldShop.h"
#include "game/Ui/GoldMine/GoldWindows.h"
#include "engine/skeleton/Skeleton.h"

namespace qel::ui {
namespace {
constexpr char kGlow[] = "glow";

bool hasContest() { return GoldMineWarData->oreType == GOLD::ORE_TYPE::LARGE; }

/// Light runs along the upper and lower edge of what waits to be pressed.
void setEdges(Node& panel, bool on) {
  // Found by its name, so repeated calls neither add a second glow nor fail when there is none.
  Node* glow = panel.child(kGlow);
  if (glow && !on) glow->remove();
  if (glow || !on) return;
  const auto edges = panel.add(::make<Node>(), 1, kGlow);
  for (const float side : {1.f, -1.f}) {
    const auto light = edges->add(NodeTools::getAnimation("effect_plist/UI_RenWuLiuGuang.json", "effect_plist/UI_RenWuLiuGuang.atlas", "fire"));
    // Side 1 stands at height 0. Side -1 stands at the panel's full height, turned over by the
    // negative scale.
    light->setPosition({panel.size().w / 2, side > 0 ? 0 : panel.size().h});
    light->setScale(side);
  }
}
}  // namespace

GoldTaskPanel::GoldTaskPanel(Layer& layer, const Panel& panel) : layer_(layer), ui(panel) {
  for (const Ref<Text>& text : {ui.openPanel.task_info, ui.openPanel.task_state}) text->setText("");  // until the tasks are told
  layer_.listen("goldMissionInfo", [this] { refreshTaskPanel(); });
  layer_.eachDay([this] { doGoldMissionData(); });
  layer_.registerCmd("GoldShopFinishMsg", [this](const CSockMessage& message) { finished(message.body); });
}

void GoldTaskPanel::doGoldMissionData() {
  if (!hasContest()) return refreshTaskPanel();
  tasks_.load(layer_, [this] {
    refreshTaskPanel();
    // With no contest running and nothing to take, the panel stays as the player left it.
    if (gold::contestRuns() || tasks_.ready()) slide(true);
  });
}

void GoldTaskPanel::finished(const Value& body) {
  // Before the first load there is no task that could be marked.
  if (!body.has("ids") || tasks_.list.empty()) return;
  tasks_.finish(body);
  refreshTaskPanel();
  slide(true);
}

/// A visit to the area counts as having seen that the contest has begun.
void GoldTaskPanel::refreshTaskPanel() {
  const auto& panel = ui.openPanel;
  if (!hasContest()) {
    panel.task_info->setText("查看金矿排行");
    panel.task_state->setText("");
    return;
  }
  // Also protects front(), which needs at least one task.
  if (tasks_.list.empty()) return;
  const auto& task = tasks_.list.front();
  const bool ready = task.state() == AwardState::Ready;
  // Taken tasks are sorted last, so if the first one is taken, all are.
  panel.task_info->setText(task.taken ? "任务已全部完成！" : task.caption() + task.row.text("num1"));
  panel.task_state->setText(task.taken ? "" : ready ? "(完成)" : "(未完成)");
  panel.task_state->setTextColor(ready ? Color{70, 230, 27} : Color{200, 190, 170});
  panel.btn.title->setText(ready ? "领取" : "查看");
  // While the panel is hidden the light stays off. The end of a slide calls this again with the
  // new shown_.
  setEdges(*panel, ready && shown_);
  if (KingData->fiefRedPoint == data::CKingData::kUnheard) return;
  if (!ready) KingData->redPointBigMap.bianjing = false;
  KingData->fiefRedPoint = data::CKingData::kSeen;
}

void GoldTaskPanel::slide(bool in) {
  // A call during a slide is dropped, not kept for later. The position read below is therefore the
  // place at rest and never one on the way.
  if (sliding_ || in == shown_) return;
  sliding_ = true;
  const auto& panel = ui.openPanel;
  // With home at 100 and a width of 300, away is at -220, so the panel has moved 20 further than
  // its own width.
  const Vec2 home = panel->position(), away{home.x - panel->size().w - 20, home.y};
  const auto end = [this, in, home] {
    sliding_ = false;
    shown_ = in;
    ui.openPanel->setVisible(in);
    // Put back even when it has just been hidden, because the next slide takes this position as
    // home.
    ui.openPanel->setPosition(home);
    ui.open_btn->setVisible(!in);
    refreshTaskPanel();
  };
  if (in) {
    ui.open_btn->setVisible(false);
    panel->setPosition(away);
    panel->setVisible(true);
  } else {
    setEdges(*panel, false);
  }
  panel->run(act::sequence({act::sineIn(act::moveTo(0.4f, in ? home : away)), act::call(end)}));
}

void GoldTaskPanel::openShop() { goldWindows::open<GoldShop>(tasks_); }

void GoldTaskPanel::OnBtnClick(Button& sender) {
  if (ui.open_btn == &sender) slide(true);
  else if (ui.openPanel.close_btn == &sender) slide(false);
  else if (ui.openPanel.btn != &sender) return;
  else if (!tasks_.ready()) openShop();
  else
    tasks_.take(layer_, sender, tasks_.list.front().id(), {}, [this] {
      // The list has been sorted again by now, so this shows the next task.
      refreshTaskPanel();
      if (!tasks_.ready()) KingData->redPointBigMap.bianjing = false;
    });
}
}  // namespace qel::ui
