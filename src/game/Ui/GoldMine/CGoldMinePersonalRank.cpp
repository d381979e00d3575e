/*
 * Shows three rankings in one list, ten rows at a time. show switches the tab and either fills the
 * list from the stored reply or asks the server, whose reply is stored and leads back into show.
 * addPage goes on from shown_, first from show and later whenever the list is scrolled to its
 * bottom.
 */
#include "game/Ui/GoldMine/CGoldMinePersonalRank.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CGoldWarData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
CGoldMinePersonalRank::CGoldMinePersonalRank() : tabs_{ui.bkgPanel.tagPanel.XianZhen, ui.bkgPanel.tagPanel.ZiZhong, ui.bkgPanel.tagPanel.QiXie} {
  constexpr const char* titles[] = {"讨伐", "攻陷", "采集"};
  for (size_t i = 0; i < 3; i++) {
    dynamic_cast<Text&>(*tabs_[i]->child("title")).setText(titles[i]);
    // The place in tabs_ also selects the heading, the stored ranking and the type asked for, so
    // their orders must agree.
    tabs_[i]->setIndex(i);
  }
  ui.bkgPanel.tagPanel.Active->setVisible(false);
  ui.bkgPanel.infoPanel.Four_Panel.playerListview->setScrollHandler([this](ScrollEvent event) {
    if (event == ScrollEvent::Bottom) addPage();
  });
  show(0);
}

void CGoldMinePersonalRank::show(size_t tab) {
  constexpr const char* counts[] = {"胜利", "攻陷", "采集"};
  const auto& panel = ui.bkgPanel.infoPanel.Four_Panel;
  tab_ = tab;
  shown_ = 0;
  chooseTab(tabs_, tab);
  panel.listTitlePanel.count.Text_10->setText(counts[tab]);
  panel.playerListview->clear();
  // Said only once a reply has come and is empty, not while it is awaited.
  panel.none_tip->setVisible(ranks_[tab] && !ranks_[tab]->size());
  if (ranks_[tab]) return addPage();
  // The server counts the types from 1: tab 0 asks for type 1.
  sendProtocol("GetGoldActRank", {{"type", tab + 1}, {"goldMineId", GoldMineWarData->goldMineId.value()}}, [this, tab](const CSockMessage& reply) {
    ranks_[tab] = reply.body["rankds"];
    // A reply for a tab left in the meantime is kept but not shown.
    if (tab_ == tab) show(tab);
  });
}

void CGoldMinePersonalRank::addPage() {
  constexpr size_t kPage = 10;
  const auto& panel = ui.bkgPanel.infoPanel.Four_Panel;
  if (!ranks_[tab_]) return;
  // With 23 entries shown_ goes 10, 20, 23; after that the loop adds nothing.
  for (const size_t end = std::min(shown_ + kPage, ranks_[tab_]->size()); shown_ < end; shown_++) {
    const Value& entry = ranks_[tab_]->at(shown_);
    const auto row = panel.playerListview->append(panel.playerListviewcell);
    row.ME_mark->setVisible(entry["userName"].text() == KingData->BaseInfoData->userName.text());
    row.rank->setText(entry["rankId"].toText());
    row.name->setText(entry["userName"].text());
    row.count->setText(entry["num"].toText());
    row.gift->setText(entry["award"].toText());
  }
}

void CGoldMinePersonalRank::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < tabs_.size(); i++)
    if (tabs_[i] == &sender) return show(i);
}
}  // namespace qel::ui
