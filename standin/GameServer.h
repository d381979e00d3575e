#pragma once
#include "Player.h"
#include "Server.h"
#include "Store.h"
#include "engine/Protocol.h"

/// The game port: each request is answered by a function of standin/areas, or by the unchanging answer in standin/replies.
class GameServer : public Server, public World {
 public:
  explicit GameServer(int port = 0);

  /// Besides `spoil`'s faults a request may meet "error 1004" (the refusal of that code) and, in the answer's frame, "size 3",
  /// "number 7" and "garbage" for a body.
  using Server::spoil;
  /// Answers a request with this in place of what it would.
  void answer(const std::string& request, Value answer) { overrides_[request] = std::move(answer); }
  /// Tells who begins from now on, and with what: {as: "newcomer", vipLv: 3}.
  void begin(Value choices) { choices_ = std::move(choices); }

  /// All that a kept game needs of players and world, and the same again in a later run: what was due meanwhile happens with the next step.
  Store::Records records();
  void restore(const Store::Records& records);
  /// The servers on which an account has somebody, the last one first, as the list of servers tells them: "28,3", or "0".
  std::string serversOf(const std::string& account) const;

  /// Sends bytes as they are to every player.
  void sendRaw(const std::string& bytes);
  /// The bytes of a message as the server sends it.
  std::string frame(const std::string& name, const Value& body = {}, uint32_t sign = 0) const;

  /// The requests so far, each {`name`, `body`}.
  const Value::List& requests() const { return requests_; }

  std::list<Player>& players() override { return nothingUntil_ = 0, players_; }
  void push(const std::string& name, const Value& body = {}) override { sendRaw(frame(name, body)); }
  void send(const Player& to, const std::string& name, const Value& body) override;
  void later(int64_t ms, std::function<void()> step, const std::string& name = "") override;
  void stop(const std::string& name) override { ++steps_[name]; }

 private:
  struct GameLink : Link {
    using Link::Link;
    Player* player = nullptr;
  };

  LinkPtr makeLink(int accepted) override;
  void goOn() override;
  bool receive(const LinkPtr& link) override;
  void handle(const LinkPtr& link, const std::string& name, const Value& body, uint32_t sign);
  /// Who sends the request: a login finds him, or begins with him.
  Player& playerOf(const LinkPtr& link, const std::string& request, const Value& body);
  /// The answer's frame; empty if there is none.
  std::string answerTo(Player& player, const std::string& request, const Value& body, uint32_t sign);
  /// Does something to players. What changed goes out to them, or is as before if it is refused.
  void act(const std::function<void()>& change);
  void beat(const LinkPtr& link);

  Protocol protocol_;
  Value choices_;
  std::map<std::string, Value> overrides_;
  std::list<Player> players_;
  std::map<std::pair<std::string, std::string>, Player*> accounts_;  // by account and server
  std::map<std::string, unsigned> steps_;    // how often a named later step was set or stopped
  Value::List requests_;
  int64_t nothingUntil_ = 0;  // so long no record has a time that comes, unless somebody changes one
};
