/*
 * Runs a game server and a web server in turn in one loop until SIGINT or SIGTERM. Before that it
 * reads the options, opens both ports, tells each server the other's port, restores a kept game
 * and hands the faults to both. Game, web and clock each give their records, which are merged and
 * written to one Store about once a second and once more at the end. Wrong options return 2, an
 * exception that reaches the end of main returns 1.
 */
#include <chrono>
#include <csignal>
#include <cstdio>
#include <optional>
#include <sstream>
#include <thread>

#include "GameServer.h"
#include "OwnTime.h"
#include "Requests.h"
#include "Store.h"
#include "WebServer.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {
// A signal handler may safely write little more than this type. It just sets the flag, so the loop
// ends normally and the last save still runs.
volatile std::sig_atomic_t ended = 0;
constexpr double kSaves = 1, kWarns = 60;  // seconds between
constexpr int64_t kLoads = 10000;          // milliseconds, until who has logged in sees his city

constexpr char kUsage[] =
    "standin [--game PORT] [--web PORT] [--as starter|newcomer[,NAME=VALUE]...] [--keep FILE] [--fault REQUEST=FAULT[*TIMES]]...\n"
    "Faults: reset, close, silence, late MS, half, restart MS, error CODE, size N, number N, garbage.\n";

/// "newcomer,vipLv=3" as {as: "newcomer", vipLv: 3}.
Value choicesOf(const std::string& text) {
  std::istringstream parts(text);
  Value choices;
  for (std::string part; std::getline(parts, part, ',');) {
    const auto equals = part.find('=');
    if (equals == part.npos) choices.set("as", part);
    else choices.set(part.substr(0, equals), std::stoll(part.substr(equals + 1)));
  }
  return choices;
}
}  // namespace

int main(int count, char** args) try {
  int gamePort = 9001, webPort = 9000;
  std::vector<std::string> faults;
  Value choices;
  std::string file;
  for (int i = 1; i < count; i += 2) {
    // Options come in pairs. A last one without its value gets an empty text and so leads to the
    // usage.
    const std::string option = args[i], value = i + 1 < count ? args[i + 1] : "";
    if (option == "--game" && !value.empty()) gamePort = std::atoi(value.c_str());
    else if (option == "--web" && !value.empty()) webPort = std::atoi(value.c_str());
    else if (option == "--as" && !value.empty()) choices = choicesOf(value);
    else if (option == "--keep" && !value.empty()) file = value;
    else if (option == "--fault" && value.find('=') != value.npos) faults.push_back(value);
    else return std::fputs(kUsage, stderr), 2;
  }
  setLogging(true);
  for (auto folder : {"src/game", "src/game/protocol"}) Files::addSearchPath(folder);
  GameServer game(gamePort);
  WebServer web(webPort);
  cclog("the ports are open");  // run waits for it
  game.begin(choices);
  game.webPort = web.port();
  web.gamePort = game.port();
  web.serversOf = [&](const std::string& account) { return game.serversOf(account); };
  std::optional<Store> store;
  OwnTime time;
  const auto warn = [&](const char* text) { game.push("ErrorMsg", {{"errCode", Refusal::kOther}, {"errDesc", text}}); };
  /// False if the game is to be kept and isn't.
  const auto save = [&] {
    // Without a file there is nothing to fail, so no warning follows.
    if (file.empty()) return true;
    if (!store) try {
        Store late(file);
        // Taken only if it is empty: a game that is there but couldn't be restored must not be
        // overwritten by the new one.
        if (late.records().empty()) store = std::move(late);  // there is room for it by now
      } catch (const std::exception&) {}
    if (!store) return false;
    auto records = game.records();
    records.merge(web.records());
    records.merge(time.records());
    return store->write(records);
  };
  if (!file.empty()) try {
      store.emplace(file);
      time.restore(store->records());
      game.restore(store->records());
      web.restore(store->records());
      game.mixChance();
      if (store->hasPutAside())
        atLogin([&, told = false](Player& me) mutable {
          // Told once in the whole run, whoever logs in.
          if (!std::exchange(told, true)) me.later(kLoads, [&](Player&) { warn("之前的存档无法读取，已另存。"); }, "unreadable");
        });
    } catch (const std::exception& error) {
      cclog("this game isn't kept: %s", error.what());
      // Without a store, save goes through its cautious opening above.
      store.reset();
    }
  game.keepsRequests = web.keepsRequests = false;
  for (auto& fault : faults) {
    const auto equals = fault.find('='), times = fault.find('*');
    // "GetFief=late 500*3" gives the request GetFief, the fault "late 500" and 3 times. Without a
    // star the length is larger than the text, and substr stops at its end.
    const auto request = fault.substr(0, equals), what = fault.substr(equals + 1, times - equals - 1);
    const int n = times == fault.npos ? 1 : std::atoi(fault.c_str() + times + 1);
    game.spoil(request, what, n);
    web.spoil(request, what, n);
  }
  std::signal(SIGINT, [](int) { ended = 1; });
  std::signal(SIGTERM, [](int) { ended = 1; });
  for (double saved = 0, warned = 0; !ended;) {
    if (time.follow()) game.push("TimeMsg", {{"curTime", deviceTime()}});
    game.step();
    web.step();
    if (steadySeconds() - saved >= kSaves) {
      const bool kept = save();
      saved = steadySeconds();
      // Saving is tried again each second, but a failure is told at most once a minute.
      if (!kept && saved - warned >= kWarns) warn("游戏进度无法保存，请检查存储空间！"), warned = saved;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  save();
} catch (const std::exception& error) {  // a port is taken
  cclog("%s", error.what());
  return 1;
}
