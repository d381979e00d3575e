#include "game/Logic/BattleEntry.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Scenes.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tips.h"

using namespace qel;

namespace {
constexpr int kWars = 10007;

void keepContext(const Value& context) {
  if (!context.isNothing()) WarData->CombatResData->combatData = context;
}

void changeScene(int id, const Value& data, bool replace) {
  replace ? scenes->replaceSceneWithLoading(id, data) : scenes->pushSceneWithLoading(id, data);
}
}  // namespace

void BattleEntry::enterCombat(const std::string& combatId, const Value& context, const Value& stars) {
  keepContext(context);
  if (!stars.isNothing()) WarData->CombatResData->infoData = stars;
  changeScene(SceneId::Combat, {{"combatId", combatId}}, false);
}

void BattleEntry::tryEnterCombat(const std::string& combatId, const Value& context, const Value& stars) {
  messageManager->sendProtocol("GetCombat", {{"combatId", combatId}}, [=, this] { enterCombat(combatId, context, stars); });
}

void BattleEntry::showCombatResult(const std::string& combatId, const Value& context, const Value& stars) {
  keepContext(context);
  WarData->CombatResData->infoData = stars;
  messageManager->sendProtocol("GetCombat", {{"combatId", combatId}}, [] {
    const int type = int(WarData->CombatResData->combatType);
    if (type == combatType::TOWER || type == combatType::RISK) hooks::showCombatResult(type);
  });
}

void BattleEntry::goldMineEnterCombat(const std::string& combatId, const Value& context) {
  keepContext(context);
  changeScene(SceneId::Combat, {{"combatId", combatId}}, true);
}

void BattleEntry::enterGVGBattle(int64_t cityId, bool replace, int64_t countryId) {
  if (!dataCenter->isOpen(kWars)) return;
  if (cityId) gvgBattleCityId = cityId;
  Value data = Value::table();
  if (gvgBattleCityId) data.set("cityId", gvgBattleCityId);
  if (countryId) data.set("countryId", countryId);
  changeScene(SceneId::GVG_War, data, replace);
}

void BattleEntry::enterGoldWar(const Value& data, bool replace) {
  if (!dataCenter->isOpen(kWars)) return;
  if (!data.isNothing()) enterGoldMineData = data;
  changeScene(SceneId::GoldMine, enterGoldMineData, replace);
}

void BattleEntry::enterGoldWarFromGold(const Value& data) {
  if (!dataCenter->isOpen(kWars)) return;
  enterGoldMineData = data;
  changeScene(SceneId::GoldMine, data, true);
}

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
  if (!id.empty() && std::exchange(sparringId_, id) != id) enterCombat(id);
}

void BattleEntry::towerEscape() { messageManager->sendProtocol("Exit"); }

void BattleEntry::CheckTowerExit() {
  if (std::exchange(needExitTower, false)) towerEscape();
}

bool BattleEntry::checkTutorial() const { return KingData->BaseInfoData->stepId == 1; }
