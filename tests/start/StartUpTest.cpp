/*
 * Runs the start of the program in a temporary folder, where a file named version stands for the
 * downloads: whether it can be found tells if they are in use. The versions kept in storage decide
 * whether downloads stay, and startUp() then leads from the settings through the window to the
 * first scene. Search paths, storage and build settings are global, so the fixture sets up or
 * resets what the next test relies on.
 */
#include "StartUp.h"

#include <gtest/gtest.h>

#include "BuildConfig.h"
#include "engine/Device.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "support/TempDir.h"

namespace {
struct StartUpTest : testing::Test {
  TempDir dir;
  StartUpTest() {
    Files::setWritableDir(dir.path);
    storage() = Storage(dir.path + "storage.json");
    download("version", "downloaded");
  }
  ~StartUpTest() {
    // Runs before dir is destroyed, so the search paths stop pointing into the folder while it
    // still exists.
    setSearchPaths(false);
    DEBUG = 0;
  }

  void download(const std::string& name, const std::string& content) {
    std::filesystem::create_directories(packageDir() + "res");
    Files::write(packageDir() + "res/" + name, content);
  }
  /// Starts with those stored versions; true if the downloads are still there.
  bool keeps(const std::string& app, const std::string& res) {
    // Put there anew, as the case before may have removed it.
    download("version", "downloaded");
    storage().set(LOCAL_APP_VERSION_KEY, app);
    storage().set(LOCAL_VERSION_KEY, res);
    // The search paths have to include the downloads before the check, or version would be missing
    // whatever the check did.
    setSearchPaths(true);
    checkUpgradeInstallRemoveRes();
    return Files::exists("version");
  }
  /// What the next start would read.
  std::string stored(const std::string& key) { return Storage(dir.path + "storage.json").text(key); }
};
}  // namespace

TEST_F(StartUpTest, OldDownloadsGoAndNewerOnesStay) {
  const struct {
    const char *app, *res;
    bool keeps;
    const char* storedRes;
  } cases[] = {
      {"", "", false, "1.012"},       // after the installation
      {"1.00", "1.020", false, "1.012"},  // after an update of the program
      {"1.01", "1.011", false, "1.012"}, {"1.01", "1.012", true, "1.012"}, {"1.01", "1.020", true, "1.020"},
      {"1.01", "2.005", false, "1.012"}, {"1.01", "junk", false, "1.012"},
  };
  // The program is at 1.01 with resources 1.012. Equal resources stay, as do newer ones such as
  // 1.020, but 2.005 goes although its number is higher, and so does what isn't a number. Whenever
  // downloads go, the stored version falls back to 1.012.
  for (auto& c : cases) {
    EXPECT_EQ(keeps(c.app, c.res), c.keeps) << c.app << " " << c.res;
    EXPECT_EQ(stored(LOCAL_VERSION_KEY), c.storedRes);
    EXPECT_EQ(stored(LOCAL_APP_VERSION_KEY), "1.01");
  }
}

TEST_F(StartUpTest, DownloadsThatCannotBeRemovedAreNotSearched) {
  namespace fs = std::filesystem;
  // The user without rights taken on below must still be able to write the storage here.
  fs::permissions(dir.path, fs::perms::all);
  // Without the right to write in the folder, nothing in it can be deleted.
  fs::permissions(packageDir() + "res", fs::perms(0555));
  const auto user = geteuid();
  if (user == 0) (void)!seteuid(65534);  // root could remove everything
  storage().set(LOCAL_APP_VERSION_KEY, "1.00");
  // stored() reads the file, so the old version has to be on disk before the check.
  storage().flush();
  setSearchPaths(true);
  EXPECT_TRUE(Files::exists("version"));
  checkUpgradeInstallRemoveRes();
  EXPECT_FALSE(Files::exists("version"));
  EXPECT_TRUE(fs::exists(packageDir() + "res/version"));
  EXPECT_EQ(stored(LOCAL_APP_VERSION_KEY), "1.00");  // so that the next start tries again
  // The rights come back before the folder is opened up again, so that the fixture can delete it.
  EXPECT_EQ(seteuid(user), 0);
  fs::permissions(packageDir() + "res", fs::perms::owner_all);
}

TEST_F(StartUpTest, StepsRunInTheirOrder) {
  Files::write(dir.path + "settings", "channel = twios\nserver.taiwan = https://tw\nupdate.taiwan = https://tw-update");
  std::string steps;
  startUp(dir.path + "settings", [&] {
    // The window's step already needs the addresses, so the settings must have been read by then.
    EXPECT_EQ(HTTP_OMS_URL, "https://tw/vorlundOMS");
    EXPECT_EQ(HTTP_FILE_URL_UPDATE, "https://tw-update");
    steps += "window ";
    return Size{1024, 768};
  }, [&] {
    // The versions are settled before the scene, which may load downloaded files.
    EXPECT_EQ(stored(LOCAL_VERSION_KEY), "1.012");
    steps += "scene";
  });
  EXPECT_EQ(steps, "window scene");
  // The width becomes 960 and the height keeps the proportion: 768 * 960 / 1024 = 720.
  EXPECT_EQ(Director::get().visibleSize(), (Size{960, 720}));
  EXPECT_NE(Files::read(dir.path + "console.log").value_or("").find("writeAblePath = " + dir.path), std::string::npos);

  // Without a window the scene isn't begun, and the exception doesn't leave startUp().
  startUp("none", []() -> Size { throw std::runtime_error("no display"); }, [&] { steps += "never"; });
  EXPECT_EQ(steps, "window scene");
}

TEST_F(StartUpTest, NoDownloadNamesTheServersOrAnswersForSignIn) {
  std::filesystem::create_directories(packageDir() + "standin");
  // Both downloaded files bear the names of the program's own and hold different values, so
  // reading either one would show in the checks below.
  Files::write(packageDir() + "settings.sample", "channel = twios\nserver.orvik = http://elsewhere\nnative.script = standin/native.json");
  Files::write(packageDir() + "standin/native.json", R"({"testChannel": {"platform": "ios"}})");
  bool begun = false;
  startUp("settings.sample", [] { return Size{960, 640}; }, [&] { begun = true; });
  EXPECT_TRUE(begun);
  EXPECT_EQ(APP_CHANNEL, "testChannel");
  EXPECT_EQ(HTTP_OMS_URL, "http://127.0.0.1:9000/vorlundOMS");
  EXPECT_NE(Device::platform(), Device::Platform::IOS);
}

TEST_F(StartUpTest, DownloadsThatKeepTheFirstScreenAwayGo) {
  std::filesystem::rename(dir.path + "package", dir.path + "package.old");  // the last run ended in the middle of an update
  // Gives how often the scene was tried. The scene fails as long as the downloads can be found,
  // like one with a broken layout.
  const auto start = [&](bool display) {
    int tries = 0;
    startUp("settings.sample", [&] { return display ? Size{960, 640} : throw std::runtime_error("no display"); }, [&] {
      ++tries;
      if (Files::exists("version")) throw std::runtime_error("a faulty layout");
    });
    return tries;
  };
  storage().set(LOCAL_VERSION_KEY, "1.020");
  // The window fails before the scene, so the downloads aren't blamed. They are found at all
  // because the start has put package.old back in its place.
  EXPECT_EQ(start(false), 0);
  EXPECT_TRUE(Files::exists("version")) << "it isn't their fault";
  // The first try fails on the downloads, they are removed, and the second succeeds without them.
  // The start after that needs one try.
  EXPECT_EQ(start(true), 2);
  EXPECT_EQ(stored(LOCAL_VERSION_KEY), "1.012");
  EXPECT_FALSE(Files::exists(packageDir()));
  EXPECT_EQ(start(true), 1);
}

TEST_F(StartUpTest, TheFoldersAddedLastAreSearchedFirst) {
  std::filesystem::create_directories(packageDir() + "src/game/config");
  Files::write(packageDir() + "src/game/config/version", "table");
  setSearchPaths(true);
  // The fixture's own version in res says "downloaded"; the one in the config folder comes before
  // it.
  EXPECT_EQ(Files::read("version"), "table");
  // Not among the downloads, so the program's own folders are still searched behind them.
  EXPECT_TRUE(Files::exists("config/Data/main/SysPara.tsv"));
}

TEST(BuildConfig, EachChannelHasItsAddresses) {
  // Each group gets an address that contains its name, so a mixed-up group shows in the result.
  for (auto group : {"orvik", "pelmo", "garzo", "taiwan", "test"}) Settings::set(std::string("server.") + group, std::string("https://") + group);
  for (auto group : {"orvik", "taiwan", "own"}) Settings::set(std::string("update.") + group, std::string("https://update-") + group);
  namespace C = qel::APP_CHANNEL;
  const struct {
    std::string channel, server, update, quick;
  } cases[] = {{C::UC_SDK, "orvik", "orvik", ""},    {C::TW_IOS, "taiwan", "taiwan", ""}, {C::PELMO, "pelmo", "own", ""},
               {C::DOVAN_SDK, "orvik", "orvik", ""}, {C::HYSDK, "orvik", "own", ""},      {C::QUICKSDK, "orvik", "orvik", "http://%s:%s/quicksdk/notify.htm"}};
  for (auto& c : cases) {
    // The addresses are worked out by loadBuildConfig() from the channel set at that moment, so it
    // has to run again for each case.
    Settings::set("channel", c.channel);
    loadBuildConfig();
    EXPECT_EQ(HTTP_URLS[c.channel], "https://" + c.server);
    // The %s stays in the address, to be filled in when it is used.
    EXPECT_EQ(NOTICE_URI, "https://" + c.server + "/vorlundOMS/GameNotice/infoGameNotice.htm?pType=%s");
    EXPECT_EQ(HTTP_FILE_URL_UPDATE, "https://update-" + c.update);
    EXPECT_EQ(CHARGE_CALLBACK_URL_FORMAT_QUICKSDK, c.quick);
  }
  EXPECT_EQ(HTTP_URLS.size(), 33u);
}
