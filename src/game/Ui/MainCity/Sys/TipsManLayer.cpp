/*
 * Hosts the gift, the articles and the two atlases in one window with four tabs. choose closes
 * whatever is open and opens one of them; presses that are not on a tab go to both the articles
 * and the gift, each of which looks for its own buttons.
 */
#include "game/Ui/MainCity/Sys/TipsManLayer.h"

#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/COnLineGiftData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
const AtStart built([] { addScreen("TipsManLayer", plain<TipsManLayer>); });

bool giftWaits() {
  const int64_t due = ModelData->OnLineGiftData->nextAwdTime;
  return due && due <= Tools->getTime();
}
}  // namespace

TipsManLayer::TipsManLayer() : giftWaits_(giftWaits()), gift_(*this, ui.bkgPanel.online_Panel), strategy_(ui.bkgPanel.strategy_Panel) {
  auto& tabs = ui.bkgPanel.tagPanel;
  // Both captions follow giftWaits_, which is fixed for the life of the window, so claiming the
  // gift doesn't swap the tabs.
  tabs.online_btn.info->setText(giftWaits_ ? "在线礼包" : "官方攻略");
  tabs.strategy_btn.info->setText(giftWaits_ ? "官方攻略" : "在线礼包");
  choose(tabs.online_btn);
  registerCmd("GetOnlineGiftRes", [this] {  // the city asks on each day
    // On another tab, enter would make the gift panel visible over its content.
    if (ui.bkgPanel.online_Panel->visible()) gift_.enter();
  });
}

void TipsManLayer::choose(const Ref<Button>& tab) {
  auto& panel = ui.bkgPanel;
  const auto& tabs = panel.tagPanel;
  const std::vector<Ref<Button>> all{tabs.online_btn, tabs.btn_hero, tabs.btn_equipment, tabs.strategy_btn};
  chooseTab(all, size_t(std::find(all.begin(), all.end(), tab) - all.begin()));
  // The old atlas goes before a new one takes over the same panel.
  atlas_ = nullptr;
  strategy_.exit();
  gift_.exit();
  panel.Illustrations_Panel->setVisible(false);
  if (tab == tabs.btn_hero || tab == tabs.btn_equipment) {
    atlas_ = std::make_unique<CTujian>(*this, panel.Illustrations_Panel, tab == tabs.btn_hero ? CTujian::Heroes : CTujian::Equipment);
  } else if ((tab == tabs.online_btn) == giftWaits_) {
    // Reached from online_btn when a gift waits and from strategy_btn when none does.
    gift_.enter();
  } else {
    strategy_.enter();
  }
}

void TipsManLayer::OnBtnClick(Button& sender) {
  const auto& tabs = ui.bkgPanel.tagPanel;
  for (auto& tab : {tabs.online_btn.as<Button>(), tabs.btn_hero.as<Button>(), tabs.btn_equipment.as<Button>(), tabs.strategy_btn.as<Button>()})
    if (tab == &sender) return choose(tab);
  strategy_.OnBtnClick(sender);
  gift_.OnBtnClick(sender);
}
}  // namespace qel::ui
