/*
 * Brings the game's resources up to date at the start, or sends the player to a newer program. The
 * path is checkUpdate, which fetches the manifest, then decide, doUpdate and install; failed
 * downloads and broken packages go through retry back to doUpdate. Each step that waits for the
 * network, the player or the installer is guarded by life_, so its answer does nothing once the
 * object is gone. Only finish calls onDone; the ways that end in a lasting message on the screen
 * don't.
 */
#include "game/Logic/IncrementalUpdate.h"

#include <cerrno>
#include <cmath>
#include <filesystem>
#include <system_error>

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Http.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Storage.h"
#include "game/Logic/PackageInstaller.h"
#include "game/Tools/ListTools.h"
#include "game/Tools/Platform.h"

namespace {
// Counts the first download too: the fifth failure is final, after four repeats.
constexpr int kAttempts = 5;
constexpr double kPause = 3;      // seconds between attempts
constexpr int kAskFrom = 100;     // megabytes above which the player is asked
constexpr int kLastPackage = 21;  // serves all greater distances

/// Where downloads are worked on; nothing in it is ever read by the game.
std::string workDir() { return Files::writableDir() + "update/"; }

/// Program versions count with two decimals.
double appVersion(const Value& version) { return std::floor(version.real() * 100 + 0.5); }

std::string manifestUrl() {
  const auto group = UPDATE_CHANNEL_TO_GROUP.find(APP_CHANNEL);
  const std::string channel = group == UPDATE_CHANNEL_TO_GROUP.end() ? APP_CHANNEL : group->second;
  const auto random = [] { return std::to_string(ListTools::random(0, 10000000)); };
  return HTTP_FILE_URL_UPDATE + "/update/" + channel + (Platform::isIOSPlatNew() ? "/ios" : "/android") + "/update.json?p=" + random() +
         std::to_string(deviceTime() / 1000) + random();  // no cache knows this address
}
}  // namespace

CIncrementalUpdate::CIncrementalUpdate() {
  cclog("CIncrementalUpdate:ctor _storagePath = " + Files::writableDir());
  Files::removeDir(workDir());  // left behind when the program was ended during an update
}

void CIncrementalUpdate::checkUpdate(UpdateView view, Progress onProgress, Done onDone) {
  view_ = std::move(view);
  loadingCallBack_ = std::move(onProgress);
  callBack_ = std::move(onDone);
  view_.loadingBar(0);
  view_.percentText("");
  view_.statusText("版本检查中。。");
  Http::get(manifestUrl(), life_.guard([this](const HttpReply& reply) {
    // A failed request leaves an empty manifest, which the version check below turns away like a
    // foreign page.
    updateConfig_ = reply.done() ? fromJson(reply.body, "the update manifest") : Value();
    // A network that wants a login first answers with a page of its own.
    if (appVersion(updateConfig_["appVersion"]) > 0 && updateConfig_["curVision"].real() > 0) return decide();
    cclog("网络异常 xhr.readyState is:%d", reply.status);
    finish("网络异常，正在重试~", true);
  }));
}

// The program comes before the resources: a newer program, or resources older than the manifest
// still supports, means replacing the whole program. A minimum of 0 sets no such limit.
void CIncrementalUpdate::decide() {
  const std::string stored = storage().text(LOCAL_VERSION_KEY);
  // Until an update has been installed, the resource version built into the program counts.
  const int installed = versionPart(stored.empty() ? RES_VERSION : stored);
  const Value& oldest = updateConfig_["supportMinResVersion"];
  if (checkAppUpdate() || (oldest.real() > 0 && installed < versionPart(oldest.toText()))) return doAppUpdate();

  const int behind = versionPart(updateConfig_["curVision"].toText()) - installed;
  if (behind == 0) return finish("已经是最新版本");
  view_.statusText("有新的版本，准备下载。。");
  // The list is ordered by distance: one version behind takes entry 0, five behind take entry 4,
  // and 21 or more take entry 20. Resources newer than the manifest choose nothing and end as up
  // to date below.
  if (behind > 0) checkRes_ = updateConfig_["packageUrlList"].at(size_t(std::min(behind, kLastPackage)) - 1);
  if (!checkRes_.isTable()) return finish("已经是最新版本");

  const Value& size = checkRes_["size"];
  if (size.real() <= kAskFrom) return doUpdate();
  view_.confirm(fill("本次更新约%sM，推荐在wifi情况下进行更新，是否继续？", {size.toText()}),
                life_.guard([this](bool confirmed) { confirmed ? doUpdate() : Platform::exitGame(); }));
}

void CIncrementalUpdate::finish(const std::string& status, bool failed) {
  view_.statusText(status);
  const auto done = callBack_;  // a copy: it may end this object
  done(failed);
}

// Rounding makes the comparison exact: 1.15 times 100 comes out just below 115 in floating point,
// and adding a half before the floor gives 115.
bool CIncrementalUpdate::checkAppUpdate() const { return appVersion(updateConfig_["appVersion"]) > appVersion(APP_VERSION); }

void CIncrementalUpdate::doAppUpdate() {
  const std::string url = updateConfig_["appUpdateUrl"].text();
  // The answer uses only its own copy of the address, so it works without this object. With no
  // address, either answer ends the game.
  view_.confirm(url.empty() ? "请前往相应应用商店下载最新版本~" : "有新的版本可以下载啦~", [url](bool confirmed) {
    if (url.empty() || !confirmed) return Platform::exitGame();
    if (!Device::openLink(url)) cclog("the address of the new program can't be opened");
  });
}

void CIncrementalUpdate::doUpdate() {
  // The first two attempts use the ordinary address; from the third on the other one is taken if
  // the package has it.
  const bool direct = retryCount_ > 1 && checkRes_.has("urlNoCdn");
  std::error_code error;
  std::filesystem::create_directories(workDir(), error);
  HttpRequest request{.url = checkRes_[direct ? "urlNoCdn" : "url"].text(), .file = workDir() + "package.zip", .timeout = 0, .most = kPackageRoom};
  request.progress = life_.guard([this](int percent) { loadingCallBack_(percent, checkRes_["size"]); });
  // A reply that couldn't be written to the disk isn't worth repeating; other failures are.
  Http::send(std::move(request), life_.guard([this](const HttpReply& reply) { reply.done() ? install() : reply.unwritten ? noRoom() : retry(); }));
}

void CIncrementalUpdate::install() {
  enum Outcome { Broken, Unwritten, Installed };
  // The job gets copies of the paths and touches no member, so it doesn't depend on this object's
  // life.
  const auto job = [package = packageDir(), work = workDir()] {
    try {
      installPackage(work + "package.zip", package, work);
      return Installed;
    } catch (const std::system_error& error) {
      // A full disk and an exhausted quota are told apart from a broken package, since only the
      // latter is helped by a new download. The job never returns Broken itself; that is the
      // enumeration's zero value.
      if (error.code() == std::errc::no_space_on_device || error.code().value() == EDQUOT) return Unwritten;
      throw;
    }
  };
  MainThread::work(job, life_.guard([this](Outcome outcome) {
    Files::removeDir(workDir());
    if (outcome == Unwritten) return noRoom();
    if (outcome == Broken) return retry();
    setSearchPaths(true);
    // Stored only after the package is in place. If the program ends earlier, the old version
    // still stands and the next check chooses the update again.
    storage().set(LOCAL_VERSION_KEY, updateConfig_["curVision"].toText());
    storage().flush();
    view_.percentText("");
    finish("下载成功");
  }));
}

/// Another download would end the same way.
void CIncrementalUpdate::noRoom() {
  Files::removeDir(workDir());
  view_.statusText("存储空间不足，请清理后重新登录~ ");
}

void CIncrementalUpdate::retry() {
  // Ends without onDone, so the message stays and the boot doesn't go on.
  if (++retryCount_ >= kAttempts) return view_.statusText("网络异常，请检查网络后，重新登录~ ");
  view_.statusText("网络异常，正在重试~ ");
  MainThread::after(kPause, life_.guard([this] {
    view_.statusText("网络异常，正在重试~ ");
    doUpdate();
  }));
}
