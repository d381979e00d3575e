/*
 * Shows stock, capacity and rate of copper and wood, and sells a refill of the chosen one up to a
 * percentage of its capacity. select sets type_ and opens the buying panel, a percent button sets
 * target_, and refreshBuying derives amount, price and visible buttons from the two. buy sends
 * them, and its reply lowers the purchases left. A target_ of 0 stands for nothing chosen
 * throughout.
 */
#include "game/Ui/MainCity/Buildings/OfficialBuilding.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("OfficialBuilding", plain<OfficialBuilding>); });

// A view into BaseInfoData, not a copy: the references show current values, and writing to
// `purchases` changes the shared data. Fetch it anew for each use instead of keeping it.
struct OfficialBuilding::Stock {
  int64_t entId;
  const data::Int &have, &capacity, &perQuarter;
  data::Int& purchases;  // left today
  Row price;
  // With a capacity of 5000 and 3200 in stock, 80 percent misses 4000 - 3200 = 800. A stock above
  // the mark gives 0, not a negative amount.
  int64_t missing(int percent) const { return std::max<int64_t>(0, capacity * percent / 100 - have); }
};

OfficialBuilding::Stock OfficialBuilding::stockOf(Type type) {
  auto& king = *KingData->BaseInfoData;
  // The enum's number is the key of this table and also the "type" in the BuyResource request and
  // reply, so it can't be renumbered here alone.
  const Row price = Tools->takeConfig("config/Data/main/ResourceBuyConf", int(type));
  if (type == Copper) return {ent::tongbi, king.moneyNum, king.moneyCapacity, king.moneyProcNum, king.moneyBuyNum, price};
  return {ent::mucai, king.bronzeNum, king.bronzeCapacity, king.bronzeProcNum, king.bronzeBuyNum, price};
}

OfficialBuilding::OfficialBuilding() {
  std::string text = dataCenter->takeBuildConfig(ent::guanfu).text("buiDesc");
  const std::string comma = "，";
  // The comma takes several bytes in UTF-8, so its full size is replaced. The search goes on from
  // the new line break, which can't match again.
  for (size_t at = 0; (at = text.find(comma, at)) != text.npos;) text.replace(at, comma.size(), "\n");
  ui.bkgPanel.noticePanel.infobkg.info->setText(text);
  listen("BaseInfoUpdate", [this] { refresh(); });
  refresh();
}

int OfficialBuilding::fill() const {
  const Stock stock = stockOf(type_);
  // Cut to whole percent; a capacity of 0 counts as empty and avoids the division.
  return stock.capacity > 0 ? int(percentOf(double(stock.have), double(stock.capacity))) : 0;
}

void OfficialBuilding::refresh() {
  auto& left = ui.bkgPanel.leftPanel;
  for (auto [type, panel] : {std::pair{Copper, left.resourcePanel_money}, {Wood, left.resourcePanel_wood}}) {
    const Stock stock = stockOf(type);
    panel.icon->setPicture(resHelper->getResourceIcon(stock.entId));
    panel.speed.info->setText(Tools->getResNumString(4 * stock.perQuarter) + "/时");
    panel.own.info->setText(Tools->getResNumString(stock.have.value()) + " / " + Tools->getResNumString(stock.capacity.value()));
    panel.own.info->setTextColor(onPaper(fullness(double(stock.have), double(stock.capacity))));
    const int64_t cash = stock.price.num("cash");
    // A price of one is written without its number, as in "1000/元宝"; a price of two gives
    // "1000/2元宝".
    panel.price.info->setText(Tools->getResNumString(stock.price.num("resNum")) + "/" + (cash > 1 ? std::to_string(cash) : "") + "元宝");
  }
  refreshBuying();
}

void OfficialBuilding::refreshBuying() {
  const Stock stock = stockOf(type_);
  const int now = fill();
  // The stock may have grown since the choice, so a target already reached is dropped before
  // anything is worked out from it.
  if (target_ <= now) target_ = 0;
  const int64_t missing = target_ ? stock.missing(target_) : 0;
  auto& panel = ui.bkgPanel.buyPanel.buybkgPanel;
  panel.icon->setPicture(resHelper->getResourceIcon(stock.entId));
  panel.limit->setText("今日剩余购买次数:" + std::to_string(stock.purchases));
  panel.barPanel.LoadingBar_before->setPercent(float(now));
  panel.barPanel.LoadingBar_after->setPercent(float(std::max(now, target_)));
  panel.num_before->setText(std::to_string(stock.have));
  panel.num_added->setVisible(missing > 0);
  panel.num_added->setText("+" + std::to_string(missing));
  const int64_t unit = stock.price.num("resNum");
  // The integer division comes first, so only whole units are priced: 2500 missing in units of
  // 1000 at 2 each show 4. A missing table row gives a unit of 0 and a price of 0.
  panel.costbkg.info->setText(std::to_string(unit > 0 ? missing / unit * stock.price.num("cash") : 0));
  for (auto [percent, button] : {std::pair{30, panel.per30}, {50, panel.per50}, {80, panel.per80}, {100, panel.per100}}) {
    // Only marks above the present stock are offered: at 55 percent these are 80 and 100.
    button->setVisible(now < percent);
    button->setHighlighted(target_ == percent);
  }
}

void OfficialBuilding::select(Type type) {
  ui.bkgPanel.buyPanel->setVisible(true);
  ui.bkgPanel.noticePanel->setVisible(false);
  // exchange returns the former type, so the target is dropped on a switch but kept when the same
  // resource is tapped again.
  if (std::exchange(type_, type) != type) target_ = 0;
  refreshBuying();
  auto& left = ui.bkgPanel.leftPanel;
  left.resourcePanel_money.select_frame->setVisible(type == Copper);
  left.resourcePanel_wood.select_frame->setVisible(type == Wood);
}

void OfficialBuilding::close() {
  // type_ and target_ stay as they are, so opening the same resource again brings back the earlier
  // choice.
  ui.bkgPanel.buyPanel->setVisible(false);
  ui.bkgPanel.noticePanel->setVisible(true);
  for (auto& panel : {ui.bkgPanel.leftPanel.resourcePanel_money, ui.bkgPanel.leftPanel.resourcePanel_wood}) panel.select_frame->setVisible(false);
}

void OfficialBuilding::buy() {
  if (stockOf(type_).purchases <= 0) return void(CSystemTips::create("剩余购买次数不足"));
  if (!target_) return void(CSystemTips::create("请选择购买数量"));
  pay(*ui.bkgPanel.buyPanel.buybtn, "BuyResource", {{"type", int(type_)}, {"percent", target_}}, [this](const CSockMessage& reply) {
    // The type comes from the reply, as the player may have selected the other resource while
    // waiting.
    auto& purchases = stockOf(Type(reply.body["type"].num())).purchases;
    purchases = std::max<int64_t>(0, purchases - 1);
    refresh();
  });
}

void OfficialBuilding::OnBtnClick(Button& sender) {
  auto& left = ui.bkgPanel.leftPanel;
  auto& panel = ui.bkgPanel.buyPanel;
  if (left.resourcePanel_money == &sender) return select(Copper);
  if (left.resourcePanel_wood == &sender) return select(Wood);
  if (panel.openbtn == &sender) return close();
  if (panel.buybtn == &sender) return buy();
  // A button that matches none of the four leaves the target alone, and the redraw is then
  // harmless.
  for (auto [percent, button] :
       {std::pair{30, panel.buybkgPanel.per30}, {50, panel.buybkgPanel.per50}, {80, panel.buybkgPanel.per80}, {100, panel.buybkgPanel.per100}})
    if (button == &sender) target_ = percent;
  refreshBuying();
}
}  // namespace qel::ui
