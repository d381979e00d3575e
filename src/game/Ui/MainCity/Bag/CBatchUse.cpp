/*
 * Lets the player choose how many of one stack to use and hands the number to the bag's use().
 * Buttons and typed input all pass through setNumber(), so the number shown is the number sent.
 * The window removes itself only when use() calls back.
 */
#include "game/Ui/MainCity/Bag/CBatchUse.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
CBatchUse::CBatchUse(CBag& bag, data::CBagData::Item treasure) : bag_(bag), treasure_(std::move(treasure)) {
  const Row& item = treasure_->config->item;
  Tools->loadItem(*ui.infoPanel.icon, int64_t(treasure_->entId), int64_t(treasure_->itemCount));
  const std::string& effect = item.text("effectDesc");
  ui.infoPanel.infobkg.info->setText(item.text("itemDesc") + (effect.empty() ? "" : "\n" + effect));
  setNumber(treasure_->itemCount);
}

void CBatchUse::setNumber(int64_t number) {
  // With 20 in the stack, 0 becomes 1 and 25 becomes 20. The inner max() keeps the upper bound
  // from falling below 1, which std::clamp doesn't allow.
  number_ = std::clamp<int64_t>(number, 1, std::max<int64_t>(1, treasure_->itemCount));
  ui.infoPanel.numPanel.numbkg.num->setText(std::to_string(number_));
}

void CBatchUse::setInputTextField(std::optional<int64_t> number) {
  if (number) setNumber(*number);
}

void CBatchUse::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  if (panel.numPanel.btn_minus == &sender) setNumber(number_ - 1);
  else if (panel.numPanel.btn_plus == &sender) setNumber(number_ + 1);
  else if (panel.numPanel.numbkg == &sender) putOver(this, CKeyBoardLayer::create(*this, treasure_->itemCount));
  else if (panel.use_btn == &sender) bag_.use(*this, *panel.use_btn, treasure_->id, number_, [this] { remove(); });
}
}  // namespace qel::ui
