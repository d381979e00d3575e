/*
 * Answers platform questions from Device and the build's constants, and passes clipboard and quit
 * requests on to the system.
 */
#include "game/Tools/Platform.h"

#include <SDL.h>

#include "BuildConfig.h"
#include "engine/Device.h"
#include "engine/Log.h"

bool Platform::isIOSPlat() { return isIOSPlatNew() && !FORCE_TO_ANDROID; }
bool Platform::isIOSPlatNew() { return Device::platform() == Device::Platform::IOS; }

// Builds on isIOSPlat, so it is false when FORCE_TO_ANDROID is set.
bool Platform::isPelmoChannel() { return isIOSPlat() && (APP_CHANNEL == qel::APP_CHANNEL::PELMO || APP_CHANNEL == qel::APP_CHANNEL::PELMO_TEST); }

void Platform::copyToClipboard(const std::string& text, const std::function<void()>& done) {
  // On failure the error is reported and `done` isn't called.
  if (!Device::copy(text)) return reportError("the clipboard", "the text can't be copied");
  if (done) done();
}

void Platform::takeFromClipboard(const std::function<void(const std::string&)>& callback) {
  const auto platform = Device::platform();
  const bool phone = platform == Device::Platform::Android || platform == Device::Platform::IOS;
  callback(phone ? Device::paste() : "");
}

void Platform::exitGame() {
  // SDL copies the event into its queue, so a local one will do.
  SDL_Event quit{.type = SDL_QUIT};
  SDL_PushEvent(&quit);
}
