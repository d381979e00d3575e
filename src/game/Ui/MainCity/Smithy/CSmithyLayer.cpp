/*
 * Holds the four tabs of the smithy and decides when each is redrawn. Changes of data only set a
 * tab's due mark; a check that runs while the screen is open redraws the visible tab, and a hidden
 * one waits until it is shown. Presses go to the tab bar first and otherwise to the visible tab.
 */
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"

#include "game/Data/CBagData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/MainCity/Smithy/BreakTab.h"
#include "game/Ui/MainCity/Smithy/ComposeTab.h"
#include "game/Ui/MainCity/Smithy/StrengthenTab.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
static const AtStart built([] { addScreen("SmithyLayer", [](auto&) { return CSmithyLayer::createLayer(); }); });

Created<Layer> CSmithyLayer::createLayer() {
  if (!dataCenter->isBuildingOpen(config::EntityName::tiejiangpu)) return Created<Layer>::shutFeature();
  return plain<CSmithyLayer>({});
}

CSmithyLayer::CSmithyLayer() {
  auto& panel = ui.bkgPanel;
  const auto& bar = panel.toptagPanel;
  tabs_.push_back({bar.btn_strenthen, panel.strenthenPanel, std::make_unique<StrengthenTab>(*this, panel.strenthenPanel)});
  tabs_.push_back({bar.btn_compose, panel.composePanel, std::make_unique<ComposeTab>(*this, panel.composePanel)});
  tabs_.push_back({bar.btn_decompose, panel.decomposePanel, std::make_unique<BreakTab>(*this, panel.decomposePanel, BreakTab::Decompose)});
  tabs_.push_back({bar.btn_reduction, panel.reductionPanel, std::make_unique<BreakTab>(*this, panel.reductionPanel, BreakTab::Melt)});
  listen("BagDataUpdate", [this] { refreshSoon(); });
  // Index 0 must stay the strengthening tab, as OnBtnClick also counts on it. The other tabs
  // aren't marked, since a redraw of BreakTab clears its ticks.
  for (auto event : {"HeroInfoUpdate", "ResChanged"}) listen(event, [this] { tabs_[0].due = true; });  // what is chosen to be melted stays so
}

void CSmithyLayer::enter() {
  refreshSoon();
  always([this] {
    if (tabs_[tab_].due) show(tab_);
  });
  // Bag and heroes may not have been loaded yet. The tab is shown at once with what there is and
  // drawn again after each answer.
  if (!KingData->BagData->parsed) sendProtocol("GetTreasuryList", {}, [this] { refreshSoon(); });
  if (!KingData->heroSets->parsed) sendProtocol("GetHeroList", {}, [this] { refreshSoon(); });
  show(tab_);
}

void CSmithyLayer::popActionCallBack() { guide::done(); }

void CSmithyLayer::refreshSoon() {
  for (auto& tab : tabs_) tab.due = true;
}

void CSmithyLayer::show(size_t tab) {
  tab_ = tab;
  std::vector<Ref<Button>> buttons;
  for (auto& one : tabs_) {
    buttons.push_back(one.button);
    one.panel->setVisible(&one == &tabs_[tab]);
  }
  chooseTab(buttons, tab);
  // The mark is cleared before the refresh, so one that is set during it survives and leads to
  // another redraw.
  if (std::exchange(tabs_[tab].due, false)) tabs_[tab].content->refresh();
  const auto fragments = dataCenter->takeFragmentList();  // those that are enough stand first
  const bool enough = !fragments.empty() && ComposeTab::isEnough(*fragments[0]);
  ui.bkgPanel.toptagPanel.btn_compose.red_point->setVisible(enough);
  // Only the lack of a complete set is announced here, with flag false; the tab's own red point
  // goes both ways.
  if (!enough) eventManager->sendEvent("refreshRedPoint", {{"flag", false}, {"name", "tiejiang"}});
}

void CSmithyLayer::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < tabs_.size(); i++) {
    if (tabs_[i].button != &sender) continue;
    show(i);
    // The first tab doesn't finish a step of the guide.
    if (i) guide::done();
    return;
  }
  tabs_[tab_].content->OnBtnClick(sender);
}
}  // namespace qel::ui
