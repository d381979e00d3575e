/*
 * Keeps the friend lists and mirrors friendList into config after each fill.
 */
#include "game/Data/CFriendData.h"

namespace data {
CFriendData::CFriendData() {
  announces({10176, 10178, 10180, 10182, 10184, 10186, 10188, 10190, 10192, 10194, 10196, 10198, 10200,
             10202, 10204, 10206, 10208, 10210, 10212, 10214, 10226, 10228, 10232, 10234, 10236, 10272});
}

void CFriendData::onParsed(int) {
  // Rebuilt from nothing, so a friend gone from friendList goes here too.
  config.friendList.clear();
  for (auto& user : friendList) config.friendList[user->userId] = user;
}

void CFriendData::myparse(const Value& body, int msgId) {
  const auto anew = [](auto& list, bool& listParsed) {
    list.clear();
    listParsed = true;
  };
  // These four numbers start their list afresh; others leave existing entries for parse to add to.
  if (msgId == 10176) anew(friendList, friendParsed);
  if (msgId == 10178) anew(blackList, blackParsed);
  if (msgId == 10180) anew(applerList, applyParsed);
  if (msgId == 10212) anew(recommendUserList, recommendParsed);
  // Comes last, so slots of msgId already find the flag set.
  parse(body, msgId);
}
}  // namespace data
