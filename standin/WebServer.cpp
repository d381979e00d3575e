/*
 * Answers HTTP requests for accounts, the server list and other JSON data. receive() cuts one
 * complete request out of a link's buffer, merges the query into the body and passes both on under
 * the last part of the path. answerTo() then looks for an override, the account service and a
 * file, in this order, and receive() sends what it finds, or 404. The password hashes are the only
 * state that records() and restore() carry over.
 */
#include "WebServer.h"

#include <crypt.h>

#include <algorithm>
#include <sstream>

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Json.h"

namespace {
// "a%20b+c" becomes "a b c". A % without two characters after it stays as it is; if no hex digit
// follows, std::stoi throws and receive() ends the link.
std::string decoded(const std::string& text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i)
    if (text[i] == '%' && i + 2 < text.size()) out += char(std::stoi(text.substr(i + 1, 2), nullptr, 16)), i += 2;
    else out += text[i] == '+' ? ' ' : text[i];
  return out;
}

Value refusal(const std::string& why) { return {{"ret", 1}, {"err", why}}; }

/// The hash of a password, with a new salt or that of an older hash.
std::string hashed(const std::string& password, const std::string& old = "") {
  // An older hash holds its method and salt, so the same password gives the same hash again, which
  // is how a login is compared.
  const char* hash = crypt(password.c_str(), old.empty() ? crypt_gensalt(nullptr, 0, nullptr, 0) : old.c_str());
  if (!hash || hash[0] == '*') throw std::runtime_error("the password can't be hashed");
  return hash;
}
}  // namespace

// False means that the head or body isn't complete yet: the buffer stays untouched for the next
// try with more data.
bool WebServer::receive(const LinkPtr& link) try {
  const auto end = link->in.find("\r\n\r\n");
  if (end == link->in.npos) return false;
  std::string head = link->in.substr(0, end), method, address;
  std::istringstream(head) >> method >> address;
  std::transform(head.begin(), head.end(), head.begin(), ::tolower);
  const auto length = head.find("content-length:");
  const size_t size = length == head.npos ? 0 : std::stoul(head.substr(length + 15));
  if (link->in.size() < end + 4 + size) return false;
  Value body = size ? fromJson(std::string_view(link->in).substr(end + 4, size)) : Value();
  link->in.erase(0, end + 4 + size);

  // Without a "?" this is the address's length, and the inner limits keep substr() from starting
  // beyond the end, which would throw.
  const auto query = std::min(address.find('?'), address.size());
  std::istringstream fields(address.substr(std::min(query + 1, address.size())));
  for (std::string field; std::getline(fields, field, '&');) {
    const auto equals = std::min(field.find('='), field.size());
    body.set(field.substr(0, equals), decoded(field.substr(std::min(equals + 1, field.size()))));
  }
  // "/api/list.php?x=1" gives "list".
  auto name = address.substr(0, query);
  name = name.substr(name.rfind('/') + 1);
  name = name.substr(0, name.find('.'));
  if (keepsRequests) requests_.push_back({{"name", name}, {"body", body}});

  const auto answer = answerTo(name, body);
  const auto text = answer.isNothing() ? "" : toJson(answer);
  const auto fault = takeFault(name);
  // The status starts at the seventh character: "error 503" gives "503".
  const std::string status = fault.starts_with("error") ? fault.substr(6) : answer.isNothing() ? "404" : "200";
  deliver(link, "HTTP/1.1 " + status + " -\r\nContent-Type: application/json\r\nContent-Length: " + std::to_string(text.size()) + "\r\n\r\n" + text, fault);
  return true;
} catch (const std::exception&) {
  link->ending = true;
  throw;
}

Value WebServer::answerTo(const std::string& name, const Value& body) {
  if (const auto other = overrides_.find(name); other != overrides_.end()) return other->second;
  if (auto answer = account(name, body); !answer.isNothing()) return answer;
  const auto file = Files::read("standin/web/" + name + ".json");
  const auto answer = file ? fromJson(*file, name + ".json") : Value();
  if (name != "list") return answer;
  Value servers = Value::list();
  // Whatever address the file names, players are sent to the game server on this machine.
  for (auto server : answer["groups"]["serverList"].items()) {
    server.set("ip", "127.0.0.1");
    server.set("port", gamePort);
    servers.push(server);
  }
  return {{"lastServerId", serversOf ? serversOf(body["accName"].text()) : "0"}, {"groups", {{"serverList", servers}}}};
}

Store::Records WebServer::records() const {
  Store::Records all;
  for (auto& [account, hash] : passwords_) all["account " + account] = {{"password", hash}};
  return all;
}

void WebServer::restore(const Store::Records& records) {
  // Cuts at the first space only, so a name that contains spaces comes back whole.
  for (auto& [name, record] : records)
    if (name.starts_with("account ")) passwords_[name.substr(name.find(' ') + 1)] = record["password"].text();
}

/// The account service; nothing if it isn't asked.
Value WebServer::account(const std::string& name, const Value& body) {
  auto login = body["loginWith"][body["loginWith"]["loginType"].text()];
  auto accName = (login.isNothing() ? body : login)["accName"].text(), passwd = (login.isNothing() ? body : login)["passwd"].text();
  if (name == "generateAccount") {
    // A free name that was asked for is kept; else the count goes on from the number of accounts
    // until "guest" with it is free.
    for (size_t n = passwords_.size() + 1; accName.empty() || passwords_.contains(accName); ++n) accName = "guest" + std::to_string(n);
    passwd = std::to_string(100000 + deviceTime() % 900000);
  }
  if (name == "generateAccount" || name == "register") {
    if (accName.empty() || passwd.empty()) return refusal("账号或密码不能为空！");
    if (passwords_.contains(accName)) return refusal("该账号已被注册！");
    passwords_[accName] = hashed(passwd);
    return {{"ret", 0}, {"data", {{"accName", accName}, {"passwd", passwd}}}};
  }
  if (name != "login") return {};
  if (body["loginWith"]["loginType"].text() != "account") accName = toJson(login);  // another service has checked him
  else if (auto known = passwords_.find(accName); known == passwords_.end() || known->second != hashed(passwd, known->second))
    return refusal("账号或密码错误！");
  return {{"ret", 0}, {"data", {{"uId", accName}, {"token", "token-" + accName}, {"expire", std::to_string(deviceTime() + 86400000)}}}};
}
