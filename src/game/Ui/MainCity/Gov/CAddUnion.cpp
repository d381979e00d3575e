/*
 * Asks for the guilds of the player's own country and, once the answer is in, makes a row for each
 * that isn't left out. A tap passes the guild to the callback and closes the window.
 */
#include "game/Ui/MainCity/Gov/CAddUnion.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"

namespace qel::ui {
CAddUnion::CAddUnion(Chosen chosen, std::set<int64_t> without) : chosen_(std::move(chosen)), without_(std::move(without)) {
  sendProtocol("GetGuilds", {{"countryId", KingData->BaseInfoData->countryId.value()}}, [this] { refresh(); });
}

void CAddUnion::refresh() {
  auto& list = ui.bkgPanel.ListPanel;
  for (auto& guild : ModelData->GovData->guildsRaw()) {
    if (without_.count(guild->guildIdl)) continue;
    const auto row = list.playerListView->append(list.playerListViewcell);
    row.union_name->setText(guild->guildName);
    row.union_captain->setText(guild->leader);
    row.union_lv->setText(std::to_string(guild->level) + "级");
    row->onClick([this, guild] {
      chosen_(*guild);
      remove();
    });
  }
  // Counts rows and not guilds, so the tip also shows when `without_` covers every guild.
  list.none_tip->setVisible(list.playerListView->count() == 0);
}
}  // namespace qel::ui
