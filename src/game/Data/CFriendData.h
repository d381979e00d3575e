#pragma once
#include "game/Data/CData.h"

namespace data {
/// A player in the lists of friends.
struct CUserInfo : Record<CUserInfo> {
  INTS(userId, userLevel, countryId, vipLevel, powerNum, towerNum, lastLoginTime)
  INTS(isGift)  // 1 once sent stamina today; of the player himself: his bottle, 0 to 30, and -1 once drunk today
  TEXTS(userName, icon, guildName)
  void init() override { forget(); }
};

/// Friends, blocked players, applicants and recommended players, and the player looked up last.
struct CFriendData : Record<CFriendData> {
  INTS(friendNum, maxFriendNum)
  ListOf<CUserInfo> friendList{this, "friendList"}, blackList{this, "blackList"};
  ListOf<CUserInfo> applerList{this, "applerList"}, recommendUserList{this, "recommendUserList"};
  One<CUserInfo> userInfo{this, "userInfo"};
  INTS(guildId, isBlack, isFriend, targetUserId)  // of the last reply that told them
  TEXTS(selfSignature, userName)
  bool friendParsed = false, blackParsed = false, applyParsed = false, recommendParsed = false;
  struct {
    std::map<int64_t, std::shared_ptr<CUserInfo>> friendList;  // by user id
  } config;

  CFriendData();
  void onParsed(int msgId) override;
  /// Takes one of the four lists over; an empty one isn't in the body.
  void myparse(const Value& body, int msgId);
};
}  // namespace data
