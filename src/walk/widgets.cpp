/*
 * Brings up the shared dialogs, tips and effects one after another over the main city, calling
 * their create functions directly with sample data. The small functions hold the calls that are
 * too long for the table. Most steps first close or cancel what the last one left, so that the
 * screens do not pile up; a few leave it, and "keypad" even needs the purchase dialog of the step
 * before. Usually the condition is that the new widget is shown, but moving ones are judged by a
 * child or by their position.
 */
#include "game/Data/CHeroInfo.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CAbilityChanged.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CFastBuyUseLayer.h"
#include "game/Ui/Comm/CGainItemsEffect.h"
#include "game/Ui/Comm/CGetItemTips.h"
#include "game/Ui/Comm/CGoeItemInfoTips.h"
#include "game/Ui/Comm/CGuildTips.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CInputPad.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CItemInfoTips.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "game/Ui/Comm/CPowerUpEffect.h"
#include "game/Ui/Comm/CScrollFloatBar.h"
#include "game/Ui/Comm/CShowQQGroup.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/textBarrage.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;
// Both "purchase" and "buy-and-use" offer this item, so it has to be one that either dialog
// accepts.
constexpr int64_t kRenameCard = 30010081;

// Gives only the text, the icon and the cost; the other options keep their defaults. The cost is
// text here, not a number.
static void ask() { CConfirmDialog::create({.text = "是否花费50元宝立即完成太守府的升级？", .icon = "comm_resource_yuanbao_i.png", .cost = "50"}); }
// The model is added to the running scene itself and not to a dialog, so "collected" has to close
// it by its own type.
static void showHero() {
  const auto hero = Director::get().running()->add(CHeroModelNode::createWithRandom(1));
  hero->setPosition({480, 200});
}
// Two different items with counts of 5 and 12, so that the tip has a list to show and not just a
// single entry.
static void showGained() {
  CGetItemTips::createWithTreasury(Value::list({Value{{"entId", 30010001}, {"itemCount", 5}}, Value{{"entId", 30010088}, {"itemCount", 12}}}));
}
// Joins the float bar instead of creating one, so the step "broadcast" first asks whether inst()
// exists and then waits until it has a child named "firework".
static void announce() { CScrollFloatBar::tryJoin({{"type", "post"}, {"words", "[*【赵云】]常山赵子龙在此，[%谁敢一战]？"}}); }
static void showGroups() { Director::get().running()->add(CShowQQGroup::createLayer("648301752", "https://example.org", "", true)); }
// The step passes only when the comment's x has fallen below 600, so it has to be on its way
// across the screen and not merely created.
static void showComment() { textBarrage::create(*qel::Logic, {.parent = Director::get().running(), .content = "[长坂坡]孙尚香:子龙将军威武！", .id = 1}); }
// The growth is the difference between the hero's values and those in lastAbility: power goes from
// 100 to 225, a gain of 125, and lead from 100 to 140, a gain of 40. The other abilities are left
// as a new CHeroInfo has them.
static void showGrowth() {
  data::CHeroInfo hero;
  // Sets both old values in one go; without them there would be nothing chosen here to compare the
  // new ones with.
  hero.lastAbility.viewPower = hero.lastAbility.viewLead = 100;
  hero.viewPower = 225;
  hero.viewLead = 140;
  CAbilityChanged::create(nullptr, 480, 320, hero);
}

// clang-format off
/// What all screens share, over the city.
static const Area widgets("widgets", {
    {"question", ask, isShown<CConfirmDialog>},
    {"toast", [] { close<CConfirmDialog>(); CSystemTips::create("铜币不足，请先征收税款"); }, isShown<CSystemTips>},
    {"hero", [] { close<CSystemTips>(); showHero(); }, isShown<CHeroModelNode>},
    {"collected", [] { close<CHeroModelNode>(); CGainItemsEffect::createSysEffect(*shown<CMainCityLayer>(), {430, 220}, CGainItemsEffect::Copper); }, {}, Stop::Strip},
    {"busy", [] { CLoadingAniLayer::tryCreate(); }, isShown<CLoadingAniLayer>},
    {"item", [] { CLoadingAniLayer::tryClose(); CItemInfoTips::createByEnt(nullptr, {500, 250}, 30010001, 12); }, isShown<CItemInfoTips>},
    {"god-equipment", [] { close<CItemInfoTips>(); CGoeItemInfoTips::createByEnt(nullptr, {500, 250}, 35101001, {}, false); }, isShown<CGoeItemInfoTips>},
    {"gained", [] { close<CGoeItemInfoTips>(); showGained(); }, isShown<CGetItemTips>},
    {"rules", [] { Director::get().running()->add(make<CHelp>("rule_sysbuilder")); }, isShown<CHelp>},
    {"input", [] { tap<CHelp>("ok_btn"); CInputPad::create({}); }, isShown<CInputPad>},
    {"power", [] { tap<CInputPad>("btn_cancel"); CPowerUpEffect::createTips(12345, 12890); }, isShown<CPowerUpEffect>},
    {"purchase", [] { CFastBuyLayer::create(kRenameCard); }, isShown<CFastBuyLayer>},
    {"keypad", taps<CFastBuyLayer>("numbkg"), isShown<CNumKeyboard>},
    {"small-keypad", [] { close<CNumKeyboard>(); close<CFastBuyLayer>(); Director::get().running()->add(CKeyBoardLayerNew::create(88, 9900, {})); }, isShown<CKeyBoardLayerNew>},
    {"buy-and-use", [] { close<CKeyBoardLayerNew>(); CFastBuyUseLayer::create(kRenameCard); }, isShown<CFastBuyUseLayer>},
    {"sources", [] { close<CFastBuyUseLayer>(); CItemFromDialog::create({.entId = 30010001}); }, isShown<CItemFromDialog>},
    {"groups", [] { close<CItemFromDialog>(); showGroups(); }, isShown<CShowQQGroup>},
    {"guild-notice", [] { close<CShowQQGroup>(); CGuildTips::createLayer("今晚八点攻打洛阳，诸位备好兵马！", "会长[刘玄德]修改于12月31日20:00"); }, isShown<CGuildTips>},
    {"broadcast", [] { close<CGuildTips>(); announce(); }, [] { return CScrollFloatBar::inst() && CScrollFloatBar::inst()->find("firework"); }},
    {"comment", [] { close<CScrollFloatBar>(); showComment(); }, [] { return shown<textBarrage>() && shown<textBarrage>()->position().x < 600; }},
    {"growth", [] { close<textBarrage>(); showGrowth(); }, isShown<CAbilityChanged>},
});
// clang-format on
}  // namespace walk
