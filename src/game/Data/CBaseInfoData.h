#pragma once
#include "game/Data/CastleBuilder.h"

namespace data {
/// The buildings in the automatic build queue.
struct CAutoBuildIdsEvent : Record<CAutoBuildIdsEvent> {
  IDS(casBuiList)
  void init() override { casBuiList.clear(); }
};

/// A friend whose builder may be hired.
struct Friend : Record<Friend> {
  INTS(userId, speed, userLv, employ)
  TEXTS(userName, icon)
};

/// The player's identity, levels, currencies, stamina, guild and campaign progress. Each fill keeps the header bar and
/// the resource displays current: "BaseInfoUpdate", and "ResChanged" {type, num0, num1} for each value that moved.
struct CBaseInfoData : Record<CBaseInfoData> {
  TEXTS(aid, userName, icon)
  INTS(userId, sex, countryId, casId, createDttm, serverStartTime)
  INTS(usrLv, vipLv, stepId, towerStageId, honor, nextLvHonor, prestige, firstRecharge, freeArmpieceStatus)
  INTS(maxSceneId_1, maxSceneId_2)  // the last stages passed of the normal and the elite campaign, chapter * 100 + stage
  INTS(cash, payPoint)              // ingots
  INTS(junGong, userGoldNum)        // silver, gold
  INTS(moneyNum, moneyProcNum, moneyCapacity, moneyLimit, moneyBuyNum, casMoney)        // copper; the last is yet to be collected
  INTS(bronzeNum, bronzeProcNum, bronzeCapacity, bronzeLimit, bronzeBuyNum, casBronze)  // wood
  INTS(casRes, resType)
  TEXTS(resInfo)
  INTS(hpPoint, hpPointLimit, actionPoint, actionLimit, actionPointTime)  // stamina, army orders
  INTS(casLv, rangeValue, nextLvRangeValue)                               // the city wall
  INTS(guildId, guildPost, fiefId, cityId, goldId)
  TEXTS(guildName)
  INTS(curexpPool, maxexpPool)
  INTS(iconBuffStatus, iconBuffTime, iconBuffId, iconItemId, iconItemEndTime)
  INTS(login, curTime, endTime, httpPort)  // `endTime` is when the next refresh is due
  INTS(autoBuild)
  One<CAutoBuildIdsEvent> autoEvent{this, "autoEvent"};
  Keyed<CastleBuilder> casBList{this, "casBList", "casBuilderId", Keyed<CastleBuilder>::kClear};
  Keyed<Friend> friends{this, "friends", "userId"};

  CBaseInfoData() { announces({10006, 10018, 10022, 10024, 10026, 10028, 10042, 10044, 10046, 10048, 10052, 10096, 10522}); }
  void onParsed(int msgId) override;

 private:
  Int savedUsrLv, savedCash, savedCoin, savedMucai, savedYinbi, savedGold, saved_hpPoint, saved_hpPointLimit;
};
}  // namespace data
