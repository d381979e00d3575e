/*
 * Checks the typed name before anything is sent and shows the first fault found. On success it
 * stores the name from the reply, not the typed one, and announces it with BaseInfoUpdate before
 * closing.
 */
#include "game/Ui/MainCity/Bag/ChangeUserName.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/TextTools.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
ChangeUserName::ChangeUserName() { ui.infoPanel.infoPanel.name_before.info->setText(KingData->BaseInfoData->userName); }

std::string ChangeUserName::checkName(const std::string& name) {
  if (name.empty()) return "君主姓名不能为空！";
  if (TextTools::utf8len(name) > 6) return "君主姓名不能多于6个字符！";
  // Works on bytes: those from 128 up belong to multi-byte characters and pass, so "王a1" is
  // accepted while a space or "_" is refused.
  const auto special = [](unsigned char c) { return c < 128 && !std::isalnum(c); };
  return std::any_of(name.begin(), name.end(), special) ? "君主姓名包含特殊字符！" : "";
}

void ChangeUserName::OnBtnClick(Button& sender) {
  if (ui.infoPanel.cancle_btn == &sender) return remove();
  const std::string name = ui.infoPanel.infoPanel.name_after.TextField_1->text(), fault = checkName(name);
  if (!fault.empty()) return void(CSystemTips::create(fault));
  pay(*ui.infoPanel.confirm_btn, "ChangeUserName", {{"userName", name}}, [this](const CSockMessage& reply) {
    KingData->BaseInfoData->userName = reply.body["userName"].text();
    eventManager->sendEvent("BaseInfoUpdate");
    remove();
  });
}
}  // namespace qel::ui
