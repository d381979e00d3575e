/*
 * Makes and drops the services that the rest of the game reaches through global pointers.
 * makeFirstServices provides what the first screens need, and makeServices adds the rest once the
 * update check is over, so that they start on updated files. Between the two, Logic is still null.
 * dropServices clears both groups, and its order matters where one service points to another.
 */
#include "game/Ui/Start/Services.h"

#include "engine/Director.h"
#include "engine/Native.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CGoldWarData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CTrainningData.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/Roots.h"
#include "game/Logic/BootHooks.h"
#include "game/Logic/IncrementalUpdate.h"
#include "game/Logic/Logic.h"
#include "game/Net/SockConnection.h"
#include "game/SDK/JoinChannels.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/MsgCenter.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/SoundLoader.h"
#include "game/Tools/SoundManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/JoinWidgets.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

namespace qel {
void makeFirstServices() {
  // Must exist before onTick is set, since the tick uses it without a test.
  updater = std::make_shared<CUpdater>();
  eventManager = std::make_shared<UserEventManager>();
  Tools = std::make_shared<CTools>();
  // Either class can stand behind the one pointer, so callers need not know which the platform
  // got.
  if (Platform::isIOSPlatNew()) soundLoader = CSoundLoader::instance();
  else soundLoader = CSoundManager::instance();
  Director::get().onTick = [] { updater->pass(); };
  ui::joinWidgets();

  // What the device tells, from the first screen on.
  Native::on("GApplicationDidEnterBackground", [](auto&) {
    // These handlers are in place before makeServices has run, and the game may go to the
    // background during the update check; hence the test of each pointer.
    if (soundLoader) soundLoader->pauseMusic();
    if (eventManager) eventManager->sendEvent("DidEnterBackground");  // pauses the opening film
    if (Logic) Logic->doApplicationDidEnterBackground();
  });
  Native::on("GApplicationWillEnterForeground", [](auto&) {
    if (soundLoader) soundLoader->resumeMusic();
    if (eventManager) eventManager->sendEvent("getStartGameView");  // ends the opening film
    if (Logic) Logic->doApplicationWillEnterForeground();
  });
}

void makeServices() {
  data::makeRoots();
  resHelper = std::make_shared<CResHelper>();
  Logic = std::make_shared<CLogic>();
  dataCenter = std::make_shared<CDataCenter>();
  SceneManager = std::make_shared<CSceneManager>();
  ui::CMainCityLayer::provide();
  effectLoader = std::make_shared<EffectLoader>();
  // Inside this namespace the plain name means the variable, so the class has to be written
  // ::CMsgCenter.
  CMsgCenter = std::make_shared<::CMsgCenter>();
  // Receives a bare pointer, which keeps nothing alive: the message centre must be made before the
  // manager and dropped after it.
  messageManager = std::make_shared<CMessageManager>(CMsgCenter.get());
  bootHooks = std::make_shared<BootHooks>();
  sdk::joinChannels();
}

void dropServices() {
  // The channels joined last and leave first, while the services are still there.
  sdk::dropChannels();
  incrementalUpdate = nullptr;
  bootHooks = nullptr;
  connection = nullptr;
  messageManager = nullptr;
  CMsgCenter = nullptr;
  effectLoader = nullptr;
  SceneManager = nullptr;
  dataCenter = nullptr;
  Logic = nullptr;
  resHelper = nullptr;
  KingData = nullptr;
  ModelData = nullptr;
  TrainningData = nullptr;
  WarData = nullptr;
  WorldMapData = nullptr;
  GoldMineWarData = nullptr;
  // The first services go last, in the reverse of the order in which they were made.
  soundLoader = nullptr;
  Tools = nullptr;
  eventManager = nullptr;
  updater = nullptr;
}
}  // namespace qel
