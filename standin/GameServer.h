#pragma once
#include "Answers.h"
#include "Server.h"
#include "engine/Protocol.h"

/// The game port: logins and new roles are code, all else are answers from files.
class GameServer : public Server {
 public:
  /// `folder` has the answers.
  explicit GameServer(int port = 0, std::string folder = "standin/replies");

  /// Besides `spoil`'s faults a request may meet "error 1004" (the refusal of that code) and, in the answer's frame, "size 3",
  /// "number 7" and "garbage" for a body.
  using Server::spoil;
  /// Answers a request with this in place of what its file says.
  void answer(const std::string& request, Value answer);

  /// Sets what "$name" stands for in the answers of players to come.
  void let(const std::string& name, Value value) { values_.set(name, std::move(value)); }

  /// Sends a message to every player.
  void push(const std::string& name, const Value& body = {});
  /// Sends bytes as they are to every player.
  void sendRaw(const std::string& bytes);
  /// The bytes of a message as the server sends it.
  std::string frame(const std::string& name, const Value& body = {}, uint32_t sign = 0) const;

  /// The requests so far, each {`name`, `body`}.
  const Value::List& requests() const { return requests_; }

 private:
  struct Player {
    Answers answers;
    std::weak_ptr<Link> link;
    std::map<std::string, unsigned> steps;  // how often a named later step was set or stopped
  };
  using PlayerPtr = std::shared_ptr<Player>;
  struct GameLink : Link {
    using Link::Link;
    PlayerPtr player;
  };

  LinkPtr makeLink(int accepted) override;
  bool receive(const LinkPtr& link) override;
  void handle(const LinkPtr& link, const std::string& name, const Value& body, uint32_t sign);
  PlayerPtr makePlayer(const LinkPtr& link);
  /// Who sends the request: its login or new role changes that.
  PlayerPtr enter(const LinkPtr& link, const std::string& request, const Value& body);
  /// Does what an answer tells besides being sent: changes, messages, later steps.
  void act(const PlayerPtr& player, const Value& answer);
  void beat(const LinkPtr& link);

  const std::string folder_;
  Protocol protocol_;
  Value values_{{"webPort", 0}};
  std::map<std::string, Value> overrides_;
  std::map<std::string, PlayerPtr> players_;  // by account and server
  Value::List requests_;
  int64_t lastUserId_ = 1000;
};
