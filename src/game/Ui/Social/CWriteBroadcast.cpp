/*
 * Sends the typed line into the "item" channel and closes, provided there is text and the player
 * owns at least one of the item. Without text a tip appears, and without the item a window to buy
 * it; both leave this window open with what was typed. The count on show is renewed by the event
 * "BagDataUpdate".
 */
#include "game/Ui/Social/CWriteBroadcast.h"

#include "game/Data/CDataCenter.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/config/EntityName.h"

namespace qel::ui {
using config::EntityName::qianlichuanyin;

int64_t CWriteBroadcast::getItemCount() { return dataCenter->takeTotalTreasure(qianlichuanyin); }

CWriteBroadcast::CWriteBroadcast() {
  const auto showCount = [this] { ui.bkgPanel.item.num->setText(std::to_string(getItemCount())); };
  ui.bkgPanel.item.icon->setPicture(resHelper->getItemByEntityId(qianlichuanyin));
  listen("BagDataUpdate", showCount);
  // Called once by hand, since the event only reports later changes.
  showCount();
}

void CWriteBroadcast::OnBtnClick(Button&) {
  const std::string text = ui.bkgPanel.inputPanel.TextField_1->text();
  if (text.empty()) {
    CSystemTips::create("请输入内容!");
  } else if (getItemCount() == 0) {
    CFastBuyLayer::create(qianlichuanyin);
  } else {
    messageManager->sendProtocol("ChatContext", Value{{"channelType", "item"}, {"context", text}});
    remove();
  }
}
}  // namespace qel::ui
