/*
 * Shows one noble level's privileges and gift at a time, read from the row of the VipLv table that
 * page_ picks. The panel stays hidden until event 10134, which sets page_ to the player's own
 * level and draws it; 10136 and 10138 redraw without turning the page. The two side buttons move
 * page_ and call refreshUI(), which draws everything from page_ and vipinfo.
 */
#include "game/Ui/Shop/CNobleSys.h"

#include <algorithm>
#include <sstream>

#include "game/Data/CModelData.h"
#include "game/Data/CVipData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/CVipShop.h"
#include "game/Ui/Shop/Noble.h"

namespace qel::ui {
static const AtStart built([] { addScreen("NobleSysLayer", plain<CNobleSys>); });

CNobleSys::CNobleSys() {
  ui.bkgPanel->setVisible(false);
  ui.bkgPanel.barPanel.btn.title->setText("充值");
  auto& vip = *ModelData->VipData;
  vip.connect(10134, [this] {
    ui.bkgPanel->setVisible(true);
    // A player at level 0 has no page of their own and starts on page 1.
    page_ = std::clamp<int64_t>(ModelData->VipData->vipinfo->vipLv, 1, maxNobleLevel());
    refreshUI();
  }, sigPairs);
  for (const int changed : {10136, 10138}) vip.connect(changed, [this] { refreshUI(); }, sigPairs);
}

void CNobleSys::enter() { sendProtocol("GetVipView", Value::table()); }

void CNobleSys::refreshUI() {
  const auto& vip = *ModelData->VipData->vipinfo;
  showNobleBar(ui.bkgPanel.barPanel, "贵族 ");
  ui.bkgPanel.barPanel.btn.red_point->setVisible(false);  // the gifts are here
  ui.bkgPanel.left_btn->setVisible(page_ > 1);
  ui.bkgPanel.right_btn->setVisible(page_ < maxNobleLevel());

  const Row level = Tools->takeConfig("config/Data/main/VipLv", page_);
  const std::string name = "贵族" + std::to_string(page_);
  auto& info = ui.bkgPanel.VIPinfoPanel.infoPanel;
  info.titlebkg.info->setText(name + "特权");
  showPrivileges(level.text("desc"));

  auto& gift = ui.bkgPanel.VIPinfoPanel.giftPanel;
  gift.titlebkg.info->setText(name + "礼包");
  // Bit page_ - 1 stands for the level: with reward 5, binary 101, the gifts of levels 1 and 3 are
  // claimed and that of level 2 is not.
  const bool claimed = vip.reward >> (page_ - 1) & 1;
  gift.got->setVisible(claimed);
  // At level 0 the button is hidden on each page; from level 1 on it shows, but is disabled on
  // pages above the player's level.
  gift.btn->setVisible(!claimed && vip.vipLv >= 1);
  gift.btn->setEnabled(page_ <= vip.vipLv);
  showAwards({gift.item1, gift.item2, gift.item3, gift.item4, gift.item5}, awardsOf(level.num("dropId"), true), !claimed);
}

/// A line for each; the fewer there are, the more air is between them.
void CNobleSys::showPrivileges(const std::string& list) {
  auto& info = ui.bkgPanel.VIPinfoPanel.infoPanel;
  info.lines->clear();
  const auto count = 1 + std::count(list.begin(), list.end(), ';');
  std::istringstream lines(list);
  for (std::string line; std::getline(lines, line, ';');) {
    const auto row = info.lines->append(info.line);
    // The 280 units are shared out within limits: 5 lines would get 56 and are cut to 44, 8 get
    // 35, and 12 would get 23.3 and are raised to 28.
    row->setSize({row->size().w, std::clamp(280.f / float(count), 28.f, 44.f)});
    row.info->setText(line);
  }
}

void CNobleSys::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.barPanel.btn == &sender) {
    if (auto recharge = makeCityScreen(cityScreen("Recharge"))) goOnTo(*this, recharge.take());
  } else if (ui.bkgPanel.VIPinfoPanel.giftPanel.VIP_shop_btn == &sender) {
    if (!opened<CVipShop>(*this)) add(make<CVipShop>(), Level::Window);
  } else if (ui.bkgPanel.bkg.Button_Close == &sender) {
    remove();
  } else if (ui.bkgPanel.VIPinfoPanel.giftPanel.btn == &sender) {
    // Type 0 asks for the gift; CVipShop sends the same message with 1 or 2 for its packs.
    pay(sender, "BuyVipReward", {{"type", 0}, {"vipLv", page_}});
  } else {
    // Whatever button was not matched above counts as an arrow, and all but the left one turn
    // forward.
    page_ = std::clamp<int64_t>(page_ + (ui.bkgPanel.left_btn == &sender ? -1 : 1), 1, maxNobleLevel());
    refreshUI();
  }
}
}  // namespace qel::ui
