/*
 * Lists the player's missions in two sections and shows the details of the selected one, from
 * which he claims the award or sets out to do it. The list is built when GetMissionView is
 * answered, and again after a claim. entries_ pairs a mission with its cell, and selected_ is an
 * index into it, so both are renewed together in refreshTagView(). GainMission_ locks the window
 * between a successful claim and the rebuilt list.
 */
#include "game/Ui/MainCity/Missions/MissionLayer.h"

#include <algorithm>

#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("Mission", plain<MissionLayer>); });

std::vector<Mission> missionsInOrder() {
  std::vector<Mission> all;
  // A mission without a row in the table is left out, as it has neither name nor section.
  for (auto& [id, info] : KingData->MissionList->missionList)
    if (const Row row = Tools->takeConfig("config/Data/main/Mission", int64_t(info->missionId))) all.push_back({info, row});
  const auto key = [](const Mission& mission) {
    // False sorts before true, so finished missions come first: a finished one of section 102
    // stands before an unfinished one of 101. Within that, section and then id decide.
    return std::tuple(!mission.finished(), mission.row.num("missionChildType"), int64_t(mission.info->missionId));
  };
  std::sort(all.begin(), all.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
  return all;
}

MissionLayer::MissionLayer() {
  ui.bkgPanel.infoPanel->setVisible(false);
  sendProtocol("GetMissionView", {}, [this] { refreshTagView(); });
}

void MissionLayer::exit() {
  const auto missions = missionsInOrder();
  // Looking at the first is enough, because finished missions lead the order. The event therefore
  // goes out when none is left to claim.
  if (missions.empty() || !missions.front().finished()) eventManager->sendEvent("MissonFinish");
}

void MissionLayer::refreshTagView(size_t selected) {
  auto& panel = ui.bkgPanel.tagPanel;
  GainMission_ = false;
  entries_.clear();
  panel.ListView->clear();
  const auto missions = missionsInOrder();
  for (const int section : {101, 102}) {
    bool titled = false;
    for (auto& mission : missions) {
      if (mission.row.num("missionChildType") != section) continue;
      // The title is added with the first mission of its section, so an empty section gets none.
      if (!std::exchange(titled, true))
        panel.ListView->append(panel.ListViewcell1).info->setText(Tools->takeConfig("config/Data/main/MissionType", section).text("missionChildTypeName"));
      auto cell = panel.ListView->append(panel.ListViewcell2);
      cell.info->setText(mission.row.text("missionName"));
      cell.done->setVisible(mission.finished());
      entries_.push_back({mission, cell});
    }
  }
  ui.bkgPanel.infoPanel->setVisible(!entries_.empty());
  panel.emptyText->setVisible(entries_.empty());
  // After a claim the old index points to the mission that moved up. If the last of five was
  // claimed, index 4 becomes 3.
  if (!entries_.empty()) selectItem(std::min(selected, entries_.size() - 1));
}

void MissionLayer::selectItem(size_t index) {
  selected_ = index;
  for (size_t i = 0; i < entries_.size(); i++) entries_[i].cell.select_frame->setVisible(i == index);
  refershRightPanel(entries_[index].mission);
}

void MissionLayer::refershRightPanel(const Mission& mission) {
  auto& info = ui.bkgPanel.infoPanel;
  const Row& row = mission.row;
  info.title->setText(row.text("missionName"));
  info.targetPanel.info->setText(row.text("missionCompleteDesc1"));
  info.descPanel.info->setText(row.text("missionDesc"));
  info.get_btn->setVisible(mission.finished());
  info.go_btn->setVisible(!mission.finished() && row.num("jumpID"));

  Awards awards;
  for (const std::string n : {"1", "2", "3", "4"}) {
    const Value type = row["awardType" + n];
    const int64_t item = row.num("awardId" + n), count = row.num("awardNum" + n);
    // An item needs both an id and a count. Other types are named by the type's own text, and
    // their id is ignored; slots that fit neither form are dropped, so the awards close up in the
    // cells.
    if (type.text() == "item" && item && count) awards.push_back({item, count});
    else if (type.isText() && type.text() != "item" && !type.text().empty() && count) awards.push_back({type.text(), count});
  }
  auto& cells = info.giftPanel;
  showAwards({cells.item1, cells.item2, cells.item3, cells.item4}, awards);
}

void MissionLayer::OnBtnClick(Button& sender) {
  // While the claimed cell slides away its mission is still in entries_, and a click could claim
  // it again.
  if (GainMission_ || entries_.empty()) return;
  auto& info = ui.bkgPanel.infoPanel;
  if (info.get_btn == &sender) return claim();
  // On success this window is removed by the jump, so nothing may follow that uses it.
  if (info.go_btn == &sender) return void(goThere(entries_[selected_].mission.row.num("jumpID"), this));
  for (size_t i = 0; i < entries_.size(); i++)
    if (entries_[i].cell == &sender) return selectItem(i);
}

void MissionLayer::claim() {
  constexpr float kSlide = 0.3f;
  pay(*ui.bkgPanel.infoPanel.get_btn, "SubmitMission", {{"id", int64_t(entries_[selected_].mission.info->id)}}, [this] {
    GainMission_ = true;
    // The list is rebuilt after the slide, not before, since clearing it takes away the moving
    // cell.
    entries_[selected_].cell->run(act::sequence({act::moveBy(kSlide, {-400, 0}), act::call([this] { refreshTagView(selected_); })}));
  });
}
}  // namespace qel::ui
