/*
 * Shows one ranking at a time under a row of tabs. show() marks the tab, drops the old list and
 * builds the new one into the same panel. A press on a tab leads back to show(), and other buttons
 * go to the list that is open.
 */
#include "game/Ui/Social/CRankingListLayer.h"

#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Social/CChallengeRankList.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("RankingListLayer", plain<CRankingListLayer>); });

namespace {
/// The rankings with a tab, in the order of their buttons.
constexpr const char* kTabs[] = {"CTowerRankList", "CChallengeRankList", "CGuildRankingListLayer", "CBuildingCityRankLayer", "CRankFiedLayer"};

// Must keep the order of kTabs, since a button's place picks the name: tabs[2] opens kTabs[2].
auto buttons(const config::layers::rank_Layer& ui) {
  auto& tags = ui.bkgPanel.tagPanel;
  return std::array<Ref<Button>, 5>{tags.rank_PVETower_btn, tags.rank_great_btn, tags.rank_superUnion_btn, tags.rank_CityBuild_btn, tags.rank_fied_btn};
}
}  // namespace

CRankingListLayer::CRankingListLayer() { show(kTabs[0]); }

void CRankingListLayer::exit() { eventManager->sendEvent("close", Value::table()); }

void CRankingListLayer::show(std::string_view list) {
  const auto tabs = buttons(ui);
  // A name without a tab gives 5, one past the last button, and so matches none of them.
  chooseTab(tabs, size_t(std::find(std::begin(kTabs), std::end(kTabs), list) - std::begin(kTabs)));
  // The old list goes first, so that two lists never stand in the panel at once.
  list_.reset();
  if (list == "CChallengeRankList") list_ = ::make<CChallengeRankList>(*this, ui.bkgPanel);
  else list_ = ::make<CBaseList>(*this, ui.bkgPanel, list);
}

void CRankingListLayer::OnBtnClick(Button& sender) {
  const auto tabs = buttons(ui);
  for (size_t i = 0; i < tabs.size(); i++)
    if (tabs[i] == &sender) return show(kTabs[i]);
  list_->onClick(sender);
}
}  // namespace qel::ui
