#include <chrono>
#include <csignal>
#include <cstdio>
#include <sstream>
#include <thread>

#include "GameServer.h"
#include "WebServer.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {
volatile std::sig_atomic_t ended = 0;

constexpr char kUsage[] =
    "standin [--game PORT] [--web PORT] [--as starter|newcomer[,NAME=VALUE]...] [--fault REQUEST=FAULT[*TIMES]]...\n"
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

int main(int count, char** args) {
  int gamePort = 9001, webPort = 9000;
  std::vector<std::string> faults;
  Value choices;
  for (int i = 1; i < count; i += 2) {
    const std::string option = args[i], value = i + 1 < count ? args[i + 1] : "";
    if (option == "--game" && !value.empty()) gamePort = std::atoi(value.c_str());
    else if (option == "--web" && !value.empty()) webPort = std::atoi(value.c_str());
    else if (option == "--as" && !value.empty()) choices = choicesOf(value);
    else if (option == "--fault" && value.find('=') != value.npos) faults.push_back(value);
    else return std::fputs(kUsage, stderr), 2;
  }
  setLogging(true);
  for (auto folder : {"src/game", "src/game/protocol"}) Files::addSearchPath(folder);
  GameServer game(gamePort);
  WebServer web(webPort);
  game.begin(choices);
  game.webPort = web.port();
  web.gamePort = game.port();
  game.keepsRequests = web.keepsRequests = false;
  for (auto& fault : faults) {
    const auto equals = fault.find('='), times = fault.find('*');
    const auto request = fault.substr(0, equals), what = fault.substr(equals + 1, times - equals - 1);
    const int n = times == fault.npos ? 1 : std::atoi(fault.c_str() + times + 1);
    game.spoil(request, what, n);
    web.spoil(request, what, n);
  }
  std::signal(SIGINT, [](int) { ended = 1; });
  std::signal(SIGTERM, [](int) { ended = 1; });
  while (!ended) {
    game.step();
    web.step();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
}
