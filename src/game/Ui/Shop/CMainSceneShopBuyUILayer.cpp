/*
 * Lets the player choose how many of one thing to buy, by plus and minus or by keypad, and sends
 * the purchase. The limits come from the offer and from a system parameter for a single purchase;
 * setCount writes the number and its cost together.
 */
#include "game/Ui/Shop/CMainSceneShopBuyUILayer.h"

#include <algorithm>

#include "engine/Format.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
constexpr char kNoneLeft[] = "今日购买次数已达上限，无法再次购买";

int64_t mostAtOnce() { return Tools->getSysParaValue("SHOP_BUY_ONE_TIME_MAX").num(); }
std::string tooManyAtOnce() { return "不能超出商城单次购买上限：" + std::to_string(mostAtOnce()); }
}  // namespace

CMainSceneShopBuyUILayer::CMainSceneShopBuyUILayer(const Row& entry) : offer_(ShopOffer::ofEntry(entry)) {
  auto& panel = ui.infoPanel;
  const Row item = Tools->getItemConfig(offer_.entId);
  Tools->loadItem(*panel.icon, offer_.entId, {}, true);
  panel.icon->setPicture(resHelper->getItemColorPic72(item.num("color")));
  panel.name.info->setText(item.text("itemName"));
  panel.name.info->setTextColor(resHelper->getFontRgbByEvaluate(item.num("color")));
  panel.desc->setText(item.text("itemDesc"));
  panel.buyNum_mysteryShop->setVisible(false);
  panel.own->setVisible(false);
  const auto left = offer_.left();
  // No value in left means no daily limit, while 0 means that today's purchases are used up.
  panel.num->setText(!left ? "不限购" : *left > 0 ? format("今日还可购买%d个", int(*left)) : kNoneLeft);
  panel.buy_btn->setEnabled(left != 0);
  setCount(1);
}

// With 50 allowed at once, no daily limit gives 50, 3 left gives 3, and 0 left gives 0.
int64_t CMainSceneShopBuyUILayer::cap() const { return std::min(offer_.left().value_or(mostAtOnce()), mostAtOnce()); }

void CMainSceneShopBuyUILayer::setCount(int64_t count) {
  count_ = count;
  // A cost of 0 stands for "no price" here and is shown as "--".
  const int64_t cost = offer_.left() == 0 ? 0 : offer_.cost(count).value_or(0);
  ui.infoPanel.numPanel.numbkg.num->setText(std::to_string(count));
  ui.infoPanel.pricePanel.info->setText(cost ? std::to_string(cost) : "--");
}

void CMainSceneShopBuyUILayer::setInputTextField(std::optional<int64_t> number) {
  // No number leaves the count as it was.
  if (!number) return;
  setCount(*number);
  // Comes after setCount, which writes "--" for a cost of 0.
  if (*number == 0) ui.infoPanel.pricePanel.info->setText("0");
}

void CMainSceneShopBuyUILayer::more() {
  if (count_ < cap()) return setCount(count_ + 1);
  // Without a daily limit it was the limit for one purchase that stopped the count; with none left
  // today nothing is said.
  if (!offer_.left()) CSystemTips::create(tooManyAtOnce());
  else if (*offer_.left() > 0) CSystemTips::create("不能超出今日剩余购买个数:" + std::to_string(cap()));
}

void CMainSceneShopBuyUILayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.infoPanel;
  if (panel.numPanel.minus_btn == &sender && count_ > 1) setCount(count_ - 1);
  if (panel.numPanel.add_btn == &sender) more();
  if (panel.numPanel.numbkg == &sender) {
    if (offer_.left() == 0) CSystemTips::create(kNoneLeft);
    else putOver(this, CKeyBoardLayer::create(*this, cap()));
  }
  if (panel.buy_btn == &sender) {
    sendProtocol("BuyItem", {{"shopId", offer_.shopId}, {"num", count_}});
    remove();
  }
}

std::unique_ptr<CNumKeyboard> CMainSceneShopKeyBoardLayer(int64_t start, int64_t left, std::function<void(int64_t)> typed) {
  const int64_t most = std::min(left, mostAtOnce());
  // A negative left means no daily limit, so -1 allows what one purchase may take; with 3 left and
  // 50 at once, the limit is 3.
  const CNumKeyboard::Limit limit =
      left < 0 ? CNumKeyboard::Limit{mostAtOnce(), tooManyAtOnce()} : CNumKeyboard::Limit{most, "不能超出今日剩余购买次数:" + std::to_string(most)};
  return CNumKeyboard::createLayer(start, {limit}, std::move(typed));
}
}  // namespace qel::ui
