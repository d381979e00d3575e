/*
 * Lets the player arrange his troop on the places of a formation. The screen works on `troop_`, a
 * copy, and `saved_` keeps what it started from. Taps on heroes, throws from the grid and page
 * turns change `troop_` and then call `refreshUI`, which redraws the grid, hero list and active
 * fates from it. Nothing is sent until the OK button calls `reqUpdatTroop`; the back button closes
 * the screen and drops the changes.
 */
#include "game/Ui/MainCity/Hero/CFormation.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTroopInfoData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Hero/HeroFates.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
static const AtStart built([] { addScreen("Formation", plain<CFormation>); });

CFormation::CFormation()
    : grid_(ui.bkgPanel.middlePanel, troop_), heroes_(ui.bkgPanel.bottomPanel.cardPanel.cardListView, ui.bkgPanel.bottomPanel.cardPanel.cardListViewcell) {
  grid_.onMove = [this] { refreshUI(); };
  grid_.onThrow = [this](int64_t heroId) {
    troop_.leave(heroId);
    refreshUI();
  };
  grid_.hiddenOver = ui.bkgPanel.bottomPanel.cardPanel;
  listen("HeroInfoUpdate", [this] {  // renews the heroes, not the troop
    if (ui.bkgPanel->visible()) refreshUI();
  });
  // The panel is made visible and the troop read only in this callback, after the request. The
  // `HeroInfoUpdate` listener above goes by the same visibility before it redraws.
  sendProtocol("GetTroop", {}, [this] {
    ui.bkgPanel->setVisible(true);
    DoData();
    guide::done();
  });
}

void CFormation::DoData() {
  // Both start equal, so any difference later is the player's doing. `reqUpdatTroop` relies on
  // this.
  troop_ = saved_ = Troop::saved();
  formationIds = WarData->TroopInfoData->formationIds;
  // Page numbers and the left and right buttons go by this order, and `switchTroop` steps through
  // it.
  std::sort(formationIds.begin(), formationIds.end());
  refreshUI();
}

void CFormation::refreshUI() {
  const Row formation = Tools->takeConfig("config/Data/battle/Formation", troop_.formationId);
  auto& panel = ui.bkgPanel;
  panel.leftUP_Panel.name->setText(formation.text("fName"));
  panel.leftUP_Panel.pic->setPicture("comm_formation" + formation.text("num") + ".png");
  // Counts from 0. With three formations and the second chosen it is 1: both buttons show, and of
  // the three visible points the second is lit. At 0 the left button goes, at 2 the right one.
  const size_t page = size_t(std::find(formationIds.begin(), formationIds.end(), troop_.formationId) - formationIds.begin());
  panel.L_btn->setVisible(page > 0);
  panel.R_btn->setVisible(page + 1 < formationIds.size());
  for (size_t i = 0; i < 5; i++) {
    auto& point = panel.pointPanel.point(int(i) + 1);
    point->setVisible(i < formationIds.size());
    point.on->setVisible(i == page);
    point.off->setVisible(i != page);
  }
  grid_.refresh();
  refreshHeroList();
  refreshGroup();
}

void CFormation::refreshHeroList() {
  const auto& heros = KingData->heroSets->heros;
  heroes_.fill(heros.size(), [&](auto& row, size_t i) {
    auto& cell = row.heroPanel1.comm_btn;
    const bool fights = troop_.has(heros[i]->heroId);
    // The tag carries the hero's id to `OnBtnClick`, which hands it to `OnHeroClick`; the row's
    // index isn't used for that.
    cell->tag = heros[i]->heroId;
    showHero(cell, *heros[i]);
    cell.isfighting->setVisible(fights);
    cell->setHighlighted(fights);
  });
}

void CFormation::refreshGroup() {
  auto& panel = ui.bkgPanel.groupPanel;
  auto& list = *panel.infoPanel.groupListView;
  list.clear();
  int count = 0;
  for (auto& hero : KingData->heroSets->heros) {
    if (!troop_.has(hero->heroId)) continue;
    bool titled = false;
    for (const Row& fate : hero->AllFates) {
      // Fates are judged by the troop as it is being edited, so the list changes with each hero
      // who joins or leaves, before anything is saved.
      if (!checkHeroFataActive(fate.ids("reqIds"), [this](auto& other) { return troop_.has(other.heroId); })) continue;
      // `exchange` returns the old flag, so the hero's name is added once, ahead of his first
      // active fate. A hero with two active fates adds three rows but 2 to the count, and one with
      // none adds nothing.
      if (!std::exchange(titled, true)) list.append(panel.infoPanel.groupListViewcell1)->setText(hero->config.sysHero.text("name"));
      auto row = list.append(panel.infoPanel.groupListViewcell2);
      row.name->setText(fate.text("fateName"));
      row.info->setText(fate.text("fateDesc"));
      count++;
    }
  }
  panel.btn.count->setText(std::to_string(count));
}

void CFormation::OnHeroClick(int64_t heroId) {
  constexpr int kMost = 5;
  // Taking a hero out comes before the limits, so it works with a full troop as well.
  if (troop_.has(heroId)) {
    troop_.leave(heroId);
    return refreshUI();
  }
  const Row king = Tools->takeConfig("config/Data/main/LvParaLimit", int64_t(KingData->BaseInfoData->usrLv));
  // The fixed limit is tested first, so that a player with five heroes isn't told of a level for
  // another place. Below it the king's level decides: if `troopHero` is 3 and three fight, the tip
  // names the level from `nextUnLock`.
  if (troop_.count() >= kMost) {
    CSystemTips::create("您最多可以上阵5名武将！");
  } else if (troop_.count() >= king.num("troopHero")) {
    CSystemTips::create("君主等级" + std::to_string(troop_.nextUnLock()) + "级开启下一个位置！");
  } else if (troop_.join(heroId)) {
    refreshUI();
  }
}

/// The heroes keep their order on the places of the next formation.
void CFormation::switchTroop(int step) {
  // The difference of iterators is signed, so a step back from the first page gives -1 and is
  // refused. The cast to `size_t` must come after that test, or -1 would turn into a huge number.
  const auto page = std::find(formationIds.begin(), formationIds.end(), troop_.formationId) - formationIds.begin() + step;
  if (page < 0 || size_t(page) >= formationIds.size()) return;
  troop_.formationId = formationIds[size_t(page)];
  refreshUI();
}

void CFormation::reqUpdatTroop() {
  // The guide is told before the troop is compared or sent, so it moves on even if nothing was
  // changed.
  if (BFreshGuide) eventManager->sendEvent("guideNextStep", Value::list({0}));  // what it waits for when the player may do as he likes
  guide::done();
  // An unchanged troop closes the screen without a request. Otherwise the screen closes in the
  // callback given to `pay`.
  if (troop_ == saved_) return remove();
  pay(*ui.bkgPanel.bottomPanel.ok_btn, "UpdatTroop", troop_.body(), [this] { remove(); });
}

void CFormation::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  // Hero cells are made per hero and have no fixed name to compare with, so the list is asked
  // first whether the sender is one of its own.
  if (panel.bottomPanel.cardPanel.cardListView->indexOf(sender) >= 0) {
    OnHeroClick(sender.tag);
    return guide::done();
  }
  if (panel.L_btn == &sender) switchTroop(-1);
  else if (panel.R_btn == &sender) switchTroop(1);
  else if (panel.bottomPanel.ok_btn == &sender) reqUpdatTroop();
  else if (panel.bottomPanel.Enchanter_btn == &sender) CSystemTips::create("暂未开放");
  else if (panel.groupPanel.btn == &sender) panel.groupPanel.infoPanel->setVisible(!panel.groupPanel.infoPanel->visible());
  else if (panel.leftUP_Panel.help_btn == &sender) putOver(this, ::make<CHelp>("rule_formation"));
  else if (ui.back_btn == &sender) remove();
}
}  // namespace qel::ui
