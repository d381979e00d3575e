/*
 * Turns one purchase into the field names, units and value types that the payment service of the
 * given channel reads. Shared values are taken once from the server's reply and the goods' row, a
 * chain of comparisons picks one layout, and a last pass leaves out fields without a value. UC_SDK
 * and YULE_SDK also put the role into the order, so for them the player's data must be loaded
 * before the call.
 */
#include "game/SDK/Orders.h"

#include "BuildConfig.h"
#include "engine/Format.h"
#include "engine/Settings.h"
#include "game/SDK/Player.h"

namespace qel::sdk {
Value orderFor(const std::string& channel, const Value& reply, const Row& goods, const Value& last) {
  using namespace qel::APP_CHANNEL;
  // `sign` and `notifyUrl` come ready-made from the server and are only passed on. The `orderId`
  // is how the server finds the purchase again, so each layout has to carry it or its counterpart
  // `otherOrderId`.
  const Value name = goods["name"], orderId = reply["orderId"], notifyUrl = reply["notifyUrl"], sign = reply["sign"];
  // Services differ in the unit they count in: a `money` of 6 is 6 as `yuan` and 600 as `fen`. For
  // the GARZO and TW channels the same column holds hundredths, so 499 there goes out as 4.99.
  const int64_t yuan = goods.num("money"), fen = yuan * 100;
  const std::string yuanText = std::to_string(yuan);
  // Folds the comparisons with ||, so that one branch can serve several channels, as the GARZO and
  // TW one does.
  const auto is = [&](auto&... ids) { return ((channel == ids) || ...); };

  Value order;
  // Type matters as much as name: `price` is a number in fen here, but the text "6.00" for
  // HUAWEI_SDK. This layout takes the reply's `otherOrderId` instead of `orderId`, and the
  // signature travels as `accessKey`.
  if (is(VIVO_SDK)) order = {{"transNo", reply["otherOrderId"]}, {"accessKey", sign}, {"productName", name}, {"productDes", name}, {"price", fen}};
  else if (is(OPPO_SDK))
    order = {{"orderId", orderId}, {"attach", ""}, {"amount", fen}, {"ProductName", name}, {"ProductDesc", name}, {"CallbackUrl", notifyUrl}};
  else if (is(HUAWEI_SDK))
    order = {{"requestId", orderId},
             {"sign", sign},
             {"productName", name},
             {"productDesc", name},
             {"cpName", Settings::text("company")},
             {"price", format("%.2f", double(yuan))},
             {"notifyUrl", notifyUrl}};
  else if (is(UC_SDK)) {
    // Made inside the branch because the constructor reads the player's data, which the other
    // layouts don't need.
    const Player me;
    // Holds two sets of fields side by side: `Amount` is a number and `amount` a text, both in
    // yuan, and the order id and the callback address appear in each set.
    order = {
        {"CustomInfo", ""},
        {"RoleId", std::to_string(me.userId)},
        {"RoleName", me.userName},
        {"Grade", std::to_string(me.usrLv)},
        {"TransactionNumCP", orderId},
        {"Amount", yuan},
        {"NotifyUrl", notifyUrl},
        {"customInfo", ""},
        {"cpOrderId", orderId},
        {"amount", yuanText},
        {"accoundId", reply["ext"]},
        {"notifyUrl", notifyUrl},
        {"signType", "MD5"},
        {"sign", sign}};
  } else if (is(HYSDK))
    order = {{"Amount", fen},          {"Exchange", 10},  {"ProductId", goods["productid1"]}, {"ProductName", name}, {"CallBackUrl", notifyUrl},
             {"GameOrderId", orderId}, {"AppExtInfo", ""}};
  else if (is(XIAOMI_SDK)) order = {{"CpOrderId", orderId}, {"CpUserInfo", notifyUrl}, {"MiBi", yuan}};
  else if (is(MEIZU_SDK))
    order = {{"UserUid", last["uid"].toText()},
             {"OrderId", orderId},
             {"ProductId", reply["productId"]},
             {"ProductUnit", "个"},
             {"BuyCount", 1},
             {"ProductSubject", "购买1个" + name.text()},
             {"ProductBody", name},
             {"PerPrice", yuanText},
             {"OrderAmount", yuanText},
             {"CreateTime", reply["createTs"]},
             {"CpUserInfo", notifyUrl},
             {"Sign", sign}};
  else if (is(BAIDU_SDK)) order = {{"OrderId", orderId}, {"ProductName", name}, {"TotalPriceCent", fen}, {"Ratio", 10}, {"ExtInfo", notifyUrl}};
  else if (is(DOVAN_SDK)) order = {{"gameOrderId", orderId}, {"price", std::to_string(fen)}, {"extInfo", notifyUrl}, {"title", name}, {"desc", name}};
  else if (is(GARZO_ANDROID, TW_ANDROID, GARZO_IOS, TW_IOS))  // whose prices are in hundredths
    order = {{"productId", reply["productId"]}, {"buyNum", 1}, {"realPrice", double(yuan) / 100}, {"productName", name}, {"extInfo", orderId},
             {"notifyUrl", notifyUrl}};
  else if (is(ORVIK_360))
    order = {{"amount", fen},        {"productName", name},  {"productId", reply["productId"]}, {"notifyUrl", notifyUrl}, {"count", 1}, {"exchangeRate", 10},
             {"cpOrderId", orderId}, {"yuanbaoName", "元宝"}};
  else if (is(ORVIK_IAPPPAY))
    order = {{"price", yuan}, {"CpOrderId", orderId}, {"transId", reply["otherOrderId"]}, {"NotifyUrl", notifyUrl}, {"UserData", reply["productId"]}};
  else if (is(COOLPAD_SDK))
    order = {{"price", fen}, {"cpOrder", orderId}, {"productName", name}, {"productNumber", goods["coolpadPayid"]}, {"cpPrivate", notifyUrl}};
  else if (is(LENOVO_SDK))
    order = {{"price", fen}, {"cpOrderId", orderId}, {"waresid", goods["lenovoPayid"]}, {"notifyurl", notifyUrl}, {"cpprivate", notifyUrl}};
  else if (is(JINLI_SDK)) order = {{"cpOrderId", orderId}, {"submitTime", reply["ext"]}};
  else if (is(SHAREPAY_SDK)) {
    const std::string ext = reply["ext"].text();
    // With `ext` "a7" and order 15 the id becomes "a7,15"; without `ext` it is plain "15", with no
    // comma in front.
    order = {{"orderId", ext.empty() ? orderId.text() : ext + "," + orderId.text()}, {"money", fen}, {"productName", name}, {"desc", name}, {"sign", sign}};
  } else if (is(YULE_SDK)) {
    // Here `roleId` stays a number, while UC_SDK gets it as text. The order id and the callback
    // address share `attach`, split by a comma.
    const Player me;
    order = {{"roleId", me.userId}, {"money", yuan},       {"serverId", me.serverIdOr("0")},
             {"productName", name}, {"productDesc", name}, {"attach", orderId.text() + "," + notifyUrl.text()}};
  }
  // What the reply lacks stays absent.
  Value given = Value::table();
  // A XIAOMI_SDK order whose reply has no `notifyUrl`, for example, comes out with just
  // `CpOrderId` and `MiBi`.
  for (auto& field : order.fields())
    if (!field.value.isNothing()) given.set(field.name.text(), field.value);
  return given;
}
}  // namespace qel::sdk
