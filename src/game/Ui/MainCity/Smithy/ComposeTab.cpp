/*
 * Lists the fragments of the bag, shows what the chosen kind makes and asks for the piece to be
 * made. The choice is kept as an entity id, so it outlasts a refresh as long as that kind is still
 * held. Pressing a cell only redraws the details, while composing marks all tabs as due.
 */
#include "game/Ui/MainCity/Smithy/ComposeTab.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Smithy/SmithyItem.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
ComposeTab::ComposeTab(CSmithyLayer& smithy, const config::parts::composePanel& panel)
    : SmithyTab(smithy), ui(panel), cells_(ui.leftPanel.clothPieceListView, ui.leftPanel.btn1) {}

void ComposeTab::refresh() {
  fragments_ = dataCenter->takeFragmentList();
  const auto held = [this](auto& fragment) { return fragment->entId == chosen_; };
  // When the chosen kind is used up the first fragment takes its place, or 0 if there is none,
  // which OnBtnClick reads as nothing to compose.
  if (std::none_of(fragments_.begin(), fragments_.end(), held)) chosen_ = fragments_.empty() ? 0 : int64_t(fragments_[0]->entId);
  cells_.fill(fragments_.size(), [&](auto& cell, size_t i) {
    showItem(cell, *fragments_[i], "");
    cell.enough_frame->setVisible(isEnough(*fragments_[i]));
  });
  ui.leftPanel.none_tips->setVisible(fragments_.empty());
  showFragment();
}

void ComposeTab::showFragment() {
  // Stays null when nothing is chosen, and then the whole info panel is hidden.
  const data::CTreasure* fragment = nullptr;
  for (size_t i = 0; i < fragments_.size(); i++) {
    const bool chosen = fragments_[i]->entId == chosen_;
    cells_[i].select_frame->setVisible(chosen);
    if (chosen) fragment = fragments_[i].get();
  }
  auto& info = ui.infoPanel;
  info->setVisible(fragment);
  if (!fragment) return;
  const auto& item = fragment->config->item;
  const auto& made = data::ItemConfig::of(fragment->config->compose.num("targetId"));
  showItem(info.picPanel.iconbkg, *info.picPanel.name, item);
  // The name and frame come from the fragment, but the picture is that of the piece it makes.
  info.picPanel.iconbkg.icon->setPicture(resHelper->getItemByEntityId(made.item.num("entId")));
  for (size_t i = 0; i < 2; i++) {
    auto& line = info.AttributePanel.attr(int(i) + 1);
    if (showAttribute(line, made.equip.values, i)) line.num->setText(made.equip.values[i].textAt(0));
  }
  info.describePanel.describeinfo->setText(item.text("origin") + "\n" + item.text("effectDesc"));
  showNeed(*info.num_need.num, fragment->itemCount, fragment->config->compose.num("num"), kEnough);
}

void ComposeTab::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < fragments_.size(); i++) {
    if (cells_[i] != &sender) continue;
    chosen_ = fragments_[i]->entId;
    showFragment();
    return guide::done();
  }
  // Any button that isn't a cell composes. The count isn't checked here; too few fragments are
  // left to the request and its shortage handler.
  if (!chosen_) return void(CSystemTips::create("您没有可以合成的装备"));
  smithy.pay(sender, "EquipCompose", {{"entId", chosen_}}, MessageHandler([this] { smithy.refreshSoon(); }, shortage({{chosen_}}, "CSmithyLayer")));
  guide::done();
}
}  // namespace qel::ui
