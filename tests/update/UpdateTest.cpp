/*
 * Runs the resource update from the manifest to the installed files, with a local HTTP peer as the
 * server and a temporary folder as the app's writable one. check() starts a run and gathers status
 * texts, questions and the result in one string, so a test compares the whole course of an update
 * as text. Replacements for renameat2 and rename let a test forbid swapping folders or end the
 * process at a chosen rename. Such ends happen in a forked child, and the parent then looks at the
 * files left behind.
 */
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "game/Logic/IncrementalUpdate.h"
#include "game/Logic/PackageInstaller.h"
#include "support/Archive.h"
#include "support/HttpPeer.h"
#include "support/TempDir.h"
#include "support/Wait.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
bool swaps = true;     // whether the file system lets two folders change places in one step
int renamesLeft = -1;  // before the program ends
}  // namespace

// In the place of the system's own
extern "C" int renameat2(int fromFolder, const char* from, int toFolder, const char* to, unsigned flags) noexcept {
  // A file system that doesn't support the flags answers with EINVAL too, so the caller has to
  // fall back to plain renames.
  if (!swaps) return errno = EINVAL, -1;
  return int(syscall(SYS_renameat2, fromFolder, from, toFolder, to, flags));
}
extern "C" int rename(const char* from, const char* to) noexcept {
  // With 2, two renames go through and the third ends the process before it is done. The default
  // of -1 only moves further from 0. _exit runs no destructors, so nothing is tidied up on the way
  // out.
  if (renamesLeft-- == 0) _exit(0);
  // Goes to the system call directly, as rename would call itself here. It also passes by swaps,
  // so plain renames still work where swapping is refused.
  return int(syscall(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0));
}

namespace {
struct UpdateTest : testing::Test {
  TempDir dir;
  HttpPeer peer;
  std::string seen;  // what the player saw and the boot screen heard, in order
  // Set when a question is asked, and to be called only after that; the argument is the player's
  // answer.
  std::function<void(bool)> answer;
  // Outlives check(), because a run may still wait for an answer or for its next attempt. The next
  // check() destroys it by putting a new one here.
  std::unique_ptr<CIncrementalUpdate> update;

  UpdateTest() {
    Files::setWritableDir(dir.path);
    storage() = Storage(dir.path + "storage.json");
    // The version that the manifests are measured against: ahead(1) names 1.013, ahead(28) names
    // 1.040.
    storage().set(LOCAL_VERSION_KEY, "1.012");
    HTTP_FILE_URL_UPDATE = peer.url("");
    APP_CHANNEL = qel::APP_CHANNEL::UC_SDK;
    fs::create_directories(packageDir() + "res");
    Files::write(packageDir() + "res/old", "old");
    Files::write(packageDir() + "res/changed", "old");
    setSearchPaths(true);
  }
  ~UpdateTest() {
    // A held clock would otherwise stand still for the tests that follow.
    releaseClock();
    setSearchPaths(false);
  }

  /// Checks against that manifest until it stops on the last of these words.
  std::string check(const Value& manifest, const std::string& last) { return check(toJson(manifest), last); }
  std::string check(const std::string& manifest, const std::string& last) {
    peer.on("/update/orvik/android/update.json", {.body = manifest});
    seen.clear();
    update = std::make_unique<CIncrementalUpdate>();
    const auto note = [this](const std::string& text) { seen += text + "|"; };
    update->checkUpdate(
        {.loadingBar = [](int) {},
         .percentText = [](auto&) {},
         .statusText = note,
         .confirm = [=, this](const std::string& text, auto a) { note(text), answer = a; }},
        [](int, const Value&) {}, [=](bool failed) { note(failed ? "failed" : "done"); });
    // The bar belongs to the match, so last has to be the exact end of an entry; that is why some
    // callers pass a trailing blank.
    EXPECT_TRUE(waitUntil([&] { return seen.ends_with(last + "|"); })) << seen;
    return seen;
  }
  /// A manifest whose newest resources are that many versions ahead; the package has that address and size.
  Value ahead(int versions, const std::string& path, const Value& size = 1) {
    Value list = Value::list();
    // The list has 21 entries, and one of them holds the right address: the third for ahead(3),
    // the last for ahead(28) and everything else from 21 up. The others lead to /wrong, so a wrong
    // choice shows as a failed download.
    for (int i = 1; i <= 21; ++i) list.push({{"url", peer.url(i == std::min(versions, 21) ? path : "/wrong")}, {"size", size}});
    return {{"appVersion", "1.01"}, {"curVision", "1.0" + std::to_string(12 + versions)}, {"packageUrlList", list}};
  }
  std::string text(const std::string& name) { return Files::read(packageDir() + name).value_or("none"); }
};

const std::string kChecking = "版本检查中。。|", kFound = "有新的版本，准备下载。。|", kRetry = "网络异常，正在重试~ |";
}  // namespace

TEST_F(UpdateTest, TheManifestDecides) {
  const Value same{{"appVersion", 1.01}, {"curVision", 1.012}};
  EXPECT_EQ(check(same, "done"), kChecking + "已经是最新版本|done|");
  // A version that differs but comes without a package list is announced as found and then ends as
  // up to date, whether it is lower or higher than the local one.
  EXPECT_EQ(check({{"appVersion", 1.01}, {"curVision", 1.010}}, "done"), kChecking + kFound + "已经是最新版本|done|");
  EXPECT_EQ(check({{"appVersion", "1.01"}, {"curVision", "1.015"}}, "done"), kChecking + kFound + "已经是最新版本|done|");
  // New resources can't make up for an older app. Without an address the player is sent to the
  // store, with one he is offered the download.
  EXPECT_EQ(check({{"appVersion", 1.02}, {"curVision", 1.012}}, "最新版本~"), kChecking + "请前往相应应用商店下载最新版本~|");
  EXPECT_EQ(check({{"appVersion", 1.02}, {"curVision", 1.012}, {"appUpdateUrl", "http://x"}}, "下载啦~"), kChecking + "有新的版本可以下载啦~|");
  // The app version fits, but the local 1.012 is below the lowest supported 1.013, so this too
  // ends at the store.
  EXPECT_EQ(check({{"appVersion", 1.01}, {"curVision", 1.020}, {"supportMinResVersion", 1.013}}, "最新版本~"), kChecking + "请前往相应应用商店下载最新版本~|");
  // The size may come as a string. 150 makes the player decide, while the package of 100 in the
  // next test is loaded without a question.
  EXPECT_EQ(check(ahead(1, "/p", "150"), "是否继续？"), kChecking + kFound + "本次更新约150M，推荐在wifi情况下进行更新，是否继续？|");
  // what isn't a manifest is a failed check
  for (auto body : {"<html>Log in to the hotspot</html>", "{}", R"({"appVersion":1.01})", "[]", ""})
    EXPECT_EQ(check(std::string(body), "failed"), kChecking + "网络异常，正在重试~|failed|");
  HTTP_FILE_URL_UPDATE = "http://127.0.0.1:1";
  EXPECT_EQ(check(same, "failed"), kChecking + "网络异常，正在重试~|failed|");
  EXPECT_THAT(peer.requests()[0], HasSubstr("/update/orvik/android/update.json?p="));
}

TEST_F(UpdateTest, APackageIsAddedToTheDownloads) {
  peer.on("/p", {.body = archive({{"package/"}, {"package/res/changed", "new"}, {"package/res/more/new", "new"}})});
  EXPECT_EQ(check(ahead(28, "/p", 100), "done"), kChecking + kFound + "下载成功|done|");
  EXPECT_EQ(text("res/old") + text("res/changed") + text("res/more/new"), "oldnewnew");
  EXPECT_EQ(Files::read("changed"), "new");
  // Read through a second Storage on the same file, which shows that the version has reached the
  // disk.
  EXPECT_EQ(Storage(dir.path + "storage.json").text(LOCAL_VERSION_KEY), "1.040");
  checkUpgradeInstallRemoveRes();
  EXPECT_TRUE(Files::exists("more/new"));
  EXPECT_FALSE(fs::exists(dir.path + "update"));
}

TEST_F(UpdateTest, FiveAttemptsTheLaterOnesAtTheOrigin) {
  auto manifest = ahead(3, "/cdn");
  // Three versions ahead means the third entry. Neither of its addresses has been given a body, so
  // each attempt fails.
  manifest.set("packageUrlList", Value::list({{}, {}, {{"url", peer.url("/cdn")}, {"urlNoCdn", peer.url("/origin")}}}));
  holdClock(1000000);
  check(manifest, "重试~ ");
  for (int attempt = 2; attempt <= 5; ++attempt) {
    // Retries wait for the clock, which moves only here: to 1006000 for the second attempt, then
    // by 3000 for each further one.
    holdClock(1000000 + attempt * 3000);
    const auto status = attempt < 5 ? kRetry + kRetry : kRetry + "网络异常，请检查网络后，重新登录~ |";
    seen.clear();
    EXPECT_TRUE(waitUntil([&] { return seen == status; })) << seen;
  }
  std::string paths;
  // Cuts the path out of the request line, from behind "GET " up to the blank or question mark.
  for (auto& request : peer.requests()) paths += request.substr(4, request.find_first_of(" ?", 4) - 4);
  EXPECT_EQ(paths, "/update/orvik/android/update.json/cdn/cdn/origin/origin/origin");
}

TEST_F(UpdateTest, AFullDiskIsToldOnceAndNothingIsLoadedAgain) {
  const std::string told = "存储空间不足，请清理后重新登录~ |";
  peer.on("/p", {.body = archive({{"package/res/changed", "new"}})});
  // 150 stops the run at its question, which leaves time to plant the link before the download
  // begins.
  check(ahead(1, "/p", 150), "是否继续？");
  fs::create_directories(dir.path + "update");
  // Writing to /dev/full fails for lack of space, so the link gives a full disk without filling
  // one.
  fs::create_symlink("/dev/full", dir.path + "update/package.zip");
  seen.clear();
  answer(true);
  EXPECT_TRUE(waitUntil([&] { return seen == told; })) << seen;
  EXPECT_FALSE(fs::exists(dir.path + "update"));
  EXPECT_EQ(text("res/changed"), "old");
}

TEST_F(UpdateTest, AHostileArchiveChangesNothing) {
  const auto whole = archive({{"package/res/changed", std::string(100000, 'n')}});
  auto damaged = whole;
  damaged[60] ^= 1;
  // Paths that lead out of the folder, absolute paths, a file beside package/, a symbolic link
  // (mode 0120777) with a file below it, a file used as a folder, half an archive, one flipped bit
  // and bodies that are no archives. Several begin with a good entry, which may not be installed
  // either.
  const std::string cases[] = {
      archive({{"package/res/changed", "new"}, {"package/../../escaped", "x"}}),
      archive({{"package/res/changed", "new"}, {"/tmp/client-test-escaped", "x"}}),
      archive({{"package/res/changed", "new"}, {"package//tmp/client-test-escaped", "x"}}),
      archive({{"package/res/changed", "new"}, {"storage.json", "x"}}),
      archive({{"package/link", "/etc", 0120777}, {"package/link/x", "x"}}),
      archive({{"package/res/changed/below", "a file is no folder"}, {"package/res", "x"}}),
      whole.substr(0, whole.size() / 2),
      damaged,
      "<html>",
      ""};
  // Keeps each run at its first retry, so the same body isn't loaded again during the checks.
  holdClock(1000000);
  for (auto& body : cases) {
    peer.on("/p", {.body = body});
    EXPECT_EQ(check(ahead(1, "/p"), "重试~ "), kChecking + kFound + kRetry);
    EXPECT_EQ(text("res/old") + text("res/changed"), "oldold");
    EXPECT_THAT(Files::list(packageDir()), ElementsAre("res"));
    EXPECT_THAT(Files::list(dir.path), testing::IsSubsetOf({"package", "storage.json", "console.log"}));
  }
  EXPECT_FALSE(fs::exists("/tmp/client-test-escaped"));
  EXPECT_EQ(storage().text(LOCAL_VERSION_KEY), "1.012");
}

TEST_F(UpdateTest, AnArchiveThatSwellsIsRefused) {
  const auto aside = dir.path + "update/", file = dir.path + "bomb.zip";
  for (auto& bomb : {archive({{"package/zeros", std::string(10000000, '\0')}}), archive(std::vector<ArchiveEntry>(1, {"package/a"}))}) {
    Files::write(file, bomb);
    EXPECT_THROW(installPackage(file, packageDir(), aside, 4000), std::runtime_error);
    EXPECT_THAT(Files::list(packageDir()), ElementsAre("res"));
  }
}

TEST_F(UpdateTest, WhereFoldersCannotBeSwappedAnEndOnTheWayIsMadeGood) {
  const auto file = dir.path + "p.zip";
  Files::write(file, archive({{"package/res/changed", "new"}}));
  const char* const expected[] = {"old", "old", "new", "new"};  // with so many folders moved
  for (int moves = 0; moves < 4; ++moves) {
    Files::write(packageDir() + "res/changed", "old");
    // fork gives the child its own copy of the two switches, so setting them there leaves the
    // parent's untouched; only the files are shared.
    const pid_t child = fork();
    if (child == 0) {
      swaps = false;
      renamesLeft = moves;
      installPackage(file, packageDir(), dir.path + "update/");
      _exit(0);
    }
    waitpid(child, nullptr, 0);
    // The old folder is moved aside first and the new one moved in second. An end after one move
    // therefore leaves no package folder, and endExchange brings the old one back; after two moves
    // the new files stay.
    EXPECT_EQ(fs::exists(packageDir()), moves != 1);
    Files::endExchange(packageDir());
    EXPECT_EQ(text("res/old") + text("res/changed"), std::string("old") + expected[moves]);
    EXPECT_THAT(Files::list(dir.path), testing::Not(testing::Contains("package.old")));
  }
  swaps = false;
  Files::write(packageDir() + "res/changed", "old");
  peer.on("/p", {.body = archive({{"package/res/changed", "new"}})});
  EXPECT_EQ(check(ahead(1, "/p"), "done"), kChecking + kFound + "下载成功|done|");
  EXPECT_EQ(text("res/old") + text("res/changed"), "oldnew");
  // A global, so it has to be set back for the tests that follow.
  swaps = true;
}

TEST_F(UpdateTest, AKillAtAnyMomentLeavesAllOldOrAllNewFiles) {
  const auto file = dir.path + "p.zip";
  std::vector<ArchiveEntry> entries;
  for (int i = 0; i < 50; ++i) entries.push_back({"package/res/f" + std::to_string(i), "", 0100644});
  int kept = 0, changed = 0;
  std::string before = "none";
  std::chrono::steady_clock::duration whole{};  // what an undisturbed round takes
  for (int round = 0; round <= 12; ++round) {
    // All fifty files carry the round's number, so a mixture of two rounds shows as files that
    // differ.
    for (auto& entry : entries) entry.content = std::to_string(round);
    Files::write(file, archive(entries));
    const auto begin = std::chrono::steady_clock::now();
    const pid_t child = fork();
    if (child == 0) {
      installPackage(file, packageDir(), dir.path + "update/");
      _exit(0);
    }
    if (round > 0) {
      // Round 0 runs undisturbed and gives the measure. Rounds 1 to 12 are killed after 0/9 to
      // 11/9 of that time, from the very start to past the usual end.
      std::this_thread::sleep_for(whole * (round - 1) / 9);
      kill(child, SIGKILL);
    }
    waitpid(child, nullptr, 0);
    if (round == 0) whole = std::chrono::steady_clock::now() - begin;
    const auto now = text("res/f0");
    EXPECT_TRUE(now == before || now == std::to_string(round)) << now;
    for (int i = 0; i < 50; ++i) ASSERT_EQ(text("res/f" + std::to_string(i)), now);
    EXPECT_EQ(text("res/old"), "old");
    // exchange hands back the text of the round before and stores the new one; the same text twice
    // means that the old files were kept.
    ++(now == std::exchange(before, now) ? kept : changed);
  }
  EXPECT_GT(kept, 0);
  EXPECT_GT(changed, 0);
}
