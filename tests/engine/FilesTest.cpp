/*
 * Checks the search for files along several folders, the folder each run of the program writes to,
 * the storage of values on disk and the reading of settings. Search paths, the writable folder and
 * the settings are shared by the whole process, so the tests put the first two back when they are
 * done.
 */
#include "engine/Files.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/Settings.h"
#include "engine/Storage.h"
#include "support/TempDir.h"
#include "support/Wait.h"

using testing::ElementsAre;

TEST(Files, AreFoundInTheOrderOfTheSearchPaths) {
  TempDir dir;
  std::filesystem::create_directories(dir.path + "old/sub");
  std::filesystem::create_directories(dir.path + "new");
  Files::write(dir.path + "old/sub/a", "old a");
  Files::write(dir.path + "old/b", "old b");
  // An empty file counts as found and hides the older one; only a missing file or a folder reads
  // as nothing.
  Files::write(dir.path + "new/b", "");
  Files::addSearchPath(dir.path + "old");
  EXPECT_EQ(Files::read("b"), "old b");
  Files::addSearchPath(dir.path + "new", true);
  EXPECT_EQ(Files::read("b"), "");
  EXPECT_EQ(Files::fullPath("sub/a"), dir.path + "old/sub/a");
  EXPECT_EQ(Files::read("sub"), std::nullopt);
  EXPECT_EQ(Files::read("none"), std::nullopt);
  EXPECT_THAT(Files::list("sub"), ElementsAre("a"));
  EXPECT_TRUE(Files::removeDir(dir.path + "new"));
  // The path is still listed but its folder is gone, so the older file shows again.
  EXPECT_EQ(Files::read("b"), "old b");
  Files::clearSearchPaths();
}

TEST(Files, EachRunOfTheProgramHasAFolderOfItsOwn) {
  TempDir dir;
  const std::string before = Files::writableDir();
  const char* const place = std::getenv("XDG_DATA_HOME");
  // Copied, because changing the environment may make the pointer invalid.
  const std::string old = place ? place : "";
  // Acts as one more start of the program, with `home` as the place for its data.
  const auto next = [](const std::string& home) {
    SDL_setenv("XDG_DATA_HOME", home.c_str(), 1);
    Files::setWritableDir("");
    Files::setHome("client");
    return Files::writableDir();
  };
  EXPECT_EQ(next(dir.path), dir.path + "client/");
  EXPECT_EQ(next(dir.path), dir.path + "client-2/") << "the first run still has its own";
  EXPECT_EQ(Files::home(), "client-2");
  // No folder can be made under /proc, so another writable place must be found, and not the
  // current folder.
  const auto passing = next("/proc/none");
  EXPECT_TRUE(Files::write(passing + "f", "x")) << passing;
  EXPECT_NE(passing, "./");
  SDL_setenv("XDG_DATA_HOME", old.c_str(), 1);
  Files::setWritableDir(before);
}

TEST(Storage, KeepsValuesAndFallsBack) {
  TempDir dir;
  {
    // The inner scope destroys the first storage before the second one reads the file.
    Storage first(dir.path + "s");
    first.set("IsBgm", true);
    first.set("name", "刘备");
    first.set("gone", 1);
    first.remove("gone");
    EXPECT_TRUE(waitUntil([&] { return Files::exists(dir.path + "s"); }));  // without a flush
    first.set("level", 12);
    first.flush();
  }
  Storage second(dir.path + "s");
  EXPECT_TRUE(second.flag("IsBgm"));
  EXPECT_EQ(second.text("name"), "刘备");
  EXPECT_EQ(second.num("level"), 12);
  EXPECT_EQ(second.num("gone", 7), 7);
  EXPECT_EQ(second.text("never", "x"), "x");
  // A file cut off in the middle counts as empty, so the fallback is returned.
  Files::write(dir.path + "s", "{\"IsBgm\":");
  EXPECT_TRUE(Storage(dir.path + "s").flag("IsBgm", true));
}

TEST(Storage, AKillAtAnyMomentLeavesTheOldOrTheNewValues) {
  TempDir dir;
  for (int round = 0; round < 20; ++round) {
    // The child writes in an endless loop and never gets back into the test; only the kill ends
    // it.
    const pid_t child = fork();
    if (child == 0)
      for (int i = 1;; ++i) {
        Storage storage(dir.path + "s");
        storage.set("a", i);
        // The same number ends `b` and stands in `a`. The 50000 letters make the writing take
        // longer, so that a kill is more likely to hit it halfway.
        storage.set("b", std::string(50000, 'x') + std::to_string(i));
        storage.flush();
      }
    // From 3 to 22 milliseconds, so that the kills hit different moments.
    std::this_thread::sleep_for(std::chrono::milliseconds(3 + round));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    const Storage storage(dir.path + "s");
    // The child may have been killed before it wrote anything.
    if (!Files::exists(dir.path + "s")) continue;
    ASSERT_EQ(storage.text("b").substr(50000), std::to_string(storage.num("a")));
  }
}

TEST(Settings, ReadsWhatIsASetting) {
  TempDir dir;
  // Blanks around name and value are dropped, lines without "=" or without a name are passed over,
  // only the first "=" divides, and the last line needs no line end.
  Files::write(dir.path + "s", "# comment\r\n\n channel =  test \nno setting\n= x\nurl = http://h/?a=b\nport=80");
  EXPECT_TRUE(Settings::load(dir.path + "s"));
  EXPECT_EQ(Settings::text("channel"), "test");
  EXPECT_EQ(Settings::text("url"), "http://h/?a=b");
  EXPECT_EQ(Settings::num("port"), 80);
  EXPECT_EQ(Settings::text("none", "x"), "x");
  EXPECT_FALSE(Settings::load(dir.path + "none"));
}
