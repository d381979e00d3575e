/*
 * Records private chat partners in the data cache, with the user's name as the key. Private lines
 * by others pass noteChatPartner and reach insertChatRecently, which stores the partner's record
 * and then moves the name to the end of the list.
 */
#include "game/Logic/ChatPartners.h"

#include <algorithm>

#include "game/Data/CDataCenter.h"

namespace qel {
void insertChatRecently(const Value& from) {
  if (from.has("fromUserId") && from["fromUserId"].num() == 0) return;  // the system
  Value partner = Value::table();
  // The first source field wins if both are there; with neither, the field stays out of the
  // record.
  const auto take = [&](const char* field, const char* first, const char* second) {
    const char* given = from.has(first) ? first : second;
    if (from.has(given)) partner.set(field, from[given]);
  };
  take("userId", "fromUserId", "userId");
  take("userName", "fromUserName", "userName");
  take("icon", "icon", "icon");
  take("sex", "sex", "sex");
  take("country", "country", "countryId");
  take("vip", "vip", "vipLv");
  const std::string name = partner["userName"].text();
  if (name.empty()) return;

  auto& cache = dataCenter->cache();
  cache.update("ChatRecently", partner, name);
  Value::List names = cache.select("ChatRecently").items();
  // With A, B, C known, a line from A leaves B, C, A, so each name stands there once.
  std::erase_if(names, [&](auto& known) { return known.text() == name; });
  names.push_back(name);
  cache.update("ChatRecently", Value::list(names));
}

void noteChatPartner(const Value& line) {
  const int64_t userId = line["fromUserId"].num();
  const std::string userName = line["fromUserName"].text();
  if (line["channelType"].text() != "private" || (!userId && userName.empty())) return;
  if (!dataCenter->isThisMe(userId, userName)) insertChatRecently(line);
}
}  // namespace qel
