/*
 * Lists a city's fiefs in rows. One ShowFiefs request from the constructor brings the ids,
 * classify() splits them, and refresh() fills a cell for each row and keeps the marks, so that the
 * player's flag can move later without building the list again.
 */
#include "game/Ui/WorldMap/CCityFields.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/WorldMap/CFieldsByUsersList.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
CCityFields::CCityFields(int64_t cityId) : cityId_(cityId) {
  ui.bkgPanel.cityPanel.namebkg.name->setText(world::cityName(cityId));
  sendProtocol("ShowFiefs", {{"cityId", cityId}}, [this](const CSockMessage& reply) { refresh(reply.body); });
  // This may come before the answer; marks_ is still empty then and nothing happens.
  listen("updateCityOrFief", [this] { updateMyFiefTag(); });
}

std::vector<std::vector<int64_t>> CCityFields::classify(const std::vector<int64_t>& fiefIds) {
  std::vector<std::vector<int64_t>> rows;
  // The last id is held back for its own row. An empty list gives 0 here, which also keeps size()
  // - 1 from wrapping round.
  const size_t last = fiefIds.empty() ? 0 : fiefIds.size() - 1;
  for (size_t at = 0; at < last;) {
    // The width follows from the rows made so far: ten ids give rows of 1, 2, 4 and 2, then the
    // last one alone.
    const size_t width = std::min(last - at, rows.size() < 2 ? rows.size() + 1 : 4);
    rows.emplace_back(fiefIds.begin() + long(at), fiefIds.begin() + long(at + width));
    at += width;
  }
  if (!fiefIds.empty()) rows.push_back({fiefIds.back()});
  return rows;
}

void CCityFields::refresh(const Value& reply) {
  constexpr int kBest = 1, kPlain = 11;
  auto& panel = ui.bkgPanel.fiefListPanel;
  std::vector<int64_t> ids;
  for (auto& id : reply["fiefIds"].items()) ids.push_back(id.num());
  for (auto& fiefs : classify(ids)) {
    auto row = panel.fiefListView->append(panel.fiefListViewcell);
    // The grade of the first fief stands for the whole row, so the order of the ids in the answer
    // matters. classify() makes no empty rows, so fiefs[0] exists.
    const int64_t grade = Tools->takeConfig("config/Data/battle/Fief", fiefs[0]).num("color");
    // Grades 1 and 11 have signs of their own; the others show one less, so grade 3 asks for the
    // text of 2.
    row.lvbkg.info->setText(grade == kBest ? "特" : grade == kPlain ? "封" : Tools->getStrByNum(int(grade) - 1));
    for (size_t i = 1; i <= 4; i++) {
      auto& fief = row.fiefPanel(int(i));
      fief->setVisible(i <= fiefs.size());
      // The cell has four places; those beyond the row's length are hidden and get no handler.
      if (i > fiefs.size()) continue;
      const int64_t id = fiefs[i - 1];
      fief.btn.name->setText(Tools->takeConfig("config/Data/battle/Fief", id).text("name"));
      fief.btn->onClick([this, id] { onFiefClick(id); });
      marks_.emplace_back(id, fief.mark);
    }
  }
  updateMyFiefTag();
}

void CCityFields::updateMyFiefTag() {
  for (auto& [id, mark] : marks_) mark->setVisible(world::isMine(cityId_) && id == KingData->BaseInfoData->fiefId);
}

void CCityFields::onFiefClick(int64_t fiefId) {
  sendProtocol("GetFief", {{"cityId", cityId_}, {"fiefId", fiefId}}, [this](const CSockMessage& reply) {
    // Looked up when the answer comes, so a second answer doesn't open another list.
    if (!opened<CFieldsByUsersList>(*this)) add(::make<CFieldsByUsersList>(reply.body), Level::Window);
  });
}
}  // namespace qel::ui
