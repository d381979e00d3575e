/*
 * Leads the player into combats, the country war and the gold mine, and handles the messages about
 * sparring. An entry first asks whether the scene may be opened, then stores what that scene and
 * its result will read, and changes the scene last. For a record that may be gone, fetch() asks
 * the server first; answer, failure and time-out all meet in endFetch(), which lets the waiting
 * step go on once.
 */
#include "game/Logic/BattleEntry.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Scenes.h"
#include "game/Logic/Sparring.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tips.h"
#include "game/Tools/UserEventManager.h"

using namespace qel;

namespace {
// One switch for both the country war and the gold mine.
constexpr int kWars = 10007;

/// It counts for that combat alone: one without a context brings nothing, but its field looks like the last.
void keepContext(const std::string& combatId, Value context) {
  if (context.isNothing()) return;
  context.set("combatId", combatId);
  WarData->CombatResData->combatData = context;
}

void changeScene(int id, const Value& data, bool replace) { replace ? scenes->replaceSceneWithLoading(id, data) : scenes->pushSceneWithLoading(id, data); }
}  // namespace

void BattleEntry::enterCombat(const std::string& combatId, const Value& context, const Value& stars) {
  // Stands before anything is stored, so a refused entry leaves the data of the last combat as it
  // was.
  if (!scenes->canGoTo(SceneId::Combat)) return;
  keepContext(combatId, context);
  if (!stars.isNothing()) WarData->CombatResData->infoData = stars;
  const int from = scenes->getCurRunningSceneId();
  changeScene(SceneId::Combat, {{"combatId", combatId}}, from == SceneId::GVG_War || from == SceneId::GoldMine);  // these two free their place
}

// If the record doesn't come, nothing is stored and the player stays where he is.
void BattleEntry::tryEnterCombat(const std::string& combatId, const Value& context, const Value& stars) {
  fetch(combatId, [=, this](bool came) {
    if (came) enterCombat(combatId, context, stars);
  });
}

void BattleEntry::showCombatResult(const std::string& combatId, const Value& context, const Value& stars) {
  keepContext(combatId, context);
  // Set even without stars, unlike in enterCombat(), so that the result doesn't show those of an
  // earlier combat.
  WarData->CombatResData->infoData = stars;
  fetch(combatId, [](bool came) {
    const int type = int(WarData->CombatResData->combatType);
    if (came && (type == combatType::TOWER || type == combatType::RISK)) hooks::showCombatResult(type);
    else eventManager->sendEvent("COMBAT_RISK_FINISH");  // the screens below wait for the end of the fight, whatever comes of its record
  });
}

void BattleEntry::fetch(const std::string& combatId, std::function<void(bool came)> then) {
  // While one record is awaited, a further call is dropped, and its `then` is not called at all.
  if (fetched_) return;
  constexpr double kLongest = 20;  // seconds; only on a slow phone does the time-out come later
  const auto fails = life_.guard([this] { endFetch(false); });
  // Lifting the cover is tied to the continuation, so no way of ending can leave the screen
  // covered; it comes first because `then` may change the scene.
  fetched_ = [then = std::move(then), uncover = hooks::coverScreen(kLongest, fails)](bool came) {
    uncover();
    then(came);
  };
  // Registered at the first fetch and kept. An event that comes while nothing is awaited finds
  // `fetched_` empty and calls nobody.
  if (!timeout_) timeout_ = eventManager->listen("NET_MSG_TIMEOUT", fails);
  // Sent only after `fetched_` is set, so that even an immediate failure finds somebody to tell.
  fetching_ = messageManager->sendProtocol("GetCombat", {{"combatId", combatId}}, MessageHandler(life_.guard([this] { endFetch(true); }), fails));
}

void BattleEntry::endFetch(bool came) {
  messageManager->cancelHandler(fetching_);  // an answer that comes later isn't that to the next request
  // Emptied before the call: a second ending then does nothing, and `then` may itself start the
  // next fetch, which would otherwise be dropped.
  if (const auto then = std::exchange(fetched_, nullptr)) then(came);
}

void BattleEntry::goldMineEnterCombat(const std::string& combatId, const Value& context) {
  if (!scenes->canGoTo(SceneId::Combat)) return;
  keepContext(combatId, context);
  changeScene(SceneId::Combat, {{"combatId", combatId}}, true);
}

void BattleEntry::enterGVGBattle(int64_t cityId, bool replace, int64_t countryId) {
  if (!dataCenter->isOpen(kWars) || !scenes->canGoTo(SceneId::GVG_War)) return;
  // 0 means the city entered last. If there is none yet, the scene gets no `cityId` at all.
  if (cityId) gvgBattleCityId = cityId;
  Value data = Value::table();
  if (gvgBattleCityId) data.set("cityId", gvgBattleCityId);
  if (countryId) data.set("countryId", countryId);
  changeScene(SceneId::GVG_War, data, replace);
}

void BattleEntry::enterGoldWar(const Value& data, bool replace) {
  if (!dataCenter->isOpen(kWars) || !scenes->canGoTo(SceneId::GoldMine)) return;
  // Without data the mine entered last is opened again; a refused attempt above doesn't change
  // which one that is.
  if (!data.isNothing()) enterGoldMineData = data;
  changeScene(SceneId::GoldMine, enterGoldMineData, replace);
}

void BattleEntry::enterGoldWarFromGold(const Value& data) { enterGoldWar(data, true); }

void BattleEntry::doFightEvent(const Value& body) { hooks::askToSpar(body["targetUserId"].num(), body["userName"].text()); }

void BattleEntry::doFightRefuseEvent() {
  showTips("对方拒绝了您的切磋请求。");
  hooks::endSparringRequest();
}

void BattleEntry::doFightCancelEvent() {
  showTips("对方取消了切磋请求。");
  hooks::endSparringRequest();
}

void BattleEntry::doCombatEvent(const Value& body) {
  const std::string id = body["combatId"].text();
  // If reply and push both name "A7", the first stores it and goes on, the second finds it stored
  // and returns. An empty id returns before the exchange and so doesn't wipe the stored one.
  if (id.empty() || std::exchange(sparringId_, id) == id) return;
  hooks::endSparringRequest();
  sparring::begin(life_.guard([this, id] { enterCombat(id); }));
}

void BattleEntry::towerEscape() { messageManager->sendProtocol("Exit"); }

void BattleEntry::CheckTowerExit() {
  // The flag is cleared as it is read, so one request to leave is sent each time it is set.
  if (std::exchange(needExitTower, false)) towerEscape();
}

bool BattleEntry::checkTutorial() const { return KingData->BaseInfoData->stepId == 1; }
