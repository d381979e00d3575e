/*
 * Drives a channel service by its `Service` row, which names the native calls, tells what each
 * callback means and holds the answers for the caller. Native texts reach `take`; results of
 * logins and payments are read into a table whose `evt` is looked up in the row. A login may pass
 * through `exchange` before `loggedIn` keeps its result for later payments. `service_` is a
 * reference, so the row must outlive the adapter.
 */
#include "game/SDK/ServiceAdapter.h"

#include <algorithm>

#include "engine/Json.h"
#include "engine/Native.h"
#include "game/Logic/Logic.h"
#include "game/SDK/Player.h"

namespace qel::sdk {
namespace {
// Fills in the fields from left to right: "{desc},code={code}" with desc "net" and code "5" gives
// "net,code=5". A "{" without its "}" drops the rest of the text.
Value textOf(const Answer& answer, const Value& result) {
  if (answer.text == "{}") return result;
  std::string text;
  for (size_t at = 0; at < answer.text.size();) {
    const size_t open = std::min(answer.text.find('{', at), answer.text.size());
    text += answer.text.substr(at, open - at);
    const size_t close = answer.text.find('}', open);
    if (close == std::string::npos) break;
    text += result[answer.text.substr(open + 1, close - open - 1)].toText();
    at = close + 1;
  }
  return text;
}

const Answer* find(const std::vector<Answer>& answers, const Value& result) {
  const auto found = std::find_if(answers.begin(), answers.end(), [&](auto& answer) { return answer.evt == result["evt"].text(); });
  return found == answers.end() ? nullptr : &*found;
}
}  // namespace

ServiceAdapter::ServiceAdapter(const Service& service) : service_(service) {
  for (auto& [name, what] : service.callbacks) Native::onText(name, life_.guard([this, what = what](const std::string& text) { take(what, text); }));
}

void ServiceAdapter::login(const Done& done) {
  login_ = done;
  // After a switch the kept text is read as the login's result without a native call. It is used
  // up by that, so the login after it asks the service again.
  if (switched_.empty()) call(service_.loginCall);
  else takeLogin(std::exchange(switched_, ""));
}

void ServiceAdapter::pay(const Value& order, const Done& done) {
  pay_ = done;
  Value whole = order;
  if (service_.complete) service_.complete(whole, last_);
  call(service_.payCall, toJson(whole));
}

void ServiceAdapter::report(Moment moment) {
  const auto types = service_.reports.find(moment);
  if (types != service_.reports.end())
    for (auto& type : types->second) sendRoleInfo(type);
}

void ServiceAdapter::sendRoleInfo(const Value& type, const Value& payment) {
  if (service_.role && Player::known()) call(service_.reportCall, toJson(service_.role(type, payment)));
}

void ServiceAdapter::take(On what, const std::string& text) {
  switch (what) {
    case On::Login: return takeLogin(text);
    case On::Token: token_ = text; return;
    case On::Switch: return takeSwitch(text);
    case On::Invalid: return Logic->doLogout();
    case On::Left: return report(Moment::Left);
    case On::Logout:
      if (text == "success" || TextTools::parseJavaMap(text)["evt"].text() == "success") Logic->doLogout();
      return;
    case On::Pay: {
      const Value result = service_.readPay(text);
      const Answer* answer = find(service_.pay, result);
      // An outcome that the row doesn't list is dropped. `pay_` stays set, so a repeated result
      // calls the handler again.
      if (const Done done = pay_; done && answer) done(answer->status, textOf(*answer, result));
    }
  }
}

void ServiceAdapter::takeLogin(const std::string& text) {
  Value result = service_.readLogin(text);
  // A token from its own callback must come before the result. It overrides the result's field and
  // stays until another replaces it.
  if (!token_.empty()) result.set("token", token_);
  const Answer* answer = find(service_.login, result);
  if (answer && answer->status == "logout") return Logic->doLogout();
  const Done done = service_.loginOnce ? std::exchange(login_, {}) : login_;
  if (!done) return;
  if (answer) return done(answer->status, textOf(*answer, result));
  if (result["evt"].text() != "success") return;
  if (!service_.exchange) return loggedIn(result, done);
  // `done` is captured because `login_` may be empty or belong to a newer login when the server
  // replies.
  service_.exchange(result, life_.guard([this, done](const Value& exchanged) {
    if (const Answer* failure = find(service_.login, exchanged)) done(failure->status, textOf(*failure, exchanged));
    else loggedIn(exchanged, done);
  }));
}

void ServiceAdapter::loggedIn(const Value& result, const Done& done) {
  // The whole result is kept, not just the account fields, because `complete` reads from it.
  last_ = result;
  Value account = Value::table();
  for (auto& [field, from] : service_.account) account.set(field, result[from].toText());
  done("success", account);
}

void ServiceAdapter::takeSwitch(const std::string& text) {
  const Value result = TextTools::parseJavaMap(text);
  const bool switched = result["evt"].text() == "success";
  // A failed switch goes on only where `failedSwitchEnds` is set; it then logs out without keeping
  // a text for the next login.
  if (!switched && !(service_.failedSwitchEnds && result["evt"].text() == "failed")) return;
  if (switched) {
    const std::string uId = Logic->getAccountId();
    if (!service_.switchedUser.empty() && !uId.empty() && uId == result[service_.switchedUser].text()) return;
    switched_ = text;  // the next login takes it in place of the service's window
  }
  Logic->doLogout();
}

void ServiceAdapter::call(const std::string& method, const std::optional<std::string>& argument) {
  // With `api` set, the method travels as the first argument and a missing argument as "".
  if (!service_.api.empty()) Native::call("", service_.api, {method, argument.value_or("")});
  else if (argument) Native::call(service_.bridge, method, {*argument});
  else Native::call(service_.bridge, method);
}
}  // namespace qel::sdk
