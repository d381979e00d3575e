/*
 * Checks that a game file survives kills, damage, a full disk and a second user. Each test works
 * on one path in a folder of its own process, and the scope of a Store matters: while one is open,
 * another on the same path moves to a different file.
 */
#include "standin/Store.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <optional>

namespace fs = std::filesystem;

namespace {
struct StoreTest : testing::Test {
  StoreTest() { fs::create_directories(folder); }
  ~StoreTest() override { fs::remove_all(folder); }

  // path is built from folder, so folder has to be declared first.
  std::string folder = (fs::temp_directory_path() / ("store" + std::to_string(getpid()))).string(), path = folder + "/game";
};

TEST_F(StoreTest, AProgramThatIsKilledLosesNoPieceOfWhatBelongsTogether) {
  int64_t last = 0;
  for (int kill : {3, 11, 27}) {
    int written[2];
    ASSERT_EQ(pipe(written), 0);
    const pid_t child = fork();
    if (child == 0) {
      Store store(path);
      // The child never leaves this loop, so it can't go on into the tests. Both records carry the
      // same n, which betrays a half-written pair.
      for (int64_t n = last + 1;; ++n) {
        store.write({{"purse", n}, {"bag", {{"things", n}}}});
        if (n == last + 1) close(written[1]);  // tells that the first is down
      }
    }
    // Without this the parent would hold the pipe open itself, and the read below would never end.
    close(written[1]);
    char none;
    EXPECT_EQ(read(written[0], &none, 1), 0);
    close(written[0]);
    usleep(unsigned(kill) * 10000);
    ::kill(child, SIGKILL);
    // Waits until the child is really gone before its file is opened again.
    waitpid(child, nullptr, 0);
    Store store(path);
    auto records = store.records();
    EXPECT_EQ(records["purse"].num(), records["bag"]["things"].num());
    EXPECT_GT(records["purse"].num(), last);
    last = records["purse"].num();
  }
}

TEST_F(StoreTest, AFileThatCantBeReadIsPutAside) {
  { Store(path).write({{"purse", 5}, {"bag", std::string(100000, 'x')}}); }
  fs::copy(path, folder + "/whole");
  const auto size = fs::file_size(path);
  for (auto spoil : std::initializer_list<std::function<void()>>{
           [&] { fs::resize_file(path, size / 2); }, [&] { std::ofstream(path) << "not a game at all, but a letter to somebody"; }}) {
    fs::copy(folder + "/whole", path, fs::copy_options::overwrite_existing);
    spoil();
    const auto spoilt = fs::file_size(path);
    Store store(path);
    EXPECT_EQ(store.path(), path);
    EXPECT_TRUE(store.records().empty());
    store.write({{"purse", 1}});
    int aside = 0;
    // Files put aside in an earlier round are still there, so the size picks out this round's.
    for (auto& file : fs::directory_iterator(folder)) aside += file.path().string().starts_with(path + ".unreadable") && file.file_size() == spoilt;
    EXPECT_EQ(aside, 1);
  }
}

TEST_F(StoreTest, TellsWhetherTheGameCouldBeWritten) {
  Store store(path);
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Writing past the limit raises this signal, which would end the program instead of letting the
  // write fail.
  const auto ignored = signal(SIGXFSZ, SIG_IGN);
  // The hard limit stays as it was, or the soft one couldn't be raised again below.
  const rlimit full{fs::file_size(path), before.rlim_max};
  const Store::Records records{{"bag", std::string(100000, 'x')}};
  setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_FALSE(store.write(records));
  setrlimit(RLIMIT_FSIZE, &before);
  EXPECT_TRUE(store.write(records));
  signal(SIGXFSZ, ignored);
}

TEST_F(StoreTest, ASecondStandInTakesTheNextFile) {
  std::optional<Store> first(path);
  first->write({{"purse", 5}});
  {
    Store second(path);
    EXPECT_NE(second.path(), path);
    EXPECT_TRUE(second.records().empty());
  }
  // Closes the first store, so that the next one gets the original path back.
  first.reset();
  EXPECT_EQ(Store(path).records().at("purse").num(), 5);
}
}  // namespace
