/*
 * Shows an event that the server offers for sharing and, on a button press, publishes it under the
 * title the player typed, then closes without waiting for the reply.
 */
#include "game/Ui/Social/CPostFriendsCircle.h"

#include "game/Logic/Hooks.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
// Set at program start, so that the window can be opened through the hook without knowing its
// class.
static const AtStart joined([] { hooks::offerPost = [](const Value& event) { putOver(::make<CPostFriendsCircle>(event)); }; });

CPostFriendsCircle::CPostFriendsCircle(const Value& event) : id_(event["id"]) {
  ui.bkgPanel.pic->setPicture(Tools->takeConfig("config/Data/main/friendeventtmp", event["eventId"].num()).text("background"));
  ui.bkgPanel.info->setText(event["content"].text());
}

void CPostFriendsCircle::OnBtnClick(Button&) {
  messageManager->sendProtocol("PublishFriendEvent", Value{{"id", id_}, {"title", ui.bkgPanel.TextField_1->text()}}, [] { CSystemTips::create("发布成功!"); });
  remove();
}
}  // namespace qel::ui
