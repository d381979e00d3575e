/*
 * Brings the program from its settings to its first scene. The settings are read while only the
 * program's own folders are searched; then the downloads are let in, checked against the program's
 * versions and removed if they are outdated. The first scene gets a second try without the
 * downloads if it throws while they are there.
 */
#include "StartUp.h"

#include <cmath>

#include "BuildConfig.h"
#include "engine/Credentials.h"
#include "engine/Device.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Native.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "engine/layout/Layouts.h"
#include "game/SDK/ScriptedNative.h"

namespace {
// clang-format off
/// The later ones are searched first below the downloads and last below the program.
const std::vector<std::string> kFolders = {
    "res", "res/buildings", "res/createRole_map", "res/effect_plist", "res/gvgskeleton", "res/PVERiskMap", "res/skeleton",
    "res/sound", "res/tileMaps", "src", "src/game", "src/game/Data", "src/game/Net", "src/game/Tools", "src/game/Ui",
    "src/game/protocol", "src/game/config", "src/game/Ui/Load"};
// clang-format on
}  // namespace

std::string packageDir() { return Files::writableDir() + "package/"; }

void setSearchPaths(bool downloads) {
  Files::clearSearchPaths();
  if (downloads && Device::platform() != Device::Platform::Windows) {
    Files::addSearchPath(packageDir(), true);
    for (auto& folder : kFolders) Files::addSearchPath(packageDir() + folder, true);
  }
  // Added ahead of the common folders, so that the edition's files win over those of the same
  // name.
  if (sellsInHundredths()) Files::addSearchPath("src/game/editions/hundredths");
  for (auto& folder : kFolders) Files::addSearchPath(folder);
}

void initGLView(Size window) {
  cclog("initGLView width =  %g height = %g", window.w, window.h);
  Director::get().setWindow(int(window.w), int(window.h));
}

void checkDeviceMem(int megabytes) { DEVICE_MEMORY_IS_ENOUGH = megabytes >= 550; }

// "1.012" gives 1012, then 12; the half added before rounding down makes up for a product slightly
// below the whole number. What stands before the point doesn't count: "2.012" gives 12 too.
int versionPart(const std::string& version) { return int(std::floor(std::fmod(Value(version).real() * 1000, 1000) + 0.5)); }

void checkUpgradeInstallRemoveRes() {
  const auto app = storage().text(LOCAL_APP_VERSION_KEY), res = storage().text(LOCAL_VERSION_KEY);
  // No stored program version isn't taken for another program; a first start is caught by the
  // empty resource version instead.
  const bool otherProgram = !app.empty() && app != APP_VERSION;
  // With 1.012 in the program, a stored 1.010 is removed and a stored 1.015 stays, as long as the
  // program is the same.
  if (otherProgram || res.empty() || versionPart(res) < versionPart(RES_VERSION)) {
    if (!Files::removeDir(packageDir())) {  // the versions stay as they are, so that the next start tries again
      cclog("the old downloads can't be removed, they are left out");
      return setSearchPaths(false);
    }
    storage().set(LOCAL_VERSION_KEY, RES_VERSION);
  }
  storage().set(LOCAL_APP_VERSION_KEY, APP_VERSION);
  storage().flush();
}

void despiteDownloads(const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    // Without downloads the fault lies elsewhere, and a second try would meet it again.
    if (!Files::exists(packageDir())) throw;
    cclog(std::string("the downloads are removed: ") + error.what());
    storage().remove(LOCAL_VERSION_KEY);  // downloads of no version go, now or at the next start
    storage().flush();
    checkUpgradeInstallRemoveRes();
    // Layouts held from the first try may come from the removed files.
    layouts::clear();
    // The step must bear being run twice. An error in this second run goes to the caller.
    step();
  }
}

void startUp(const std::string& settingsFile, const std::function<Size()>& openWindow, const std::function<void()>& firstScene) {
  guarded("the start", [&] {
    const auto platform = Device::platform();
    if (platform != Device::Platform::Android && platform != Device::Platform::IOS) DEBUG = 2;
    Files::endExchange(packageDir());
    setSearchPaths(false);  // no download names the servers, or answers for sign-in and payment
    if (!Settings::load(settingsFile)) cclog("there is no settings file \"" + settingsFile + "\"");
    loadBuildConfig();
    qel::sdk::ScriptedNative::follow(Settings::text("native.script"), APP_CHANNEL);
    // Only after the settings and the native script have been read.
    setSearchPaths(true);
    Credentials::load();
    Native::on("gApplicationExit", [](auto&) { cclog("gApplicationExit.............."); });
    initGLView(openWindow());
    checkDeviceMem(Device::memorySize());
    // Must come before the first scene, which would otherwise start on outdated downloads.
    checkUpgradeInstallRemoveRes();
    cclog("writeAblePath = " + Files::writableDir());
    if (Device::platform() == Device::Platform::IOS) G_PLAT_BUNDLEID = Native::call("", "GetVersion").value_or("");
    despiteDownloads(firstScene);
  });
}
