/*
 * Takes a snapshot of an item's prices, today's purchases and daily limit from the data center,
 * then answers from that copy how many may be bought and at what cost, so a purchase calls for a
 * new one.
 */
#include "game/Ui/Comm/ShopOffer.h"

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
ShopOffer ShopOffer::of(int64_t entId) {
  const auto times = dataCenter->takeShopItemBuyTimes(entId);
  return {entId, dataCenter->takeShopId(entId), dataCenter->takeShopItemPrices(entId), times.bought, times.max};
}

ShopOffer ShopOffer::ofEntry(const Row& entry) {
  const auto times = dataCenter->buyTimesOf(entry);
  return {entry.num("itemId"), entry.num("id"), entry.ids("prices"), times.bought, times.max};
}

std::optional<int64_t> ShopOffer::left() const { return maxNum ? std::optional(std::max<int64_t>(*maxNum - hasBuy, 0)) : std::nullopt; }

std::string ShopOffer::limitText() const {
  if (!maxNum) return "不限购";
  return *left() > 0 ? format("今日还可购买%d个", int(*left())) : "今日购买次数已达上限";
}

// With several prices, `hasBuy` picks the first that counts: prices {10, 20, 30}, one bought and
// two wanted give 20 + 30 = 50.
std::optional<int64_t> ShopOffer::cost(int64_t count) const {
  if (prices.size() == 1) return prices[0] * count;
  std::optional<int64_t> sum;
  for (int64_t i = hasBuy; i < hasBuy + count && i < int64_t(prices.size()); i++) sum = sum.value_or(0) + prices[size_t(i)];
  return sum;
}

bool ShopOffer::mayBuy(int64_t count) const {
  const auto price = cost(count);
  // A missing price is tested first, because the next test dereferences it.
  const char* reason = !price ? "今日购买次数已达上限!" : *price > KingData->BaseInfoData->cash ? "您的元宝不足!" : count < 1 ? "请输入正确的数字!" : nullptr;
  if (reason) CSystemTips::create(reason);
  return !reason;
}
}  // namespace qel::ui
