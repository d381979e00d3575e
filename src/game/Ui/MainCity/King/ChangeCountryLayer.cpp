/*
 * Lets the player pick one of the two countries he does not belong to and asks the server for the
 * move. The steps run from choose() over confirm(), which checks the token and asks once more, to
 * change(), which sends the request. The reply is written to both the card and the base data
 * before the profile that opened this window is refreshed.
 */
#include "game/Ui/MainCity/King/ChangeCountryLayer.h"

#include "engine/Format.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CCommonUserData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/King/CKingLayer.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;

ChangeCountryLayer::ChangeCountryLayer(CKingLayer& profile) : kinglayer_(profile) {
  const int64_t own = KingData->BaseInfoData->countryId;
  const auto show = [](auto& picture, int64_t country) {
    picture->setKeepSize(true);
    picture->setPicture(dataCenter->takeNational(country).text("iconPath"));
  };
  // The countries are numbered 1 to 3. A king of country 2 is offered 1 and 3, at the indices 0
  // and 1 that choose() takes.
  for (int64_t country = 1; country <= 3; country++)
    if (country != own) countryIdCanBe_.push_back(country);
  show(ui.UIPanel.formerPanel.countrybkg.pic, own);
  show(ui.UIPanel.targetPanel.country_Btn1.pic, countryIdCanBe_[0]);
  show(ui.UIPanel.targetPanel.country_Btn2.pic, countryIdCanBe_[1]);
  // Enabled by choose(), so confirm() is not reached while countryId_ is still 0.
  ui.UIPanel.Button->setEnabled(false);
  const bool costs = KingData->CommonUserData->flag == 1;
  ui.UIPanel.costPanel.firstcost->setVisible(!costs);
  ui.UIPanel.costPanel.othercost->setVisible(costs);
}

void ChangeCountryLayer::choose(size_t index) {
  countryId_ = countryIdCanBe_[index];
  ui.UIPanel.targetPanel.country_Btn1.select_frame->setVisible(index == 0);
  ui.UIPanel.targetPanel.country_Btn2.select_frame->setVisible(index == 1);
  ui.UIPanel.Button->setEnabled(true);
}

void ChangeCountryLayer::confirm() {
  // A flag of 1 means that a move costs a token. Without one the purchase opens and the player has
  // to confirm anew afterwards.
  if (KingData->CommonUserData->flag == 1 && KingData->BagData->getItemNumByEntId(ent::zhuanguoling) < 1) {
    CFastBuyLayer::create(ent::zhuanguoling);
    return;
  }
  CConfirmDialog::create(
      {.text = fill("是否确认转国至%s？转国后7天内无法再次转国。", {dataCenter->takeNational(countryId_).text("countryName")}), .callback = [this](bool yes) {
    if (yes) change();
  }, .parent = this});
}

void ChangeCountryLayer::change() {
  pay(*ui.UIPanel.Button, "ChangeCountry", {{"countryId", countryId_}}, [this](const CSockMessage& reply) {
    CSystemTips::create("转国成功");
    auto& card = *KingData->CommonUserData;
    // From now on a move costs a token, and the profile reads `time` to hold back the next one.
    card.flag = 1;
    card.time = reply.body["time"].num();
    card.countryId = KingData->BaseInfoData->countryId = reply.body["countryId"].num();
    // Comes after both records are set, as the profile shows the country from BaseInfoData;
    // remove() comes last because the lines before it still use this window.
    kinglayer_.refreshUI();
    remove();
  });
}

void ChangeCountryLayer::OnBtnClick(Button& sender) {
  if (ui.UIPanel.targetPanel.country_Btn1 == &sender) choose(0);
  if (ui.UIPanel.targetPanel.country_Btn2 == &sender) choose(1);
  if (ui.UIPanel.Button == &sender) confirm();
}
}  // namespace qel::ui
