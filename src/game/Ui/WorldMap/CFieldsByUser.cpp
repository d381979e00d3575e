/*
 * Fills the card of one holder from his entry in the list's view and offers the challenge.
 * Afterwards just the counts change: they are reread from the shared view, which FiefChallenge
 * updates before it calls back. A win closes the card, a defeat redraws the counts.
 */
#include "game/Ui/WorldMap/CFieldsByUser.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/WorldMap/FiefChallenge.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
// The slot counts from 1 and must have an entry in users. The view has to outlive the card, which
// keeps a reference to it.
CFieldsByUser::CFieldsByUser(Value& view, int slot) : listData_(view), data_(view["users"].items()[size_t(slot) - 1]), pos_(slot) {
  auto& king = ui.bkgPanel.kingPanel;
  king.head->setPicture(resHelper->getHeadPic(data_["icon"].text()));
  king.name->setText(data_["name"].text());
  king.union_->setText(data_["guildName"].text().empty() ? "" : "<" + data_["guildName"].text() + ">");
  king.country->setPicture(resHelper->getCountryIconById(data_["countryId"].num()));
  king.power.num->setText(data_["power"].toText());
  king.city->setText(world::cityName(listData_["cityId"].num()));
  king.fief->setText(world::fiefName(listData_["fiefId"].num()));
  const auto& heroes = data_["heroIds"].items();
  for (int i = 1; i <= 5; i++) {
    auto& cell = ui.bkgPanel.heroPanel.hero(i);
    // An id of 0 hides its cell, just as a list shorter than five does.
    cell->setVisible(size_t(i) <= heroes.size() && heroes[size_t(i) - 1].num());
    if (cell->visible()) showHero(cell, heroes[size_t(i) - 1].num());
  }
  refreshCount();
  registerCmd("ShowFiefsRes", [this] { refreshCount(); });
}

void CFieldsByUser::refreshCount() {
  auto& panel = ui.bkgPanel.PK_Panel;
  const int64_t free = listData_["freeNum"].num(), paid = listData_["num"].num();
  panel.label->setText(free > 0 ? "免费挑战次数" : "付费挑战次数");
  // With freeNum 0, num 3 and totalNum 5 this reads "3/5" under the paid label.
  panel.time_count->setText(
      free > 0 ? std::to_string(free) + "/" + listData_["totalFreeNum"].toText() : std::to_string(paid) + "/" + listData_["totalNum"].toText());
  // Off once both counts are used up, and on the player's own card.
  panel.btn->setEnabled(free + paid > 0 && !dataCenter->isMe(data_["userId"].num()));
}

void CFieldsByUser::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.PK_Panel.btn != &sender) return;
  FiefChallenge{.asker = *this, .button = ui.bkgPanel.PK_Panel.btn, .view = listData_, .pos = pos_, .done = [this](bool won) {
    won ? remove() : refreshCount();
  }}.begin();
}
}  // namespace qel::ui
