/*
 * Logs in as soon as it is built, then listens to the king's and the buildings' data and writes
 * changes to the log, while its buttons open single scenes. The constructor uses Logic, KingData
 * and Tools at once, so makeServices must have run before.
 */
#include "game/Ui/Start/CStartLayer.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/Start/CTestSceneLayer.h"

namespace qel::ui {
namespace {
void logHp() { cclog("hpPoint " + std::to_string(KingData->BaseInfoData->hpPoint)); }
void logMoney() { cclog("moneyNum " + std::to_string(KingData->BaseInfoData->moneyNum)); }

void notYet() { CSystemTips::create("暂未开放,敬请期待"); }

void openCombat() {
  // Goes through the registered makers instead of including the combat scene; if the id is missing
  // or its maker is empty, the player gets the notice instead.
  const auto maker = CSceneManager::makers.find(SceneId::Combat);
  if (maker == CSceneManager::makers.end() || !maker->second) return notYet();
  Director::get().push(maker->second());
}
}  // namespace

CStartLayer::CStartLayer() {
  Logic->reqLogin();
  cclog("device time " + std::to_string(deviceTime()) + ", server time " + std::to_string(Tools->getTime()));
  for (const char* sheet : {"item.plist", "main_hero.plist", "main_hero_1.plist"}) Tools->loadTextureAndFrame(sheet);

  KingData->BuildingsData->connect(10030, [] { cclog("the buildings have come"); }, sigPairs);
  auto& king = *KingData->BaseInfoData;
  // One signal sets off three requests: the refresh data, the buildings and the castle's builders.
  king.connect(10006, [] {
    Logic->getRefreshData(true);
    Logic->getBuildingInfo();
    Logic->getCastleBuilders();
  }, sigPairs);
  // 10022 logs both values, while 10018 logs only the money and 10052 only the hit points.
  king.connect(10022, [] {
    logHp();
    logMoney();
  }, sigPairs);
  king.connect(10018, [] { logMoney(); }, sigPairs);
  king.connect(10052, [] { logHp(); }, sigPairs);
}

void CStartLayer::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  if (panel.btn2 == &sender) notYet();
  // Scenes are pushed, so a pop returns here; the main city below is instead added as a child of
  // this layer.
  if (panel.btn3 == &sender) Director::get().push(CTestSceneLayer::createScene());
  if (panel.btn4 == &sender) openCombat();
  if (panel.btn5 == &sender) add(::make<CMainCityLayer>());
}
}  // namespace qel::ui
