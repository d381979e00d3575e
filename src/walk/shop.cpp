/*
 * Walks through payment, noble rank, cards, gifts and the various shops, closing one window and
 * opening the next on the city. Because the shops fill themselves from the server, most of their
 * stops wait for visible content and not just for an open window. Taps pass over nodes that are
 * missing, which leaves it to the condition to tell whether a stop was reached. Before the noble
 * shop opens, the rank in the client's own data is set to 7.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "game/Ui/Shop/CMainSceneShopBuyUILayer.h"
#include "game/Ui/Shop/CMainSceneShopLayer.h"
#include "game/Ui/Shop/CMysteryShop.h"
#include "game/Ui/Shop/CNobleSys.h"
#include "game/Ui/Shop/CVipShop.h"
#include "game/Ui/Shop/FirstBuy.h"
#include "game/Ui/Shop/LimitSaleLayer.h"
#include "game/Ui/Shop/MonthCard.h"
#include "game/Ui/Shop/RechargeLayer.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

/// A window of the shops is empty until the server has answered.
template <class T> static bool isFilled() {
  // Null both when the window is not open and when it has no bkg node; either way the stop counts
  // as not reached yet.
  Node* ground = shown<T>() ? shown<T>()->find("bkg") : nullptr;
  return ground && ground->shown();
}
template <class From> static std::function<void()> then(const char* screen, Value args = {}) {
  return [=] {
    // Closing comes first. Where the old and the new window have the same type, the old one could
    // otherwise satisfy the condition.
    close<From>();
    onCity(screen, args)();
  };
}
/// Taps a node below another one of the open screen.
template <class T> static std::function<void()> tapsIn(const char* panel, const char* name) {
  return [=] {
    // The panel narrows the search, as with goods1 inside goodsList. A missing window, panel or
    // node means no tap and no crash.
    Node* below = shown<T>() ? shown<T>()->find(panel) : nullptr;
    if (Node* node = below ? below->find(name) : nullptr) Director::get().touches().tap(*node);
  };
}
/// The payment has gone through, and nothing lies over the window any more.
static bool hasPaid() { return qel::KingData->BaseInfoData->firstRecharge > 0 && !isShown<CPayLoadingAniLayer>(); }
static void showKeypad() {
  // The keypad is shown without the purchase window from which the stop before came. Its callback
  // drops the number, so nothing is bought with it.
  close<CMainSceneShopBuyUILayer>();
  Director::get().running()->add(CMainSceneShopKeyBoardLayer(12, 60, [](int64_t) {}));
}

// clang-format off
static const Area shop("shop", {
    {"recharge", onCity("Recharge"), isFilled<RechargeLayer>},
    {"recharged", tapsIn<RechargeLayer>("infoListView", "info_btn1"), hasPaid},
    {"noble", tapsIn<RechargeLayer>("barPanel", "btn"), isFilled<CNobleSys>},
    {"noble-packs", taps<CNobleSys>("VIP_shop_btn"), isFilled<CVipShop>},
    {"cards", then<CNobleSys>("MonthCard"), isShown<MonthCard>},
    {"first-gift", then<MonthCard>("FirstBuy"), isShown<FirstBuy>},
    {"hero-soul-shop", then<FirstBuy>("MysteryShop", true), isFilled<CMysteryShop>},
    {"hero-soul-purchase", tapsIn<CMysteryShop>("goods_Panel", "goods1"), isShown<CBuyConfirm>},
    {"rare-goods", [] { close<CBuyConfirm>(); tapsIn<CMysteryShop>("Panel_1_wuhun", "btn_renovate")(); }, [] { return shown<CMysteryShop>()->find("blessfull_Panel")->visible(); }},
    {"silver-shop", taps<CMysteryShop>("btn_2_yinbi"), isFilled<CMysteryShop>},
    {"gold-mine-shop", taps<CMysteryShop>("btn_3_gold"), isFilled<CMysteryShop>},
    {"noble-shop", [] { close<CMysteryShop>(); qel::KingData->BaseInfoData->vipLv = 7; onCity("MysteryShop", Value::list({true, "vip"}))(); }, isFilled<CMysteryShop>},
    {"ingot-shop", then<CMysteryShop>("MainSceneShopLayer"), isFilled<CMainSceneShopLayer>},
    {"ingot-purchase", tapsIn<CMainSceneShopLayer>("goodsList", "goods1"), isShown<CMainSceneShopBuyUILayer>},
    {"shop-keypad", showKeypad, isShown<CNumKeyboard>},
    {"limited-sale", [] { close<CNumKeyboard>(); then<CMainSceneShopLayer>("LimitSaleLayer")(); }, isFilled<LimitSaleLayer>},
});
// clang-format on
}  // namespace walk
