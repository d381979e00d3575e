#include "game/Data/CUnionData.h"

namespace data {
void CUnionData::myparse(const Value& body, int msgId) {
  if (msgId == 10540) {
    if (const auto officeId = body["officeId"].num()) {
      const auto office = userOfficeList.make(officeId);
      const bool vacant = body["userId"].num() <= 0;
      if (!vacant || !office->parsed) office->fill(body, 0);  // a vacant office keeps its last holder's name and picture
      if (vacant) office->userId.reset();
    }
    return trigger(msgId, body);
  }
  if (msgId == 10534) forget({&guildPosts, &users, &guilds});
  if (msgId == 10552) users.clear();
  parse(body, msgId);
}
}  // namespace data
