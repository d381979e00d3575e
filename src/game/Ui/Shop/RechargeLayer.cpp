/*
 * Sells the goods of the recharge table and shows the noble bar. The panel stays hidden until the
 * server answers; then loadGoods() lays the goods out in pairs and keeps each with its button and
 * text in `offers_`. A tap finds its offer there and hands the goods to `purchase_`, which reports
 * back through onBought(), and that updates the list or its texts.
 */
#include "game/Ui/Shop/RechargeLayer.h"

#include "BuildConfig.h"
#include "engine/Format.h"
#include "engine/Native.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CModelData.h"
#include "game/Data/CVipData.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/Noble.h"
#include "game/Ui/Shop/RechargeGoods.h"

namespace qel::ui {
using namespace rechargeGoods;

static const AtStart built([] { addScreen("Recharge", plain<RechargeLayer>); });

namespace {
/// One channel adds a tenth to the cards.
std::string priceOf(const Row& goods) {
  const double money = goods["money"].real();
  // In hundredths 499 reads as 4.99; %.10g drops trailing zeros and rounding noise, so 30 * 1.1
  // reads as 33.
  if (sellsInHundredths()) return (goods.text("moneyType") == "USD" ? "$" : "") + format("%.10g", money / 100);
  return format("%.10g", ::APP_CHANNEL == APP_CHANNEL::YSDK && goods.num("rechargeType") == kCard ? money * 1.1 : money);
}
}  // namespace

RechargeLayer::RechargeLayer() : _everMonthCard(dataCenter->hideLiftMonthCard()), purchase_([this](const Row& goods) { onBought(goods); }) {
  ui.bkgPanel->setVisible(false);
  sendProtocol("GetRechargeView", {}, [this](const CSockMessage& reply) {
    ui.bkgPanel->setVisible(true);
    for (auto& id : reply.body["buyIdList"].items()) hasBuyMap.insert(id.num());
    loadGoods();
  });
  // The bar can be filled at once if the level is known; otherwise it waits for GetVipView, and
  // whichever of the two replies comes first shows the panel.
  if (ModelData->VipData->vipinfo->vipLv.given()) initVipData();
  else
    sendProtocol("GetVipView", {}, [this] {
      ui.bkgPanel->setVisible(true);
      initVipData();
    });
}

void RechargeLayer::openOn(Layer& screen) {
  if (!opened<RechargeLayer>(screen)) screen.add(make<RechargeLayer>());
}

void RechargeLayer::enter() { Native::call("analytics", "event", {"OPEN_RECHARGE_INTERFACE"}); }

void RechargeLayer::initVipData() {
  registerCmd("VipEvent", [this] { refreshVipInfo(); });
  refreshVipInfo();
}

void RechargeLayer::refreshVipInfo() { showNobleBar(ui.bkgPanel.barPanel, "贵族"); }

void RechargeLayer::loadGoods() {
  auto& panel = ui.bkgPanel.chargeinfoPanel;
  panel.infoListView->clear();
  offers_.clear();
  for (const Row goods : table()) {
    if (goods.num("rechargeId") == kLifetimeCard && (_everMonthCard || dataCenter->isMonthCardValid(kLifetimeCard))) continue;
    const auto offer = [&](auto& button) {
      button->setVisible(true);
      button.titlebkg.title->setText(goods.text("name"));
      button.titlebkg.cost->setText(priceOf(goods));
      button.titlebkg.unit->setVisible(goods.text("moneyType") == "CNY");
      Tools->tryLoadTexture(*button.iconbkg.icon, goods.text("iconPath"));
      offers_.push_back({goods, button, button.info});
    };
    // The place follows from the offers already kept, not from the table's row, so a skipped card
    // leaves no gap: with 2 kept a new row starts, with 3 the next goes into info_btn2 of row 1.
    if (offers_.size() % 2 == 0) {
      auto row = panel.infoListView->append(panel.infoListView_cell);
      row.info_btn2->setVisible(false);
      offer(row.info_btn1);
    } else {
      auto row = bound::as<std::decay_t<decltype(panel.infoListView_cell)>>(*panel.infoListView->row(offers_.size() / 2));
      offer(row.info_btn2);
    }
  }
  refreshTexts();
}

std::string RechargeLayer::describe(const Row& goods) const {
  const int64_t id = goods.num("rechargeId");
  if (goods.num("rechargeType") == kPack) {
    const bool again = hasBuyMap.count(id);
    // The text names firstCash before the first purchase and awardCash after it; a bonus of 0
    // falls through to the table's description, as does any card but a running month card.
    const int64_t extra = again ? goods.num("awardCash") : goods.num("firstCash");
    if (extra) return (again ? "额外赠送" : "首次购买额外赠送") + std::to_string(extra) + "元宝";
  } else if (const auto card = dataCenter->isMonthCardValid(int(id)); id == kMonthCard && card) {
    return "生效中,剩余" + std::to_string(card.daysLeft.value_or(0)) + "天";
  }
  return goods.text("rechargeDesc");
}

void RechargeLayer::refreshTexts() {
  for (auto& offer : offers_) offer.info->setText(describe(offer.goods));
}

void RechargeLayer::onBought(const Row& goods) {
  // From here on describe() names the bonus of a repeated purchase.
  if (goods.num("rechargeType") == kPack) hasBuyMap.insert(goods.num("rechargeId"));
  if (goods.num("rechargeId") == kLifetimeCard) {
    // Set before loadGoods(), whose loop then leaves the card out even if dataCenter doesn't
    // report it as valid yet.
    _everMonthCard = true;
    loadGoods();
  }
  refreshTexts();
}

void RechargeLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.barPanel.btn == &sender) {
    if (auto noble = makeCityScreen(cityScreen("NobleSysLayer"))) goOnTo(*this, noble.take());
    return;
  }
  for (auto& offer : offers_)
    if (offer.button == &sender) return purchase_.buy(offer.goods);
}
}  // namespace qel::ui
