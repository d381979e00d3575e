/*
 * Lists the buildings that can be built automatically and sends the ticked ones to the server. The
 * visible select_frame of a cell is itself the record of the choice: clicks toggle it, the box for
 * all sets it everywhere, and btnAutoWork() reads it back. refreshSelect() follows each change to
 * keep that box in step.
 */
#include "game/Ui/MainCity/Builders/CAutoWork.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;

CAutoWork::CAutoWork(Layer& hall) : hall_(hall) {
  const auto& chosen = KingData->BaseInfoData->autoEvent->casBuiList;
  auto& panel = ui.infoPanel.buildingListPanel;
  for (const int64_t entId : {ent::guanfu, ent::shuyuan, ent::jiaochang, ent::tiejiangpu, ent::shichang, ent::famuchang, ent::heishi}) {
    const auto building = dataCenter->takeBuildingByEnt(entId);
    // Buildings that don't exist yet or are still locked get no cell, so they can't be chosen.
    if (!building || !dataCenter->checkBuildingUnlock(entId)) continue;
    auto cell = panel.buildingListView->append(panel.buildingListViewcell1);
    cell.pic->setKeepSize(true);
    cell.pic->setPicture(resHelper->getBuildingImg(entId));
    cell.name->setText(dataCenter->takeBuildConfig(entId).text("buiName"));
    cell.num->setText("等级" + std::to_string(building->level));
    // What was chosen before starts out ticked.
    cell.select_frame->setVisible(std::find(chosen.begin(), chosen.end(), building->casBuiId) != chosen.end());
    cells_.push_back({building->casBuiId, cell});
  }
  ui.infoPanel.ALLselect_CheckBox->setTickHandler([this](bool on) {
    selectAll(on);
    if (on) guide::done();
  });
  refreshSelect();
}

void CAutoWork::popActionCallBack() { guide::done(); }

void CAutoWork::selectAll(bool on) {
  for (auto& [id, cell] : cells_) cell.select_frame->setVisible(on);
  refreshSelect();
}

void CAutoWork::refreshSelect() {
  // On only while each cell is ticked: unticking one of five turns it off, and ticking it again
  // turns it back on.
  ui.infoPanel.ALLselect_CheckBox->setOn(std::all_of(cells_.begin(), cells_.end(), [](auto& entry) { return entry.second.select_frame->visible(); }));
}

void CAutoWork::OnBtnClick(Button& sender) {
  if (ui.infoPanel.start_btn == &sender) return btnAutoWork();
  for (auto& [id, cell] : cells_)
    if (cell == &sender) cell.select_frame->setVisible(!cell.select_frame->visible());
  refreshSelect();
}

void CAutoWork::btnAutoWork() {
  Value chosen = Value::list();
  for (auto& [id, cell] : cells_)
    if (cell.select_frame->visible()) chosen.push(id);
  // An empty choice stops here with a tip, and no request goes out.
  if (!chosen.size()) return void(CSystemTips::create("请选择要自动建造的建筑!"));
  pay(*ui.infoPanel.start_btn, "OpenAutoBuild", {{"casBuiList", chosen}}, [this] {
    // During the guide the hall is removed instead of just this window.
    if (BFreshGuide) hall_.remove();
    else remove();
    guide::done();
  });
}
}  // namespace qel::ui
