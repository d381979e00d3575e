/*
 * Adds a purchase (10066) to the count of its entry and leaves other messages to the common parse.
 */
#include "game/Data/CShopData.h"

namespace data {
void CShopData::parse(const Value& body, int msgId) {
  if (msgId != 10066) return CData::parse(body, msgId);
  if (const auto shopId = body["shopId"].num()) {
    const auto item = items.make(shopId);
    item->shopId = shopId;
    item->num += body["num"].num();
  }
  trigger(msgId, body);
}
}  // namespace data
