/*
 * Shows the friends' bottle and two potions, and turns a button press into a request that restores
 * stamina or buys the large potion. Opening the window and a new day both ask the server first;
 * the reply makes the panel visible and fills it from WarData and KingData. Drinking ends in
 * gained(), which redraws the panel and then sends useHpSuccess, while buying ends in a redraw
 * alone.
 */
#include "game/Ui/MainCity/Fight/CHpAdd.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/ShopOffer.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
const AtStart built([] { addScreen("HpAdd", plain<CHpAdd>); });
// kBottle is both the mark at which the bottle is full and the stamina it gives. kDrunk takes the
// place of the count in myGiftNum; as -1 is also below kBottle, it has to be tested first, or a
// used bottle would read as one not yet full.
constexpr int64_t kSmall = config::EntityName::xiaotiliyao, kLarge = config::EntityName::datiliyao, kBottle = 30, kDrunk = -1;
constexpr Color kSome{95, 170, 60}, kNone{235, 36, 21};

/// The large potion as the shop sells it today.
ShopOffer offer() {
  const auto shopId = Tools->getSysParaValue("RISK_BUY_HP_SHOPITEM").num();
  const Row row = Tools->takeConfig("config/Data/goods/ShopItemIOS", shopId);
  ShopOffer offer{.entId = kLarge, .shopId = shopId, .prices = row.ids("prices")};
  if (const auto bought = WarData->RiskData->buyItemList.get(shopId)) offer.hasBuy = bought->buyNum;
  const auto limits = row.ids("maxNum");  // by noble level
  // A negative level counts as 0. A level past the end of the list leaves maxNum as ShopOffer sets
  // it: with three limits, levels 0 to 2 find one and level 3 does not.
  const auto level = size_t(std::max<int64_t>(0, KingData->BaseInfoData->vipLv));
  if (level < limits.size()) offer.maxNum = limits[level];
  return offer;
}
}  // namespace

CHpAdd::CHpAdd() {
  ask();
  eachDay([this] { ask(); });
  listen("BagDataUpdate", [this] { refresh(); });
}

void CHpAdd::ask() {
  sendProtocol("GetRiskBuyHpData", {}, [this] {
    ui.infoPanel->setVisible(true);
    refresh();
  });
}

void CHpAdd::refresh() {
  const auto gift = WarData->RiskData->myGiftNum;
  auto& bottle = ui.infoPanel.friend_drug;
  bottle.Barbkg.LoadingBar_1->setPercent(percentOf(double(gift), kBottle));
  bottle.infobkg2.info->setText(gift == kDrunk ? "已用" : gift < kBottle ? "未满" : "已满");

  const auto show = [](auto& row, int64_t potion) {
    const auto has = KingData->BagData->getItemNumByEntId(potion);
    row.iconbkg.pic->setPicture(resHelper->getItemByEntityId(potion));
    row.name->setText(Tools->getItemConfig(potion).text("itemName"));
    row.iconbkg.num->setText(std::to_string(has));
    row.iconbkg.num->setTextColor(has ? kSome : kNone);
    return has;
  };
  auto &small = ui.infoPanel.drug1, &large = ui.infoPanel.drug2;
  show(small, kSmall);
  small.infobkg2.info->setText("恢复10点体力");
  // show() gives back the number owned, so one call fills the row and picks the button's word.
  // OnBtnClick makes the same choice between drinking and buying.
  large.use_btn.title->setText(show(large, kLarge) > 0 ? "使 用" : "购 买");
  const auto left = offer().left();
  large.infobkg2.info->setText("还可购买" + (left ? std::to_string(*left) : "不限购买次数") + "次");
}

void CHpAdd::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  if (panel.friend_drug.use_btn == &sender) drinkBottle();
  if (panel.drug1.use_btn == &sender) KingData->BagData->getItemNumByEntId(kSmall) ? drink(sender, kSmall, 10) : showTips("没有小体力药");
  if (panel.drug2.use_btn == &sender) KingData->BagData->getItemNumByEntId(kLarge) ? drink(sender, kLarge, 50) : buy();
}

void CHpAdd::drinkBottle() {
  const auto gift = WarData->RiskData->myGiftNum;
  if (gift == kDrunk) return showTips("今天已经使用过体力瓶，不可重复使用");
  if (gift < kBottle) return showTips("体力瓶未满，不可使用");
  pay(*ui.infoPanel.friend_drug.use_btn, "GainHp", {}, [this] {
    // Marked before gained() redraws, so that the panel shows the bottle as used without asking
    // the server again.
    WarData->RiskData->myGiftNum = kDrunk;
    gained(kBottle, "成功补充30点体力...");
  });
}

void CHpAdd::drink(Button& button, int64_t potion, int64_t hp) {
  pay(button, "UseItem", {{"num", 1}, {"entId", potion}}, [=, this] { gained(hp, "增加了" + std::to_string(hp) + "点体力..."); });
}

void CHpAdd::buy() {
  const auto potion = offer();
  // Where cost() gives no value, the last listed price stands in, or 0 if the row lists none. The
  // dialog keeps its own copy of the offer, so the shopId sent belongs to the price that was
  // shown.
  const auto price = potion.cost(1).value_or(potion.prices.empty() ? 0 : potion.prices.back());
  CConfirmDialog::create({.text = "是否要花" + std::to_string(price) + "元宝购买体力药水（大）？", .callback = [this, potion](bool yes) {
    if (!yes) return;
    pay(*ui.infoPanel.drug2.use_btn, "BuyItem", {{"num", 1}, {"shopId", potion.shopId}}, [this](const CSockMessage& reply) {
                              // The day's first purchase has no entry yet.
      WarData->RiskData->buyItemList.make(reply.body["shopId"].num())->buyNum += reply.body["num"].num();
      showTips("成功购买一个大体力药...");
      refresh();
    });
  }, .parent = this});
}

void CHpAdd::gained(int64_t hp, const std::string& text) {
  showTips(text);
  refresh();
  eventManager->sendEvent("useHpSuccess", hp);
}
}  // namespace qel::ui
