#pragma once
#include <map>
#include <string>

#include "game/Data/CData.h"

/// What the server tells by itself, kept for screens, and the requests that fetch the player's state. Screens read the
/// fields, and write them back once the player has seen or done something.
class ServerNotices {
 public:
  // Timed activities, as the server last told: 1 and 2 are red points.
  data::Int levelAwardStatus, growAwardStatus, signStatus, dayBuyStatus, warOpenStatus, kaiFuTotalRecharge, totalRecharge, totalConsume, rechargeRank,
      consumeRank, cdkeyStatus, discountShopStatus, extraActStatus, singleRecharge, singleConsume, rechargeCount, luckDraw, sevenDayActivity;
  data::Int hpAwardTime;                                      // when stamina was last claimed, 0: never
  int64_t hpAwardStatus = 0;                                  // 1: stamina can be claimed now
  int64_t ActiviEntryStatus = 0;                              // 2: the gold mine's hours, 3: the country war's
  bool IsCheckWar = false, IsCheckGoldMine = false;           // the player has looked at them since their hours began
  data::Int sevenDaySignStatus, halfBuyStatus, towerLevelStatus;  // -1: not asked for any more
  int GoldCashStatus = 0, FoodCashStatus = 0, CityCashStatus = 0, KillCashStatus = 0, FiedCashStatus = 0;  // 1: a present waits
  data::Int GetAwardActivityStatus;
  bool MailStatus = false;    // new mail
  bool fiefResEvent = false;  // the fief has something to collect
  data::Int currPeriod;       // of the country war

  /// The 18 activities, `ActiviEntryStatus`, `hpAwardStatus` under the name `hpAwardTime`, and `sevenDaySignStatus`: 1 while today's
  /// login gift waits.
  Value getActiviStatus() const;
  /// Whether bit i of `extraActStatus` is set, counted from 1.
  bool getExtraActStatus(int i) const { return extraActStatus >> (i - 1) & 1; }
  const data::Int& GetAwardActivity() const { return GetAwardActivityStatus; }
  bool getFiefResEvent() const { return fiefResEvent; }
  void setFiefResEvent(bool waits) { fiefResEvent = waits; }
  const data::Int& getGVGPeriod() const { return currPeriod; }

  // Notifications by their type, such as "NewMailEvent": the day of one that waits to be seen, else 0.
  std::map<std::string, int64_t> eventFlags;
  void resetNotifyEventFlag(const std::string& type);
  void clearNotifyEventFlag(const std::string& type) { eventFlags[type] = 0; }
  bool checkNotifyEventFlag(const std::string& type) const;
  /// Whether one waits that came today.
  bool isToldToday(const std::string& type) const;

  // Requests whose replies fill the records.
  void getRefreshData(bool login);
  void getCastleBuilders();
  void getBuildingInfo();
  void getActiveStatus();
  void getTechList();
  void getMissionList();
  void getKingLevelList();
  void getTowerActList();
  void getHalfBuyList();
  void getSevenGiftList();
  void getSignList();
  void getConsumeGiftList();
  void getRechargeGiftList();
  /// What the city needs after each login: the first six of these, the records that aren't filled yet, the award activity.
  void getCityData();

  // Messages of the server; the push router calls these.
  void heartBeat();
  void tickTime(const Value& body);
  void doNotifyEvent(const Value& body);
  void doActivityStatusEvent(const Value& body);
  void getCashPresentStatus(const Value& body);
  void getAwardActivityStatus(const Value& body);
  /// The player has taken the stamina that the hour offers.
  void hpAwardGained();
  void doRefreshMailStatus() { MailStatus = true; }
  void doFiefResEvent();
  void doWarShortcutEvent(const Value& body);

 protected:
  /// Forgets what belongs to one session.
  void clearNotices();

 private:
  void judgeTime();
};
