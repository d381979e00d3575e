/*
 * Runs four shops in one window, told apart by the table of shops and the index shown_. choose
 * switches the shop, redraws from what is held and asks the server; answers and data events come
 * back through refreshUI, which fills the panel of the shown shop and slots_. A press on a slot
 * opens a CBuyConfirm, whose callback sends the purchase. Positions in slots_ must match those in
 * goods(), because a press is resolved by index.
 */
#include "game/Ui/Shop/CMysteryShop.h"

#include <algorithm>

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/Comm/Prices.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"
#include "layouts/parts/heroGoods.h"

namespace qel::ui {
namespace ent = config::EntityName;

static const AtStart built([] { addScreen("MysteryShop", plain<CMysteryShop>); });

// The order is that of the tab buttons in choose and OnBtnClick, which use the same index. The
// hero-soul shop has neither refresh prices nor a notice: refreshList mustn't be called for it,
// and onSecond checks for the notice.
const CMysteryShop::Shop CMysteryShop::shops[4] = {
    {HeroSoulShop, "wuhun", "GetShopItemView", "BuyShopIem", "FreashShopIems", nullptr, nullptr},
    {SilverShop, "yinbi", "GetSilverShopView", "buySiverItem", "RefreshSilverShop", "SILVER_SHOP_FRESH_CASH", "银币商店已刷新"},
    {GoldMineShop, "gold", "GetGoldMineShopView", "BuyGoldMineItem", "RefreshGoldMineShop", "GOLDMINE_SHOP_FRESH_CASH", "金矿商店已刷新"},
    {NobleShop, "vip", "GetVipShopView", "buyVipItem", "RefreshVipShop", "VIP_SHOP_FRESH_CASH", "贵族商店已刷新"}};

namespace {
bool nobleShopIsOpen() { return KingData->BaseInfoData->vipLv >= dataCenter->takeConfigSysParam("VIP_SHOP_NEED_VIP").num("paraValue"); }

/// The body that the hero-soul shop's requests have; the others need none.
Value bodyFor(int64_t shopId) { return shopId == HeroSoulShop ? Value{{"shopId", shopId}} : Value::table(); }

bool isWholeHero(const data::CShopGoods& goods) { return !goods.picPath.empty(); }

// A picture path marks a whole hero, which is looked up among the team's heroes; other goods are
// looked up as chips.
bool inTeam(const data::CShopGoods& goods) {
  const int64_t id = goods.row.num("itemId");
  return isWholeHero(goods) ? KingData->heroSets->checkSoulInTroopByEntId(id) : KingData->heroSets->checkChipInTroopByEntId(id);
}

GoodsView viewOf(int64_t shopId, const data::CShopGoods& goods) {
  const auto cost = SlotCost::of(shopId, goods);
  // A status that wasn't given counts as sold, just like one other than 0.
  return {.entId = goods.row.num("itemId"),
          .count = goods.row.num("itemNum"),
          .currency = cost.icon(),
          .price = std::to_string(cost.price),
          .payable = cost.enough(),
          .sold = !goods.status.given() || goods.status != 0,
          .inTeam = inTeam(goods)};
}

/// How many reset items the player has, and how many a reset takes.
int64_t resetItems() { return KingData->BagData->getItemNumByEntId(ent::goumailing); }
// At least 1, so that a parameter of 0 doesn't make the reset button usable with no items.
int64_t resetCost() { return std::max<int64_t>(dataCenter->takeConfigSysParam("MYSTICSHOP_ITEM_CONSUME_NUM").num("paraValue"), 1); }

const data::CMysteryShop& heroSoulShop() { return *ModelData->MysteryShopData->shop; }
}  // namespace

CMysteryShop::CMysteryShop(const Value& args) {
  // The arguments are either one flag or a list of flag and tab: a list of true and "gold" opens
  // the gold mine shop and leaves the top bar's panels alone. An unknown tab name leaves shown_ as
  // it was.
  const bool resources = (args.isList() ? args.at(0) : args).truthy();
  const std::string tab = args.isList() ? args.at(1).text() : "";
  for (size_t i = 0; i < 4; i++)
    if (shops[i].tab == tab) shown_ = i;
  for (const char* part : {"topPanel", "top_right_Panel"})
    if (Node* node = topBar() && !resources ? topBar()->find(part) : nullptr) node->setVisible(false);
  // Stays hidden until the first answer in askView.
  ui.bkgPanel->setVisible(false);
  registerCmd("BuyResourceRes", [this] { refreshUI(); });
  for (auto event : {"BaseInfoUpdate", "BagDataUpdate"}) listen(event, [this] { refreshUI(); });
  counter([this] { onSecond(); }, CUpdater::framePerSec());
}

void CMysteryShop::enter() {
  // The tab of the noble shop is hidden while that shop is closed, so a call that names it lands
  // in the first one.
  if (shops[shown_].id == NobleShop && !nobleShopIsOpen()) shown_ = 0;
  // The counts of souls and reset items come from the bag, so it is fetched if that hasn't
  // happened yet.
  if (!KingData->BagData->parsed) sendProtocol("GetTreasuryList", Value::table(), [this] { refreshUI(); });
  choose(shown_);
}

void CMysteryShop::popActionCallBack() { guide::done(); }

void CMysteryShop::choose(size_t shop) {
  const auto& tabs = ui.bkgPanel.tagPanel;
  // Set before the redraw and the request, as both go by it.
  shown_ = shop;
  chooseTab(std::array<Ref<Button>, 4>{tabs.btn_1_wuhun, tabs.btn_2_yinbi, tabs.btn_3_gold, tabs.btn_3_VIP}, shop);
  refreshUI();
  askView();
}

void CMysteryShop::askView() {
  // The next midnight is noted with each request. Once it has passed, onSecond asks again, and the
  // new mark keeps it from asking every second.
  midnight_ = GameTime().midnight();
  sendProtocol(shops[shown_].view, bodyFor(shops[shown_].id), [this] {
    ui.bkgPanel->setVisible(true);
    refreshUI();
  });
}

/// What the shown shop offers; nothing before its first answer.
const std::vector<data::CShopGoods>& CMysteryShop::goods() const {
  static const std::vector<data::CShopGoods> none;
  const auto& lists = *ModelData->MysteryShopData;
  if (shops[shown_].id == HeroSoulShop) return heroSoulShop().config.shopItemList;
  // Three shops share one list, which carries the id of the shop it was filled for. Until the
  // answer for the shown shop is in, the list may belong to another one and counts as empty.
  return lists.shopId == shops[shown_].id ? lists.config.shopItemList : none;
}

void CMysteryShop::refreshUI() {
  auto& panel = ui.bkgPanel;
  const auto& king = *KingData->BaseInfoData;
  const int64_t souls = KingData->BagData->getItemNumByEntId(ent::jianghun), shop = shops[shown_].id;
  panel.tagPanel.btn_3_VIP->setVisible(nobleShopIsOpen());
  panel.Panel_1_wuhun->setVisible(shop == HeroSoulShop);
  panel.Panel_2_yinbi->setVisible(shop == SilverShop);
  panel.Panel_3_gold->setVisible(shop == GoldMineShop);
  panel.Panel_3_VIP->setVisible(shop == NobleShop);
  panel.Panel_1_wuhun.money_wuhun.num->setText(std::to_string(souls));
  // The functions below fill this anew, in the order of goods().
  slots_.clear();
  if (shop == HeroSoulShop) refreshHeroSouls();
  if (shop == SilverShop) refreshList(panel.Panel_2_yinbi, silver_, "comm_resource_yinbi.png", king.junGong);
  if (shop == GoldMineShop) refreshList(panel.Panel_3_gold, gold_, "comm_resource_gold.png", king.userGoldNum);
  if (shop == NobleShop) refreshList(panel.Panel_3_VIP, noble_, "comm_resource_wuhun.png", souls);
  // A question about goods that are no longer there goes.
  const auto asked = [&](auto& one) { return confirm_->isAbout(one) && one.pos == confirm_->pos(); };
  if (confirm_ && std::none_of(goods().begin(), goods().end(), asked)) confirm_->remove();
}

void CMysteryShop::refreshHeroSouls() {
  auto& panel = ui.bkgPanel.Panel_1_wuhun;
  // Full luck swaps the grid of eight for the panel of four special goods.
  const bool special = heroSoulShop().isFullLuck.given() && heroSoulShop().isFullLuck != 0;
  panel.goods_Panel->setVisible(!special);
  panel.blessfull_Panel->setVisible(special);
  if (special) {
    refreshSpecial();
  } else {
    auto& grid = panel.goods_Panel;
    for (int i = 1; i <= 8; i++) {
      auto& cell = grid.goods(i);
      // With 6 goods, cells 7 and 8 are hidden and slots_ gets 6 entries.
      cell->setVisible(size_t(i) <= goods().size());
      if (!cell->visible()) continue;
      showGoods(cell, viewOf(HeroSoulShop, goods()[size_t(i - 1)]));
      slots_.push_back(cell);
    }
  }
  refreshBlessing();
  refreshCoolDown();
}

/// Two whole heroes, then two items.
void CMysteryShop::refreshSpecial() {
  auto& panel = ui.bkgPanel.Panel_1_wuhun.blessfull_Panel;
  const auto at = [&](size_t i) { return i < goods().size() ? &goods()[i] : nullptr; };
  const auto showHero = [&](const config::parts::heroGoods& cell, const data::CShopGoods* goods) {
    cell->setVisible(goods);
    // Added even when there are no goods for it, so that the cells after it keep their index;
    // askToBuy turns down an index beyond the list.
    slots_.push_back(cell);
    if (!goods) return;
    const auto view = viewOf(HeroSoulShop, *goods);
    cell.hero->setPicture(resHelper->getHeroCardIcon(view.entId));
    cell.bkg->setPicture(resHelper->getHeroKaPaiBkgIconByEvaluate(goods->color));
    cell.name->setText(goods->itemName);
    cell.name->setTextColor(resHelper->getFontRgbByEvaluate(goods->color));
    cell.infobkg.pic->setPicture(view.currency);
    cell.infobkg.price->setText(view.price);
    cell.infobkg.price->setTextColor(view.payable ? config::Color::white : config::Color::red);
    cell.isINteam->setVisible(view.inTeam);
    cell.sold->setVisible(view.sold);
    cell->setTouchEnabled(!view.sold);
  };
  showHero(panel.goods_orange, at(0));
  showHero(panel.goods_purple, at(1));
  const auto showItem = [&](const GoodsCell& cell, const data::CShopGoods* goods) {
    cell->setVisible(goods);
    slots_.push_back(cell);
    if (goods) showGoods(cell, viewOf(HeroSoulShop, *goods));
  };
  showItem(panel.goods_gold_Panel.gold1, at(2));
  showItem(panel.goods_gold_Panel.gold2, at(3));
}

void CMysteryShop::refreshList(Panel& panel, Rows<Panel::goodsListCell_t>& columns, const std::string& currency, int64_t held) {
  const Shop& shop = shops[shown_];
  fillPairs(columns, goods().size(), [&](const GoodsCell& cell, size_t i) {
    auto view = viewOf(shop.id, goods()[i]);
    // The discount goes by how often these goods were bought; the noble shop shows none.
    if (shop.id != NobleShop) view.discount = nextPrice(goods()[i].row.ids("discount"), purchasesOf(goods()[i]));
    showGoods(cell, view);
    slots_.push_back(cell);
  });
  showMore(*panel.goodsList, *panel.left_arrow, *panel.right_arrow);
  panel.money.pic->setPicture(currency);
  panel.money.num->setText(std::to_string(held));

  const auto prices = dataCenter->takeConfigSysParam(shop.refreshPrices).ids("paraValue");
  // The zeros in the price list are the free refreshes. With prices 0, 0, 20, 50 and one refresh
  // done, 1 is still free; after the second, the cost is shown instead.
  const int64_t done = ModelData->MysteryShopData->refreshNum, free = std::count(prices.begin(), prices.end(), 0) - done;
  panel.CDtime.CD->setVisible(free > 0);
  panel.CDtime.CD.time->setText(std::to_string(free));
  panel.CDtime.cost->setVisible(free <= 0);
  panel.CDtime.cost.num->setText(std::to_string(nextPrice(prices, done)));
}

void CMysteryShop::refreshBlessing() {
  auto& panel = ui.bkgPanel.Panel_1_wuhun.blessPanel_1_wuhun;
  const int64_t luck = heroSoulShop().luck, most = Tools->takeConfig("config/Data/goods/mysticshop", HeroSoulShop).num("luckMax");
  const auto market = dataCenter->takeBuildingByEnt(ent::heishi);
  const auto& levels = Tools->requireConfig("config/Data/goods/mysticshoplucktmp");
  // Without the building level 1 is taken, and a level beyond the table takes its last row: 12 in
  // a table of 10 gives 10.
  const int64_t level = std::clamp<int64_t>(market ? int64_t(market->level) : 1, 1, int64_t(levels.size()));
  panel.blessPanel.lv->setText(levels[level].text("luckLv") + "级");
  panel.loadingBarBkg.LoadingBar->setPercent(percentOf(double(luck), double(most)));
  const bool full = luck >= most;
  panel.blessPanel.heart_full->setVisible(full);
  panel.blessPanel.heart_unfull->setVisible(!full);
  setEffect(*panel.loadingBarBkg, full, "effect_plist/ShenMiShangDian", "tiaozhuang", 0.6f);
  setEffect(*panel.blessPanel.heart_full, full, "effect_plist/ShenMiShangDian", "xinxing");
}

/// Each refresh adds to a cool-down; beyond a limit that grows with the noble level the player waits, or resets it.
void CMysteryShop::refreshCoolDown() {
  auto& panel = ui.bkgPanel.Panel_1_wuhun.CDtime_wuhun;
  // From milliseconds to seconds, to be compared with the limit below.
  const double left = double(Tools->getDuringTime(heroSoulShop().cd)) / 1000;
  const auto limits = Tools->takeConfig("config/Data/goods/mysticshop", HeroSoulShop).groups("vipMaxCD");
  // A noble level beyond the list takes the last group: level 9 with 6 groups uses index 5. The
  // empty list is dealt with first, as its size less 1 would wrap around.
  const size_t level = std::min(size_t(KingData->BaseInfoData->vipLv), limits.empty() ? 0 : limits.size() - 1);
  // The second number of a group is in minutes: 10 gives 600 seconds. Without it the limit is 0.
  const double most = limits.empty() || limits[level].size() < 2 ? 0 : 60 * limits[level][1].real();
  // Whole seconds count: with a limit of 600, 600.9 left still allows a refresh and 601 doesn't.
  const bool over = std::floor(left) > most;
  panel.CD->setVisible(left > 0);
  panel.CD.time->setText(Tools->toTimeHMS(left).text);
  panel.CD.time->setTextColor(over ? config::Color::red : ::Color{255, 252, 0});
  // One of the two buttons stands there at a time: refresh below the limit, reset beyond it.
  panel.btn_renovate->setVisible(!over);
  panel.btn_resetting->setVisible(over);
  setUsable(*panel.btn_resetting, resetItems() >= resetCost(), "danger");
  panel.btn_resetting.num->setText("(" + std::to_string(resetItems()) + "/" + std::to_string(resetCost()) + ")");
}

void CMysteryShop::onSecond() {
  if (!ui.bkgPanel->visible()) return;
  // Redrawn by the second, so that the time runs down and the refresh button comes back by itself.
  refreshCoolDown();
  if (Tools->getTime() < midnight_) return;
  if (shops[shown_].renewed) CSystemTips::create(shops[shown_].renewed);
  askView();
}

void CMysteryShop::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  const Ref<Button> tabs[] = {panel.tagPanel.btn_1_wuhun, panel.tagPanel.btn_2_yinbi, panel.tagPanel.btn_3_gold, panel.tagPanel.btn_3_VIP};
  for (size_t i = 0; i < 4; i++) {
    if (!(tabs[i] == &sender)) continue;
    choose(i);
    // Of the four tabs, these two move the guide on.
    if (shops[i].id == SilverShop || shops[i].id == GoldMineShop) guide::done();
    return;
  }
  // Slots are looked up before the other buttons and end the search, so a press on goods can't
  // reach the refresh at the bottom.
  for (size_t i = 0; i < slots_.size(); i++)
    if (slots_[i] == &sender) return askToBuy(int(i));
  auto& souls = panel.Panel_1_wuhun;
  // The chain ends in a refresh for whatever wasn't matched before, which is how the refresh
  // buttons of the four shops get there. A new button has to be handled above that.
  if (souls.blessPanel_1_wuhun.btn_help == &sender) add(make<CHelp>("rule_mysticshop"));
  else if (souls.CDtime_wuhun.btn_resetting == &sender) pay(sender, "RestCD", bodyFor(HeroSoulShop), [this] { refreshUI(); });
  else if (souls.CDtime_wuhun.btn_renovate == &sender && souls.blessfull_Panel->visible())
    CConfirmDialog::create({.text = "继续刷新将返回武将碎片购买界面，是否确认刷新？", .callback = [this](bool yes) {
      if (yes) renew();
    }, .parent = this});
  else renew();
}

void CMysteryShop::askToBuy(int slot) {
  // One question at a time; a slot without goods is passed over.
  if (confirm_ || size_t(slot) >= goods().size()) return;
  const auto& one = goods()[size_t(slot)];
  // The position is copied into the callback, because the list that one refers to can change while
  // the question is open.
  confirm_ = add(make<CBuyConfirm>(one, shops[shown_].id, [this, pos = one.pos] { buy(pos); }));
}

/// No slot and no refresh until the answer: until then nobody knows what lies there and what it costs.
void CMysteryShop::buy(int pos) {
  Value body = bodyFor(shops[shown_].id);
  // This is the position that the goods carry, not their index in the list.
  body.set("pos", pos);
  // The shop is captured with the request, since another tab may be shown by the time the answer
  // comes. In the noble shop the error for too few souls opens a dialog about where to get them.
  pay(payButtons(), shops[shown_].buy, body, MessageHandler([this] { refreshUI(); }, [shop = shops[shown_].id](const CSockMessage& reply) {
    constexpr int64_t kTooFewSouls = 1146;
    if (shop == NobleShop && reply.body["errCode"].num() == kTooFewSouls) CItemFromDialog::create({.entId = ent::jianghun, .from = "CMysteryShop"});
  }));
}

void CMysteryShop::renew() {
  pay(payButtons(), shops[shown_].refresh, bodyFor(shops[shown_].id), [this] { refreshUI(); });
}

std::vector<Ref<Button>> CMysteryShop::payButtons() const {
  auto& panel = ui.bkgPanel;
  // A copy of the slots, to which the refresh buttons of all four shops are added, hidden ones
  // included; slots_ itself must hold nothing but goods.
  auto all = slots_;
  all.insert(all.end(), {panel.Panel_1_wuhun.CDtime_wuhun.btn_renovate, panel.Panel_2_yinbi.CDtime.btn_renovate, panel.Panel_3_gold.CDtime.btn_renovate,
                         panel.Panel_3_VIP.CDtime.btn_renovate});
  return all;
}
}  // namespace qel::ui
