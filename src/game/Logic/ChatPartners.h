#pragma once
#include "engine/Value.h"

/// With whom the player chatted in private: the data cache's "ChatRecently" has their names in order, the latest last, and
/// a record {`userId`, `userName`, `icon`, `sex`, `country`, `vip`} under each name.
namespace qel {
/// Makes the sender of a chat line, or the user of a record, the latest partner.
void insertChatRecently(const Value& from);
/// Does so for a private line that somebody else wrote.
void noteChatPartner(const Value& line);
}  // namespace qel
