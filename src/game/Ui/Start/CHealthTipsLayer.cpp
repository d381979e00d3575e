/*
 * Shows the notice, fades it out and opens either the opening film or the start scene, without
 * input from the player.
 */
#include "game/Ui/Start/CHealthTipsLayer.h"

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Storage.h"
#include "game/Ui/Start/CStartAnimationLayer.h"
#include "game/Ui/Start/CStartGameLayer.h"

namespace qel::ui {
CHealthTipsLayer::CHealthTipsLayer() {
  ui.bkgPanel->run(act::sequence({act::delay(1.5f), act::fadeOut(1), act::call([] { despiteDownloads(EntryLogin); })}));
}

void CHealthTipsLayer::EntryLogin() {
  // The film needs a platform other than Windows, no mark in storage and the film's file. If one
  // is missing, the start scene opens directly and no mark is written.
  const bool film = Device::platform() != Device::Platform::Windows && storage().text(LOCAL_PLAY_CG).empty() && Files::exists(CStartAnimationLayer::kFilm);
  if (!film) return Director::get().replace(CStartGameLayer::createScene());
  storage().set(LOCAL_PLAY_CG, "Y");  // also a film that is left early isn't shown again
  Director::get().replace(sceneOf<CStartAnimationLayer>());
}
}  // namespace qel::ui
