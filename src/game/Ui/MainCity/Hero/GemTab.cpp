/*
 * Draws nine places, six for gems and then three for badges, and marks which are shut, empty but
 * fillable, or improvable. Refresh also notes in canInlay_ whether anything fits, which the button
 * for inlaying reads later. A click on a place opens the side windows for it, and choosing a hero
 * closes them.
 */
#include "game/Ui/MainCity/Hero/GemTab.h"

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Hero/CGemChange.h"
#include "game/Ui/MainCity/Hero/CGemInfo.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/GemUp.h"

namespace qel::ui {
static constexpr int kSlots = 9, kGems = 6;  // badges follow the gems

GemTab::GemTab(CHeroInfo& hub, const config::parts::rightPanel_diamond& ui)
    : HeroTab(hub), ui(ui), windows_(hub, hub.overlay(), SideWindows::of<CGemInfo>(), SideWindows::of<CGemChange>(), SideWindows::of<GemUp>()) {}

void GemTab::choose(const data::CHeroInfo&) {
  if (windows_.state() != SideWindows::Closed) windows_.go(SideWindows::Closed);
}

void GemTab::refresh(const data::CHeroInfo& hero) {
  const auto& bag = *KingData->BagData;
  const auto [gems, badges] = bag.getGemHoleCount(hero);
  canInlay_ = false;
  for (int pos = 1; pos <= kSlots; pos++) {
    auto& slot = ui.diamondPanel.btn(pos);
    const auto worn = data::wornAt(hero.heroGems, pos);
    // Gems and badges open separately. With 4 gem holes the first shut place is 5; with 1 badge
    // hole it is 1 + 6 + 1 = 8, so 7 is open and 8 and 9 are shut.
    const int firstShut = pos <= kGems ? gems + 1 : badges + kGems + 1;
    // A place that holds something counts as open, whatever the hole count says.
    const bool shut = !worn && pos >= firstShut;
    const bool fits = !worn && !shut && bag.checkGemsCanPutOn(bag.getGemListByPos(pos), hero.heroGems);
    canInlay_ = canInlay_ || fits;
    slot.level->setVisible(false);
    slot.icon->setVisible(bool(worn));
    slot.isadd->setVisible(fits);
    slot.isup->setVisible(worn && bag.checkBetterGemByPos(pos, worn, hero.heroGems));
    slot.isuplevel->setVisible(worn && bag.checkGemUpLevelRedPoint(worn, hero.heroGems, pos));
    slot.openinfo->setVisible(shut);
    // The extra notice appears just on the next place to open: with 4 gem holes, place 5 has it
    // and 6 is merely shut.
    slot.openinfo.openinfo_1->setVisible(pos == firstShut);
    slot->setEnabled(worn || fits);
    slot->setPictures(worn ? resHelper->getItemColorPic72(worn->config->item.num("color")) : resHelper->getGemDefaultBkgIconByPos(pos));
    if (worn) slot.icon->setPicture(resHelper->getItemByEntityId(worn->entId));
  }
  ui.btn_dress.redpoint->setVisible(canInlay_);
  windows_.refresh();
}

void GemTab::OnBtnClick(Button& sender) {
  const auto hero = hub.hero();
  for (int pos = 1; pos <= kSlots; pos++)
    if (ui.diamondPanel.btn(pos) == &sender) return windows_.open(hero->heroId, pos, bool(data::wornAt(hero->heroGems, pos)));
  // Places count from 1, so pos 0 names no single one. canInlay_ is copied at the press because a
  // refresh before the reply could overwrite it.
  if (ui.btn_dress == &sender)
    hub.pay(sender, "InlayGem", {{"pos", 0}, {"heroId", int64_t(hero->heroId)}}, [this, inlays = canInlay_] {
      if (!inlays) CSystemTips::create("当前无可用的宝石");
      hub.refreshSoon();
    });
}
}  // namespace qel::ui
