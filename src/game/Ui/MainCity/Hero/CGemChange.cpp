/*
 * Lists the gems of the bag that may go into one slot of a hero and puts the tapped one in. Hero,
 * slot and whether a gem is being replaced all come from the shared side windows. DoData fills the
 * rows from list_ in the same order, so the row index of a tap finds its gem there.
 */
#include "game/Ui/MainCity/Hero/CGemChange.h"

#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
CGemChange::CGemChange() : rows_(ui.infoPanel.diamList, ui.infoPanel.diamListcell) {}

data::CBagData::Items CGemChange::fitting(const data::CHeroInfo& hero, int pos) {
  const auto& bag = *KingData->BagData;
  auto others = hero.heroGems;
  // The slot's own gem is left out of the comparison, so that one of the same type can still take
  // its place.
  others.erase(pos);
  auto list = bag.getGemListByPos(pos);
  std::erase_if(list, [&](auto& gem) { return !bag.noSameGemOnHero(gem->config->gemType, others); });
  return list;
}

bool CGemChange::DoData() {
  const auto hero = windows().hero();
  if (!hero) return false;
  list_ = fitting(*hero, windows().pos());
  ui.infoPanel.title->setText(windows().replaces() ? "请选择要更换的" : "请选择要镶嵌的");
  ui.infoPanel.backbtn->setVisible(windows().replaces());
  rows_.fill(list_.size(), [&](auto& row, size_t i) {
    const auto& gem = *list_[i];
    showItem(row.item, *row.diamname, gem.config->item);
    const auto& values = gem.config->gem.values;
    for (size_t k = 0; k < 2; k++) {
      auto& line = row.Attr(int(k) + 1);
      if (showAttribute(line, values, k)) line.info->setText(values[k].text(values[k].base));
    }
  });
  return !list_.empty();
}

void CGemChange::OnBtnClick(Button& sender) {
  if (ui.infoPanel.backbtn == &sender) return windows().go(SideWindows::Info);
  const int row = ui.infoPanel.diamList->indexOf(sender);
  // A button outside the list has no row and must not reach list_.
  if (row < 0) return;
  const Value body{{"heroId", windows().heroId()}, {"treasuryGemId", int64_t(list_[size_t(row)]->id)}, {"pos", windows().pos()}};
  pay(sender, "PutOnGem", body, [this] {
    eventManager->sendEvent("GemPutOn");
    windows().chosen();
    guide::done();
  });
}
}  // namespace qel::ui
