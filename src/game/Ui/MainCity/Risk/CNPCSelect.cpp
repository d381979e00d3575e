/*
 * Lists the heroes to choose from and tells the choice through an event, after the server's reply
 * if it is a new one.
 */
#include "game/Ui/MainCity/Risk/CNPCSelect.h"

#include <set>

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
CNPCSelect::CNPCSelect(const std::vector<int64_t>& npcSelectable, int64_t type, int64_t npcIdInUse) : type(type), npcIdInUse(npcIdInUse) {
  std::set<int64_t> heroes;
  for (int64_t id : npcSelectable) {
    const Row npc = Tools->takeConfig("config/Data/battle/NPCHero", id);
    // Ids without a row and repeats of a hero are skipped before either list grows, so a cell's
    // row stays the index into npcData: of ids 7, 8 and 9, with 8 repeating the hero of 7, row 1
    // is 9.
    if (!npc || !heroes.insert(npc.num("sysHeroId")).second) continue;
    npcData.push_back(id);
    const auto cell = ui.infoPanel.npcListView->append(ui.infoPanel.npcListViewcell);
    cell.herocard->setKeepSize(true);
    cell.herocard->setPicture(resHelper->getHeroCardIcon(npc.num("sysHeroId")));
    cell.namebkg.info->setText(npc.text("name"));
    cell.soldier->setKeepSize(true);
    cell.soldier->setPicture(resHelper->getArmyTypeIconByArmyEntId(npc.num("armyEntId")));
  }
}

void CNPCSelect::OnBtnClick(Button& sender) {
  const int row = ui.infoPanel.npcListView->indexOf(sender);
  if (row < 0) return;
  const int64_t id = npcData[size_t(row)];
  // The helper already in use needs no request.
  if (id == npcIdInUse) return choose(id);
  pay(sender, "ChangeAidNpc", {{"npcId", id}, {"type", type}}, [this](const CSockMessage& reply) { choose(reply.body["npcId"].num()); });
}

void CNPCSelect::choose(int64_t npcId) {
  eventManager->sendEvent("ChangeAidNpcSuccess", npcId);
  remove();
}
}  // namespace qel::ui
