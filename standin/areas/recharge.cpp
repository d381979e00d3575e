// Real money and what it brings: ingots, cards, noble levels with their gifts and packs.
#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
constexpr int kMonthCard = 1;
constexpr int64_t kDay = 86400000;

Row levelRow(int64_t level) { return tables.takeConfig("config/Data/main/VipLv", level); }
/// How often a noble may buy copper or wood in a day.
int64_t purchasesOf(const Value& level) { return tables.takeConfig("config/Data/main/ResourceBuyVipConf", level).num("buyNum"); }

/// What a player has paid for, and what he has had for it.
struct Recharged {
  int64_t totalCash = 0, reward = 0, everyReward = 0, unfreeReward = 0;
  Value::List bought;
  Rows cards{"type"};
  bool asked = false;  // about payments, since the city opened
  std::map<std::string, std::string> orders;  // of payments that are asked about: the goods by the order
  Rows payments{"id"};  // under way: the product, when it is paid, and the message that tells so
  KEPT(totalCash, reward, everyReward, unfreeReward, bought, cards, asked, orders, payments)

  /// Who begins as a noble has paid for it.
  explicit Recharged(Player& me) : totalCash(levelRow(me.user["vipLv"].num()).num("needCash")) {}
  void renew() { everyReward = 0; }
};

Value nobleState(Player& me) {
  const auto& mine = me.of<Recharged>();
  return {{"vipLv", me.user["vipLv"]},
          {"totalCash", mine.totalCash},
          {"reward", mine.reward},
          {"everyReward", mine.everyReward},
          {"unfreeReward", mine.unfreeReward}};
}

Value cardList(Player& me) { return {{"cardList", me.of<Recharged>().cards.list()}}; }

/// The goods of that product id, whatever edition asks.
Row goodsOf(const std::string& product) {
  for (auto goods : tables.requireConfig("config/Data/rechargeconfand"))
    if (goods.text("productid1") == product || goods.text("productid1") + ".ios" == product) return goods;
  throw Refusal(1000);
}

/// A payment has gone through.
void credit(Player& me, const Row& goods) {
  auto& mine = me.of<Recharged>();
  const auto id = goods.num("rechargeId");
  const bool again = std::find(mine.bought.begin(), mine.bought.end(), id) != mine.bought.end();
  if (!again) mine.bought.push_back(id);
  me.gain(ent::yuanbao, goods.num("recharge") + (again ? goods.num("awardCash") : goods.num("firstCash")));
  mine.totalCash += goods.num("recharge");
  noteRecharge(me, goods.num("recharge"));
  const auto purchases = purchasesOf(me.user["vipLv"]);
  while (const auto next = levelRow(me.user["vipLv"].num() + 1)) {
    if (mine.totalCash < next.num("needCash")) break;
    raise(me.user, "vipLv", 1);
  }
  for (auto left : {"moneyBuyNum", "bronzeBuyNum"}) raise(me.user, left, purchasesOf(me.user["vipLv"]) - purchases);
  if (me.user["firstRecharge"].num() == 0) me.user.set("firstRecharge", 1);
  me.tell();
  me.push("VipEvent", nobleState(me));
  if (goods.num("rechargeType") != 2) return;
  Value card{{"type", id}, {"startTime", deviceTime()}};
  if (id == kMonthCard) card.set("endTime", deviceTime() + 30 * kDay);
  mine.cards.add(card);
  me.push("GetMoonCardDataRes", cardList(me));
}

/// It is paid a second later.
void begin(Player& me, const Value& product, const char* message) {
  goodsOf(product.text());
  me.of<Recharged>().payments.add({{"product", product}, {"time", deviceTime() + 1000}, {"message", message}});
}

/// Whether a card still pays today: the month's does on thirty days, which begin with the one on which it was bought.
bool pays(const Value& card) { return dayOf(card["gainTime"].num()) != dayNow() && (!card.has("endTime") || dayOf(card["endTime"].num()) > dayNow()); }

const Area recharge([] {
  atTime(&Recharged::payments, "time", [](Player& me, const Value& paid) {
    const Value payment = paid;
    me.of<Recharged>().payments.remove(payment["id"]);
    credit(me, goodsOf(payment["product"].text()));
    me.push(payment["message"].text());
  });
  atTime(&Recharged::cards, "endTime", [](Player& me, const Value& card) { me.of<Recharged>().cards.remove(Value(card["type"])); });
  atMidnight(&Recharged::renew);
  redPoint(Calls::Cards, [](Player& me) {
    const auto& cards = me.of<Recharged>().cards;
    return std::any_of(cards.begin(), cards.end(), [](auto& card) { return pays(card.second); });
  });
  on("GetRechargeView", [](Player& me, const Value&) { return Value{{"buyIdList", Value::list(me.of<Recharged>().bought)}}; });
  on("InitiateClientRecharge", [](Player& me, const Value& ask) {
    begin(me, ask["productId"], "RechargeCallBack");
    return Value{{"orderId", "order1"},           {"sign", "sign1"},          {"notifyUrl", "http://127.0.0.1/notify.htm"},
                 {"productId", ask["productId"]}, {"otherOrderId", "other1"}, {"createTs", "1"}};
  });
  on("InitiateQuickSdkReg", [](Player& me, const Value& ask) {
    begin(me, ask["productId"], "QuickSdkRechargeSuc");
    return Value{{"game_order", "order1"}};
  });
  on("InitiateWeiXinReg", [](Player& me, const Value& ask) {
    auto& orders = me.of<Recharged>().orders;
    const auto order = "order" + std::to_string(orders.size() + 1);
    orders[order] = goodsOf(ask["id"].text()).text("productid1");
    return Value{{"prepay_id", "prepay1"}, {"nonceStr", "nonce1"}, {"timeStamp", "1"}, {"package", "Sign=WXPay"}, {"sign", "sign1"}, {"orderId", order}};
  });
  on("SelectWeiXinReg", [](Player& me, const Value& ask) {
    auto& goods = me.of<Recharged>().orders[ask["orderId"].text()];
    if (!goods.empty()) credit(me, goodsOf(std::exchange(goods, "")));  // once
    return Value{{"info", {{"payType", 1}, {"trade_state", "SUCCESS"}}}};
  });
  on("SelectYsdkRecharge", [](Player& me, const Value&) {
    // The city asks first, for payments of an earlier run. Only the service knows what a later one paid: it counts as the smallest pack.
    if (!std::exchange(me.of<Recharged>().asked, true)) return Value{{"suc", 0}};
    credit(me, goodsOf("qel.goods3"));
    return Value{{"suc", 1}};
  });

  on("GetMoonCardData", [](Player& me, const Value&) {
    me.of<Recharged>().asked = false;
    return cardList(me);
  });
  on("GainMoonCardAward", [](Player& me, const Value& ask) {
    auto& card = me.of<Recharged>().cards[ask["rechargeId"]];
    if (!pays(card)) throw Refusal("今日已领取！");
    card.set("gainTime", deviceTime());
    me.gain(ent::yuanbao, tables.takeConfig("config/Data/rechargeconfand", ask["rechargeId"]).num("dailyCash"));
    me.push("GetMoonCardDataRes", cardList(me));
    return Value();
  });
  on("GainFirstRechargeAward", [](Player& me, const Value&) {
    if (me.user["firstRecharge"].num() != 1) throw Refusal(1000);
    me.user.set("firstRecharge", 2);
    me.open(tables.getSysParaValue("FIRST_RECHARGE_AWARD_ID").num());
  });

  on("GetVipView", [](Player& me, const Value&) { return Value{{"vipinfo", nobleState(me)}}; });
  on("BuyVipReward", [](Player& me, const Value& ask) {
    auto& mine = me.of<Recharged>();
    const auto type = ask["type"].num(), level = ask["vipLv"].num();
    const Row row = levelRow(level);
    const auto bit = row ? int64_t{1} << (level - 1) : 0;
    auto& had = type == 0 ? mine.reward : type == 1 ? mine.everyReward : mine.unfreeReward;
    if (!row || had & bit || level > me.user["vipLv"].num()) throw Refusal("贵族等级不足，或已领取！");
    if (type > 0) me.pay(ent::yuanbao, type == 1 ? row.num("everyDropCost") : row.num("dropCost"));
    me.open(type == 0 ? row.num("dropId") : type == 1 ? row.num("everyDropId") : row.num("unfreeDropId"));
    had |= bit;
    return Value{{"type", type}, {"sts", had}};
  });
});
}  // namespace

int64_t tokensADay(const Player& me) { return me.user["vipLv"].num() < 7 ? 1 : 10; }
