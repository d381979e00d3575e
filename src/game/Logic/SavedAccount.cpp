/*
 * Keeps a table from account name to entry and writes it as JSON to the storage, while passwords
 * and tokens go to the keyring under keys made from the name. token() and entry() join the two
 * halves again. Changes pass through save(), and the time `ms` that visit() stamps gives
 * accounts() its order.
 */
#include "game/Logic/SavedAccount.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Credentials.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "game/Tools/Tools.h"

namespace {
constexpr char kKey[] = "SavedAccount";
std::string passwdKey(const std::string& account) { return "passwd " + account; }
std::string tokenKey(const std::string& account) { return "token " + account; }
}  // namespace

SavedAccount::SavedAccount() {
  const auto text = storage().text(kKey);
  if (text.empty()) return;
  // Entries whose token record names no account are left out, and the next save() writes the table
  // without them.
  for (auto& [account, entry] : fromJson(text, kKey).fields())
    if (!entry["token"]["account"].toText().empty()) tokens_.set(account.text(), entry);
}

void SavedAccount::save() const {
  // Nothing here removes accounts, so an empty table has nothing to store and leaves the stored
  // text as it is.
  if (tokens_.size() == 0) return;
  storage().set(kKey, toJson(tokens_));
  storage().flush();
}

void SavedAccount::set(const Value& token) {
  const auto account = token["account"].toText();
  if (account.empty()) return;
  Credentials::set(passwdKey(account), token["passwd"].toText());
  Credentials::set(tokenKey(account), token["token"].toText());
  // The new entry holds neither password nor token, so the JSON doesn't contain them. It also
  // replaces `usrLv` and `ms`; visit() then stamps the time and saves.
  tokens_.set(account, {{"token", {{"uId", token["uId"]}, {"expire", token["expire"]}, {"account", account}}}});
  visit(account);
}

Value SavedAccount::token(const std::string& account) const {
  Value token = tokens_[account]["token"];
  const auto secret = Credentials::get(tokenKey(account));
  // The id, the expiry and the token must all be there; a missing password doesn't make the record
  // incomplete.
  if (token["uId"].toText().empty() || token["expire"].isNothing() || secret.empty()) return {};
  token.set("token", secret);
  token.set("passwd", Credentials::get(passwdKey(account)));
  return token;
}

Value SavedAccount::entry(const std::string& account) const {
  Value entry = tokens_[account];
  // If the record is incomplete, the entry still comes back with its other fields, and its "token"
  // is nothing.
  if (!entry.isNothing()) entry.set("token", token(account));
  return entry;
}

void SavedAccount::visit(const std::string& account) {
  if (!tokens_.has(account)) return;
  Value entry = tokens_[account];
  // Before the tools exist, the device's clock stands in.
  int64_t ms = qel::Tools ? qel::Tools->getTime() : deviceTime();
  for (auto& [name, other] : tokens_.fields())  // the clock may have been ahead once: this is the last one all the same
    if (name.text() != account) ms = std::max(ms, other["ms"].num() + 1);
  entry.set("ms", ms);
  tokens_.set(account, entry);
  save();
}

void SavedAccount::setAccountUsrLv(const std::string& account, const Value& usrLv) {
  // An unchanged level costs no write to the storage.
  if (!tokens_.has(account) || tokens_[account]["usrLv"] == usrLv) return;
  Value entry = tokens_[account];
  usrLv.isNothing() ? entry.remove("usrLv") : void(entry.set("usrLv", usrLv));
  tokens_.set(account, entry);
  save();
}

std::vector<std::string> SavedAccount::accounts() const {
  std::vector<std::string> names;
  for (auto& field : tokens_.fields()) names.push_back(field.name.text());
  std::stable_sort(names.begin(), names.end(), [&](auto& a, auto& b) { return tokens_[a]["ms"].num() > tokens_[b]["ms"].num(); });
  return names;
}
