#pragma once
#include "Answers.h"
#include "Server.h"

/// The web port: accounts are code, all else are answers from files, named by the last part of the address.
class WebServer : public Server {
 public:
  explicit WebServer(int port = 0, std::string folder = "standin/web");

  std::string url() const { return "http://127.0.0.1:" + std::to_string(port()); }
  /// Answers an address with this in place of what its file says.
  void answer(const std::string& name, Value answer) { answers_.put(name, std::move(answer)); }
  /// Sets what "$name" stands for in the answers.
  void let(const std::string& name, Value value) { answers_.let(name, std::move(value)); }

  /// The requests so far, each {`name`, `body`}: the fields of the query and of the JSON body.
  const Value::List& requests() const { return requests_; }

 private:
  bool receive(const LinkPtr& link) override;
  Value account(const std::string& name, const Value& body);

  Answers answers_;
  std::map<std::string, std::string> passwords_;  // by account
  Value::List requests_;
};
