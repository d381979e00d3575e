/*
 * Cuts frames out of each link's bytes, finds the player behind the link and returns an answer
 * that bears the request's sign. Whole frames go from receive to handle, which turns exceptions
 * into an ErrorMsg, and on to answerTo. Handlers and later steps run through act, so one that
 * throws leaves players and world as they were. What the records have due runs through goOn, which
 * rests until nothingUntil_; act sets that back to 0.
 */
#include "GameServer.h"

#include <stdexcept>

#include "Crowd.h"
#include "Deeds.h"
#include "Requests.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "game/Net/ProtocolFiles.h"

namespace {
// Four bytes of size, two fixed ones, the message's number at 6, the sign at 10 and a zero at 14;
// then the content. The size counts these 15 bytes too.
constexpr size_t kHeader = 15;
constexpr int64_t kBeat = 30000;

uint32_t number(std::string_view bytes) {
  uint32_t n = 0;
  for (char byte : bytes.substr(0, 4)) n = n << 8 | uint8_t(byte);
  return n;
}
std::string bytes(uint32_t n) { return {char(n >> 24), char(n >> 16), char(n >> 8), char(n)}; }
}  // namespace

GameServer::GameServer(int port) : Server(port) {
  registerProtocols(protocol_);
  // A misspelt handler would otherwise never be called, since receive passes on only names that
  // the protocol knows.
  for (auto& [request, handler] : handlers())
    if (!protocol_.knows(request)) throw std::logic_error("there is an answer to " + request + ", but no such message");
}

std::string GameServer::frame(const std::string& name, const Value& body, uint32_t sign) const {
  const auto content = body.isNothing() ? "" : protocol_.encode(name, body);
  return bytes(uint32_t(kHeader + content.size())) + std::string("\0\1", 2) + bytes(uint32_t(protocol_.number(name).value())) + bytes(sign) + '\0' + content;
}

void GameServer::sendRaw(const std::string& bytes) {
  for (auto& link : links_) link->out += bytes;
}

void GameServer::send(const Player& to, const std::string& name, const Value& body) {
  for (auto& link : links_)
    if (static_cast<GameLink&>(*link).player == &to) link->out += frame(name, body);
}

void GameServer::later(int64_t ms, std::function<void()> step, const std::string& name) {
  // Another step of the same name, or stop, raises the count, so an earlier one finds a different
  // number when its time comes and does nothing. Steps without a name all run.
  const auto set = ++steps_[name];
  after(ms, [this, step = std::move(step), name, set] {
    if (name.empty() || steps_[name] == set) act(step);
  });
}

void GameServer::act(const std::function<void()>& change) {
  // The change may set a time earlier than the one goOn waits for.
  nothingUntil_ = 0;
  keeper_.remember();
  for (auto& player : players_) player.remember();
  try {
    change();
  } catch (...) {
    // Takes back a half-done change for world and players alike before anything of it is told; the
    // caller still gets the exception.
    keeper_.putBack();
    for (auto& player : players_) player.forget();
    throw;
  }
  for (auto& player : players_) player.tell();
}

/// What the players' records have for a time that has come, one after another. They are told once what has come of it all.
void GameServer::goOn() {
  constexpr int kMost = 100000;  // one that never has enough mustn't stop the others
  constexpr int64_t kPause = 200;  // looking through all records at each step would be most of a server's work
  if (deviceTime() < nothingUntil_) return;
  int count = 0;
  for (; count < kMost; ++count) {
    const int64_t now = deviceTime();
    int64_t time = now + kPause;
    const Due* next = nullptr;
    Player* who = nullptr;
    for (auto& player : players_)
      for (auto& due : dues())
        if (const auto then = due.time(player); then && then < time) time = then, next = &due, who = &player;
    // With nothing due, the search rests until the earliest time found, at most 200 ms: at 1000, a
    // time of 1150 gives 1150 and one of 5000 gives 1200. After kMost steps nothingUntil_ stays as
    // it was, and the next call goes on.
    if (time > now) {
      nothingUntil_ = time;
      break;
    }
    // The step gets the time when it was due, not the present one. All records are searched again
    // after it, since it may have set a time that comes before the others.
    const AsOf then(time);
    guarded("what was due", [&] { next->happen(*who), callAtChange(*who); });
  }
  if (count)
    for (auto& player : players_) player.tell();
}

Server::LinkPtr GameServer::makeLink(int accepted) {
  auto link = std::make_shared<GameLink>(accepted);
  beat(link);
  return link;
}

/// The server keeps the link and the client's clock alive.
void GameServer::beat(const LinkPtr& link) {
  after(kBeat, link, [this](auto& link) {
    if (auto* player = static_cast<GameLink&>(*link).player) player->seen = deviceTime();
    link->out += frame("BeatMsg") + frame("TimeMsg", {{"curTime", deviceTime()}});
    beat(link);
  });
}

bool GameServer::receive(const LinkPtr& link) {
  if (link->in.size() < kHeader) return false;
  const std::string_view in = link->in;
  const auto size = number(in);
  if (size < kHeader) {
    link->ending = true;
    throw std::runtime_error("a frame of " + std::to_string(size) + " bytes");
  }
  if (in.size() < size) return false;
  const auto id = number(in.substr(6)), sign = number(in.substr(10));
  // A copy, as `in` looks into the buffer that is erased next. Erasing before the name is looked
  // up removes a frame with an unknown number as well.
  const std::string content(in.substr(kHeader, size - kHeader));
  link->in.erase(0, size);
  const auto name = protocol_.name(id);
  if (!name) throw std::runtime_error("no message has the number " + std::to_string(id));
  handle(link, *name, content.empty() ? Value::table() : protocol_.decode(*name, content), sign);
  return true;
}

void GameServer::handle(const LinkPtr& link, const std::string& name, const Value& body, uint32_t sign) {
  if (keepsRequests) requests_.push_back({{"name", name}, {"body", body}});
  const auto fault = takeFault(name);
  const auto code = *protocol_.number(name);
  std::string answer;
  try {
    // In "error 1004" the code begins at 6. It is thrown before playerOf, so no player is begun
    // and no handler runs.
    if (fault.starts_with("error")) throw Refusal(std::stoll(fault.substr(6)));
    answer = answerTo(playerOf(link, name, body), name, body, sign);
    if (answer.empty()) return;
  } catch (const Refusal& refusal) {
    answer = frame("ErrorMsg", {{"code", code}, {"errCode", refusal.code}, {"errDesc", refusal.what()}}, sign);
  } catch (const std::exception& error) {
    answer = frame("ErrorMsg", {{"code", code}, {"errCode", Refusal::kOther}, {"errDesc", name + ": " + error.what()}}, sign);
  }
  if (fault.starts_with("size")) answer.replace(0, 4, bytes(uint32_t(std::stoul(fault.substr(5)))));
  if (fault.starts_with("number")) answer.replace(6, 4, bytes(uint32_t(std::stoul(fault.substr(7)))));
  if (fault == "garbage") answer = bytes(kHeader + 3) + answer.substr(4, kHeader - 4) + "\x0a\xff\x01";
  deliver(link, answer, fault);
}

Player& GameServer::playerOf(const LinkPtr& link, const std::string& request, const Value& body) {
  auto& player = static_cast<GameLink&>(*link).player;
  // The key is the server, then the account. A first login makes an empty entry, filled below once
  // the player has begun; any other request on a link without a player begins one that no account
  // leads to.
  const auto account = request == "Login" ? &accounts_[{body["serverId"].toText(), body["aid"].toText()}] : nullptr;
  if (account) player = *account;
  if (!player) {
    player = &players_.emplace_back(*this, choices_);
    callAtBegin(*player);
    player->quiet();
    if (account) *account = player;
  }
  return *player;
}

Store::Records GameServer::records() {
  Store::Records all;
  const auto add = [&](const std::string& owner, const Value& parts) {
    for (auto& [name, part] : parts.fields()) all[owner + " " + name.text()] = part;
  };
  add("world", keeper_.written());
  for (auto& [account, player] : accounts_)
    if (player) add("player " + account.first + " " + account.second, player->written());
  return all;
}

void GameServer::restore(const Store::Records& records) {
  std::map<std::string, Value> owners;
  for (auto& [name, part] : records) owners[name.substr(0, name.rfind(' '))].set(name.substr(name.rfind(' ') + 1), part);
  keeper_.read(owners["world"]);
  of<Crowd>().comeBack();
  for (auto& [name, parts] : owners) {
    if (!name.starts_with("player ")) continue;
    // In "player 28 bob" the server starts at 7 and the account at 10, which gives "28" and "bob".
    // An account may contain spaces, a server's id can't.
    const auto server = name.find(' ') + 1, account = name.find(' ', server) + 1;
    auto& player = players_.emplace_back(*this, parts["choices_"]);
    player.read(parts);
    accounts_[{name.substr(server, account - 1 - server), name.substr(account)}] = &player;
  }
}

std::string GameServer::serversOf(const std::string& account) const {
  // Sorted by when each player was last seen, the latest first; equal times are all kept.
  std::multimap<int64_t, std::string, std::greater<>> servers;
  for (auto& [key, player] : accounts_)
    if (player && key.second == account && player->user["userId"].num() > 0) servers.emplace(player->seen, key.first);
  std::string list;
  for (auto& [seen, server] : servers) list += (list.empty() ? "" : ",") + server;
  return list.empty() ? "0" : list;
}

std::string GameServer::answerTo(Player& player, const std::string& request, const Value& body, uint32_t sign) {
  Answer answer;
  if (const auto other = overrides_.find(request); other != overrides_.end()) {
    answer = other->second;
  } else if (const auto handler = handlers().find(request); handler != handlers().end()) {
    // Counting and callAtChange belong to the same act, so an exception there undoes the handler's
    // work too.
    act([&] {
      answer = handler->second(player, body);
      player.of<Deeds>().countRequest(request, body);
      callAtChange(player);
    });
  } else {
    const auto file = Files::read("standin/replies/" + request + ".json");
    if (!file) throw std::runtime_error("the stand-in has no answer");
    answer = fromJson(*file, request + ".json");
    answer.given = answer.body.isTable();  // else `false`
  }
  player.seen = deviceTime();
  if (!answer.given) return "";
  // An answer without a name goes out as the message numbered one above its request.
  return frame(answer.name.empty() ? *protocol_.name(*protocol_.number(request) + 1) : answer.name, answer.body, sign);
}
