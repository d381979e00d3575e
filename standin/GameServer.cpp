#include "GameServer.h"

#include <stdexcept>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "game/Net/ProtocolFiles.h"

namespace {
constexpr size_t kHeader = 15;
constexpr int64_t kBeat = 30000, kBadAnswer = 65536 + 1;

/// A request is refused: codes above 65535 bring their own text.
struct Refusal {
  int64_t code;
  std::string why = "";
};

uint32_t number(std::string_view bytes) {
  uint32_t n = 0;
  for (char byte : bytes.substr(0, 4)) n = n << 8 | uint8_t(byte);
  return n;
}
std::string bytes(uint32_t n) { return {char(n >> 24), char(n >> 16), char(n >> 8), char(n)}; }
}  // namespace

GameServer::GameServer(int port, std::string folder) : Server(port), folder_(std::move(folder)) { registerProtocols(protocol_); }

void GameServer::answer(const std::string& request, Value answer) {
  for (auto& [account, player] : players_) player->answers.put(request, answer);
  overrides_[request] = std::move(answer);
}

std::string GameServer::frame(const std::string& name, const Value& body, uint32_t sign) const {
  const auto content = body.isNothing() ? "" : protocol_.encode(name, body);
  return bytes(uint32_t(kHeader + content.size())) + std::string("\0\1", 2) + bytes(uint32_t(protocol_.number(name).value())) +
         bytes(sign) + '\0' + content;
}

void GameServer::push(const std::string& name, const Value& body) { sendRaw(frame(name, body)); }

void GameServer::sendRaw(const std::string& bytes) {
  for (auto& link : links_) link->out += bytes;
}

Server::LinkPtr GameServer::makeLink(int accepted) {
  auto link = std::make_shared<GameLink>(accepted);
  link->player = makePlayer(link);
  beat(link);
  return link;
}

GameServer::PlayerPtr GameServer::makePlayer(const LinkPtr& link) {
  auto player = std::make_shared<Player>(Player{Answers(folder_, values_), link, {}});
  for (auto& [name, answer] : overrides_) player->answers.put(name, answer);
  return player;
}

/// The server keeps the link and the client's clock alive.
void GameServer::beat(const LinkPtr& link) {
  after<Link>(kBeat, link, [this](auto& link) {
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
  const std::string content(in.substr(kHeader, size - kHeader));
  link->in.erase(0, size);
  const auto name = protocol_.name(id);
  if (!name) throw std::runtime_error("no message has the number " + std::to_string(id));
  handle(link, *name, content.empty() ? Value::table() : protocol_.decode(*name, content), sign);
  return true;
}

void GameServer::handle(const LinkPtr& link, const std::string& name, const Value& body, uint32_t sign) {
  requests_.push_back({{"name", name}, {"body", body}});
  const auto fault = takeFault(name);
  const auto code = *protocol_.number(name);
  std::string answer;
  try {
    if (fault.starts_with("error")) throw Refusal{std::stoll(fault.substr(6))};
    const auto player = enter(link, name, body);
    player->answers.let("req", body);
    player->answers.let("now", deviceTime());
    auto known = player->answers.of(name);
    if (known.isNothing()) throw std::runtime_error("the stand-in has no answer");
    act(player, known);
    if (!known.isTable()) return;
    answer = frame(*protocol_.name(code + 1), player->answers.fill(known), sign);
  } catch (const std::runtime_error& error) {
    answer = frame("ErrorMsg", {{"code", code}, {"errCode", kBadAnswer}, {"errDesc", name + ": " + error.what()}}, sign);
  } catch (const Refusal& refusal) {
    answer = frame("ErrorMsg", {{"code", code}, {"errCode", refusal.code}, {"errDesc", refusal.why}}, sign);
  }
  if (fault.starts_with("size")) answer.replace(0, 4, bytes(uint32_t(std::stoul(fault.substr(5)))));
  if (fault.starts_with("number")) answer.replace(6, 4, bytes(uint32_t(std::stoul(fault.substr(7)))));
  if (fault == "garbage") answer = bytes(kHeader + 3) + answer.substr(4, kHeader - 4) + "\x0a\xff\x01";
  deliver(link, answer, fault);
}

GameServer::PlayerPtr GameServer::enter(const LinkPtr& link, const std::string& request, const Value& body) {
  auto& current = static_cast<GameLink&>(*link).player;
  if (request == "Login") {
    auto& player = players_[body["aid"].toText() + "@" + body["serverId"].toText()];
    if (!player) {
      player = makePlayer(link);
      player->answers.let("role", {{"userId", -1}, {"aid", body["aid"]}});
    }
    player->link = link;
    current = player;
  } else if (request == "CreateUser") {
    for (auto& [account, player] : players_)
      if (player->answers.fill("$role")["userName"] == body["userName"]) throw Refusal{65538, "该名字已被使用！"};
    auto role = body;
    role.set("userId", ++lastUserId_);
    role.set("aid", current->answers.fill("$role")["aid"]);
    role.set("createDttm", deviceTime());
    current->answers.let("role", role);
  }
  return current;
}

void GameServer::act(const PlayerPtr& player, const Value& answer) {
  for (auto& [name, value] : answer["$let"].fields()) {
    auto request = player->answers.fill("$req");
    request.set(name.text(), player->answers.fill(value));
    player->answers.let("req", request);
  }
  player->answers.change(answer["$set"]);
  for (auto& message : answer["$push"].items())
    for (auto& [name, body] : message.fields())
      if (auto link = player->link.lock()) link->out += frame(name, player->answers.fill(body));
  if (answer.has("$stop")) ++player->steps[player->answers.fill(answer["$stop"]).toText()];
  for (auto& step : answer["$later"].items()) {
    const auto name = player->answers.fill(step["name"]).toText();
    const auto set = ++player->steps[name];
    after<Player>(step["ms"].num(), player, [this, step, name, set, request = player->answers.fill("$req")](auto& player) {
      if (player->steps[name] != set) return;
      player->answers.let("req", request);
      player->answers.let("now", deviceTime());
      act(player, step);
    });
  }
}
