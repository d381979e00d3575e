/*
 * Follows requests and replies through the events "SendMessage" and "RecvMessage" and holds the
 * busy overlay while the player must wait. A listed request asks for the overlay by itself, while
 * the others share one watch that asks for it when its patience ends. Each request that expects a
 * reply also gets a single late check of its own. Everything that arrives resets `silentSince_`,
 * from which leaveDeafLink() judges whether the connection is lost.
 */
#include "game/Logic/RequestWatch.h"

#include "engine/Clock.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Hooks.h"
#include "game/Net/MessageManager.h"
#include "game/Net/SockConnection.h"
#include "game/Tools/Tips.h"
#include "game/Tools/UserEventManager.h"

using namespace qel;

namespace {
constexpr double kSoon = 0.5, kPatience = 2.5, kTimeout = 8;  // seconds
constexpr int kPeriod = 45;                                   // frames between two looks

const std::set<std::string> kListed = {
    "ArenaCombat",  "AutoLvEquip",  "AutoLvGem",      "BuyDailyItem", "BuyItem",    "BuyResource", "CompositeHeroChip", "DiscardHeroCard", "EquipCompose",
    "EquipDestroy", "EquipRebirth", "ExchangeItem",   "FastBuilding", "FastLvTech", "GainHp",      "GetWorldMsgs",      "HeroRebirth",     "HireFriendBuilder",
    "HireHero",     "InlayGem",     "LevelHeroSkill", "Login",        "LvEquip",    "LvGem",       "PkCombat",          "PkFief",          "RefreshVipShop",
    "ResolveGem",   "RiskCombat",   "SellHeroChip",   "SellHeros",    "SellItem",   "StarHero",    "StrengthHero",      "SubmitMission",   "TakeEquip",
    "TakeOffEquip", "TakeOffGem",   "UpdatTroop",     "UseItem"};
/// Answers to the server's heartbeat: no reply follows.
const std::set<std::string> kUnanswered = {"BeatReq", "SendBeatReq"};
}  // namespace

RequestWatch::RequestWatch() {
  eventManager->listen("SendMessage", life_.guard([this](const std::string&, const Value& message) { sent(message); }));
  eventManager->listen("RecvMessage", life_.guard([this](const std::string&, const Value& message) { received(message); }));
}

void RequestWatch::cover(double delay) {
  hooks::busyTryCreate(delay, kTimeout, life_.guard([this] {
    // `last_` is read when the time is up, so requests sent since the overlay was asked for are
    // given up too.
    giveUp(last_);
    // This has to come before clear(), which zeroes the `silentSince_` that is measured here.
    leaveDeafLink();
    clear();
  }));
}

void RequestWatch::leaveDeafLink() {
  // With a first request at second 100 and no message since, the link is kept at 107.9 and given
  // up from 108 on.
  if (!silentSince_ || steadySeconds() - silentSince_ < kTimeout || !connection || !KingData->BaseInfoData->parsed)
    return;  // a login has a time-out of its own
  // The waits are forgotten first, so requests sent while the error is handled aren't wiped
  // afterwards.
  clear();
  connection->doConnectError();
}

void RequestWatch::giveUp(int64_t sign) {
  // Late checks of requests up to this sign find it covered and don't tell the player again.
  givenUp_ = sign;
  showTips("网络状况不佳");
  eventManager->sendEvent("NET_MSG_TIMEOUT");
}

void RequestWatch::sent(const Value& message) {
  const auto& name = message["name"].text();
  if (kUnanswered.contains(name)) return;
  last_ = message["cmdSign"].num();
  // The sign is copied because `last_` moves on with the next request. The check comes after 2.5 +
  // 8 + 1 = 11.5 periods of 45 frames, about 517 frames.
  updater->once(life_.guard([this, sign = last_] {
    if (sign > givenUp_ && messageManager->awaitsReply(uint32_t(sign))) giveUp(sign);
    leaveDeafLink();  // a cover that would do so may have gone with its scene
  }),
                (kPatience + kTimeout + 1) * kPeriod);
  // Later requests don't move the start: with requests at 10 and 15 the silence counts from 10.
  if (!silentSince_) silentSince_ = steadySeconds();
  if (kListed.contains(name)) {
    waiting_.insert(message["cmdSign"].num());
    cover(kSoon);
  } else if (!watch_ && !covers_) {
    // Requests that follow while the watch runs don't postpone this moment.
    due_ = steadySeconds() + kPatience;
    watch_ = updater->continue_(life_.guard([this] { look(); }), kPeriod);
  }
}

void RequestWatch::look() {
  if (steadySeconds() <= due_) return;
  updater->remove(std::exchange(watch_, {}));
  covers_ = true;
  cover(0);
}

void RequestWatch::received(const Value& message) {
  silentSince_ = 0;
  // Only the reply with the request's own sign releases its overlay; the one held by the watch
  // goes with any message.
  if (waiting_.erase(message["cmdSign"].num())) hooks::busyTryClose();
  updater->remove(std::exchange(watch_, {}));
  if (std::exchange(covers_, false)) hooks::busyTryClose();
}

void RequestWatch::clear() {
  waiting_.clear();
  silentSince_ = 0;
  updater->remove(std::exchange(watch_, {}));
  covers_ = false;
  hooks::busyDismiss();
}
