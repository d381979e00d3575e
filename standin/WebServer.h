#pragma once
#include "Server.h"
#include "Store.h"
#include "engine/Value.h"

/// The web port: accounts are code, all else are answers from files, named by the last part of the address.
class WebServer : public Server {
 public:
  explicit WebServer(int port = 0) : Server(port) {}

  std::string url() const { return "http://127.0.0.1:" + std::to_string(port()); }
  /// Answers an address with this in place of what its file says.
  void answer(const std::string& name, Value answer) { overrides_[name] = std::move(answer); }
  /// The game server's port, which the list of servers tells.
  int gamePort = 0;
  /// The servers on which an account has somebody, as that list tells them.
  std::function<std::string(const std::string& account)> serversOf;

  /// The accounts as a kept game has them, and the same again in a later run.
  Store::Records records() const;
  void restore(const Store::Records& records);

  /// The requests so far, each {`name`, `body`}: the fields of the query and of the JSON body.
  const Value::List& requests() const { return requests_; }

 private:
  bool receive(const LinkPtr& link) override;
  Value account(const std::string& name, const Value& body);
  Value answerTo(const std::string& name, const Value& body);

  std::map<std::string, Value> overrides_;
  std::map<std::string, std::string> passwords_;  // by account, as salted hashes
  Value::List requests_;
};
