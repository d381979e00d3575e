/*
 * Keeps what the server tells about activities, notifications and the country war, and sends the
 * requests that fetch the player's records. A status message is written into the fields through
 * `kActivities`; judgeTime() then derives from the hour what is open, and getActiviStatus() packs
 * both for the event "ActiveStatusEventMessge". tickTime() repeats the derivation with each server
 * time but sends the event only on a change. Notifications are kept apart from this, as day
 * numbers in `eventFlags`.
 */
#include "game/Logic/ServerNotices.h"

#include "game/Data/CBagData.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CSevenDayGiftData.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

namespace {
using Notices = ServerNotices;
// clang-format off
const std::pair<const char*, data::Int Notices::*> kActivities[] = {
    {"levelAwardStatus", &Notices::levelAwardStatus}, {"growAwardStatus", &Notices::growAwardStatus},
    {"signStatus", &Notices::signStatus},             {"dayBuyStatus", &Notices::dayBuyStatus},
    {"warOpenStatus", &Notices::warOpenStatus},       {"kaiFuTotalRecharge", &Notices::kaiFuTotalRecharge},
    {"totalRecharge", &Notices::totalRecharge},       {"totalConsume", &Notices::totalConsume},
    {"rechargeRank", &Notices::rechargeRank},         {"consumeRank", &Notices::consumeRank},
    {"cdkeyStatus", &Notices::cdkeyStatus},           {"discountShopStatus", &Notices::discountShopStatus},
    {"extraActStatus", &Notices::extraActStatus},     {"singleRecharge", &Notices::singleRecharge},
    {"singleConsume", &Notices::singleConsume},       {"rechargeCount", &Notices::rechargeCount},
    {"luckDraw", &Notices::luckDraw},                 {"sevenDayActivity", &Notices::sevenDayActivity},
};
// clang-format on

void send(const MessageKey& key, const Value& body = {}) { qel::messageManager->sendProtocol(key, body); }
}  // namespace

Value ServerNotices::getActiviStatus() const {
  Value status = Value::table();
  for (auto& [name, field] : kActivities) status.set(name, (this->*field).value());
  status.set("ActiviEntryStatus", ActiviEntryStatus);
  status.set("hpAwardTime", hpAwardStatus);
  // This is taken from the gift record, not from the field of the same name, which
  // doActivityStatusEvent() reads to decide on a request.
  status.set("sevenDaySignStatus", qel::KingData->SevenDayGiftData->waits());
  return status;
}

// The day is stored instead of a plain mark, so a notification can wait on while isToldToday()
// stops being true the next day.
void ServerNotices::resetNotifyEventFlag(const std::string& type) { eventFlags[type] = GameTime().day; }
bool ServerNotices::checkNotifyEventFlag(const std::string& type) const {
  const auto flag = eventFlags.find(type);
  // A type that never came and one that was cleared to 0 count alike: nothing waits.
  return flag != eventFlags.end() && flag->second;
}
// The check has to stand first, since at() throws for a type without an entry.
bool ServerNotices::isToldToday(const std::string& type) const { return checkNotifyEventFlag(type) && eventFlags.at(type) == GameTime().day; }

void ServerNotices::getRefreshData(bool login) { send("FreshCastleData", {{"login", login}}); }
void ServerNotices::getCastleBuilders() { send("GetCastleBuilders"); }
void ServerNotices::getBuildingInfo() { send("GetBuildings"); }
void ServerNotices::getActiveStatus() { send("GetActivityStatus"); }
void ServerNotices::getTechList() { send("GetTechList"); }
void ServerNotices::getMissionList() { send("GetMissionView"); }
void ServerNotices::getKingLevelList() { send("GetLevelAwardView"); }
void ServerNotices::getTowerActList() { send("GetTowerStageAwardView"); }
void ServerNotices::getHalfBuyList() { send("GetHalfBuyView"); }
void ServerNotices::getSevenGiftList() { send("GetSevenDayGiftView"); }
void ServerNotices::getSignList() { send("GetSignData"); }
void ServerNotices::getConsumeGiftList() { send("GetTotalConsumeAct"); }

void ServerNotices::getRechargeGiftList() {
  // A status not yet told counts as running, so the request goes out before the first status
  // message. At most one is sent: with 0 and 2 it is type 1, with 0 and 0 none.
  const auto runs = [](const data::Int& status) { return !status.given() || status != 0; };
  if (runs(kaiFuTotalRecharge)) send("GetTotalRechargeAct", {{"type", 0}});
  else if (runs(totalRecharge)) send("GetTotalRechargeAct", {{"type", 1}});
}

void ServerNotices::getCityData() {
  getRefreshData(true);
  getCastleBuilders();
  getBuildingInfo();
  getTechList();
  getMissionList();
  getActiveStatus();
  // The pointers are followed here, so the records must exist before this call even if nothing has
  // filled them. Those already filled are not fetched again.
  const std::pair<const char*, const data::CData&> records[] = {
      {"GetTroop", *qel::WarData->TroopInfoData},
      {"GetHeroList", *qel::KingData->heroSets},
      {"GetTreasuryList", *qel::KingData->BagData},
      {"GetArmPieceInBag", *qel::KingData->GodEquipBagData},
      {"GetOnlineGift", *qel::ModelData->OnLineGiftData}};
  for (auto& [request, record] : records)
    if (!record.parsed) send(request);
  send("GetAwardActivityStatus");
}

void ServerNotices::heartBeat() { send("BeatReq"); }

void ServerNotices::tickTime(const Value& body) {
  // A message without a time is dropped: the clock stays and no echo is sent.
  if (!body.has("curTime")) return;
  qel::Tools->setServerTime(body["curTime"].num());
  send("SendBeatReq", {{"curTime", body["curTime"]}});
  // Both values are remembered so that screens hear of a change once: the first tick in the hour
  // from 13:00 turns 0 into 2 and sends the event, the next ones stay silent.
  const auto before = std::pair(ActiviEntryStatus, hpAwardStatus);
  judgeTime();
  if (before != std::pair(ActiviEntryStatus, hpAwardStatus)) qel::eventManager->sendEvent("ActiveStatusEventMessge", getActiviStatus());
}

void ServerNotices::hpAwardGained() {
  // The claim is noted at once, so the next judgeTime() takes this meal as claimed without waiting
  // for the server to say so.
  hpAwardTime = qel::Tools->getTime();
  hpAwardStatus = 0;
}

void ServerNotices::doNotifyEvent(const Value& body) {
  const auto type = body["notifyType"].text();
  // The flag is set before the event, so listeners that look it up find it.
  resetNotifyEventFlag(type);
  qel::eventManager->sendEvent("NotifyEventMessage", type);
  if (type != "ExitWarApplayEvent") return;
  showTips("您已被踢出国战报名");
  // The player was thrown out of the sign-up, so the application kept in the city's record no
  // longer holds.
  qel::WorldMapData->GlobalCityData->userApplyId.reset();
}

void ServerNotices::doActivityStatusEvent(const Value& body) {
  const auto shop = body["discountShopStatus"];
  // This must be worked out before the loop overwrites the old value. From 1 to 2 is a change; the
  // first value ever told is not, nor is a message without the field.
  const bool shopChanged = discountShopStatus.given() && !shop.isNothing() && shop.num() != discountShopStatus;
  // A message may carry only some activities; fields it doesn't name keep their values.
  for (auto& [name, field] : kActivities)
    if (body.has(name)) this->*field = body[name].num();
  if (body.has("hpAwardTime")) hpAwardTime = body["hpAwardTime"].num();
  if (shopChanged) qel::eventManager->sendEvent("showLimitShop");
  judgeTime();

  // The fields of the gift, half-price and tower lists aren't in `kActivities`, so this message
  // can't switch those requests off or on.
  if (sevenDaySignStatus != -1) getSevenGiftList();
  if (levelAwardStatus != -1) getKingLevelList();
  if (halfBuyStatus != -1) getHalfBuyList();
  if (towerLevelStatus != -1) getTowerActList();
  getSignList();
  qel::eventManager->sendEvent("ActiveStatusEventMessge", getActiviStatus());
  qel::eventManager->sendEvent("CashStatusEventMessge");
}

/// What the hour opens: stamina at noon and in the evening, once each, and the hours of gold mine and country war.
void ServerNotices::judgeTime() {
  const GameTime now, claimed(hpAwardTime);
  // The war's hours run from 19:00 through the whole minute of 20:30; the gold mine has the full
  // hours from 13:00 and 21:00.
  const bool mine = now.hour == 13 || now.hour == 21, war = now.hour == 19 || (now.hour == 20 && now.minute <= 30);
  // The marks fall when the hours end, so the next opening is shown again even if the player
  // looked at the last one.
  IsCheckGoldMine = IsCheckGoldMine && mine;
  IsCheckWar = IsCheckWar && war;
  ActiviEntryStatus = mine && !IsCheckGoldMine ? 2 : war && !IsCheckWar ? 3 : 0;
  // While the claim time is unknown or negative, `hpAwardStatus` stays as it is.
  if (!hpAwardTime.given() || hpAwardTime < 0) return;
  const bool open = now.isMeal();
  // With no claim today, or outside the meals, the status follows the meal hours alone. After a
  // claim at noon it is 0 for the rest of noon and 1 again in the evening; after one in the
  // evening it is 0 while the evening lasts.
  if (hpAwardTime == 0 || claimed.day != now.day || !open) hpAwardStatus = open;
  else if (claimed.isNoon()) hpAwardStatus = now.isEvening();
  else if (claimed.isEvening() && now.isEvening()) hpAwardStatus = 0;
}

void ServerNotices::getCashPresentStatus(const Value& body) {
  const std::map<int64_t, int*> flags = {{12, &GoldCashStatus}, {21, &FoodCashStatus}, {22, &CityCashStatus}, {23, &KillCashStatus}, {31, &FiedCashStatus}};
  const Value& kinds = body["presentChildType"];
  // The server may send one kind or a list, so a single value is wrapped into a list of one.
  // Unknown kinds are passed over, and flags are only raised here, not lowered.
  for (auto& kind : kinds.isList() ? kinds.items() : Value::List{kinds})
    if (const auto flag = flags.find(kind.num()); flag != flags.end()) *flag->second = 1;
}

// A message without a status resets the field to "not given" instead of keeping the old value.
void ServerNotices::getAwardActivityStatus(const Value& body) { GetAwardActivityStatus = body.has("status") ? data::Int(body["status"].num()) : data::Int(); }

void ServerNotices::doFiefResEvent() {
  fiefResEvent = true;
  qel::eventManager->sendEvent("FiefResEvent");
}

void ServerNotices::doWarShortcutEvent(const Value& body) {
  // An empty message keeps the known period, while one that has content but no period forgets it.
  if (!body.isNothing()) currPeriod = body.has("currPeriod") ? data::Int(body["currPeriod"].num()) : data::Int();
  if (currPeriod.given() && currPeriod != qel::signup::SignUp) clearNotifyEventFlag("NewWarInvote");  // nobody is invited any more
}

void ServerNotices::clearNotices() {
  // Activity statuses and present flags aren't touched here and last until something writes them
  // anew.
  eventFlags.clear();
  fiefResEvent = false;
  currPeriod.reset();
}
